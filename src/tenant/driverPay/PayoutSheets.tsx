/*
 * Shows the one sheet that is open about a statement: its details, its notes, its payment or its
 * deletion. The parent holds which one in `opened`; PayoutSheets looks the statement up by id and
 * picks the component, and the sheets ask for a change through `onClose` and `onView`. The three
 * sheets that write send their mutation through `attempt` and close only if it succeeds, so a
 * failure is shown next to what was typed. Payment and deletion first wait for what
 * `usePaidByHand` reads. `PayoutLines` is exported for the preview of a new statement.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { hasStatus } from '@/core/apiError';
import { beyondParts } from '@/core/money';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { refusedTransfers } from '@/finance/manualSettlements/manualSettlements';
import { isWithoutSettlements, useSettlement } from '@/finance/manualSettlements/manualSettlements.queries';
import { RefusedTransfers } from '@/finance/manualSettlements/RefusedTransfers';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { toLatinDigits } from '@/ui/input/digits';
import { CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { Fact, Facts } from '../kit/Fact';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { tenantPresentation } from '../kit/tenantPresentation';
import {
  canBeDeleted,
  canBeEdited,
  canBePaid,
  dueLabel,
  isDraft,
  leftToPay,
  payoutDriver,
  payoutReference,
  statusBucket,
  type TenantDriverPayout,
} from './driverPayouts';
import { driverPayoutsCopy } from './driverPayouts.copy';
import { useDeletePayout, useMarkPayoutPaid, useSavePayoutNotes, useTenantDriverPayout } from './driverPayouts.queries';
import { PayoutPdfButton, type PayoutView } from './PayoutCard';

/**
 * Holds the id and not the statement, so an open sheet follows the list when it is read again.
 */
export type OpenedPayout = { id: string; view: PayoutView };

type PayoutSheetsProps = {
  payouts: TenantDriverPayout[];
  opened: OpenedPayout | undefined;
  onOpen: (opened: OpenedPayout | undefined) => void;
};

/** The sheet that is open about a statement. Its key gives each statement and view a form of its own. */
export function PayoutSheets({ payouts, opened, onOpen }: PayoutSheetsProps) {
  const listed = payouts.find(({ id }) => id === opened?.id);
  // Keeps the sheet open when a colleague deletes the statement, so that typed text is not lost.
  const [known, setKnown] = useState(listed);
  // Setting state during render makes React run this component again at once with the same props.
  // `listed` then equals `known`, so it ends after one extra pass; without the comparison it would
  // never end.
  if (listed && listed !== known) setKnown(listed);
  const payout = listed ?? known;
  // `known` outlives the sheet it was kept for. If statement A was open and `opened` now names B,
  // which is not in the list, `known` is still A, and the ids keep A from being shown as B. This
  // also covers a closed sheet, where `opened` is undefined.
  if (!payout || payout.id !== opened?.id) return null;
  const props = {
    payout,
    onClose: () => onOpen(undefined),
    // Keeps the id and changes the view. The key changes with it, so going from details to payment
    // mounts a new sheet with empty state.
    onView: (view: PayoutView) => onOpen({ id: payout.id, view }),
  };
  const OpenSheet = sheets[opened.view];
  return <OpenSheet key={`${payout.id} ${opened.view}`} {...props} />;
}

type PayoutSheetProps = { payout: TenantDriverPayout; onClose: () => void; onView: (view: PayoutView) => void };

/** Names the statement in a message that is shown on another screen. */
const subjectOf = (payout: TenantDriverPayout) =>
  `${inOwnDirection(payoutDriver(payout))} · ${inOwnDirection(payoutReference(payout))}`;

/**
 * The components are function declarations, which are hoisted, so this table can stand above them.
 * As constants they could not be read here yet.
 */
const sheets = { details: DetailsSheet, notes: NotesSheet, pay: PaySheet, delete: DeleteSheet };

/**
 * Shows the figures from the list at once, while `read` fetches the full statement for its lines.
 * A failed read therefore costs only the lines, and the notes if the list has none.
 */
