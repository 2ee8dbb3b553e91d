/*
 * Prices a basket at an address and builds the record that the checkout shows of it. `quoteOf`
 * adds up the parts of the basket, looks for an obstacle to the order and digests prices and
 * address into a fingerprint. `quoteRecord` puts that fingerprint and an expiry time into the
 * tokens it gives to the client. `requireCurrent` takes both out of such a token again and
 * compares them with the present time and a present quote. Nothing is stored here in between: the
 * token carries what the comparison needs.
 */
import { createHash } from 'node:crypto';
import { isInService, outOfRange } from '../catalogue/stores.routes.ts';
import { modesFor } from '../payments/gateway.ts';
import { type ShamCashMode, splitOf } from '../payments/payments.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import { refuse } from '../server/requests.ts';
import type { Viewer } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import type { Address } from './addresses.ts';
import { cartRecord } from './cart.routes.ts';
import type { Cart } from './carts.ts';
import { goodsOf, partsOf, type StorePart, storesOf } from './checkout.ts';
import { addressText } from './deliveryAddress.ts';
import { type BasketTrip, isPriced, routeRecord, tripTo, whyNoTrip } from './deliveryTrip.ts';
import type { Line } from './lines.ts';

/**
 * The present price of a basket at an address. Quote and confirmation both compute it, and compare the fingerprints.
 */
export type Quote = {
  parts: StorePart[];
  /** Null without an address, and where a store does not deliver or the delivery has no price. */
  trip: BasketTrip | null;
  address: Address | undefined;
  /** Message that says why the basket cannot be ordered. Null when it can. */
  obstacle: string | null;
  goodsMinor: number;
  /** Discount on the goods, without the one on the delivery. */
  discountMinor: number;
  /** Delivery fee after its discount. */
  deliveryFeeMinor: number;
  /**
   * Already taken off `deliveryFeeMinor`, so the two together give the fee before the discount.
   */
  deliveryDiscountMinor: number;
  taxMinor: number;
  /** Whether the operators have set their checkout prices. */
  isOpen: boolean;
  /**
   * A number even when `trip` is null. `quoteRecord` then shows null in its place.
   */
  totalMinor: number;
  fingerprint: string;
};

export function quoteOf(world: World, cart: Cart, address: Address | undefined, viewer: Viewer): Quote {
  const stores = storesOf(cart, world);
  // One store out of range leaves the whole basket without a trip, and so without a fee and a
  // total in the record.
  const isInRange = stores.every((store) => outOfRange(store, world, address, viewer) === null);
  const trip = isInRange ? tripTo(world, stores, address, goodsOf(cart.lines)) : null;
  const parts = partsOf(cart, world, trip);
  const sum = (amount: (part: StorePart) => number) => parts.reduce((total, part) => total + amount(part), 0);
  const goodsMinor = sum((part) => part.goodsMinor);
  const deliveryDiscountMinor = sum((part) => part.deliveryDiscountMinor);
  // The discount of a part includes the one on its delivery, so that share moves from the goods to
  // the fee. With goods of 50000, a fee of 12000 and discounts of 7000, 2000 of them on the
  // delivery, this gives a discount of 5000, a fee of 10000 and, without tax, a total of 55000.
  const discountMinor = sum((part) => part.discountMinor) - deliveryDiscountMinor;
  const deliveryFeeMinor = sum((part) => part.deliveryFeeMinor) - deliveryDiscountMinor;
  const taxMinor = sum((part) => part.taxMinor);
  // Whatever changes the amount to pay has to go in here, or a confirmation would accept a token
  // for an old price. The values stand in arrays without names, so their order, and that of parts
  // and lines, counts for the fingerprint too.
  const prices = parts.map(({ lines, ...part }) => [
    part.store.id,
    part.deliveryFeeMinor,
    part.discountMinor,
    part.taxMinor,
    ...lines.map(({ id, quantity, unitMinor }) => [id, quantity, unitMinor]),
  ]);
  return {
    parts,
    trip,
    address,
    obstacle: obstacleTo(parts, world, address, viewer) ?? (trip ? null : whyNoTrip(world, stores, viewer)),
    goodsMinor,
    discountMinor,
    deliveryFeeMinor,
    deliveryDiscountMinor,
    taxMinor,
    isOpen: isPriced(world, stores),
    totalMinor: goodsMinor - discountMinor + deliveryFeeMinor + taxMinor,
    fingerprint: digest(JSON.stringify([prices, address && addressText(address)])),
  };
}

