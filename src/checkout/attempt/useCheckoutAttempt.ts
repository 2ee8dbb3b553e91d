import { notifyManager, skipToken, useQueryClient } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';
import { useCustomer } from '@/accounts/useCustomer';
import { customerOrdersKey } from '@/business/orders/customerOrderCache';
import { useRead } from '@/ui/reads/useRead';
import type { CheckoutAttempt } from './attempt';
import { customerCheckoutAttempts } from './attemptStore';

/** The customer's last confirmation as the device has stored it. */
export function useCheckoutAttempt() {
  const { customer } = useCustomer();
  const cache = useQueryClient();
  const owner = customer && { userId: customer.id, tenantId: customer.tenantId ?? null };
  const queryKey = ['customer-checkout-attempt', owner?.userId, owner?.tenantId];
  const read = useRead({
    queryKey,
    queryFn: owner ? () => customerCheckoutAttempts.read(owner) : skipToken,
  });
  const seenKey = ['customer-checkout-orders-seen', owner?.userId, read.data?.request.idempotencyKey];
  const { data: wentToOrdersAt } = useRead<number>({ queryKey: seenKey, queryFn: skipToken });
  const ordersKey = customerOrdersKey(customer);
  const ordersReadAt = useSyncExternalStore(
    (onChange) => cache.getQueryCache().subscribe(notifyManager.batchCalls(onChange)),
    () => cache.getQueryState(ordersKey)?.dataUpdatedAt ?? 0,
  );

  return {
    owner,
    /** `data` is null when there is no attempt. */
    read,
    /**
     * Whether the customer has been to the list of orders while the outcome was open, and the list could be read there.
     */
    hasSeenOrders: wentToOrdersAt !== undefined && ordersReadAt > wentToOrdersAt,
    noteOrdersSeen: () => void cache.setQueryData(seenKey, Date.now()),
    /** Shows an attempt that was just stored, and drops a read that is still under way. */
    show(attempt: CheckoutAttempt | null): void {
      void cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData(queryKey, attempt);
    },
  };
}
