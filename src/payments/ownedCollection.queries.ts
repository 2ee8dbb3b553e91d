import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { settle } from '@/core/settle';
import type { OwnedCollectionAnswer } from './ownedCollection';
import { type CollectionChange, readOwnedCollection, updateOwnedCollection } from './ownedCollection.api';

const POLLING_MS = 5_000;

/** A payment by wallet, followed for as long as it is on view. */
export function useOwnedCollection(collectionId: string) {
  const { user, customer } = useCustomer();
  const cache = useQueryClient();
  const queryKey = keyOf(mobileSessionOwner(user), collectionId);

  async function look(session: MobileSession): Promise<OwnedCollectionAnswer> {
    const before = cache.getQueryData<OwnedCollectionAnswer>(queryKey);
    const answer = await readOwnedCollection(session, collectionId);
    // What has just been paid for is no longer in the basket.
    const isNews = before?.collection?.verifiedAt === null && answer.collection?.verifiedAt;
    if (isNews) void cache.invalidateQueries({ queryKey: qk.customer.cart() });
    return answer;
  }

  return useQuery({
    queryKey,
    queryFn: customer && collectionId ? () => look(customer) : skipToken,
    staleTime: POLLING_MS,
    refetchInterval: POLLING_MS,
  });
}

export function useReportTransfer(collectionId: string) {
  const change = useCollectionChange(collectionId, ({ collection }) => Boolean(collection?.reportedAt));
  return useMutation({ mutationFn: () => change({ action: 'REPORT_SENT' }) });
}

/** Asks for the end of a payment. Money that has arrived is looked at before it goes back. */
export function useCancelCollection(collectionId: string) {
  const change = useCollectionChange(collectionId, isCancelled);
  return useMutation({
    mutationFn: (request: { reason: string; idempotencyKey: string }) => change({ action: 'CANCEL', ...request }),
  });
}

const keyOf = (owner: string | null, collectionId: string) => ['central-owned-payment', owner, collectionId];

function useCollectionChange(
  collectionId: string,
  isDone: (now: OwnedCollectionAnswer, before: OwnedCollectionAnswer) => boolean,
) {
  const { customer } = useCustomer();
  const cache = useQueryClient();
  const queryKey = keyOf(mobileSessionOwner(customer), collectionId);

  /** A poll that is under way may have been answered before the change. */
  async function show(answer: OwnedCollectionAnswer): Promise<OwnedCollectionAnswer> {
    await cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, answer);
    return answer;
  }

  return async (change: CollectionChange) => {
    const session = requireUser(customer);
    const read = async () => show(await readOwnedCollection(session, collectionId));
    return settle({
      record: `payment ${collectionId}`,
      wish: change.action,
      before: cache.getQueryData<OwnedCollectionAnswer>(queryKey) ?? (await read()),
      send: async () => show(await updateOwnedCollection(session, collectionId, change)),
      read,
      isDone,
    });
  };
}

/** Of a payment that has arrived, only the orders tell. */
function isCancelled({ collection: now }: OwnedCollectionAnswer, { collection: before }: OwnedCollectionAnswer) {
  if (!now || now.status === 'CANCELLED') return now !== null;
  const wasCancelled = (id: string) =>
    before?.orders.some(({ orderId, status }) => orderId === id && status === 'CANCELLED');
  return now.orders.some(({ orderId, status }) => status === 'CANCELLED' && !wasCancelled(orderId));
}