/** Why these goods cannot be ordered now. Null when they can. */
export function obstacleTo(
  parts: (Pick<StorePart, 'store'> & { lines: Line[] })[],
  world: World,
  address: Address | undefined,
  viewer: Viewer,
): string | null {
  const isArabic = viewer.language === 'ar';
  // Must come first: the checks below find nothing wrong in an empty list and would let the basket
  // through.
  if (parts.length === 0) return isArabic ? 'السلة فارغة.' : 'The basket is empty.';
  if (parts.some(({ store }) => !takesOrders(store, world))) return closed[viewer.language];
  const soldOut = parts
    .flatMap(({ store, lines }) => lines.filter((line) => !isSold(store.products, line.productId)))
    .map(({ name }) => name[viewer.language]);
  if (soldOut.length > 0)
    return isArabic ? `نفد من المتجر: ${soldOut.join('، ')}.` : `Sold out: ${soldOut.join(', ')}.`;
  // Only the first store with a reason is named, in the order of the parts.
  return parts.map(({ store }) => outOfRange(store, world, address, viewer)).find((reason) => reason !== null) ?? null;
}

const closed = words('المتجر مغلق الآن.', 'The store is closed now.');
const stopped = words('الدفع عبر شام كاش متوقف الآن.', 'Sham Cash takes no payments at the moment.');
const cashRemains = words('يمكنك الطلب والدفع نقدًا عند التسليم.', 'You can order and pay in cash on delivery.');

/** Says that the wallet takes no payments, and whether these stores take cash instead. */
export function walletStopped(parts: Pick<StorePart, 'store'>[], { language }: Viewer): string {
  // A single store that takes no cash is enough to drop the hint, because it speaks for the whole
  // basket.
  return parts.every(takesCashAtDoor) ? `${stopped[language]} ${cashRemains[language]}` : stopped[language];
}

/** Why a store of the basket takes no order. Null when it does. */
function whyNotFrom({ store }: StorePart, world: World, address: Address | undefined, viewer: Viewer): string | null {
  // Asks in the same order as `obstacleTo`, closed before out of range, so that a line and the
  // basket give the same reason for a store.
  return takesOrders(store, world) ? outOfRange(store, world, address, viewer) : closed[viewer.language];
}

/** A basket may have been filled before its store closed, or before an operator suspended it. */
function takesOrders(store: StorePart['store'], world: World): boolean {
  return store.isOpen && isInService(store, world);
}

/**
 * A product that is gone from the store's list counts as sold out, just like an inactive one.
 */
function isSold(products: StorePart['store']['products'], productId: string): boolean {
  return products.some(({ id, isActive }) => id === productId && isActive);
}

/**
 * None of these wishes touches the price. The address itself comes with the quote, so `addressId`
 * and `location` only matter here by being present.
 */
type Wanted = {
  /** Where the order is to go. */
  addressId?: string;
  location?: object;
  includeShamCash?: boolean;
  methodId?: string;
  shamCashMode?: ShamCashMode;
};

export function quoteRecord(quote: Quote, cart: Cart, wanted: Wanted, world: World, viewer: Viewer) {
  const { address, trip, obstacle, fingerprint, deliveryFeeMinor, taxMinor, totalMinor, isOpen } = quote;
  const { items, subtotal, itemCount } = cartRecord(cart, world, viewer);
  const isAvailable = obstacle === null;
  // The route and both kinds of token share this one end, ten minutes from now.
  const expiresAt = timeText(world.clock.now() + 10 * MINUTE);
  const takesCash = isAvailable && quote.parts.every(takesCashAtDoor);
  const wantsShamCash = wanted.includeShamCash || wanted.methodId === 'SHAM_CASH';
  const walletModes = modesFor(
    world,
    quote.parts.map(({ store }) => store.tenantId),
  );
  const takesWallet = isAvailable && walletModes.length > 0;
  const unavailable = trip ? 'CASH_ON_DELIVERY_NOT_AVAILABLE' : 'CHECKOUT_PRICING_INCOMPLETE';
  // Fields without `Minor` hold the same amount divided by 100: 5500000 becomes 55000. Without a
  // trip, fee and total are null and not 0, so that an unknown fee does not look like a free
  // delivery.
  return {
    success: true,
    checkoutAvailable: isAvailable,
    confirmAvailable: isAvailable,
    paymentEligible: isAvailable,
    reason: obstacle ?? (wanted.methodId === 'SHAM_CASH' && !takesWallet ? walletStopped(quote.parts, viewer) : ''),
    quoteFingerprint: fingerprint,
    cart: { id: cart.id, itemCount, subtotal, currency: 'SYP' },
    // Discounts apply to the whole basket, never to a single line.
    items: items.map(({ variantId, selections, selectionFingerprint, ...item }) => {
      const part = quote.parts.find(({ store }) => store.id === item.merchantId);
      return {
        ...item,
        netLineTotal: item.lineTotal,
        unavailableReason: part && whyNotFrom(part, world, address, viewer),
      };
    }),
    pricing: {
      subtotal,
      subtotalMinor: quote.goodsMinor,
      discount: quote.discountMinor / 100,
      discountMinor: quote.discountMinor,
      deliveryFee: trip ? deliveryFeeMinor / 100 : null,
      deliveryFeeMinor: trip ? deliveryFeeMinor : null,
      tax: isOpen ? taxMinor / 100 : null,
      taxMinor: isOpen ? taxMinor : null,
      total: trip ? totalMinor / 100 : null,
      totalMinor: trip ? totalMinor : null,
      currency: 'SYP',
      pricingComplete: trip !== null,
    },
    ...(address && {
      deliveryAddress: { id: address.id, fingerprint: digest(addressText(address)), displayAddress: address.street },
    }),
    ...(trip && {
      deliveryRouteQuote: routeRecord(trip, expiresAt),
      deliveryPricingBreakdown: {
        amountUnit: 'CURRENCY_MINOR',
        currency: 'SYP',
        grossDeliveryFeeMinor: deliveryFeeMinor + quote.deliveryDiscountMinor,
        deliveryDiscountMinor: quote.deliveryDiscountMinor,
        netDeliveryFeeMinor: deliveryFeeMinor,
      },
    }),
    // A price without an address is there to be read: no order can be placed at it.
    ...(isAvailable && (wanted.addressId || wanted.location) && { deliveryQuoteToken: `${expiresAt}|${fingerprint}` }),
    ...(wantsShamCash && { shamCash: shamCashOffer(quote, walletModes, wanted.shamCashMode, expiresAt) }),
    paymentMethods: {
      cod: { available: takesCash, reason: takesCash ? null : unavailable },
      methods: ['COD', ...(wantsShamCash ? ['SHAM_CASH'] : [])].map((methodId) => ({
        methodId,
        configured: true,
        available: methodId === 'COD' ? takesCash : takesWallet,
        clientSupported: true,
        supportedCurrencies: ['SYP'],
        supportedCountries: ['SY'],
        reason: isAvailable ? null : unavailable,
      })),
    },
    nextStep: isAvailable ? 'CONFIRM' : 'REVIEW',
  };
}

