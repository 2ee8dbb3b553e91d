import { hasApiErrorCode, hasStatus, refusalDetails } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { loadStoredMobileSession } from '@/core/session/storedSession';
import { deviceLocation } from '@/platform/location';
import type { PositionFix } from '@/platform/positionFix';
import { newestFix } from './recentPosition';
import {
  lifecycle,
  mayShare,
  shareFor,
  stopDriverBackgroundLocation,
  stopDriverBackgroundLocationForRecord,
  taskGate,
} from './sharing';
import { type DriverLocationPoint, locationPoint, publishDriverOrderLocation } from './sharing.api';
import {
  type DriverTrackingRecord,
  pointBelongsToDriverRecord,
  readTrackingRecord,
  sameDriverLocationRecord,
  writeTrackingStatus,
} from './trackingRecord';

/** Refusals of a single position. The next one may be accepted. */
const PASSING_REFUSALS = ['LOCATION_RATE_LIMITED', 'STALE_LOCATION_UPDATE'];

const FINAL_REFUSALS = [
  'ASSIGNED_ORDER_NOT_FOUND',
  'LIVE_LOCATION_NOT_ACTIVE',
  'ACCOUNT_INACTIVE',
  'DRIVER_ACCOUNT_INACTIVE',
  'PORTAL_ROLE_MISMATCH',
];

type Status = Parameters<typeof writeTrackingStatus>[0];
/** The share as it was when the positions came in. */
type Share = { generation: number; record: DriverTrackingRecord };

let isHandling = false;

/** Sends the newest position to the server, for each order that is being shared. */
export async function handleBackgroundLocations(fixes: PositionFix[] | undefined): Promise<void> {
  if (isHandling || !taskGate.isOpen) return;
  isHandling = true;
  try {
    await handle(fixes);
  } finally {
    isHandling = false;
  }
}

/**
 * Sends the current position right after the start. The first position that the phone gives may be from before the
 * share, and the next one comes only when the driver moves: the customer would not see a driver who waits at the store.
 */
export async function shareFirstPosition(): Promise<void> {
  await handleBackgroundLocations([await deviceLocation.position(0)]);
}

/**
 * Shares positions that the phone gave to the availability task. The sharing task gets none while the driver does not
 * move, and the customer would see an outdated position.
 */
export async function shareMeanwhile(fixes: PositionFix[] | undefined): Promise<void> {
  const record = await readTrackingRecord();
  const fix = newestFix(fixes ?? []);
  const point = fix && locationPoint(fix);
  if (record && point && pointBelongsToDriverRecord(point, record)) await handleBackgroundLocations(fixes);
}

async function handle(fixes: PositionFix[] | undefined): Promise<void> {
  const generation = lifecycle.capture();
  const record = await readTrackingRecord();
  if (!lifecycle.isCurrent(generation)) return;
  if (!record) return stopDriverBackgroundLocation();
  const share = { generation, record };
  if (!fixes) return note(share, { state: 'error', errorCode: 'BACKGROUND_TASK_ERROR' });

  const session = await loadStoredMobileSession();
  if (!lifecycle.isCurrent(generation)) return;
  if (!mayShare(session, record.userId)) return stopDriverBackgroundLocationForRecord(record);

  const fix = newestFix(fixes);
  const point = fix && locationPoint(fix);
  if (!point || !pointBelongsToDriverRecord(point, record)) {
    return note(share, { state: 'error', errorCode: 'INVALID_DEVICE_LOCATION' });
  }
  if (await isCurrent(share)) await settleReports(share, await publish(share, session, point));
}

/** Result of sending a position for one order. */
type Report = { orderId: string; publishedAt?: string; failure?: unknown };

function publishFor(orderIds: string[], session: MobileSession, point: DriverLocationPoint): Promise<Report[]> {
  return Promise.all(
    orderIds.map((orderId) =>
      publishDriverOrderLocation(session, orderId, point).then(
        (publishedAt) => ({ orderId, publishedAt }),
        (failure: unknown) => ({ orderId, failure }),
      ),
    ),
  );
}

async function publish(share: Share, session: MobileSession, point: DriverLocationPoint): Promise<Report[]> {
  const { userId, orderIds } = share.record;
  const reports = await publishFor(orderIds, session, point);
  const refused = reports.filter(({ failure }) => hasStatus(failure, 401)).map(({ orderId }) => orderId);
  if (refused.length === 0) return reports;

  const others = reports.filter(({ orderId }) => !refused.includes(orderId));
  try {
    const renewed = await sessionCalls.getSession();
    if (!mayShare(renewed, userId) || !(await isCurrent(share))) return reports;
    return [...others, ...(await publishFor(refused, renewed, point))];
  } catch (failure) {
    return [...others, ...refused.map((orderId) => ({ orderId, failure }))];
  }
}

/**
 * Notes the result of sending a position, and ends the share for orders that are over. A position that did not arrive
 * is not sent again: the next one replaces it.
 */
async function settleReports(share: Share, reports: Report[]): Promise<void> {
  if (!(await isCurrent(share))) return;
  const goingOn = reports.filter(({ failure }) => !mustStopAfter(failure)).map(({ orderId }) => orderId);
  if (goingOn.length === 0) return stopDriverBackgroundLocationForRecord(share.record);
  if (goingOn.length < reports.length) await shareFor(share.record, goingOn);

  const lastPublishedAt = reports.find(({ publishedAt }) => publishedAt)?.publishedAt;
  if (lastPublishedAt) return note(share, { state: 'active', errorCode: null, lastPublishedAt });
  if (reports.some(({ failure }) => !mustStopAfter(failure) && !isPassing(failure))) {
    await note(share, { state: 'retrying', errorCode: 'CONNECTION_LOST' });
  }
}

const codeOf = (failure: unknown) => asString(refusalDetails(failure).code);

/** Whether only this position was refused, so that the share goes on. Signing out ends the share by itself. */
function isPassing(failure: unknown): boolean {
  return hasApiErrorCode(failure, 'SESSION_CHANGED') || PASSING_REFUSALS.includes(codeOf(failure));
}

function mustStopAfter(failure: unknown): boolean {
  return !isPassing(failure) && (hasStatus(failure, 401, 403, 404) || FINAL_REFUSALS.includes(codeOf(failure)));
}

async function isCurrent({ generation, record }: Share): Promise<boolean> {
  return sameDriverLocationRecord(await readTrackingRecord(), record) && lifecycle.isCurrent(generation);
}

async function note(share: Share, status: Status): Promise<void> {
  await lifecycle.run(share.generation, async () => {
    if (await isCurrent(share)) await writeTrackingStatus(status);
  });
}
