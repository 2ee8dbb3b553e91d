import type { DeliveryFeePolicy } from '../../src/tenant/pricing/deliveryPolicy.ts';

/** What the price of a trip depends on. There is a road to everywhere here. */
export type Trip = {
  distanceMeters: number;
  merchantCount: number;
  pickupCount: number;
  originZoneId?: string;
  destinationZoneId?: string;
};

/** What a trip costs and how that comes about; null where the policy has no price for it. */
export function priceTrip(policy: DeliveryFeePolicy, trip: Trip) {
  const { distanceMeters, merchantCount, pickupCount } = trip;
  const baseFeeMinor = policy.mode === 'ZONE_BASED' ? zonePrice(policy, trip) : (policy.baseFeeMinor ?? 0);
  if (baseFeeMinor === undefined || distanceMeters > (policy.maximumDistanceMeters ?? distanceMeters)) return null;

  const parts = {
    baseFeeMinor,
    additionalDistanceFeeMinor: Math.round(unitsBeyond(policy, distanceMeters) * (policy.additionalRateMinor ?? 0)),
    additionalMerchantStopFeeMinor: Math.max(0, merchantCount - 1) * (policy.additionalMerchantStopFeeMinor ?? 0),
    // Each store has one place to collect at anyway.
    additionalPickupFeeMinor:
      Math.max(0, pickupCount - Math.max(1, merchantCount)) * (policy.additionalPickupFeeMinor ?? 0),
    cityAdjustmentMinor: policy.cityAdjustmentMinor ?? 0,
    zoneAdjustmentMinor: policy.zoneAdjustmentMinor ?? 0,
  };
  const sum = Object.values(parts).reduce((total, part) => total + part, 0);
  // The limits hold to the pound, also where they are no round amounts.
  const totalMinor = Math.min(
    Math.max(rounded(sum, policy), policy.minimumFeeMinor ?? 0, 0),
    policy.maximumFeeMinor ?? Number.POSITIVE_INFINITY,
  );
  return { ...parts, roundingAdjustmentMinor: totalMinor - sum, totalMinor };
}

function zonePrice({ zonePrices }: DeliveryFeePolicy, { originZoneId, destinationZoneId }: Trip) {
  return zonePrices?.find((row) => row.originZoneId === originZoneId && row.destinationZoneId === destinationZoneId)
    ?.feeMinor;
}

/** How many units of the way are paid for on top. Blocks count from their first metre, otherwise only what is driven. */
function unitsBeyond({ mode, ...policy }: DeliveryFeePolicy, distanceMeters: number): number {
  if (mode === 'FIXED' || mode === 'ZONE_BASED') return 0;
  const beyond = Math.max(0, distanceMeters - (policy.includedDistanceMeters ?? 0));
  const units = beyond / (policy.additionalDistanceIncrementMeters || 1);
  return mode === 'DISTANCE_STEPS' ? Math.ceil(units) : units;
}

const roundings = { UP: Math.ceil, NEAREST: Math.round, DOWN: Math.floor };

function rounded(amount: number, { roundingMethod, roundingIncrementMinor }: DeliveryFeePolicy): number {
  const step = roundingIncrementMinor || 1;
  return roundings[roundingMethod ?? 'NEAREST'](amount / step) * step;
}
