import type {
  DeliveryFeePolicy,
  DeliveryPolicyGovernance,
  DeliveryPolicyScope,
} from '../../src/tenant/pricing/deliveryPolicy.ts';
import { type Area, ancestorsOf, CITY_ID, zoneOf } from '../accounts/areas.ts';
import { DAMASCUS } from '../accounts/places.ts';
import { TENANT } from '../accounts/tenant.ts';
import type { Store } from '../catalogue/stores.ts';
import { DAY, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';
import type { Address } from './addresses.ts';
import { priceTrip } from './deliveryFee.ts';
import { type PricingSettings, pricingOf } from './pricing.ts';

/** A saved version of a delivery policy. Each scope counts its versions by itself. */
export type PolicyVersion = {
  id: string;
  tenantId: string;
  scope: DeliveryPolicyScope;
  scopeId: string | null;
  version: number;
  effectiveFrom: string;
  createdAt: string;
  createdByActorId: string;
  policy: DeliveryFeePolicy;
  checksum: string;
};

/** The policy that the platform proposes to an operator. */
export const platformPolicy: DeliveryFeePolicy = {
  mode: 'DISTANCE_STEPS',
  status: 'ACTIVE',
  baseFeeMinor: 8_000_00,
  includedDistanceMeters: 1000,
  additionalRateMinor: 1_000_00,
  additionalDistanceIncrementMeters: 1000,
  roundingMethod: 'UP',
  roundingIncrementMinor: 500_00,
  minimumFeeMinor: 5_000_00,
  maximumFeeMinor: null,
  maximumDistanceMeters: null,
  additionalMerchantStopFeeMinor: 3_000_00,
  additionalPickupFeeMinor: 1_000_00,
  cityAdjustmentMinor: 0,
  zoneAdjustmentMinor: 0,
  roadRouteUnavailable: 'REJECT',
  fallbackFeeMinor: null,
  fallbackAuthorizedZoneIds: [],
  zonePrices: [],
  merchantOwnedDriverAllowed: false,
  freeDeliveryPromotionsAllowed: true,
};

export const platformGovernance: DeliveryPolicyGovernance = {
  allowTenantOverrides: true,
  parameterLocks: ['merchantOwnedDriverAllowed'],
  parameterRanges: { baseFeeMinor: { min: 1_000_00, max: 100_000_00 } },
  allowedModes: ['FIXED', 'DISTANCE_PROPORTIONAL', 'DISTANCE_STEPS', 'ZONE_BASED', 'HYBRID_ROUTE_BASED'],
  allowedScopeOverrides: ['GOVERNORATE', 'CITY', 'ZONE', 'AREA', 'MERCHANT'],
};

/** The policies that exist from the start: the operator of Damascus has raised its base fee every 90 days. */
export function createPolicies(now: number): PolicyVersion[] {
  return [5_000, 5_500, 6_000, 6_500, 7_000, 7_500, 8_000].map((pounds, index, seasons) => {
    const savedAt = timeText(now - (seasons.length - index) * 90 * DAY);
    return {
      id: `policy-${index + 1}`,
      tenantId: TENANT.id,
      scope: 'TENANT',
      scopeId: null,
      version: index + 1,
      effectiveFrom: savedAt,
      createdAt: savedAt,
      createdByActorId: 'tenant',
      checksum: `sandbox-${index + 1}`,
      policy: { ...platformPolicy, baseFeeMinor: pounds * 100 },
    };
  });
}

type Place = Pick<PolicyVersion, 'tenantId' | 'scope' | 'scopeId'>;

/** All versions for a place, newest first. */
export function versionsOf({ deliveryPolicies }: World, { tenantId, scope, scopeId }: Place): PolicyVersion[] {
  return deliveryPolicies
    .filter((one) => one.tenantId === tenantId && one.scope === scope && one.scopeId === scopeId)
    .sort((one, other) => other.version - one.version);
}

/**
 * The newest version that has taken effect. Undefined if it is switched off: the policy of the surrounding place then
 * applies.
 */
export function versionInForce(world: World, place: Place): PolicyVersion | undefined {
  const begun = versionsOf(world, place).find(({ effectiveFrom }) => Date.parse(effectiveFrom) <= world.clock.now());
  return begun?.policy.status === 'INACTIVE' ? undefined : begun;
}

/** The places around an address that can have a policy of their own, the closest first. */
function placesAround(
  area: Area | undefined,
  { areas }: World,
  governorateId = DAMASCUS.governorateId,
): Omit<Place, 'tenantId'>[] {
  const within = area ? [area, ...ancestorsOf(area, areas).reverse()] : [];
  return [
    ...within.map(({ id }) => ({ scope: 'AREA', scopeId: id }) as const),
    ...(area ? [{ scope: 'ZONE', scopeId: zoneOf(area, areas) } as const] : []),
    { scope: 'CITY', scopeId: area?.cityId ?? CITY_ID },
    { scope: 'GOVERNORATE', scopeId: governorateId },
    { scope: 'TENANT', scopeId: null },
  ];
}

function firstInForce(world: World, tenantId: string, places: Omit<Place, 'tenantId'>[]): PolicyVersion | undefined {
  return places.map((place) => versionInForce(world, { ...place, tenantId })).find((version) => version !== undefined);
}

/** The version that applies to a place: its own, or else that of the places around it. */
export function effectiveVersion(world: World, { tenantId, scope, scopeId }: Place): PolicyVersion | undefined {
  const { areas } = world;
  const isIt = (area: Area) => (scope === 'ZONE' ? zoneOf(area, areas) : area.id) === scopeId;
  const around = placesAround(areas.find(isIt), world);
  const wider = around.slice(around.findIndex((place) => place.scope === scope) + 1);
  return firstInForce(world, tenantId, [{ scope, scopeId }, ...wider]);
}

/** The fee that the operator has agreed with a store. Undefined while a policy for this store replaces it. */
export function agreedFeeOf(store: Store, world: World): Store['delivery'] | undefined {
  const { id: scopeId, tenantId } = store;
  const isReplaced = versionInForce(world, { tenantId, scope: 'MERCHANT', scopeId }) !== undefined;
  return store.hasOwnFee && !isReplaced ? store.delivery : undefined;
}

/**
 * The policy for an order, by precedence: the store's own if there is only one store, the fee agreed with that store,
 * the policy of the delivery area, then those of the places around it.
 */
export function policyFor(world: World, stores: Store[], address: Pick<Address, 'geography'>, goodsMinor: number) {
  const [store, another] = stores;
  const { areaId, streetId, governorateId } = address.geography ?? {};
  const findArea = (wanted: string | undefined) => world.areas.find(({ id }) => id === wanted);
  const around = placesAround(findArea(streetId) ?? findArea(areaId), world, governorateId);
  const tenantId = store?.tenantId ?? '';
  if (store && !another) {
    const agreed = agreedFeeOf(store, world);
    if (agreed) return { policy: agreedPolicy(agreed, goodsMinor), version: null };
    around.unshift({ scope: 'MERCHANT', scopeId: store.id });
  }
  return firstInForce(world, tenantId, around) ?? { policy: fixedFee(pricingOf(world, tenantId)), version: null };
}

/**
 * What a delivery costs that names no place on the map, as an order by phone: the fee agreed with the store, or what the
 * policy in force asks for the shortest way. Where that depends on the place, it is the operator's fixed fee.
 */
export function usualFeeOf(store: Store, world: World): Store['delivery'] {
  const agreed = agreedFeeOf(store, world);
  if (agreed) return agreed;
  const shortest = { distanceMeters: 0, merchantCount: 1, pickupCount: 1 };
  const price = priceTrip(policyFor(world, [store], { geography: null }, 0).policy, shortest);
  const feeMinor = price?.totalMinor ?? pricingOf(world, store.tenantId).fixedDeliveryFeeMinor ?? 0;
  return { type: 'FIXED', feeMinor };
}

function agreedPolicy(delivery: Store['delivery'], goodsMinor: number): DeliveryFeePolicy {
  const baseFeeMinor =
    delivery.type === 'FIXED' ? delivery.feeMinor : Math.round((goodsMinor * delivery.percent) / 10_000) * 100;
  return { mode: 'FIXED', baseFeeMinor };
}

/** The operator's fixed fee, for places without a policy. */
function fixedFee({ fixedDeliveryFeeMinor }: PricingSettings): DeliveryFeePolicy {
  return { mode: 'FIXED', baseFeeMinor: fixedDeliveryFeeMinor };
}
