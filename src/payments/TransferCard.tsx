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
  title: PaymentCopyKey;
  account: NonNullable<OwnedCollectionAnswer['payment']['receivingAccount']>;
  qrUrl: string | null;
  status: string;
  expiresAt: string;
  reportedAt: string | null | undefined;
};

/** Where the money goes, and the customer's word that it is on its way. */
export function TransferCard(props: TransferCardProps) {
  const { collectionId, title, account, qrUrl, status, expiresAt, reportedAt } = props;
  const { language } = useCodUI();
  const wasReported = useWasTransferReported(collectionId);
  // Of a transfer that was too small, the rest is reported, too.
  const isReported = Boolean(reportedAt) && status !== 'PARTIALLY_PAID';
  const { mutateAsync: report } = useReportTransfer(collectionId);
  const reported = paymentCopy('iSentTheTransferNotAReceiptConfirmation', language);
  // The account goes from view when the network does, or the time is over: the customer hears of it all the same.
  const { attempt, outcome } = useOutcome(reported, () =>
    paymentCopy('theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain', language),
  );

  async function send(): Promise<void> {
    if (await attempt(() => report())) premiumToast(paymentCopy('transferReported', language));
  }

  return (
    <CodCard compact title={paymentCopy(title, language)}>
      {wasReported && !reportedAt && (
        <CodText error>{paymentCopy('youReportedATransferDoNotPayAgain', language)}</CodText>
      )}
      <CodText muted>{`${paymentCopy('paymentDeadline', language)} · ${paymentDate(expiresAt, language)}`}</CodText>
      {account.holderName !== '' && <CodText>{account.holderName}</CodText>}
      <CopyableValue action="copyAccountNumber" value={account.receivingIdentifier} />
      <CodText muted>
        {paymentCopy(
          'pressAndHoldTheAccountAndPaymentReferenceToCopyTransferUsingTheOfficialShamCashApplicationThenReturnToCheckTheProviderConfirmation',
          language,
        )}
      </CodText>
      <ReceivingAccountQr url={qrUrl} />
      {!isReported && <CommandOutcome outcome={outcome} isEdited={false} />}
      <CodButton agreesTo={collectionId} label={reported} disabled={isReported} onPress={send} />
    </CodCard>
  );
}

/** In the place of the card while there is no account that takes the money. */
export function NoTransferInstructions() {
  const { language } = useCodUI();
  return (
    <PaymentDisclosure
      title={paymentCopy('transferInstructionsAreUnavailable', language)}
      body={paymentCopy(
        'doNotSendOrRepeatATransferWithoutAnActiveVerifiedPaymentInstructionRefreshThisPaymentOrContactSupport',
        language,
      )}
    />
  );
}
