/*
 * Prices the basket for an address and turns a confirmed quote into orders. A confirmation is
 * priced afresh, and its tokens have to match that new quote before any order is stored. Orders
 * paid in cash enter `world.orders` at once and empty the basket; orders paid by wallet wait in
 * `world.payments.unpaidOrders` beside an open collection. The outcome is kept in
 * `world.confirmations` under the customer and the idempotency key. `receiptOf` builds the answer
 * from it each time, so a repeated confirmation creates nothing new and shows how the payment
 * stands now.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { amountsOf, receiverOf, referenceOf } from '../payments/collectionRecord.ts';
import { isPayable } from '../payments/gateway.ts';
import { modes, openCollection, type ShamCashMode } from '../payments/payments.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { addressOf, findAddress } from './addresses.routes.ts';
import type { Address } from './addresses.ts';
import { cartOf } from './cart.routes.ts';
import { touch } from './carts.ts';
import { type Confirmation, createOrders } from './checkout.ts';
import { addressNamed, deliveryAddress, location } from './deliveryAddress.ts';
import { digest, quoteOf, quoteRecord, requireCurrent, takesCashAtDoor, walletStopped } from './quote.ts';

const quoteBody = z.strictObject({
  addressId: z.string().optional(),
  location: location.optional(),
  includeShamCash: z.boolean().optional(),
  methodId: z.string().optional(),
  shamCashMode: z.enum(modes).optional(),
  customerNote: z.string().optional(),
});
/**
 * The wallet token is present exactly when the method is the wallet, which lets `placeOrder`
 * choose the wallet path by the token. A key has 8 to 200 characters: one letter or digit, then 7
 * to 199 more.
 */
const confirmation = z
  .strictObject({
    methodId: z.enum(['COD', 'SHAM_CASH']),
    shamCashQuoteToken: z.string().min(1).optional(),
    idempotencyKey: z.string().regex(/^[A-Za-z0-9][A-Za-z0-9._:-]{7,199}$/),
    deliveryAddress,
    deliveryAddressId: z.string().min(1).optional(),
    deliveryQuoteToken: z.string().min(1).optional(),
    customerNote: z.string().optional(),
    /** Asks for the outcome of a wallet payment, and closes the request if the payment was never opened. */
    shamCashAction: z.literal('CLOSE_UNSTAGED').optional(),
  })
  .refine(({ methodId, shamCashQuoteToken }) => (methodId === 'SHAM_CASH') === (shamCashQuoteToken !== undefined));
type Request = z.infer<typeof confirmation>;

export const customerCheckout = new Hono<SandboxEnv>()
  .post('/api/customer/checkout/quote', async (c) => {
    const { id: customerId } = customerOf(c);
    const body = await readBody(c, quoteBody);
    const { world } = c.var;
    const viewer = viewerOf(c);
    const cart = cartOf(world, customerId);
    const quote = quoteOf(world, cart, addressToPrice(world, customerId, body), viewer);
    return c.json(quoteRecord(quote, cart, body, world, viewer));
  })

  .post('/api/customer/checkout/confirm', async (c) => {
    const customer = customerOf(c);
    // The action is split off so that a confirmation and a later question about it give the same
    // `text`. Otherwise the question would be refused as a reused key.
    const { shamCashAction, ...request } = await readConfirmation(c);
    const { confirmations } = c.var.world;
    // The customer's id is part of the key, so that two customers may send the same idempotency
    // key.
    const key = `${customer.id} ${request.idempotencyKey}`;
    const text = JSON.stringify(request);
    const earlier = confirmations.get(key);
    if (earlier && earlier.request !== text) {
      refuse(409, 'This key belongs to another order.', 'IDEMPOTENCY_KEY_REUSED');
    }
    // No await lies between reading `confirmations` and writing it, so two equal requests at once
    // give one order. A refusal in `placeOrder` throws past the `set`, so the key stays free for
    // another try. For an unknown key the close action stores an outcome without orders, and a
    // late confirmation then finds that.
    const outcome = earlier ?? { request: text, ...(shamCashAction ? nothing : placeOrder(c, request)) };
    confirmations.set(key, outcome);
    const receipt = receiptOf(outcome, request, c.var.world, viewerOf(c));
    return c.json(earlier ? { ...receipt, idempotentReplay: true } : receipt);
  });

const nothing = { orders: [], collectionId: null };

/** The address in the request, or else the customer's current one. */
function addressToPrice(world: World, customerId: string, body: z.infer<typeof quoteBody>): Address | undefined {
  if (body.addressId) return findAddress(world, customerId, body.addressId);
  return body.location ? addressNamed(body.location, customerId) : addressOf(world, customerId);
}

