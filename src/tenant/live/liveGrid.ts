import { z } from 'zod';
import { isLiveTrackingStatus } from '@/business/orders/liveLocation';
import { degrees, optionalFlag, optionalText, texts } from '@/core/fields';
import { listAnswer } from '@/core/listOf';
import { majorUnits } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

const currentOrderSchema = z.object({
  id: optionalText,
  status: optionalText,
  assignedAt: optionalText,
  merchantName: optionalText,
  destinationCity: optionalText,
  destinationAddress: optionalText,
});

const driverSchema = z
  .object({
    id: z.string().min(1),
    name: optionalText,
    vehicleType: optionalText,
    assignedZones: texts,
    accountStatus: optionalText,
    isOnline: optionalFlag,
    liveStatus: optionalText,
    locationFreshness: optionalText,
    /** "ACTIVE_ORDER" for the position of a driver with an order, "DRIVER_PRESENCE" for one who waits for an order. */
    locationSource: optionalText,
    lastLat: degrees(90).optional().catch(undefined),
    lastLng: degrees(180).optional().catch(undefined),
    lastAccuracyMeters: majorUnits.optional().catch(undefined),
    lastLocationAt: optionalText,
    currentOrder: currentOrderSchema.nullish().transform((order) => order ?? undefined),
  })
  // A driver without a name is shown by id, as in the cash network.
  .transform((driver) => ({ ...driver, name: driver.name || driver.id }));

const liveGridSchema = z.object({
  tenantId: z.string(),
  /** The time at which the server created the answer. */
  refreshedAt: z.string().refine((time) => !Number.isNaN(Date.parse(time))),
  drivers: listAnswer(driverSchema),
  metrics: z.record(z.string(), z.number()),
});

export type TenantLiveGridDriver = z.infer<typeof driverSchema>;

/** The drivers of an operator with their live positions. */
export type TenantLiveGrid = z.infer<typeof liveGridSchema>;

export type TenantLiveGridSnapshot = {
  payload: TenantLiveGrid;
  /** Time of the request by the server's clock, like all times here. */
  requestedAt: number;
};

/** How long an answer may be shown. */
const TENANT_LOCATION_DISPLAY_LEASE_MS = 10_000;

/** Tolerated difference between the clocks of phones and servers. */
const AHEAD_MS = 30_000;

/** Identifies the user in the cache key. Null for users who may not see the drivers. */
export function tenantLocationObserver(session: MobileSession | null): string | null {
  if (session?.role !== 'tenant' || session.accountStatus !== 'ACTIVE' || !session.id || !session.tenantId) return null;
  return JSON.stringify([session.role, session.authUserId || session.id, session.id, session.tenantId]);
}

/**
 * The validated answer. Throws when it belongs to another operator, and removes positions that are old or inconsistent.
 */
export function sanitizeTenantLocationPayload(payload: unknown, tenantId: string | undefined): TenantLiveGrid {
  const { success, data } = liveGridSchema.safeParse(payload);
  if (!success || data.tenantId !== tenantId) throw new Error('Live grid scope or response mismatch');
  const latest = Date.parse(data.refreshedAt) + AHEAD_MS;
  return { ...data, drivers: data.drivers.map((driver) => (isLocated(driver, latest) ? driver : unplaced(driver))) };
}

function isLocated({ lastLat, lastLng, lastLocationAt, ...driver }: TenantLiveGridDriver, latest: number): boolean {
  const { currentOrder, locationSource } = driver;
  const isWhereExpected = currentOrder
    ? locationSource === 'ACTIVE_ORDER' && isLiveTrackingStatus(currentOrder.status)
    : locationSource === 'DRIVER_PRESENCE';
  return (
    driver.locationFreshness === 'FRESH' &&
    isWhereExpected &&
    lastLat !== undefined &&
    lastLng !== undefined &&
    Date.parse(lastLocationAt ?? '') <= latest
  );
}

function unplaced(driver: TenantLiveGridDriver): TenantLiveGridDriver {
  return {
    ...driver,
    lastLat: undefined,
    lastLng: undefined,
    lastAccuracyMeters: undefined,
    lastLocationAt: undefined,
  };
}

/**
 * The answer, as long as it may be shown. Old positions are hidden even before new ones arrive, because they would lead
 * to the wrong driver.
 */
export function visibleTenantLocationPayload(
  snapshot: TenantLiveGridSnapshot | undefined,
  now: number,
): TenantLiveGrid | undefined {
  const isYoung = (time: number) => now - time >= -AHEAD_MS && now - time < TENANT_LOCATION_DISPLAY_LEASE_MS;
  if (!snapshot) return undefined;
  const { payload, requestedAt } = snapshot;
  return isYoung(requestedAt) && isYoung(Date.parse(payload.refreshedAt)) ? payload : undefined;
}
