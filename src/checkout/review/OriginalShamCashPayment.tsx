import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasReached, normalizeOrderStatus } from '@/business/orders/orderStatus';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Cancellation } from '@/payments/central/Cancellation';
import { Renewal } from '@/payments/central/Renewal';
import { goesOn, isOpenForPayment, type OwnedCollection } from '@/payments/ownedCollection';
import { useOwnedCollection } from '@/payments/ownedCollection.queries';
import { PaymentAmountHero, PaymentMoney } from '@/payments/PaymentAmounts';
import { PaymentTimeline } from '@/payments/PaymentProgress';
import { paymentCopy } from '@/payments/payment.copy';
import { needsPaymentInstructions } from '@/payments/paymentDisplay';
import { useWasTransferReported } from '@/payments/reportedTransfer.queries';
import { sentMoneyText } from '@/payments/sentMoney';
import { TestPaymentNotice } from '@/payments/TestPaymentNotice';
import { NoTransferInstructions, TransferCard } from '@/payments/TransferCard';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import type { CheckoutAttempt } from '../attempt/attempt';
import { endingOf, isGone } from '../attempt/attemptProof';
import { isWaitingForMoney, type OriginalShamCashPayment as Payment, shamCashAmountToShow } from '../shamCash';
import { OpenPaymentNotice } from './OpenPaymentNotice';
import { endedPaymentCopy } from './review.copy';

type OriginalShamCashPaymentProps = {
  attempt: CheckoutAttempt;
  collectionId: string;
  /** The payment as the order's confirmation described it, shown until the payment itself has been read. */
  initial?: Payment;
  /** Whether the customer has only just opened the payment, and knows what it is for. */
  isNew: boolean;
  /** Called after each read of the payment, unless the last call is still running. */
  onRead: (collection: OwnedCollection) => Promise<void>;
  /** The customer gives up a payment that can be neither paid nor cancelled. */
  onLeave: () => Promise<void>;
};

