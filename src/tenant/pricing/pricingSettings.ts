import { z } from 'zod';
import { markupGovernanceSchema } from '@/network/markup/markup';
import { readMinorAmount } from '@/ui/input/digits';

export const deliveryFeeModes = ['DISABLED', 'FIXED'] as const;
export const tenantMarkupModes = ['PERCENT', 'FIXED'] as const;
export const vatModes = ['DISABLED', 'NONE', 'PERCENT'] as const;

const amount = z.int().nonnegative().nullable();

/** What customers pay beside what the stores ask. Amounts are in hundredths, percentages in hundredths of a percent. */
const tenantPricingSettings = z.object({
  enabled: z.boolean(),
  defaultCurrency: z.string(),
  supportedCurrencies: z.array(z.string()),
  deliveryFeeMode: z.enum(deliveryFeeModes),
  fixedDeliveryFeeMinor: amount,
  tenantMarkupMode: z.enum(tenantMarkupModes),
  tenantMarkupBasisPoints: amount,
  tenantMarkupFixedMinor: amount,
  vatMode: z.enum(vatModes),
  vatBasisPoints: amount,
  markupGovernance: markupGovernanceSchema.nullish(),
  /** The version that a change names. */
  updatedAt: z.string(),
});
export type TenantPricingSettings = z.infer<typeof tenantPricingSettings>;

export const pricingAnswerSchema = z.object({ settings: tenantPricingSettings }).transform(({ settings }) => settings);

/** The settings as a person edits them: amounts as they were typed, in pounds or in percent. */
type PricingForm = Pick<TenantPricingSettings, 'enabled' | 'deliveryFeeMode' | 'tenantMarkupMode' | 'vatMode'> & {
  markup: string;
  deliveryFee: string;
  vat: string;
};

/** What the person has changed. All else follows the stored settings, also when somebody else changes those. */
export type PricingChanges = Partial<PricingForm>;

export function pricingForm(stored: TenantPricingSettings, changes: PricingChanges = {}): PricingForm {
  const { enabled, deliveryFeeMode, tenantMarkupMode, vatMode } = stored;
  const markup = tenantMarkupMode === 'FIXED' ? stored.tenantMarkupFixedMinor : stored.tenantMarkupBasisPoints;
  return {
    enabled,
    deliveryFeeMode,
    tenantMarkupMode,
    vatMode,
    markup: inHundreds(markup),
    deliveryFee: inHundreds(stored.fixedDeliveryFeeMinor),
    vat: inHundreds(stored.vatBasisPoints),
    ...changes,
  };
}

function inHundreds(value: number | null): string {
  return value === null ? '' : String(value / 100);
}

export function isMarkupLocked({ markupGovernance }: TenantPricingSettings): boolean {
  return markupGovernance?.mode === 'PLATFORM_LOCKED';
}

/** All of it, in hundredths of a percent. */
const WHOLE = 10_000;
const MOST_MARKUP = { PERCENT: WHOLE, FIXED: 1_000_000_000_000 };

export const readMarkup = (text: string, mode: keyof typeof MOST_MARKUP) => readHundredths(text, MOST_MARKUP[mode]);
export const readPercentage = (text: string) => readHundredths(text, WHOLE);
export const readFee = (text: string) => readHundredths(text, Number.MAX_SAFE_INTEGER);

function readHundredths(text: string, most: number): number | undefined {
  const value = Number(readMinorAmount(text, 2));
  return value <= most ? value : undefined;
}

/**
 * The settings with the person's changes. Nothing while they cannot be saved: an amount is missing, or the checkout is to
 * be open without a word on delivery or tax.
 */
export function withPricingChanges(
  stored: TenantPricingSettings,
  changes: PricingChanges,
): TenantPricingSettings | undefined {
  const form = pricingForm(stored, changes);
  const { enabled, deliveryFeeMode, vatMode } = form;
  const markup = markupOf(form, stored);
  const fixedDeliveryFeeMinor = deliveryFeeMode === 'FIXED' ? readFee(form.deliveryFee) : null;
  const vatBasisPoints = vatMode === 'PERCENT' ? readPercentage(form.vat) : null;
  if (!markup || fixedDeliveryFeeMinor === undefined || vatBasisPoints === undefined) return undefined;
  if (enabled && (deliveryFeeMode === 'DISABLED' || vatMode === 'DISABLED')) return undefined;
  return { ...stored, ...markup, enabled, deliveryFeeMode, fixedDeliveryFeeMinor, vatMode, vatBasisPoints };
}

function markupOf({ markup, tenantMarkupMode }: PricingForm, stored: TenantPricingSettings) {
  // What the platform has set goes back as it came.
  if (isMarkupLocked(stored)) return {};
  const value = readMarkup(markup, tenantMarkupMode);
  if (value === undefined) return undefined;
  const [tenantMarkupBasisPoints, tenantMarkupFixedMinor] =
    tenantMarkupMode === 'PERCENT' ? [value, null] : [null, value];
  return { tenantMarkupMode, tenantMarkupBasisPoints, tenantMarkupFixedMinor };
}
