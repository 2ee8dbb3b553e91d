import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { splitIntoRows } from '../splitIntoRows';

/** Delivery progress of an order, in the sequence in which the screen shows it. */
export const trackingGroups = ['active', 'waiting', 'picked', 'delivered', 'completed', 'closed'] as const;
export type TrackingGroup = (typeof trackingGroups)[number];

const groups: Record<OrderStatus, TrackingGroup> = {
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

/** The group of an order. An assigned driver may still decline, so the order waits for a driver until one accepts. */
export function merchantTrackingGroup({ status, driverAcceptedAt }: Pick<Order, 'status' | 'driverAcceptedAt'>) {
  return status === 'ASSIGNED' && !driverAcceptedAt ? 'waiting' : groups[status];
}

export function byTrackingGroup(orders: Order[]): Record<TrackingGroup, Order[]> {
  const of = (group: TrackingGroup) => orders.filter((order) => merchantTrackingGroup(order) === group);
  return {
    active: of('active'),
    waiting: of('waiting'),
    picked: of('picked'),
    delivered: of('delivered'),
    completed: of('completed'),
    closed: of('closed'),
  };
}

/** One row of the list: the title of a group, or some of its orders side by side. */
export type TrackingRow = { group: TrackingGroup; orders?: Order[] };

export function trackingRows(
  orders: Record<TrackingGroup, Order[]>,
  shown: TrackingGroup | 'all',
  columns: number,
): TrackingRow[] {
  return trackingGroups
    .filter((group) => (shown === 'all' || shown === group) && orders[group].length > 0)
    .flatMap((group) => [{ group }, ...splitIntoRows(orders[group], columns).map((row) => ({ group, orders: row }))]);
}

/** The known times of a delivery, in chronological order. */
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
