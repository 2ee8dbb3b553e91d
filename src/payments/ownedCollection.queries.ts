import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { normalizeOrderStatus, phaseOf } from '@/business/orders/orderStatus';
import { afterSending, beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import { mobileSessionOwner } from '@/core/session/revision';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { goesOn, type OwnedCollectionAnswer } from './ownedCollection';
import { type CollectionChange, readOwnedCollection, updateOwnedCollection } from './ownedCollection.api';
import { changesItsOrders } from './paidOrders';
import { useRememberReportedTransfer } from './reportedTransfer.queries';

const POLLING_MS = 5_000;

/** One payment of the signed-in customer, read again every few seconds while it is on view. */
export function useOwnedCollection(collectionId: string) {
  const { user, customer } = useCustomer();
  const payment = useRead({
    queryKey: keyOf(mobileSessionOwner(user), collectionId),
    queryFn: customer && collectionId ? () => readOwnedCollection(customer, collectionId) : skipToken,
    refetchInterval: POLLING_MS,
  });
  useRememberReportedTransfer(collectionId, payment.data?.collection?.reportedAt);
  return payment;
}

export function useReportTransfer(collectionId: string) {
  return useCollectionCommand<void>(collectionId, {
    change: () => ({ action: 'REPORT_SENT' }),
    isDone: ({ collection: now }, { collection: before }) =>
      Boolean(now?.reportedAt) && (now?.status !== 'PARTIALLY_PAID' || now.reportedAt !== before?.reportedAt),
  });
}

/** Cancels a payment. Money that has arrived is refunded after a review. */
export function useCancelCollection(collectionId: string) {
  return useCollectionCommand<string>(collectionId, {
    change: (reason, keyFor) => ({ action: 'CANCEL', reason, idempotencyKey: `central-cancel:${keyFor(reason)}` }),
    isDone: isCancelled,
  });
}

const keyOf = (owner: string | null, collectionId: string) => [...qk.finance.payment(), owner, collectionId];

type CollectionCommand<Input> = {
  change: (input: Input, keyFor: (body: unknown) => string) => CollectionChange;
  isDone: (now: OwnedCollectionAnswer, before: OwnedCollectionAnswer) => boolean;
};

function useCollectionCommand<Input>(collectionId: string, { change, isDone }: CollectionCommand<Input>) {
  const cache = useQueryClient();
  return useCommand<Input, OwnedCollectionAnswer>({
    ...changesItsOrders,
    role: 'customer',
    plan: async (session, input) => {
      const queryKey = keyOf(mobileSessionOwner(session), collectionId);
      /** Cancels a running poll first, since it may have been answered before the change. */
      const show = async (answer: OwnedCollectionAnswer) => {
        await cache.cancelQueries({ queryKey });
        cache.setQueryData(queryKey, answer);
        return answer;
      };
      const read = async () => show(await readOwnedCollection(session, collectionId));
      return runCommand<OwnedCollectionAnswer>({
        record: `payment ${collectionId}`,
        intent: input ?? 'REPORT_SENT',
        before: cache.getQueryData<OwnedCollectionAnswer>(queryKey) ?? (await beforeSending(read())),
        send: async (_, keyFor) => {
          const answer = await updateOwnedCollection(session, collectionId, change(input, keyFor));
          // The server may confirm the change without the payment, which has to stay on view.
          return answer.collection ? show(answer) : afterSending(read());
        },
        read,
        isDone,
      });
    },
  });
}

/**
 * Whether a cancellation was carried out. A payment that has arrived keeps its status, so its orders are compared. One of
 * them may have been cancelled by itself, and then another one still waits for its store.
 */
function isCancelled({ collection: now }: OwnedCollectionAnswer, { collection: before }: OwnedCollectionAnswer) {
  if (!now || now.status === 'CANCELLED') return now !== null;
  const isWaiting = now.orders.filter(goesOn).some(({ status }) => phaseOf(normalizeOrderStatus(status)) === 'placed');
  const wasCancelled = (id: string) =>
    before?.orders.some(({ orderId, status }) => orderId === id && status === 'CANCELLED');
  return !isWaiting && now.orders.some(({ orderId, status }) => status === 'CANCELLED' && !wasCancelled(orderId));
}
