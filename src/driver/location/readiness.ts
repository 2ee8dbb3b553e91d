import type { DriverPositionFix } from '@/business/drivers/drivers.api';
import { deviceLocation } from '@/platform/location';
import { isRecentFix, OLDEST_FIX_FOR_OFFERS_MS } from './recentPosition';

const DRIVER_LOCATION_TIMEOUT_MS = 10_000;

export type DriverLocationReadiness = {
  servicesEnabled: boolean;
  permissionGranted: boolean;
  precise: boolean;
  /** The system would still show its question. */
  canAskAgain: boolean;
};

/** What stands between a driver and a position. */
export async function readDriverLocationReadiness(signal?: AbortSignal): Promise<DriverLocationReadiness> {
  const [servicesEnabled, { granted, precise, canAskAgain }] = await bounded(
    () => Promise.all([deviceLocation.isSwitchedOn(), deviceLocation.permission()]),
    signal,
  );
  return { servicesEnabled, permissionGranted: granted, precise, canAskAgain };
}

export async function requestPreciseDriverLocationPermission(): Promise<DriverLocationReadiness> {
  const readiness = await readDriverLocationReadiness();
  if (readiness.precise || !readiness.canAskAgain) return readiness;
  await deviceLocation.requestPermission();
  return readDriverLocationReadiness();
}

export async function requestDriverLocationServices(): Promise<DriverLocationReadiness> {
  // Whoever refuses finds the services off in the answer.
  if (!(await deviceLocation.isSwitchedOn())) await deviceLocation.requestSwitchOn().catch(() => undefined);
  return readDriverLocationReadiness();
}

/** Null when the device has only an old or an impossible position. */
export async function readCurrentDriverPosition(signal?: AbortSignal): Promise<DriverPositionFix | null> {
  const fix = await bounded(deviceLocation.position, signal);
  if (!isRecentFix(fix, OLDEST_FIX_FOR_OFFERS_MS)) return null;
  const { lat, lng, accuracy } = fix;
  if (accuracy === null) return { lat, lng };
  return accuracy >= 0 && Number.isFinite(accuracy) ? { lat, lng, accuracy } : null;
}

/** The device is asked once. Whoever waits for it no longer misses nothing by an answer that comes later. */
async function bounded<Answer>(ask: () => Promise<Answer>, signal?: AbortSignal): Promise<Answer> {
  if (signal?.aborted) throw cancellation();
  let end = () => {};
  const waitedLongEnough = new Promise<never>((_, reject) => {
    const timer = setTimeout(() => reject(new Error('DRIVER_LOCATION_TIMEOUT')), DRIVER_LOCATION_TIMEOUT_MS);
    const cancel = () => reject(cancellation());
    signal?.addEventListener('abort', cancel);
    end = () => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', cancel);
    };
  });
  return Promise.race([ask(), waitedLongEnough]).finally(end);
}

function cancellation(): Error {
  return Object.assign(new Error('DRIVER_LOCATION_ABORTED'), { name: 'AbortError' });
}