function DetailsSheet({ payout, onClose, onView }: PayoutSheetProps) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const read = useTenantDriverPayout(payout.id);
  const { data: byHand } = useSettlement('DRIVER', payout.id);
  const left = leftToPay(payout, byHand?.sent);
  const { periodStart, periodEnd, totalOrders, due } = payout;
  // `??` falls back to the read only for null or undefined, so empty notes from the list stay
  // empty. Below, missing notes show '…' until the read has data, and '-' once it is known that
  // there are none.
  const notes = payout.notes ?? read.data?.notes;
  return (
    <Sheet
      visible
      title={inOwnDirection(payoutReference(payout))}
      eyebrow={payoutDriver(payout)}
      onClose={onClose}
      footer={
        <View style={buttonRow}>
          {canBePaid(payout) && <Button label={copy.markPaid} onPress={() => onView('pay')} style={inButtonRow(1)} />}
          <Button
            kind="secondary"
            label={copy.edit}
            disabled={!canBeEdited(payout)}
            onPress={() => onView('notes')}
            style={inButtonRow(2)}
          />
          <PayoutPdfButton payout={payout} />
        </View>
      }
    >
      <Facts>
        <Fact wide label={copy.period} value={displayFinancialPeriod(periodStart, periodEnd, language)} />
        <Fact label={copy.deliveries} value={formatCount(totalOrders, language)} />
        <Fact label={copy[dueLabel(payout)]} value={formatMoney(due, language)} />
        {isDraft(payout) && <Fact wide label={copy.statement} value={copy.draftOnly} />}
        {left && <Fact wide label={copy.leftToPay} value={formatMoney(left, language)} />}
        <PaymentFact payout={payout} />
        <Fact wide label={copy.notes} value={notes ? inOwnDirection(notes) : read.data ? '-' : '…'} />
      </Facts>
      <ReadView read={read} failure={{ title: queryErrorCopy(language) }}>
        {(statement) => <PayoutLines {...statement} />}
      </ReadView>
    </Sheet>
  );
}

/** The reference of the payment, and whether the driver has confirmed it. */
function PaymentFact({ payout }: { payout: TenantDriverPayout }) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const { tenantPaymentRef } = payout;
  return (
    <Fact
      wide
      label={copy.reference}
      value={tenantPaymentRef ? inOwnDirection(tenantPaymentRef) : '-'}
      note={copy[statusBucket(payout)]}
    />
  );
}

/**
 * Only these two fields, so that StatementPreview can pass the preview of a statement that has not
 * been saved.
 */
type PayoutLinesProps = Pick<TenantDriverPayout, 'lines' | 'due'>;

/** The driver's earnings from the orders of each store, and what else makes up the amount due. */
export function PayoutLines({ lines, due }: PayoutLinesProps) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  // Compares the amount due with the earnings of all lines together. What it finds gets a card of
  // its own after the stores; if there is nothing, that card is left out.
  const rest = beyondParts(
    due,
    lines.map(({ earned }) => earned),
  );
  return (
    <>
      {lines.map(({ storeNameSnapshot, ordersCount, earned }, index) => (
        <Card
          small
          // biome-ignore lint/suspicious/noArrayIndexKey: a line has nothing else of its own, and they never change places.
          key={index}
          title={storeNameSnapshot ? inOwnDirection(storeNameSnapshot) : `${copy.statement} ${index + 1}`}
        >
          <Facts>
            <Fact label={copy.deliveries} value={formatCount(ordersCount, language)} />
            <Fact label={copy.amountDue} value={formatMoney(earned, language)} />
          </Facts>
        </Card>
      ))}
      {rest && (
        <Card small title={financePresentationCopy[language].beyondOrders}>
          <Facts>
            <Fact wide label={copy.amountDue} value={formatMoney(rest, language)} />
          </Facts>
        </Card>
      )}
    </>
  );
}

/**
 * Edits the notes and nothing else; the other facts are there to be read and copied.
 */
