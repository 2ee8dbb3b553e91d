import { ApiError, hasStatus, isForPeople, reasonForPeople, refusalDetails, UnsentError } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { Language } from '@/core/market';
import { goesOn, isPaid, type OwnedCollection } from '@/payments/ownedCollection';
import { hasEndedUnpaid } from '@/payments/sentMoney';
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

/** Whether a refusal has one of these codes. Some servers write the code in `error`, beside a sentence. */
function hasCode(refusal: unknown, codes: string[]): boolean {
  const { code, error } = refusalDetails(refusal);
  return [code, error].some((said) => codes.includes(asString(said)));
}

/** Whether the server refuses the delivery price that the customer has seen, because it has changed or expired. */
export function isQuoteRefused(error: unknown): boolean {
  return hasCode(error, QUOTE_REFUSALS);
}

/** Whether the server has not processed the request: it never left the phone, or its session was refused. */
export function wasNeverProcessed(error: unknown): boolean {
  return error instanceof UnsentError || hasStatus(error, 401);
}

/** Whether the server has refused a request before it could create an order. Says nothing about an earlier one. */
export function definitivePreConfirmRejection(error: unknown): boolean {
  if (hasStatus(error, 409)) return isQuoteRefused(error);
  return hasStatus(error, 400, 401, 403) && hasCode(error, REQUEST_REFUSALS);
}

/** The server's reason for refusing an order, in any language, or what the app knows itself, in words for the customer. */
export function reasonAgainstOrder(error: unknown, language: Language): string | undefined {
  const said = [asString(refusalDetails(error).reason), reasonForPeople(error, language)];
  return said.find((text) => text && isForPeople(text));
}

/**
 * Whether the answer to a repeated request proves that there is no order. If no earlier answer was lost, any reason does.
 * Otherwise only the price does: the order itself may have emptied the basket, or taken the last piece. Most conflicts (409)
 * prove nothing, as the first request may still be in progress.
 */
export function isRefusedAgain(error: unknown, wasRefused: boolean): boolean {
  if (hasStatus(error, 200, 400, 409, 422) && isQuoteRefused(error)) return true;
  if (!wasRefused || !hasStatus(error, 200, 400, 422)) return false;
  return Boolean(refusalDetails(error).code || reasonAgainstOrder(error, 'en'));
}

export function hasCreatedOrder({ success, orderCreated }: CheckoutConfirmResult): boolean {
  return success && orderCreated;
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
export type SettledCollection = Pick<
  OwnedCollection,
  'id' | 'status' | 'verifiedAt' | 'receivedMinor' | 'refundedMinor'
> & {
  orders: Pick<OwnedCollection['orders'][number], 'orderId' | 'status' | 'paymentStatus'>[];
};

/**
 * How the wallet payment of an attempt has ended it. The orders decide, as the payment may keep its status after them: the
 * attempt is confirmed by one that is paid and goes on, and closed if there is none. Null while one can still be paid.
 */
export function endingOf(
  { shamCashCollectionId, shamCashOrderId }: CheckoutAttempt,
  { id, status, verifiedAt, receivedMinor, refundedMinor, orders: listed }: SettledCollection,
): AttemptEnding | null {
  // The orders of a payment that went back as a whole may not say so.
  const isGivenBack = status === 'REFUNDED' && receivedMinor !== '0' && BigInt(refundedMinor) >= BigInt(receivedMinor);
  const orders = isGivenBack ? listed.map((order) => ({ ...order, paymentStatus: status })) : listed;
  // A payment that is not complete may tell when a part of the money was verified.
  const isComplete =
    !isWaitingForMoney(status) && !hasEndedUnpaid(status) && !Number.isNaN(Date.parse(verifiedAt ?? ''));
  const paid = orders.filter((order) => isComplete || isPaid(order));
  const unpaid = orders.filter((order) => !paid.includes(order));
  const isOpen = status !== 'CANCELLED' && (orders.length === 0 || unpaid.some(goesOn));
  if (shamCashCollectionId !== id || isOpen) return null;

  const coming = paid.filter(goesOn);
  const order = coming.find(({ orderId }) => orderId === shamCashOrderId) ?? coming[0];
  if (order) return { state: 'confirmed', orderId: order.orderId };
  // An order that has run out together with its payment comes back when the payment is renewed.
  if (status === 'EXPIRED' && unpaid.some((left) => left.status === status)) return null;
  return { state: 'closed', closedReason: paid.length > 0 ? 'REFUNDED' : 'CANCELLED' };
}

/**
 * Whether the server has answered that a record does not exist, or with one that cannot be read. Some servers only refuse
 * to show it (422). A lost connection or a server in trouble says nothing about the record. Nor does a text: it comes from
 * a proxy that cannot reach the server.
 */
export function isGone(error: unknown): boolean {
  if (!(error instanceof ApiError) || asString(error.details)) return false;
  return hasStatus(error, 404, 410, 422) || (error.code === 'UNKNOWN' && !error.status);
}
