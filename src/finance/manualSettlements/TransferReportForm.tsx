import { useState } from 'react';
import { View } from 'react-native';
import { withPickedDocument } from '@/accounts/applications/withPickedDocument';
import { useFormDraft } from '@/core/formDraft';
import { majorText } from '@/core/money';
import { DoneBeforeError } from '@/core/runCommand';
import { CopyableValue } from '@/payments/CopyableValue';
import { manualAmountLabel, parseManualAmount } from '@/payments/manualAmounts';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { type Outcome, useOutcome } from '@/ui/commands/useOutcome';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { openScreen } from '@/ui/openScreen';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { useSession } from '@/ui/reads/useSession';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import type { StepProps } from './ManualSettlementPanel';
import {
  type ManualSettlementMethod,
  type ManualSettlementStatement,
  manualTransferPayload,
  settlementMethods,
  type TransferFault,
  type TransferForm,
} from './manualSettlements';
import { uploadManualProof } from './manualSettlements.api';
import { methodButtonCopy, reportCopy, settlementCopy, transferFaultCopy } from './manualSettlements.copy';
import { findReports, reportStep } from './manualSettlements.queries';

const providers = { SHAM_CASH: 'sham_cash_manual', BANK_TRANSFER: 'bank_transfer_manual', CASH_HANDOVER: undefined };

/**
 * The fields that are cleared after a report. The method and the account stay, as they are often the same for the next
 * one.
 */
const noTransfer = {
  amount: '',
  reference: '',
  proofReference: undefined,
  occurredAt: '',
  handoverLocation: '',
  known: undefined,
};

type Draft = TransferForm & {
  /** Ids in the history when the form was first sent. A newer one may be the transfer in the fields. */
  known?: string[] | undefined;
};

type TransferReportFormProps = {
  step: StepProps;
  statement: ManualSettlementStatement;
  initialMethod: ManualSettlementMethod;
  /** False while nothing is left to be reported. What became of the last report is then still said. */
  isOpen: boolean;
};

/** The form in which the payer reports a transfer. A statement can be paid with several. */
export function TransferReportForm({ step, statement, initialMethod, isOpen }: TransferReportFormProps) {
  const { language } = useCodUI();
  const copy = reportCopy[language];
  const session = useSession();
  const draft = `transfer for ${step.kind} ${step.statementId} ${initialMethod}`;
  const [form, setForm] = useFormDraft<Draft>(draft, () => ({
    ...noTransfer,
    method: initialMethod,
    accountId: '',
  }));
  const [knownBefore] = useState(form.known);
  const [formId, setFormId] = useState(randomUuid);
  const [fault, setFault] = useState<TransferFault>();
  /** Length of the history at the last press, which says whether it shows the report by now. */
  const [lengthBefore, setLengthBefore] = useState(0);
  const { currency, unreported } = statement;
  const sent = useOutcome(
    copy.title,
    // Also after a conflict: the reference may have been reported before.
    unlessForbidden(settlementCopy[language].rejected),
    `${manualAmountLabel(parseManualAmount(form.amount, currency), language)} · ${inOwnDirection(form.reference)}`,
  );
  const [uploadFailure, setUploadFailure] = useState<Outcome>();
  const isCash = form.method === 'CASH_HANDOVER';
  const accounts = statement.accounts.filter(
    (account) => account.provider === providers[form.method] && account.currency === currency,
  );

  function change(changed: Partial<TransferForm>) {
    setForm((now) => ({ ...now, ...changed }));
    setFault(undefined);
  }

  /**
   * Changes the form if it still holds this transfer. After a slow answer, the user may have left, come back, and be
   * typing the next one.
   */
  function changeThis(changed: Partial<Draft>) {
    setForm((now) => (now.amount === form.amount && now.reference === form.reference ? { ...now, ...changed } : now));
  }

  function beginAnew(kept: Partial<TransferForm> = {}) {
    change({ ...noTransfer, ...kept });
    setUploadFailure(undefined);
  }

  // The proof of a transfer in the history is not that of the next one.
  const isProofUsed = statement.transfers.some((transfer) => transfer.proofReference === form.proofReference);
  const proofReference = isProofUsed ? undefined : form.proofReference;
  const payload = manualTransferPayload(step.statementId, currency, { ...form, proofReference });
  const found = 'body' in payload ? findReports(statement, payload.body) : [];
  const { known } = form;
  // Whoever comes back after a lost answer and finds the transfer in the history goes on with the next one. In a form
  // that has stayed open, a changed reference still corrects the same transfer.
  const isBack = known !== undefined && known === knownBefore;
  useLateArrival(isBack && found.some((id) => !known.includes(id)), () => {
    beginAnew();
    setFormId(randomUuid());
  });

  async function send() {
    if ('fault' in payload) return setFault(payload.fault);
    // The chosen one may have been withdrawn meanwhile.
    if (!isCash && !accounts.some(({ id }) => id === form.accountId)) return setFault('accountId');
    setLengthBefore(statement.transfers.length);
    changeThis({ known: known ?? statement.transfers.map(({ id }) => id) });
    const finish = () => {
      changeThis(noTransfer);
      setUploadFailure(undefined);
    };
    const isDone = await sent.attempt(
      () =>
        step.take(reportStep(step.kind, payload.body, formId, statement)).catch((error) => {
          // The transfer is already in the history, as it was before the last change. The form is cleared, since
          // another press would report it a second time.
          if (error instanceof DoneBeforeError) finish();
          throw error;
        }),
      copy.done,
    );
    if (isDone) finish();
  }

  const attaching = useSinglePress(async () => {
    if (!session) return;
    setUploadFailure(undefined);
    await withPickedDocument(async (file) =>
      changeThis({ proofReference: await uploadManualProof(session, step.kind, step.statementId, file) }),
    ).catch(() => setUploadFailure({ text: copy.uploadFailed, isDone: false }));
  });

  // "Awaiting receipt" is no longer true once the recipient has answered.
  const isAnswered = statement.transfers.length > lengthBefore && statement.pending?.minor === 0n;
  const outcome = isAnswered && sent.outcome?.isDone ? undefined : sent.outcome;
  if (!isOpen) return <CommandOutcome outcome={outcome} isEdited={false} />;

  const isBusy = step.isPending || attaching.busy;
  const attached = proofReference ? { text: copy.attached, isDone: true } : undefined;
  const isEdited = form.amount !== '' || form.reference !== '';
  return (
    <CodCard title={copy.title}>
      <View style={codStyles.row}>
        {settlementMethods.map((method) => (
          <CodButton
            key={method}
            label={methodButtonCopy[language][method]}
            selected={method === form.method}
            disabled={isBusy}
            onPress={() => method !== form.method && beginAnew({ amount: form.amount, method, accountId: '' })}
          />
        ))}
      </View>
      {isCash ? (
        <>
          <CodField
            label={copy.place}
            value={form.handoverLocation}
            maxLength={300}
            disabled={isBusy}
            onChange={(handoverLocation) => change({ handoverLocation })}
          />
          <CodField
            label={copy.time}
            value={form.occurredAt}
            placeholder="2026-10-25T14:30:00+03:00"
            disabled={isBusy}
            onChange={(occurredAt) => change({ occurredAt })}
          />
        </>
      ) : (
        <AccountChoice
          accounts={accounts}
          chosenId={form.accountId}
          disabled={isBusy}
          onChoose={(accountId) => change({ accountId })}
        />
      )}
      <CodField
        number="amount"
        label={`${copy.amount} (${currencyLabel(currency, language)})`}
        value={form.amount}
        placeholder={unreported && majorText(unreported)}
        disabled={isBusy}
        onChange={(amount) => change({ amount })}
      />
      <CodField
        label={copy.reference}
        value={form.reference}
        maxLength={200}
        disabled={isBusy}
        onChange={(reference) => change({ reference })}
      />
      <CodButton
        secondary
        icon="attach-outline"
        label={copy.attach}
        busy={attaching.busy}
        disabled={step.isPending}
        onPress={attaching.onPress}
      />
      <CommandOutcome outcome={uploadFailure ?? attached} isEdited={false} />
      <CodText muted>{copy.partial}</CodText>
      {fault ? (
        <ScrollIntoView>
          <CodText error>{transferFaultCopy[language][fault]}</CodText>
        </ScrollIntoView>
      ) : (
        <CommandOutcome outcome={outcome} isEdited={isEdited} />
      )}
      <CodButton
        label={copy.send}
        busy={step.isPending}
        disabled={attaching.busy}
        // A colleague may have reported the same transfer. The user has to see that before another press counts.
        agreesTo={statement.transfers.map(({ id }) => id).join(' ')}
        onPress={send}
      />
    </CodCard>
  );
}

