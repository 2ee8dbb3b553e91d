import type { Language } from '@/core/market';
import { keepServerTime, serverNow } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { loadStoredMobileSession } from '@/core/session/storedSession';
import { backgroundLocation, type LocationUpdates } from '@/platform/backgroundLocation';
import { deviceLocation } from '@/platform/location';
import { isDriverAtWork, ownerIdOf } from './driverSession';
import { createDriverLocationLifecycle } from './lifecycle';
import { ensureDriverNotificationPermission, getDriverNotificationPermissionSnapshot } from './notificationPermission';
import { trackingNotification } from './sharing.copy';
import { DRIVER_LOCATION_TASK_NAME } from './taskNames';
import {
  type DriverTrackingErrorCode,
  type DriverTrackingRecord,
  type DriverTrackingState,
  forgetTracking,
  readTrackingRecord,
  readTrackingStatus,
  sameDriverLocationRecord,
  writeTrackingRecord,
  writeTrackingStatus,
} from './trackingRecord';

const DRIVER_LOCATION_POLICY: Omit<LocationUpdates, 'notice'> = Object.freeze({
  timeIntervalMs: 10_000,
  distanceIntervalMeters: 10,
  deferredUpdatesIntervalMs: 15_000,
  deferredUpdatesDistanceMeters: 15,
});

/** Each answer changes the estimate of the server's time a little, and no position may seem older than its share. */
const CLOCK_ERROR_MS = 2000;

export const lifecycle = createDriverLocationLifecycle();

/**
 * Whether the task handles positions. Closed from the moment a start or a stop begins until a start has succeeded;
 * positions that arrive meanwhile are dropped.
 */
export const taskGate = { isOpen: true };

export type DriverTrackingSnapshot = Awaited<ReturnType<typeof getDriverTrackingSnapshot>>;

/** The state of location sharing, as a screen shows it. */
export async function getDriverTrackingSnapshot() {
  const [record, status, servicesEnabled, foregroundPermission, backgroundPermission, notifications, isRunning] =
    await Promise.all([
      readTrackingRecord(),
      readTrackingStatus(),
      deviceLocation.isSwitchedOn(),
      deviceLocation.permission(),
      backgroundLocation.permission(),
      getDriverNotificationPermissionSnapshot(),
      backgroundLocation.isRunning(DRIVER_LOCATION_TASK_NAME),
    ]);
  const state: DriverTrackingState = status?.state ?? (isRunning ? 'active' : 'idle');
  return {
    record,
    state,
    errorCode: status?.errorCode ?? null,
    lastPublishedAt: status?.lastPublishedAt ?? null,
    servicesEnabled,
    foregroundPermission,
    backgroundPermission,
    notificationPermissionGranted: notifications.granted,
    notificationPermissionCanAskAgain: notifications.canAskAgain,
    nativeTaskStarted: isRunning,
  };
}

type Start = { session: MobileSession; orderIds: string[]; locale: Language; signal?: AbortSignal };

/**
 * Shares the driver's position for the orders of one mission, and ends any earlier share. When something prevents it,
 * the state in the answer says what.
 */
export async function startDriverBackgroundLocation(options: Start): Promise<DriverTrackingSnapshot> {
  const { signal } = options;
  if (signal?.aborted) return getDriverTrackingSnapshot();
  taskGate.isOpen = false;
  const generation = lifecycle.invalidate();
  const cancel = () => {
    if (lifecycle.isCurrent(generation)) stopDriverBackgroundLocation().catch(() => undefined);
  };
  signal?.addEventListener('abort', cancel);
  try {
    await lifecycle.run(generation, endShare);
    if (await passesAllSteps(generation, options)) await beginShare(generation, options);
  } finally {
    signal?.removeEventListener('abort', cancel);
  }
  return getDriverTrackingSnapshot();
}

type Step = {
  /** State that the driver sees while this step is being checked. */
  state?: DriverTrackingState;
  isPassed: () => Promise<boolean>;
  refusal: [DriverTrackingState, DriverTrackingErrorCode];
};

async function passesAllSteps(generation: number, options: Start): Promise<boolean> {
  for (const { state, isPassed, refusal } of stepsOf(generation, options)) {
    if (!lifecycle.isCurrent(generation)) return false;
    if (state) await lifecycle.run(generation, () => writeTrackingStatus({ state, errorCode: null }));
    if (await isPassed()) continue;
    const [refusedState, errorCode] = refusal;
    await lifecycle.run(generation, () => writeTrackingStatus({ state: refusedState, errorCode }));
    return false;
  }
  return true;
}

