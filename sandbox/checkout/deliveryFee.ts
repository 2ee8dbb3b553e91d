import type { DeliveryFeePolicy } from '../../src/tenant/pricing/deliveryPolicy.ts';

/** What the price of a trip depends on. The sandbox has a road to everywhere. */
export type Trip = {
  distanceMeters: number;
  merchantCount: number;
  pickupCount: number;
  originZoneId?: string;
  destinationZoneId?: string;
};

/** The price of a trip and its parts. Null where the policy has no price for it. */
export function priceTrip(policy: DeliveryFeePolicy, trip: Trip) {
  const { distanceMeters, merchantCount, pickupCount } = trip;
  const baseFeeMinor = policy.mode === 'ZONE_BASED' ? zonePrice(policy, trip) : (policy.baseFeeMinor ?? 0);
  if (baseFeeMinor === undefined || distanceMeters > (policy.maximumDistanceMeters ?? distanceMeters)) return null;

  const parts = {
    baseFeeMinor,
    additionalDistanceFeeMinor: Math.round(unitsBeyond(policy, distanceMeters) * (policy.additionalRateMinor ?? 0)),
    additionalMerchantStopFeeMinor: Math.max(0, merchantCount - 1) * (policy.additionalMerchantStopFeeMinor ?? 0),
    // The first pickup at each store is part of its stop.
    additionalPickupFeeMinor:
      Math.max(0, pickupCount - Math.max(1, merchantCount)) * (policy.additionalPickupFeeMinor ?? 0),
    cityAdjustmentMinor: policy.cityAdjustmentMinor ?? 0,
    zoneAdjustmentMinor: policy.zoneAdjustmentMinor ?? 0,
  };
  const sum = Object.values(parts).reduce((total, part) => total + part, 0);
  // The limits apply after the rounding, even if they are no round amounts.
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

/** Number of distance units beyond the included ones. With steps, each unit counts as soon as it has begun. */
function unitsBeyond({ mode, ...policy }: DeliveryFeePolicy, distanceMeters: number): number {
  if (mode === 'FIXED' || mode === 'ZONE_BASED') return 0;
  const beyond = Math.max(0, distanceMeters - (policy.includedDistanceMeters ?? 0));
  const units = beyond / (policy.additionalDistanceIncrementMeters || 1);
  return mode === 'DISTANCE_STEPS' ? Math.ceil(units) : units;
}

function rounded(amount: number, { roundingMethod, roundingIncrementMinor }: DeliveryFeePolicy): number {
  const step = roundingIncrementMinor || 1;
  const round = roundingMethod === 'UP' ? Math.ceil : roundingMethod === 'DOWN' ? Math.floor : Math.round;
  return round(amount / step) * step;
}
