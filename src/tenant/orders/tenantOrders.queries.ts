import { qk } from '@/core/queryKeys';
import { isForbidden } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

/** Pause before a failed read is repeated. It is short, because ready orders wait for a driver. */
const AFTER_FAILURE_MS = 5_000;

/** Pause between reads while a driver has to answer, which may take some minutes. */
const ANSWER_PAUSE_MS = 15_000;

/** All orders of the operator. They are not polled, but after a failure the read is repeated until it succeeds. */
export function useTenantOrders() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.orders(),
    read: listTenantOrders,
    refetchInterval: ({ state }) => state.error !== null && !isForbidden(state) && AFTER_FAILURE_MS,
  });
}

/** The details of an order. It is polled only with `isAwaited`, while the screen waits for a driver's answer. */
export function useTenantOrdersDetails(orderId: string, isAwaited = false) {
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    needs: orderId,
    refetchInterval: isAwaited ? ANSWER_PAUSE_MS : undefined,
  });
}
