import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Renewal } from '@/payments/central/Renewal';
import { isOpenForPayment, type OwnedCollection } from '@/payments/ownedCollection';
import { useOwnedCollection } from '@/payments/ownedCollection.queries';
import { PaymentAmountHero, PaymentMoney } from '@/payments/PaymentAmounts';
import { PaymentTimeline } from '@/payments/PaymentProgress';
import { paymentCopy } from '@/payments/payment.copy';
import { needsPaymentInstructions } from '@/payments/paymentDisplay';
import { TestPaymentNotice } from '@/payments/TestPaymentNotice';
import { NoTransferInstructions, TransferCard } from '@/payments/TransferCard';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { openScreen } from '@/ui/openScreen';
import { type OriginalShamCashPayment as Payment, shamCashAmountToShow } from '../shamCash';
import { endedPaymentCopy } from './review.copy';

type OriginalShamCashPaymentProps = {
  collectionId: string;
  /** The payment as the order's confirmation described it, shown until the payment itself has been read. */
  initial?: Payment;
  /** Called when the payment has ended, and again after each read until a call succeeds. */
  onSettled: (collection: OwnedCollection) => Promise<void>;
  /** The customer would rather order anew than renew a payment that ran out. */
  onLeave: () => Promise<void>;
};

/** Says where to send the money for an order, and follows it until it has arrived. */
export function OriginalShamCashPayment({ collectionId, initial, onSettled, onLeave }: OriginalShamCashPaymentProps) {
  const { language } = useCodUI();
  const now = useClock(serverNow, 1000);
  const { data, dataUpdatedAt, isError, isFetching, refetch } = useOwnedCollection(collectionId);
  useReport(data?.collection, dataUpdatedAt, onSettled);

  const collection = data?.collection;
  const record = collection ?? initial;
  const receiver = data ? data.payment : receiverOf(initial);
  const account = receiver?.receivingAccount;
  const isPayable =
    receiver?.available === true &&
    Boolean(account?.receivingIdentifier.trim()) &&
    record !== undefined &&
    isOpenForPayment(record, now);

  return (
    <View style={styles.column}>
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
      {isError && (
        <CodText error>{paymentCopy('thisPaymentIsUnavailableCheckYourAccountAndConnection', language)}</CodText>
      )}
      {!isError && record && !isPayable && needsPaymentInstructions(record.status) && <NoTransferInstructions />}
      {!isError && isPayable && account && (
        <TransferCard
          collectionId={collectionId}
          title="payWithShamCash"
          account={account}
          qrUrl={receiver.receivingQrUrl}
          status={record.status}
          expiresAt={record.expiresAt}
          reportedAt={collection?.reportedAt}
        />
      )}
      {collection?.status === 'EXPIRED' && (
        <EndedPayment collection={collection} isLive={data?.livePaymentAvailable === true} onLeave={onLeave} />
      )}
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
      <CodButton
        secondary
        label={paymentCopy('viewPayment', language)}
        onPress={() => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } })}
      />
    </View>
  );
}

type EndedPaymentProps = { collection: OwnedCollection; isLive: boolean; onLeave: () => Promise<void> };

/** For an order that was not paid in time: the customer renews the payment or gives it up. */
function EndedPayment({ collection, isLive, onLeave }: EndedPaymentProps) {
  const { language, t } = useCodUI();
  const texts = endedPaymentCopy[language];

  function askToLeave() {
    premiumAlert(texts.leaveTitle, texts.leaveBody, [
      { text: t('Cancel', 'إلغاء'), style: 'cancel' },
      { text: texts.leave, style: 'destructive', agreesTo: texts.leaveBody, onPress: onLeave },
    ]);
  }

  return (
    <>
      <Renewal collection={collection} isLive={isLive} />
      <CodButton secondary label={texts.leave} onPress={askToLeave} />
    </>
  );
}

function receiverOf(initial: Payment | undefined) {
  const { payment } = initial ?? {};
  const { receivingAccount: receivingIdentifier, holderName } = payment ?? {};
  return (
    payment && {
      ...payment,
      receivingAccount: receivingIdentifier ? { holderName: holderName ?? '', receivingIdentifier } : null,
    }
  );
}

/** Reports each end of a payment once. A failed report is repeated after the next read of the payment. */
function useReport(
  collection: OwnedCollection | null | undefined,
  lookedAt: number,
  onSettled: OriginalShamCashPaymentProps['onSettled'],
): void {
  const reported = useRef('');
  const report = useEffectEvent((settled: OwnedCollection) => {
    const { id, status, verifiedAt, receivedMinor, refundedMinor } = settled;
    const event = [id, status, verifiedAt, receivedMinor, refundedMinor].join(':');
    if (event === reported.current) return;
    reported.current = event;
    onSettled(settled).catch(() => {
      if (reported.current === event) reported.current = '';
    });
  });

  useEffect(() => {
    if (lookedAt > 0 && collection && hasEnded(collection)) report(collection);
  }, [collection, lookedAt]);
}

function hasEnded({ status, verifiedAt }: OwnedCollection): boolean {
  return status === 'VERIFIED_PAID' ? verifiedAt !== null : ['CANCELLED', 'REFUNDED', 'EXPIRED'].includes(status);
}

const styles = StyleSheet.create({ column: { gap: 14 } });
