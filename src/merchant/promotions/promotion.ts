/*
 * Reads the promotions and the catalogue that the server sends, and holds the limits and value
 * lists that the form shares. Zod schemas first check the raw record, where each amount comes as
 * minor units and again as decimal text. They then drop the text, turn the minor units into money
 * and check the rules that span several fields. Snapshots and write results go through the same
 * promotion schema, so a promotion is held to the same rules in both. The small functions at the
 * end carry those rules.
 */
import { z } from 'zod';
import { sharesCurrency } from '@/business/catalogue/merchantProducts';
import { currencyCode, optional } from '@/core/fields';
import { majorText, money, withMoney } from '@/core/money';

/**
 * The type below and the record of needed values derive from this list, so a new entry does not
 * compile until `promotionValues` names its values.
 */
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

/** The values that each type of promotion needs. The server refuses any others. */
export const promotionValues: Record<PromotionType, readonly PromotionValue[]> = {
  PERCENT: ['percentOff'],
  FIXED: ['amountOff'],
  FREE_DELIVERY: [],
  COUPON: ['percentOff'],
  BUY_X_GET_Y: ['buyQty', 'getQty'],
  SECOND_ITEM_PERCENT: ['secondItemPercentOff'],
  BUNDLE_N_FOR_PRICE: ['bundleQty', 'bundlePrice'],
};

export const MAX_NAME_LENGTH = 160;
export const MAX_DESCRIPTION_LENGTH = 2000;
export const MAX_COUPON_CODE_LENGTH = 64;
export const MAX_TARGETS = 500;
/**
 * Limits both the quantities read from the server and those typed into the form.
 */
export const MAX_QUANTITY = 1000;

const id = z.string().trim().min(1).max(191);
const name = z.string().trim().min(1).max(MAX_NAME_LENGTH);
/**
 * The ids are trimmed before they are compared, so 'a' and 'a ' count as a repeat and refuse the
 * list.
 */
const ids = z.array(id).max(MAX_TARGETS).refine(areDistinct);
/**
 * Accepts an offset such as +03:00 as well as Z, so moments must be compared as instants and not
 * as texts.
 */
const moment = z.iso.datetime({ offset: true });
/**
 * Zero is refused and 100 is allowed. Fractions are allowed too.
 */
const percentage = z.number().positive().max(100);
const pieces = z.int().min(1).max(MAX_QUANTITY);
/**
 * `z.int()` admits only safe integers, so the step to bigint loses nothing.
 */
const minor = z.int().nonnegative().transform(BigInt);
const decimal = z.string();
/**
 * Null becomes an empty text, while a missing key is still refused.
 */
const text = (longest: number) =>
  z
    .string()
    .max(longest)
    .nullable()
    .transform((found) => found ?? '');
/** Kept as it is stored, also a path without the server's address, as it is saved back with the promotion. */
const picture = z.string().trim().max(2048);

/**
 * The order of the steps matters. Amounts are compared with their texts while both are still
 * there, then the texts are dropped and `withMoney` builds fields such as `amountOff`, which the
 * later checks look for. Being strict, the object also refuses keys that are not listed, so a
 * field added by the server has to be added here first.
 */
