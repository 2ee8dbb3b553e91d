import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isFinished, isWaitingFor, type OrderPhase, type OrderStatus, phaseOf } from '@/business/orders/orderStatus';

const PREVIOUS_SHOWN = 3;

/** Step of the progress bar by phase: 0 received, 1 at the store, 2 on its way, 3 delivered. */
const stations: Record<OrderPhase, number> = {
  placed: 1,
  accepted: 1,
  preparing: 1,
  ready: 1,
  assigned: 1,
  underWay: 2,
  handedOver: 2,
  delivered: 3,
  lost: 0,
};

export function getTrackingProgress(status: OrderStatus): number {
  return stations[phaseOf(status)];
}

/**
 * The orders under way, by basket: one that was filled at several stores has become an order for each of them. Those that
 * a driver is bringing come first, as he may be paid at the door. Of the deliveries that wait to be confirmed, only the
 * latest is among them: some customers never confirm one.
 */
export function basketsUnderWay(orders: CustomerOrder[]) {
  const isComing = ({ status }: CustomerOrder) => Number(phaseOf(status) === 'underWay');
  const [latest] = newestFirst(orders.filter(({ status }) => isWaitingFor(status, 'customer')));
  const underWay = orders
    .filter((order) => order === latest || !isWaitingFor(order.status, 'customer', 'nobody'))
    .sort((one, other) => isComing(other) - isComing(one));
  const baskets = Map.groupBy(underWay, ({ id, orderGroupId }) => orderGroupId ?? id);
  return Array.from(baskets, ([id, together]) => ({ id, order: together[0] as CustomerOrder, together }));
}

/** The latest finished orders. */
export function previousOrdersOf(orders: CustomerOrder[]): CustomerOrder[] {
  return newestFirst(orders.filter(({ status }) => isFinished(status))).slice(0, PREVIOUS_SHOWN);
}

/** Orders with an unreadable time come last. */
function newestFirst(orders: CustomerOrder[]): CustomerOrder[] {
  const placedAt = ({ createdAt }: CustomerOrder) => Date.parse(createdAt) || 0;
  return [...orders].sort((one, other) => placedAt(other) - placedAt(one));
}
