import { useEffect } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isLost } from '@/business/orders/orderStatus';
import { hasFailed } from '@/core/queryCache';
import { goesOn, type OwnedCollectionAnswer } from '@/payments/ownedCollection';
import { useOwnedCollection } from '@/payments/ownedCollection.queries';
import type { PaymentCopyKey } from '@/payments/payment.copy';
import { useWasTransferReported } from '@/payments/reportedTransfer.queries';
import { hasEndedUnpaid, sentMoneyText } from '@/payments/sentMoney';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { latestPaymentOf, NEVER_PAID } from '../orderPayments';

const UNPAID = ['UNPAID', 'PENDING', ...NEVER_PAID];

export type SentMoney = ReturnType<typeof useSentMoney>;

/**
 * Follows the payment by wallet of an order that is not paid. Cancelling the order alone leaves open what happens to money
 * that was sent for it, perhaps from another phone.
 */
export function useSentMoney({ id, status, paymentMethod, paymentStatus = 'UNPAID' }: CustomerOrder) {
  const isUnpaid = paymentMethod === 'SHAM_CASH' && UNPAID.includes(paymentStatus);
  const payments = useWalletPayments(isUnpaid);
  const collectionId = latestPaymentOf(id, payments.data)?.id ?? '';
  const payment = useOwnedCollection(collectionId);
  const wasReported = useWasTransferReported(collectionId);
  const sentMoney = textFor(id, payment.data, wasReported);

  // An order that goes on although its payment has ended has a new payment.
  const isRenewed = !isLost(status) && hasEndedUnpaid(payment.data?.collection?.status);
  const { refetch } = payments;
  useEffect(() => {
    if (isRenewed) void refetch();
  }, [isRenewed, refetch]);

  return {
    collectionId,
    collection: payment.data?.collection,
    /** Text about money that was sent for the order. Undefined when there is none. */
    sentMoney,
    /** Whether it is still unknown which payment `hasNews` has to read. */
    isAwaited: isUnpaid && !payments.data && !hasFailed(payments),
    /** Reads the payment again, and resolves to whether `sentMoney` no longer holds. */
    hasNews: async () => {
      if (!collectionId) return false;
      // Waits for a read that is under way: on a slow line, another one would double the wait.
      const { data } = await payment.refetch({ cancelRefetch: false });
      return textFor(id, data, wasReported) !== sentMoney;
    },
  };
}

/** What is said while another store's order goes on: cancelling the payment would end that order, too. */
const WITHOUT_CANCELLING: Partial<Record<PaymentCopyKey, PaymentCopyKey>> = {
  transferUnderWay: 'transferForSeveralStoresUnderWay',
  moneyHasArrived: 'tooLittleHasArrived',
};

function textFor(orderId: string, answer: OwnedCollectionAnswer | undefined, wasReported: boolean) {
  const { collection } = answer ?? {};
  if (!collection) return undefined;
  const part = collection.orders.find((order) => order.orderId === orderId);
  // An order that was cancelled before the transfer has no part in it. A transfer that was not found may have been for it.
  if (part?.electronicMinor === '0' && collection.reportedAt) return undefined;
  const text = sentMoneyText(collection, wasReported);
  const hasOthers = collection.orders.some((order) => order !== part && goesOn(order));
  return (hasOthers && text && WITHOUT_CANCELLING[text]) || text;
}
