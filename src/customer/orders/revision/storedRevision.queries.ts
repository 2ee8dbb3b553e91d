import { skipToken } from '@tanstack/react-query';
import { useId } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  type PendingCustomerOrderRevision,
  readPendingCustomerOrderRevision,
} from '@/checkout/revision/pendingRevision';
import { readCustomerOrderRevisionDraft } from '@/checkout/revision/storedRevision';
import { useAuth } from '@/core/auth/AuthProvider';
import { useRead } from '@/ui/reads/useRead';
import { type EditedOrder, editOrder, rebaseAddress, withRequested } from './revision';

export type RevisionStart = {
  edited: EditedOrder;
  /** The version of the order from which the change starts. */
  base: CustomerOrder;
  pending: PendingCustomerOrderRevision | null;
};

/** The customer's unfinished change of an order, as the device has stored it. */
export function useStoredRevision(order: CustomerOrder | undefined) {
  const { user } = useAuth();
  return useRead({
    // A key of its own for each visit: the start of an earlier visit is out of date.
    queryKey: ['order-revision', useId()],
    queryFn: order && user ? () => readStoredRevision(order, user.id) : skipToken,
    // The start of what the customer is changing, which another read would discard.
    staleTime: 'static',
    gcTime: 0,
  });
}

async function readStoredRevision(order: CustomerOrder, userId: string): Promise<RevisionStart> {
  const draft = await readCustomerOrderRevisionDraft(order.id, userId, order.updatedAt);
  const { items, address } = draft?.storeId === order.storeId ? draft : editOrder(order);
  const edited = { items, address, expectedUpdatedAt: order.updatedAt };
  const pending = await readPendingCustomerOrderRevision(order.id);
  if (!pending) return { edited, base: order, pending };
  const requested = withRequested(edited, pending.input, order);
  const now = editOrder(order).address;
  // Another phone may have moved the order since.
  requested.address = rebaseAddress(requested.address, pending.addressBefore ?? now, now);
  return { edited: requested, base: order, pending };
}
