import { hasApiErrorCode, hasStatus, refusalDetails } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { loadStoredMobileSession } from '@/core/session/storedSession';
import { deviceLocation } from '@/platform/location';
import type { PositionFix } from '@/platform/positionFix';
import { newestFix } from './fix';
import {
  lifecycle,
  mayShare,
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

/** The next position may be welcome again. */
const PASSING_REFUSALS = ['LOCATION_RATE_LIMITED', 'STALE_LOCATION_UPDATE'];

const FINAL_REFUSALS = [
  'ASSIGNED_ORDER_NOT_FOUND',
  'LIVE_LOCATION_NOT_ACTIVE',
  'ACCOUNT_INACTIVE',
  'DRIVER_ACCOUNT_INACTIVE',
  'PORTAL_ROLE_MISMATCH',
];

type Status = Parameters<typeof writeTrackingStatus>[0];
/** The share as it stood when the positions came in. */
type Share = { generation: number; record: DriverTrackingRecord };

let isHandling = false;

/** What the task does with new positions: the newest goes to the server, for the order that is being shared. */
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
 * The phone begins with a position that it may have had before the share, and gives the next one when the driver has
 * moved. Until then nobody would see a driver who waits at the store.
 */
export async function shareFirstPosition(): Promise<void> {
  await handleBackgroundLocations([await deviceLocation.position(0)]);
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
  if (!(await isCurrent(share))) return;
  try {
    const lastPublishedAt = await publish(share, session, point);
    if (lastPublishedAt) await note(share, { state: 'active', errorCode: null, lastPublishedAt });
  } catch (error) {
    await settleFailure(share, error);
  }
}

/** Nothing when the share has ended meanwhile. */
async function publish(share: Share, session: MobileSession, point: DriverLocationPoint): Promise<string | undefined> {
  const { record } = share;
  try {
    return await publishDriverOrderLocation(session, record.orderId, point);
  } catch (error) {
    if (!hasStatus(error, 401)) throw error;
  }
  const renewed = await sessionCalls.getSession();
  if (!(await isCurrent(share))) return undefined;
  if (mayShare(renewed, record.userId)) return publishDriverOrderLocation(renewed, record.orderId, point);
  await stopDriverBackgroundLocationForRecord(record);
  return undefined;
}

async function settleFailure(share: Share, error: unknown): Promise<void> {
  const code = asString(refusalDetails(error).code);
  // Signing out ends the share by itself.
  if (hasApiErrorCode(error, 'SESSION_CHANGED') || PASSING_REFUSALS.includes(code)) return;
  const isFinal = hasStatus(error, 401, 403, 404);
  if (!isFinal && !FINAL_REFUSALS.includes(code)) {
    await note(share, { state: 'retrying', errorCode: 'CONNECTION_LOST' });
  } else if (lifecycle.isCurrent(share.generation)) {
    await stopDriverBackgroundLocationForRecord(share.record);
  }
}

async function isCurrent({ generation, record }: Share): Promise<boolean> {
  return sameDriverLocationRecord(await readTrackingRecord(), record) && lifecycle.isCurrent(generation);
}

async function note(share: Share, status: Status): Promise<void> {
  await lifecycle.run(share.generation, async () => {
    if (await isCurrent(share)) await writeTrackingStatus(status);
  });
}