type AccountChoiceProps = {
  accounts: ManualSettlementStatement['accounts'];
  chosenId: string;
  disabled: boolean;
  onChoose: (id: string) => void;
};

/** The recipient's accounts, with the details to be entered in the wallet or at the bank. */
function AccountChoice({ accounts, chosenId, disabled, onChoose }: AccountChoiceProps) {
  const { language } = useCodUI();
  const copy = reportCopy[language];
  const chosen = accounts.find(({ id }) => id === chosenId);
  return (
    <>
      <CodText muted>{accounts.length > 0 ? copy.account : copy.noAccount}</CodText>
      {accounts.length === 0 && (
        <>
          <CodText>{copy.mayAwaitYou}</CodText>
          <CodButton secondary label={copy.receivingAccounts} onPress={() => openScreen('/(tenant)/payout-methods')} />
        </>
      )}
      {accounts.map(({ id, displayName, maskedDestination }) => (
        <CodButton
          key={id}
          label={`${inOwnDirection(displayName)} · ${inOwnDirection(maskedDestination)}`}
          selected={id === chosenId}
          disabled={disabled}
          onPress={() => onChoose(id)}
        />
      ))}
      {chosen && (
        <CodCard compact>
          <CodText>
            {[inOwnDirection(chosen.displayName), chosen.bankName && inOwnDirection(chosen.bankName), chosen.currency]
              .filter(Boolean)
              .join(' · ')}
          </CodText>
          {chosen.receivingAddress && <CopyableValue value={chosen.receivingAddress} action="copyAccountNumber" />}
          {chosen.accountHolderName && <CodText>{chosen.accountHolderName}</CodText>}
          {chosen.iban && (
            <>
              <CodText muted>IBAN</CodText>
              <CopyableValue value={chosen.iban} action="copyAccountNumber" />
            </>
          )}
          {chosen.receivingInstructions && (
            <CodText selectable>{withWholeNumbers(chosen.receivingInstructions)}</CodText>
          )}
          <CodText muted>{copy.copyHint}</CodText>
        </CodCard>
      )}
    </>
  );
}
