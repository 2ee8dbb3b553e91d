import type { DeliveryFeePolicy } from '../../src/tenant/pricing/deliveryPolicy.ts';
import { zoneOf } from '../accounts/areas.ts';
import { distanceKm, type Point, quarters } from '../accounts/places.ts';
import type { Store } from '../catalogue/stores.ts';
import type { Viewer } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { type Address, pointForStores } from './addresses.ts';
import { priceTrip } from './deliveryFee.ts';
import { policyFor } from './deliveryPolicies.ts';
import { pricingOf } from './pricing.ts';

type PricedTrip = NonNullable<ReturnType<typeof planTrip>>;
/** The trip for a whole basket, and whether offers may make it free. */
export type BasketTrip = NonNullable<ReturnType<typeof tripTo>>;

type Terms = { policy: DeliveryFeePolicy; version: number | null };
type Door = { point: Point; zoneId?: string };

/** One driver collects at all stores, the farthest first. Null where the policy has no price for the trip. */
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

/** The trip for a basket, priced by the policy that applies to it. Null where there is no price. */
export function tripTo(world: World, stores: Store[], address: Address | undefined, goodsMinor = 0) {
  const point = pointForStores(address);
  if (!address || !point || stores.length === 0 || !isPriced(world, stores)) return null;
  const terms = policyFor(world, stores, address, goodsMinor);
  const area = world.areas.find(({ id }) => id === address.geography?.areaId);
  const trip = planTrip(stores, { point, zoneId: area && zoneOf(area, world.areas) }, terms);
  return trip && { ...trip, isFreeByOffers: terms.policy.freeDeliveryPromotionsAllowed !== false };
}

/** Whether the operators of these stores have set their checkout prices. */
export function isPriced(world: World, stores: Store[]): boolean {
  return stores.every(({ tenantId }) => pricingOf(world, tenantId).enabled);
}

const notOpen = words('لم يحدّد مشغّل التوصيل أسعاره بعد.', 'The delivery operator has not set its prices yet.');
const notPriced = words('لا يوجد سعر للتوصيل إلى عنوانك.', 'There is no price for a delivery to your address.');

/** Why there is no price for a trip to an address within reach. */
export function whyNoTrip(world: World, stores: Store[], { language }: Viewer): string {
  return (isPriced(world, stores) ? notPriced : notOpen)[language];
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
