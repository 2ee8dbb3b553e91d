import type { CustomerOrder } from '@/business/orders/customerOrders';
import { ApiError, hasStatus, refusalDetails, UnsentError } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { CheckoutConfirmResult } from '../confirmation';
import { hasRemainingShamCash } from '../shamCash';
import type { CheckoutAttempt } from './attempt';

// What an answer, a payment or an order proves about a confirmation. Whatever does not prove anything leaves it open.

const QUOTE_REFUSALS = [
  'DELIVERY_QUOTE_CHANGED',
  'DELIVERY_QUOTE_EXPIRED',
  'DELIVERY_QUOTE_REQUIRED',
  'DELIVERY_QUOTE_INVALID',
];
const REQUEST_REFUSALS = ['UNAUTHORIZED', 'INVALID_QUERY', 'MUTATION_ORIGIN_REJECTED', 'CHECKOUT_REQUEST_INVALID'];

const codeOf = (error: unknown) => asString(refusalDetails(error).code);

/** The server does not deliver at the price that the person has seen. */
export function isQuoteRefused(error: unknown): boolean {
  return QUOTE_REFUSALS.includes(codeOf(error));
}

/** The first request for an order was not looked at: it has not left the phone, or its session was refused. */
export function wasNeverLookedAt(error: unknown): boolean {
  return error instanceof UnsentError || hasStatus(error, 401);
}

/** The server has said that it did not create an order. */
export function definitivePreConfirmRejection(error: unknown): boolean {
  const status = error instanceof ApiError ? error.status : undefined;
  if (status === 409) return isQuoteRefused(error);
  return (status === 400 || status === 401 || status === 403) && REQUEST_REFUSALS.includes(codeOf(error));
}

/**
 * The second answer to the same request counts for more: had the first one created an order, it would be this order.
 * Another conflict may mean that the first request is still being worked on.
 */
export function isRefusedAgain(error: unknown): boolean {
  // Whose session is refused hears nothing of an order that the first request may have created.
  if (wasNeverLookedAt(error)) return false;
  if (definitivePreConfirmRejection(error)) return true;
  return error instanceof ApiError && (error.status === 400 || error.status === 422) && codeOf(error) !== '';
}

export function hasCreatedOrder({ success, orderCreated }: CheckoutConfirmResult): boolean {
  return success && orderCreated;
}

/** An answer that says why there is no order, and not one that nobody can make sense of. */
export function saysNo(answer: CheckoutConfirmResult): boolean {
  const { success, orderCreated, orderId, code, reason } = answer;
  return !success && !orderCreated && !orderId && Boolean(code || reason);
}

/** The payment in the answer was made for this very request. */
export function isPaymentOf(attempt: CheckoutAttempt, { shamCash }: CheckoutConfirmResult): boolean {
  const { request, shamCashRequestBinding: binding, shamCashCollectionId: collectionId } = attempt;
  return (
    shamCash?.idempotencyKey === request.idempotencyKey &&
    (binding === undefined || shamCash.requestBinding === binding) &&
    (collectionId === undefined || shamCash.collectionId === collectionId)
  );
}

/** The server has ended this very request before there was a payment or an order. */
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

/** What a payment by wallet says about itself. */
export type SettledCollection = {
  id: string;
  status: string;
  verifiedAt: string | null;
  receivedMinor: string;
  refundedMinor: string;
  orders: { orderId: string }[];
};

/** The payment is the one that the order of this attempt waits for. */
function paysFor(attempt: CheckoutAttempt, { id, orders }: SettledCollection): boolean {
  const { shamCashCollectionId, shamCashOrderId } = attempt;
  return shamCashCollectionId === id && orders.some(({ orderId }) => orderId === shamCashOrderId);
}

export function isPaidBy(attempt: CheckoutAttempt, collection: SettledCollection): boolean {
  const isVerified = collection.status === 'VERIFIED_PAID' && !Number.isNaN(Date.parse(collection.verifiedAt ?? ''));
  return isVerified && paysFor(attempt, collection);
}

/** Cancelled, or all of the money went back: the order will never be paid by it. */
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
