import { useFormDraft } from '@/core/formDraft';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { CopyableValue } from './CopyableValue';
import type { OwnedCollectionAnswer } from './ownedCollection';
import { useReportTransfer } from './ownedCollection.queries';
import { PaymentDisclosure } from './PaymentProgress';
import { type PaymentCopyKey, paymentCopy } from './payment.copy';
import { paymentDate } from './paymentDisplay';
import { ReceivingAccountQr } from './ReceivingAccountQr';
import { useWasTransferReported } from './reportedTransfer.queries';

type TransferCardProps = {
  collectionId: string;
  reference: string;
  title: PaymentCopyKey;
  account: NonNullable<OwnedCollectionAnswer['payment']['receivingAccount']>;
  qrUrl: string | null;
  status: string;
  remainingMinor: string;
  expiresAt: string;
  reportedAt: string | null | undefined;
};

/** The account to which the customer sends the money, with the button that reports the transfer. */
export function TransferCard(props: TransferCardProps) {
  const { collectionId, reference, title, account, qrUrl, status, remainingMinor, expiresAt, reportedAt } = props;
  const { language } = useCodUI();
  const wasReported = useWasTransferReported(collectionId);
  // This card goes and comes back with each read that fails.
  const [reportedMinor, setReportedMinor] = useFormDraft(`reported part of ${collectionId}`, () => '');
  // After a transfer that was too small, the customer reports the rest as well, and once.
  const isReported = Boolean(reportedAt) && (status !== 'PARTIALLY_PAID' || remainingMinor === reportedMinor);
  const { mutateAsync: report } = useReportTransfer(collectionId);
  const reported = paymentCopy('iSentTheTransferNotAReceiptConfirmation', language);
  // When the network is lost or the deadline passes, this card disappears, and `useOutcome` shows a failure in a
  // dialog.
  const { attempt, outcome } = useOutcome(reported, () =>
    paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
  );

  async function send(): Promise<void> {
    if (!(await attempt(() => report()))) return;
    setReportedMinor(() => remainingMinor);
    premiumToast(paymentCopy('transferReported', language));
  }

  return (
    <CodCard compact title={paymentCopy(title, language)}>
      {wasReported && !reportedAt && (
        <CodText error>{paymentCopy('youReportedATransferDoNotPayAgain', language)}</CodText>
      )}
      <CodText muted>{`${paymentCopy('paymentDeadline', language)} · ${paymentDate(expiresAt, language)}`}</CodText>
      {account.holderName !== '' && <CodText>{account.holderName}</CodText>}
      <CopyableValue action="copyAccountNumber" value={account.receivingIdentifier} />
      {/* Whoever has sent the money without a note must not think that it was for nothing. */}
      {!isReported && (
        <>
          <CodText muted>{paymentCopy('noteInTransfer', language)}</CodText>
          <CopyableValue action="copyReference" value={reference} />
        </>
      )}
      <CodText muted>
        {paymentCopy('transferUsingTheOfficialShamCashApplicationThenReturnToCheckTheProviderConfirmation', language)}
      </CodText>
      <ReceivingAccountQr url={qrUrl} />
      {!isReported && <CommandOutcome outcome={outcome} isEdited={false} />}
      <CodButton agreesTo={collectionId} label={reported} disabled={isReported} onPress={send} />
    </CodCard>
  );
}

/** Shown in place of the card while no account can take the money. */
export function NoTransferInstructions() {
  const { language } = useCodUI();
  return (
    <>
      <PaymentDisclosure
        title={paymentCopy('transferInstructionsAreUnavailable', language)}
        body={paymentCopy(
          'doNotSendOrRepeatATransferWithoutAnActiveVerifiedPaymentInstructionRefreshThisPaymentOrContactSupport',
          language,
        )}
      />
      {/* The account may have gone while the customer was sending the money. */}
      <CodText>{paymentCopy('doNotPayAgain', language)}</CodText>
    </>
  );
}
