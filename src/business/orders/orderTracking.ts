/*
 * Turns the server's answer about a delivery into what the waiting customer's screen needs. The
 * payload is read as a loose record, and small readers take the driver, the position and the route
 * out of it. Each of them gives null for a part that cannot be used, so a bad position does not
 * cost the customer the status or the timeline.
 */
import { z } from 'zod';
import { asRecord, asString, isRecord, type JsonRecord, optionalNumber } from '@/core/coercion';
import { degrees } from '@/core/fields';
import { mapTimeline, normalizePaymentMethod } from './customerOrders';
import { normalizePaymentStatus } from './orderPayment';
import { readStoreDecision } from './orderRecord';
import { customerOrderPresentationStatus, normalizeOrderStatus } from './orderStatus';

/** Progress of an order, for the customer who waits for it. */
export type CustomerOrderTracking = ReturnType<typeof mapCustomerOrderTracking>;

export function mapCustomerOrderTracking(payload: unknown, orderId: string) {
  const tracking = asRecord(payload);
  // Read once and used twice: it decides the shown status and is also part of the result. CREATED
  // with the decision state TIMEOUT gives the status EXPIRED, and the state itself stays readable
  // beside it.
  const decision = readStoreDecision(tracking);
  return {
    orderId: asString(tracking.orderId, orderId),
    paymentMethod: normalizePaymentMethod(tracking.paymentMethod),
    paymentStatus: normalizePaymentStatus(tracking),
    status: customerOrderPresentationStatus({ status: normalizeOrderStatus(tracking.status), ...decision }),
    ...decision,
    timeline: mapTimeline(tracking.timeline),
    driver: isRecord(tracking.driver) ? mapDriver(tracking.driver) : null,
    location: mapLocation(asRecord(tracking.location)),
    locationAvailable: tracking.locationAvailable === true,
    trackingMode:
      tracking.trackingMode === 'LIVE_ORDER_LOCATION'
        ? ('LIVE_ORDER_LOCATION' as const)
        : ('STATUS_TIMELINE_ONLY' as const),
    // Many servers leave out what is null, such as the phase before a driver is found.
    route: readCustomerTrackingRouteContext({ pickup: null, dropoff: null, phase: null, ...asRecord(tracking.route) }),
  };
}

function mapDriver(driver: JsonRecord) {
  return {
    id: asString(driver.id),
    name: asString(driver.name) || null,
    vehicleType: asString(driver.vehicleType) || null,
    avatarUrl: asString(driver.avatarUrl) || null,
  };
}

/**
 * A position needs both coordinates, so a latitude alone gives null. The check is for undefined
 * and not for a falsy value, since 0 is a real latitude and longitude.
 */
function mapLocation(location: JsonRecord) {
  const latitude = optionalNumber(location.latitude);
  const longitude = optionalNumber(location.longitude);
  if (latitude === undefined || longitude === undefined) return null;
  return {
    latitude,
    longitude,
    updatedAt: asString(location.updatedAt) || null,
    accuracyMeters: optionalNumber(location.accuracyMeters) ?? null,
  };
}

const pointSchema = z.object({ lat: degrees(90), lng: degrees(180) });

/**
 * `nullable` accepts null but not a missing key, which is why the mapping above puts nulls under
 * the route before parsing. `vehicleMode` gets no such default, so a route without it is refused
 * as a whole.
 */
const routeContextSchema = z.object({
  pickup: pointSchema.nullable(),
  dropoff: pointSchema.nullable(),
  phase: z.enum(['TO_PICKUP', 'TO_DROPOFF']).nullable(),
  vehicleMode: z.enum(['BICYCLE', 'MOTOR_VEHICLE']),
});

/** Start and end of the delivery for the map. An incomplete one is not drawn, since a wrong line would mislead. */
type CustomerTrackingRouteContext = z.infer<typeof routeContextSchema>;

export function readCustomerTrackingRouteContext(payload: unknown): CustomerTrackingRouteContext | null {
  return routeContextSchema.safeParse(payload).data ?? null;
}
