import type { CustomerOrder } from '@/business/orders/customerOrders';
import { ApiError, hasStatus, refusalDetails, UnsentError } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { CheckoutConfirmResult } from '../confirmation';
import { hasRemainingShamCash } from '../shamCash';
import type { CheckoutAttempt } from './attempt';

// These functions tell what an answer, a payment or an order proves about a confirmation. Without proof, the attempt
// stays open.

const QUOTE_REFUSALS = [
  'DELIVERY_QUOTE_CHANGED',
  'DELIVERY_QUOTE_EXPIRED',
  'DELIVERY_QUOTE_REQUIRED',
  'DELIVERY_QUOTE_INVALID',
];
const REQUEST_REFUSALS = ['UNAUTHORIZED', 'INVALID_QUERY', 'MUTATION_ORIGIN_REJECTED', 'CHECKOUT_REQUEST_INVALID'];

const codeOf = (error: unknown) => asString(refusalDetails(error).code);

/** Whether the server refuses the delivery price that the customer has seen, because it has changed or expired. */
export function isQuoteRefused(error: unknown): boolean {
  return QUOTE_REFUSALS.includes(codeOf(error));
}

/** Whether the server has not processed the request: it never left the phone, or its session was refused. */
export function wasNeverProcessed(error: unknown): boolean {
  return error instanceof UnsentError || hasStatus(error, 401);
}

/** Whether the server has said that it did not create an order. */
export function definitivePreConfirmRejection(error: unknown): boolean {
  const status = error instanceof ApiError ? error.status : undefined;
  if (status === 409) return isQuoteRefused(error);
  return (status === 400 || status === 401 || status === 403) && REQUEST_REFUSALS.includes(codeOf(error));
}

/**
 * Whether the answer to a repeated request proves that there is no order. Under the same idempotency key, an order of
 * the first request would have come back. Most conflicts (409) prove nothing: the first request may still be in
 * progress.
 */
export function isRefusedAgain(error: unknown): boolean {
  // The refusal of a session says nothing about an order that the first request may have created.
  if (wasNeverProcessed(error)) return false;
  if (definitivePreConfirmRejection(error)) return true;
  return error instanceof ApiError && (error.status === 400 || error.status === 422) && codeOf(error) !== '';
}

export function hasCreatedOrder({ success, orderCreated }: CheckoutConfirmResult): boolean {
  return success && orderCreated;
}

/** Whether the answer gives a reason why there is no order. Without a reason it proves nothing. */
export function refusesOrder(answer: CheckoutConfirmResult): boolean {
  const { success, orderCreated, orderId, code, reason } = answer;
  return !success && !orderCreated && !orderId && Boolean(code || reason);
}

/** Whether the payment in the answer was opened for this very request. */
export function isPaymentOf(attempt: CheckoutAttempt, { shamCash }: CheckoutConfirmResult): boolean {
  const { request, shamCashRequestBinding: binding, shamCashCollectionId: collectionId } = attempt;
  return (
    shamCash?.idempotencyKey === request.idempotencyKey &&
    (binding === undefined || shamCash.requestBinding === binding) &&
    (collectionId === undefined || shamCash.collectionId === collectionId)
  );
}

/** Whether the server has closed this very request before there was a payment or an order. */
export function isClosureOf(attempt: CheckoutAttempt, answer: CheckoutConfirmResult): boolean {
  const { shamCashClosure: closure } = answer;
  return (
    attempt.shamCashCollectionId === undefined &&
    attempt.shamCashRequestBinding !== undefined &&
    closure?.requestBinding === attempt.shamCashRequestBinding &&
    closure.idempotencyKey === attempt.request.idempotencyKey &&
    answer.success &&
    !answer.orderCreated &&
    !answer.cartCleared &&
    answer.orderConfirmed === false &&
    answer.paymentRequired === false
  );
}

/** The fields of a wallet payment that tell how it has ended. */
export type SettledCollection = {
  id: string;
  status: string;
  verifiedAt: string | null;
  receivedMinor: string;
  refundedMinor: string;
  orders: { orderId: string }[];
};

/** Whether this is the payment that the order of the attempt waits for. */
function paysFor(attempt: CheckoutAttempt, { id, orders }: SettledCollection): boolean {
  const { shamCashCollectionId, shamCashOrderId } = attempt;
  return shamCashCollectionId === id && orders.some(({ orderId }) => orderId === shamCashOrderId);
}

export function isPaidBy(attempt: CheckoutAttempt, collection: SettledCollection): boolean {
  const isVerified = collection.status === 'VERIFIED_PAID' && !Number.isNaN(Date.parse(collection.verifiedAt ?? ''));
  return isVerified && paysFor(attempt, collection);
}

/** How the payment has ended without paying for the order: cancelled, or refunded in full. Null otherwise. */
export function endingOf(attempt: CheckoutAttempt, collection: SettledCollection): 'CANCELLED' | 'REFUNDED' | null {
  if (!paysFor(attempt, collection)) return null;
  const { status, receivedMinor, refundedMinor } = collection;
  if (status === 'CANCELLED') return 'CANCELLED';
  const isRefunded =
    status === 'REFUNDED' &&
    hasRemainingShamCash(receivedMinor) &&
    hasRemainingShamCash(refundedMinor) &&
    BigInt(refundedMinor) >= BigInt(receivedMinor);
  return isRefunded ? 'REFUNDED' : null;
}

export function isPaidOrder({ paymentStatus }: CustomerOrder): boolean {
  return paymentStatus === 'PAID' || paymentStatus === 'CAPTURED';
}
