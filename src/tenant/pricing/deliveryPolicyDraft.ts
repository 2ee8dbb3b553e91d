import { normalizedNumericInput, readCount } from '@/ui/input/digits';
import {
  type DeliveryFeePolicy,
  type DeliveryPolicyGovernance,
  type PolicyNumberField,
  policyNumberFields,
  type ZonePriceRow,
} from './deliveryPolicy';

// Turns the typed fields of the policy form into a policy that can be saved.

export type PolicyInputs = Record<PolicyNumberField, string>;

/** A zone price in the form. The ids are empty until zones are chosen. */
export type ZonePriceDraftRow = { originZoneId: string; destinationZoneId: string; fee: string };

/** Why the form is not a valid policy. It is the message of the thrown error. */
type PolicyDraftFault =
  | 'INVALID_NUMBER'
  | 'NEGATIVE_NUMBER'
  | 'OUTSIDE_AUTHORIZED_RANGE'
  | 'INVALID_FEE_LIMITS'
  | 'FALLBACK_FEE_REQUIRED'
  | 'INCOMPLETE_ZONE_PRICE'
  | 'INVALID_ZONE_PRICE'
  | 'DUPLICATE_ZONE_PRICE'
  | 'FALLBACK_ZONE_PRICES_REQUIRED';

const HIGHEST_ZONE_FEE = 2_000_000_000;

const optionalFields: readonly PolicyNumberField[] = ['maximumFeeMinor', 'maximumDistanceMeters', 'fallbackFeeMinor'];
const fieldsFromOne: readonly PolicyNumberField[] = [
  'roundingIncrementMinor',
  'additionalDistanceIncrementMeters',
  'maximumDistanceMeters',
];

export function policyInputValues(policy: DeliveryFeePolicy): PolicyInputs {
  const textOf = (field: PolicyNumberField) => String(policy[field] ?? (field === 'cityAdjustmentMinor' ? '0' : ''));
  return Object.fromEntries(policyNumberFields.map((field) => [field, textOf(field)])) as PolicyInputs;
}

export function zonePriceDraftRows({ zonePrices }: DeliveryFeePolicy): ZonePriceDraftRow[] {
  return (zonePrices ?? []).map(({ feeMinor, ...zones }) => ({ ...zones, fee: String(feeMinor) }));
}

/**
 * Builds the policy from the form, including fields that the current mode hides. Throws an error with a
 * `PolicyDraftFault` as its message.
 */
export function buildDeliveryPolicyDraft(
  base: DeliveryFeePolicy,
  inputs: Partial<PolicyInputs>,
  zoneRows: ZonePriceDraftRow[],
  governance?: DeliveryPolicyGovernance | null,
): DeliveryFeePolicy {
  const policy = { ...base };
  for (const field of policyNumberFields) {
    policy[field] = readPolicyNumber(field, inputs[field] ?? '', governance?.parameterRanges?.[field]);
  }
  const { maximumFeeMinor, minimumFeeMinor, fallbackFeeMinor, roadRouteUnavailable } = policy;
  if (typeof maximumFeeMinor === 'number' && maximumFeeMinor < (minimumFeeMinor ?? 0)) fail('INVALID_FEE_LIMITS');
  if (roadRouteUnavailable === 'CONFIGURED_FIXED' && fallbackFeeMinor === null) fail('FALLBACK_FEE_REQUIRED');

  policy.zonePrices = serializeZonePriceRows(zoneRows.map((row) => ({ ...row, fee: normalizedNumericInput(row.fee) })));
  if (roadRouteUnavailable === 'CONFIGURED_ZONE' && policy.zonePrices.length === 0) {
    fail('FALLBACK_ZONE_PRICES_REQUIRED');
  }
  return policy;
}

type Range = { min?: number | null; max?: number | null } | null | undefined;

function readPolicyNumber(field: PolicyNumberField, typed: string, range: Range): number | null {
  const text = normalizedNumericInput(typed);
  if (text === '' && optionalFields.includes(field)) return range ? fail('OUTSIDE_AUTHORIZED_RANGE') : null;
  const value = readWholeNumber(text);
  if (value === undefined) return fail('INVALID_NUMBER');
  if (value < 0 && field !== 'zoneAdjustmentMinor') fail('NEGATIVE_NUMBER');
  if (value === 0 && fieldsFromOne.includes(field)) fail('INVALID_NUMBER');
  if (value < (range?.min ?? value) || value > (range?.max ?? value)) fail('OUTSIDE_AUTHORIZED_RANGE');
  return value;
}

/** Why a number field cannot be saved, or undefined if it can. */
export function policyNumberFault(field: PolicyNumberField, typed: string, range: Range): string | undefined {
  try {
    readPolicyNumber(field, typed, range);
    return undefined;
  } catch (fault) {
    return (fault as Error).message;
  }
}

/** Reads a whole number, which may be negative. */
export function readWholeNumber(text: string): number | undefined {
  // Adding 0 turns -0 into 0.
  const value = /^-?[0-9]+$/.test(text) ? Number(text) + 0 : undefined;
  return Number.isSafeInteger(value) ? value : undefined;
}

/** Why the fee of a zone price cannot be saved, or undefined if it can. */
export function zoneFeeFault(typed: string): PolicyDraftFault | undefined {
  const fee = readCount(typed);
  if (fee === undefined) return 'INVALID_NUMBER';
  return fee > HIGHEST_ZONE_FEE ? 'INVALID_ZONE_PRICE' : undefined;
}

/** Throws an error with a `PolicyDraftFault` as its message. */
function serializeZonePriceRows(rows: ZonePriceDraftRow[]): ZonePriceRow[] {
  const pairs = new Set<string>();
  return rows.map(({ originZoneId, destinationZoneId, fee }) => {
    const digits = fee.trim();
    if (!originZoneId || !destinationZoneId || !/^[0-9]+$/.test(digits)) fail('INCOMPLETE_ZONE_PRICE');
    const feeMinor = Number(digits);
    if (feeMinor > HIGHEST_ZONE_FEE) fail('INVALID_ZONE_PRICE');
    const pair = JSON.stringify([originZoneId, destinationZoneId]);
    if (pairs.has(pair)) fail('DUPLICATE_ZONE_PRICE');
    pairs.add(pair);
    return { originZoneId, destinationZoneId, feeMinor };
  });
}

function fail(fault: PolicyDraftFault): never {
  throw new Error(fault);
}

/** Names of the fields that a draft changes. */
export function deliveryPolicyDiff(base: DeliveryFeePolicy | null | undefined, draft: DeliveryFeePolicy): string[] {
  const before = new Map<string, unknown>(Object.entries(base ? asDraft(base) : {}));
  return Object.entries(draft)
    .filter(([field, value]) => JSON.stringify(value) !== JSON.stringify(before.get(field)))
    .map(([field]) => field);
}

/**
 * A saved policy in the form of a draft. The server may leave out what is not set, and keep its zone prices with
 * further fields or in another order, which would count as changes.
 */
function asDraft(policy: DeliveryFeePolicy): DeliveryFeePolicy {
  return {
    ...policy,
    ...Object.fromEntries(policyNumberFields.map((field) => [field, policy[field] ?? null])),
    cityAdjustmentMinor: policy.cityAdjustmentMinor ?? 0,
    zonePrices: (policy.zonePrices ?? []).map(({ originZoneId, destinationZoneId, feeMinor }) => {
      return { originZoneId, destinationZoneId, feeMinor };
    }),
  };
}
