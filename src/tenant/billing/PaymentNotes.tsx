/*
 * Lets the operator edit the payment reference and note of an invoice and save them without
 * silently overwriting somebody else's change. Typed text goes into a draft that is laid over the
 * stored notes for display, and is normalized before it is compared or sent. The draft also
 * remembers the notes from which it started; if the stored ones have moved away from these, the
 * replaced values are shown and the save button asks for agreement. A draft ends when its save
 * succeeds or when the stored notes turn out to equal it.
 */
import { StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { normalizedNumericInput } from '@/ui/input/digits';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { billingCopy, invoiceCopy } from './billing.copy';
import { useSaveInvoiceNotes } from './billing.queries';
import { getStatusBucket, type InvoiceNotes, invoiceReference, sameNotes, storedNotes } from './invoiceRules';
import type { TenantInvoice } from './invoices';

/**
 * `changes` holds only the fields that were typed into. A field missing from it follows the stored
 * notes, so a colleague's new note is kept when only the reference was edited.
 */
type Edit = {
  changes: Partial<InvoiceNotes>;
  /** The stored notes when the user began to change them. */
  before: InvoiceNotes;
};

/** The operator's payment reference and note on an invoice. A paid invoice locks them. */
export function PaymentNotes({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const common = billingCopy[language];
  const copy = invoiceCopy[language];
  const { mutateAsync, isPending } = useSaveInvoiceNotes(invoice.id);
  // A conflict gets its own text. The invoice's reference is passed along so that the outcome can
  // be told apart when another invoice is on view by then.
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.updateFailed,
    (refusal) => (isConflict(refusal) ? copy.changedElsewhere : undefined),
    invoiceReference(invoice),
  );
  // The invoice id in the key keeps the drafts of different invoices apart. `undefined` means that
  // nothing is being edited.
  const [edit, setEdit] = useFormDraft<Edit | undefined>(`notes on invoice ${invoice.id}`, () => undefined);

  const bucket = getStatusBucket(invoice.status);
  const isPaid = bucket === 'paid';
  const stored = storedNotes(invoice);
  // A paid invoice shows what is stored even if a draft still exists.
  const notes = isPaid ? stored : { ...stored, ...edit?.changes };
  // `before` is taken once, at the first change, and kept for later ones: typing 'TRX-7' and then
  // 'TRX-77' over an empty reference leaves `before` empty. The updater works on the latest draft,
  // so changes in quick succession add up.
  const change = (changes: Partial<InvoiceNotes>) =>
    setEdit((now) => ({ before: now?.before ?? stored, changes: { ...now?.changes, ...changes } }));

  // The platform searches for the reference as banks write it, with Latin digits.
  const trimmed = {
    paymentReference: normalizedNumericInput(notes.paymentReference),
    tenantNote: notes.tenantNote.trim(),
  };
  // Covers a save that was reported as not done but reached the server after all. Once no request
  // is running and the stored notes equal the normalized draft, the draft is dropped and the
  // outcome turns into success.
  useLateArrival(!isPending && edit !== undefined && outcome?.isDone === false && sameNotes(stored, trimmed), () => {
    setEdit(() => undefined);
    setOutcome({ text: copy.saved, isDone: true });
  });

  async function save() {
    // An invoice without `updatedAt` is reported as failed before any request is sent, and the
    // draft stays.
    if (!invoice.updatedAt) return setOutcome({ text: copy.updateFailed, isDone: false });
    // `edit` and `trimmed` belong to the render in which the button was pressed. If 'TRX-7' was
    // sent and 'TRX-77' typed meanwhile, the newer draft stays and its `before` becomes 'TRX-7',
    // so the user's own save does not look like a colleague's.
    const isSaved = await attempt(() => mutateAsync({ invoice, notes: trimmed }), copy.saved);
    // Changes that were made while the request was on its way are not saved yet.
    if (isSaved) setEdit((now) => (now === edit ? undefined : now && { ...now, before: trimmed }));
  }

  // The labels serve as keys, and an empty value becomes '-' so that a replaced or cleared text
  // remains visible in the comparison.
  const texts = ({ paymentReference, tenantNote }: InvoiceNotes) => ({
    [common.paymentReference]: paymentReference || '-',
    [copy.tenantNote]: tenantNote || '-',
  });
  const hint = [tenantPresentation.body, { color: theme.textSecondary }];

  // The chips only display the status: they are disabled, and neither is selected for a paid
  // invoice.
  return (
    <Card title={copy.saveChanges} style={styles.card}>
      <TenantFilterGroup>
        {(['unpaid', 'pending'] as const).map((status) => (
          <Chip key={status} disabled label={common[status]} selected={status === bucket} onPress={() => undefined} />
        ))}
      </TenantFilterGroup>
      <TextField
        label={common.paymentReference}
        value={notes.paymentReference}
        onChangeText={(paymentReference) => change({ paymentReference })}
        disabled={isPaid}
        autoCapitalize="none"
        autoCorrect={false}
      />
      <TextField
        multiline
        label={copy.tenantNote}
        value={notes.tenantNote}
        onChangeText={(tenantNote) => change({ tenantNote })}
        disabled={isPaid}
      />
      {isPaid && <Text style={hint}>{copy.detailsLocked}</Text>}
      {edit && !isPaid && <ReplacedValues before={texts(edit.before)} now={texts(stored)} next={texts(notes)} />}
      <CommandOutcome outcome={outcome} isEdited={edit !== undefined && !isPaid} />
      <View style={buttonRow}>
        <Button
          label={copy.saveChanges}
          busy={isPending}
          disabled={isPaid}
          // If a colleague has saved meanwhile, the replaced values must be on view for a moment before the press
          // counts.
          agreesTo={edit && !sameNotes(stored, edit.before) ? invoice.updatedAt : undefined}
          onPress={save}
          style={inButtonRow(2)}
        />
        <Button
          kind="secondary"
          label={copy.deleteStatement}
          onPress={() => premiumAlert(copy.deleteBlocked, copy.deleteWarning)}
          style={inButtonRow(2)}
        />
      </View>
      <Text style={hint}>{copy.deleteWarning}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: 12 } });
