import type { CustomerOrder } from '@/business/orders/customerOrders';
import { customerOrderPresentationStatus, hasReached } from '@/business/orders/orderStatus';
import type { CustomerOrderTracking } from '@/business/orders/orderTracking';

const FOLLOWED = [
  'status',
  'paymentStatus',
  'storeDecisionDeadlineAt',
  'storeDecisionTimeoutSeconds',
  'storeDecisionRemainingSeconds',
  'storeDecisionRuleSource',
  'storeDecisionState',
  'storeDecisionLegacy',
  'storeDecisionAt',
  'storeDecisionBy',
  'storeDecisionReason',
  'acceptanceClock',
] as const satisfies (keyof CustomerOrder & keyof CustomerOrderTracking)[];

/** An order with what its tracking knows better. */
export type TrackedOrder = CustomerOrder;

export function trackOrder(order: CustomerOrder, tracking: CustomerOrderTracking | undefined): TrackedOrder {
  const latest = Object.fromEntries(FOLLOWED.map((field) => [field, tracking?.[field] ?? order[field]]));
  const tracked: CustomerOrder = { ...order, ...latest };
  return {
    ...tracked,
    status: customerOrderPresentationStatus(tracked),
    timeline: tracking?.timeline ?? order.timeline,
  };
}

/** From then on the customer may know who brings the order. */
export function hasDriver({ status }: TrackedOrder): boolean {
  return hasReached(status, 'ASSIGNED');
}
