import { z } from 'zod';
import { sharesCurrency } from '@/business/catalogue/merchantProducts';
import { resolveApiBaseUrl } from '@/core/environment';
import { currencyCode } from '@/core/fields';
import { majorText, money, withMoney } from '@/core/money';

export const promotionTypes = [
  'PERCENT',
  'FIXED',
  'FREE_DELIVERY',
  'COUPON',
  'BUY_X_GET_Y',
  'SECOND_ITEM_PERCENT',
  'BUNDLE_N_FOR_PRICE',
] as const;
export type PromotionType = (typeof promotionTypes)[number];

export const promotionScopes = ['STORE_WIDE', 'CATEGORY', 'PRODUCT'] as const;
export type PromotionScope = (typeof promotionScopes)[number];

export type PromotionValue =
  'percentOff' | 'amountOff' | 'buyQty' | 'getQty' | 'secondItemPercentOff' | 'bundleQty' | 'bundlePrice';

/** What each type takes off is told by these values, and by no others. */
export const promotionValues: Record<PromotionType, readonly PromotionValue[]> = {
  PERCENT: ['percentOff'],
  FIXED: ['amountOff'],
  FREE_DELIVERY: [],
  COUPON: ['percentOff'],
  BUY_X_GET_Y: ['buyQty', 'getQty'],
  SECOND_ITEM_PERCENT: ['secondItemPercentOff'],
  BUNDLE_N_FOR_PRICE: ['bundleQty', 'bundlePrice'],
};

export const LONGEST_NAME = 160;
export const LONGEST_DESCRIPTION = 2000;
export const LONGEST_CODE = 64;
export const MOST_TARGETS = 500;
export const MOST_PIECES = 1000;

const id = z.string().trim().min(1).max(191);
const name = z.string().trim().min(1).max(LONGEST_NAME);
const ids = z.array(id).max(MOST_TARGETS).refine(areDistinct);
const moment = z.iso.datetime({ offset: true });
const percentage = z.number().positive().max(100);
const pieces = z.int().min(1).max(MOST_PIECES);
const minor = z.int().nonnegative().transform(BigInt);
const decimal = z.string();
/** The server may leave out its own address. */
const picture = z
  .string()
  .trim()
  .max(2048)
  .transform((url) => (/^\/(?!\/)/.test(url) ? resolveApiBaseUrl() + url : url));

const promotionSchema = z
  .strictObject({
    id,
    name,
    description: z.string().max(LONGEST_DESCRIPTION),
    imageUrl: picture.optional(),
    type: z.enum(promotionTypes),
    appliesTo: z.enum(promotionScopes),
    percentOff: percentage.optional(),
    amountOffMinor: minor.optional(),
    amountOffDecimal: decimal.optional(),
    buyQty: pieces.optional(),
    getQty: pieces.optional(),
    secondItemPercentOff: percentage.optional(),
    bundleQty: pieces.optional(),
    bundlePriceMinor: minor.optional(),
    bundlePriceDecimal: decimal.optional(),
    currencyCode,
    productIds: ids,
    categoryIds: ids,
    minSubtotalMinor: minor,
    minSubtotalDecimal: decimal,
    startAt: moment.nullable(),
    endAt: moment.nullable(),
    stackingRule: z.enum(['ALLOW', 'DISALLOW']),
    couponCode: z.string().min(1).max(LONGEST_CODE).nullable(),
    isActive: z.boolean(),
    createdAt: moment,
    updatedAt: moment,
  })
  .refine(
    ({ currencyCode: currency, ...one }) =>
      isSameAmount(one.amountOffMinor, one.amountOffDecimal, currency) &&
      isSameAmount(one.bundlePriceMinor, one.bundlePriceDecimal, currency) &&
      isSameAmount(one.minSubtotalMinor, one.minSubtotalDecimal, currency),
  )
  .transform(({ amountOffDecimal, bundlePriceDecimal, minSubtotalDecimal, ...record }) => withMoney(record))
  .refine(hasItsValues)
  .refine(({ type, couponCode }) => (type === 'COUPON') === (couponCode !== null))
  .refine(hasItsTargets)
  .refine(({ startAt, endAt }) => isSchedule(startAt, endAt));

export type MerchantPromotion = z.output<typeof promotionSchema>;
/** As the server sends it. */
export type PromotionRecord = z.input<typeof promotionSchema>;

const productSchema = z
  .strictObject({
    id,
    name,
    categoryId: id.nullable(),
    categoryName: z.string().max(LONGEST_NAME),
    priceMinor: minor,
    priceDecimal: decimal,
    currencyCode,
    isActive: z.boolean(),
    updatedAt: moment,
  })
  .refine(({ priceMinor, priceDecimal, currencyCode: currency }) => isSameAmount(priceMinor, priceDecimal, currency))
  .transform(({ priceDecimal, ...record }) => withMoney(record));

const categorySchema = z.strictObject({
  id,
  name,
  status: z.enum(['ACTIVE', 'ARCHIVED']),
  productCount: z.int().min(0).max(100_000),
  updatedAt: moment,
});

export type TargetProduct = z.output<typeof productSchema>;
export type TargetCategory = z.output<typeof categorySchema>;

const promotionVersion = z.guid();

/** Taken whole or not at all: what a store does not see here, it would go on giving away. */
export const promotionsAnswer = z
  .strictObject({
    generatedAt: moment,
    promotionVersion: promotionVersion.nullable(),
    currencyCode,
    promotions: z.array(promotionSchema).max(500).refine(haveOwnIds),
    catalog: z.strictObject({
      products: z.array(productSchema).max(5000).refine(haveOwnIds),
      categories: z.array(categorySchema).max(500).refine(haveOwnIds),
    }),
  })
  .refine((answer) => answer.catalog.products.every((product) => sharesCurrency(product, answer)));

export type Promotions = z.output<typeof promotionsAnswer>;
export type PromotionsRecord = z.input<typeof promotionsAnswer>;

export const writtenPromotion = z.strictObject({
  ok: z.literal(true),
  promotionVersion,
  promotion: promotionSchema,
});
export const deletedPromotion = z.strictObject({ ok: z.literal(true), promotionVersion, deletedId: id });

function areDistinct(list: readonly string[]): boolean {
  return new Set(list).size === list.length;
}

function haveOwnIds(records: readonly { id: string }[]): boolean {
  return areDistinct(records.map((record) => record.id));
}

function isSameAmount(amount: bigint | undefined, text: string | undefined, currency: string): boolean {
  return text === (amount === undefined ? undefined : majorText(money(amount, currency)));
}

function hasItsValues(promotion: Partial<Record<PromotionValue, unknown>> & { type: PromotionType }): boolean {
  const needed = promotionValues[promotion.type];
  const all = Object.values(promotionValues).flat();
  return all.every((value) => (promotion[value] !== undefined) === needed.includes(value));
}

type Targets = { type: PromotionType; appliesTo: PromotionScope; productIds: string[]; categoryIds: string[] };

/** The delivery of an order is free for all that is in it. */
function hasItsTargets({ type, appliesTo, productIds, categoryIds }: Targets): boolean {
  return (
    productIds.length > 0 === (appliesTo === 'PRODUCT') &&
    categoryIds.length > 0 === (appliesTo === 'CATEGORY') &&
    (type !== 'FREE_DELIVERY' || appliesTo === 'STORE_WIDE')
  );
}

export function isSchedule(startAt: string | null, endAt: string | null): boolean {
  return !startAt || !endAt || Date.parse(startAt) < Date.parse(endAt);
}
