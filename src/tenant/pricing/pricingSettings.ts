import { z } from 'zod';
import { markupGovernanceSchema } from '@/network/markup/markup';
import { readMinorAmount } from '@/ui/input/digits';

export const deliveryFeeModes = ['DISABLED', 'FIXED'] as const;
export const tenantMarkupModes = ['PERCENT', 'FIXED'] as const;
export const vatModes = ['DISABLED', 'NONE', 'PERCENT'] as const;

const amount = z.int().nonnegative().nullable();

/**
 * Markup, delivery fee and tax of the operator's checkout. Amounts are in hundredths, percentages in hundredths of a
 * percent.
 */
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
  /** Sent back with a change, so that the server can refuse an outdated one. */
  updatedAt: z.string(),
});
export type TenantPricingSettings = z.infer<typeof tenantPricingSettings>;

export const pricingAnswerSchema = z.object({ settings: tenantPricingSettings }).transform(({ settings }) => settings);

/** The settings as the form holds them: amounts are typed text, in pounds or percent. */
type PricingForm = Pick<TenantPricingSettings, 'enabled' | 'deliveryFeeMode' | 'tenantMarkupMode' | 'vatMode'> & {
  markup: string;
  deliveryFee: string;
  vat: string;
};

/** The user's changes. All other fields follow the stored settings, also when a colleague changes those. */
export type PricingChanges = Partial<PricingForm>;

export function pricingForm(stored: TenantPricingSettings, changes: PricingChanges = {}): PricingForm {
  const { enabled, deliveryFeeMode, tenantMarkupMode, vatMode } = stored;
  const markup = tenantMarkupMode === 'FIXED' ? stored.tenantMarkupFixedMinor : stored.tenantMarkupBasisPoints;
  return {
    enabled,
    deliveryFeeMode,
    tenantMarkupMode,
    vatMode,
    markup: majorText(markup),
    deliveryFee: majorText(stored.fixedDeliveryFeeMinor),
    vat: majorText(stored.vatBasisPoints),
    ...changes,
  };
}

function majorText(value: number | null): string {
  return value === null ? '' : String(value / 100);
}

export function isMarkupLocked({ markupGovernance }: TenantPricingSettings): boolean {
  return markupGovernance?.mode === 'PLATFORM_LOCKED';
}

/** 100 %, in hundredths of a percent. */
const HUNDRED_PERCENT = 10_000;
const MOST_MARKUP = { PERCENT: HUNDRED_PERCENT, FIXED: 1_000_000_000_000 };

export const readMarkup = (text: string, mode: keyof typeof MOST_MARKUP) => readHundredths(text, MOST_MARKUP[mode]);
export const readPercentage = (text: string) => readHundredths(text, HUNDRED_PERCENT);
export const readFee = (text: string) => readHundredths(text, Number.MAX_SAFE_INTEGER);

function readHundredths(text: string, most: number): number | undefined {
  const value = Number(readMinorAmount(text, 2));
  return value <= most ? value : undefined;
}

/**
 * The settings with the user's changes. Undefined while they cannot be saved: an amount is missing, or the checkout is
 * to be open without a delivery fee or tax setting.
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
  // A markup that the platform has set is sent back unchanged.
  if (isMarkupLocked(stored)) return {};
  const value = readMarkup(markup, tenantMarkupMode);
  if (value === undefined) return undefined;
  const [tenantMarkupBasisPoints, tenantMarkupFixedMinor] =
    tenantMarkupMode === 'PERCENT' ? [value, null] : [null, value];
  return { tenantMarkupMode, tenantMarkupBasisPoints, tenantMarkupFixedMinor };
}
