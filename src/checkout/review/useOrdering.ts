import { router, useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useCustomer } from '@/accounts/useCustomer';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { getCustomerOrderDetails } from '@/business/orders/customerOrders.api';
import { normalizeOrderStatus } from '@/business/orders/orderStatus';
import { ApiError, hasApiErrorCode } from '@/core/apiError';
import { requireUser } from '@/core/session/guard';
import { signedInSession } from '@/core/session/revision';
import { goesOn, isPaid, type OwnedCollection } from '@/payments/ownedCollection';
import { paymentCopy } from '@/payments/payment.copy';
import { customerPaymentStatus } from '@/payments/paymentStatus';
import { useWasTransferReported } from '@/payments/reportedTransfer.queries';
import { sentMoneyText } from '@/payments/sentMoney';
import { isRefusal } from '@/ui/commands/commandFailure';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { safeMessage } from '@/ui/dialogs/safeMessage';
import { backTo } from '@/ui/workspace/tabHistory';
import {
  type CheckoutAttempt,
  CheckoutAttemptStorageError,
  isOnline,
  newCustomerCheckoutAttempt,
} from '../attempt/attempt';
import { type AttemptEnding, endingOf, isGone, isQuoteRefused, reasonAgainstOrder } from '../attempt/attemptProof';
import {
  CheckoutAttemptConfirmationStorageError,
  CheckoutAttemptContextChangedError,
  type CheckoutOutcome,
  customerCheckoutAttempts,
} from '../attempt/attemptStore';
import { useCheckoutAttempt } from '../attempt/useCheckoutAttempt';
import { useConfirmCustomerCheckout } from '../confirmation.queries';
import { readCustomerPaymentStatus } from '../onlinePayment.api';
import { customerCheckoutLabel } from '../orderLabels';
import { clearPendingCustomerPaymentSession } from '../pendingPayment';
import { isWaitingForMoney, type OriginalShamCashPayment } from '../shamCash';
import { recoveryCopy, reviewCopy } from './review.copy';
import { type Agreed, confirmRequest, type LatestReads, type OrderTerms, whatHasChanged } from './terms';

type Ordering = {
  /** Whether these are still the terms on view. */
  areCurrent: (terms: OrderTerms) => boolean;
  /** Reads the basket, its price and the address again. */
  refresh: () => Promise<LatestReads>;
  /** Takes the basket and quote about which the customer is told that they differ from what was agreed. */
  onTold: (anew: LatestReads) => void;
};

