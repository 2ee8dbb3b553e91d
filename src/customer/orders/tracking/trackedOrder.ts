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

/** An order with what its tracking adds. */
export type TrackedOrder = CustomerOrder;

type Read<Data> = { data: Data; dataUpdatedAt: number };

/** Both answers tell how the order stands. The newer one counts, so that one that is no longer answered holds nothing up. */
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

/** From then on the customer may know who brings the order. */
export function hasDriver({ status }: TrackedOrder): boolean {
  return hasReached(status, 'ASSIGNED');
}
