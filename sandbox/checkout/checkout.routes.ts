import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { distanceKm, quarters } from '../accounts/places.ts';
import { outOfRange } from '../catalogue/stores.routes.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, viewerOf } from '../server/viewer.ts';
import { addressOf } from './addresses.routes.ts';
import type { Address } from './addresses.ts';
import { pointOf } from './addresses.ts';
import { cartOf, cartRecord } from './cart.routes.ts';
import { type Cart, touch } from './carts.ts';
import { type Part, partsOf, placeOrders } from './checkout.ts';

const quoteBody = z.looseObject({ addressId: z.string().optional() });
const confirmation = z.looseObject({
  methodId: z.literal('COD'),
  idempotencyKey: z.string().min(8),
  deliveryQuoteToken: z.string().optional(),
  customerNote: z.string().optional(),
});

/** Cash on delivery only: an order placed here arrives at the desk of its store. */
export const customerCheckout = new Hono<SandboxEnv>()
  .post('/api/customer/checkout/quote', async (c) => {
    const customer = customerOf(c);
    await readBody(c, quoteBody);
    const { world } = c.var;
    const cart = cartOf(world, customer.id);
    return c.json(quoteRecord(c, cart, partsOf(cart, world), addressOf(world, customer.id)));
  })
  .post('/api/customer/checkout/confirm', async (c) => {
    const customer = customerOf(c);
    const body = await readBody(c, confirmation);
    const { world } = c.var;
    const cart = cartOf(world, customer.id);
    const address = addressOf(world, customer.id);
    const reason = obstacle(c, partsOf(cart, world), address);
    if (!address || reason) return refuse(422, reason ?? '', 'CHECKOUT_UNAVAILABLE');
    if (!isCurrent(body.deliveryQuoteToken, cart, address)) {
      refuse(409, 'The delivery has to be priced again.', 'DELIVERY_QUOTE_CHANGED');
    }
    const orders = placeOrders(world, customer, cart, address, body.customerNote ?? address.deliveryInstructions);
    cart.lines = [];
    touch(cart);
    const orderIds = orders.map(({ id }) => id);
    const groupId = orders[0]?.groupId;
    return c.json({
      ...{ success: true, orderConfirmed: true, orderCreated: true, cartCleared: true, paymentRequired: false },
      orderId: orderIds[0],
      ...(groupId && { orderGroup: { id: groupId, orderIds } }),
    });
  });

/** Why this basket cannot be ordered now. */
function obstacle(c: Context<SandboxEnv>, parts: Part[], address: Address | undefined): string | null {
  const viewer = viewerOf(c);
  const isArabic = viewer.language === 'ar';
  if (parts.length === 0) return isArabic ? 'السلة فارغة.' : 'The basket is empty.';
  if (parts.some(({ store }) => !store.isOpen)) return isArabic ? 'المتجر مغلق الآن.' : 'The store is closed now.';
  return parts.map(({ store }) => outOfRange(store, address, viewer)).find((reason) => reason !== null) ?? null;
}

function quoteRecord(c: Context<SandboxEnv>, cart: Cart, parts: Part[], address: Address | undefined) {
  const { items, subtotal, itemCount } = cartRecord(cart, c.var.world, viewerOf(c));
  const reason = obstacle(c, parts, address);
  const sum = (amount: (part: Part) => number) => parts.reduce((total, part) => total + amount(part), 0);
  const discountMinor = sum((part) => part.discountMinor);
  const deliveryFeeMinor = address ? sum((part) => part.deliveryFeeMinor) : null;
  const totalMinor = deliveryFeeMinor === null ? null : Math.round(subtotal * 100) - discountMinor + deliveryFeeMinor;
  const isAvailable = reason === null;
  const point = pointOf(address);
  const expiresAt = timeText(Date.now() + 10 * MINUTE);
  return {
    success: true,
    checkoutAvailable: isAvailable,
    confirmAvailable: isAvailable,
    paymentEligible: isAvailable,
    reason: reason ?? '',
    quoteFingerprint: `${cart.updatedAt} ${address?.updatedAt}`,
    cart: { id: cart.id, itemCount, subtotal, currency: 'SYP' },
    items,
    pricing: {
      subtotal,
      subtotalMinor: Math.round(subtotal * 100),
      discount: discountMinor / 100,
      discountMinor,
      deliveryFee: deliveryFeeMinor === null ? null : deliveryFeeMinor / 100,
      deliveryFeeMinor,
      tax: 0,
      taxMinor: 0,
      total: totalMinor === null ? null : totalMinor / 100,
      totalMinor,
      currency: 'SYP',
      pricingComplete: totalMinor !== null,
    },
    ...(address && {
      deliveryAddress: { id: address.id, fingerprint: address.updatedAt, displayAddress: address.street },
      deliveryQuoteToken: tokenOf(cart, address, expiresAt),
      deliveryRouteQuote: {
        amountUnit: 'CURRENCY_MINOR',
        routeStatus: 'ROAD_ROUTE',
        distanceMeters: point
          ? Math.round(sum(({ store }) => distanceKm(quarters[store.quarter], point)) * 1000)
          : null,
        totalMinor: deliveryFeeMinor,
        expiresAt,
        tasks: [],
      },
    }),
    paymentMethods: {
      cod: { available: isAvailable, reason },
      methods: [
        {
          methodId: 'COD',
          configured: true,
          available: isAvailable,
          clientSupported: true,
          supportedCurrencies: ['SYP'],
          supportedCountries: ['SY'],
        },
      ],
    },
    nextStep: isAvailable ? 'CONFIRM' : 'REVIEW',
  };
}

/** Stands for one basket going to one address, at the price of the quote, until the quote expires. */
function tokenOf(cart: Cart, address: Address, expiresAt: string): string {
  return [cart.updatedAt, address.id, address.updatedAt, expiresAt].join('|');
}

function isCurrent(token: string | undefined, cart: Cart, address: Address): boolean {
  const expiresAt = token?.split('|').at(-1) ?? '';
  return token === tokenOf(cart, address, expiresAt) && Date.parse(expiresAt) > Date.now();
}
