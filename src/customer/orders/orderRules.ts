import type { CustomerOrder } from '@/business/orders/customerOrders';
import { hasReached, phaseOf } from '@/business/orders/orderStatus';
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

/** The last characters of the order's id, kept in one piece inside Arabic text. */
export function orderReference(id: string, length: number): string {
  return inOwnDirection(`#${id.slice(-length)}`);
}
