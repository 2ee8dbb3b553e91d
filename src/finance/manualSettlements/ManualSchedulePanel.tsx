/*
 * Folds out the payment plans of a statement: a form for a new one, and a card for each plan that
 * the statement already has. Creating and cancelling both build a step with planStep and send it
 * through step.take, wrapped in the panel's one attempt, so that a single CommandOutcome reports
 * on either. The reason is held by the panel too, because one text field serves the save button
 * and the cancel buttons alike. The cards are drawn from the statement passed in, not from local
 * state, so a change shows once the parent hands down a newer statement.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { LONGEST_REASON, manualAmountLabel, parseManualAmount, readReason } from '@/payments/manualAmounts';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { readDay } from '@/ui/input/digits';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { knownText } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import type { StepProps } from './ManualSettlementPanel';
import {
  type ManualSettlementMethod,
  type ManualSettlementSchedule,
  type ManualSettlementStatement,
  minorText,
  type PlanFrequency,
  planFrequencies,
  settlementMethods,
} from './manualSettlements';
import { methodButtonCopy, planCopy, reminderCopy } from './manualSettlements.copy';
import { planStep } from './manualSettlements.queries';
import { dayAfter, planTime, readTime } from './planTime';
import { methodText, settlementRefusal } from './settlementTexts';

/**
 * Without mayPlan the plans can still be read, but the form and the cancel buttons are left out.
 */
type ManualSchedulePanelProps = { step: StepProps; statement: ManualSettlementStatement; mayPlan: boolean };

/** The payer's plans for paying the statement. A plan is only a reminder: it moves and reserves no money. */
export function ManualSchedulePanel({ step, statement, mayPlan }: ManualSchedulePanelProps) {
  const { language } = useCodUI();
  const copy = planCopy[language];
  const [isOpen, setIsOpen] = useState(false);
  // Held here and not in PlanForm, so it survives closing the fold, which unmounts the form and
  // loses its other fields.
  const [reason, setReason] = useState('');
  const { attempt, outcome } = useOutcome(copy.title, settlementRefusal(language, copy.rejected));

  // The cancel buttons stay disabled until readReason accepts the reason, so the empty text is
  // just a fallback that satisfies the type.
  const cancel = ({ id }: ManualSettlementSchedule) =>
    attempt(
      () => step.take(planStep({ action: 'CANCEL', scheduleId: id, reason: readReason(reason) ?? '' })),
      copy.cancelled,
    );

  // A frequency that has no text of its own is shown as ON_DEMAND. A status other than SCHEDULED
  // is shown as closed and gets no cancel button.
  return (
    <>
      <CodButton
        secondary
        icon={isOpen ? 'chevron-up' : 'chevron-down'}
        label={copy.title}
        onPress={() => setIsOpen(!isOpen)}
      />
      {isOpen && (
        <>
          <CodText muted>{copy.reminderOnly}</CodText>
          {mayPlan && (
            <PlanForm
              step={step}
              currency={statement.currency}
              reason={reason}
              onReason={setReason}
              onSave={(save) => attempt(save, copy.saved)}
            />
          )}
          <CommandOutcome outcome={outcome} isEdited={false} />
          {statement.schedules.map((plan) => (
            <CodCard compact key={plan.id}>
              <CodText>
                {[
                  formatDate(plan.scheduledAt, 'dateAndTime', language),
                  manualAmountLabel(plan.amount, language),
                  methodText(plan.method, language),
                  knownText(reminderCopy[language], plan.frequency) ?? reminderCopy[language].ON_DEMAND,
                ].join(' · ')}
              </CodText>
              <CodText muted>{plan.status === 'SCHEDULED' ? copy.open : copy.closed}</CodText>
              <CodText>{inOwnDirection(plan.reason)}</CodText>
              {mayPlan && plan.status === 'SCHEDULED' && (
                <CodButton
                  danger
                  label={copy.cancel}
                  disabled={!readReason(reason) || step.isPending}
                  onPress={() => cancel(plan)}
                />
              )}
            </CodCard>
          ))}
        </>
      )}
    </>
  );
}

