import { z } from 'zod';
import { readPart } from '@/core/answers';
import { isRecord } from '@/core/coercion';
import { flag } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { majorUnits } from '@/core/money';

/**
 * The delivery prices that an operator sets. The server keeps every version and calculates all fees; the app only edits
 * the parameters. Amounts are in the minor unit of the market's currency, distances in metres.
 */

export const pricingModes = [
  'FIXED',
  'DISTANCE_PROPORTIONAL',
  'DISTANCE_STEPS',
  'ZONE_BASED',
  'HYBRID_ROUTE_BASED',
] as const;
export type PricingMode = (typeof pricingModes)[number];

export const roundingMethods = ['UP', 'NEAREST', 'DOWN'] as const;
export type RoundingMethod = (typeof roundingMethods)[number];

/** What applies when no road route can be calculated: no delivery, a fixed fee, or the zone prices. */
export const roadRules = ['REJECT', 'CONFIGURED_FIXED', 'CONFIGURED_ZONE'] as const;
export type RoadRule = (typeof roadRules)[number];

/** The kinds of places that a policy can apply to. "TENANT" is the operator's whole region. */
export const deliveryPolicyScopes = ['TENANT', 'GOVERNORATE', 'CITY', 'ZONE', 'AREA', 'MERCHANT'] as const;
export type DeliveryPolicyScope = (typeof deliveryPolicyScopes)[number];

export const policyNumberFields = [
  'baseFeeMinor',
  'includedDistanceMeters',
  'additionalRateMinor',
  'additionalDistanceIncrementMeters',
  'roundingIncrementMinor',
  'minimumFeeMinor',
  'maximumFeeMinor',
  'maximumDistanceMeters',
  'additionalMerchantStopFeeMinor',
  'additionalPickupFeeMinor',
  'cityAdjustmentMinor',
  'zoneAdjustmentMinor',
  'fallbackFeeMinor',
] as const;
export type PolicyNumberField = (typeof policyNumberFields)[number];

const wholeNumber = z.int().nullish();
const optionalFlag = z.boolean().nullish();

/** The price from one zone to another. The way back has a price of its own. */
const zonePriceRow = z.object({
  originZoneId: z.string().min(1),
  destinationZoneId: z.string().min(1),
  feeMinor: z.int().nonnegative(),
});
export type ZonePriceRow = z.infer<typeof zonePriceRow>;

// The lists are not nullish: where a server writes null for an empty one, an empty one goes back to it.
const policyParameters = z.object({
  // The codes may be newer than the app.
  mode: z.string(),
  status: z.string().nullish(),
  roundingMethod: z.string().nullish(),
  roadRouteUnavailable: z.string().nullish(),
  fallbackAuthorizedZoneIds: z.array(z.string()).optional(),
  merchantOwnedDriverAllowed: optionalFlag,
  freeDeliveryPromotionsAllowed: optionalFlag,
  ...(Object.fromEntries(policyNumberFields.map((field) => [field, wholeNumber])) as Record<
    PolicyNumberField,
    typeof wholeNumber
  >),
  zonePrices: z.array(zonePriceRow).optional(),
  allowedModes: z.array(z.string()).optional(),
});
export type DeliveryFeePolicy = z.infer<typeof policyParameters>;

/**
 * A policy is checked but kept as it was sent, so that fields that the app does not know are sent back in their old
 * order.
 */
const deliveryFeePolicy = z.custom<DeliveryFeePolicy>((policy) => readPart('policy', policyParameters, policy));

/** A version that may be missing. Before the first one, some servers write a record in which everything is null. */
function optionalVersion<Version extends z.ZodType>(version: Version) {
  const isNone = (sent: unknown) => isRecord(sent) && sent.version == null && sent.policy == null;
  return z.preprocess((sent) => (isNone(sent) ? null : sent), version.nullish());
}

const bound = majorUnits.nullish();
/** A range without bounds is none. Otherwise its field could not be left empty. */
const range = z
  .object({ min: bound, max: bound })
  .transform(({ min = null, max = null }) => (min === null && max === null ? undefined : { min, max }));

/** The platform's limits on what an operator can change in a policy. */
const deliveryPolicyGovernance = z.object({
  allowTenantOverrides: flag,
  parameterLocks: listOf(z.string()),
  parameterRanges: z.record(z.string(), range.nullish()).nullish(),
  allowedModes: z.array(z.string()).nullish(),
  allowedScopeOverrides: listOf(z.string()),
});
export type DeliveryPolicyGovernance = z.infer<typeof deliveryPolicyGovernance>;

const deliveryPolicyVersion = z.object({
  id: z.string().nullish(),
  version: z.int(),
  effectiveFrom: z.string(),
  createdAt: z.string(),
  createdByActorId: z.string().nullish(),
  policy: deliveryFeePolicy,
  checksum: z.string().nullish(),
});
export type DeliveryPolicyVersion = z.infer<typeof deliveryPolicyVersion>;

/** The policy of one place, with its versions. */
export const deliveryPolicyRecordSchema = z.object({
  /** The version in force. */
  effective: optionalVersion(
    z.object({ version: wholeNumber, effectiveFrom: z.string().nullish(), policy: deliveryFeePolicy }),
  ),
  /** The version saved last. It may be inactive or take effect later. */
  latest: optionalVersion(
    z.object({
      version: z.int(),
      policy: deliveryFeePolicy,
      policyAdjustedForGovernance: optionalFlag,
      draftAuthorized: optionalFlag,
    }),
  ),
  latestVersion: z.int().nullish(),
  // Proposals to start from. Without them, the saved policy can be changed all the same.
  authorizedDefaults: deliveryFeePolicy.nullish().catch(null),
  initialProfile: deliveryFeePolicy.nullish().catch(null),
  governance: deliveryPolicyGovernance.nullish(),
  history: listOf(deliveryPolicyVersion),
  nextBeforeVersion: z.int().nullish(),
});
export type DeliveryPolicyRecord = z.infer<typeof deliveryPolicyRecordSchema>;

/** Whether deliveries are priced by this policy. */
export const isInForce = (record: DeliveryPolicyRecord | undefined): boolean =>
  record?.effective != null && record.effective.policy.status !== 'INACTIVE';

/**
 * The limits of the record itself, or those of the operator's whole region. Older servers send the latter inside the
 * policy.
 */
export function governanceOf(record: DeliveryPolicyRecord | undefined, region: DeliveryPolicyRecord | undefined) {
  const own = record?.governance ?? region?.governance;
  return own ?? readPart('governance', deliveryPolicyGovernance, region?.effective?.policy);
}

const distanceModes: readonly string[] = ['DISTANCE_PROPORTIONAL', 'DISTANCE_STEPS', 'HYBRID_ROUTE_BASED'];

export function isDistanceMode(mode: string): boolean {
  return distanceModes.includes(mode);
}

export function policyFieldVisible(field: PolicyNumberField, policy: DeliveryFeePolicy): boolean {
  switch (field) {
    case 'fallbackFeeMinor':
      return policy.roadRouteUnavailable === 'CONFIGURED_FIXED';
    case 'baseFeeMinor':
      return policy.mode !== 'ZONE_BASED';
    case 'includedDistanceMeters':
    case 'additionalRateMinor':
    case 'additionalDistanceIncrementMeters':
      return isDistanceMode(policy.mode);
    default:
      return true;
  }
}

/** Whether a number field of a policy is an amount. The others are distances. */
export function isAmountField(field: string): boolean {
  return field.endsWith('Minor');
}
