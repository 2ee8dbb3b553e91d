/*
 * Lets the recipient confirm, reject or dispute one reported transfer. What he types is kept in a
 * draft belonging to that report, and decide turns it into a step for the settlement's shared
 * mutation. The form closes itself after a successful answer. If the statement shows that the
 * report has been answered in the meantime, a notice saying so takes the place of the form.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { LONGEST_REASON, manualAmountLabel, parseManualAmount, readReason } from '@/payments/manualAmounts';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { useScrollIntoView } from '@/ui/page/pressGuard';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import type { StepProps } from './ManualSettlementPanel';
import { type ManualReceiptDecision, type ManualTransferEvent, minorText } from './manualSettlements';
import { reviewCopy, transferEventCopy } from './manualSettlements.copy';
import { receiptStep } from './manualSettlements.queries';
import { settlementRefusal } from './settlementTexts';
import { useStatementNames } from './useStatementNames';

type ReceiptReviewProps = {
  step: StepProps;
  currency: string;
  /**
   * Found by the parent as the transfer event whose reportId is this report's id; undefined while
   * there is none.
   */
  report: ManualTransferEvent;
  /** The answer that the report has got meanwhile, from a colleague or on another device. */
  answer: ManualTransferEvent | undefined;
  onClose: () => void;
};

/**
 * The starting value of a draft. The fields copy it into a new object on each change, so this
 * shared one is never altered.
 */
const nothing = { amount: '', typedReason: '' };

/** The recipient's answer to a reported transfer. Only exactly the reported amount can be confirmed. */
export function ReceiptReview({ step, currency, report, answer, onClose }: ReceiptReviewProps) {
  const { language } = useCodUI();
  const copy = reviewCopy[language];
  const box = useScrollIntoView();
  // The report's id is part of the draft's name, so that text typed for one transfer does not turn
  // up in the answer to another.
  const [{ amount, typedReason }, setTyped] = useFormDraft(`answer to transfer ${report.id}`, () => nothing);
  // Kept outside the draft on purpose of its effect: the tick starts empty each time the form is
  // mounted, even if amount and reason are still there.
  const [isVerified, setVerified] = useState(false);
  const { total } = report;
  const nameOf = useStatementNames();
  const statements = report.statementIds.map((id) => nameOf({ id }).reference);
  const { attempt, outcome } = useOutcome(copy.title, settlementRefusal(language), manualAmountLabel(total, language));
  const reason = readReason(typedReason);
  // For a total of 12500n, typing an amount that parses to 12500n passes and one of 12499n does
  // not. The first check matters: with a missing total and an unreadable amount, undefined would
  // equal undefined and count as arrived.
  const hasArrived = total !== undefined && parseManualAmount(amount, currency)?.minor === total.minor;

  // All three answers need a reason and a known total. Confirming also needs the tick and the
  // matching amount, which its button checks and this function does not. The amount sent is the
  // report's own total, which for a confirmation equals the typed one.
  async function decide(action: ManualReceiptDecision['action']) {
    if (!reason || !total) return;
    const decision = {
      reportId: report.id,
      action,
      reason,
      actualCurrency: currency,
      actualTotalMinor: minorText(total),
      receivingAccountId: report.receivingAccountId ?? null,
    };
    // After a failure the form stays open with its texts and shows the outcome, so the answer can
    // be sent again.
    if (await attempt(() => step.take(receiptStep(step.kind, decision)))) onClose();
  }

  // While an answer is being sent, the one that has arrived may be the user's own.
  if (answer && !step.isPending) {
    // An event type without a text gives undefined, which the filter drops, leaving just the
    // general message without a colon.
    const given = knownText(transferEventCopy[language], answer.eventType);
    return (
      <ScrollIntoView>
        <CodText error>{[copy.answered, given].filter(Boolean).join(': ')}</CodText>
      </ScrollIntoView>
    );
  }
  return (
    <View ref={box}>
      <CodCard title={copy.title}>
        <CodText>{`${copy.total}: ${manualAmountLabel(total, language)}`}</CodText>
        <CodText muted>{`${copy.covers}: ${statements.join(' · ')}`}</CodText>
        <CodText muted>{copy.exactly}</CodText>
        <CodField
          number="amount"
          label={`${copy.amount} (${currencyLabel(currency, language)})`}
          value={amount}
          onChange={(typed) => setTyped((now) => ({ ...now, amount: typed }))}
        />
        <CodField
          label={copy.reason}
          value={typedReason}
          maxLength={LONGEST_REASON}
          onChange={(typed) => setTyped((now) => ({ ...now, typedReason: typed }))}
        />
        <CodToggle label={copy.verified} value={isVerified} onChange={setVerified} />
        <CommandOutcome outcome={outcome} isEdited={false} />
        <CodButton
          label={copy.CONFIRM}
          disabled={step.isPending || !reason || !isVerified || !hasArrived}
          onPress={() => decide('CONFIRM')}
        />
        {(['REJECT', 'DISPUTE'] as const).map((action) => (
          <CodButton
            danger
            key={action}
            label={copy[action]}
            disabled={step.isPending || !reason || !total}
            onPress={() => decide(action)}
          />
        ))}
        <CodButton secondary label={copy.cancel} disabled={step.isPending} onPress={onClose} />
      </CodCard>
    </View>
  );
}
