/*
 * Records what was received for a batch. The form holds plain texts; on each render the amount is
 * compared with the expected one, so the difference is visible while typing. `save` builds the
 * body, checks it with `receiverSchema` and the rule on proof of handover, and then passes it
 * through `confirmAmount`, whose `record` callback calls `onSave`.
 */
import { type ReactNode, useState } from 'react';
import { money } from '@/core/money';
import { confirmAmount } from '@/ui/dialogs/confirmAmount';
import { readDigitCode, toLatinDigits } from '@/ui/input/digits';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { useSession } from '@/ui/reads/useSession';
import { type Batch, handoverTokenFromInput, isDirectDeposit, type ReceiptBody, receiverSchema } from '../cashNetwork';
import { batchSheetsCopy } from '../codEditors.copy';
import { batchHelp, batchHelpCopy } from '../codNetwork.copy';
import { decimalToSafeMinor } from './typedValues';

type ReceiveEditorProps = {
  batch: Batch;
  busy: boolean;
  message: ReactNode;
  onClose: () => void;
  onSave: (body: ReceiptBody) => unknown;
};

/** Confirms the amount of a batch, after the cash was counted or the deposit was found in the account. */
export function ReceiveEditor({ batch, busy, message, onClose, onSave }: ReceiveEditorProps) {
  const { language } = useCodUI();
  const copy = batchSheetsCopy[language];
  const user = useSession('tenant');
  const [isInvalid, setInvalid] = useState(false);
  // The reference starts as the one on the receipt, or else the one given as evidence. It is read
  // once, when the sheet opens, so later changes to the batch do not overwrite the text.
  const [form, setForm] = useState({
    amount: '',
    pin: '',
    token: '',
    reference: batch.receiptReference ?? batch.evidenceReference ?? '',
  });
  const bind = (name: keyof typeof form) => ({
    value: form[name],
    disabled: busy,
    onChange: (text: string) => setForm((now) => ({ ...now, [name]: text })),
  });
  const isDeposit = isDirectDeposit(batch.destinationType);
  const counted = decimalToSafeMinor(form.amount);
  // `BigInt` throws on NaN, so an unreadable amount gives no difference. With 1250 counted and
  // 1500 expected, the result is -250: negative means that cash is short.
  const difference = Number.isSafeInteger(counted) ? BigInt(counted) - batch.expected.minor : undefined;

  function save() {
    const pin = form.pin.trim();
    // Undefined and an empty text differ here: undefined stops the receipt, even for a deposit,
    // while an empty text counts as no token.
    const token = handoverTokenFromInput(form.token, batch.id);
    const reference = toLatinDigits(form.reference).trim();
    // Spreading an empty text adds nothing, so blank fields are absent from the body. A PIN that
    // `readDigitCode` cannot read goes in as typed, which leaves the decision to the schema.
    const body = receiverSchema.safeParse({
      actualMinor: decimalToSafeMinor(form.amount),
      ...(pin && { pin: readDigitCode(pin) ?? pin }),
      ...(token && { handoverToken: token }),
      ...(reference && { receiptReference: reference }),
    });
    // A deposit needs no proof of handover. Other batches need a PIN or a token; one of the two is
    // enough.
    const isComplete = body.success && token !== undefined && (isDeposit || pin !== '' || token !== '');
    setInvalid(!isComplete);
    if (!isComplete) return undefined;
    // Gets both the typed and the expected amount, along with the consequence to show. Nothing is
    // sent from here directly: `onSave` is handed over as `record`.
    return confirmAmount(language, {
      action: copy.confirm,
      typed: body.data.actualMinor,
      expected: batch.expected,
      consequence: batchHelpCopy[language].underReview,
      record: () => onSave(body.data),
    });
  }

  return (
    <CodSheet title={copy.receiveTitle} busy={busy} onClose={onClose}>
      <CodText selectable>{batch.id}</CodText>
      <CodMoney exact label={copy.expected} amount={batch.expected} />
      <CodText muted>{copy.receiveNote}</CodText>
      <CodField
        number="amount"
        label={`${copy.received} · ${currencyLabel(batch.currencyCode, language)}`}
        {...bind('amount')}
      />
      {/* Shows a typing error before the amount is on record. */}
      <CodMoney exact compact label={copy.difference} amount={money(difference, batch.currencyCode)} />
      {!isDeposit && (
        <>
          <CodField secure number="code" label={copy.typedPin} {...bind('pin')} />
          <CodField secure maxLength={1024} label={copy.token} {...bind('token')} />
          <CodText muted>{batchHelp(batch, language, user)}</CodText>
        </>
      )}
      <CodField label={copy.reference} {...bind('reference')} />
      {isInvalid ? (
        <ScrollIntoView>
          <CodText error>{copy.invalidReceipt}</CodText>
        </ScrollIntoView>
      ) : (
        message
      )}
      <CodButton label={copy.confirm} busy={busy} onPress={save} />
    </CodSheet>
  );
}