type PlanFormProps = {
  step: StepProps;
  currency: string;
  /** Shared with the cancellation of a plan, which needs a reason as well. */
  reason: string;
  onReason: (reason: string) => void;
  /**
   * Runs the given save inside the panel's attempt. The form takes false to mean that it did not
   * go through, and then keeps its fields.
   */
  onSave: (save: () => Promise<unknown>) => Promise<boolean>;
};

function PlanForm({ step, currency, reason, onReason, onSave }: PlanFormProps) {
  const { language } = useCodUI();
  const copy = planCopy[language];
  const [typedAmount, setAmount] = useState('');
  const [date, setDate] = useState('');
  // Prefilled, so that one press on a day button is enough to complete day and time.
  const [time, setTime] = useState('18:00');
  const [method, setMethod] = useState<ManualSettlementMethod>('SHAM_CASH');
  const [frequency, setFrequency] = useState<PlanFrequency>('ON_DEMAND');
  // Handing over the function itself lets React draw the id once, on mounting. It stays the same
  // over renders and repeated presses, and planStep gets it with each save. Reopening the fold
  // mounts a new form with a new id.
  const [formId] = useState(randomUuid);
  const amount = parseManualAmount(typedAmount, currency);
  const explained = readReason(reason);
  // Worked out on each render against the server's clock, not the device's. A day and a time that
  // can each be read may still give no usable moment; the time field then shows invalidTime, and
  // saving stays disabled.
  const scheduledAt = planTime(date, time, serverNow());

  async function save() {
    // The save button is disabled under the same conditions. Repeating them here also narrows the
    // types for the plan below.
    if (!amount || !explained || !scheduledAt) return;
    const plan = {
      action: 'CREATE' as const,
      sourceKind: step.kind,
      statementId: step.statementId,
      currency,
      method,
      frequency,
      amountMinor: minorText(amount),
      reason: explained,
      scheduledAt,
    };
    // After a failure the typed values stay for another try. After a success, amount and date are
    // emptied, while reason, time, method and frequency are kept for a next plan.
    if (!(await onSave(() => step.take(planStep(plan, formId))))) return;
    // Cleared, so that another press does not save the same plan again.
    setAmount('');
    setDate('');
  }

  return (
    <>
      <CodField
        number="amount"
        label={`${copy.amount} (${currencyLabel(currency, language)})`}
        value={typedAmount}
        onChange={setAmount}
      />
      <View style={codStyles.row}>
        <CodButton secondary label={copy.tomorrow} onPress={() => setDate(dayAfter(serverNow(), 1))} />
        <CodButton secondary label={copy.nextWeek} onPress={() => setDate(dayAfter(serverNow(), 7))} />
      </View>
      <CodField
        label={copy.date}
        value={date}
        placeholder="2026-12-31"
        faultWhenLeft={date !== '' && !readDay(date) && copy.noDay}
        onChange={setDate}
      />
      <CodField
        label={copy.time}
        value={time}
        placeholder="18:00"
        error={readDay(date) && readTime(time) && !scheduledAt ? copy.invalidTime : undefined}
        faultWhenLeft={!readTime(time) && copy.noTime}
        onChange={setTime}
      />
      <View style={codStyles.row}>
        {settlementMethods.map((one) => (
          <CodButton
            key={one}
            label={methodButtonCopy[language][one]}
            selected={one === method}
            onPress={() => setMethod(one)}
          />
        ))}
      </View>
      <CodText muted>{copy.due}</CodText>
      <View style={codStyles.row}>
        {planFrequencies.map((one) => (
          <CodButton key={one} label={copy[one]} selected={one === frequency} onPress={() => setFrequency(one)} />
        ))}
      </View>
      <CodField label={copy.reason} value={reason} maxLength={LONGEST_REASON} onChange={onReason} />
      <CodButton
        label={copy.save}
        busy={step.isPending}
        disabled={!amount || !explained || !scheduledAt}
        onPress={save}
      />
    </>
  );
}
