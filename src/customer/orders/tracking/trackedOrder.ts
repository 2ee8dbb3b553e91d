import type { CustomerOrder } from '@/business/orders/customerOrders';
import { customerOrderPresentationStatus, type OrderStatus } from '@/business/orders/orderStatus';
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

const NOT_DELIVERED: OrderStatus[] = ['REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'];

/** It will never arrive. */
export function hasFailedToArrive({ status }: TrackedOrder): boolean {
  return NOT_DELIVERED.includes(status);
}

const ranks: Record<OrderStatus, number> = {
  CREATED: 0,
  NEW_ORDER: 0,
  PENDING_STORE_CONFIRMATION: 0,
  ACCEPTED: 1,
  PREPARING: 2,
  READY: 3,
  ASSIGNED: 4,
  PICKED_UP: 5,
  ON_THE_WAY: 6,
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: 7,
  DELIVERED: 8,
  COMPLETED: 8,
  REJECTED: -1,
  MISSED: -1,
  CANCELLED: -1,
  EXPIRED: -1,
};

/** How far an order has come on its way to the door. */
export function statusStepRank(status: OrderStatus): number {
  return ranks[status];
}

/** From then on the customer may know who brings the order. */
export function hasDriver({ status }: TrackedOrder): boolean {
  return statusStepRank(status) >= ranks.ASSIGNED;
}
