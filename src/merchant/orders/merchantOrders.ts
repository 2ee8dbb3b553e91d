import type { Order } from '@/business/orders/order';
import { knownOrderStatus, type OrderPhase, type OrderStatus, phaseOf } from '@/business/orders/orderStatus';

/** Queues in the sequence in which the inbox shows them. */
export const merchantOrderQueues = ['new', 'preparing', 'ready', 'transit', 'completed', 'failed'] as const;
export type MerchantOrderQueue = (typeof merchantOrderQueues)[number];

const queues: Record<OrderPhase, MerchantOrderQueue> = {
  placed: 'new',
  accepted: 'preparing',
  preparing: 'preparing',
  ready: 'ready',
  assigned: 'transit',
  underWay: 'transit',
  handedOver: 'transit',
  delivered: 'completed',
  lost: 'failed',
};

type Text = string | undefined;

function knownQueue(status: Text): MerchantOrderQueue | undefined {
  const known = knownOrderStatus(status);
  return known && queues[phaseOf(known)];
}

export function classifyMerchantOrderQueue(status: Text): MerchantOrderQueue {
  return knownQueue(status) ?? 'failed';
}

/**
 * The status by which the store calls an order. Until the pickup the bag stands on its counter, also when a driver has
 * accepted it already.
 */
export function statusAtCounter(status: OrderStatus): OrderStatus {
  return status === 'ASSIGNED' ? 'READY' : status;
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
  return knownOrderStatus(status) === 'ACCEPTED';
}

function canMerchantMarkReady(status: Text): boolean {
  return knownOrderStatus(status) === 'PREPARING';
}

/** What the store does next with an order. Also the key of the button's text. */
export type MerchantStep = 'accept' | 'startPreparing' | 'markReady';

export const statusAfter = {
  accept: 'ACCEPTED',
  startPreparing: 'PREPARING',
  markReady: 'READY',
} as const satisfies Record<MerchantStep, OrderStatus>;

/** The next step that the store can take. `canDecide` says whether the time to accept the order is still running. */
export function nextMerchantStep(order: Order, canDecide: boolean): MerchantStep | null {
  if (canDecide && canMerchantAccept(order.status, order)) return 'accept';
  if (canMerchantStartPreparing(order.status)) return 'startPreparing';
  return canMerchantMarkReady(order.status) ? 'markReady' : null;
}

/** Whether the store has limited time to accept or reject the order, which otherwise expires. */
export function isMerchantDecisionTimed({ status, storeDecisionLegacy, storeDecisionDeadlineAt }: Order): boolean {
  return canMerchantReject(status) && storeDecisionLegacy === false && Boolean(storeDecisionDeadlineAt);
}
