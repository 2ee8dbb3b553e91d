import { isWaitingFor, knownOrderStatus } from '@/business/orders/orderStatus';
import { displayFinancialReference } from '@/finance/financialReference';
import type { TenantOrderRow } from '../orders/tenantOrders';
import type { DispatchCandidate } from './dispatch';

export type TenantDispatchStatus = NonNullable<ReturnType<typeof dispatchStatusOf>>;

/** Where an order stands on its way from the counter to the door; nothing while it is on neither side of that way. */
export function dispatchStatusOf({ status }: Pick<TenantOrderRow, 'status'>) {
  const known = knownOrderStatus(status);
  return known && isWaitingFor(known, 'operator', 'driver') ? known : undefined;
}

export const destinationOf = ({ address, addressCity, addressZip }: TenantOrderRow) =>
  [address, addressCity, addressZip].filter(Boolean).join(', ');

export function searchDispatchOrders(orders: TenantOrderRow[], search: string): TenantOrderRow[] {
  const query = search.trim().toLowerCase();
  return orders.filter((order) =>
    [
      order.id,
      displayFinancialReference(order.id, 'ORD'),
      order.merchantName,
      order.customer.name,
      destinationOf(order),
    ]
      .filter(Boolean)
      .join(' ')
      .toLowerCase()
      .includes(query),
  );
}

/** The drivers that the server has offered for an order, and the one of them who is to carry it. */
export type DriverChoice = { drivers: DispatchCandidate[]; chosenId?: string };

/** A choice counts only as long as its driver is on the list. */
export function withDrivers(drivers: DispatchCandidate[], before: DriverChoice | undefined): DriverChoice {
  const chosen = drivers.find(({ id }) => id === before?.chosenId) ?? drivers[0];
  return { drivers, chosenId: chosen?.id };
}
