import type { PaymentStatus } from '../../src/business/orders/orderPayment.ts';
import { isLost, type Order, shares } from '../orders/orders.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

export const modes = ['FULL_SHAM_CASH', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY'] as const;
export type ShamCashMode = (typeof modes)[number];

/** An order in a payment by wallet, with its parts by wallet and in cash. */
export type PaidOrder = {
  order: Order;
  electronicMinor: number;
  cashMinor: number;
  /** What was given back, once for each change of the order and once if it was not carried out. */
  refunds: { amountMinor: number; at: string; why: 'changed' | 'lost' }[];
};

/** A payment by wallet, for the orders of one basket. */
export type Collection = {
  id: string;
  customerId: string;
  status: 'AWAITING_PAYMENT' | 'PARTIALLY_PAID' | 'VERIFIED_PAID' | 'EXPIRED' | 'CANCELLED' | 'REFUNDED';
  mode: ShamCashMode;
  orders: PaidOrder[];
  /** The lines that leave the basket once the payment has arrived. */
  bought: { id: string; quantity: number }[];
  /** Key of the checkout or renewal that opened the payment. */
  idempotencyKey: string;
  requestBinding: string;
  renews: string | null;
  cancellation: { idempotencyKey: string; reason: string } | null;
  createdAt: string;
  expiresAt: string;
  reportedAt: string | null;
  /** When the customer reported a transfer that was a pound too small. */
  shortReportedAt?: string | null;
  verifiedAt: string | null;
  reconciledAt: string | null;
};

export type Payments = {
  collections: Collection[];
  /** Orders that wait for their payment by wallet. Only their customers see them. */
  unpaidOrders: Order[];
  wallet: {
    /** What becomes of a reported transfer: it arrives, arrives a pound short, is not found, or is never looked for. */
    answer: 'VERIFIES' | 'SHORT' | 'REFUSES' | 'SLEEPS';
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

/** Splits a total into the part paid by wallet and the part paid in cash on delivery. */
export function splitOf(
  { totalMinor, deliveryFeeMinor }: Record<'totalMinor' | 'deliveryFeeMinor', number>,
  mode: ShamCashMode,
) {
  const cashMinor = mode === 'FULL_SHAM_CASH' ? 0 : deliveryFeeMinor;
  return { electronicMinor: totalMinor - cashMinor, cashMinor };
}

export function totalsOf(order: Order) {
  const { deliveryFeeMinor, deliveryDiscountMinor = 0 } = order;
  return { totalMinor: shares(order).total, deliveryFeeMinor: deliveryFeeMinor - deliveryDiscountMinor };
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
      return { order, ...splitOf(totalsOf(order), request.mode), refunds: [] };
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

export const isOpen = ({ status }: Collection) => status === 'AWAITING_PAYMENT' || status === 'PARTIALLY_PAID';

export function refundedOf({ refunds }: PaidOrder): number {
  return refunds.reduce((sum, { amountMinor }) => sum + amountMinor, 0);
}

export function isRefunded(part: PaidOrder): boolean {
  return refundedOf(part) === part.electronicMinor;
}

export function findPayment(
  order: Order,
  { payments }: Pick<World, 'payments'>,
): { collection: Collection; part: PaidOrder } | undefined {
  const found = payments.collections.flatMap((collection) =>
    collection.orders.filter((part) => part.order === order).map((part) => ({ collection, part })),
  );
  return found.at(-1);
}

/** Cash that the driver collects for an order. */
export function cashDueOf(order: Order, world: Pick<World, 'payments'>): number {
  if (order.paymentMethod === 'COD') return shares(order).total;
  return findPayment(order, world)?.part.cashMinor ?? 0;
}

export function paymentStatusOf(order: Order, world: World): PaymentStatus {
  if (order.paymentMethod === 'COD') return 'COD';
  const payment = findPayment(order, world);
  if (payment && isOpen(payment.collection) && !isLost(order)) return 'UNPAID';
  if (payment && (!payment.collection.verifiedAt || payment.part.electronicMinor === 0)) return 'CANCELED';
  if (!isLost(order)) return 'PAID';
  return payment && !isRefunded(payment.part) ? 'REFUND_PENDING' : 'REFUNDED';
}
