import { useState } from 'react';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { ProofButton } from '../ProofButton';
import type { StepProps } from './ManualSettlementPanel';
import { type ManualTransferEvent, reportTypes } from './manualSettlements';
import { readTransferProof } from './manualSettlements.api';
import { historyCopy, transferEventCopy, transferFilterCopy } from './manualSettlements.copy';
import { methodText } from './settlementTexts';

type SettlementHistoryProps = {
  step: StepProps;
  transfers: ManualTransferEvent[];
  /** Given for the recipient, who answers the reports. */
  onReview: ((report: ManualTransferEvent) => void) | undefined;
};

/** The payer's reports and the recipient's answers, with their proofs. */
export function SettlementHistory({ step, transfers, onReview }: SettlementHistoryProps) {
  const { language } = useCodUI();
  const copy = historyCopy[language];
  const [view, setView] = useState({ search: '', type: 'ALL', page: 1 });
  const answered = new Set(transfers.map(({ reportId }) => reportId));
  // A report that has been answered must not be listed as waiting for the recipient.
  const events = transfers.map((event) => ({
    ...event,
    eventType: answered.has(event.id) ? 'ANSWERED' : event.eventType,
  }));
  const found = events.filter(
    ({ eventType, reference, method }) =>
      (view.type === 'ALL' || eventType === view.type) &&
      finds(view.search, [reference, method, methodText(method, language)]),
  );
  const { page, rows } = pageOf(found, view.page);

  return (
    <>
      <CodField
        label={copy.search}
        value={view.search}
        onChange={(search) => setView((now) => ({ ...now, search, page: 1 }))}
      />
      <CodChoice
        label={copy.status}
        value={view.type}
        options={Object.entries(transferFilterCopy[language]).map(([id, name]) => ({ id, name }))}
        onChange={(type) => setView((now) => ({ ...now, type, page: 1 }))}
      />
      {found.length === 0 && <CodText muted>{copy.none}</CodText>}
      <PagedList>
        {rows.map((transfer) => (
          <TransferCard
            key={transfer.id}
            step={step}
            transfer={transfer}
            onReview={reportTypes.includes(transfer.eventType) ? onReview : undefined}
          />
        ))}
        <CodPager page={page} total={found.length} onPage={(next) => setView((now) => ({ ...now, page: next }))} />
      </PagedList>
    </>
  );
}

type TransferCardProps = Pick<SettlementHistoryProps, 'step' | 'onReview'> & { transfer: ManualTransferEvent };

function TransferCard({ step: { kind, statementId, isPending }, transfer, onReview }: TransferCardProps) {
  const { language } = useCodUI();
  const copy = historyCopy[language];
  const { id, amount, reference, occurredAt, createdAt, method, handoverLocation, eventType, reason } = transfer;
  const destination = transfer.receivingSnapshot?.receivingAddress;

  return (
    <CodCard compact>
      <CodMoney exact compact label={knownText(transferEventCopy[language], eventType)} amount={amount} />
      {reference !== '' && <CodText selectable>{inOwnDirection(reference)}</CodText>}
      <CodText muted>
        {[
          formatDate(occurredAt ?? createdAt, 'dateAndTime', language),
          method && methodText(method, language),
          handoverLocation && inOwnDirection(handoverLocation),
        ]
          .filter(Boolean)
          .join(' · ')}
      </CodText>
      {reason && <CodText selectable>{inOwnDirection(withWholeNumbers(reason))}</CodText>}
      {destination && <CodText selectable>{`${copy.destination}: ${inOwnDirection(destination)}`}</CodText>}
      {transfer.proofReference && <ProofButton find={(reader) => readTransferProof(reader, kind, statementId, id)} />}
      {onReview && (
        <CodButton
          label={copy.review}
          spokenLabel={`${copy.review} ${reference}`}
          disabled={isPending}
          onPress={() => onReview(transfer)}
        />
      )}
    </CodCard>
  );
}
