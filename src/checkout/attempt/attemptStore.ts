import { ApiError, isLongAgo } from '@/core/apiError';
import { oneAtATime } from '@/platform/oneAtATime';
import { storage as deviceStorage, type TextStorage } from '@/platform/storage';
import type { CheckoutConfirmBody, CheckoutConfirmResult } from '../confirmation';
import type { CustomerPaymentLookup } from '../onlinePayment';
import {
  type CheckoutAttempt,
  type CheckoutAttemptOwner,
  CheckoutAttemptStorageError,
  checkoutAttemptOwnerKey,
  isOnline,
  parseCheckoutAttempt,
} from './attempt';
import {
  type AttemptEnding,
  definitivePreConfirmRejection,
  hasCreatedOrder,
  isClosureOf,
  isPaymentOf,
  isRefusedAgain,
  wasNeverProcessed,
} from './attemptProof';

/** An earlier confirmation of the same customer is still open: its order may exist. */
export class CheckoutAttemptBlockedError extends Error {
  override name = 'CheckoutAttemptBlockedError';
  readonly attempt: CheckoutAttempt;
  constructor(attempt: CheckoutAttempt) {
    super('Checkout outcome is unresolved.');
    this.attempt = attempt;
  }
}

/** The customer has left the screen, or the basket, its price or the payment method has changed since the press. */
export class CheckoutAttemptContextChangedError extends Error {
  override name = 'CheckoutAttemptContextChangedError';
  constructor() {
    super('Checkout context changed before confirmation.');
  }
}

/** The order exists, but the device could not store its id. */
export class CheckoutAttemptConfirmationStorageError extends CheckoutAttemptStorageError {
  readonly attempt: CheckoutAttempt;
  readonly orderId: string;
  constructor(attempt: CheckoutAttempt, orderId: string) {
    super();
    this.attempt = attempt;
    this.orderId = orderId;
  }
}

type Send = (body: CheckoutConfirmBody) => Promise<CheckoutConfirmResult>;

/** Sends a confirmation. A refusal with a status of success rejects like any other. */
async function ask(send: Send, body: CheckoutConfirmBody): Promise<CheckoutConfirmResult> {
  const answer = await send(body);
  const { success, isRefusal, orderCreated, orderId, code, reason } = answer;
  if (!isRefusal || success || orderCreated || orderId) return answer;
  // Some servers write the code in place of the words.
  throw new ApiError(reason, 'UNKNOWN', 200, { ...answer, code: code || reason });
}

type CheckoutDispatchOptions = {
  /** Whether the customer is still signed in and on the screen on which they pressed. */
  isCurrent: () => boolean;
  /** Whether the basket, its price and the payment method are still those of the attempt. */
  isReady?: () => boolean;
  send: Send;
  /** Called each time the attempt has been stored. */
  onPersisted?: (attempt: CheckoutAttempt) => void;
  /** Takes an online payment. False if there was none in the end. */
  preparePayment?: () => Promise<boolean>;
  providerAlreadyConfirmed?: boolean;
};

/** The server's answer, and the attempt as it is now stored. `attempt` is null when there is certainly no order. */
export type CheckoutOutcome = { response: CheckoutConfirmResult | null; attempt: CheckoutAttempt | null };

const storageKey = (owner: CheckoutAttemptOwner) => `nolto:checkout-attempt:v1:${checkoutAttemptOwnerKey(owner)}`;