/** Says where to send the money for an order, and follows it until it has arrived. */
export function OriginalShamCashPayment(props: OriginalShamCashPaymentProps) {
  const { attempt, collectionId, initial, isNew, onRead, onLeave } = props;
  const { language, t } = useCodUI();
  const now = useClock(serverNow, 1000);
  const { data, dataUpdatedAt, error, isFetching, refetch } = useOwnedCollection(collectionId);
  useReport(data?.collection, dataUpdatedAt, onRead);
  // A read that starts anew forgets why the first ones have failed, and each poll would take the way out off the page.
  const [failure, setFailure] = useState(error);
  if (!isFetching && failure !== error) setFailure(error);

  const collection = data?.collection;
  const isMissing = collection === null || isGone(failure);
  const isOver = Boolean(collection && endingOf(attempt, collection));
  const wasReported = useWasTransferReported(collectionId);
  const isStuck =
    isMissing || Boolean(collection && !isOver && !canBeCancelled(collection) && !isOpenForPayment(collection, now));
  const record = collection ?? initial;
  const receiver = data ? data.payment : receiverOf(initial?.payment);
  const isOpen = record !== undefined && isOpenForPayment(record, now);

  function askToLeave() {
    const texts = endedPaymentCopy[language];
    const mayArrive = isMissing || collection?.orders.some(goesOn);
    const body = mayArrive ? texts.leaveBodyIfOrderMayCome : texts.leaveBody;
    premiumAlert(texts.leaveTitle, body, [
      { text: t('Cancel', 'إلغاء'), style: 'cancel' },
      { text: texts.leave, style: 'destructive', agreesTo: body, onPress: onLeave },
    ]);
  }

  const isReminded = !isNew && !isOver && Boolean(data || failure);
  const canPayCash =
    isReminded &&
    !isStuck &&
    collection != null &&
    canBeCancelled(collection) &&
    !sentMoneyText(collection, wasReported);
  // The notice says that the payment can be cancelled: by the button below it, or else on the payment's own page.
  const isLinkOnTop = isReminded && !isStuck && !canPayCash;
  const link = (
    <CodButton
      secondary
      label={paymentCopy('viewPayment', language)}
      onPress={() => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } })}
    />
  );

  return (
    <View style={styles.column}>
      {isReminded && (
        <OpenPaymentNotice attempt={attempt} orders={collection?.orders} isStuck={isStuck} canPayCash={canPayCash} />
      )}
      {canPayCash && <Cancellation collection={collection} disabled={Boolean(failure)} />}
      {isLinkOnTop && link}
      {(data ?? initial)?.sandbox && <TestPaymentNotice />}
      {record && (
        <>
          <PaymentAmountHero
            amount={shamCashAmountToShow(record)}
            currency={record.currency}
            status={record.status}
            createdAt={collection?.createdAt ?? ''}
            reference={record.reference}
          />
          <CodText muted>{paymentCopy('noltoBeneficiary', language)}</CodText>
          <CodCard compact>
            {(
              [
                ['originalElectronicAmount', record.electronicMinor],
                ['providerConfirmedReceivedAmount', record.receivedMinor],
                ['cashOnDelivery', record.cashMinor],
              ] as const
            ).map(([key, value]) => (
              <PaymentMoney
                key={key}
                compact
                label={paymentCopy(key, language)}
                value={value}
                currency={record.currency}
              />
            ))}
          </CodCard>
        </>
      )}
      {/* Hides the account: it may have changed, and money must not go to an old one. */}
      {failure && (
        <CodText error>{paymentCopy('thisPaymentIsUnavailableCheckYourAccountAndConnection', language)}</CodText>
      )}
      {!failure && record && !isOpen && needsPaymentInstructions(record.status) && <NoTransferInstructions />}
      {!failure && isOpen && (
        <TransferCard
          collectionId={collectionId}
          reference={record.reference}
          title="payWithShamCash"
          receiver={receiver}
          status={record.status}
          remainingMinor={record.remainingMinor}
          currency={record.currency}
          expiresAt={record.expiresAt}
          reportedAt={collection?.reportedAt}
        />
      )}
      {collection?.status === 'EXPIRED' && (
        <Renewal collection={collection} isLive={data?.livePaymentAvailable === true} />
      )}
      {isStuck && <CodButton secondary label={endedPaymentCopy[language].leave} onPress={askToLeave} />}
      {collection && (
        <CodCard compact title={paymentCopy('paymentActivity', language)}>
          <PaymentTimeline record={collection} />
        </CodCard>
      )}
      <CodText muted>{paymentCopy('paymentMustBeVerifiedBeforeOrderConfirmation', language)}</CodText>
      <CodButton
        secondary
        busy={isFetching && !data}
        label={paymentCopy('refreshPaymentStatus', language)}
        onPress={() => refetch()}
      />
      {!isLinkOnTop && link}
    </View>
  );
}

/**
 * Whether the payment can still be cancelled. One that the wallet has not opened yet cannot be, nor one for an order that
 * its store has accepted.
 */
function canBeCancelled({ status, orders }: OwnedCollection): boolean {
  const isAccepted = orders.some((order) => hasReached(normalizeOrderStatus(order.status), 'ACCEPTED'));
  return isWaitingForMoney(status) && status !== 'CREATED' && !isAccepted;
}

function receiverOf(payment: Payment['payment']) {
  if (!payment) return undefined;
  const { receivingAccount: receivingIdentifier, holderName } = payment;
  return {
    ...payment,
    receivingAccount: receivingIdentifier ? { holderName: holderName ?? '', receivingIdentifier } : null,
  };
}

/**
 * Reports each read of the payment, and the last one to a customer who returns, perhaps from cancelling it. A report that
 * fails is made up for by the next one.
 */
function useReport(
  collection: OwnedCollection | null | undefined,
  readAt: number,
  onRead: OriginalShamCashPaymentProps['onRead'],
): void {
  const isFocused = useIsFocused();
  const isReporting = useRef(false);
  const report = useEffectEvent(async (read: OwnedCollection) => {
    if (isReporting.current) return;
    isReporting.current = true;
    await onRead(read).catch(() => undefined);
    isReporting.current = false;
  });

  useEffect(() => {
    if (isFocused && readAt > 0 && collection) void report(collection);
  }, [isFocused, collection, readAt]);
}

const styles = StyleSheet.create({ column: { gap: 14 } });
