/*
 * Checks the way of the pricing settings from stored numbers to form text and back. The tests
 * share one valid stored record and lay different edits over it, where an expected undefined
 * stands for a save that must be refused.
 */
import { type PricingChanges, pricingForm, type TenantPricingSettings, withPricingChanges } from './pricingSettings';

/**
 * The checkout is open and complete, so a refusal in the table comes from the edit and not from
 * this record.
 */
const stored: TenantPricingSettings = {
  enabled: true,
  defaultCurrency: 'SYP',
  supportedCurrencies: ['SYP'],
  deliveryFeeMode: 'FIXED',
  fixedDeliveryFeeMinor: 12_000_00,
  tenantMarkupMode: 'PERCENT',
  tenantMarkupBasisPoints: 250,
  tenantMarkupFixedMinor: null,
  vatMode: 'NONE',
  vatBasisPoints: null,
  updatedAt: '2030-01-01T00:00:00.000Z',
};

test('what is stored reads as people write it, and goes back unchanged', () => {
  // 250 hundredths of a percent read as 2.5, 1,200,000 hundredths as 12000, and a missing tax rate
  // as empty text.
  expect(pricingForm(stored)).toMatchObject({ markup: '2.5', deliveryFee: '12000', vat: '' });
  expect(withPricingChanges(stored, {})).toEqual(stored);
});

// The limits are tested from both sides: 100 percent is accepted and 100.01 is not, and a fixed
// markup may reach 10,000,000,000 but not a hundredth more. Changing only the markup mode keeps
// the text "2.5", which is then read as an amount of 250 hundredths, while the percentage becomes
// null.
test.each<[PricingChanges, Partial<TenantPricingSettings> | undefined]>([
  [{ markup: '2,75' }, { tenantMarkupBasisPoints: 275 }],
  [{ markup: '٢٫٥' }, { tenantMarkupBasisPoints: 250 }],
  [{ markup: '100' }, { tenantMarkupBasisPoints: 10_000 }],
  [{ markup: '100.01' }, undefined],
  [{ markup: '2.555' }, undefined],
  [{ markup: '1,000' }, undefined],
  [{ markup: '' }, undefined],
  [{ tenantMarkupMode: 'FIXED' }, { tenantMarkupFixedMinor: 250, tenantMarkupBasisPoints: null }],
  [{ tenantMarkupMode: 'FIXED', markup: '10000000000' }, { tenantMarkupFixedMinor: 1_000_000_000_000 }],
  [{ tenantMarkupMode: 'FIXED', markup: '10000000000.01' }, undefined],
  [{ deliveryFee: '0' }, { fixedDeliveryFeeMinor: 0 }],
  [{ deliveryFee: 'x' }, undefined],
  [{ vatMode: 'PERCENT', vat: '0' }, { vatBasisPoints: 0 }],
  [{ vatMode: 'PERCENT' }, undefined],
  [{ vatMode: 'DISABLED' }, undefined],
  [{ deliveryFeeMode: 'DISABLED' }, undefined],
  // While the checkout is closed, both can be missing, and typed amounts for them are ignored.
  [
    { enabled: false, deliveryFeeMode: 'DISABLED', deliveryFee: 'x', vatMode: 'DISABLED' },
    { fixedDeliveryFeeMinor: null, vatBasisPoints: null },
  ],
])('%j is saved as %j', (changes, expected) => {
  const changed = withPricingChanges(stored, changes);
  // toMatchObject compares just the named fields, so a row lists only what matters for its edit.
  if (expected) expect(changed).toMatchObject(expected);
  else expect(changed).toBeUndefined();
});

test('a markup that the platform has locked goes back as it came', () => {
  const markupGovernance = {
    ...({ mode: 'PLATFORM_LOCKED', type: 'PERCENTAGE', basisPoints: 750, fixedAmountMinor: null } as const),
    currencyCode: null,
    version: 3,
    effectiveFrom: null,
  };
  const locked = { ...stored, markupGovernance };
  // The text "x" would be refused if it were read, so getting the whole record back shows that
  // both the typed markup and the new mode are ignored.
  expect(withPricingChanges(locked, { markup: 'x', tenantMarkupMode: 'FIXED' })).toEqual(locked);
});
