import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { customerCheckoutAttempts } from '@/checkout/attempt/attemptStore';
import { hasStatus, isAnswerMissing, isConflict, isOutdated } from '@/core/apiError';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import type { OwnedCollectionAnswer } from '../ownedCollection';
import { resolveCentralAttempt, retryOwnedCollection } from '../ownedCollection.api';
import { changesItsOrders } from '../paidOrders';
import { ownedShamCashRetryKey, type PendingCentralRetry, parsePendingRetry } from './centralRetry';

/** The new payment, or why the server has refused the renewal. */
type Renewed = OwnedCollectionAnswer & { refusal?: unknown };

/** When the last answer to a request was lost, by idempotency key. */
const lostAt = new Map<string, number>();

/** How long the server may still be working on a request whose answer was lost. */
const WORKED_ON_MS = 60_000;

/**
 * Renews a payment that ended without money, so that its orders can still be paid. However often it is tried, at most
 * one new payment is created.
 */
export function useCentralRetry(collectionId: string) {
  const { customer } = useCustomer();
  const cache = useQueryClient();
  const storageKey = ownedShamCashRetryKey(customer, collectionId);
  const queryKey = ['central-retry-attempt', storageKey];
  const pending = useRead({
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
  async function follow({ id: userId, tenantId }: MobileSession, answer: OwnedCollectionAnswer) {
    const successor = answer.collection?.id;
    const owner = { userId, tenantId: tenantId ?? null };
    if (successor) await customerCheckoutAttempts.followRenewal(owner, collectionId, successor).catch(() => undefined);
    return answer;
  }

  async function find(session: MobileSession, { idempotencyKey }: PendingCentralRetry) {
    return follow(session, await resolveCentralAttempt(session, idempotencyKey));
  }

  async function renew(session: MobileSession, request: PendingCentralRetry): Promise<Renewed> {
    // Stored before it is sent, since the app may be closed at any moment.
    await keep(request);
    try {
      return await follow(session, await retryOwnedCollection(session, request));
    } catch (failure) {
      if (isAnswerMissing(failure)) lostAt.set(request.idempotencyKey, Date.now());
      const answer = await find(session, request);
      if (answer.collection) return answer;
      const isWorkedOn = isConflict(failure) && Date.now() - (lostAt.get(request.idempotencyKey) ?? 0) < WORKED_ON_MS;
      // Servers refuse an offer that has expired in different ways. Sent again, it would be refused for ever.
      if (isWorkedOn || !(isOutdated(failure) || hasStatus(failure, 400))) throw failure;
      await keep(null);
      return { ...answer, refusal: failure };
    }
  }

  return {
    pending,
    /**
     * Resolves to the new payment, or to the refusal of the server: then the stored request is deleted. Rejects while the
     * outcome is unknown, and the request stays for the next try. Rejects with a `StorageError` when the phone could not
     * store the request: then nothing was sent.
     */
    retry: useCommand({ ...changesItsOrders, role: 'customer', plan: renew }).mutateAsync,
    /** Resolves to the payment that an earlier request has created, or to none when there is none yet. */
    findSuccessor: useCommand({ ...changesItsOrders, role: 'customer', plan: find }).mutateAsync,
    forget: () => keep(null),
  };
}
