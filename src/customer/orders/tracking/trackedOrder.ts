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

/** An order with the newest status from its details and its tracking. */
export type TrackedOrder = CustomerOrder;

type Read<Data> = { data: Data; dataUpdatedAt: number };

/**
 * Merges the order with its tracking. Both tell its status, and the newer answer counts, so that a read that keeps
 * failing does not hold back the other.
 */
export function trackOrder(
  { data: order, dataUpdatedAt }: Read<CustomerOrder>,
  { data: tracking, dataUpdatedAt: trackedAt }: Read<CustomerOrderTracking | undefined>,
): TrackedOrder {
  if (!tracking) return { ...order, status: customerOrderPresentationStatus(order) };
  const [newer, older] = trackedAt >= dataUpdatedAt ? [tracking, order] : [order, tracking];
  const latest = Object.fromEntries(FOLLOWED.map((field) => [field, newer[field] ?? older[field]]));
  const tracked: CustomerOrder = { ...order, ...latest };
  return {
    ...tracked,
    status: customerOrderPresentationStatus(tracked),
    timeline: newer.timeline.length > 0 ? newer.timeline : older.timeline,
  };
}

/** Whether a driver has been assigned, from when on the customer may see who it is. */
export function hasDriver({ status }: TrackedOrder): boolean {
  return hasReached(status, 'ASSIGNED');
}
