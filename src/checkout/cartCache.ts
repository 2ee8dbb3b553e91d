import { type QueryClient, type QueryKey, queryOptions } from '@tanstack/react-query';
import { asRecord, asString } from '@/core/coercion';
import { keepPlaces } from '@/core/keepPlaces';
import type { CustomerBackendCart } from './cart';

type SessionCheck = () => void;
type CartFetcher = () => Promise<CustomerBackendCart>;

/**
 * What the cache keeps when a basket arrives. Answers overtake each other, so an older state of the same basket never
 * replaces a newer one.
 */
export function newerCustomerCart<Cart>(cached: Cart | undefined, incoming: Cart): Cart {
  const [before, now] = [asRecord(cached), asRecord(incoming)];
  const isSameCart = Boolean(before.id) && before.id === now.id;
  const isNewer = Date.parse(asString(before.updatedAt)) > Date.parse(asString(now.updatedAt));
  return cached !== undefined && isSameCart && isNewer ? cached : incoming;
}

const keepLines = keepPlaces('items');

export function customerCartQueryOptions(queryKey: QueryKey, queryFn: CartFetcher) {
  return queryOptions({
    queryKey,
    queryFn,
    retry: false,
    structuralSharing: (cached, incoming) => keepLines(cached, newerCustomerCart(cached, incoming)),
  });
}

type CartQuery = ReturnType<typeof customerCartQueryOptions>;

/** Reads the basket from the server, whatever is cached. `fresh` also cancels a read that is already under way. */
export async function readCustomerCartCache(
  cache: QueryClient,
  query: CartQuery,
  { fresh = false, assertCurrentSession }: { fresh?: boolean; assertCurrentSession?: SessionCheck } = {},
): Promise<CustomerBackendCart> {
  const { queryKey } = query;
  assertCurrentSession?.();
  if (fresh) {
    await cache.cancelQueries({ queryKey, exact: true });
    assertCurrentSession?.();
  }
  await cache.fetchQuery({ ...query, staleTime: 0 });
  assertCurrentSession?.();
  const cart = cache.getQueryData(queryKey);
  if (!cart) throw new Error('Cart refresh interrupted.');
  return cart;
}

/** Stores the answer of a change. A read that is under way may have been answered before the change, so it ends here. */
export async function cacheCustomerCartMutation(
  cache: QueryClient,
  queryKey: QueryKey,
  cart: CustomerBackendCart,
  assertCurrentSession: SessionCheck,
): Promise<CustomerBackendCart> {
  assertCurrentSession();
  const cancelled = cache.cancelQueries({ queryKey, exact: true });
  const stored = cache.setQueryData<CustomerBackendCart>(queryKey, (cached) => newerCustomerCart(cached, cart));
  await cancelled;
  assertCurrentSession();
  return stored ?? cart;
}