/**
 * A store that says nothing about cash takes it.
 */
export const takesCashAtDoor = ({ store }: Pick<StorePart, 'store'>): boolean => store.codEnabled ?? true;

function shamCashOffer(
  quote: Quote,
  allowedModes: ShamCashMode[],
  wanted: ShamCashMode | undefined,
  quoteExpiresAt: string,
) {
  // A wish for a mode that is not allowed is no error: the first allowed mode takes its place.
  // With no allowed mode at all this is undefined, and the wallet is not offered.
  const mode = allowedModes.find((allowed) => allowed === wanted) ?? allowedModes[0];
  const about = { sandbox: true, livePaymentAvailable: mode !== undefined, allowedModes };
  if (quote.obstacle !== null || !mode) {
    const amounts = { currency: null, electronicMinor: null, cashMinor: null, totalMinor: null };
    const tokens = { quoteToken: null, requestBinding: null, quoteExpiresAt: null };
    return {
      ...about,
      available: false,
      selectedMode: null,
      ...amounts,
      ...tokens,
      reason: quote.obstacle ?? 'GATEWAY_BLOCKED',
    };
  }
  // The mode stands in front, so the last two pieces are the expiry time and the fingerprint, as
  // in the delivery token. `requireCurrent` relies on this and can read both kinds.
  const quoteToken = `${mode}|${quoteExpiresAt}|${quote.fingerprint}`;
  return {
    ...about,
    available: true,
    selectedMode: mode,
    currency: 'SYP',
    ...splitOf(quote, mode),
    totalMinor: quote.totalMinor,
    quoteToken,
    requestBinding: digest(quoteToken),
    quoteExpiresAt,
    reason: null,
  };
}

/** Refuses a confirmation unless its token stands for the present price. */
export function requireCurrent(token: string | undefined, { obstacle, fingerprint }: Quote, now: number): void {
  if (!token) refuse(409, 'The delivery has not been priced.', 'DELIVERY_QUOTE_REQUIRED');
  // Counts from the end to skip a mode in front: `mode|time|print` and `time|print` both give time
  // and print. A token without a bar leaves `seen` undefined and is refused as invalid.
  const [expiresAt = '', seen] = token.split('|').slice(-2);
  const end = Date.parse(expiresAt);
  if (!seen || Number.isNaN(end)) refuse(409, 'This is no price of a delivery.', 'DELIVERY_QUOTE_INVALID');
  // A token is already too old at the very moment of its end.
  if (end <= now) refuse(409, 'The price of the delivery has expired.', 'DELIVERY_QUOTE_EXPIRED');
  // The obstacle needs its own check: a store may have closed while every price stayed the same,
  // and then the fingerprint still matches.
  if (obstacle !== null || seen !== fingerprint) {
    refuse(409, obstacle ?? 'The basket, its prices or the address have changed.', 'DELIVERY_QUOTE_CHANGED');
  }
}

/**
 * Keeps 24 characters of six bits each, 144 of the 256 bits. Both sides of a comparison must be
 * cut alike, so a new length makes the tokens already given out fail as changed.
 */
export function digest(text: string): string {
  return createHash('sha256').update(text).digest('base64url').slice(0, 24);
}