function NotesSheet({ payout, onClose }: PayoutSheetProps) {
  const read = useTenantDriverPayout(payout.id);
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverPayoutsCopy[language];
  const { mutateAsync: save, isPending } = useSavePayoutNotes();
  const { attempt, outcome } = useOutcome(copy.save, undefined, subjectOf(payout));
  // Also empty while the notes are unread. The save button needs `read.data` for that reason:
  // otherwise a press could replace unread notes with an empty text.
  const stored = read.data?.notes ?? '';
  // Undefined means that nothing was typed, so the field follows `stored`. An empty string means
  // that the notes were cleared, and `??` below keeps it: stored 'Call first' and typed '' saves
  // ''.
  const [typed, setTyped] = useState<string>();
  // The text that the typing is measured against. Together with `stored` and `notes` it lets
  // ReplacedValues show what was there, what is there now and what would be saved.
  const before = useTypedOver(stored, typed !== undefined);
  const notes = typed ?? stored;
  const isLong = (label: string) => label === copy.statement || label === copy.email;
  // An emptied text becomes '-', so that the comparison still has something to show for it.
  const texts = (value: string) => ({ [copy.notes]: value || '-' });
  // The labels serve as React keys and are what `isLong` compares, so no two of them may be equal.
  // `as const` keeps each entry a pair of label and value; a missing value is shown as '—'.
  const facts = [
    [copy.statement, payoutReference(payout)],
    [copy.driver, payoutDriver(payout)],
    [copy.email, payout.driverEmail],
    [copy.phone, payout.driverPhone],
    [copy.period, displayFinancialPeriod(payout.periodStart, payout.periodEnd, language)],
    [copy[dueLabel(payout)], formatMoney(payout.due, language)],
    [copy.reference, payout.tenantPaymentRef],
  ] as const;

  async function submit() {
    if (await attempt(() => save({ id: payout.id, notes }))) onClose();
  }

  // Closing asks first only if the text differs from `before`. Someone who types a word and
  // removes it again leaves without a question.
  return (
    <Sheet
      visible
      place="middle"
      title={copy.edit}
      onClose={() => (notes === before ? onClose() : confirmDiscard(language, onClose))}
      busy={isPending}
      footer={<Button label={copy.save} disabled={!read.data} busy={isPending} onPress={submit} />}
    >
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{copy.notesOnly}</Text>
      <Facts>
        {facts.map(([label, value]) => (
          <Fact key={label} selectable wide={isLong(label)} label={label} value={value ? inOwnDirection(value) : '—'} />
        ))}
      </Facts>
      <ReadView read={read} failure={{ title: queryErrorCopy(language) }}>
        {() => <TextField multiline label={copy.notes} value={notes} disabled={isPending} onChangeText={setTyped} />}
      </ReadView>
      <ReplacedValues before={texts(before)} now={texts(stored)} next={texts(notes)} />
      <CommandOutcome outcome={outcome} isEdited={false} />
    </Sheet>
  );
}

/**
 * What is known of the payments by hand for a statement. Before they have been read, a transfer that the driver has not
 * received would be named only after it was sent again.
 */
function usePaidByHand(payout: TenantDriverPayout) {
  // The query runs for a draft too, so its transfers can still be shown, but a draft neither waits
  // for the answer nor is held up by its failure.
  const { data: byHand, error, isPending, refetch } = useSettlement('DRIVER', payout.id);
  // Nothing can have been paid of a draft, so it waits for no answer.
  const isNeeded = !isDraft(payout);
  // Without this right, nobody can see whether a part was paid by hand.
  const isKept = hasStatus(error, 403);
  // For a statement that is no draft, a first read that fails with 403 gives `isKept` and not
  // `isLost`, as trying again would not help. An error that `isWithoutSettlements` accepts gives
  // neither, and any other gives `isLost`. If an earlier answer is still there, a later failure
  // does not make it lost.
  return {
    byHand,
    // Part of what the buttons agree to, as a transfer that has not arrived has to be read about before a press counts.
    isRefused: byHand ? refusedTransfers(byHand).length > 0 : false,
    isOnItsWay: isNeeded && isPending,
    isLost: isNeeded && byHand === undefined && error !== null && !isKept && !isWithoutSettlements(error),
    readAgain: refetch,
    isKept,
  };
}

