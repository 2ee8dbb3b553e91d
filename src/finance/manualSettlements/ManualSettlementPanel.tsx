/*
 * Reads one settlement statement and shows it for the role the user has in it. The payer sees what
 * is left to transfer, the report form and the plans he may make; the recipient can open a
 * reported transfer and answer it. All commands go through one mutation, bundled as step and
 * handed to the child components, so while one of them is being sent the others see isPending too.
 * Without a statement, the payer is offered to prepare one and the recipient sees nothing.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { refusalDetails } from '@/core/apiError';
import { paymentCopy } from '@/payments/payment.copy';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { CodButton, CodCard, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { ManualSchedulePanel } from './ManualSchedulePanel';
import {
  isOwedToTenant,
  isToBeSentAgain,
  type ManualSettlementMethod,
  type ManualSettlementStatement,
  type SettlementKind,
} from './manualSettlements';
import { settlementCopy, settlementsCopy } from './manualSettlements.copy';
import { preparationStep, useSettlement, useSettlementStep } from './manualSettlements.queries';
import { ReceiptReview } from './ReceiptReview';
import { RefusedTransfers } from './RefusedTransfers';
import { SettlementHistory } from './SettlementHistory';
import { settlementRefusal } from './settlementTexts';
import { TransferReportForm } from './TransferReportForm';

type ManualSettlementPanelProps = {
  statementId: string;
  /**
   * True for the recipient of the money, who answers reports. Otherwise the user is the operator, who reports transfers
   * as the payer, unless the statement says that the money is owed to him.
   */
  recipient?: boolean | undefined;
  sourceKind?: SettlementKind;
  initialMethod?: ManualSettlementMethod | undefined;
  /** Tells the sheet around the panel whether something is being sent: it must not be closed then. */
  onBusy?: (isBusy: boolean) => void;
};

/** One statement that is paid outside the app: what is owed, what was sent, and what has arrived. */
export function ManualSettlementPanel({
  statementId,
  recipient = false,
  sourceKind = 'MERCHANT',
  initialMethod = 'SHAM_CASH',
  onBusy,
}: ManualSettlementPanelProps) {
  const { language } = useCodUI();
  const copy = settlementCopy[language];
  const settlement = useSettlement(sourceKind, statementId);
  // Null until the read has given data, and also when it answers that there is no statement. The
  // mutation is given whatever is known at the time of the render.
  const { data: known = null } = settlement;
  const { mutateAsync: take, isPending } = useSettlementStep(sourceKind, statementId, known);
  // The cleanup reports false before each new run and on unmounting. Without it, a panel that
  // disappears during a command would leave the surrounding sheet marked as busy.
  useEffect(() => {
    onBusy?.(isPending);
    return () => onBusy?.(false);
  }, [isPending, onBusy]);

  // This refusal means that the feature is turned off, so it gets a title of its own instead of
  // the general one for a failed read.
  const isSwitchedOff = refusalDetails(settlement.error).code === 'MANUAL_SETTLEMENTS_DISABLED';
  const step = { kind: sourceKind, statementId, take, isPending };
  return (
    <ReadView
      read={settlement}
      failure={{
        title: isSwitchedOff ? settlementsCopy[language].disabled : copy.unavailable,
        retry: copy.refresh,
        Notice: FailureNotice,
      }}
      loading={
        <CodCard title={copy.loadingTitle}>
          <CodText muted>{copy.loading}</CodText>
        </CodCard>
      }
    >
      {(statement) => {
        if (!statement) return recipient ? null : <Preparation {...step} />;
        // The key mounts a fresh Statement when the kind, the statement or the initial method
        // changes, so an open review or local state of the children is not carried over to another
        // statement. A refetch leaves the key alone and so keeps what the user was doing.
        return (
          <Statement
            key={`${sourceKind} ${statementId} ${initialMethod}`}
            step={step}
            statement={statement}
            recipient={recipient || isOwedToTenant(statement)}
            initialMethod={initialMethod}
            onRefresh={() => settlement.refetch()}
          />
        );
      }}
    </ReadView>
  );
}

/**
 * What a child needs to send a command: which statement it is for, the mutation to call, and
 * whether one is already under way. The types are derived from useSettlementStep and follow it
 * when it changes.
 */
export type StepProps = Pick<ReturnType<typeof useSettlementStep>, 'isPending'> & {
  kind: SettlementKind;
  statementId: string;
  take: ReturnType<typeof useSettlementStep>['mutateAsync'];
};

/**
 * Offered to the payer when no statement exists yet. A refusal appears above the button, which
 * stays available for another try.
 */
