import { type OrderLineChoices, readOrderLineChoices } from '@/business/orders/customerOrders';
import {
  asArray,
  asNumber,
  asQuantity,
  asRecord,
  asString,
  firstPresent,
  isRecord,
  type JsonRecord,
  optionalString,
} from '@/core/coercion';
import { DEFAULT_CURRENCY } from '@/core/market';
import { type Money, money, readAmount, readMajor, readPriceMinor, sumOf, times } from '@/core/money';
import { requestedSelections } from './revision/revisionDraft';

export type CustomerCartItem = ReturnType<typeof normalizeCustomerCartItem>;

export type SupportedCustomerCart = {
  supported: true;
  id: string | null;
  /** The version of the basket. Every change sends back the one that the customer has seen. */
  updatedAt: string | null;
  currency: string;
  items: CustomerCartItem[];
  /** Absent while the price of a line is not known. */
  subtotal: Money | undefined;
  itemCount: number;
  checkoutAvailable: boolean;
  checkoutUnavailableReason: string;
};

type UnsupportedCustomerCart = { supported: false; updatedAt: null; items: never[]; message: string };

/** The basket as the server holds it. */
export type CustomerBackendCart = SupportedCustomerCart | UnsupportedCustomerCart;

export const unsupportedCustomerCart: UnsupportedCustomerCart = {
  supported: false,
  updatedAt: null,
  items: [],
  message: 'Customer cart API is not available on the platform.',
};

/** Some answers are the basket, some hold it as `cart`, and some are no more than its lines. */
export function normalizeCustomerBackendCart(payload: unknown): SupportedCustomerCart {
  const top = asRecord(payload);
  const nested = asRecord(top.cart);
  const rawItems = [payload, top.items].find((list) => Array.isArray(list) && list.length > 0) ?? nested.items;
  const currency = asString(nested.currency ?? top.currency, DEFAULT_CURRENCY);
  const lines = asArray(rawItems).map((line, index) => normalizeCustomerCartItem(line, index, currency));
  const offered = lines.filter(({ productId, storeId }) => productId && storeId);
  const isPreview = 'merchandisePricing' in top;
  const items = isPreview ? withPreviewPrices(offered, asArray(rawItems), top.merchandisePricing) : offered;
  const stated = firstPresent(top, 'subtotal', 'subtotalAmount') ?? firstPresent(nested, 'subtotal', 'subtotalAmount');
  const ofLines = items.length > 0 ? sumOf(items.map(({ lineTotal }) => lineTotal)) : money(0n, currency);

  return {
    supported: true,
    id: optionalString(nested.id ?? top.id) ?? null,
    updatedAt:
      optionalString(firstPresent(nested, 'updatedAt', 'updated_at') ?? firstPresent(top, 'updatedAt', 'updated_at')) ??
      null,
    currency,
    items,
    subtotal: (isPreview ? undefined : readMajor(stated, currency)) ?? ofLines,
    itemCount: asNumber(
      top.itemCount ?? nested.itemCount,
      // What is sold by weight counts as whole pieces.
      items.reduce((sum, { qty }) => sum + Math.ceil(qty), 0),
    ),
    checkoutAvailable: top.checkoutAvailable === true || nested.checkoutAvailable === true,
    checkoutUnavailableReason: asString(top.checkoutUnavailableReason ?? nested.checkoutUnavailableReason),
  };
}

function normalizeCustomerCartItem(payload: unknown, index: number, currencyOfBasket: string) {
  const line = asRecord(payload);
  const productId = asString(firstPresent(line, 'productId', 'product_id'), `cart_item_${index}`);
  const storeId = asString(firstPresent(line, 'storeId', 'store_id', 'merchantId', 'merchant_id'));
  const id = asString(firstPresent(line, 'cartItemId', 'cart_item_id', 'id'), productId);
  const name = asString(firstPresent(line, 'name', 'productName', 'title'), `Item ${index + 1}`);
  const currency = asString(line.currency, currencyOfBasket);
  const price = readAmount(line, ['price', 'unitPrice', 'unit_price'], ['unitPriceCents', 'priceCents'], currency);
  const qty = asQuantity(firstPresent(line, 'qty', 'quantity'));
  const choices = readOrderLineChoices(line);

  return {
    id,
    cartItemId: id,
    productId,
    storeId,
    merchantId: asString(firstPresent(line, 'merchantId', 'merchant_id') ?? storeId),
    merchantName: asString(firstPresent(line, 'merchantName', 'storeName')),
    name,
    productName: asString(line.productName ?? name),
    /** Absent in a basket whose prices are a preview, as long as this line has none. */
    price,
    qty,
    quantity: qty,
    lineTotal: readMajor(firstPresent(line, 'lineTotal', 'line_total'), currency) ?? times(price, qty),
    imageUrl: optionalString(firstPresent(line, 'imageUrl', 'productImageUrl')),
    productImageUrl: optionalString(firstPresent(line, 'productImageUrl', 'imageUrl')),
    available: line.available !== false,
    currency,
    /** The version of the line. A change of the line sends it back together with that of the basket. */
    updatedAt: asString(firstPresent(line, 'updatedAt', 'updated_at')),
    variantId: optionalString(firstPresent(line, 'variantId', 'variant_id')) ?? null,
    /** The chosen options and extras, in the form in which a request to add the same thing sends them. */
    selections: selectionsIn(line, choices),
    ...choices,
    selectionFingerprint: asString(firstPresent(line, 'selectionFingerprint', 'selection_fingerprint'), 'base'),
  };
}

