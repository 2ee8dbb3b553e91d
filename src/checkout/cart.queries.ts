import { type Query, type QueryClient, useQueryClient } from '@tanstack/react-query';
import { customerScope } from '@/accounts/useCustomer';
import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import { requireUser, sessionGuard } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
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
import type { CheckoutQuote } from './quote';

function cartQuery(user: MobileSession | null) {
  return customerCartQueryOptions([...qk.customer.cart(), ...customerScope(user)], async () =>
    fetchCustomerBackendCart(requireUser(user)),
  );
}

export function useCustomerBackendCart() {
  const customer = useSession('customer');
  return useRead({ ...cartQuery(customer), enabled: customer !== null });
}

/** Reads the basket once, for a decision that depends on what it holds now. */
export function readCustomerBackendCart(cache: QueryClient, customer: MobileSession): Promise<CustomerBackendCart> {
  return readCustomerCartCache(cache, cartQuery(customer), { fresh: true });
}

/** A change of the basket, and how to tell whether it was made when its answer was lost. */
type CartChange = {
  /** What the customer wants. Pressing the same button again has the same intent. */
  intent: unknown;
  form?: string;
  /** The line that changes. A cached basket without it is read again before anything is sent. */
  itemId?: string;
  send: (user: MobileSession, cart: CustomerBackendCart) => Promise<CustomerBackendCart>;
  isMade: (now: SupportedCustomerCart, before: CustomerBackendCart) => boolean;
  /**
   * Whether the change may still be made after the basket has changed elsewhere: what the customer decided about is the
   * same.
   */
  stillHolds?: (now: CustomerBackendCart, before: CustomerBackendCart) => boolean;
};

/**
 * Command for one kind of change. All changes of the basket go through here; the result is the basket that the cache
 * now holds.
 */
function useCartCommand<Input>(changeFor: (input: Input) => CartChange) {
  const cache = useQueryClient();
  return useCommand<Input, CustomerBackendCart>({
    role: 'customer',
    plan: (user, input) => mutateCart(cache, user, changeFor(input)),
  });
}

async function mutateCart(
  cache: QueryClient,
  user: MobileSession,
  { intent, form, itemId, send, isMade, stillHolds }: CartChange,
): Promise<CustomerBackendCart> {
  const assertCurrentSession = sessionGuard();
  const query = cartQuery(user);
  const cached = cache.getQueryData(query.queryKey);
  const isKnown = cached && (itemId === undefined || findLine(cached, itemId));
  const before = isKnown ? cached : await beforeSending(readCustomerCartCache(cache, query));
  assertCurrentSession();

  /** Drops prices and payments that were made for the basket before the change. */
  function dropStateOfOldCart(): void {
    const scope = customerScope(user);
    const quotes = [...qk.customer.quote(), ...scope];
    clearPendingCustomerPaymentSession();
    cache.removeQueries({ queryKey: [...qk.customer.paymentIntent(), ...scope] });
    // The next step would still name a dish that the customer has just taken out because it had run out.
    cache.removeQueries({ queryKey: quotes, type: 'inactive', predicate: isRefused });
    void cache.invalidateQueries({ queryKey: quotes });
  }

  return runCommand<CustomerBackendCart>({
    record: `cart ${user.id}`,
    intent,
    form,
    before,
    send: async (current) => {
      const answer = await send(user, current);
      const cart = await cacheCustomerCartMutation(cache, query.queryKey, answer, assertCurrentSession);
      dropStateOfOldCart();
      return cart;
    },
    read: async () => {
      dropStateOfOldCart();
      try {
        return await readCustomerCartCache(cache, query, { fresh: true, assertCurrentSession });
      } catch (error) {
        assertCurrentSession();
        // Marked as out of date, so that a screen that shows it reads it again.
        void cache.invalidateQueries({ queryKey: query.queryKey, exact: true });
        throw error;
      }
    },
    isDone: (now, then) => now.supported && isMade(now, then),
    stillHolds,
  });
}

/** Whether the last answer to a read of the price was that the basket cannot be ordered. */
function isRefused({ state }: Query): boolean {
  return state.status === 'error' || (state.data as CheckoutQuote | undefined)?.checkoutAvailable === false;
}

export function useAddCustomerCartItem() {
  return useCartCommand(({ form, ...input }: CustomerCartAddInput & Pick<CartChange, 'form'>) => {
    const { expectedCartUpdatedAt: _, ...intent } = input;
    return {
      intent: ['add', intent],
      form,
      send: (user, { updatedAt }) => addCustomerCartItem(user, input, updatedAt),
      isMade: (now, before) => amountOf([input], now) === amountOf([input], before) + thousandths(input.quantity ?? 1),
      stillHolds: () => true,
    };
  });
}

export function useUpdateCustomerCartItem() {
  return useCartCommand(({ itemId, quantity }: { itemId: string; quantity: number }) => ({
    intent: ['update', itemId, quantity],
    itemId,
    send: (user, cart) => updateCustomerCartItem(user, itemId, quantity, findLine(cart, itemId), cart.updatedAt),
    isMade: (now) => findLine(now, itemId)?.qty === quantity,
    stillHolds: isSameLine(itemId),
  }));
}

export function useRemoveCustomerCartItem() {
  return useCartCommand((itemId: string) => ({
    intent: ['remove', itemId],
    itemId,
    send: (user, cart) => removeCustomerCartItem(user, itemId, findLine(cart, itemId), cart.updatedAt),
    isMade: (now) => !findLine(now, itemId),
    stillHolds: isSameLine(itemId),
  }));
}

export function useClearCustomerCart() {
  return useCartCommand<void>(() => ({
    intent: 'clear',
    send: (user, { updatedAt }) => clearCustomerCart(user, updatedAt),
    isMade: ({ items }) => items.length === 0,
  }));
}

type Wanted = { productId: string };

type ReorderInput = {
  orderId: string;
  /** Products of the order, which the basket holds afterwards. */
  items: Wanted[];
  /** The version of the basket that the customer agreed to change. */
  expectedCartUpdatedAt: string | null;
};

export function useReorderCustomerCart() {
  return useCartCommand(({ orderId, items, expectedCartUpdatedAt }: ReorderInput) => ({
    intent: ['reorder', orderId],
    send: (user) => reorderCustomerCart(user, orderId, expectedCartUpdatedAt),
    // By how much does not count: free pieces of the order may come into the basket, or not.
    isMade: (now, before) => amountOf(items, now) > amountOf(items, before),
  }));
}

const isSameLine = (itemId: string) => (now: CustomerBackendCart, before: CustomerBackendCart) =>
  findLine(now, itemId)?.qty === findLine(before, itemId)?.qty;

/** How much of these products the basket holds, in thousandths. */
function amountOf(wanted: Wanted[], { items }: CustomerBackendCart): number {
  const products = new Set(wanted.map(({ productId }) => productId));
  return items.reduce((sum, line) => sum + (products.has(line.productId) ? thousandths(line.quantity) : 0), 0);
}

/** Fractions, such as 1.1 and 2.2 kilos, do not add up exactly. */
const thousandths = (quantity: number) => Math.round(quantity * 1000);

function findLine({ items }: CustomerBackendCart, itemId: string): CustomerCartItem | undefined {
  return items.find(({ id, cartItemId }) => id === itemId || cartItemId === itemId);
}