/** Stores at most one attempt per customer. Until its outcome is proven, only `release` deletes it. */
export function createCustomerCheckoutAttemptStore(storage: TextStorage) {
  /** Runs each read with the write that follows from it alone, so that two presses cannot both find no open attempt. */
  const inTurn = oneAtATime();

  /** Idempotency key of an attempt whose only request so far was refused, so that no answer was lost. */
  let refusedKey: string | undefined;

  async function load(owner: CheckoutAttemptOwner): Promise<CheckoutAttempt | null> {
    try {
      const stored = await storage.read(storageKey(owner));
      return stored === null ? null : parseCheckoutAttempt(JSON.parse(stored), owner);
    } catch {
      throw new CheckoutAttemptStorageError();
    }
  }

  async function save(attempt: CheckoutAttempt, changes: Partial<CheckoutAttempt> = {}): Promise<CheckoutAttempt> {
    const saved = parseCheckoutAttempt({ ...attempt, ...changes }, attempt.owner);
    try {
      await storage.write(storageKey(saved.owner), JSON.stringify(saved));
    } catch {
      throw new CheckoutAttemptStorageError();
    }
    return saved;
  }

  async function remove(owner: CheckoutAttemptOwner): Promise<void> {
    try {
      await storage.remove(storageKey(owner));
    } catch {
      throw new CheckoutAttemptStorageError();
    }
  }

  /** The attempt as it is stored now. Rejects if the stored one is another request. */
  async function match({ owner, request }: CheckoutAttempt): Promise<CheckoutAttempt> {
    const stored = await load(owner);
    const isSame = stored && JSON.stringify(stored.request) === JSON.stringify(request);
    return isSame ? stored : Promise.reject(new CheckoutAttemptStorageError());
  }

  async function matchPending(attempt: CheckoutAttempt): Promise<CheckoutAttempt> {
    const stored = await match(attempt);
    if (stored.state !== 'pending') throw new CheckoutAttemptStorageError();
    return stored;
  }

  const changePending = (attempt: CheckoutAttempt, changes: Partial<CheckoutAttempt>) =>
    inTurn(async () => save(await matchPending(attempt), changes));

  const discard = (attempt: CheckoutAttempt) => inTurn(async () => remove((await matchPending(attempt)).owner));

  function confirm(attempt: CheckoutAttempt, orderId: string): Promise<CheckoutAttempt> {
    return inTurn(async () => {
      const stored = await match(attempt);
      const isAnother = stored.orderId !== null && stored.orderId !== orderId;
      if (stored.state === 'closed' || isAnother) throw new CheckoutAttemptStorageError();
      return save(stored, { state: 'confirmed', stage: 'confirm', orderId });
    });
  }

  async function confirmOrder(attempt: CheckoutAttempt, orderId: string): Promise<CheckoutAttempt> {
    try {
      return await confirm(attempt, orderId);
    } catch {
      throw new CheckoutAttemptConfirmationStorageError(attempt, orderId);
    }
  }

  /** Stores what an answer proves about the attempt. */
  async function noteAnswer(attempt: CheckoutAttempt, answer: CheckoutConfirmResult): Promise<CheckoutAttempt> {
    const { orderId, shamCash, shamCashClosure } = answer;
    const isWallet = attempt.request.methodId === 'SHAM_CASH';
    if (isWallet && shamCashClosure) {
      if (!isClosureOf(attempt, answer)) throw new CheckoutAttemptStorageError();
      return changePending(attempt, { state: 'closed', closedReason: 'CLOSED_UNSTAGED' });
    }
    if (!hasCreatedOrder(answer)) return attempt;
    if (isWallet) {
      if (!shamCash || !isPaymentOf(attempt, answer)) throw new CheckoutAttemptStorageError();
      if (answer.orderConfirmed !== true || shamCash.status !== 'VERIFIED_PAID') {
        return changePending(attempt, {
          shamCashCollectionId: shamCash.collectionId,
          shamCashOrderId: orderId ?? undefined,
        });
      }
    }
    return orderId ? confirmOrder(attempt, orderId) : attempt;
  }

  /**
   * Finds the outcome of a confirmation by sending it again under its idempotency key: the server carries it out only
   * once. A wallet payment that was never opened is closed instead.
   */
  async function recover(attempt: CheckoutAttempt, send: Send): Promise<CheckoutOutcome> {
    const stored = await inTurn(() => matchPending(attempt));
    const { request, shamCashCollectionId, shamCashRequestBinding } = stored;
    const isCash = request.methodId === 'COD';
    // The price of a cash order may have come with an offer to pay by wallet, too.
    const mayBeClosed = !isCash && shamCashRequestBinding !== undefined && shamCashCollectionId === undefined;
    const wasRefused = refusedKey === request.idempotencyKey;
    refusedKey = undefined;
    const body = mayBeClosed ? { ...request, shamCashAction: 'CLOSE_UNSTAGED' as const } : request;
    const response = await ask(send, body).catch(async (error: unknown) => {
      if (isCash && isRefusedAgain(error, wasRefused)) await discard(stored);
      throw error;
    });
    return { response, attempt: await noteAnswer(stored, response) };
  }

  /** Stores a new attempt and then sends it, unless an earlier one of the same customer is still open. */
  async function dispatch(newAttempt: CheckoutAttempt, options: CheckoutDispatchOptions): Promise<CheckoutOutcome> {
    const { isCurrent, isReady = () => true, preparePayment, onPersisted } = options;
    const isPaidBefore = isOnline(newAttempt.request);
    const isPaid = isPaidBefore && options.providerAlreadyConfirmed === true;
    const requireContext = (mayBePaid: boolean) => {
      if (!isCurrent() || !(isReady() || mayBePaid)) throw new CheckoutAttemptContextChangedError();
    };

    requireContext(isPaid);
    const attempt = await inTurn(async () => {
      const open = await load(newAttempt.owner);
      if (open?.state === 'pending') throw new CheckoutAttemptBlockedError(open);
      requireContext(isPaid);
      return save(newAttempt);
    });
    onPersisted?.(attempt);
    try {
      requireContext(false);
    } catch (change) {
      // Nothing was sent, so the attempt is discarded, unless the customer has already paid.
      if (!isPaid) await discard(attempt);
      throw change;
    }
    if (!isPaidBefore) return sendAndSettle(attempt, options);

    if (!(await preparePayment?.())) return { response: null, attempt };
    requireContext(false);
    const paid = await changePending(attempt, { stage: 'confirm' });
    onPersisted?.(paid);
    requireContext(false);
    const response = await options.send(paid.request);
    return { response, attempt: await noteAnswer(paid, response) };
  }

  /**
   * Sends the confirmation, and a second time if the answer is lost or leaves the outcome open. Last night's dinner is not
   * ordered in the morning, when the phone is taken up again: whoever pays in cash is told that no answer came.
   */
  async function sendAndSettle(
    attempt: CheckoutAttempt,
    { send, isCurrent }: CheckoutDispatchOptions,
  ): Promise<CheckoutOutcome> {
    const pressedAt = Date.now();
    let reason: unknown;
    const response = await ask(send, attempt.request).catch((error: unknown) => {
      reason = error;
    });
    if (response) {
      const noted = await noteAnswer(attempt, response);
      if (noted !== attempt) return { response, attempt: noted };
      reason = new ApiError(response.reason, 'UNKNOWN', undefined, response);
    } else if (
      wasNeverProcessed(reason) ||
      (attempt.request.methodId === 'COD' && definitivePreConfirmRejection(reason))
    ) {
      await discard(attempt);
      throw reason;
    }
    if (isRefusedAgain(reason, true)) refusedKey = attempt.request.idempotencyKey;
    const isTooLate = attempt.request.methodId === 'COD' && isLongAgo(pressedAt);
    if (!isCurrent() || isTooLate) throw reason;

    const settled = await recover(attempt, send);
    // There is no order, so the customer is told why the first try failed.
    if (settled.attempt?.state === 'closed') throw reason;
    return settled;
  }

  /** Stores how an open attempt has ended. Rejects if its payment has been renewed meanwhile, and so has not ended it. */
  function settle(attempt: CheckoutAttempt, ending: AttemptEnding): Promise<CheckoutAttempt> {
    return inTurn(async () => {
      const stored = await matchPending(attempt);
      if (stored.shamCashCollectionId !== attempt.shamCashCollectionId) throw new CheckoutAttemptStorageError();
      return save(stored, ending);
    });
  }

  /** Replaces an expired payment in the attempt by its renewal, for which the order now waits. */
  function followRenewal(owner: CheckoutAttemptOwner, endedId: string, renewedId: string): Promise<void> {
    return inTurn(async () => {
      const open = await load(owner);
      if (open?.state !== 'pending' || open.shamCashCollectionId !== endedId) return;
      await save(open, { shamCashCollectionId: renewedId });
    });
  }

  async function reconcilePayment(
    attempt: CheckoutAttempt,
    { success, paymentFound, paymentId, orderId }: CustomerPaymentLookup,
  ): Promise<CheckoutAttempt | null> {
    const isOwn =
      isOnline(attempt.request) && 'paymentId' in attempt.request && attempt.request.paymentId === paymentId;
    return isOwn && success && paymentFound && orderId ? confirmOrder(attempt, orderId) : null;
  }

  /** Discards the attempt if its online payment was cancelled before there was an order, and tells whether it did. */
  async function resolveCanceledPayment(attempt: CheckoutAttempt, payment: CustomerPaymentLookup): Promise<boolean> {
    const { request, stage } = attempt;
    const isCanceled =
      stage === 'payment' &&
      'paymentId' in request &&
      request.paymentId === payment.paymentId &&
      request.methodId === payment.methodId &&
      payment.success &&
      payment.paymentFound &&
      payment.orderId === null &&
      payment.status === 'CANCELED' &&
      payment.state === 'CANCELED';
    if (isCanceled) await discard(attempt);
    return isCanceled;
  }

  return {
    read: (owner: CheckoutAttemptOwner) => inTurn(() => load(owner)),
    confirm,
    dispatch,
    recover,
    settle,
    followRenewal,
    reconcilePayment,
    resolveCanceledPayment,
    /**
     * Deletes an attempt whose outcome cannot be found, or that cannot be read. Only the customer can tell that it has
     * left no order.
     */
    release: (owner: CheckoutAttemptOwner) => inTurn(() => remove(owner)),
  };
}

export const customerCheckoutAttempts = createCustomerCheckoutAttemptStore(deviceStorage);
