import { isWaitingFor, knownOrderStatus } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { orderNumbers } from '@/finance/financialReference';
import { finds } from '@/ui/input/finds';
import { localeList } from '@/ui/locale/locale';
import type { TenantOrderRow } from '../orders/tenantOrders';
import type { DispatchCandidate } from './dispatch';

export type TenantDispatchStatus = NonNullable<ReturnType<typeof dispatchStatusOf>>;

/** The order's status if it waits for the operator or a driver, otherwise undefined. */
export function dispatchStatusOf({ status }: Pick<TenantOrderRow, 'status'>) {
  const known = knownOrderStatus(status);
  return known && isWaitingFor(known, 'operator', 'driver') ? known : undefined;
}

export const destinationOf = ({ address, addressCity, addressZip }: TenantOrderRow, language: Language) =>
  localeList([address, addressCity, addressZip], language);

/** The other orders of the same basket that wait for a driver, too. */
export const waitingBeside = (order: TenantOrderRow, orders: TenantOrderRow[]): TenantOrderRow[] =>
  orders.filter(
    ({ id, orderGroupId, status }) =>
      id !== order.id && status === 'READY' && orderGroupId !== undefined && orderGroupId === order.orderGroupId,
  );

export function searchDispatchOrders(orders: TenantOrderRow[], search: string, language: Language): TenantOrderRow[] {
  return orders.filter((order) =>
    finds(search, [
      ...orderNumbers(order.id, order.orderNumber),
      order.merchantName,
      order.customer.name,
      destinationOf(order, language),
    ]),
  );
}

/** The eligible drivers of an order, and the selected one. */
export type DriverChoice = { drivers: DispatchCandidate[]; chosenId?: string };

/** Keeps the selected driver if the new list still has them. Otherwise selects the first. */
export function withDrivers(drivers: DispatchCandidate[], before: DriverChoice | undefined): DriverChoice {
  const chosen = drivers.find(({ id }) => id === before?.chosenId) ?? drivers[0];
  return { drivers, chosenId: chosen?.id };
}
