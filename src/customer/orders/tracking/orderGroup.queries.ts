import { skipToken, useQueryClient } from '@tanstack/react-query';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { readOrderGroupReceipt } from '@/checkout/orderGroups';
import { beforeSending, isConflict } from '@/core/apiError';
import { hasFailed } from '@/core/queryCache';
import { runCommand } from '@/core/runCommand';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import {
  type CustomerOrderGroup,
  decideCustomerOrderGroup,
  type GroupDecision,
  getCustomerOrderGroup,
  waitsForCustomer,
} from './orderGroup';

const GROUP_POLLING_MS = 10_000;

const groupKey = (groupId: string | undefined) => ['customer-order-group', groupId];

/** Id of the group of orders that were placed together. Where the order does not name it, the device has stored it. */
export function useOrderGroupId({ id: orderId, orderGroupId }: CustomerOrder) {
  const customer = useSession('customer');
  const receipt = useRead({
    queryKey: ['customer-order-group-receipt', orderId],
    queryFn: customer && !orderGroupId ? () => readOrderGroupReceipt(customer, orderId) : skipToken,
  });
  return { receipt, groupId: orderGroupId ?? receipt.data ?? undefined };
}

export function useCustomerOrderGroup(order: CustomerOrder) {
  const customer = useSession('customer');
  const { receipt, groupId } = useOrderGroupId(order);
  const group = useRead({
    queryKey: groupKey(groupId),
    queryFn: customer && groupId ? () => getCustomerOrderGroup(customer, groupId) : skipToken,
    refetchInterval: GROUP_POLLING_MS,
  });
  // Without the stored group id it is unknown whether there is a group at all.
  const read = !groupId && hasFailed(receipt) ? receipt : group;
  return { group: group.data, isUnread: read.isError || hasFailed(read), readAgain: () => read.refetch() };
}

/** The group has changed since the customer was asked about it. */
export class GroupChangedError extends ChangedMeanwhileError {
  readonly group: CustomerOrderGroup;

  constructor(group: CustomerOrderGroup) {
    super();
    this.group = group;
  }
}

type Decision = { asked: CustomerOrderGroup; decision: GroupDecision };

export function useDecideOrderGroup() {
  const cache = useQueryClient();
  return useCommand({
    role: 'customer',
    plan: async (session, { asked, decision }: Decision) => {
      const { id, revision: expectedRevision } = asked;
      const queryKey = groupKey(id);
      const read = async () => {
        await cache.cancelQueries({ queryKey });
        return cache.fetchQuery({ queryKey, queryFn: () => getCustomerOrderGroup(session, id), staleTime: 0 });
      };
      return runCommand({
        record: `order-group ${id}`,
        intent: decision,
        before: await beforeSending(read()),
        send: async (before, keyFor) => {
          if (before.revision !== expectedRevision) throw new GroupChangedError(before);
          const body = { decision, expectedRevision };
          const idempotencyKey = `group-decision:${keyFor(body)}`;
          await decideCustomerOrderGroup(session, id, { ...body, idempotencyKey }).catch(async (error: unknown) => {
            // Another phone was faster. The question may be over now, but not by this decision.
            throw isConflict(error) ? new GroupChangedError(await read().catch(() => before)) : error;
          });
          // The server only confirms. The question goes at once, as the next read may be lost.
          const decided = { ...before, status: 'DECIDED', decision: null };
          cache.setQueryData(queryKey, decided);
          return decided;
        },
        read,
        isDone: (now) => !waitsForCustomer(now),
      });
    },
    // Every order of the group may have changed, and the basket with them, so everything is read again.
    changes: () => [[]],
    endsWithRead: true,
  });
}
