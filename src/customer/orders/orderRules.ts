import type { CustomerOrder } from '@/business/orders/customerOrders';
import { hasReached, isLost, phaseOf } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';

type Decision = Pick<CustomerOrder, 'status' | 'storeDecisionState' | 'merchantAcceptedAt'>;
type DecisionWithTime = Decision & Pick<CustomerOrder, 'storeDecisionAt'>;

export function hasMerchantAcceptedOrder({ status, storeDecisionState, merchantAcceptedAt }: Decision): boolean {
  return storeDecisionState === 'ACCEPTED' || Boolean(merchantAcceptedAt) || hasReached(status, 'ACCEPTED');
}

/**
 * Whether the customer may change or cancel the order, which ends with the store's decision. That can be known before
 * the status follows.
 */
export function canCustomerModifyOrder(order: DecisionWithTime): boolean {
  const decision = order.storeDecisionState?.toUpperCase() || 'PENDING';
  return (
    phaseOf(order.status) === 'placed' &&
    order.status !== 'NEW_ORDER' &&
    decision === 'PENDING' &&
    !order.storeDecisionAt &&
    !hasMerchantAcceptedOrder(order)
  );
}

/** Whether the order waits for its payment by wallet. Until then it is not prepared, and nothing is due at the door. */
export function isUnpaid({ paymentMethod, paymentStatus }: CustomerOrder): boolean {
  return paymentMethod === 'SHAM_CASH' && (paymentStatus === 'UNPAID' || paymentStatus === 'PENDING');
}

/** When the order should arrive. The time stays when it has passed: it then says that the order is late. */
export function expectedTime(order: CustomerOrder, language: Language): string {
  const isComing = !isUnpaid(order) && !isLost(order.status) && !hasReached(order.status, 'DELIVERED');
  return isComing ? formatDate(order.expectedDeliveryAt, 'time', language) : '';
}

/** The last characters of the order's id, kept in one piece inside Arabic text. */
export function orderReference(id: string, length: number): string {
  return inOwnDirection(`#${id.slice(-length)}`);
}
