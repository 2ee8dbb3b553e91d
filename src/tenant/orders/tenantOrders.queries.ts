import type { Query } from '@tanstack/react-query';
import { useMemo } from 'react';
import { qk } from '@/core/queryKeys';
import { isForbidden } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { HARDLY_CHANGES, useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import type { TenantOrderRow } from './tenantOrders';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

/** Pause before a failed read is repeated. It is short, because ready orders wait for a driver. */
const AFTER_FAILURE_MS = 5_000;

const afterFailure = ({ state }: Pick<Query, 'state'>) =>
  state.error !== null && !isForbidden(state) && AFTER_FAILURE_MS;

/** Pause between reads while a driver has to answer, which may take some minutes. */
const ANSWER_PAUSE_MS = 15_000;

/** Finds a store or a driver of the operator, as orders may hold only their ids. */
function useParties() {
  const { data: stores } = useTenantMerchants(HARDLY_CHANGES);
  const { data: drivers } = useTenantDrivers(HARDLY_CHANGES);
  return useMemo(() => {
    const parties = [...(stores?.merchants ?? []), ...(drivers?.drivers ?? [])];
    const known = new Map(parties.map((party) => [party.id, party]));
    return (id = '') => known.get(id);
  }, [stores, drivers]);
}

/** An order that holds the names already stays the same record, so that a long list is quickly compared. */
function withNames<Order extends TenantOrderRow>(order: Order, partyOf: ReturnType<typeof useParties>): Order {
  const merchantName = order.merchantName ?? (partyOf(order.merchantId)?.name || undefined);
  const driverName = order.driverName ?? (partyOf(order.driverId)?.name || undefined);
  const isNamed = merchantName === order.merchantName && driverName === order.driverName;
  return isNamed ? order : { ...order, merchantName, driverName };
}

/** All orders of the operator. They are not polled, but after a failure the read is repeated until it succeeds. */
export function useTenantOrders() {
  const partyOf = useParties();
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.orders(),
    read: listTenantOrders,
    select: (orders) => orders.map((order) => withNames(order, partyOf)),
    refetchInterval: afterFailure,
  });
}

/**
 * The details of an order, repeated after a failure as well. It is polled only with `isAwaited`, while the screen waits
 * for a driver's answer.
 */
export function useTenantOrdersDetails(orderId: string, isAwaited = false) {
  const partyOf = useParties();
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    select: (order) => ({
      ...withNames(order, partyOf),
      merchantPhone: order.merchantPhone ?? partyOf(order.merchantId)?.phone,
      driverPhone: order.driverPhone ?? partyOf(order.driverId)?.phone,
    }),
    needs: orderId,
    refetchInterval: (query) => afterFailure(query) || (isAwaited && ANSWER_PAUSE_MS),
  });
}
