import { z } from 'zod';
import { useFormDraft } from '@/core/formDraft';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { CopyableValue } from './CopyableValue';
import type { OwnedCollectionAnswer } from './ownedCollection';
import { useReportTransfer } from './ownedCollection.queries';
import { PaymentMoney } from './PaymentAmounts';
import { PaymentDisclosure } from './PaymentProgress';
import { type PaymentCopyKey, paymentCopy } from './payment.copy';
import { paymentDate } from './paymentDisplay';
import { ReceivingAccountQr } from './ReceivingAccountQr';
import { useWasTransferReported } from './reportedTransfer.queries';

type TransferCardProps = {
  collectionId: string;
  reference: string;
  title: PaymentCopyKey;
  receiver: Pick<OwnedCollectionAnswer['payment'], 'available' | 'receivingAccount' | 'receivingQrUrl'> | undefined;
  status: string;
  remainingMinor: string;
  currency: string;
  expiresAt: string;
  reportedAt: string | null | undefined;
};

/**
 * The account to which the customer sends the money, with the button that reports the transfer. While the wallet takes no
 * payments, the button stands alone.
 */
export function TransferCard(props: TransferCardProps) {
  const { collectionId, reference, title, receiver, status, remainingMinor, currency, expiresAt, reportedAt } = props;
  const { language } = useCodUI();
  const wasReported = useWasTransferReported(collectionId);
  // This card goes and comes back with each read that fails, and must not ask for a reported rest after a restart.
  const [reportedMinor, setReportedMinor] = useFormDraft(`reported part of ${collectionId}`, () => '', z.string());
  const isPartlyPaid = status === 'PARTIALLY_PAID';
  // After a transfer that was too small, the customer sends and reports the rest as well, and once.
  const hasSent = isPartlyPaid ? remainingMinor === reportedMinor : wasReported || Boolean(reportedAt);
  const isReported = hasSent && Boolean(reportedAt);
  const { mutateAsync: report } = useReportTransfer(collectionId);
  const reported = paymentCopy('iSentTheTransferNotAReceiptConfirmation', language);
  const tellFailure = useFailureDialog();

  async function send(): Promise<void> {
    try {
      await report();
      setReportedMinor(() => remainingMinor);
      premiumToast(paymentCopy('transferReported', language));
    } catch (error) {
      // Beside the button, it would go with the card when the next read fails.
      tellFailure(reported, error, {
        explain: () => paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
      });
    }
  }

  const button = { agreesTo: collectionId, label: reported, disabled: isReported, onPress: send };
  const account = receiver?.receivingAccount;
  if (!receiver?.available || !account?.receivingIdentifier.trim()) {
    return (
      <>
        <NoTransferInstructions />
        {/* The account may have gone while the customer was sending the money, and an unreported payment runs out. Whoever
            has sent nothing must not press it: then the order can no longer be paid in cash. */}
        <CodButton {...button} secondary />
      </>
    );
  }

  return (
    <CodCard compact title={paymentCopy(title, language)}>
      {hasSent && !reportedAt && <CodText error>{paymentCopy('youReportedATransferDoNotPayAgain', language)}</CodText>}
      <CodText muted>{`${paymentCopy('paymentDeadline', language)} · ${paymentDate(expiresAt, language)}`}</CodText>
      {isPartlyPaid && !isReported && (
        <PaymentMoney
          compact
          label={paymentCopy('remainingElectronicAmount', language)}
          value={remainingMinor}
          currency={currency}
        />
      )}
      {account.holderName !== '' && <CodText>{account.holderName}</CodText>}
      <CodText muted>{paymentCopy('accountNumber', language)}</CodText>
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
      <ReceivingAccountQr url={receiver.receivingQrUrl} />
      <CodButton {...button} />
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
