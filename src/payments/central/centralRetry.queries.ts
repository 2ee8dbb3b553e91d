import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { customerCheckoutAttempts } from '@/checkout/attempt/attemptStore';
import { isConflict } from '@/core/apiError';
import { requireUser } from '@/core/session/guard';
import { storage } from '@/platform/storage';
import { resolveCentralAttempt, retryOwnedCollection } from '../ownedCollection.api';
import { ownedShamCashRetryKey, type PendingCentralRetry, parsePendingRetry } from './centralRetry';

/**
 * Renews a payment that ended without money, so that its orders can still be paid. However often it is tried, at most
 * one new payment is created.
 */
export function useCentralRetry(collectionId: string) {
  const { customer } = useCustomer();
  const cache = useQueryClient();
  const storageKey = ownedShamCashRetryKey(customer, collectionId);
  const queryKey = ['central-retry-attempt', storageKey];
  const pending = useQuery({
    queryKey,
    queryFn: storageKey ? async () => parsePendingRetry(await storage.read(storageKey), collectionId) : skipToken,
    // Where the phone could not delete a request, only the cache knows that it is over.
    staleTime: 'static',
    gcTime: Number.POSITIVE_INFINITY,
  });

  async function keep(request: PendingCentralRetry | null): Promise<void> {
    const key = requireUser(storageKey);
    // A request that cannot be deleted does no harm: it still leads to the new payment.
    await (request ? storage.write(key, JSON.stringify(request)) : storage.remove(key).catch(() => undefined));
    await cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, request);
  }

  /**
   * Lets a checkout that waits for the ended payment wait for the new one. When that fails, the new payment is valid
   * all the same.
   */
  async function follow(successor: string): Promise<string> {
    const { id: userId, tenantId = null } = requireUser(customer);
    await customerCheckoutAttempts.followRenewal({ userId, tenantId }, collectionId, successor).catch(() => undefined);
    return successor;
  }

  async function findSuccessor({ idempotencyKey }: PendingCentralRetry): Promise<string | undefined> {
    const { collection } = await resolveCentralAttempt(requireUser(customer), idempotencyKey);
    return collection ? follow(collection.id) : undefined;
  }

  /**
   * Resolves to the id of the new payment, or to undefined when the server has refused the renewal: then the stored
   * request is deleted. Rejects while the outcome is unknown, and the request stays for the next try. Rejects with a
   * `StorageError` when the phone could not store the request: then nothing was sent.
   */
  async function retry(request: PendingCentralRetry): Promise<string | undefined> {
    const session = requireUser(customer);
    // Stored before it is sent, since the app may be closed at any moment.
    await keep(request);
    try {
      return await follow((await retryOwnedCollection(session, request)).collection.id);
    } catch (failure) {
      const successor = await findSuccessor(request);
      if (!successor && !isConflict(failure)) throw failure;
      if (!successor) await keep(null);
      return successor;
    }
  }

  return { pending, retry, findSuccessor, forget: () => keep(null) };
}
