/*
 * Leads a customer from an ended payment to a new one. `askForOffer` fetches a quote, `accept`
 * turns it into a request with its own key, `pay` sends that request, and `goOn` opens the
 * resulting payment. A request whose outcome is unknown stays in `pending.data` and is taken up
 * again by `check` or `pay` with the same key. An offer is drawn in preference to a stored
 * request, so paths that leave the outcome open must clear the offer first.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { useCustomer } from '@/accounts/useCustomer';
import { reasonForPeople } from '@/core/apiError';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/guard';
import { randomUuid } from '@/platform/randomId';
import { StorageError } from '@/platform/storage';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumDialogCopy } from '@/ui/dialogs/dialogCopy';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import type { OwnedCollection } from '../ownedCollection';
import { quoteCentralRetry } from '../ownedCollection.api';
import { PaymentMoney } from '../PaymentAmounts';
import { type PaymentCopyKey, paymentCopy } from '../payment.copy';
import { useWasTransferReported } from '../reportedTransfer.queries';
import { hasEndedUnpaid, sentMoneyText } from '../sentMoney';
import type { CentralRetryQuote, PendingCentralRetry } from './centralRetry';
import { useCentralRetry } from './centralRetry.queries';

/**
 * Used both when a quote is not payable and when the payment screen reports that live payment is
 * off.
 */
const CANNOT_BE_RENEWED = 'thisPaymentCannotBeRenewedNowRefreshItsStatusOrContactSupport';

type RenewalProps = { collection: OwnedCollection; isLive: boolean };

/**
 * Renews a payment that has ended without money. A renewal whose answer was lost is looked for before another one
 * starts.
 */
export function Renewal({ collection, isLive }: RenewalProps) {
  const { customer, language } = useCustomer();
  const { pending, retry, findSuccessor, forget } = useCentralRetry(collection.id);
  const wasReported = useWasTransferReported(collection.id);
  const isStillHere = useIsStillHere();
  const tellElsewhere = useFailureDialog();
  const [offer, setOffer] = useState<CentralRetryQuote>();
  const [failure, setProblem] = useState<PaymentCopyKey>();
  const [refusal, setRefusal] = useState<string>();
  // A recorded failure wins. Otherwise a disabled button gets its explanation: with `isLive` false
  // and an offer or stored request on screen, the customer reads why it cannot be pressed.
  const problem = failure ?? (!isLive && (offer || pending.data) ? CANNOT_BE_RENEWED : undefined);
  const hasEnded = hasEndedUnpaid(collection.status);
  // Either `false` or a copy key; `Offer` later receives it as a boolean to avoid a second
  // warning.
  const sentMoney = hasEnded && sentMoneyText(collection, wasReported);
  // When a part of the money has arrived, the payment cannot be renewed, only refunded.
  const isUnpaid = hasEnded && collection.receivedMinor === '0';

  /** `refused` says why the server has refused the last offer: the same one may come back. */
  async function askForOffer(refused?: string): Promise<void> {
    setProblem(undefined);
    setRefusal(refused);
    try {
      const quote = await quoteCentralRetry(requireUser(customer), collection.id);
      // An offer that cannot be paid now would leave only a dead button.
      setOffer(quote.livePaymentAvailable ? quote : undefined);
      if (!quote.livePaymentAvailable) setProblem(CANNOT_BE_RENEWED);
    } catch (error) {
      // Such as a store that has closed, or a wallet that has stopped.
      const reason = reasonForPeople(error, language);
      // A new reason replaces the earlier refusal; without one, the earlier refusal stays and the
      // general message joins it. The previous offer is not cleared here, so after a failed
      // refresh of an expired offer the next press asks again.
      setRefusal(reason ?? refused);
      if (!reason) setProblem(CANNOT_BE_RENEWED);
    }
  }

  async function accept({ retryQuoteToken, expiresAt }: CentralRetryQuote): Promise<void> {
    // An expired offer is never sent. The customer sees the fresh one and must confirm it
    // separately, as its token differs from the one just accepted.
    if (Date.parse(expiresAt) <= serverNow()) return askForOffer();
    // A key is made only for a newly accepted offer. Repeating a stored request reuses its key,
    // which is what lets the server's answer be found again.
    const idempotencyKey = `central-retry:${randomUuid()}`;
    await pay({ action: 'RETRY', collectionId: collection.id, retryQuoteToken, idempotencyKey });
  }

  async function pay(request: PendingCentralRetry): Promise<void> {
    setProblem(undefined);
    setRefusal(undefined);
    try {
      // A refusal resolves rather than rejects: `successor` is then empty and the stored request
      // is already deleted, so asking for another offer is possible.
      const { collection: successor, refusal: refused } = await retry(request);
      setOffer(undefined);
      // `await` keeps a failure of `goOn` inside this `try`; a bare `return` would let it bypass
      // the `catch`.
      if (successor) return await goOn(successor.id);
      await askForOffer(reasonForPeople(refused, language) ?? premiumDialogCopy[language].genericBody);
    } catch (error) {
      // Nothing was sent in this attempt, so the outcome is not in doubt and the offer stays
      // available for another press.
      if (error instanceof StorageError) return setProblem('noRoomToRememberTheRenewal');
      leaveOpen();
      // The message set by `leaveOpen` would go unseen once the customer has left, hence the
      // dialog.
      if (!isStillHere()) tellElsewhere(paymentCopy('confirmInvoiceRenewal', language), error);
    }
  }

  // Only looks for the payment that the stored request may have created; it does not send the
  // renewal. Finding none is no proof of failure, so the request is kept.
  async function check(request: PendingCentralRetry): Promise<void> {
    setProblem(undefined);
    try {
      const { collection: successor } = await findSuccessor(request);
      if (successor) await goOn(successor.id);
      else setProblem('theRenewalResultIsStillUnresolvedKeepThisAttemptAndCheckAgain');
    } catch {
      leaveOpen();
    }
  }

  // Clearing the offer makes the stored request visible, so the next step is to check or repeat
  // that one instead of accepting an offer under a new key.
  function leaveOpen(): void {
    setOffer(undefined);
    setProblem('theRenewalOutcomeIsUnconfirmedCheckThisSameAttemptBeforeCreatingAnotherPayment');
  }

  /**
   * Opens the new payment. A customer who has left the screen is not pulled back: the stored request leads to the new
   * payment later.
   */
  async function goOn(collectionId: string): Promise<void> {
    // Must come before `forget`: otherwise a customer who has left would lose the stored request
    // without reaching the new payment.
    if (!isStillHere()) return;
    await forget();
    // `replace` takes the ended payment out of the back stack, so going back does not return to
    // it.
    router.replace({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } });
  }

  // The review button waits for `pending.isSuccess`: until the storage has been read, an earlier
  // request could still exist, and a second renewal must not start beside it.
  return (
    <>
      {sentMoney && <CodText error>{paymentCopy(sentMoney, language)}</CodText>}
      {refusal && <CodText error>{refusal}</CodText>}
      {problem && <CodText error>{paymentCopy(problem, language)}</CodText>}
      {pending.isError && (
        <FailureNotice
          title={paymentCopy('renewalRecoveryIsUnavailableNoNewPaymentCanBeCreated', language)}
          retry={paymentCopy('retry', language)}
          onRetry={pending.refetch}
        />
      )}
      {offer ? (
        <Offer offer={offer} isLive={isLive} isWarned={Boolean(sentMoney)} onAccept={() => accept(offer)} />
      ) : pending.data ? (
        <EarlierRequest request={pending.data} isLive={isLive} onCheck={check} onRepeat={pay} />
      ) : (
        isUnpaid && (
          <CodButton
            label={paymentCopy('reviewRenewalOfTheOriginalInvoice', language)}
            disabled={!pending.isSuccess}
            onPress={() => askForOffer()}
          />
        )
      )}
    </>
  );
}