function stepsOf(generation: number, { session, orderIds, locale }: Start): Step[] {
  const noDriver: Step['refusal'] = ['error', 'SIGNED_DRIVER_SESSION_REQUIRED'];
  const areServicesOn: Step = {
    isPassed: deviceLocation.isSwitchedOn,
    refusal: ['gps-disabled', 'LOCATION_SERVICES_DISABLED'],
  };
  const isGranted = async ({ permission, requestPermission }: typeof backgroundLocation | typeof deviceLocation) =>
    (await permission()).granted || (lifecycle.isCurrent(generation) && (await requestPermission()).granted);

  return [
    { isPassed: async () => mayShare(session, ownerIdOf(session)) && orderIds.length > 0, refusal: noDriver },
    {
      isPassed: () => ensureDriverNotificationPermission(locale),
      refusal: ['notification-denied', 'NOTIFICATION_PERMISSION_DENIED'],
    },
    areServicesOn,
    {
      state: 'requesting-permission',
      isPassed: () => isGranted(deviceLocation),
      refusal: ['denied', 'FOREGROUND_PERMISSION_DENIED'],
    },
    {
      state: 'requesting-background-permission',
      isPassed: () => isGranted(backgroundLocation),
      refusal: ['background-denied', 'BACKGROUND_PERMISSION_DENIED'],
    },
    areServicesOn,
    // Another driver may have signed in while the phone was asking. A renewed token of the same driver is no change.
    {
      isPassed: async () => mobileSessionOwner(await loadStoredMobileSession()) === mobileSessionOwner(session),
      refusal: noDriver,
    },
  ];
}

/** Whether this session may share the owner's position. The server accepts it only with the driver's own token. */
export function mayShare(session: MobileSession | null, ownerId: string): session is MobileSession {
  return isDriverAtWork(session, ownerId) && Boolean(session.accessToken);
}

async function beginShare(generation: number, { session, orderIds, locale }: Start): Promise<void> {
  await lifecycle.run(generation, async () => {
    const startedAt = new Date(serverNow() - CLOCK_ERROR_MS).toISOString();
    await keepServerTime();
    await writeTrackingRecord({ orderIds, userId: ownerIdOf(session), locale, startedAt });
    await writeTrackingStatus({ state: 'active', errorCode: null, lastPublishedAt: null });
    try {
      const notice = trackingNotification[locale];
      await backgroundLocation.start(DRIVER_LOCATION_TASK_NAME, { ...DRIVER_LOCATION_POLICY, notice });
    } catch (error) {
      await forgetTracking();
      await writeTrackingStatus({ state: 'error', errorCode: 'LOCATION_START_FAILED' });
      throw error;
    }
    if (lifecycle.isCurrent(generation)) taskGate.isOpen = true;
  });
}

async function endShare(): Promise<void> {
  try {
    await backgroundLocation.stop(DRIVER_LOCATION_TASK_NAME);
  } finally {
    await forgetTracking();
  }
}

export async function stopDriverBackgroundLocation(): Promise<void> {
  taskGate.isOpen = false;
  await lifecycle.run(lifecycle.invalidate(), endShare);
}

/** Continues the share with these orders, after another one was accepted or one of them is over. */
export async function shareFor(record: DriverTrackingRecord, orderIds: string[]): Promise<void> {
  await lifecycle.run(lifecycle.capture(), async () => {
    const now = await readTrackingRecord();
    if (now && sameDriverLocationRecord(now, record)) await writeTrackingRecord({ ...now, orderIds });
  });
}

/** Ends this share. Does nothing once another share has begun. */
export async function stopDriverBackgroundLocationForRecord(record: DriverTrackingRecord): Promise<void> {
  await lifecycle.run(lifecycle.capture(), async () => {
    if (!sameDriverLocationRecord(await readTrackingRecord(), record)) return;
    taskGate.isOpen = false;
    lifecycle.invalidate();
    await endShare();
  });
}

/** Ends the user's share, and a task that runs without a record. The share of another driver goes on. */
export async function stopDriverBackgroundLocationForUser(userId: string): Promise<void> {
  const generation = lifecycle.capture();
  const record = await readTrackingRecord();
  if (!lifecycle.isCurrent(generation)) return;
  if (!record) await stopDriverBackgroundLocation();
  else if (record.userId === userId) await stopDriverBackgroundLocationForRecord(record);
}
