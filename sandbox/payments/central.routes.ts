/*
 * Lets a customer read a wallet payment, report its transfer as sent, cancel it, or open a new one
 * for the orders of a payment that has ended. A request looks its payment up among those of the
 * signed-in customer, changes it and answers with the record from collectionAnswer. Renewal takes
 * two calls: RETRY_QUOTE gives a token that runs out, and RETRY brings it back. Cancellations and
 * renewals carry an idempotency key, so that a repeated request meets the result of the first one.
 * Two more routes draw the receiving code and change how the sandbox's wallet behaves.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { picture } from '../catalogue/pictures/pictures.ts';
import { obstacleTo, walletStopped } from '../checkout/quote.ts';
import type { Order } from '../orders/orders.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, viewerOf } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import { amountsOf, collectionAnswer } from './collectionRecord.ts';
import { allPayments, isPayable } from './gateway.ts';
import { type Collection, isOpen, openCollection } from './payments.ts';
import { drawReceivingCode } from './receivingCode.ts';
import { cancelPaid, endUnpaid, restartOrder } from './wallet.ts';

const idempotencyKey = z.string().min(8);
/**
 * The reason is trimmed before its length is checked, so eight spaces do not pass as a reason.
 */
const change = z.discriminatedUnion('action', [
  z.strictObject({ action: z.literal('REPORT_SENT') }),
  z.strictObject({ action: z.literal('CANCEL'), reason: z.string().trim().min(8).max(500), idempotencyKey }),
]);
const renewal = z.discriminatedUnion('action', [
  z.strictObject({ action: z.literal('RETRY_QUOTE'), collectionId: z.string() }),
  z.strictObject({
    action: z.literal('RETRY'),
    collectionId: z.string(),
    retryQuoteToken: z.string(),
    idempotencyKey,
  }),
  z.strictObject({ action: z.literal('RESOLVE_ATTEMPT'), idempotencyKey }),
]);
const walletSettings = z
  .strictObject({
    answer: z.enum(['VERIFIES', 'SHORT', 'REFUSES', 'SLEEPS']),
    answersAfterSeconds: z.number().nonnegative(),
    paymentExpiresAfterMinutes: z.number().positive(),
  })
  .partial();

/** The customer's requests about payments by wallet. */
export const centralPayments = new Hono<SandboxEnv>()
  .get('/api/customer/checkout/central/:id', (c) => answer(c, ownCollection(c, c.req.param('id'))))
  .post('/api/customer/checkout/central/:id', async (c) => {
    const collection = ownCollection(c, c.req.param('id'));
    const body = await readBody(c, change);
    if (body.action === 'REPORT_SENT') report(collection, c.var.world.clock.now());
    else cancel(c, collection, { idempotencyKey: body.idempotencyKey, reason: body.reason });
    return answer(c, collection);
  })

  .post('/api/customer/checkout/central', async (c) => {
    const body = await readBody(c, renewal);
    // An unknown key is no error here: the answer then has a null collection, which tells the
    // customer that no payment was opened under it.
    if (body.action === 'RESOLVE_ATTEMPT') return answer(c, findByKey(c, body.idempotencyKey));
    const expired = ownCollection(c, body.collectionId);
    if (body.action === 'RETRY') return answer(c, renew(c, expired, body));

    // The quote passes the same checks as the renewal itself but changes nothing. RETRY checks
    // again, because stock, stores or the wallet can change while the quote runs.
    requireRenewable(c, expired);
    const expiresAt = timeText(c.var.world.clock.now() + 10 * MINUTE);
    const { electronicMinor, cashMinor } = amountsOf(expired);
    // The token is the id and the expiry joined by a bar, and renew takes it apart again. A quote
    // given at 12:00 can be used until just before 12:10.
    return c.json({
      success: true,
      sandbox: true,
      livePaymentAvailable: true,
      collectionId: expired.id,
      currency: 'SYP',
      electronicMinor,
      cashMinor,
      expiresAt,
      retryQuoteToken: `${expired.id}|${expiresAt}`,
    });
  })

  .get('/media/wallet/receiving.png', (c) =>
    picture(c, drawReceivingCode(c.var.world.gateway.wallet.receivingIdentifier)),
  )

  .post('/__sandbox/wallet', async (c) => {
    // The settings change in place, and a field that the body leaves out keeps its value.
    Object.assign(c.var.world.payments.wallet, await readBody(c, walletSettings));
    return c.body(null, 204);
  });

function answer(c: Context<SandboxEnv>, collection: Collection | undefined): Response {
  return c.json(collectionAnswer(collection, c.var.world, viewerOf(c)));
}

function collectionsOf(c: Context<SandboxEnv>): Collection[] {
  const { id: customerId } = customerOf(c);
  return allPayments(c.var.world).filter((collection) => collection.customerId === customerId);
}

/**
 * Another customer's payment gets the same 404 as one that does not exist, since the search covers
 * the caller's own payments.
 */
function ownCollection(c: Context<SandboxEnv>, id: string): Collection {
  return collectionsOf(c).find((collection) => collection.id === id) ?? refuse(404, 'There is no such payment.');
}