const merchantPromotionSchema = z
  .strictObject({
    id,
    name,
    description: text(MAX_DESCRIPTION_LENGTH),
    imageUrl: optional(picture),
    type: z.enum(promotionTypes),
    appliesTo: z.enum(promotionScopes),
    percentOff: optional(percentage),
    amountOffMinor: optional(minor),
    amountOffDecimal: optional(decimal),
    buyQty: optional(pieces),
    getQty: optional(pieces),
    secondItemPercentOff: optional(percentage),
    bundleQty: optional(pieces),
    bundlePriceMinor: optional(minor),
    bundlePriceDecimal: optional(decimal),
    currencyCode,
    productIds: ids,
    categoryIds: ids,
    minSubtotalMinor: minor,
    minSubtotalDecimal: decimal,
    startAt: moment.nullable(),
    endAt: moment.nullable(),
    stackingRule: z.enum(['ALLOW', 'DISALLOW']),
    couponCode: z.string().min(1).max(MAX_COUPON_CODE_LENGTH).nullable(),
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
  .refine(hasValuesOfType)
  .refine(({ type, couponCode }) => (type === 'COUPON') === (couponCode !== null))
  .refine(hasTargetsOfScope)
  .refine(({ startAt, endAt }) => isSchedule(startAt, endAt));

/**
 * Holds amounts as money with bigint minor units, unlike the record below, which has plain numbers
 * and texts.
 */
export type MerchantPromotion = z.output<typeof merchantPromotionSchema>;
/** The promotion as the server sends it. */
export type MerchantPromotionRecord = z.input<typeof merchantPromotionSchema>;

/**
 * Has a currency of its own, which may differ from that of the snapshot as long as
 * `sharesCurrency` accepts the pair.
 */
const promotionCatalogProductSchema = z
  .strictObject({
    id,
    name,
    /** Null or empty for a product without a category. */
    categoryId: z.string().nullable(),
    categoryName: text(MAX_NAME_LENGTH),
    priceMinor: minor,
    priceDecimal: decimal,
    currencyCode,
    isActive: z.boolean(),
    updatedAt: moment,
  })
  .refine(({ priceMinor, priceDecimal, currencyCode: currency }) => isSameAmount(priceMinor, priceDecimal, currency))
  .transform(({ priceDecimal, ...record }) => withMoney(record));

const promotionCatalogCategorySchema = z.strictObject({
  id,
  name,
  status: z.enum(['ACTIVE', 'ARCHIVED']),
  productCount: z.int().min(0).max(100_000),
  updatedAt: moment,
});

/**
 * Checks only the shape of the identifier, not the version digits that a strict UUID check would
 * ask for.
 */
const merchantPromotionVersionSchema = z.guid();

/**
 * Read whole or not at all: a promotion missing from the list would go on giving discounts without the store seeing it.
 */
export const merchantPromotionSnapshotSchema = z
  .strictObject({
    generatedAt: moment,
    promotionVersion: merchantPromotionVersionSchema.nullable(),
    currencyCode,
    promotions: z.array(merchantPromotionSchema).max(500).refine(haveDistinctIds),
    catalog: z.strictObject({
      products: z.array(promotionCatalogProductSchema).max(5000).refine(haveDistinctIds),
      categories: z.array(promotionCatalogCategorySchema).max(500).refine(haveDistinctIds),
    }),
  })
  .refine((answer) => answer.catalog.products.every((product) => sharesCurrency(product, answer)));

export type MerchantPromotionSnapshot = z.output<typeof merchantPromotionSnapshotSchema>;
export type MerchantPromotionSnapshotRecord = z.input<typeof merchantPromotionSnapshotSchema>;

/**
 * The promotion passes the full schema here as well, so an answer to a successful write is still
 * refused if its promotion breaks a rule.
 */
export const merchantPromotionWriteResultSchema = z.strictObject({
  ok: z.literal(true),
  promotionVersion: merchantPromotionVersionSchema,
  promotion: merchantPromotionSchema,
});
export const merchantPromotionDeleteResultSchema = z.strictObject({
  ok: z.literal(true),
  promotionVersion: merchantPromotionVersionSchema,
  deletedId: id,
});

function areDistinct(list: readonly string[]): boolean {
  // A set drops repeats: ['a', 'b', 'a'] leaves 2 of 3, so the list is refused. An empty list
  // passes.
  return new Set(list).size === list.length;
}

function haveDistinctIds(records: readonly { id: string }[]): boolean {
  return areDistinct(records.map((record) => record.id));
}

function isSameAmount(amount: bigint | undefined, text: string | undefined, currency: string): boolean {
  // Compares exact texts, so the decimals have to be complete: 300 minor units of SYP match '3.00'
  // but neither '3' nor '30.00'. An amount that is left out must lack its text too, as undefined
  // equals only undefined.
  return text === (amount === undefined ? undefined : majorText(money(amount, currency)));
}

/**
 * Runs after `withMoney`, since it looks for `amountOff` and `bundlePrice` rather than their minor
 * units.
 */
function hasValuesOfType(promotion: Partial<Record<PromotionValue, unknown>> & { type: PromotionType }): boolean {
  const needed = promotionValues[promotion.type];
  const all = Object.values(promotionValues).flat();
  // Works both ways: a needed value must be there and any other must be missing. A FIXED promotion
  // with `percentOff` 10 fails, because that value is present but not needed. Values shared by two
  // types are merely checked twice.
  return all.every((value) => (promotion[value] !== undefined) === needed.includes(value));
}

type Targets = { type: PromotionType; appliesTo: PromotionScope; productIds: string[]; categoryIds: string[] };

/**
 * Whether the targets fit the scope. Free delivery always applies to the whole store. A promotion may have lost its last
 * target, as the server takes out what the store deletes.
 */
function hasTargetsOfScope({ type, appliesTo, productIds, categoryIds }: Targets): boolean {
  // An empty list passes for PRODUCT and CATEGORY, but ids of the kind that the scope does not use
  // are refused.
  return (
    (productIds.length === 0 || appliesTo === 'PRODUCT') &&
    (categoryIds.length === 0 || appliesTo === 'CATEGORY') &&
    (type !== 'FREE_DELIVERY' || appliesTo === 'STORE_WIDE')
  );
}

/**
 * Also used by the form, whose empty text means no limit, just as null does here.
 */
export function isSchedule(startAt: string | null, endAt: string | null): boolean {
  // Start and end must differ: equal instants are refused, even when written with different
  // offsets. A moment that cannot be parsed gives NaN and fails too.
  return !startAt || !endAt || Date.parse(startAt) < Date.parse(endAt);
}