/** Places the order of the checkout, and finds out what became of one whose answer was lost. */
export function useOrdering({ areCurrent, refresh, onTold }: Ordering) {
  const { user, language } = useCustomer();
  const navigation = useNavigation();
  const { owner, read, show, hasSeenOrders, goToOrders, comeBack, noteSending } = useCheckoutAttempt();
  const { data: attempt } = read;
  const wasReported = useWasTransferReported(attempt?.shamCashCollectionId ?? '');
  const { mutateAsync: send } = useConfirmCustomerCheckout();
  const [isBusy, setBusy] = useState(false);
  const [payment, setPayment] = useState<OriginalShamCashPayment>();
  /**
   * What has happened on this visit: the customer has ordered, or a payment has arrived when the basket already held
   * something else. It is no news on the next visit, before which a store may have refused the order.
   */
  const [news, setNews] = useState<'ordered' | 'paid'>();
  /** An order that exists although the device could not store its id, with the idempotency key of its attempt. */
  const [unnoted, setUnnoted] = useState<{ key: string; orderId: string }>();
  const texts = recoveryCopy[language];

  const unnotedOrderId = unnoted && unnoted.key === attempt?.request.idempotencyKey ? unnoted.orderId : undefined;
  const isSamePerson = () => signedInSession()?.id === owner?.userId;
  const isCurrent = () => navigation.isFocused() && isSamePerson();

  const isOnView = useIsFocused();
  const beginVisit = useEffectEvent(comeBack);
  useEffect(() => {
    if (!isOnView) return;
    beginVisit();
    return () => setNews(undefined);
  }, [isOnView]);

  async function run(agreed: Agreed, command: () => Promise<void>): Promise<void> {
    setBusy(true);
    // The order may be there afterwards, although the customer has not found it before.
    noteSending(true);
    await command().catch((error: unknown) => (isSamePerson() ? explain(error, agreed) : undefined));
    noteSending(false);
    setBusy(false);
  }

  function place(terms: OrderTerms): Promise<void> {
    return run(terms, async () => {
      if (!owner) return;
      setNews('ordered');
      const newAttempt = newCustomerCheckoutAttempt({
        ...terms,
        owner,
        request: confirmRequest(terms),
        shamCashRequestBinding: terms.shamCash?.requestBinding ?? undefined,
      });
      const isReady = () => areCurrent(terms);
      const outcome = await customerCheckoutAttempts.dispatch(newAttempt, {
        isCurrent,
        isReady,
        send,
        onPersisted: show,
      });
      if (isSamePerson()) follow(outcome);
    });
  }

  /** Finds out what became of the attempt that is still open. */
  function check(open: CheckoutAttempt): Promise<void> {
    return run({ method: open.request.methodId, cartUpdatedAt: open.cartUpdatedAt }, async () => {
      const outcome = await findOutcome(open);
      if (isSamePerson()) follow(outcome);
    });
  }

  async function findOutcome(open: CheckoutAttempt): Promise<CheckoutOutcome> {
    if (unnotedOrderId) {
      return { response: null, attempt: await customerCheckoutAttempts.confirm(open, unnotedOrderId) };
    }
    if (!isOnline(open.request)) return customerCheckoutAttempts.recover(open, send);
    const paymentId = 'paymentId' in open.request ? (open.request.paymentId ?? '') : '';
    const lookup = await readCustomerPaymentStatus(requireUser(user), paymentId);
    const confirmed = await customerCheckoutAttempts.reconcilePayment(open, lookup);
    const isCanceled = !confirmed && (await customerCheckoutAttempts.resolveCanceledPayment(open, lookup));
    return { response: null, attempt: isCanceled ? null : (confirmed ?? open) };
  }

  function follow({ attempt: known, response }: CheckoutOutcome): void {
    setPayment(response?.shamCash);
    show(known);
    if (known?.state === 'confirmed') isCurrent() ? showConfirmedOrder(known) : premiumToast(texts.confirmed);
    else if (!known) tell(texts.canceled, texts.canceledBody);
    else if (known.state !== 'pending') sayNotPlaced(safeMessage(response?.reason ?? '', language) || texts.notPlaced);
    else if (!known.shamCashCollectionId) showUnknownOutcome(known, safeMessage(response?.reason ?? '', language));
    else if (!isCurrent()) premiumToast(paymentCopy('waitingPaymentConfirmation', language), 'info');
  }

  /**
   * Shows a dialog, or a toast if the customer has gone on to another screen: they must not wait for an order that does
   * not exist.
   */
  function tell(title: string, body: string): void {
    if (isCurrent()) premiumAlert(title, body);
    else premiumToast(title, 'warning');
  }

  function sayNotPlaced(reason: string): void {
    if (isCurrent()) premiumAlert(reviewCopy[language].title, reason);
    else premiumToast(texts.notPlaced, 'error');
  }

  function showConfirmedOrder({ orderId }: CheckoutAttempt): void {
    if (!orderId) return;
    clearPendingCustomerPaymentSession();
    // The steps behind it ask for a basket that is empty now, so back leads from the order to the home.
    navigation.dispatch(backTo('index'));
    router.push({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId } });
  }

  /** The server may have given a reason why it refused the order, although an earlier try may have created it. */
  function showUnknownOutcome({ stage }: CheckoutAttempt, reason = ''): void {
    if (stage === 'payment') tell(texts.paymentUnknown, texts.paymentUnknownBody);
    else tell(texts.unknown, `${reason}\n${texts.unknownBody}`.trim());
  }

  async function explain(error: unknown, agreed: Agreed): Promise<void> {
    if (error instanceof CheckoutAttemptConfirmationStorageError) {
      show(error.attempt);
      setUnnoted({ key: error.attempt.request.idempotencyKey, orderId: error.orderId });
      return tell(texts.confirmed, texts.receiptBody);
    }
    const stored = await read.refetch();
    const hasChanged = isQuoteRefused(error) || error instanceof CheckoutAttemptContextChangedError;
    const anew = hasChanged ? await refresh() : undefined;
    if (!isSamePerson()) return;
    if (anew) onTold(anew);
    if (stored.isError || error instanceof CheckoutAttemptStorageError) tell(texts.storage, texts.storageBody);
    else if (stored.data?.state === 'pending') showUnknownOutcome(stored.data, isRefusal(error) ? reasonOf(error) : '');
    else if (anew) sayNotPlaced(whatHasChanged(agreed, anew, language));
    else sayNotPlaced(reasonOf(error) || customerCheckoutLabel(language, 'quoteUnavailable'));
  }

  /** Reason for the customer, if there is one. Only errors of the server's calls carry texts that are written for users. */
  function reasonOf(error: unknown): string {
    const isAnswer = error instanceof ApiError && error.code !== 'SESSION_CHANGED';
    const reason = isAnswer && reasonAgainstOrder(error, language);
    return reason ? safeMessage(reason, language) : '';
  }

  /**
   * Looks after each read of the wallet payment whether it has ended the attempt. An expired payment stays open: only the
   * customer knows whether the money is on its way.
   */
  async function followPayment(collection: OwnedCollection): Promise<void> {
    if (attempt?.state !== 'pending' || !isSamePerson()) return;
    // While the customer still has to pay, the orders have nothing to add.
    if (isWaitingForMoney(collection.status) && !endingOf(attempt, collection)) return;
    // The payment does not know that a store has let its time run out, or that a later payment has paid for an order.
    const orders = await Promise.all(
      collection.orders.map(async (known) => {
        const { status, paymentStatus } = (await findOrder(known.orderId)) ?? known;
        return { ...known, status, paymentStatus: paymentStatus ?? known.paymentStatus };
      }),
    );
    const ending = endingOf(attempt, { ...collection, orders });
    if (!ending) return;
    await end(attempt, ending);
    if (ending.state === 'confirmed' || !isSamePerson()) return;
    // The refund may not have begun yet, and the payment itself may stay confirmed.
    const isUnderWay = ending.closedReason === 'REFUNDED' && collection.refundedMinor !== collection.electronicMinor;
    const status = customerPaymentStatus(isUnderWay ? 'REFUND_PENDING' : (ending.closedReason ?? ''), language);
    // Time or a store has ended it. Who cancels a payment herself knows whether she has sent the money.
    const isSurprise =
      ending.closedReason === 'CANCELLED' &&
      collection.receivedMinor === '0' &&
      (collection.status === 'EXPIRED' ||
        orders.some((order) => !goesOn(order) && normalizeOrderStatus(order.status) !== 'CANCELLED'));
    // The review asks for a new payment now, so money that was sent for the last one must not be forgotten.
    const sentMoney = sentMoneyText({ ...collection, orders }, wasReported) ?? (isSurprise && 'doNotPayAgain');
    if (sentMoney) premiumAlert(status, paymentCopy(sentMoney, language));
    // Whoever has paid waits for the dinner, and may look away while a toast is on view.
    else if (ending.closedReason === 'REFUNDED') premiumAlert(status, texts.notComing);
    else premiumToast(status, 'info');
  }

  /**
   * Undefined if the server answers without the order. One that it can never show must not keep the customer from
   * ordering again.
   */
  function findOrder(orderId: string): Promise<CustomerOrder | undefined> {
    return getCustomerOrderDetails(requireUser(user), orderId).catch((error: unknown) => {
      if (!isGone(error) && !hasApiErrorCode(error, 'SERVER')) throw error;
      return undefined;
    });
  }

  /** Stores the end of the attempt, and opens the paid order unless the customer has gone on. */
  async function end(open: CheckoutAttempt, ending: AttemptEnding): Promise<void> {
    // The basket on view may still hold what was paid for, and would be offered a second time.
    const anew = await refresh();
    const { cart } = anew;
    if (!cart) throw new Error('The basket could not be read.');
    const ended = await customerCheckoutAttempts.settle(open, ending);
    if (!isSamePerson()) return;
    setPayment(undefined);
    show(ended);
    if (ended.state !== 'confirmed') return;
    const hasAnother = cart.supported && cart.items.length > 0 && cart.updatedAt !== ended.cartUpdatedAt;
    if (hasAnother) {
      setNews('paid');
      onTold(anew);
    } else if (isCurrent()) showConfirmedOrder(ended);
    else premiumToast(texts.confirmed);
  }

  /** Gives up a payment, as the customer wishes. If its order turns out to be paid, it is opened instead. */
  async function leavePayment(): Promise<void> {
    if (attempt?.state !== 'pending') return;
    try {
      const order = await findOrder(attempt.shamCashOrderId ?? '');
      const isComing = order && isPaid(order) && goesOn(order);
      await end(
        attempt,
        isComing ? { state: 'confirmed', orderId: order.id } : { state: 'closed', closedReason: 'CANCELLED' },
      );
    } catch {
      tell(
        reviewCopy[language].title,
        paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
      );
    }
  }

  async function release(): Promise<void> {
    if (!owner) return;
    await customerCheckoutAttempts.release(owner).then(
      () => show(null),
      () => premiumAlert(texts.storage, texts.storageBody),
    );
  }

  return {
    /** The read of the stored attempt. */
    read,
    isBusy,
    payment: payment?.collectionId === attempt?.shamCashCollectionId ? payment : undefined,
    /** Whether the customer has stayed on the screen since they pressed the button that orders. */
    hasJustOrdered: news === 'ordered',
    unnotedOrderId,
    hasSeenOrders,
    goToOrders,
    place,
    check,
    release,
    followPayment,
    leavePayment,
    refresh,
    isPreviousOrderPaid: news === 'paid',
  };
}
