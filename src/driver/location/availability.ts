import { type DriverPositionFix, drivers } from '@/business/drivers/drivers.api';
import type { DriverPresence } from '@/business/drivers/presence';
import { hasStatus } from '@/core/apiError';
import { keepServerTime } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { loadStoredMobileSession } from '@/core/session/storedSession';
import { backgroundLocation, type LocationUpdates } from '@/platform/backgroundLocation';
import { foreground } from '@/platform/foreground';
import type { PositionFix } from '@/platform/positionFix';
import { storage } from '@/platform/storage';
import { availabilityNotice } from './availability.copy';
import { isDriverAtWork, ownerIdOf } from './driverSession';
import { createDriverLocationLifecycle } from './lifecycle';
import {
  ensureDriverLocationNotificationChannel,
  ensureDriverNotificationPermission,
  getDriverNotificationPermissionSnapshot,
} from './notificationPermission';
import { isRecentFix, newestFix, OLDEST_FIX_FOR_OFFERS_MS, timeForServer } from './recentPosition';
import { DRIVER_AVAILABILITY_TASK_NAME as TASK } from './taskNames';

/** Storage key of the driver for whom the task runs. */
const OWNER = '@nolto_sy_driver_online_availability';
const LEAST_ACCURACY_METERS = 100;

const updates: Omit<LocationUpdates, 'notice'> = {
  timeIntervalMs: 45_000,
  distanceIntervalMeters: 0,
  // Held back by the same 45 seconds, every other position would come too late for a driver to count as online.
  deferredUpdatesIntervalMs: 0,
  deferredUpdatesDistanceMeters: 0,
};

const lifecycle = createDriverLocationLifecycle();
let asking: Promise<boolean> | undefined;

/**
 * Keeps reporting an online driver's position while the app is not in use. Resolves to whether the task is running.
 * Asks for missing permissions only with `mayAsk`.
 */
export async function startDriverOnlineBackground(user: MobileSession, mayAsk = false): Promise<boolean> {
  if (user.role !== 'driver') return false;
  if (!foreground.isActive()) return backgroundLocation.isRunning(TASK);
  if (!mayAsk) {
    // The driver may just be coming back from the phone's permission question. The start that asked it goes on by
    // itself.
    return asking ?? start(user, false);
  }
  const own = start(user, true).finally(() => {
    if (asking === own) asking = undefined;
  });
  asking = own;
  return own;
}

async function start(user: MobileSession, mayAsk: boolean): Promise<boolean> {
  const generation = lifecycle.invalidate();
  const isAllowed = await mayStart(user, mayAsk);
  if (!isAllowed || !lifecycle.isCurrent(generation)) return false;
  await ensureDriverLocationNotificationChannel(user.locale);
  const ownerId = ownerIdOf(user);
  if (!isDriverAtWork(await loadStoredMobileSession(), ownerId)) return false;

  const isStarted = await lifecycle.run(generation, async () => {
    if (!foreground.isActive()) return false;
    await storage.write(OWNER, ownerId);
    await keepServerTime();
    try {
      await backgroundLocation.start(TASK, { ...updates, notice: availabilityNotice[user.locale] });
    } catch (error) {
      await storage.remove(OWNER);
      throw error;
    }
    return true;
  });
  return isStarted ?? false;
}

/**
 * A service that the open app has started may read positions until it ends, also when they are allowed "only while using
 * the app". Allowed "all the time", they go on even after Android has ended the app.
 */
async function mayStart({ locale }: MobileSession, mayAsk: boolean): Promise<boolean> {
  const { granted, status } = await backgroundLocation.permission();
  if (granted) return true;
  if (!mayAsk) return (await getDriverNotificationPermissionSnapshot()).granted;
  if (!(await ensureDriverNotificationPermission(locale))) return false;
  // Android leads to its settings for this. Whoever has decided there is not sent back at the start of each shift.
  if (status === 'undetermined') await backgroundLocation.requestPermission();
  return true;
}

/** With an `ownerId`, the task of another driver keeps running. */
export async function stopDriverOnlineBackground(ownerId?: string): Promise<void> {
  const stored = await storage.read(OWNER);
  if (ownerId && stored && stored !== ownerId) return;
  lifecycle.invalidate();
  await lifecycle.queue(async () => {
    await storage.remove(OWNER);
    await backgroundLocation.stop(TASK);
  });
}

let isReporting = false;
let reportedAt = 0;

/** Sends the newest position to the server. After a failure, the next positions are the next attempt. */
export async function reportAvailability(fixes: PositionFix[] | undefined): Promise<void> {
  if (!fixes || isReporting) return;
  isReporting = true;
  await report(fixes).catch(() => undefined);
  isReporting = false;
}

/**
 * Reports positions that the phone gave to the task that shares an order. Each position goes to one task only, so the
 * server would not hear from a driver on the way. Does nothing until the next report is due.
 */
export async function reportAvailabilityMeanwhile(fixes: PositionFix[] | undefined): Promise<void> {
  // The distance in either direction: after the phone's clock was set back, the last report seems to lie ahead.
  const isDue = Math.abs(Date.now() - reportedAt) >= updates.timeIntervalMs;
  if (isDue && (await backgroundLocation.isRunning(TASK))) await reportAvailability(fixes);
}

async function report(fixes: PositionFix[]): Promise<void> {
  const generation = lifecycle.capture();
  const ownerId = await storage.read(OWNER);
  const session = await loadStoredMobileSession();
  if (!lifecycle.isCurrent(generation)) return;
  if (!ownerId || !isDriverAtWork(session, ownerId)) return stopDriverOnlineBackground(ownerId ?? undefined);

  const isSameDriver = (other: MobileSession | null) =>
    isDriverAtWork(other, ownerId) && other.sessionId === session.sessionId;
  const isOwned = async () => (await storage.read(OWNER)) === ownerId && lifecycle.isCurrent(generation);
  const isCurrent = async () => isSameDriver(await loadStoredMobileSession()) && isOwned();
  const stop = async () => {
    if (await isCurrent()) await stopDriverOnlineBackground(ownerId);
  };

  const fix = newestFix(fixes);
  if (!fix || !isFresh(fix) || !(await isCurrent())) return;
  let presence: DriverPresence;
  reportedAt = Date.now();
  try {
    presence = await drivers.heartbeat(session, positionOf(fix));
  } catch (error) {
    if (!hasStatus(error, 401) || !(await isCurrent())) return;
    const renewed = await sessionCalls.getSession();
    if (!(await isOwned())) return;
    if (!renewed || !isSameDriver(renewed)) return stopDriverOnlineBackground(ownerId);
    if (!isFresh(fix) || !(await isCurrent())) return;
    try {
      presence = await drivers.heartbeat(renewed, positionOf(fix));
    } catch (refusal) {
      return hasStatus(refusal, 401, 403) ? stop() : undefined;
    }
  }
  if (!presence.isOnline) await stop();
}

function isFresh(fix: PositionFix): boolean {
  const { accuracy } = fix;
  const isPrecise = accuracy !== null && accuracy >= 0 && accuracy <= LEAST_ACCURACY_METERS;
  return isPrecise && isRecentFix(fix, OLDEST_FIX_FOR_OFFERS_MS);
}

function positionOf(fix: PositionFix): DriverPositionFix & { capturedAt: string } {
  const { lat, lng, accuracy } = fix;
  return { lat, lng, accuracy: accuracy ?? undefined, capturedAt: timeForServer(fix) };
}
