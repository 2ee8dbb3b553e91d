import type { DriverPositionFix } from '@/business/drivers/drivers.api';
import { deviceLocation } from '@/platform/location';
import { isRecentFix, OLDEST_FIX_FOR_OFFERS_MS } from './recentPosition';

const DRIVER_LOCATION_TIMEOUT_MS = 10_000;

export type DriverLocationReadiness = {
  servicesEnabled: boolean;
  permissionGranted: boolean;
  precise: boolean;
};

/** Whether the phone can find the driver, and what is missing. */
export async function readDriverLocationReadiness(signal?: AbortSignal): Promise<DriverLocationReadiness> {
  const [servicesEnabled, { granted, precise }] = await bounded(
    () => Promise.all([deviceLocation.isSwitchedOn(), deviceLocation.permission()]),
    signal,
  );
  return { servicesEnabled, permissionGranted: granted, precise };
}

/**
 * Asks for the permission if it is missing. The phone is always asked: it says "never again" also after its question was
 * closed with the back key, and would still show it.
 */
export async function requestPreciseDriverLocationPermission(): Promise<DriverLocationReadiness> {
  const readiness = await readDriverLocationReadiness();
  if (readiness.precise) return readiness;
  await deviceLocation.requestPermission();
  return readDriverLocationReadiness();
}

export async function requestDriverLocationServices(): Promise<DriverLocationReadiness> {
  // When the driver refuses, the readiness below says that the services are off.
  if (!(await deviceLocation.isSwitchedOn())) await deviceLocation.requestSwitchOn().catch(() => undefined);
  return readDriverLocationReadiness();
}

/** The driver's current position, or null when the phone has only an old or an impossible one. */
export async function readCurrentDriverPosition(signal?: AbortSignal): Promise<DriverPositionFix | null> {
  const fix = await bounded(deviceLocation.position, signal);
  if (!isRecentFix(fix, OLDEST_FIX_FOR_OFFERS_MS)) return null;
  const { lat, lng, accuracy } = fix;
  if (accuracy === null) return { lat, lng };
  return accuracy >= 0 && Number.isFinite(accuracy) ? { lat, lng, accuracy } : null;
}

/** The phone's answer. Rejects when it takes too long or the caller aborts; an answer that comes later is ignored. */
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
