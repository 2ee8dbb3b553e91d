import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isLost } from '@/business/orders/orderStatus';
import { ApiError, hasStatus, refusalDetails, UnsentError } from '@/core/apiError';
import { asString } from '@/core/coercion';
import { goesOn, type OwnedCollection } from '@/payments/ownedCollection';
import type { CheckoutConfirmResult } from '../confirmation';
import { isWaitingForMoney } from '../shamCash';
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

/** The changes to the record of an attempt that has ended. */
export type AttemptEnding = Pick<CheckoutAttempt, 'state'> & Partial<Pick<CheckoutAttempt, 'orderId' | 'closedReason'>>;

/** The fields of a wallet payment that tell how it has ended. */
export type SettledCollection = Pick<OwnedCollection, 'id' | 'status' | 'verifiedAt'> & {
  orders: Pick<OwnedCollection['orders'][number], 'orderId' | 'status' | 'paymentStatus'>[];
};

/** Statuses of a payment whose money goes back, and so has arrived before. */
const GIVEN_BACK = ['REFUND_PENDING', 'PARTIALLY_REFUNDED', 'REFUNDED'];

/**
 * How the wallet payment of an attempt has ended it. Once the money has arrived, the attempt is confirmed by an order that
 * goes on, and closed if the stores have refused them all. Null while the payment is open or has only run out.
 */
export function endingOf(
  { shamCashCollectionId, shamCashOrderId }: CheckoutAttempt,
  { id, status, verifiedAt, orders }: SettledCollection,
): AttemptEnding | null {
  // The time of verification may be that of a part of the money.
  if (isWaitingForMoney(status)) return null;
  // Without its orders, a payment does not tell whether the stores have refused them.
  const hasArrived = orders.length > 0 && (GIVEN_BACK.includes(status) || !Number.isNaN(Date.parse(verifiedAt ?? '')));
  if (shamCashCollectionId !== id || !(hasArrived || status === 'CANCELLED')) return null;
  const coming = hasArrived ? orders.filter(goesOn) : [];
  const order = coming.find(({ orderId }) => orderId === shamCashOrderId) ?? coming[0];
  if (order) return { state: 'confirmed', orderId: order.orderId };
  return { state: 'closed', closedReason: status === 'CANCELLED' ? status : 'REFUNDED' };
}

/** Whether an order is paid and goes on, although the payment that this device knows has not paid for it. */
export function isPaidOrder({ paymentStatus, status }: CustomerOrder): boolean {
  return (paymentStatus === 'PAID' || paymentStatus === 'CAPTURED') && !isLost(status);
}

/**
 * Whether the server has answered that a record does not exist, or with one that cannot be read. A lost connection or a
 * server in trouble says nothing about the record. Nor does a text: it comes from a proxy that cannot reach the server.
 */
export function isGone(error: unknown): boolean {
  if (!(error instanceof ApiError) || asString(error.details)) return false;
  return hasStatus(error, 404, 410) || (error.code === 'UNKNOWN' && !error.status);
}
