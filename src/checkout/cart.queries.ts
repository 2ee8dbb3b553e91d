import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { customerScope } from '@/accounts/useCustomer';
import { useAuth } from '@/core/auth/AuthProvider';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { requireUser, sessionGuard } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import type { CustomerBackendCart, CustomerCartAddInput, CustomerCartItem, SupportedCustomerCart } from './cart';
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

function cartQuery(user: MobileSession | null) {
  return customerCartQueryOptions([...qk.customer.cart(), ...customerScope(user)], async () =>
    fetchCustomerBackendCart(requireUser(user)),
  );
}

export function useCustomerBackendCart() {
  const { user } = useAuth();
  return useQuery({ ...cartQuery(user), enabled: user?.role === 'customer', refetchInterval: untilFirstAnswer });
}

/** A change of the basket, and how to see whether it was made when its answer was lost on the way. */
type CartChange = {
  /** What the person wants, which the same press again wants, too. */
  wish: unknown;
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

  async function mutateCart({ wish, itemId, send, isIn }: CartChange): Promise<CustomerBackendCart> {
    const assertCurrentSession = sessionGuard();
    const session = requireUser(user);
    const before = await readCart(itemId);
    assertCurrentSession();
    return settle<CustomerBackendCart>({
      record: `cart ${session.id}`,
      wish,
      before,
      send: async (current) => {
        const answer = await send(session, current);
        const cart = await cacheCustomerCartMutation(cache, query.queryKey, answer, assertCurrentSession);
        dropStateOfOldCart();
        return cart;
      },
      read: () => {
        dropStateOfOldCart();
        return rereadCart(assertCurrentSession);
      },
      isDone: (now, then) => now.supported && isIn(now, then),
    });
  }

  /** A failure leaves the basket marked as out of date, so that a screen that shows it reads it again. */
  async function rereadCart(assertCurrentSession: () => void): Promise<CustomerBackendCart> {
    try {
      return await readCustomerCartCache(cache, query, { fresh: true, assertCurrentSession });
    } catch (error) {
      assertCurrentSession();
      void cache.invalidateQueries({ queryKey: query.queryKey, exact: true });
      throw error;
    }
  }

  /** Prices and payments were made for the basket as it was. */
  function dropStateOfOldCart(): void {
    const scope = customerScope(user);
    clearPendingCustomerPaymentSession();
    cache.removeQueries({ queryKey: [...qk.customer.paymentIntent(), ...scope] });
    void cache.invalidateQueries({ queryKey: [...qk.customer.quote(), ...scope] });
  }

  return mutateCart;
}

export function useAddCustomerCartItem() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: (input: CustomerCartAddInput) => {
      const { expectedCartUpdatedAt: _, ...wish } = input;
      return mutateCart({
        wish: ['add', wish],
        send: (user, { updatedAt }) => addCustomerCartItem(user, input, updatedAt),
        isIn: (now, before) => hasGrown(before, now, [{ ...input, quantity: input.quantity ?? 1 }]),
      });
    },
  });
}

export function useUpdateCustomerCartItem() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: ({ itemId, quantity }: { itemId: string; quantity: number }) =>
      mutateCart({
        wish: ['update', itemId, quantity],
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
        wish: ['remove', itemId],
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
        wish: 'clear',
        send: (user, { updatedAt }) => clearCustomerCart(user, updatedAt),
        isIn: ({ items }) => items.length === 0,
      }),
  });
}

type Wanted = { productId: string; quantity: number };

type ReorderInput = {
  orderId: string;
  /** What the order holds, and the basket after it. */
  items: Wanted[];
  /** The version of the basket that the person agreed to change. */
  expectedCartUpdatedAt: string | null;
};

export function useReorderCustomerCart() {
  const mutateCart = useCartMutationCache();
  return useMutation({
    mutationFn: ({ orderId, items, expectedCartUpdatedAt }: ReorderInput) =>
      mutateCart({
        wish: ['reorder', orderId],
        send: (user) => reorderCustomerCart(user, orderId, expectedCartUpdatedAt),
        isIn: (now, before) => hasGrown(before, now, items),
      }),
  });
}

/** The products stand in the basket as often as before and as wanted. */
function hasGrown(before: CustomerBackendCart, now: CustomerBackendCart, wanted: Wanted[]): boolean {
  const products = new Set(wanted.map(({ productId }) => productId));
  const count = ({ items }: CustomerBackendCart) => sumOf(items.filter(({ productId }) => products.has(productId)));
  return count(now) === count(before) + sumOf(wanted);
}

const sumOf = (items: { quantity: number }[]) => items.reduce((sum, { quantity }) => sum + quantity, 0);

function findLine({ items }: CustomerBackendCart, itemId: string): CustomerCartItem | undefined {
  return items.find(({ id, cartItemId }) => id === itemId || cartItemId === itemId);
}