/** Some baskets name the choices only in the way that orders do. */
function selectionsIn({ selections }: JsonRecord, { selectedOptions }: OrderLineChoices): JsonRecord | null {
  if (isRecord(selections)) return selections;
  return selectedOptions.length > 0 ? requestedSelections(selectedOptions) : null;
}

/**
 * The lines of a basket with preview prices. Prices on the lines themselves may be out of date, so a line without a
 * valid preview has no price.
 */
function withPreviewPrices(items: CustomerCartItem[], rawItems: unknown[], pricing: unknown): CustomerCartItem[] {
  const previews = new Map(
    rawItems.map(asRecord).map((line) => [asString(firstPresent(line, 'cartItemId', 'id')), line.customerPreview]),
  );
  const isPriced = asRecord(pricing).status === 'PREVIEW';
  return items.map((item) => {
    const preview = asRecord(previews.get(item.cartItemId));
    const applies =
      isPriced &&
      preview.basis === 'PRODUCTS_BEFORE_ORDER_DISCOUNTS' &&
      preview.currency === item.currency &&
      preview.quantity === item.qty;
    const price = applies ? readPriceMinor(preview.unitPriceMinor, item.currency) : undefined;
    const lineTotal = applies ? readPriceMinor(preview.lineTotalMinor, item.currency) : undefined;
    const isWhole = price !== undefined && lineTotal !== undefined;
    return { ...item, price: isWhole ? price : undefined, lineTotal: isWhole ? lineTotal : undefined };
  });
}

const SELECTION_FIELDS = ['variantId', 'selections', 'options', 'optionIds', 'addOns', 'addons', 'addOnIds'] as const;

/**
 * The chosen variant, options and extras. Screens name these fields differently, and the server accepts all of the
 * names.
 */
type SelectionFields = Partial<Record<(typeof SELECTION_FIELDS)[number], unknown>>;

export type CustomerCartAddInput = SelectionFields & {
  productId: string;
  quantity?: number | null;
  /** The version of the basket that the customer has seen, where the caller knows it better than the cache. */
  expectedCartUpdatedAt?: string | null;
};

export function customerCartAddBody(input: CustomerCartAddInput, cartRevision: string | null) {
  const { productId, quantity, expectedCartUpdatedAt = cartRevision } = input;
  return { productId, quantity: quantity ?? 1, expectedCartUpdatedAt, ...selectionFields(input) };
}

function selectionFields(input: SelectionFields): SelectionFields {
  const given = SELECTION_FIELDS.filter((field) => input[field] !== undefined);
  return Object.fromEntries(given.map((field) => [field, input[field]]));
}

type Revision = string | null | undefined;

export function customerCartUpdateBody(quantity: number, lineRevision: Revision, cartRevision: Revision) {
  return { quantity, ...lineRevisions(lineRevision, cartRevision) };
}

export function customerCartItemDeletePath(itemId: string, lineRevision: Revision, cartRevision: Revision) {
  return {
    path: '/api/customer/cart/items/{itemId}',
    values: { itemId },
    query: lineRevisions(lineRevision, cartRevision),
  } as const;
}

export function customerCartClearPath(cartRevision: Revision) {
  return {
    path: '/api/customer/cart',
    query: { expectedUpdatedAt: requireRevision(cartRevision, 'expectedUpdatedAt') },
  } as const;
}

function lineRevisions(lineRevision: Revision, cartRevision: Revision) {
  return {
    expectedUpdatedAt: requireRevision(lineRevision, 'expectedUpdatedAt'),
    expectedCartUpdatedAt: requireRevision(cartRevision, 'expectedCartUpdatedAt'),
  };
}

function requireRevision(revision: Revision, name: string): string {
  if (!revision?.trim()) throw new Error(`${name} is required before changing the cart.`);
  return revision;
}

/** The part of a payment intent's cache key that ties it to one price of the basket. */
export function customerPaymentIntentFingerprintSegment(quoteFingerprint: unknown): string {
  return typeof quoteFingerprint === 'string' && quoteFingerprint.trim() ? quoteFingerprint : 'quote-unavailable';
}

/** The stores of the lines, in their order. `name` is empty where the basket does not name the store. */
export function storesIn(lines: CustomerCartItem[]): { id: string; name: string }[] {
  const names = new Map(lines.map(({ storeId, merchantName }) => [storeId, merchantName]));
  return [...names].map(([id, name]) => ({ id, name }));
}
