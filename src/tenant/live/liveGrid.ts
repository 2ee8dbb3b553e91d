import { z } from 'zod';
import { isLiveTrackingStatus } from '@/business/orders/liveLocation';
import type { MobileSession } from '@/core/session/record';

const text = z.string().optional().catch(undefined);

const currentOrderSchema = z.object({
  id: text,
  status: text,
  assignedAt: text,
  merchantName: text,
  destinationCity: text,
  destinationAddress: text,
});

const degrees = (most: number) => z.number().min(-most).max(most).optional().catch(undefined);

const driverSchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  vehicleType: text,
  assignedZones: z.array(z.string()).catch([]),
  accountStatus: text,
  isOnline: z.boolean().optional().catch(undefined),
  liveStatus: text,
  locationFreshness: text,
  /** "ACTIVE_ORDER" comes with the order that a driver carries, "DRIVER_PRESENCE" from one who waits for one. */
  locationSource: text,
  lastLat: degrees(90),
  lastLng: degrees(180),
  lastAccuracyMeters: z.number().optional().catch(undefined),
  lastLocationAt: text,
  currentOrder: currentOrderSchema.nullish().transform((order) => order ?? undefined),
});

const liveGridSchema = z.object({
  tenantId: z.string(),
  /** When the server put it together. */
  refreshedAt: z.string().refine((time) => !Number.isNaN(Date.parse(time))),
  drivers: z.array(z.unknown()),
  metrics: z.record(z.string(), z.number()),
});

export type TenantLiveGridDriver = z.infer<typeof driverSchema>;

/** Who drives for an operator right now, and where each of them is. */
export type TenantLiveGrid = Omit<z.infer<typeof liveGridSchema>, 'drivers'> & { drivers: TenantLiveGridDriver[] };

export type TenantLiveGridSnapshot = {
  payload: TenantLiveGrid;
  /** By the server's clock, as everything here. */
  requestedAt: number;
};

/** An answer is on view for no longer than this. */
const TENANT_LOCATION_DISPLAY_LEASE_MS = 10_000;

/** How far the clocks of phones and servers may be apart. */
const AHEAD_MS = 30_000;

/** Whose view of the drivers this is: nobody's for those who may not see them. */
export function tenantLocationObserver(session: MobileSession | null): string | null {
  if (session?.role !== 'tenant' || session.accountStatus !== 'ACTIVE' || !session.id || !session.tenantId) return null;
  return JSON.stringify([session.role, session.authUserId || session.id, session.id, session.tenantId]);
}

/** Refuses an answer that is not this operator's, and leaves out every position that nobody can vouch for. */
export function sanitizeTenantLocationPayload(payload: unknown, tenantId: string | undefined): TenantLiveGrid {
  const { success, data } = liveGridSchema.safeParse(payload);
  if (!success || data.tenantId !== tenantId) throw new Error('Live grid scope or response mismatch');
  const drivers = z.array(driverSchema).safeParse(data.drivers);
  if (!drivers.success) throw new Error('Invalid live grid driver');
  const latest = Date.parse(data.refreshedAt) + AHEAD_MS;
  return { ...data, drivers: drivers.data.map((driver) => (isLocated(driver, latest) ? driver : unplaced(driver))) };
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

/** What may be on view now. Who looks at old positions sends the wrong driver, so they go without waiting for new ones. */
export function visibleTenantLocationPayload(
  snapshot: TenantLiveGridSnapshot | undefined,
  now: number,
): TenantLiveGrid | undefined {
  const isYoung = (time: number) => now - time >= -AHEAD_MS && now - time < TENANT_LOCATION_DISPLAY_LEASE_MS;
  if (!snapshot) return undefined;
  const { payload, requestedAt } = snapshot;
  return isYoung(requestedAt) && isYoung(Date.parse(payload.refreshedAt)) ? payload : undefined;
}