type OfferProps = { offer: CentralRetryQuote; isLive: boolean; isWarned: boolean; onAccept: () => Promise<void> };

function Offer({ offer, isLive, isWarned, onAccept }: OfferProps) {
  const { language } = useCustomer();
  // These amounts come from the quote and not from the payment on screen, so the customer confirms
  // the figures that belong to `retryQuoteToken`.
  const { electronicMinor, cashMinor, currency } = offer;
  return (
    <CodCard compact title={paymentCopy('originalInvoiceRenewal', language)}>
      <CodText muted>
        {paymentCopy(
          'acceptedPricesAddressAndDeliveryPlanRemainBoundToTheOriginalInvoiceARenewalCannotChangeItsAmounts',
          language,
        )}
      </CodText>
      <PaymentMoney
        compact
        label={paymentCopy('electronicAmount', language)}
        value={electronicMinor}
        currency={currency}
      />
      <PaymentMoney compact label={paymentCopy('cashOnDelivery', language)} value={cashMinor} currency={currency} />
      {!isWarned && <CodText>{paymentCopy('doNotPayAgain', language)}</CodText>}
      <CodButton
        label={paymentCopy('confirmInvoiceRenewal', language)}
        disabled={!isLive}
        agreesTo={offer.retryQuoteToken}
        onPress={onAccept}
      />
    </CodCard>
  );
}

type EarlierRequestProps = {
  request: PendingCentralRetry;
  isLive: boolean;
  onCheck: (request: PendingCentralRetry) => Promise<void>;
  onRepeat: (request: PendingCentralRetry) => Promise<void>;
};

function EarlierRequest({ request, isLive, onCheck, onRepeat }: EarlierRequestProps) {
  const { language } = useCustomer();
  const [isBusy, setBusy] = useState(false);

  // Relies on `check` and `pay` catching their own failures: a rejection would skip the last line
  // and leave both buttons disabled. One flag covers both, so a check and a repeat cannot overlap.
  async function run(action: EarlierRequestProps['onCheck']): Promise<void> {
    setBusy(true);
    await action(request);
    setBusy(false);
  }

  // Checking stays possible while live payment is off, since it creates nothing; only the repeat
  // depends on `isLive`.
  return (
    <CodCard compact title={paymentCopy('previousRenewalNeedsReview', language)}>
      <CodButton label={paymentCopy('checkPreviousRenewal', language)} disabled={isBusy} onPress={() => run(onCheck)} />
      <CodButton
        secondary
        label={paymentCopy('retryOriginalRenewalRequest', language)}
        disabled={isBusy || !isLive}
        onPress={() => run(onRepeat)}
      />
    </CodCard>
  );
}