function findByKey(c: Context<SandboxEnv>, key: string): Collection | undefined {
  return collectionsOf(c).find((collection) => collection.idempotencyKey === key);
}

function report(collection: Collection, now: number): void {
  if (!isOpen(collection)) refuse(409, 'This payment is closed.', 'PAYMENT_STATUS_CONFLICT');
  const { reportedAt, shortReportedAt } = collection;
  // A repeated report keeps the first time, unless that report is the one that came up short.
  // Reported at 10:00 and again at 10:05, it stays 10:00. Once shortReportedAt is 10:00 too, a
  // report at 10:20 replaces it, and the two times differ again.
  if (!reportedAt || reportedAt === shortReportedAt) collection.reportedAt = timeText(now);
}

function cancel(
  c: Context<SandboxEnv>,
  collection: Collection,
  request: NonNullable<Collection['cancellation']>,
): void {
  // The key is looked up in all payments of the customer. The same key with the same payment and
  // reason is a repeat and changes nothing, while any other use of it is refused.
  const earlier = collectionsOf(c).find(({ cancellation }) => cancellation?.idempotencyKey === request.idempotencyKey);
  if (earlier) {
    if (earlier === collection && earlier.cancellation?.reason === request.reason) return;
    refuse(409, 'This key belongs to another cancellation.', 'IDEMPOTENCY_KEY_REUSED');
  }
  // An expired payment can still be cancelled, in the same way as an open one. For a paid one,
  // cancelPaid does the work inside the condition, and a false result means refusal.
  if (isOpen(collection) || collection.status === 'EXPIRED') endUnpaid(collection, c.var.world);
  else if (collection.status !== 'VERIFIED_PAID' || !cancelPaid(collection, c.var.world)) {
    refuse(409, 'The orders can no longer be cancelled.', 'PAYMENT_STATUS_CONFLICT');
  }
  // Stored last, so that a refused cancellation does not use up its key.
  collection.cancellation = request;
}

const notRenewable = words('لا يمكن تجديد هذه الدفعة.', 'This payment cannot be renewed.');

function requireRenewable(c: Context<SandboxEnv>, collection: Collection): void {
  const { world } = c.var;
  const viewer = viewerOf(c);
  // A payment with a short transfer cannot be renewed, because part of its money has already come.
  const hasEnded = ['EXPIRED', 'CANCELLED'].includes(collection.status) && !collection.shortReportedAt;
  // A payment is renewed at most once. If the new one ends as well, that one is the payment to
  // renew.
  if (!hasEnded || collectionsOf(c).some(({ renews }) => renews === collection.id)) {
    refuse(409, notRenewable[viewer.language], 'PAYMENT_STATUS_CONFLICT');
  }
  const orders = payableOrders(collection);
  const parts = orders.flatMap(({ storeId, lines }) =>
    world.stores.filter(({ id }) => id === storeId).map((store) => ({ store, lines })),
  );
  const obstacle = obstacleTo(parts, world, orders[0]?.address, viewer);
  if (obstacle) refuse(409, obstacle, 'PAYMENT_STATUS_CONFLICT');
  if (!isPayable(orders, collection.mode, world)) {
    refuse(409, walletStopped(parts, viewer), 'PAYMENT_STATUS_CONFLICT');
  }
}

/** The orders of a payment without those that the customer had cancelled before it ended. */
function payableOrders({ orders }: Collection): Order[] {
  // Parts of 5000 and 0 leave just the first order.
  return orders.filter(({ electronicMinor }) => electronicMinor > 0).map(({ order }) => order);
}

/** Opens a new payment for the same orders at the same prices. */
function renew(
  c: Context<SandboxEnv>,
  expired: Collection,
  request: { idempotencyKey: string; retryQuoteToken: string },
): Collection {
  const { world } = c.var;
  // The key comes before requireRenewable: after a first success the old payment has a renewal, so
  // a repeat would be refused there instead of getting the payment it opened.
  const earlier = findByKey(c, request.idempotencyKey);
  if (earlier?.renews === expired.id) return earlier;
  if (earlier) refuse(409, 'This key belongs to another payment.', 'IDEMPOTENCY_KEY_REUSED');
  requireRenewable(c, expired);
  const [collectionId, expiresAt = ''] = request.retryQuoteToken.split('|');
  // A token without a bar or with a broken date gives NaN, and no comparison with NaN is true. The
  // negated form therefore refuses it, which a plain "<=" would not.
  if (collectionId !== expired.id || !(Date.parse(expiresAt) > world.clock.now())) {
    refuse(409, 'The offer to renew this payment has expired.', 'PAYMENT_STATUS_CONFLICT');
  }
  const orders = payableOrders(expired);
  for (const order of orders) restartOrder(order, 'CREATED', world);
  // The new payment takes over the details of the old one under a new key. The repeat check above
  // relies on finding that key and the old id on it.
  return openCollection(world, { ...expired, idempotencyKey: request.idempotencyKey }, orders, expired.id);
}
