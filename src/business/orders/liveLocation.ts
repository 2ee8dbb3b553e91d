import { z } from 'zod';
import { flag, textId } from '@/core/fields';
import type { MapPoint } from '@/platform/MapView';
import { hasReached, isWaitingFor, knownOrderStatus, type OrderStatus } from './orderStatus';

/** Whether the order's driver is on the way to the store or to the customer. */
export function isLiveTrackingStatus(status: string | undefined): boolean {
  const known = knownOrderStatus(status);
  return known !== undefined && isWaitingFor(known, 'driver');
}

const time = z.string().refine((text) => !Number.isNaN(Date.parse(text)));

/** Numbers only, unlike `placeOnEarth`: the server hands a live position on as the driver's phone has sent it. */
const fixSchema = z.object({
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
  /** When the driver's phone measured the position (`recordedAt`), and when the server received it (`receivedAt`). */
  recordedAt: time,
  receivedAt: time,
});

const TRACKING_STATES = ['ACTIVE', 'STALE', 'WAITING_FOR_LOCATION', 'ENDED'] as const;
type TrackingState = (typeof TRACKING_STATES)[number];

/** Unreadable fields fall back to "no position" or "stale", so that a damaged answer never shows a driver nearby. */
export const liveLocationSchema = z.object({
  orderId: z.string(),
  status: z.string().catch(''),
  orderStatus: z.string().catch(''),
  driver: z
    .object({ id: textId.pipe(z.string().min(1)), name: z.string().nullish().catch(null) })
    .nullable()
    .catch(null),
  location: fixSchema.nullable().catch(null),
  locationAvailable: flag,
  trackingAvailable: flag,
  trackingEnded: flag,
  trackingState: z.enum(TRACKING_STATES).catch('STALE'),
  isStale: flag,
  staleAfterMs: z.number().catch(0),
  /** Milliseconds after which the server wants to be asked again. */
  pollAfterMs: z.number().nullable().catch(null),
});

/** Position of an order's driver, as the customer may see it. */
export type CustomerLiveLocation = z.infer<typeof liveLocationSchema>;

/**
 * How far a position's time may lie in the future before it is ignored. Clocks of phones and server differ a little.
 */
const CLOCK_TOLERANCE_MS = 30_000;

/**
 * Checks an answer against the current time, since a position ages between two answers. The position is kept only while
 * it is fresh and the state is "ACTIVE". `driverId` is the order's driver: null accepts no driver's position, undefined
 * any driver's.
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
  if (Math.max(recordedAt, receivedAt) > now + CLOCK_TOLERANCE_MS) return without('WAITING_FOR_LOCATION');

  const isFresh = staleAfterMs > 0 && now - recordedAt <= staleAfterMs;
  return trackingState === 'ACTIVE' && !answer.isStale && isFresh ? answer : without('STALE');
}

/** The pins on an order's map, and the point on which it is centred. */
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
