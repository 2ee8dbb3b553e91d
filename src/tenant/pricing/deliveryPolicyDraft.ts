import { DEFAULT_CURRENCY } from '@/core/market';
import { majorText } from '@/core/money';
import { normalizedNumericInput, readMinorAmount } from '@/ui/input/digits';
import {
  type DeliveryFeePolicy,
  type DeliveryPolicyGovernance,
  isAmountField,
  type PolicyNumberField,
  policyNumberFields,
  type ZonePriceRow,
} from './deliveryPolicy';

// Turns the typed fields of the policy form into a policy that can be saved. Amounts are typed in pounds, and saved in
// hundredths.

/**
 * The number fields as typed. Amounts are in pounds, although the names of their fields end in `Minor`, as they do in the
 * saved policy.
 */
export type PolicyInputs = Record<PolicyNumberField, string>;

/** A zone price in the form. The ids are empty until zones are chosen. */
export type ZonePriceDraftRow = { originZoneId: string; destinationZoneId: string; fee: string };

/** Why the form is not a valid policy. It is the message of the thrown error. */
type PolicyDraftFault =
  | 'INVALID_NUMBER'
  | 'INVALID_AMOUNT'
  | 'NEGATIVE_NUMBER'
  | 'ZERO_NUMBER'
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
  const saved = { ...policy, cityAdjustmentMinor: policy.cityAdjustmentMinor ?? 0 };
  return Object.fromEntries(policyNumberFields.map((field) => [field, typedText(field, saved[field])])) as PolicyInputs;
}

/** A saved number as people type it: an amount in pounds. */
function typedText(field: string, saved: number | null | undefined): string {
  if (!saved || !isAmountField(field)) return String(saved ?? '');
  const pounds = majorText({ minor: BigInt(Math.abs(saved)), currency: DEFAULT_CURRENCY }).replace('.00', '');
  return saved < 0 ? `-${pounds}` : pounds;
}

export function zonePriceDraftRows({ zonePrices }: DeliveryFeePolicy): ZonePriceDraftRow[] {
  return (zonePrices ?? []).map(({ feeMinor, ...zones }) => ({ ...zones, fee: typedText('feeMinor', feeMinor) }));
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

  policy.zonePrices = serializeZonePriceRows(zoneRows);
  if (roadRouteUnavailable === 'CONFIGURED_ZONE' && policy.zonePrices.length === 0) {
    fail('FALLBACK_ZONE_PRICES_REQUIRED');
  }
  return policy;
}

type Range = { min?: number | null; max?: number | null } | null | undefined;

function readPolicyNumber(field: PolicyNumberField, typed: string, range: Range): number | null {
  if (normalizedNumericInput(typed) === '' && optionalFields.includes(field)) {
    return range ? fail('OUTSIDE_AUTHORIZED_RANGE') : null;
  }
  const value = typedNumber(field, typed);
  if (value === undefined) return fail(isAmountField(field) ? 'INVALID_AMOUNT' : 'INVALID_NUMBER');
  if (value < 0 && field !== 'zoneAdjustmentMinor') fail('NEGATIVE_NUMBER');
  if (value === 0 && fieldsFromOne.includes(field)) fail('ZERO_NUMBER');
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

/** Reads a typed number, which may be negative: an amount into hundredths, and anything else if it is whole. */
export function typedNumber(field: string, typed: string): number | undefined {
  const text = normalizedNumericInput(typed);
  const digits = readMinorAmount(text.replace(/^-\b/, ''), isAmountField(field) ? 2 : 0);
  // Adding 0 turns -0 into 0.
  const value = Number(digits) * (text.startsWith('-') ? -1 : 1) + 0;
  return Number.isSafeInteger(value) ? value : undefined;
}

/** Why the fee of a zone price cannot be saved, or undefined if it can. */
export function zoneFeeFault(typed: string): PolicyDraftFault | undefined {
  const fee = Number(readMinorAmount(typed, 2));
  if (Number.isNaN(fee)) return 'INVALID_AMOUNT';
  return fee > HIGHEST_ZONE_FEE ? 'INVALID_ZONE_PRICE' : undefined;
}

/** Throws an error with a `PolicyDraftFault` as its message. */
function serializeZonePriceRows(rows: ZonePriceDraftRow[]): ZonePriceRow[] {
  const pairs = new Set<string>();
  return rows.map(({ originZoneId, destinationZoneId, fee }) => {
    const feeMinor = Number(readMinorAmount(fee, 2));
    if (!originZoneId || !destinationZoneId || Number.isNaN(feeMinor)) fail('INCOMPLETE_ZONE_PRICE');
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
    .filter(([field, value]) => !base || comparable(value) !== comparable(before.get(field)))
    .map(([field]) => field);
}

/** A server may leave out what is not set, also an empty list, or write null for it. */
const comparable = (value: unknown) => JSON.stringify(value ?? []);

/**
 * A saved policy in the form of a draft. The server may leave out the surcharge of a city, and keep its zone prices with
 * further fields or in another order, which would count as changes.
 */
function asDraft(policy: DeliveryFeePolicy): DeliveryFeePolicy {
  return {
    ...policy,
    cityAdjustmentMinor: policy.cityAdjustmentMinor ?? 0,
    zonePrices: (policy.zonePrices ?? []).map(({ originZoneId, destinationZoneId, feeMinor }) => {
      return { originZoneId, destinationZoneId, feeMinor };
    }),
  };
}
