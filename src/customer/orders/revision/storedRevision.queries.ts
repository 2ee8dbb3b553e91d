import { skipToken, useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  type PendingCustomerOrderRevision,
  readPendingCustomerOrderRevision,
} from '@/checkout/revision/pendingRevision';
import { readCustomerOrderRevisionDraft } from '@/checkout/revision/storedRevision';
import { useAuth } from '@/core/auth/AuthProvider';
import { type EditedOrder, editOrder, withRequested } from './revision';

export type RevisionStart = {
  edited: EditedOrder;
  /** The order in the version that the change starts from. */
  base: CustomerOrder;
  pending: PendingCustomerOrderRevision | null;
};

/** How the change of an order stood when the person was last at it. */
export function useStoredRevision(order: CustomerOrder | undefined) {
  const { user } = useAuth();
  return useQuery({
    // Each visit reads for itself: what an earlier one began with is out of date.
    queryKey: ['order-revision', useId()],
    queryFn: order && user ? () => readStoredRevision(order, user.id) : skipToken,
    gcTime: 0,
  });
}

async function readStoredRevision(order: CustomerOrder, userId: string): Promise<RevisionStart> {
  const draft = await readCustomerOrderRevisionDraft(order.id, userId, order.updatedAt);
  const { items, address } = draft?.storeId === order.storeId ? draft : editOrder(order);
  const edited = { items, address, expectedUpdatedAt: order.updatedAt };
  const pending = await readPendingCustomerOrderRevision(order.id);
  return { edited: pending ? withRequested(edited, pending.input, order) : edited, base: order, pending };
}
