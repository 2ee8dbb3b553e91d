import type { DeliveryFeePolicy } from '../../src/tenant/pricing/deliveryPolicy.ts';
import { zoneOf } from '../accounts/areas.ts';
import { distanceKm, type Point, quarters } from '../accounts/places.ts';
import type { Store } from '../catalogue/stores.ts';
import type { World } from '../server/world.ts';
import { type Address, pointOf } from './addresses.ts';
import { priceTrip } from './deliveryFee.ts';
import { policyFor } from './deliveryPolicies.ts';

type PricedTrip = NonNullable<ReturnType<typeof planTrip>>;
/** Of the whole basket, with whether an offer may take its price off. */
export type BasketTrip = NonNullable<ReturnType<typeof tripTo>>;

type Terms = { policy: DeliveryFeePolicy; version: number | null };
type Door = { point: Point; zoneId?: string };

/** One driver collects at all stores, the farthest first. Nothing where the policy has no price for the way. */
export function planTrip(stores: Store[], { point, zoneId }: Door, { policy, version }: Terms) {
  const toDoor = ({ quarter }: Store) => distanceKm(quarters[quarter], point);
  const pickups = [...stores].sort((one, other) => toDoor(other) - toDoor(one));
  const stops: Point[] = [...pickups.map(({ quarter }) => quarters[quarter]), point];
  const legs = stops.slice(1).map((stop, index) => Math.round(distanceKm(stops[index] ?? stop, stop) * 1000));
  const distanceMeters = legs.reduce((sum, leg) => sum + leg, 0);
  const [first] = pickups;
  const price = priceTrip(policy, {
    distanceMeters,
    merchantCount: stores.length,
    pickupCount: stores.length,
    originZoneId: first && `zone-${quarters[first.quarter].id}`,
    destinationZoneId: zoneId,
  });
  return (
    price && {
      taskId: `trip-${stores.map(({ id }) => id).join('-')}`,
      routeStatus: 'ROAD_ROUTE',
      merchantIds: stores.map(({ id }) => id),
      pickupOrder: pickups.map(({ id }) => id),
      legDistancesMeters: legs.length > 1 ? legs : null,
      distanceMeters,
      ...(version !== null && { policyVersion: version }),
      ...price,
    }
  );
}

/** What a customer pays for the delivery of a basket, by the policy that is in force there. */
export function tripTo(world: World, stores: Store[], address: Address | undefined) {
  const point = pointOf(address);
  if (!address || !point || stores.length === 0) return null;
  const terms = policyFor(world, stores, address);
  const area = world.areas.find(({ id }) => id === address.geography?.areaId);
  const trip = planTrip(stores, { point, zoneId: area && zoneOf(area, world.areas) }, terms);
  return trip && { ...trip, isFreeByOffers: terms.policy.freeDeliveryPromotionsAllowed !== false };
}

export function routeRecord(trip: PricedTrip, expiresAt?: string) {
  return {
    amountUnit: 'CURRENCY_MINOR',
    routeStatus: trip.routeStatus,
    distanceMeters: trip.distanceMeters,
    totalMinor: trip.totalMinor,
    additionalMerchantStopFeeMinor: trip.additionalMerchantStopFeeMinor,
    additionalPickupFeeMinor: trip.additionalPickupFeeMinor,
    policyVersion: trip.policyVersion ?? null,
    expiresAt,
    tasks: [trip],
  };
}