function Preparation({ kind, statementId, take, isPending }: StepProps) {
  const { language } = useCodUI();
  const copy = settlementCopy[language];
  const { attempt, outcome } = useOutcome(copy.prepare, settlementRefusal(language));
  return (
    <CodCard title={copy.prepareTitle}>
      <CodText>{copy.prepareHint}</CodText>
      <CommandOutcome outcome={outcome} isEdited={false} />
      <CodButton
        label={copy.prepare}
        busy={isPending}
        onPress={() => attempt(() => take(preparationStep(kind, statementId)))}
      />
    </CodCard>
  );
}

type StatementProps = {
  step: StepProps;
  statement: ManualSettlementStatement;
  /**
   * The role already resolved: also true when the statement says that the money is owed to the
   * tenant, even if the panel's own prop was false.
   */
  recipient: boolean;
  initialMethod: ManualSettlementMethod;
  /**
   * Reads the statement again; the result is not used here.
   */
  onRefresh: () => unknown;
};

function Statement({ step, statement, recipient, initialMethod, onRefresh }: StatementProps) {
  const { language } = useCodUI();
  const copy = settlementCopy[language];
  // Just the id is kept, and the transfer is looked up on each render, so an open review follows
  // the newest data. If the transfer is no longer in the statement, the review disappears.
  const [reviewedId, setReviewedId] = useState<string>();
  const reviewed = statement.transfers.find(({ id }) => id === reviewedId);
  // A missing or unknown party type falls back to the general text for the other party.
  const partyText = (type: string | undefined) => knownText(copy, type ?? '') ?? copy.otherParty;
  // Decides on reporting and planning alike: the user must be the payer, and the statement must
  // allow reports.
  const mayReport = !recipient && statement.canReport;
  // A missing outstanding amount counts as open, because undefined differs from 0n. Only an exact
  // zero closes the statement.
  const isOpen = statement.outstanding?.minor !== 0n;
  // With 5000n outstanding and 0n unreported, everything is sent but not yet confirmed: the payer
  // is told to wait, and the form is closed unless a transfer is to be sent again. With 2000n
  // unreported, the form is open for a payer who may report. A missing unreported amount does not
  // count as all sent.
  const isAllSent = statement.unreported !== undefined && statement.unreported.minor <= 0n;

  return (
    <>
      <CodCard title={copy.title}>
        <RefusedTransfers statement={statement} reader={recipient ? 'recipient' : 'payer'} />
        {!recipient && (
          <>
            <CodMoney exact label={copy.toTransfer} amount={statement.unreported} />
            {isOpen && isAllSent && <CodText>{copy.waitForAnswer}</CodText>}
          </>
        )}
        <CodText muted>{copy.outside}</CodText>
        <CodText>
          {[
            `${copy.payer}: ${partyText(statement.sender?.type)}`,
            `${copy.recipient}: ${partyText(statement.recipient?.type)}`,
          ].join(' · ')}
        </CodText>
        <View>
          {(['entitlement', 'confirmed', 'pending', 'outstanding', 'posted'] as const).map((name) => (
            <CodMoney exact compact key={name} label={copy[name]} amount={statement[name]} />
          ))}
        </View>
        <CodButton secondary icon="refresh" label={copy.refresh} onPress={onRefresh} />
      </CodCard>
      {!recipient && (
        <TransferReportForm
          step={step}
          statement={statement}
          initialMethod={initialMethod}
          isOpen={mayReport && isOpen && (!isAllSent || isToBeSentAgain(statement))}
        />
      )}
      {!recipient && !mayReport && isOpen && <CodText muted>{paymentCopy('viewOnly', language)}</CodText>}
      <ManualSchedulePanel step={step} statement={statement} mayPlan={mayReport} />
      <SettlementHistory
        step={step}
        transfers={statement.transfers}
        onReview={recipient ? ({ id }) => setReviewedId(id) : undefined}
      />
      {reviewed && (
        <ReceiptReview
          key={reviewed.id}
          step={step}
          currency={statement.currency}
          report={reviewed}
          answer={statement.transfers.find(({ reportId }) => reportId === reviewed.id)}
          onClose={() => setReviewedId(undefined)}
        />
      )}
      <FrozenOrders orders={statement.orders} />
    </>
  );
}

/** References of the orders that make up the amount, for looking them up in the books. */
function FrozenOrders({ orders }: Pick<ManualSettlementStatement, 'orders'>) {
  const { language } = useCodUI();
  const { frozenOrders } = settlementCopy[language];
  // Closed at first, as the list may be long; the number of orders is in the button's label either
  // way.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <CodButton
        secondary
        icon={isOpen ? 'chevron-up' : 'chevron-down'}
        label={`${frozenOrders} · ${orders.length}`}
        onPress={() => setIsOpen(!isOpen)}
      />
      {isOpen &&
        orders.map(({ orderId, snapshotId, transactionId }) => (
          <CodText selectable key={orderId}>
            {[orderId, snapshotId, transactionId].map(inOwnDirection).join(' · ')}
          </CodText>
        ))}
    </>
  );
}
