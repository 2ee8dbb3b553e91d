/*
 * Checks how a delivery policy gets from the server's record into the texts of the form and back
 * into a policy that can be saved. Most tests start from the shared `policy`, change a few texts,
 * fields or zone rows, and pass them through `build`. The outcome is either a saved value or an
 * error whose message is the fault code. The others check the diff, the record schema and the
 * display of values.
 */
import { plain } from '@/testing/plain';
import type { DeliveryFeePolicy, DeliveryPolicyGovernance, PolicyNumberField } from './deliveryPolicy';
import { deliveryPolicyRecordSchema, isInForce } from './deliveryPolicy';
import { policyValueText } from './deliveryPolicy.copy';
import {
  buildDeliveryPolicyDraft,
  deliveryPolicyDiff,
  type PolicyInputs,
  policyInputValues,
  zonePriceDraftRows,
} from './deliveryPolicyDraft';
import { firstPolicy } from './policyEdit';

/**
 * The order of the keys matters, because the first test compares JSON texts. The draft overwrites
 * number fields in place, so a field left out here would be appended at the end and change the
 * text. `newerRule` stands for a field that the schema does not know.
 */
const policy = {
  newerRule: { of: 'the server' },
  mode: 'HYBRID_ROUTE_BASED',
  status: 'ACTIVE',
  roundingMethod: 'UP',
  roadRouteUnavailable: 'REJECT',
  baseFeeMinor: 250000,
  includedDistanceMeters: 0,
  additionalRateMinor: 5000,
  additionalDistanceIncrementMeters: 100,
  roundingIncrementMinor: 50000,
  minimumFeeMinor: 300000,
  maximumFeeMinor: null,
  maximumDistanceMeters: null,
  additionalMerchantStopFeeMinor: 0,
  additionalPickupFeeMinor: 0,
  cityAdjustmentMinor: 0,
  zoneAdjustmentMinor: 0,
  fallbackFeeMinor: null,
  zonePrices: [{ originZoneId: 'a', destinationZoneId: 'b', feeMinor: 700050 }],
} satisfies DeliveryFeePolicy & { newerRule: unknown };

/**
 * Ranges go through the schema rather than straight to the draft, because parsing turns a range
 * whose bounds are all null into undefined. Only then may an optional field stay blank.
 */
const governed = (parameterRanges: object) =>
  deliveryPolicyRecordSchema.parse({ governance: { allowTenantOverrides: true, parameterRanges } }).governance;

type Change = { inputs?: Partial<PolicyInputs>; base?: Partial<DeliveryFeePolicy>; rows?: [string, string, string][] };

/**
 * `base` changes the policy but not the texts, which come from the unchanged `policy`. A number in
 * `base` would therefore be overwritten by its text; use `inputs` for numbers. An empty `rows`
 * means no zone prices, while a missing one keeps the saved row.
 */
function build({ inputs, base, rows }: Change, governance?: DeliveryPolicyGovernance | null) {
  const zoneRows = rows?.map(([originZoneId, destinationZoneId, fee]) => ({ originZoneId, destinationZoneId, fee }));
  return buildDeliveryPolicyDraft(
    { ...policy, ...base },
    { ...policyInputValues(policy), ...inputs },
    zoneRows ?? zonePriceDraftRows(policy),
    governance ?? undefined,
  );
}

test('a policy that nobody has changed is saved as it came, with what the app does not know', () => {
  const { latest } = deliveryPolicyRecordSchema.parse({ latest: { version: 3, policy } });
  const draft = build({});
  expect(JSON.stringify(latest?.policy)).toBe(JSON.stringify(policy));
  expect(JSON.stringify(draft)).toBe(JSON.stringify(policy));
  expect(zonePriceDraftRows(policy)[0]?.fee).toBe('7000.50');
  expect(deliveryPolicyDiff(policy, draft)).toEqual([]);
  expect(deliveryPolicyDiff(policy, build({ inputs: { minimumFeeMinor: '٣٥٠٠' } }))).toEqual(['minimumFeeMinor']);

  // None of these differences is a change: a missing maximum equals null, a missing city surcharge
  // equals 0, and zone rows are compared without `id` and in a fixed key order.
  const { maximumFeeMinor: _, cityAdjustmentMinor: __, ...rest } = policy;
  const zonePrices = [{ id: 'row', feeMinor: 700050, destinationZoneId: 'b', originZoneId: 'a' }];
  expect(deliveryPolicyDiff({ ...rest, zonePrices }, draft)).toEqual([]);
});

test('a version of nothing but nulls is none', () => {
  const nothing = { version: null, effectiveFrom: null, policy: null, draftAuthorized: null };
  const record = deliveryPolicyRecordSchema.parse({ effective: nothing, latest: nothing, initialProfile: policy });
  // Both empty versions are read as null, so the search falls through to `initialProfile`. `toBe`
  // also requires the schema to hand back the very object that was sent.
  expect(firstPolicy(record)).toBe(policy);
  expect(isInForce(record)).toBe(false);
});

