import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { asOneCommand, requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import {
  type CustomerBackendCart,
  type CustomerCartAddInput,
  type CustomerCartItem,
  isCustomerCartRevisionConflict,
  type SupportedCustomerCart,
} from './cart';
import {
  addCustomerCartItem,
  clearCustomerCart,
  fetchCustomerBackendCart,
  removeCustomerCartItem,
  reorderCustomerCart,
  updateCustomerCartItem,
} from './cart.api';
import { cacheCustomerCartMutation, customerCartQueryOptions, readCustomerCartCache } from './cartCache';
import { clearPendingCustomerPaymentSession } from './pendingPayment';

/** How the cache keys of the basket and of everything computed from it go on: whose they are. */
export function customerCheckoutScope(user: MobileSession | null) {
  return [user?.tenantId ?? 'tenant', user?.id ?? 'anon'] as const;
}

function cartQuery(user: MobileSession | null) {
  return customerCartQueryOptions([...qk.customer.cart(), ...customerCheckoutScope(user)], async () =>
    fetchCustomerBackendCart(requireUser(user)),
  );
}

export function useCustomerBackendCart() {
  const { user } = useAuth();
  return useQuery({ ...cartQuery(user), enabled: user?.role === 'customer', refetchInterval: untilFirstAnswer });
}

/** A change of the basket, and how to see whether it was made when its answer was lost on the way. */
type CartChange = {
  /** The line that changes. A cached basket without it is read again before anything is sent. */
  itemId?: string;
  send: (user: MobileSession, cart: CustomerBackendCart) => Promise<CustomerBackendCart>;
  isIn: (now: SupportedCustomerCart, before: CustomerBackendCart) => boolean;
};

/** The one way in which the basket is changed. Its result is the basket that the cache now holds. */
function useCartMutationCache() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const query = cartQuery(user);

  async function readCart(itemId: string | undefined): Promise<CustomerBackendCart> {
    const cached = cache.getQueryData(query.queryKey);
    if (cached && (itemId === undefined || findLine(cached, itemId))) return cached;
    return readCustomerCartCache(cache, query);
  }

  function mutateCart({ itemId, send, isIn }: CartChange): Promise<CustomerBackendCart> {
    return asOneCommand(async (assertCurrentSession) => {
      const session = requireUser(user);
      const before = await readCart(itemId);
      assertCurrentSession();
      try {
        const answer = await send(session, before);
        const cart = await cacheCustomerCartMutation(cache, query.queryKey, answer, assertCurrentSession);
        dropStateOfOldCart();
        return cart;
      } catch (error) {
        assertCurrentSession();
        const isConflict = isCustomerCartRevisionConflict(error);
        if (!isConflict && !isAnswerMissing(error)) throw error;
        dropStateOfOldCart();
        const now = await rereadCart(assertCurrentSession);
        if (!isConflict && now?.supported && isIn(now, before)) return now;
        throw error;
      }
    });
  }

  /** A failure leaves the basket marked as out of date, so that a screen that shows it reads it again. */
  async function rereadCart(assertCurrentSession: () => void): Promise<CustomerBackendCart | undefined> {
    try {
      return await readCustomerCartCache(cache, query, { fresh: true, assertCurrentSession });
    } catch {
      assertCurrentSession();
      void cache.invalidateQueries({ queryKey: query.queryKey, exact: true });
      return undefined;
    }
  }

  /** Prices and payments were made for the basket as it was. */
  function dropStateOfOldCart(): void {
    const scope = customerCheckoutScope(user);
    clearPendingCustomerPaymentSession();
    cache.removeQueries({ queryKey: [...qk.customer.paymentIntent(), ...scope] });
    void cache.invalidateQueries({ queryKey: [...qk.customer.quote(), ...scope] });
  }

  return mutateCart;
}

export function useAddCustomerCartItem() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: (input: CustomerCartAddInput) =>
      mutateCart({
        send: (user, { updatedAt }) => addCustomerCartItem(user, input, updatedAt),
        isIn: (now, before) =>
          countOf(now, input.productId) === countOf(before, input.productId) + (input.quantity ?? 1),
      }),
  });
}

export function useUpdateCustomerCartItem() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: ({ itemId, quantity }: { itemId: string; quantity: number }) =>
      mutateCart({
        itemId,
        send: (user, cart) => updateCustomerCartItem(user, itemId, quantity, findLine(cart, itemId), cart.updatedAt),
        isIn: (now) => findLine(now, itemId)?.qty === quantity,
      }),
  });
}

export function useRemoveCustomerCartItem() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: (itemId: string) =>
      mutateCart({
        itemId,
        send: (user, cart) => removeCustomerCartItem(user, itemId, findLine(cart, itemId), cart.updatedAt),
        isIn: (now) => !findLine(now, itemId),
      }),
  });
}

export function useClearCustomerCart() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: () =>
      mutateCart({
        send: (user, { updatedAt }) => clearCustomerCart(user, updatedAt),
        isIn: ({ items }) => items.length === 0,
      }),
  });
}

type ReorderInput = {
  orderId: string;
  /** The version of the basket that the person agreed to change. */
  expectedCartUpdatedAt: string | null;
};

export function useReorderCustomerCart() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: ({ orderId, expectedCartUpdatedAt }: ReorderInput) =>
      mutateCart({
        send: (user) => reorderCustomerCart(user, orderId, expectedCartUpdatedAt),
        isIn: ({ items, updatedAt }) => items.length > 0 && updatedAt !== expectedCartUpdatedAt,
      }),
  });
}

function findLine({ items }: CustomerBackendCart, itemId: string): CustomerCartItem | undefined {
  return items.find(({ id, cartItemId }) => id === itemId || cartItemId === itemId);
}

function countOf({ items }: CustomerBackendCart, productId: string): number {
  return items.reduce((sum, item) => (item.productId === productId ? sum + item.qty : sum), 0);
}
