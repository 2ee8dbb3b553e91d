import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { readOrderGroupReceipt } from '@/checkout/orderGroups';
import { useAuth } from '@/core/auth/AuthProvider';
import { hasFailed } from '@/core/queryCache';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { randomUuid } from '@/platform/randomId';
import {
  type CustomerOrderGroup,
  decideCustomerOrderGroup,
  type GroupDecision,
  getCustomerOrderGroup,
  waitsForCustomer,
} from './orderGroup';

const GROUP_POLLING_MS = 10_000;

const groupKey = (groupId: string | undefined) => ['customer-order-group', groupId];

/** The group of an order that was placed together with others. Where the order does not name it, the phone knows. */
export function useCustomerOrderGroup({ id: orderId, orderGroupId }: CustomerOrder, isOnView: boolean) {
  const { user } = useAuth();
  const receipt = useQuery({
    queryKey: ['customer-order-group-receipt', orderId],
    queryFn: user && !orderGroupId ? () => readOrderGroupReceipt(user, orderId) : skipToken,
  });
  const groupId = orderGroupId ?? receipt.data ?? undefined;
  const group = useQuery({
    queryKey: groupKey(groupId),
    queryFn: user && groupId ? () => getCustomerOrderGroup(user, groupId) : skipToken,
    refetchInterval: isOnView && GROUP_POLLING_MS,
  });
  // Without the phone's record nobody knows whether there is a group at all.
  const read = !groupId && hasFailed(receipt) ? receipt : group;
  return { group: group.data, isUnread: read.isError || hasFailed(read), readAgain: () => read.refetch() };
}

/** The group is no longer the one that the customer was asked about. */
export class GroupChangedError extends Error {
  readonly group: CustomerOrderGroup;

  constructor(group: CustomerOrderGroup) {
    super('The order group has changed.');
    this.group = group;
  }
}

export function useDecideOrderGroup() {
  const { user } = useAuth();
  const cache = useQueryClient();
  /** The same decision about the same state of the group is one command, however often it is sent. */
  const keys = useRef(new Map<string, string>());

  return async (asked: CustomerOrderGroup, decision: GroupDecision): Promise<void> => {
    const session = requireUser(user);
    const { id, revision } = asked;
    const slot = `${id} ${revision} ${decision}`;
    const idempotencyKey = keys.current.get(slot) ?? `group-decision:${randomUuid()}`;
    keys.current.set(slot, idempotencyKey);

    const read = async () => {
      await cache.cancelQueries({ queryKey: groupKey(id) });
      return cache.fetchQuery({
        queryKey: groupKey(id),
        queryFn: () => getCustomerOrderGroup(session, id),
        staleTime: 0,
      });
    };
    const assertUnchanged = (now: CustomerOrderGroup) => {
      if (now.revision !== revision) throw new GroupChangedError(now);
    };

    try {
      await settle({
        record: `order-group ${id}`,
        wish: decision,
        before: await read(),
        send: async (before) => {
          assertUnchanged(before);
          await decideCustomerOrderGroup(session, id, { decision, expectedRevision: revision, idempotencyKey });
          return before;
        },
        read,
        isDone: (now) => !waitsForCustomer(now),
      });
    } finally {
      // Every order of the group may have changed, and the basket with them.
      void cache.invalidateQueries();
    }
  };
}
