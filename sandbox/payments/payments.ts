import type { PaymentStatus } from '../../src/business/orders/orderPayment.ts';
import { touch } from '../checkout/carts.ts';
import { isLost, isOver, isUndecided, type Order, shares } from '../orders/orders.ts';
import { move } from '../orders/steps.ts';
import { type Due, MINUTE, timeText } from '../server/clock.ts';
import { refuse } from '../server/requests.ts';
import type { World } from '../server/world.ts';

export const modes = ['FULL_SHAM_CASH', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY'] as const;
export type ShamCashMode = (typeof modes)[number];

/** A payment by wallet, for the orders of one basket. */
export type Collection = {
  id: string;
  customerId: string;
  status: 'AWAITING_PAYMENT' | 'VERIFIED_PAID' | 'EXPIRED' | 'CANCELLED' | 'REFUNDED';
  mode: ShamCashMode;
  orders: { order: Order; electronicMinor: number; cashMinor: number; refundedMinor: number }[];
  /** What leaves the basket once it is paid. */
  bought: { id: string; quantity: number }[];
  /** Of the confirmation or the renewal that it was made for. */
  idempotencyKey: string;
  requestBinding: string;
  renews: string | null;
  cancellation: { idempotencyKey: string; reason: string } | null;
  createdAt: string;
  expiresAt: string;
  reportedAt: string | null;
  verifiedAt: string | null;
  reconciledAt: string | null;
};

export type Payments = {
  collections: Collection[];
  /** Orders by wallet that are not paid. Nobody but their customers knows of them. */
  unpaidOrders: Order[];
  wallet: {
    /** What it says to a transfer that a customer reports: it has arrived, there is none, or nothing. */
    answer: 'VERIFIES' | 'REFUSES' | 'SLEEPS';
    answersAfterSeconds: number;
    paymentExpiresAfterMinutes: number;
  };
};

export function createPayments(): Payments {
  return {
    collections: [],
    unpaidOrders: [],
    wallet: { answer: 'VERIFIES', answersAfterSeconds: 4, paymentExpiresAfterMinutes: 30 },
  };
}

/** What the wallet pays, and what is paid at the door. */
export function splitOf(
  { totalMinor, deliveryFeeMinor }: Record<'totalMinor' | 'deliveryFeeMinor', number>,
  mode: ShamCashMode,
) {
  const cashMinor = mode === 'FULL_SHAM_CASH' ? 0 : deliveryFeeMinor;
  return { electronicMinor: totalMinor - cashMinor, cashMinor };
}

type Request = Pick<Collection, 'customerId' | 'mode' | 'idempotencyKey' | 'requestBinding' | 'bought'>;

export function openCollection(
  { payments, clock }: World,
  request: Request,
  orders: Order[],
  renews: string | null = null,
): Collection {
  const now = clock.now();
  const collection: Collection = {
    ...request,
    id: `collection-${crypto.randomUUID()}`,
    status: 'AWAITING_PAYMENT',
    orders: orders.map((order) => {
      const totals = { totalMinor: shares(order).total, deliveryFeeMinor: order.deliveryFeeMinor };
      return { order, ...splitOf(totals, request.mode), refundedMinor: 0 };
    }),
    renews,
    cancellation: null,
    createdAt: timeText(now),
    expiresAt: timeText(now + payments.wallet.paymentExpiresAfterMinutes * MINUTE),
    reportedAt: null,
    verifiedAt: null,
    reconciledAt: null,
  };
  payments.collections.push(collection);
  return collection;
}

/** What wallet, clock and stores bring about by themselves. */
export function paymentsDue(world: World): Due[] {
  return world.payments.collections.flatMap((collection) => {
    if (collection.status === 'AWAITING_PAYMENT') return nextOfOpen(collection, world);
    return collection.status === 'VERIFIED_PAID' ? refundsDue(collection, world) : [];
  });
}

function nextOfOpen(collection: Collection, world: World): Due {
  const { answer, answersAfterSeconds } = world.payments.wallet;
  // The customer has cancelled the orders themselves.
  if (collection.orders.every(({ order }) => isOver(order))) return { at: 0, act: () => endUnpaid(collection, world) };
  if (!collection.reportedAt || answer === 'SLEEPS') {
    return { at: Date.parse(collection.expiresAt), act: () => endUnpaid(collection, world, 'EXPIRED') };
  }
  return {
    // A transfer that was reported in time is looked for, also when that takes longer than the payment was open.
    at: Date.parse(collection.reportedAt) + answersAfterSeconds * 1000,
    act: () => {
      if (answer === 'VERIFIES') verify(collection, world);
      else collection.reportedAt = null;
    },
  };
}

/** For the stores the orders begin now. Their goods leave the basket. */
function verify(collection: Collection, world: World): void {
  const { payments, carts, clock } = world;
  collection.status = 'VERIFIED_PAID';
  collection.verifiedAt = clock.text();
  const paid = collection.orders.map(({ order }) => order);
  payments.unpaidOrders = payments.unpaidOrders.filter((order) => !paid.includes(order));
  for (const order of paid) begin(order, 'PENDING_STORE_CONFIRMATION', world);
  world.orders.push(...paid);

  const cart = carts.get(collection.customerId);
  if (!cart) return;
  const updatedAt = touch(cart);
  cart.lines = cart.lines.flatMap((line) => {
    const bought = collection.bought.find(({ id }) => id === line.id)?.quantity ?? 0;
    if (bought === 0) return line;
    return line.quantity > bought ? { ...line, quantity: line.quantity - bought, updatedAt } : [];
  });
}

export function begin(order: Order, status: 'CREATED' | 'PENDING_STORE_CONFIRMATION', { clock }: World): void {
  order.updatedAt = clock.text();
  order.steps = [{ status, at: order.updatedAt, by: 'CUSTOMER' }];
}

export function endUnpaid(collection: Collection, world: World, status: 'EXPIRED' | 'CANCELLED' = 'CANCELLED'): void {
  collection.status = status;
  for (const { order } of collection.orders.filter((part) => !isOver(part.order))) {
    move(world, order, status, status === 'EXPIRED' ? 'SYSTEM' : 'CUSTOMER');
  }
}

/** Cancels what the stores have not accepted yet, and says whether there was any. */
export function cancelPaid({ orders }: Collection, world: World): boolean {
  const waiting = orders.filter(({ order }) => isUndecided(order));
  for (const { order } of waiting) move(world, order, 'CANCELLED', 'CUSTOMER');
  return waiting.length > 0;
}

/** Whoever has paid for an order that does not come gets the money back. */
function refundsDue(collection: Collection, { payments, clock }: World): Due[] {
  return collection.orders
    .filter((part) => isLost(part.order) && !isRefunded(part))
    .map((part) => ({
      at: Date.parse(part.order.updatedAt) + payments.wallet.answersAfterSeconds * 1000,
      act: () => {
        part.refundedMinor = part.electronicMinor;
        if (!collection.orders.every(isRefunded)) return;
        collection.status = 'REFUNDED';
        collection.reconciledAt = clock.text();
      },
    }));
}

type PaidOrder = Collection['orders'][number];

function isRefunded({ electronicMinor, refundedMinor }: PaidOrder): boolean {
  return refundedMinor === electronicMinor;
}

function findPayment(order: Order, { payments }: World): { collection: Collection; part: PaidOrder } | undefined {
  const found = payments.collections.flatMap((collection) =>
    collection.orders.filter((part) => part.order === order).map((part) => ({ collection, part })),
  );
  return found.at(-1);
}

/** What a change of an order does to money that was paid. The wallet gives back by itself; more is to be paid first. */
export function revisePayment(order: Order, revised: Order, world: World) {
  const payment = findPayment(order, world);
  if (!payment) return undefined;
  const { collection, part } = payment;
  if (!collection.verifiedAt) refuse(409, 'The order waits for its payment.', 'ORDER_NOT_MODIFIABLE');
  const revisedTotalMinor = shares(revised).total;
  const { deliveryFeeMinor } = revised;
  const { electronicMinor } = splitOf({ totalMinor: revisedTotalMinor, deliveryFeeMinor }, collection.mode);
  const deltaMinor = electronicMinor - (part.electronicMinor - part.refundedMinor);
  if (deltaMinor < 0) part.refundedMinor -= deltaMinor;
  return {
    id: `revision-${order.id}-${order.updatedAt}`,
    status: deltaMinor > 0 ? 'AWAITING_PAYMENT' : 'APPLIED',
    providerMovement: deltaMinor > 0 ? 'ADDITIONAL_PAYMENT' : deltaMinor < 0 ? 'REFUND' : 'NONE',
    revisionFingerprint: `${order.updatedAt} ${revisedTotalMinor}`,
    deltaMinor,
    revisedTotalMinor,
    currency: 'SYP',
    paymentMethod: order.paymentMethod,
  };
}

export function paymentStatusOf(order: Order, world: World): PaymentStatus {
  if (order.paymentMethod === 'COD') return 'COD';
  const payment = findPayment(order, world);
  if (payment?.collection.status === 'AWAITING_PAYMENT') return 'UNPAID';
  if (payment && !payment.collection.verifiedAt) return 'CANCELED';
  if (!isLost(order)) return 'PAID';
  return payment && !isRefunded(payment.part) ? 'REFUND_PENDING' : 'REFUNDED';
}
