import type { Query } from '@tanstack/react-query';
import { useMemo } from 'react';
import { qk } from '@/core/queryKeys';
import { isForbidden } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { HARDLY_CHANGES, useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import { driverIdOf, type TenantOrderRow } from './tenantOrders';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

/** Pause before a failed read is repeated. It is short, because ready orders wait for a driver. */
const AFTER_FAILURE_MS = 5_000;

const afterFailure = ({ state }: Pick<Query, 'state'>) =>
  state.error !== null && !isForbidden(state) && AFTER_FAILURE_MS;

/** Pause between reads while a driver has to answer, which may take some minutes. */
const ANSWER_PAUSE_MS = 15_000;

/** Finds the store and the driver of an order, as it may hold only their ids. */
function useParties() {
  const { data: stores } = useTenantMerchants(HARDLY_CHANGES);
  const { data: drivers } = useTenantDrivers(HARDLY_CHANGES);
  return useMemo(() => {
    const storeOf = new Map(stores?.merchants.map((store) => [store.id, store]));
    const driverOf = new Map(drivers?.drivers.map((driver) => [driver.id, driver]));
    return (order: TenantOrderRow) => ({
      store: storeOf.get(order.merchantId),
      driver: driverOf.get(driverIdOf(order) ?? ''),
    });
  }, [stores, drivers]);
}

function withNames<Order extends TenantOrderRow>(order: Order, partiesOf: ReturnType<typeof useParties>): Order {
  const { store, driver } = partiesOf(order);
  return {
    ...order,
    merchantName: order.merchantName ?? (store?.name || undefined),
    driverName: order.driverName ?? (driver?.name || undefined),
  };
}

/** Names each order once. Thousands of new records would have to be compared field by field after each read. */
function namedOnce(partiesOf: ReturnType<typeof useParties>) {
  const known = new WeakMap<TenantOrderRow, TenantOrderRow>();
  return (order: TenantOrderRow) => {
    const named = known.get(order) ?? withNames(order, partiesOf);
    known.set(order, named);
    return named;
  };
}

/** All orders of the operator. They are not polled, but after a failure the read is repeated until it succeeds. */
export function useTenantOrders() {
  const partiesOf = useParties();
  const named = useMemo(() => namedOnce(partiesOf), [partiesOf]);
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.orders(),
    read: listTenantOrders,
    select: (orders) => orders.map(named),
    refetchInterval: afterFailure,
  });
}

/**
 * The details of an order, repeated after a failure as well. It is polled only with `isAwaited`, while the screen waits
 * for a driver's answer.
 */
export function useTenantOrdersDetails(orderId: string, isAwaited = false) {
  const partiesOf = useParties();
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    select: (order) => ({
      ...withNames(order, partiesOf),
      merchantPhone: order.merchantPhone ?? partiesOf(order).store?.phone,
      driverPhone: order.driverPhone ?? partiesOf(order).driver?.phone,
    }),
    needs: orderId,
    refetchInterval: (query) => afterFailure(query) || (isAwaited && ANSWER_PAUSE_MS),
  });
}
