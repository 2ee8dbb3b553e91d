import { readOrderLineChoices } from '@/business/orders/customerOrders';
import { readPart } from '@/core/answers';
import { isForPeople } from '@/core/apiError';
import {
  asArray,
  asNumber,
  asQuantity,
  asRecord,
  asString,
  firstPresent,
  isWholeNumber,
  type JsonRecord,
  optionalNumber,
  optionalString,
  stringOrNull,
} from '@/core/coercion';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { readMajor, readMinor, times } from '@/core/money';
import { serverNow } from '@/core/serverClock';
import { inOwnDirection } from '@/ui/locale/locale';
import { deliveryPricingBreakdown, deliveryRouteSummary } from './deliveryPricing';
import { customerPaymentMethodCapability, normalizeCustomerPaymentMethodCapabilities } from './paymentMethods';
import { incompletePricingTexts } from './quote.copy';
import { originalShamCashQuoteSchema } from './shamCash';

/**
 * The server's prices for the basket and its delivery to one address. An order is always confirmed at these prices,
 * never at sums made in the app.
 */
export type CheckoutQuote = ReturnType<typeof normalizeCheckoutQuote>;
export type CheckoutQuoteLine = ReturnType<typeof normalizeQuoteItem>;
type QuotePricing = CheckoutQuote['pricing'];

export function normalizeCheckoutQuote(payload: unknown) {
  const top = asRecord(payload);
  const cart = asRecord(top.cart);
  const pricing = asRecord(top.pricing);
  const currency = asString(pricing.currency ?? cart.currency ?? top.currency, DEFAULT_CURRENCY);
  const items = asArray(top.items).map((line, index) => normalizeQuoteItem(line, index, currency));
  const confirmAvailable = top.confirmAvailable === true;

  return {
    success: top.success !== false,
    shamCash: readPart('shamCash', originalShamCashQuoteSchema, top.shamCash),
    /** Binds a confirmation to the delivery price that the customer has seen. */
    deliveryQuoteToken: stringOrNull(top.deliveryQuoteToken),
    deliveryRouteQuote: deliveryRouteSummary(top.deliveryRouteQuote),
    deliveryPricingBreakdown: deliveryPricingBreakdown(top.deliveryPricingBreakdown),
    checkoutAvailable: top.checkoutAvailable === true,
    confirmAvailable,
    paymentEligible: top.paymentEligible === true,
    paymentEligibilityReason: stringOrNull(top.paymentEligibilityReason),
    reason: namedReason(forPeople(top.reason) ?? '', items),
    quoteFingerprint: stringOrNull(top.quoteFingerprint),
    cart: {
      id: stringOrNull(cart.id),
      itemCount: asNumber(
        cart.itemCount,
        items.reduce((sum, { quantity }) => sum + quantity, 0),
      ),
    },
    pricing: normalizePricing(pricing, currency),
    items,
    deliveryAddress: normalizeDeliveryAddress(asRecord(top.deliveryAddress)),
    paymentMethods: normalizePaymentMethods(asRecord(top.paymentMethods), confirmAvailable),
    nextStep: asString(top.nextStep),
  };
}

/** A reason that the server gives in words. It may also give a code, for which the app has sentences of its own. */
function forPeople(reason: unknown): string | undefined {
  const text = asString(reason);
  return text && isForPeople(text) ? text : undefined;
}

/** Why the basket cannot be ordered, with the names of the stores that the reason is about. */
function namedReason(reason: string, items: CheckoutQuoteLine[]): string {
  const stopped = items.filter(({ unavailableReason }) => unavailableReason);
  // Stores may be unavailable for different reasons, so only those with this very reason are named.
  const same = stopped.filter(({ unavailableReason }) => unavailableReason === reason);
  const names = new Set((same.length > 0 ? same : stopped).map(({ merchantName }) => merchantName).filter(Boolean));
  return reason && names.size > 0 ? `${[...names].map(inOwnDirection).join(' · ')}: ${reason}` : reason;
}

function normalizePricing(pricing: JsonRecord, currency: string) {
  const amount = (name: string) => readMinor(pricing[`${name}Minor`], currency) ?? readMajor(pricing[name], currency);
  return {
    subtotal: amount('subtotal'),
    discount: amount('discount'),
    deliveryFee: amount('deliveryFee'),
    deliveryFeeReason: forPeople(pricing.deliveryFeeReason),
    tax: amount('tax'),
    taxReason: forPeople(pricing.taxReason),
    total: amount('total'),
    currency,
    pricingComplete: pricing.pricingComplete === true,
    pricingReason: forPeople(pricing.pricingReason),
    notes: asArray(pricing.notes).flatMap((note) => optionalString(note) ?? []),
  };
}

function normalizeDeliveryAddress(address: JsonRecord) {
  if (Object.keys(address).length === 0) return null;
  return {
    id: stringOrNull(address.id),
    fingerprint: asString(address.fingerprint),
    displayAddress: asString(address.displayAddress),
  };
}