async function readConfirmation(c: Context<SandboxEnv>): Promise<Request> {
  const { origin, search } = new URL(c.req.url);
  if ((c.req.header('origin') ?? origin) !== origin) refuse(403, 'Another site sent this.', 'MUTATION_ORIGIN_REJECTED');
  if (search) refuse(400, 'An order has no query.', 'INVALID_QUERY');
  // A body that is not JSON becomes null, which fails the schema, so it gets the same 400 as a
  // wrong one.
  const { data, error } = confirmation.safeParse(await c.req.json().catch(() => null));
  return data ?? refuse(400, error?.message ?? '', 'CHECKOUT_REQUEST_INVALID');
}

function placeOrder(c: Context<SandboxEnv>, request: Omit<Request, 'shamCashAction'>): Omit<Confirmation, 'request'> {
  const { world } = c.var;
  const customer = customerOf(c);
  const entry = request.deliveryAddressId ? findAddress(world, customer.id, request.deliveryAddressId) : undefined;
  const address = addressNamed(request.deliveryAddress, customer.id, entry);
  const cart = cartOf(world, customer.id);
  const quote = quoteOf(world, cart, address, viewerOf(c));
  // The quote is made from the present prices and the address in this request, so a changed price,
  // product or door shows as a mismatch with the token.
  requireCurrent(request.deliveryQuoteToken, quote, world.clock.now());
  if (request.methodId === 'COD' && !quote.parts.every(takesCashAtDoor)) {
    refuse(409, 'A store takes no cash.', 'DELIVERY_QUOTE_CHANGED');
  }

  // Only an absent note falls back to the notes of the address; an empty one is kept as it is.
  const notes = request.customerNote ?? request.deliveryAddress.notes;
  const orders = createOrders(world, customer, quote.parts, address, notes, request.methodId);
  if (!request.shamCashQuoteToken) {
    world.orders.push(...orders);
    // Emptying the basket goes with `touch`, so that a client that still shows the old lines gets
    // a conflict on its next change.
    cart.lines = [];
    touch(cart, world.clock);
    return { orders, collectionId: null };
  }

  // The basket is kept until the payment arrives, so that a customer who does not pay still has it.
  requireCurrent(request.shamCashQuoteToken, quote, world.clock.now());
  // The token begins with the mode, up to the first `|`. The cast rests on the check of the token
  // above, so it has to come after it.
  const [mode] = request.shamCashQuoteToken.split('|') as [ShamCashMode];
  if (!isPayable(orders, mode, world)) refuse(409, walletStopped(quote.parts, viewerOf(c)), 'DELIVERY_QUOTE_CHANGED');
  world.payments.unpaidOrders.push(...orders);
  const { idempotencyKey, shamCashQuoteToken } = request;
  // The basket may change while the payment is open, so the lines and quantities that were bought
  // are noted now.
  const bought = cart.lines.map(({ id, quantity }) => ({ id, quantity }));
  const terms = { customerId: customer.id, mode, idempotencyKey, requestBinding: digest(shamCashQuoteToken), bought };
  return { orders, collectionId: openCollection(world, terms, orders).id };
}

function receiptOf(
  { orders, collectionId }: Confirmation,
  request: Omit<Request, 'shamCashAction'>,
  world: World,
  viewer: Viewer,
) {
  if (orders.length === 0) return closure(request);
  // For cash orders `collectionId` is null and nothing is found, so the receipt says confirmed and
  // has no `shamCash` part.
  const collection = world.payments.collections.find(({ id }) => id === collectionId);
  const { receivingAccount, ...receiver } = receiverOf(collection, world, viewer);
  const isConfirmed = !collection || collection.verifiedAt !== null;
  const orderIds = orders.map(({ id }) => id);
  const groupId = orders[0]?.groupId;
  return {
    success: true,
    orderCreated: true,
    orderConfirmed: isConfirmed,
    cartCleared: isConfirmed,
    paymentRequired: !isConfirmed,
    orderId: orderIds[0],
    ...(groupId && { orderGroup: { id: groupId, orderIds } }),
    ...(collection && {
      shamCash: {
        collectionId,
        idempotencyKey: collection.idempotencyKey,
        requestBinding: collection.requestBinding,
        reference: referenceOf(collection),
        status: collection.status,
        currency: 'SYP',
        ...amountsOf(collection),
        expiresAt: collection.expiresAt,
        sandbox: true,
        livePaymentAvailable: true,
        payment: { ...receiver, receivingAccount: receivingAccount?.receivingIdentifier ?? null },
      },
    }),
  };
}

/** The answer to `CLOSE_UNSTAGED`: no order will ever be created under this idempotency key. */
function closure({ idempotencyKey, shamCashQuoteToken = '' }: Omit<Request, 'shamCashAction'>) {
  // `requestBinding` is the digest that a collection opened with this token would have had, so the
  // client can match the answer to its request.
  return {
    success: true,
    orderCreated: false,
    orderConfirmed: false,
    cartCleared: false,
    paymentRequired: false,
    shamCash: {
      disposition: 'CLOSED_UNSTAGED',
      closedUnstaged: true,
      idempotencyKey,
      requestBinding: digest(shamCashQuoteToken),
      collectionId: null,
      payment: { available: false, receivingAccount: null, receivingQrUrl: null },
    },
  };
}
