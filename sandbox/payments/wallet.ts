import type { Language } from '../../src/core/market.ts';
import { touch } from '../checkout/carts.ts';
import { isLost, isOver, isUndecided, type Order } from '../orders/orders.ts';
import { move } from '../orders/steps.ts';
import type { Due } from '../server/clock.ts';
import { refuse } from '../server/requests.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { isHeld } from './gateway.ts';
import {
  type Collection,
  findPayment,
  isOpen,
  isRefunded,
  type PaidOrder,
  refundedOf,
  splitOf,
  totalsOf,
} from './payments.ts';

const unpaid = words(
  'ينتظر الطلب دفعته. يمكنك تعديله بعد الدفع.',
  'The order waits for its payment. You can change it once it is paid.',
);

/** What happens to payments without a request: the wallet finds a transfer, a payment expires, money is refunded. */
export function paymentsDue(world: World): Due[] {
  return world.payments.collections.flatMap((collection) => {
    if (isOpen(collection)) return nextOfOpen(collection, world);
    return collection.status === 'VERIFIED_PAID' ? refundsDue(collection, world) : [];
  });
}

function nextOfOpen(collection: Collection, world: World): Due {
  const { answer, answersAfterSeconds } = world.payments.wallet;
  // The customer has cancelled the orders one by one, so the payment ends too.
  if (collection.orders.every(({ order }) => isOver(order))) return { at: 0, act: () => endUnpaid(collection, world) };
  const { reportedAt, shortReportedAt } = collection;
  if (!reportedAt || reportedAt === shortReportedAt || answer === 'SLEEPS') {
    return { at: Date.parse(collection.expiresAt), act: () => endUnpaid(collection, world, 'EXPIRED') };
  }
  return {
    // The wallet looks for a transfer that was reported in time, even if its answer comes after the payment's deadline.
    at: Date.parse(reportedAt) + answersAfterSeconds * 1000,
    act: () => {
      if (answer === 'REFUSES') collection.reportedAt = null;
      else if (answer === 'VERIFIES' || shortReportedAt) verify(collection, world);
      else Object.assign(collection, { status: 'PARTIALLY_PAID', shortReportedAt: reportedAt });
    },
  };
}

/** Marks a payment as paid: the stores get its orders, and the goods leave the basket. */
function verify(collection: Collection, world: World): void {
  const { payments, carts, clock } = world;
  collection.status = 'VERIFIED_PAID';
  collection.verifiedAt = clock.text();
  const paid = collection.orders.map(({ order }) => order).filter((order) => !isOver(order));
  payments.unpaidOrders = payments.unpaidOrders.filter((order) => !paid.includes(order));
  for (const order of paid) restartOrder(order, 'PENDING_STORE_CONFIRMATION', world);
  world.orders.push(...paid);

  const cart = carts.get(collection.customerId);
  if (!cart) return;
  const updatedAt = touch(cart, clock);
  cart.lines = cart.lines.flatMap((line) => {
    const isPaid = paid.some(({ storeId }) => storeId === line.storeId);
    const bought = isPaid && collection.bought.find(({ id }) => id === line.id)?.quantity;
    if (!bought) return line;
    return line.quantity > bought ? { ...line, quantity: line.quantity - bought, updatedAt } : [];
  });
}

export function restartOrder(order: Order, status: 'CREATED' | 'PENDING_STORE_CONFIRMATION', { clock }: World): void {
  order.updatedAt = clock.text();
  order.steps = [{ status, at: order.updatedAt, by: 'CUSTOMER' }];
}

export function endUnpaid(collection: Collection, world: World, status: 'EXPIRED' | 'CANCELLED' = 'CANCELLED'): void {
  collection.status = status;
  for (const { order } of collection.orders.filter((part) => !isOver(part.order))) {
    move(world, order, status, status === 'EXPIRED' ? 'SYSTEM' : 'CUSTOMER');
  }
}

/** Takes an order that was cancelled before the payment out of it. The payment goes on for the other stores. */
export function removeFromPayment(order: Order, world: World): void {
  const { collection, part } = findPayment(order, world) ?? {};
  if (!part || collection?.status !== 'AWAITING_PAYMENT' || collection.reportedAt) return;
  const goesOn = collection.orders.some((other) => !isOver(other.order));
  if (goesOn) Object.assign(part, { electronicMinor: 0, cashMinor: 0 });
}

/** Cancels the orders that no store has accepted yet. Returns whether there were any. */
export function cancelPaid({ orders }: Collection, world: World): boolean {
  const waiting = orders.filter(({ order }) => isUndecided(order));
  for (const { order } of waiting) move(world, order, 'CANCELLED', 'CUSTOMER');
  return waiting.length > 0;
}

/** The refunds for orders that will not arrive, except those on hold. */
function refundsDue(collection: Collection, world: World): Due[] {
  const { payments, gateway } = world;
  if (gateway.isStopped || !gateway.isConnected) return [];
  return collection.orders
    .filter((part) => isLost(part.order) && !isRefunded(part) && !isHeld(gateway, collection.id, part.order.id))
    .map((part) => ({
      at: Date.parse(part.order.updatedAt) + payments.wallet.answersAfterSeconds * 1000,
      act: () => refund(collection, part, world),
    }));
}

export function refund(collection: Collection, part: PaidOrder, { clock }: World): void {
  part.refunds.push({ amountMinor: part.electronicMinor - refundedOf(part), at: clock.text(), why: 'lost' });
  if (!collection.orders.every(isRefunded)) return;
  collection.status = 'REFUNDED';
  collection.reconciledAt = clock.text();
}

/**
 * What a change of an order does to its payment: a lower amount is refunded at once, a higher one has to be paid first.
 */
export function revisePayment(order: Order, revised: Order, world: World, language: Language) {
  const payment = findPayment(order, world);
  if (!payment) return undefined;
  const { collection, part } = payment;
  if (!collection.verifiedAt) refuse(409, unpaid[language], 'ORDER_NOT_MODIFIABLE');
  const { electronicMinor, cashMinor } = splitOf(totalsOf(revised), collection.mode);
  const { totalMinor: revisedTotalMinor } = totalsOf(revised);
  const deltaMinor = electronicMinor - (part.electronicMinor - refundedOf(part));
  if (deltaMinor <= 0) part.cashMinor = cashMinor;
  if (deltaMinor < 0) part.refunds.push({ amountMinor: -deltaMinor, at: world.clock.text(), why: 'changed' });
  return {
    id: `revision-${order.id}-${order.updatedAt}`,
    status: deltaMinor > 0 ? 'AWAITING_PAYMENT' : 'APPLIED',
    providerMovement: deltaMinor > 0 ? 'ADDITIONAL_PAYMENT' : deltaMinor < 0 ? 'REFUND' : 'NONE',
    revisionFingerprint: `${order.updatedAt} ${revisedTotalMinor}`,
    deltaMinor,
    capturedRefundMinor: Math.max(0, -deltaMinor),
    revisedTotalMinor,
    currency: 'SYP',
    paymentMethod: order.paymentMethod,
  };
}
