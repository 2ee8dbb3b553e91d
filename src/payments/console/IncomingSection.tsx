import { useState } from 'react';
import type { Language } from '@/core/market';
import { orderNumbers } from '@/finance/financialReference';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import type { CentralGateway, Collection } from '../centralGateway';
import { type ReviewDecision, reviewDecisions } from '../centralGatewayActions';
import { gatewayReason } from '../gatewayLabels';
import { PaymentMoney } from '../PaymentAmounts';
import { paymentCopy } from '../payment.copy';
import { paymentDate } from '../paymentDisplay';
import { SearchableRows } from '../workspace/SearchableRows';
import { StatusChip } from '../workspace/StatusChip';
import type { ConsoleProps } from './consoleProps';
import { gatewayConsoleCopy } from './gatewayConsole.copy';

type Incoming = NonNullable<CentralGateway['incoming']>[number];
const SHORTEST_REASON = 8;

const decisionLabels = {
  REQUIRE_REFERENCE_EVIDENCE: 'requestPaymentReferenceEvidence',
  ESCALATE_OWNERSHIP: 'escalateOwnershipReview',
  REJECT_UNVERIFIED_CLAIM: 'rejectUnverifiedClaim',
} as const;

/** The reason why a transfer matches no payment, or the decision that was recorded about it. */
function matchReasonText(code: string, language: Language): string {
  const copy = gatewayConsoleCopy[language];
  const decision = reviewDecisions.find((id) => id === code);
  return decision ? copy[decisionLabels[decision]] : gatewayReason(code, language, copy.noteFromMatching);
}

/** The transfers that have arrived in the wallet, each with the payment that it belongs to. */
export function IncomingSection(props: ConsoleProps & { onPayment: (payment: Collection) => void }) {
  const { gateway, can, onSheet, onPayment } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const [reviewed, setReviewed] = useState<Incoming>();
  const payments = new Map(gateway.collections.map((payment) => [payment.id, payment]));
  return (
    <CodCard title={copy.providerIncomingTransactions}>
      <CodText muted>{copy.onlyRealProviderRecordsAppearHereAnUnmatchedTransferIsNotAVerifiedOrderPayment}</CodText>
      <SearchableRows
        rows={gateway.incoming ?? []}
        textsOf={({ id, providerTransactionId, collectionId }) => {
          const { reference = '', orders = [] } = payments.get(collectionId ?? '') ?? {};
          // A customer names the payment or one of its orders. The provider's number is known only here.
          const named = orders.flatMap(({ orderId, orderNumber }) => orderNumbers(orderId, orderNumber));
          return [id, providerTransactionId, collectionId ?? '', reference, ...named];
        }}
        searchLabel={copy.searchTransactionOrPaymentReference}
        empty={<CodText muted>{copy.noMatchingIncomingProviderRecords}</CodText>}
      >
        {(transfer) => {
          const payment = payments.get(transfer.collectionId ?? '');
          return (
            <CodCard key={transfer.id} compact>
              <TransferFacts transfer={transfer} />
              {transfer.status === 'UNMATCHED' && (
                <CodButton
                  secondary
                  label={copy.reviewUnmatchedTransfer}
                  disabled={!can('reviewIncomingExceptions')}
                  onPress={() => {
                    onSheet(true);
                    setReviewed(transfer);
                  }}
                />
              )}
              {transfer.collectionId && (
                <CodButton
                  secondary
                  label={paymentCopy('viewPayment', language)}
                  disabled={!payment}
                  onPress={() => payment && onPayment(payment)}
                />
              )}
            </CodCard>
          );
        }}
      </SearchableRows>
      {reviewed && <ReviewSheet {...props} transfer={reviewed} onClose={() => setReviewed(undefined)} />}
    </CodCard>
  );
}

function TransferFacts({ transfer }: { transfer: Incoming }) {
  const { language } = useCodUI();
  return (
    <>
      <CodText selectable>{transfer.providerTransactionId}</CodText>
      <StatusChip status={transfer.status} />
      <PaymentMoney value={transfer.amountMinor} currency={transfer.currencyCode} />
      <CodText muted>{paymentDate(transfer.occurredAt, language)}</CodText>
      {transfer.matchReason && <CodText muted>{matchReasonText(transfer.matchReason, language)}</CodText>}
    </>
  );
}

type ReviewSheetProps = ConsoleProps & {
  /** The transfer as it stood when the sheet was opened. */
  transfer: Incoming;
  onClose: () => void;
};

/**
 * Records a decision only while the transfer is as it was when the sheet was opened: a colleague may decide meanwhile.
 */
function ReviewSheet({ transfer, onClose, ...props }: ReviewSheetProps) {
  const { gateway, may, isBusy, operate, message, onSheet } = props;
  const { language } = useCodUI();
  const copy = gatewayConsoleCopy[language];
  const latestIn = ({ incoming = [] }: CentralGateway) => incoming.find(({ id }) => id === transfer.id);
  const isOutdated = (now: CentralGateway) => JSON.stringify(latestIn(now)) !== JSON.stringify(transfer);
  const latest = latestIn(gateway);
  // While her own decision is being sent, the latest records may already show it.
  const isObsolete = !isBusy && isOutdated(gateway);
  const obstacle = isObsolete && (latest ? copy.transferDecidedMeanwhile : copy.notAmongTheLatestRecords);
  const [decision, setDecision] = useState<ReviewDecision>('REQUIRE_REFERENCE_EVIDENCE');
  const [reason, setReason] = useState('');

  async function record() {
    const review = { incomingId: transfer.id, decision, reason: reason.trim() };
    if (await operate({ action: 'REVIEW_INCOMING_EXCEPTION', ...review }, isOutdated)) onClose();
  }

  return (
    <CodSheet
      compact
      title={copy.reviewUnmatchedTransfer}
      busy={isBusy}
      onClose={() => {
        onSheet(false);
        onClose();
      }}
    >
      <CodText muted>{copy.thisReviewRecordsEvidenceRequirementsOnlyItCannotMarkAnOrderPaidOrPostAReceipt}</CodText>
      <TransferFacts transfer={latest ?? transfer} />
      <CodChoice
        label={copy.reviewDecision}
        value={decision}
        options={reviewDecisions.map((id) => ({ id, name: copy[decisionLabels[id]] }))}
        disabled={isBusy}
        onChange={(id) => setDecision(reviewDecisions.find((one) => one === id) ?? decision)}
      />
      <CodField
        multiline
        label={copy.reviewReasonAtLeast8Characters}
        value={reason}
        maxLength={160}
        disabled={isBusy}
        onChange={setReason}
      />
      {obstacle ? <CodText error>{obstacle}</CodText> : message}
      <CodButton
        label={copy.recordReview}
        busy={isBusy}
        disabled={Boolean(obstacle) || !may('reviewIncomingExceptions') || reason.trim().length < SHORTEST_REASON}
        onPress={record}
      />
    </CodSheet>
  );
}