function normalizePaymentMethods(methods: JsonRecord, confirmAvailable: boolean) {
  const cod = asRecord(methods.cod);
  return {
    cod: {
      available: typeof cod.available === 'boolean' ? cod.available : confirmAvailable,
      reason: stringOrNull(cod.reason),
    },
    // Switched off in this market, whatever the server may say.
    online: { available: false, reason: 'DEVID_ONLINE_PAYMENTS_DISABLED' },
    methods: normalizeCustomerPaymentMethodCapabilities(methods.methods),
  };
}

function normalizeQuoteItem(payload: unknown, index: number, currencyOfQuote: string) {
  const line = asRecord(payload);
  const productId = asString(firstPresent(line, 'productId', 'product_id'), `quote_item_${index}`);
  const quantity = asQuantity(firstPresent(line, 'quantity', 'qty'));
  const currency = asString(line.currency, currencyOfQuote);
  const unitPrice = readMajor(firstPresent(line, 'unitPrice', 'unit_price'), currency);
  const partOfQuantity = (value: unknown) => {
    const part = optionalNumber(value);
    return isWholeNumber(part) && part <= quantity ? part : undefined;
  };

  return {
    productId,
    cartItemId: asString(firstPresent(line, 'cartItemId', 'cart_item_id', 'id'), productId),
    merchantId: asString(firstPresent(line, 'merchantId', 'merchant_id', 'storeId', 'store_id')),
    merchantName: asString(firstPresent(line, 'merchantName', 'storeName')),
    productName: asString(firstPresent(line, 'productName', 'name', 'title'), `Item ${index + 1}`),
    productImageUrl: stringOrNull(firstPresent(line, 'productImageUrl', 'imageUrl')),
    ...readOrderLineChoices(line),
    quantity,
    lineTotal: readMajor(firstPresent(line, 'lineTotal', 'line_total'), currency) ?? times(unitPrice, quantity),
    /** What the line costs after its offers. */
    netLineTotal: readMajor(line.netLineTotal, currency),
    freeQuantity: partOfQuantity(line.freeQuantity),
    paidQuantity: partOfQuantity(line.paidQuantity),
    available: line.available !== false,
    unavailableReason: stringOrNull(line.unavailableReason),
    currency,
  };
}

/**
 * Whether an order may be placed at the prices of this quote. It holds until it expires, also while it is being read
 * again and when that fails.
 */
export function hasCurrentCustomerCheckoutQuote(
  quote: CheckoutQuote | undefined,
  now = serverNow(),
): quote is CheckoutQuote {
  if (!quote) return false;
  const { deliveryRouteQuote: route, deliveryQuoteToken, pricing } = quote;
  const isDeliveryPriced = !route || (Boolean(deliveryQuoteToken) && isAhead(route.expiresAt, now));
  return (
    isDeliveryPriced &&
    quote.success &&
    quote.checkoutAvailable &&
    pricing.pricingComplete &&
    pricing.total !== undefined
  );
}

/** Whether the order can be paid by wallet now, for exactly the total of the quote. */
export function originalShamCashReady(quote: CheckoutQuote | undefined, now = serverNow()): boolean {
  const offer = quote?.shamCash;
  const method = customerPaymentMethodCapability(quote?.paymentMethods.methods ?? [], 'SHAM_CASH');
  return (
    offer?.available === true &&
    method?.available === true &&
    method.configured &&
    isAhead(offer.quoteExpiresAt, now) &&
    offer.currency !== null &&
    offer.currency === quote?.pricing.currency &&
    readMinor(offer.totalMinor, offer.currency)?.minor === quote.pricing.total?.minor
  );
}

function isAhead(time: string | null, now: number): boolean {
  return Date.parse(time ?? '') > now;
}

/** Time at which the first of the quote's prices expires, by the server's clock. */
export function checkoutQuoteDeadline(quote: CheckoutQuote): number | undefined {
  const times = [quote.deliveryRouteQuote?.expiresAt, quote.shamCash?.quoteExpiresAt]
    .map((time) => Date.parse(time ?? ''))
    .filter((time) => !Number.isNaN(time));
  return times.length > 0 ? Math.min(...times) : undefined;
}

/** Message that says why there is no total yet. Null when the price is complete. */
export function incompleteCustomerPricingMessage(
  pricing: Pick<QuotePricing, 'pricingComplete' | 'deliveryFee' | 'tax'> | undefined,
  language: Language,
): string | null {
  if (!pricing || pricing.pricingComplete) return null;
  const hasFee = pricing.deliveryFee !== undefined;
  const hasTax = pricing.tax !== undefined;
  if (hasFee && hasTax) return incompletePricingTexts.total[language];
  if (hasFee) return incompletePricingTexts.tax[language];
  return incompletePricingTexts[hasTax ? 'deliveryFee' : 'both'][language];
}
