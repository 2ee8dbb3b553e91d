import { localizedOrderAddress } from '@/business/orders/addressNames';
import { reasonForPeople } from '@/core/apiError';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { serverNow } from '@/core/serverClock';
import { randomUuid } from '@/platform/randomId';
import { isRefusal } from '@/ui/commands/commandFailure';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';
import { type CustomerSavedLocation, customerCheckoutDeliveryAddressPayload } from '../addresses';
import type { CheckoutAttempt } from '../attempt/attempt';
import type { CustomerBackendCart } from '../cart';
import type { CheckoutConfirmRequest } from '../confirmation';
import { type OnlineMethod, onlineMethods } from '../onlinePayment';
import { customerCheckoutAmountLabel, customerCheckoutLabel } from '../orderLabels';
import { localizeCustomerPaymentCapabilityReason } from '../paymentMethods';
import {
  type CheckoutQuote,
  hasCurrentCustomerCheckoutQuote,
  incompleteCustomerPricingMessage,
  originalShamCashReady,
} from '../quote';
import { reviewCopy } from './review.copy';

export type CheckoutMethod = 'COD' | 'SHAM_CASH' | OnlineMethod;

export function checkoutMethodOf(parameter: string | undefined): CheckoutMethod {
  if (parameter === 'SHAM_CASH') return parameter;
  return onlineMethods.find((method) => method === parameter) ?? 'COD';
}

/** What the customer is about to order. A part is undefined until it has been read. */
export type Reviewed = {
  method: CheckoutMethod;
  cart: CustomerBackendCart | undefined;
  quote: CheckoutQuote | undefined;
  location: CustomerSavedLocation | undefined;
};

/** What the customer agrees to by placing the order. Null while a part of it is missing. */
export type OrderTerms = NonNullable<ReturnType<typeof readTerms>>;

export function readTerms({ method, cart, quote, location }: Reviewed) {
  const deliveryAddress = customerCheckoutDeliveryAddressPayload(location);
  const { quoteFingerprint, deliveryAddress: quotedAddress } = quote ?? {};
  if (!cart?.supported || !cart.id || !cart.updatedAt || !quote || !quoteFingerprint) return null;
  if (!quotedAddress?.fingerprint || !deliveryAddress || !canBePaid(method, quote)) return null;
  return {
    method,
    cartId: cart.id,
    cartUpdatedAt: cart.updatedAt,
    quoteFingerprint,
    deliveryAddressFingerprint: quotedAddress.fingerprint,
    deliveryAddress,
    deliveryAddressId: location?.savedAddressId ?? undefined,
    deliveryQuoteToken: quote.deliveryQuoteToken ?? undefined,
    shamCash: quote.shamCash,
  };
}

export type Agreed = Pick<OrderTerms, 'method' | 'cartUpdatedAt'>;
/** Basket and quote as they were just read again. Undefined where the read has failed. */
export type LatestReads = Pick<Reviewed, 'cart' | 'quote'> & {
  /** Why the server gives no price any more. */
  refusal?: Error | null;
};

/** Message that says why the terms that the customer agreed to no longer hold. */
export function whatHasChanged(
  { method, cartUpdatedAt }: Agreed,
  { cart, quote, refusal = null }: LatestReads,
  language: Language,
): string {
  const copy = reviewCopy[language];
  if (cart?.supported && cart.items.length === 0) return copy.basketGone;
  const obstacle = obstacleIn({ data: quote, error: refusal }, method, language);
  if (obstacle) return obstacle.reason ?? customerCheckoutLabel(language, 'quoteUnavailable');
  return cart?.supported && cart.updatedAt !== cartUpdatedAt ? copy.basketChanged : newPrice(method, quote, language);
}

/** Says that the price has changed, and what the order costs now. */
export function newPrice(method: CheckoutMethod, quote: CheckoutQuote | undefined, language: Language): string {
  const { quoteChanged, totalNow } = reviewCopy[language];
  return quote ? `${quoteChanged}\n${totalNow}: ${orderTotal(method, quote, language)}` : quoteChanged;
}

/** The total to pay. For the wallet it has all its decimals, because exactly this amount has to be transferred. */
export function orderTotal(method: CheckoutMethod, { pricing, shamCash }: CheckoutQuote, language: Language): string {
  if (method === 'SHAM_CASH' && shamCash?.available) {
    return formatExactMoney(readMinor(shamCash.totalMinor, pricing.currency), language);
  }
  return customerCheckoutAmountLabel(pricing.total, language);
}

/** Whether the order can be paid with this method now. Online payments are switched off in this market. */
function canBePaid(method: CheckoutMethod, quote: CheckoutQuote, now = serverNow()): boolean {
  if (method === 'COD') return quote.paymentMethods.cod.available;
  return method === 'SHAM_CASH' && originalShamCashReady(quote, now);
}

/** Whether the basket can be ordered at this price, and paid with this method. */
export function isOffered(method: CheckoutMethod, quote: CheckoutQuote | undefined, now = serverNow()): boolean {
  return hasCurrentCustomerCheckoutQuote(quote, now) && canBePaid(method, quote, now);
}

/** What keeps a basket from being ordered. */
export type Obstacle = {
  /** In words for the customer. The server may give none. */
  reason?: string;
  /** Whether the delivery to the address has no price. */
  isUndelivered?: boolean;
  /** Whether the basket itself can be ordered, with another way to pay. */
  isAboutPayment?: boolean;
};

