/*
 * Turns untyped server payloads for stores, categories, offers and products into the shapes that
 * screens work with. The mappers treat a payload as a record, read its fields through the coercion
 * helpers and try alternative key names from left to right, so the first one that is neither null
 * nor undefined wins. A deals feed hands its groups down to their offers, and a product hands its
 * currency and price down to its variants and its currency to its choice groups. The exported
 * types are derived from what the mappers return, so changing a mapper changes its type for
 * everyone who uses it.
 */
import {
  asArray,
  asNumber,
  asRecord,
  asString,
  asStrings,
  isRecord,
  type JsonRecord,
  normalizeCurrency,
  optionalBoolean,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { moneyOfMajor, readMajor, readMinor } from '@/core/money';
import { UNCATEGORIZED } from './categories/categoryNames';

/** One store as a customer sees it. */
export type CustomerStore = ReturnType<typeof mapCustomerStore>;
export type MarketplaceCategory = ReturnType<typeof mapMarketplaceCategory>;
export type CustomerPromotion = ReturnType<typeof mapCustomerPromotion>;
export type CustomerDeals = ReturnType<typeof mapCustomerDeals>;
export type CustomerProduct = ReturnType<typeof mapCustomerProduct>;
export type ProductChoiceGroup = ReturnType<typeof mapChoiceGroup>;

/**
 * A store counts as open unless isOpen is exactly false, so a missing flag leaves it open, whereas
 * canOrder has no such fallback. The delivery fee takes its currency from deliveryRate, and both
 * fields are taken from the same payload independently. For the category, an empty string in an
 * earlier key still ends the search, because ?? passes over only null and undefined.
 */
export function mapCustomerStore(payload: unknown) {
  const store = asRecord(payload);
  return {
    id: asString(store.id),
    name: asString(store.name, 'Store'),
    zoneId: optionalString(store.zoneId),
    isOpen: store.isOpen !== false,
    imageUrl: optionalString(store.imageUrl),
    logoUrl: optionalString(store.logoUrl),
    coverImageUrl: optionalString(store.coverImageUrl),
    description: optionalString(store.description),
    deliveryFee: moneyOfMajor(
      numberAsSent(store.deliveryFee),
      normalizeCurrency(asRecord(store.deliveryRate).currency),
    ),
    deliveryRate: mapDeliveryRate(store.deliveryRate),
    canOrder: optionalBoolean(store.canOrder),
    outOfRangeReason: textAsSent(store.outOfRangeReason),
    storeCategoryId: optionalString(
      store.storeCategoryId ?? store.storeCategoryKey ?? store.categoryId ?? store.category ?? store.storeType,
    ),
    storeCategoryLabel: optionalString(store.storeCategoryLabel ?? store.categoryLabel ?? store.storeTypeLabel),
    distanceKm: optionalNumber(store.distanceKm ?? store.distance_km),
    distanceMeters: optionalNumber(store.distanceMeters ?? store.distance_meters),
    isFeatured: optionalBoolean(store.isFeatured),
    featuredRank: optionalNumber(store.featuredRank) ?? null,
    rating: optionalNumber(store.rating),
    reviewCount: optionalNumber(store.reviewCount),
  };
}

/**
 * Reads the value either as a fee or as a share, so at most one of the two is filled. A value of
 * 10 with type "percent" gives a shareOfBasket of 10 and no fee; with another type, or none, it is
 * read as 10 in major units of the rate's currency.
 */
function mapDeliveryRate(payload: unknown) {
  const rate = asRecord(payload);
  // Without this check, a store with no rate would get an object that looks like a rate with
  // nothing in it.
  if (Object.keys(rate).length === 0) return undefined;
  const value = numberAsSent(rate.value);
  const isShare = asString(rate.type).toUpperCase() === 'PERCENT';
  return {
    fee: isShare ? undefined : moneyOfMajor(value, normalizeCurrency(rate.currency)),
    /** Delivery fee in percent of the order's subtotal. */
    shareOfBasket: isShare ? value : undefined,
  };
}

/**
 * The position is the sortOrder of a category that sends none, which keeps the caller's order. The
 * language matters only for the label of a category without a name.
 */
export function mapMarketplaceCategory(payload: unknown, position: number, language: Language) {
  const category = asRecord(payload);
  // This key also serves as the id if the server sends none.
  const key = asString(category.key ?? category.id ?? category.slug, 'other');
  const label = optionalString(category.label ?? category.name) ?? UNCATEGORIZED[language];
  // Takes the first count sent and then uses it to fill in whichever of merchantCount and
  // storeCount is missing. With only a storeCount of 7, count and merchantCount become 7 as well.
  // productCount takes no part in this.
  const count = asNumber(category.count ?? category.storeCount ?? category.merchantCount);
  // Upper-casing makes the comparison ignore case. A scope other than MERCHANT or GLOBAL ends as
  // TENANT, just as a kind other than PRODUCT ends as STORE, so an unfamiliar value never reaches
  // the screens.
  const scope = asString(category.scope).toUpperCase();
  return {
    key,
    label,
    count,
    id: asString(category.id, key),
    name: asString(category.name, label),
    kind: asString(category.kind).toUpperCase() === 'PRODUCT' ? ('PRODUCT' as const) : ('STORE' as const),
    scope: scope === 'MERCHANT' || scope === 'GLOBAL' ? scope : ('TENANT' as const),
    /** The store to which the category belongs, if it is a store's own. */
    merchantId: optionalString(category.merchantId),
    merchantCount: asNumber(category.merchantCount, count),
    storeCount: asNumber(category.storeCount, count),
    productCount: asNumber(category.productCount),
    sortOrder: asNumber(category.sortOrder, position),
  };
}

/** An offer. Inside a store's `group`, it leaves out what the group says for all its offers, such as the store. */
export function mapCustomerPromotion(payload: unknown, group: JsonRecord = {}) {
  // The offer's own fields win over the group's, which fill in only where the offer has null or
  // undefined.
  const offer = asRecord(payload);
  // All amounts below arrive in minor units and are read in this one currency, so it has to be
  // settled before them.
  const currency = asString(offer.currency ?? offer.currencyCode, DEFAULT_CURRENCY);
  return {
    id: asString(offer.id ?? offer.promotionId ?? offer.code ?? offer.title),
    title: asString(offer.title ?? offer.name ?? offer.label),
    body: optionalString(offer.body ?? offer.description ?? offer.subtitle),
    merchantId: optionalString(offer.merchantId ?? group.merchantId),
    merchantName: optionalString(offer.merchantName ?? group.merchantName),
    imageUrl: optionalString(offer.imageUrl ?? offer.heroImageUrl ?? offer.merchantImageUrl ?? group.merchantImageUrl),
    startsAt: optionalString(offer.startsAt ?? offer.startAt ?? offer.startDate),
    endsAt: optionalString(offer.endsAt ?? offer.endAt ?? offer.endDate),
    type: optionalString(offer.type),
    appliesTo: optionalString(offer.appliesTo),
    // Some records say 0 where an offer takes off an amount, or nothing.
    value: optionalNumber(offer.value) || undefined,
    percentOff: optionalNumber(offer.percentOff) || undefined,
    amountOff: readMinor(offer.amountOffMinor ?? offer.amountOffCents, currency),
    bundlePrice: readMinor(offer.bundlePriceMinor, currency),
    bundleQty: optionalNumber(offer.bundleQty),
    buyQty: optionalNumber(offer.buyQty),
    getQty: optionalNumber(offer.getQty),
    secondItemPercentOff: optionalNumber(offer.secondItemPercentOff),
    isActive: optionalBoolean(offer.isActive),
    isInRange: optionalBoolean(offer.isInRange ?? group.isInRange),
    productIds: asStrings(offer.productIds),
    categoryCodes: asStrings(offer.categoryCodes),
    minSubtotal: readMinor(offer.minSubtotalMinor ?? offer.minSubtotalCents, currency),
    scopeLabel: optionalString(offer.appliesToLabel),
    couponCode: optionalString(offer.couponCode),
  };
}

/** Whether an offer is switched on, has begun and is not over. */
export function isOfferRunning({ isActive, startsAt, endsAt }: CustomerPromotion, now: number): boolean {
  // An unreadable date fails its comparison, which hides the offer: it may have ended.
  return isActive !== false && (!startsAt || Date.parse(startsAt) <= now) && (!endsAt || now < Date.parse(endsAt));
}

/**
 * The raw group goes along with its promotions, so that they can take over its store and range.
 */
function mapCustomerDealGroup(payload: unknown) {
  const group = asRecord(payload);
  // Mapped ahead of the result because the length of the list stands in for a missing
  // activePromotionsCount. That length counts only the offers that were kept: of three sent, one
  // without a title leaves 2.
  const promotions = mapPromotions(group.promotions, group);
  return {
    merchantId: asString(group.merchantId),
    merchantName: asString(group.merchantName),
    merchantImageUrl: optionalString(group.merchantImageUrl),
    activePromotionsCount: asNumber(group.activePromotionsCount, promotions.length),
    isInRange: optionalBoolean(group.isInRange),
    outOfRangeReason: textAsSent(group.outOfRangeReason),
    promotions,
  };
}

/**
 * Featured deals are mapped without a group, so each of them has to bring its own store details,
 * while those under deals can inherit them.
 */
export function mapCustomerDeals(payload: unknown) {
  const feed = asRecord(payload);
  return {
    generatedAt: optionalString(feed.generatedAt),
    featuredDeals: mapPromotions(feed.featuredDeals),
    deals: asArray(feed.deals).map(mapCustomerDealGroup),
  };
}

/**
 * Drops offers that have no usable id or title after mapping. The id can fall back to the offer's
 * title, so a title alone is enough to keep an offer, but an id alone is not. An undefined group
 * makes mapCustomerPromotion use its default of an empty record.
 */
function mapPromotions(payload: unknown, group?: JsonRecord) {
  return asArray(payload)
    .map((offer) => mapCustomerPromotion(offer, group))
    .filter(({ id, title }) => id !== '' && title !== '');
}

/**
 * The store comes from the caller and not from the payload. A product stays available unless the
 * server says false, but needs a variant only if the server says true.
 */
export function mapCustomerProduct(payload: unknown, storeId: string) {
  const product = asRecord(payload);
  // Names may come flat on the product or nested in its category; the flat ones win.
  const category = asRecord(product.category);
  const currency = asString(product.currency, DEFAULT_CURRENCY);
  // An amount in minor units is preferred, and product.price in major units is read only if that
  // gives nothing. Variants without a price of their own use this result.
  const price =
    readMinor(product.priceCents ?? product.finalPriceCents, currency) ?? readMajor(product.price, currency);
  // Shown only with hasDiscount set to true and an amount strictly above the current price: 1200
  // before and 900 now is kept, 900 and 900 is not.
  const priceBefore = readMinor(product.originalPriceCents, currency);
  return {
    id: asString(product.id),
    storeId,
    name: asString(product.name, 'Product'),
    description: optionalString(product.description),
    price,
    /** The price before the discount. Undefined without a discount. */
    priceBefore:
      product.hasDiscount === true && price && priceBefore && priceBefore.minor > price.minor ? priceBefore : undefined,
    discountLabel: optionalString(product.discountLabel),
    imageUrl: optionalString(product.imageUrl),
    imageUrls: Array.isArray(product.imageUrls) ? asStrings(product.imageUrls) : undefined,
    isAvailable: product.isAvailable !== false,
    categoryId: optionalString(product.categoryId ?? product.categoryCode),
    categoryLabel: optionalString(product.categoryName ?? category.name),
    categoryNameAr: optionalString(product.categoryNameAr ?? category.nameAr),
    categoryNameEn: optionalString(product.categoryNameEn ?? category.nameEn),
    rating: numberAsSent(product.rating),
    variantRequired: product.variantRequired === true,
    variants: withId(product.variants).map(({ id, name, unitPriceMinor, unitPriceCents }) => ({
      id,
      name: asString(name, id),
      price: readMinor(unitPriceMinor ?? unitPriceCents, currency) ?? price,
    })),
    optionGroups: withId(product.optionGroups).map((group) => mapChoiceGroup(group, currency)),
    addOnGroups: withId(product.addOnGroups).map((group) => mapChoiceGroup(group, currency)),
  };
}

/**
 * Choices without an id are gone before the limits are worked out, so they do not raise the
 * default maximum. A choice without a priceDeltaMinor costs 0 extra.
 */
function mapChoiceGroup(group: JsonRecord & { id: string }, currency: string) {
  const choices = withId(group.choices).map(({ id, name, priceDeltaMinor }) => ({
    id,
    name: asString(name, id),
    extra: readMinor(priceDeltaMinor ?? 0, currency),
  }));
  // Cuts fractions and negative numbers: 1.8 becomes 1, and -2 becomes 0.
  const minSelections = Math.max(0, Math.trunc(asNumber(group.minSelections)));
  // Without a limit from the server, all choices may be picked: 4 choices give 4, and an empty
  // group gives 1. The result is later raised to minSelections if it is lower, so a minimum of 3
  // with a maximum of 2 ends as 3 and 3.
  const maxSelections = Math.trunc(asNumber(group.maxSelections, Math.max(1, choices.length)));
  return {
    id: group.id,
    name: asString(group.name, group.id),
    choices,
    minSelections,
    maxSelections: Math.max(minSelections, maxSelections),
  };
}

/** Entries with an id. A choice goes back to the server by its id, so one without it cannot be offered. */
function withId(payload: unknown): (JsonRecord & { id: string })[] {
  // Entries that are not records have to go first, since the next step spreads them. The id is
  // tested after coercion, so the check covers the very value that is passed on.
  return asArray(payload)
    .filter(isRecord)
    .map((entry) => ({ ...entry, id: asString(entry.id) }))
    .filter(({ id }) => id !== '');
}

// Numbers and texts are taken only if the server sent them as such: the text "5" is no price here.
function numberAsSent(value: unknown): number | undefined {
  return typeof value === 'number' ? value : undefined;
}

/**
 * Gives null where numberAsSent gives undefined, so an outOfRangeReason is always either a text or
 * null.
 */
function textAsSent(value: unknown): string | null {
  return typeof value === 'string' ? value : null;
}