test.each([
  [800_000, '8000'],
  [12_345, '123.45'],
  [1_250, '12.50'],
  [5, '0.05'],
  [0, '0'],
  [-305, '-3.05'],
  [9_007_199_254_740_991, '90071992547409.91'],
])('%d hundredths of a pound are typed as %s, and saved as they came', (minor, typed) => {
  // The zone adjustment carries all samples because it is the number field that may be negative.
  // For -305, the text is made from 305 and the sign put back: -3.05.
  const inputs = policyInputValues({ ...policy, zoneAdjustmentMinor: minor });
  expect(inputs.zoneAdjustmentMinor).toBe(typed);
  expect(build({ inputs }).zoneAdjustmentMinor).toBe(minor);
});

// A comma is a decimal mark, so 2500,5 gives 250050, but 2,500 is refused rather than read as a
// thousand. 90071992547409.92 would be one hundredth above the largest safe integer. The last case
// fails against the saved minimum: 299999 is below 300000.
test.each<[PolicyNumberField, string, number | null | string]>([
  ['baseFeeMinor', '٢٥٠٠', 250_000],
  ['baseFeeMinor', ' ۲۵۰۰ ', 250_000],
  ['baseFeeMinor', '٢٥٠٠٫٥', 250_050],
  ['baseFeeMinor', '2500,5', 250_050],
  ['baseFeeMinor', '2 500', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '2,500', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '2500.005', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '+2500', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '90071992547409.92', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '', 'INVALID_AMOUNT'],
  ['baseFeeMinor', '-300', 'NEGATIVE_NUMBER'],
  ['zoneAdjustmentMinor', '-300', -30_000],
  ['zoneAdjustmentMinor', '- 300', 'INVALID_AMOUNT'],
  ['roundingIncrementMinor', '0', 'ZERO_NUMBER'],
  ['includedDistanceMeters', '2500', 2500],
  ['includedDistanceMeters', '2500.0', 'INVALID_NUMBER'],
  ['maximumDistanceMeters', '0', 'ZERO_NUMBER'],
  ['maximumFeeMinor', '', null],
  ['maximumFeeMinor', '3000', 300_000],
  ['maximumFeeMinor', '2999.99', 'INVALID_FEE_LIMITS'],
])('%s typed as %j gives %j', (field, typed, expected) => {
  const draft = () => build({ inputs: { [field]: typed } })[field];
  if (typeof expected === 'string') expect(draft).toThrow(expected);
  else expect(draft()).toBe(expected);
});

// Bounds are compared in hundredths: 0.99 is 99 and falls below 100. Hidden fields are still read,
// so a blank base fee fails even in zone mode. A zone fee may reach 2000000000 hundredths, and one
// more is refused.
test.each<[string, Change, object, string | undefined]>([
  ['below the range', { inputs: { baseFeeMinor: '0.99' } }, { baseFeeMinor: { min: 100, max: null } }, 'OUTSIDE'],
  ['in an open range', { inputs: { baseFeeMinor: '10000000' } }, { baseFeeMinor: { min: 100 } }, undefined],
  ['above the range', { inputs: { baseFeeMinor: '1.01' } }, { baseFeeMinor: { max: 100 } }, 'OUTSIDE'],
  ['blank within a range', { inputs: { maximumFeeMinor: '' } }, { maximumFeeMinor: { max: 100 } }, 'OUTSIDE'],
  ['blank without bounds', { inputs: { maximumFeeMinor: '' } }, { maximumFeeMinor: { min: null } }, undefined],
  [
    'a hidden field that is blank',
    { base: { mode: 'ZONE_BASED' }, inputs: { baseFeeMinor: '' } },
    {},
    'INVALID_AMOUNT',
  ],
  ['no fixed fallback fee', { base: { roadRouteUnavailable: 'CONFIGURED_FIXED' } }, {}, 'FALLBACK_FEE_REQUIRED'],
  ['no zones to fall back on', { base: { roadRouteUnavailable: 'CONFIGURED_ZONE' }, rows: [] }, {}, 'FALLBACK_ZONE'],
  ['zones without a price', { base: { mode: 'ZONE_BASED' }, rows: [] }, {}, undefined],
  [
    'there and back',
    {
      rows: [
        ['a', 'b', '٥٠٠'],
        ['b', 'a', '20000000'],
      ],
    },
    {},
    undefined,
  ],
  [
    'the same way twice',
    {
      rows: [
        ['a', 'b', '1'],
        ['a', 'b', '2'],
      ],
    },
    {},
    'DUPLICATE_ZONE_PRICE',
  ],
  ['a way that is too dear', { rows: [['a', 'b', '20000000.01']] }, {}, 'INVALID_ZONE_PRICE'],
  ['a way to nowhere', { rows: [['a', '', '1']] }, {}, 'INCOMPLETE_ZONE_PRICE'],
  ['a way below zero', { rows: [['a', 'b', '-1']] }, {}, 'INCOMPLETE_ZONE_PRICE'],
])('%s', (_, change, ranges, fault) => {
  const draft = () => build(change, governed(ranges));
  // `toThrow` looks for a part of the message, so OUTSIDE is enough for OUTSIDE_AUTHORIZED_RANGE.
  if (fault) expect(draft).toThrow(fault);
  else expect(draft).not.toThrow();
});

test('an amount is shown in pounds, a distance in metres', () => {
  expect(plain(policyValueText('baseFeeMinor', 500_000, 'en'))).toBe('5,000 SYP');
  expect(plain(policyValueText('baseFeeMinor', 5050, 'ar'))).toBe('50.50 ل.س');
  expect(policyValueText('includedDistanceMeters', 5000, 'en')).toBe('5000');
});
