import { z } from 'zod';
import { placeOnEarth } from '@/core/fields';
import type { MapPoint } from '@/platform/MapView';
import { hasReached, isWaitingFor, knownOrderStatus, type OrderStatus } from './orderStatus';

/** Its driver is on the way with the order, or to it. */
export function isLiveTrackingStatus(status: string | undefined): boolean {
  const known = knownOrderStatus(status);
  return known !== undefined && isWaitingFor(known, 'driver');
}

const time = z.string().refine((text) => !Number.isNaN(Date.parse(text)));

const fixSchema = placeOnEarth.extend({
  /** When the driver's phone took it, and when the server heard of it. */
  recordedAt: time,
  receivedAt: time,
});

const TRACKING_STATES = ['ACTIVE', 'STALE', 'WAITING_FOR_LOCATION', 'ENDED'] as const;
type TrackingState = (typeof TRACKING_STATES)[number];

/** Half a position is none, and what cannot be read must not pass for a driver who is near. */
export const liveLocationSchema = z.object({
  orderId: z.string(),
  status: z.string().catch(''),
  orderStatus: z.string().catch(''),
  driver: z
    .object({ id: z.string().min(1), name: z.string().nullish().catch(null) })
    .nullable()
    .catch(null),
  location: fixSchema.nullable().catch(null),
  locationAvailable: z.boolean().catch(false),
  trackingAvailable: z.boolean().catch(false),
  trackingEnded: z.boolean().catch(false),
  trackingState: z.enum(TRACKING_STATES).catch('STALE'),
  isStale: z.boolean().catch(false),
  staleAfterMs: z.number().catch(0),
  /** How soon the server wants to be asked again. */
  pollAfterMs: z.number().nullable().catch(null),
});

/** Where the driver of an order is. */
export type CustomerLiveLocation = z.infer<typeof liveLocationSchema>;

/** How far the clocks of driver and server may be apart. */
const AHEAD_MS = 30_000;

/**
 * Judges an answer by the time that it is now, since a position grows old between two answers. It is left in only while
 * the state is "ACTIVE". Nobody is expected when `driverId` is null; anybody may come when it is left out.
 */
export function sanitizeCustomerLocation(
  answer: CustomerLiveLocation,
  { driverId }: { driverId?: string | null },
  now: number,
): CustomerLiveLocation {
  const { driver, location, status, orderStatus, trackingState, staleAfterMs } = answer;
  const without = (state: TrackingState): CustomerLiveLocation => ({
    ...answer,
    location: null,
    locationAvailable: false,
    isStale: state === 'STALE',
    trackingState: state,
  });

  const isOver = answer.trackingEnded || trackingState === 'ENDED';
  if (isOver || !isLiveTrackingStatus(status) || !isLiveTrackingStatus(orderStatus)) {
    return { ...without('ENDED'), driver: null, trackingEnded: true, trackingAvailable: false, pollAfterMs: null };
  }
  const isExpected = driverId === undefined || driverId === driver?.id;
  if (!answer.trackingAvailable || !driver || !isExpected) return { ...without('WAITING_FOR_LOCATION'), driver: null };

  if (!answer.locationAvailable || !location || trackingState === 'WAITING_FOR_LOCATION') {
    return without('WAITING_FOR_LOCATION');
  }
  const [recordedAt, receivedAt] = [Date.parse(location.recordedAt), Date.parse(location.receivedAt)];
  if (Math.max(recordedAt, receivedAt) > now + AHEAD_MS) return without('WAITING_FOR_LOCATION');

  const isFresh = staleAfterMs > 0 && now - recordedAt <= staleAfterMs;
  return trackingState === 'ACTIVE' && !answer.isStale && isFresh ? answer : without('STALE');
}

/** What the map of an order shows, and what it looks at. */
export function customerMapPresentation(
  status: OrderStatus | undefined,
  dropoff: { lat: number; lng: number } | null | undefined,
  driver: MapPoint | null | undefined,
) {
  const customer = dropoff ? { latitude: dropoff.lat, longitude: dropoff.lng } : null;
  const liveDriver = driver && isLiveTrackingStatus(status) ? driver : null;
  return {
    customer,
    driver: liveDriver,
    center: liveDriver ?? customer,
    delivered: status !== undefined && hasReached(status, 'DELIVERED'),
  };
}
