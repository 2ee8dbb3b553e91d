/*
 * Shows one payment whose id comes from the route, and draws the sections from a single read, so a
 * refetch updates the amounts, the transfer instructions, the progress and the related orders
 * together. `Amounts` and `Progress` compute their figures from the `collection` alone, while
 * `Transfer` also needs the receiving account and the current time. A failed last read is passed
 * down too: it withholds the account and disables cancelling. Renewal gets the live flag of the
 * same answer, which decides whether its sending buttons can be pressed.
 */
import { useLocalSearchParams } from 'expo-router';
import { shamCashAmountToShow } from '@/checkout/shamCash';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { ReadView } from '@/ui/reads/ReadView';
import { cashDueOf, isOpenForPayment, type OwnedCollection, type OwnedCollectionAnswer } from '../ownedCollection';
import { useOwnedCollection } from '../ownedCollection.queries';
import { PaymentAmountHero, PaymentMoney } from '../PaymentAmounts';
import { PaymentHelpButton } from '../PaymentHelpButton';
import { PaymentTimeline } from '../PaymentProgress';
import { type PaymentCopyKey, paymentCopy } from '../payment.copy';
import { needsPaymentInstructions } from '../paymentDisplay';
import { hasEndedUnpaid } from '../sentMoney';
import { TestPaymentNotice } from '../TestPaymentNotice';
import { NoTransferInstructions, TransferCard } from '../TransferCard';
import { Cancellation } from './Cancellation';
import { RelatedOrders } from './RelatedOrders';
import { Renewal } from './Renewal';

/** One payment by wallet, from the transfer to the receipt or the refund. */
export function CentralPaymentDetailsScreen() {
  const { language } = useCodUI();
  const { collectionId = '' } = useLocalSearchParams<{ collectionId: string }>();
  const payment = useOwnedCollection(collectionId);

  // Inside the render function `payment` still means the read, with `isError` and `refetch`,
  // whereas `answer.payment` is the account to pay to. An answer without a `collection` shows at
  // most the test notice, so the sections below can rely on having one.
  return (
    <V2Page
      title={paymentCopy('paymentDetails', language)}
      notificationRoute="/(customer)/notifications"
      onRefresh={payment.refetch}
    >
      <ReadView
        read={payment}
        failure={{
          title: paymentCopy('thisPaymentIsUnavailableCheckYourAccountAndConnection', language),
          missing: paymentCopy('noSuchPayment', language),
        }}
      >
        {({ sandbox, collection, ...answer }) => (
          <>
            {sandbox && <TestPaymentNotice />}
            {collection && (
              <>
                <Amounts collection={collection} />
                <Transfer collection={collection} receiver={payment.isError ? undefined : answer.payment} />
                <Progress collection={collection} />
                <CodButton
                  secondary
                  icon="refresh"
                  label={paymentCopy('refreshPaymentStatus', language)}
                  onPress={() => payment.refetch()}
                />
                <Renewal collection={collection} isLive={answer.livePaymentAvailable} />
                <Cancellation collection={collection} disabled={payment.isError} />
                <PaymentHelpButton reference={collection.reference} />
              </>
            )}
          </>
        )}
      </ReadView>
    </V2Page>
  );
}

/**
 * The large figure is what `shamCashAmountToShow` picks for the current state, so it may differ
 * from `electronicMinor`, which the card lists as the original amount beside the cash part.
 */
function Amounts({ collection }: { collection: OwnedCollection }) {
  const { language } = useCodUI();
  const { currency, status, createdAt, reference, electronicMinor } = collection;
  return (
    <>
      <PaymentAmountHero
        amount={shamCashAmountToShow(collection)}
        currency={currency}
        status={status}
        createdAt={createdAt}
        reference={reference}
      />
      <CodText muted>{paymentCopy('noltoBeneficiary', language)}</CodText>
      <CodCard compact>
        <PaymentMoney
          compact
          label={paymentCopy('originalElectronicAmount', language)}
          value={electronicMinor}
          currency={currency}
        />
        <PaymentMoney
          compact
          label={paymentCopy('cashOnDelivery', language)}
          value={cashDueOf(collection)}
          currency={currency}
        />
      </CodCard>
    </>
  );
}

type TransferProps = {
  collection: OwnedCollection;
  /** Undefined while the last read has failed: the account to pay to may have changed since. */
  receiver: OwnedCollectionAnswer['payment'] | undefined;
};

function Transfer({ collection, receiver }: TransferProps) {
  // The time is handed to `isOpenForPayment` as an argument, so the card can give way to the
  // fallback although the collection itself has not changed. The hook stands before the early
  // return because hooks must run in every render.
  const now = useClock(serverNow, 1000);
  const { id, reference, status, remainingMinor, currency, expiresAt, reportedAt } = collection;
  // All three conditions must hold before an account is shown. A payment in `CREATED` gets no card
  // even when a receiver is known, and an open payment gets none while `receiver` is undefined
  // after a failed read.
  if (receiver && status !== 'CREATED' && isOpenForPayment(collection, now)) {
    return (
      <TransferCard
        collectionId={id}
        reference={reference}
        title="noltoPlatformReceivingAccount"
        receiver={receiver}
        status={status}
        remainingMinor={remainingMinor}
        currency={currency}
        expiresAt={expiresAt}
        reportedAt={reportedAt}
      />
    );
  }
  // Reached when no account may be shown. A status that needs no instructions makes this `false`,
  // which React draws as nothing.
  return needsPaymentInstructions(status) && <NoTransferInstructions />;
}

function Progress({ collection }: { collection: OwnedCollection }) {
  const { language } = useCodUI();
  const { currency, status, receivedMinor, remainingMinor, refundedMinor } = collection;
  // The rows appear in this order, and the tuple type keeps each label a valid copy key. For a
  // payment that ended unpaid with '0' received and '5000' remaining, the second row shows '0'
  // instead of '5000'.
  const amounts: [PaymentCopyKey, string][] = [
    ['providerConfirmedReceivedAmount', receivedMinor],
    // Nothing is owed for a payment that has ended.
    ['remainingElectronicAmount', hasEndedUnpaid(status) ? '0' : remainingMinor],
    ['refundedAmount', refundedMinor],
  ];
  // The labels can serve as keys because the three rows use different ones.
  return (
    <>
      <CodCard compact title={paymentCopy('verificationAndRefunds', language)}>
        {amounts.map(([label, value]) => (
          <PaymentMoney key={label} compact label={paymentCopy(label, language)} value={value} currency={currency} />
        ))}
      </CodCard>
      <CodCard compact title={paymentCopy('paymentActivity', language)}>
        <PaymentTimeline record={collection} />
      </CodCard>
      <RelatedOrders collection={collection} />
    </>
  );
}
