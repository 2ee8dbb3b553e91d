/*
 * Reads a group of orders from the server and sends the customer's decision when some stores in it
 * are not covered. Answers are checked against a schema, from which the group's type is derived.
 * Two small predicates tell whether a decision is open and which one can be taken. The revision
 * read with the group goes back with the decision, so that it refers to the state the customer
 * saw.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { currencyCode } from '@/core/fields';
import { http } from '@/core/http';
import { minorUnits } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

/**
 * status is any string, so an unknown one is accepted and simply does not count as waiting.
 */
const customerOrderGroupSchema = z.object({
  id: z.string().min(1),
  status: z.string(),
  revision: z.int().min(1),
  currency: currencyCode,
  decision: z
    .object({
      required: z.boolean(),
      uncoveredMerchants: z.array(
        z.object({
          merchantId: z.string(),
          merchantName: z.string(),
          orderId: z.string(),
          products: z.array(z.object({ name: z.string(), quantity: z.number().min(0) })),
        }),
      ),
      continueWithoutUncovered: z.object({ available: z.boolean(), revisedTotalMinor: minorUnits.optional() }),
      cancelEntireGroup: z.object({ available: z.boolean() }),
    })
    .nullable(),
});

/** The orders that were placed together, one for each store. */
export type CustomerOrderGroup = z.infer<typeof customerOrderGroupSchema>;
export type GroupDecision = 'CONTINUE_WITHOUT_UNCOVERED' | 'CANCEL_ENTIRE_GROUP';

export function waitsForCustomer({ status }: CustomerOrderGroup): boolean {
  return status === 'WAITING_CUSTOMER_DECISION';
}

/** Whether the customer can take this decision now. Continuing needs a known new total. */
export function canDecide(group: CustomerOrderGroup, decision: GroupDecision): boolean {
  // A null decision ends here too, so the lines below can rely on one being there.
  if (!waitsForCustomer(group) || !group.decision?.required) return false;
  const { continueWithoutUncovered, cancelEntireGroup } = group.decision;
  return decision === 'CANCEL_ENTIRE_GROUP'
    ? cancelEntireGroup.available
    : continueWithoutUncovered.available && continueWithoutUncovered.revisedTotalMinor !== undefined;
}

export async function getCustomerOrderGroup(session: MobileSession, groupId: string): Promise<CustomerOrderGroup> {
  const { orderGroup } = await http({
    path: '/api/customer/order-groups/{groupId}',
    values: { groupId },
    ...call(session),
    answer: z.object({ success: z.literal(true), orderGroup: customerOrderGroupSchema }),
  });
  // Callers cache the answer under the requested id, so another group's answer must not get
  // through.
  if (orderGroup.id !== groupId) throw new Error('GROUP_ID_MISMATCH');
  return orderGroup;
}

type DecisionBody = {
  decision: GroupDecision;
  /** The version of the group that the customer saw when deciding. */
  expectedRevision: number;
  /**
   * Derived by the caller from the decision and the revision, before being added to the body.
   */
  idempotencyKey: string;
};

/**
 * Resolves to nothing, as the answer holds only a confirmation; the new state of the group needs a
 * read of its own.
 */
export async function decideCustomerOrderGroup(
  session: MobileSession,
  groupId: string,
  body: DecisionBody,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/customer/order-groups/{groupId}/decision',
    values: { groupId },
    ...call(session),
    body,
    answer: z.object({ success: z.literal(true) }),
  });
}