/** Says what the button of a sheet waits for when the payments by hand could not be read. */
function LostPayments({ onRetry }: { onRetry: () => unknown }) {
  const { language, t } = useI18n();
  return (
    <ScrollIntoView>
      <FailureNotice title={driverPayoutsCopy[language].byHandUnread} retry={t('common.retry')} onRetry={onRetry} />
    </ScrollIntoView>
  );
}

/**
 * Records a payment under the reference typed here. The statement can change while the sheet is
 * open, so whether it is paid and what is left are worked out on each render.
 */
function PaySheet({ payout, onClose }: PayoutSheetProps) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const { mutateAsync: markPaid, isPending } = useMarkPayoutPaid();
  const { attempt, outcome } = useOutcome(copy.markPaid, undefined, subjectOf(payout));
  // State keeps the reference from when the sheet opened. If the field followed the statement
  // instead, a colleague's reference would fill it, and `isDone` would take their payment for the
  // one made here.
  const [earlier] = useState(payout.tenantPaymentRef);
  const [typed, setTyped] = useState<string>();
  const [lacksReference, setLacksReference] = useState(false);
  const due = formatMoney(payout.due, language);
  const { byHand, isRefused, isOnItsWay, isLost, readAgain, isKept } = usePaidByHand(payout);
  // Can change when the payments by hand arrive. Until something is typed, the field may then go
  // from the earlier reference to empty.
  const left = leftToPay(payout, byHand?.sent);
  // The rest is sent as another transfer. Under the reference of the last one, the driver would find only that.
  const reference = typed ?? (left ? '' : (earlier ?? ''));
  // The driver searches for the reference as banks write it, with Latin digits.
  const paymentReference = toLatinDigits(reference).trim();
  // If 500 is due and `left` is 300, then 300 is what the button agrees to and what is sent.
  // Without `left` it is the full 500.
  const toPay = left ?? payout.due;
  // A colleague may have paid while this was open.
  const isPaid = !canBePaid(payout);
  // The answer was lost, but the list shows the payment with the typed reference.
  const isDone = isPaid && payout.tenantPaymentRef === paymentReference;

  async function submit() {
    // Stays true until the next press, but the message also needs an empty reference. It goes away
    // at the first character and comes back if the field is cleared. Spaces alone count as empty,
    // because the reference is trimmed.
    setLacksReference(paymentReference === '');
    if (paymentReference === '') return;
    // Taken from `toPay`, like the amount in `agreesTo`, so the request carries the sum the button
    // stood for. It is sent as text in minor units: a `minor` of 30000 becomes '30000'. Without an
    // amount it is undefined.
    const amountMinor = toPay?.minor.toString();
    if (await attempt(() => markPaid({ id: payout.id, paymentReference, amountMinor }))) onClose();
  }

  // Payment is blocked if the payments by hand may not be seen or could not be read, since a part
  // might already have been sent. If a colleague has paid under another reference, `paidBefore`
  // takes the place of the outcome; if the reference is the one in the field, `isDone` hides the
  // message and the payment is shown among the facts.
  return (
    <Sheet
      visible
      place="middle"
      title={copy.markPaid}
      eyebrow={payoutReference(payout)}
      onClose={onClose}
      busy={isPending}
      footer={
        <View style={buttonRow}>
          <Button kind="secondary" label={copy.cancel} disabled={isPending} onPress={onClose} style={inButtonRow(2)} />
          <Button
            label={copy.markPaid}
            disabled={isPaid || isKept || isLost}
            busy={isPending || isOnItsWay}
            agreesTo={`${payoutDriver(payout)} ${formatMoney(toPay, language)} ${isRefused}`}
            onPress={submit}
            style={inButtonRow(2)}
          />
        </View>
      }
    >
      <Facts>
        <Fact wide label={copy.driver} value={inOwnDirection(payoutDriver(payout))} />
        <Fact label={copy.amountDue} value={due} />
        {left && <Fact wide label={copy.leftToPay} value={formatMoney(left, language)} />}
        {isPaid && <PaymentFact payout={payout} />}
      </Facts>
      {byHand && <RefusedTransfers statement={byHand} reader="payer" />}
      {isRefused && <CodText>{copy.paysAll}</CodText>}
      {isKept && <CodText error>{copy.mayNotSeeByHand}</CodText>}
      <TextField
        label={copy.paymentRefPrompt}
        value={reference}
        disabled={isPaid || isPending}
        onChangeText={setTyped}
        autoCapitalize="none"
        autoCorrect={false}
      />
      {lacksReference && paymentReference === '' && (
        // A transfer that has not arrived moves the field out of view on a small phone.
        <ScrollIntoView>
          <CodText error>{copy.noReference}</CodText>
        </ScrollIntoView>
      )}
      {isLost && <LostPayments onRetry={readAgain} />}
      {!isDone && <CommandOutcome outcome={isPaid ? { text: copy.paidBefore, isDone } : outcome} isEdited={false} />}
    </Sheet>
  );
}

