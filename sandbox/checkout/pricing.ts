import { z } from 'zod';
import { tenants } from '../accounts/tenant.ts';
import type { Markup, Store } from '../catalogue/stores.ts';
import { refuse } from '../server/requests.ts';
import type { World } from '../server/world.ts';

const percentage = z.int().min(0).max(10_000).nullable();
const amount = z.int().nonnegative().nullable();

const settings = z.strictObject({
  /** Whether customers can order from the operator's stores. */
  enabled: z.boolean(),
  defaultCurrency: z.enum(['SYP', 'USD']),
  supportedCurrencies: z.array(z.enum(['SYP', 'USD'])).min(1),
  deliveryFeeMode: z.enum(['DISABLED', 'FIXED']),
  fixedDeliveryFeeMinor: amount,
  tenantMarkupMode: z.enum(['PERCENT', 'FIXED']),
  tenantMarkupBasisPoints: percentage,
  tenantMarkupFixedMinor: amount,
  vatMode: z.enum(['DISABLED', 'NONE', 'PERCENT']),
  vatBasisPoints: percentage,
});

/** Each mode needs its value, and the values of other modes must be null. */
export const pricingChange = settings
  .extend({ expectedUpdatedAt: z.string() })
  .refine(
    (next) =>
      (next.deliveryFeeMode === 'FIXED') === (next.fixedDeliveryFeeMinor !== null) &&
      (next.tenantMarkupMode === 'PERCENT') === (next.tenantMarkupBasisPoints !== null) &&
      (next.tenantMarkupMode === 'FIXED') === (next.tenantMarkupFixedMinor !== null) &&
      (next.vatMode === 'PERCENT') === (next.vatBasisPoints !== null),
    'An amount is missing or belongs to nothing.',
  )
  .refine(
    ({ enabled, deliveryFeeMode, vatMode }) => !enabled || (deliveryFeeMode !== 'DISABLED' && vatMode !== 'DISABLED'),
    'The checkout needs a delivery fee and a word on tax.',
  );

export type PricingSettings = z.infer<typeof settings> & { updatedAt: string };

/** The platform lets operators decide about their markup. */
export const markupGovernance = {
  mode: 'TENANT_MANAGED',
  type: 'PERCENTAGE',
  basisPoints: null,
  fixedAmountMinor: null,
  currencyCode: null,
  version: null,
  effectiveFrom: null,
};

export function createPricingSettings(updatedAt: string): Map<string, PricingSettings> {
  const usual: z.infer<typeof settings> = {
    enabled: true,
    defaultCurrency: 'SYP',
    supportedCurrencies: ['SYP'],
    deliveryFeeMode: 'FIXED',
    fixedDeliveryFeeMinor: 12_000_00,
    tenantMarkupMode: 'PERCENT',
    tenantMarkupBasisPoints: 0,
    tenantMarkupFixedMinor: null,
    vatMode: 'NONE',
    vatBasisPoints: null,
  };
  return new Map(tenants.map(({ id }) => [id, { ...usual, updatedAt }]));
}

export function pricingOf({ pricingSettings }: World, tenantId: string): PricingSettings {
  return pricingSettings.get(tenantId) ?? refuse(404, 'There is no such operator.');
}

/** The markup that an operator adds to the prices of one store. */
export const markupSelection = z.discriminatedUnion('mode', [
  z.object({ mode: z.literal('DEFAULT') }),
  z.object({
    mode: z.literal('CUSTOM'),
    rule: z.object({ type: z.enum(['PERCENTAGE', 'FIXED']), value: z.string().regex(/^\d+(\.\d{1,2})?$/) }),
  }),
]);

export type MarkupSelection = z.infer<typeof markupSelection>;

export function markupOf(selection: MarkupSelection): Markup | undefined {
  if (selection.mode === 'DEFAULT') return undefined;
  return { type: selection.rule.type, value: Number(selection.rule.value) };
}

type Sold = Pick<Store, 'tenantId' | 'markup'>;

/** The markup on a store's prices: the one for this store, or the operator's usual one. */
export function markupRule({ tenantId, markup }: Sold, world: World): Markup {
  if (markup) return markup;
  const { tenantMarkupBasisPoints, tenantMarkupFixedMinor } = pricingOf(world, tenantId);
  if (tenantMarkupFixedMinor !== null) return { type: 'FIXED', value: tenantMarkupFixedMinor / 100 };
  return { type: 'PERCENTAGE', value: (tenantMarkupBasisPoints ?? 0) / 100 };
}

/** The price for customers: the store's own price with the operator's markup, before any offer. */
export function retailPrice(priceMinor: number, store: Sold, world: World): number {
  const { type, value } = markupRule(store, world);
  return priceMinor + (type === 'FIXED' ? Math.round(value * 100) : inPounds((priceMinor * value) / 100));
}

export function taxOn(soldMinor: number, { tenantId }: Store, world: World): number {
  return inPounds((soldMinor * (pricingOf(world, tenantId).vatBasisPoints ?? 0)) / 10_000);
}

/** An amount rounded to whole pounds, the smallest amount in cash. */
export function inPounds(minor: number): number {
  return Math.round(minor / 100) * 100;
}
