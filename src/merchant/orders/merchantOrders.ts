import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';

/** In the order in which the inbox offers them. */
export const merchantOrderQueues = ['new', 'preparing', 'ready', 'transit', 'completed', 'failed'] as const;
export type MerchantOrderQueue = (typeof merchantOrderQueues)[number];

const statuses: Record<MerchantOrderQueue, OrderStatus[]> = {
  new: ['CREATED', 'NEW_ORDER', 'PENDING_STORE_CONFIRMATION'],
  preparing: ['ACCEPTED', 'PREPARING'],
  ready: ['READY'],
  transit: ['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'],
  completed: ['DELIVERED', 'COMPLETED'],
  failed: ['REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'],
};

type Text = string | undefined;

function knownQueue(status: Text): MerchantOrderQueue | undefined {
  const known = status?.toUpperCase();
  return merchantOrderQueues.find((queue) => statuses[queue].some((one) => one === known));
}

export function classifyMerchantOrderQueue(status: Text): MerchantOrderQueue {
  return knownQueue(status) ?? 'failed';
}

export function merchantStatusVariant(status: Text) {
  const variants = {
    new: 'neutral',
    preparing: 'warning',
    ready: 'primary',
    transit: 'info',
    completed: 'success',
    failed: 'error',
  } as const;
  const queue = knownQueue(status);
  return queue ? variants[queue] : 'neutral';
}

export function merchantPaymentStatusVariant(status: Text) {
  switch (status?.toUpperCase()) {
    case 'CAPTURED':
    case 'PAID':
      return 'success';
    case 'AUTHORIZED':
    case 'HELD':
      return 'warning';
    case 'FAILED':
    case 'VOIDED':
    case 'CANCELED':
      return 'error';
    case 'COD':
      return 'info';
    default:
      return 'neutral';
  }
}

type Payment = { paymentMethod?: string; paymentStatus?: string };

const ONLINE = ['ONLINE', 'CARD', 'PAYPAL', 'BANK_TRANSFER', 'BANCONTACT', 'GOOGLE_PAY'];
const UNPAID = ['CANCELED', 'FAILED', 'REFUNDED'];

export function canMerchantAccept(status: Text, { paymentMethod = '', paymentStatus = '' }: Payment = {}): boolean {
  const isUnpaid = ONLINE.includes(paymentMethod) && UNPAID.includes(paymentStatus);
  return knownQueue(status) === 'new' && !isUnpaid;
}

export function canMerchantReject(status: Text): boolean {
  return knownQueue(status) === 'new';
}

function canMerchantStartPreparing(status: Text): boolean {
  return status?.toUpperCase() === 'ACCEPTED';
}

function canMerchantMarkReady(status: Text): boolean {
  return status?.toUpperCase() === 'PREPARING';
}

/** What the store does next with an order, by the name of its button. */
export type MerchantStep = 'accept' | 'startPreparing' | 'markReady';

export const statusAfter = {
  accept: 'ACCEPTED',
  startPreparing: 'PREPARING',
  markReady: 'READY',
} as const satisfies Record<MerchantStep, OrderStatus>;

/** `canDecide`: the time for the decision is not over. */
export function nextMerchantStep(order: Order, canDecide: boolean): MerchantStep | null {
  if (canDecide && canMerchantAccept(order.status, order)) return 'accept';
  if (canMerchantStartPreparing(order.status)) return 'startPreparing';
  return canMerchantMarkReady(order.status) ? 'markReady' : null;
}

/** A new order that the server has given a window is lost to the store when the window closes. */
export function isMerchantDecisionTimed({ status, storeDecisionLegacy, storeDecisionDeadlineAt }: Order): boolean {
  return canMerchantReject(status) && storeDecisionLegacy === false && Boolean(storeDecisionDeadlineAt);
}
