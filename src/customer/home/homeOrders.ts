import type { CustomerOrder } from '@/business/orders/customerOrders';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { isActiveOrder } from '../orders/orderRules';

const PREVIOUS_SHOWN = 3;

/** Which station an order has reached: 0 received, 1 at the store, 2 on its way, 3 at the door. */
export function getTrackingProgress(status: OrderStatus): number {
  switch (status) {
    case 'DELIVERED':
    case 'COMPLETED':
      return 3;
    case 'PICKED_UP':
    case 'ON_THE_WAY':
    case 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION':
      return 2;
    default:
      return isActiveOrder(status) ? 1 : 0;
  }
}

/** The last finished orders, newest first. One whose time cannot be read comes after the others. */
export function previousOrdersOf(orders: CustomerOrder[]): CustomerOrder[] {
  const placedAt = ({ createdAt }: CustomerOrder) => Date.parse(createdAt) || 0;
  return orders
    .filter(({ status }) => !isActiveOrder(status))
    .sort((one, other) => placedAt(other) - placedAt(one))
    .slice(0, PREVIOUS_SHOWN);
}
