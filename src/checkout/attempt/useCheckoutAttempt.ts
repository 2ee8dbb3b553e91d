import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { customerOrdersKey } from '@/business/orders/customerOrderCache';
import { useRead } from '@/ui/reads/useRead';
import type { CheckoutAttempt } from './attempt';
import { customerCheckoutAttempts } from './attemptStore';

/**
 * When the customer went to the list of orders, and after the return, whether the list could be read meanwhile. What they
 * see while the order is being sent does not count.
 */
type LookAtOrders = number | boolean | 'sending';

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
  const lookKey = ['customer-checkout-look-at-orders', owner?.userId];
  const { data: look = false } = useRead<LookAtOrders>({ queryKey: lookKey, queryFn: skipToken });
  const setLook = (next: LookAtOrders) => void cache.setQueryData(lookKey, next);
  const ordersKey = customerOrdersKey(customer);

  return {
    owner,
    /** `data` is null when there is no attempt. */
    read,
    /** Whether the customer has looked for the order in their list since the last attempt to place it. */
    hasSeenOrders: look === true,
    goToOrders(): void {
      cache.setQueryData<LookAtOrders>(lookKey, (known) => known || Date.now());
      // A list that was read a moment ago would rest.
      void cache.invalidateQueries({ queryKey: ordersKey });
    },
    comeBack(): void {
      if (typeof look === 'number') setLook((cache.getQueryState(ordersKey)?.dataUpdatedAt ?? 0) > look);
    },
    noteSending: (isSending: boolean) => setLook(isSending && 'sending'),
    /** Shows an attempt that was just stored, and drops a read that is still under way. */
    show(attempt: CheckoutAttempt | null): void {
      void cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData(queryKey, attempt);
    },
  };
}