/** Part of the codes for a dish that is there, but is not delivered to the address, such as OUT_OF_DELIVERY_RANGE. */
const OUT_OF_REACH = /DELIVER|RANGE|COVERAGE|ZONE|AREA|ADDRESS/;

/**
 * What the quote says against placing the order. Undefined if nothing does. Without a method it is about the basket alone,
 * for which there may be another way to pay.
 */
export function obstacleTo(
  method: CheckoutMethod | undefined,
  quote: CheckoutQuote,
  language: Language,
): Obstacle | undefined {
  const { reason, checkoutAvailable, pricing, paymentMethods, shamCash, items } = quote;
  // A server that only has a code for the reason may not price the delivery of such a basket either.
  const soldOut = items
    .filter(({ available, unavailableReason }) => {
      const isOutOfReach = !pricing.deliveryFee && OUT_OF_REACH.test(unavailableReason ?? '');
      return !available && !isOutOfReach;
    })
    .map(({ productName }) => inOwnDirection(productName));
  if (!checkoutAvailable && !reason && soldOut.length > 0) {
    return { reason: `${reviewCopy[language].soldOut}: ${localeList([...new Set(soldOut)], language)}` };
  }
  const known = (!checkoutAvailable && reason) || incompleteCustomerPricingMessage(pricing, language);
  if (known) return { reason: known, isUndelivered: !pricing.deliveryFee };
  if (!method) return checkoutAvailable ? undefined : {};
  // The review itself says what is missing for an online payment. A price that has run out is read again at once.
  if (isOffered(method, quote, 0) || (method !== 'COD' && method !== 'SHAM_CASH')) return undefined;
  const code = method === 'COD' ? paymentMethods.cod.reason : shamCash?.reason;
  return {
    reason: localizeCustomerPaymentCapabilityReason(code, language, reason) || undefined,
    isAboutPayment: checkoutAvailable,
  };
}

type PriceRead = {
  data: CheckoutQuote | undefined;
  /** Why the price could not be read. Null where the customer can go on with the last one. */
  error: Error | null;
};

/**
 * What a read of the quote says against placing the order. The server may also refuse the read, as for a dish that has
 * just run out.
 */
export function obstacleIn(
  { data, error }: PriceRead,
  method: CheckoutMethod | undefined,
  language: Language,
): Obstacle | undefined {
  if (error) return { reason: reasonForPeople(error, language) };
  return data && obstacleTo(method, data, language);
}

/** The server's refusal to name a price, as for a dish that has run out. Null if only an answer was lost. */
export function refusalOf({ error }: { error: Error | null }): Error | null {
  return error && isRefusal(error) ? error : null;
}

/**
 * Key that is the same for two quotes of the same offer. It leaves out the quote tokens, which are new with every
 * quote; older tokens stay valid until they expire.
 */
export function termsKey(terms: OrderTerms | null): string {
  if (!terms) return '';
  const { method, cartId, cartUpdatedAt, quoteFingerprint, deliveryAddressFingerprint } = terms;
  return JSON.stringify([method, cartId, cartUpdatedAt, quoteFingerprint, deliveryAddressFingerprint]);
}

/** Line that names the address to which an earlier confirmation sends its order. */
export function destinationOf({ request }: CheckoutAttempt, language: Language): string {
  const { street, houseNumber, addressLine2, cityName } = request.deliveryAddress;
  const address = localizedOrderAddress(
    {
      deliveryAddress: street,
      deliveryHouseNumber: houseNumber,
      deliveryAddressLine2: addressLine2,
      deliveryCity: cityName,
    },
    language,
  );
  return `${reviewCopy[language].address}: ${inOwnDirection(address)}`;
}

/** The parts of the terms that `useOfferChangeAlert` compares. */
export function offerOf(terms: OrderTerms, { pricing, shamCash }: CheckoutQuote) {
  const { method, cartUpdatedAt, deliveryAddressFingerprint } = terms;
  return {
    basket: cartUpdatedAt,
    choice: `${method} ${deliveryAddressFingerprint}`,
    price: `${pricing.total?.minor} ${shamCash?.electronicMinor}`,
  };
}

/** A confirmation request with a new idempotency key. A retry must send the stored request instead of a new one. */
export function confirmRequest(terms: OrderTerms): CheckoutConfirmRequest {
  const { method, deliveryAddress, deliveryAddressId, deliveryQuoteToken, shamCash } = terms;
  const rest = {
    idempotencyKey: `customer-checkout:${method.toLowerCase()}:${randomUuid()}`,
    deliveryAddress,
    deliveryAddressId,
    deliveryQuoteToken,
  };
  if (method !== 'SHAM_CASH') return { methodId: 'COD', ...rest };
  return { methodId: method, shamCashQuoteToken: shamCash?.quoteToken ?? '', ...rest };
}

/**
 * Whether the outcome of a confirmation can be found by sending it again. A cash order without a delivery quote token
 * would order whatever the basket holds by now.
 */
export function mayBeSentAgain({ request, cartId, cartUpdatedAt }: CheckoutAttempt, cart: Reviewed['cart']): boolean {
  if (request.methodId !== 'COD' || request.deliveryQuoteToken) return true;
  if (!cart?.supported) return false;
  return cart.items.length === 0 || (cart.id === cartId && cart.updatedAt === cartUpdatedAt);
}