/**
 * Waits for the payments by hand as PaySheet does, but a 403 does not block deletion. It only adds
 * a notice, and only while the statement can still be paid.
 */
function DeleteSheet({ payout, onClose }: PayoutSheetProps) {
  const { language } = useI18n();
  const copy = driverPayoutsCopy[language];
  const { mutateAsync: remove, isPending } = useDeletePayout();
  const { attempt, outcome } = useOutcome(copy.delete, undefined, subjectOf(payout));
  const { byHand, isRefused, isOnItsWay, isLost, readAgain, isKept } = usePaidByHand(payout);
  // Here it means that the statement can no longer be deleted. It is worked out on each render, so
  // a change that arrives while the sheet is open disables the button and shows `paidBefore`.
  const isPaid = !canBeDeleted(payout);

  async function submit() {
    // The list may drop the statement before the attempt has ended. `known` in PayoutSheets keeps
    // this sheet mounted until then, so that `onClose` is what ends it.
    if (await attempt(() => remove({ id: payout.id }))) onClose();
  }

  // The button agrees to the id and to `isRefused`, not to an amount as in PaySheet, because no
  // sum is sent with a deletion.
  return (
    <Sheet
      visible
      place="middle"
      title={copy.delete}
      onClose={onClose}
      busy={isPending}
      footer={
        <View style={buttonRow}>
          <Button kind="secondary" label={copy.cancel} disabled={isPending} onPress={onClose} style={inButtonRow(2)} />
          <Button
            kind="danger"
            label={copy.delete}
            disabled={isPaid || isLost}
            // What the driver has said of a transfer goes with the statement, so it has to be in view first.
            busy={isPending || isOnItsWay}
            agreesTo={`${payout.id} ${isRefused}`}
            onPress={submit}
            style={inButtonRow(2)}
          />
        </View>
      }
    >
      <Facts>
        <Fact wide label={copy.statement} value={inOwnDirection(payoutReference(payout))} />
        <Fact wide label={copy.driver} value={inOwnDirection(payoutDriver(payout))} />
        <Fact label={copy.amountDue} value={formatMoney(payout.due, language)} />
        {isPaid && <PaymentFact payout={payout} />}
      </Facts>
      {byHand && <RefusedTransfers statement={byHand} reader="payer" />}
      {canBePaid(payout) && isKept && <CodText error>{copy.mayNotSeeByHand}</CodText>}
      {isLost && <LostPayments onRetry={readAgain} />}
      <CommandOutcome outcome={isPaid ? { text: copy.paidBefore, isDone: false } : outcome} isEdited={false} />
    </Sheet>
  );
}
