import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { splitIntoRows } from '../splitIntoRows';

/** How far the delivery of an order is, in the order in which the screen shows it. */
export const trackingStages = ['active', 'waiting', 'picked', 'delivered', 'completed', 'closed'] as const;
export type TrackingStage = (typeof trackingStages)[number];

const stages: Record<OrderStatus, TrackingStage> = {
  CREATED: 'active',
  NEW_ORDER: 'active',
  PENDING_STORE_CONFIRMATION: 'active',
  ACCEPTED: 'active',
  PREPARING: 'active',
  READY: 'active',
  ASSIGNED: 'active',
  PICKED_UP: 'picked',
  ON_THE_WAY: 'picked',
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: 'picked',
  DELIVERED: 'delivered',
  COMPLETED: 'completed',
  REJECTED: 'closed',
  MISSED: 'closed',
  CANCELLED: 'closed',
  EXPIRED: 'closed',
};

/** A driver who was assigned may still decline. */
export function merchantTrackingStage({ status, driverAcceptedAt }: Pick<Order, 'status' | 'driverAcceptedAt'>) {
  return status === 'ASSIGNED' && !driverAcceptedAt ? 'waiting' : stages[status];
}

export function byTrackingStage(orders: Order[]): Record<TrackingStage, Order[]> {
  const of = (stage: TrackingStage) => orders.filter((order) => merchantTrackingStage(order) === stage);
  return {
    active: of('active'),
    waiting: of('waiting'),
    picked: of('picked'),
    delivered: of('delivered'),
    completed: of('completed'),
    closed: of('closed'),
  };
}

/** One line of the list: the title of a stage, or some of its orders side by side. */
export type TrackingRow = { stage: TrackingStage; orders?: Order[] };

export function trackingRows(
  orders: Record<TrackingStage, Order[]>,
  shown: TrackingStage | 'all',
  columns: number,
): TrackingRow[] {
  return trackingStages
    .filter((stage) => (shown === 'all' || shown === stage) && orders[stage].length > 0)
    .flatMap((stage) => [{ stage }, ...splitIntoRows(orders[stage], columns).map((row) => ({ stage, orders: row }))]);
}

/** The times that are known, in the order in which a delivery comes to them. */
export function trackingTimes(order: Order) {
  const times = {
    assigned: order.assignedAt,
    accepted: order.driverAcceptedAt,
    picked: order.pickedUpAt,
    delivered: order.deliveredByDriverAt ?? order.deliveredAt,
  };
  return (Object.keys(times) as (keyof typeof times)[]).flatMap((key) => {
    const at = times[key];
    return at ? [{ key, at }] : [];
  });
}
