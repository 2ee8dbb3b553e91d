import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { customerOrdersKey } from '@/business/orders/customerOrderCache';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import { type CustomerBackendCart, normalizeCustomerBackendCart } from './cart';
import type { CheckoutConfirmBody } from './confirmation';
import { confirmCustomerCheckout } from './confirmation.api';
import { clearPendingCustomerPaymentSession } from './pendingPayment';

/**
 * Sends a confirmation as it is. Call it only through `customerCheckoutAttempts`, which knows whether an earlier one is
 * still open.
 */
export function useConfirmCustomerCheckout() {
  const { user, scope } = useCustomer();
  const cache = useQueryClient();
  const basket = [...qk.customer.cart(), ...scope];
  return useMutation({
    mutationFn: async (body: CheckoutConfirmBody) => confirmCustomerCheckout(requireUser(user), body),
    onSuccess: ({ success, orderCreated, cartCleared, idempotentReplay }) => {
      if (!success || !orderCreated) return;
      clearPendingCustomerPaymentSession();
      cache.removeQueries({ queryKey: [...qk.customer.paymentIntent(), ...scope] });
      // The next read may be lost. A repeated answer is about an earlier basket.
      if (!cartCleared || idempotentReplay) return;
      cache.setQueryData<CustomerBackendCart>(
        basket,
        (cart) => cart && normalizeCustomerBackendCart({ ...cart, items: [], itemCount: 0, subtotal: 0 }),
      );
    },
    // Also after a failure: the order may exist all the same.
    onSettled: () => {
      const orders = user && customerOrdersKey(user);
      // A list that was asked for before the order was made does not show whether it is there.
      if (orders) void cache.cancelQueries({ queryKey: orders });
      for (const queryKey of [[...qk.customer.quote(), ...scope], basket, orders]) {
        if (queryKey) void cache.invalidateQueries({ queryKey });
      }
    },
  });
}
