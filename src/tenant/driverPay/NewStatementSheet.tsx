/*
 * Leads the user from a driver and pay terms to a preview, and from there to a statement saved as
 * issued or as a draft. Whether a preview is held decides which of the two steps is shown. The
 * preview is stored with its terms, and saving uses this pair together with the typed correction,
 * not the form as it stands. Corrections are kept by driver until the sheet closes. Each way out,
 * by leaving or after saving, ends in close, which clears them and ignores a preview still on its
 * way.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { DoneBeforeError } from '@/core/runCommand';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { commandFailure, isRefusal } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { useToday } from '@/ui/reads/useToday';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { tenantPresentation } from '../kit/tenantPresentation';
import type { DriverPayTerms } from './driverPayouts';
import { driverPayoutsCopy, newStatementCopy } from './driverPayouts.copy';
import {
  type PreviewedStatement,
  PreviewOutdatedError,
  useCreatePayout,
  usePayoutPreview,
} from './driverPayouts.queries';
import {
  adjustmentOf,
  correctedDue,
  type DriverPayoutWizardForm,
  emptyStatementForm,
  lacksReason,
  noCorrection,
  requestOf,
  type StatementCorrection,
  type StatementStatus,
  type StatementTerms,
  termsOf,
  upToToday,
} from './newStatement';
import { StatementPreview } from './StatementPreview';
import { StatementSetup } from './StatementSetup';

type NewStatementSheetProps = {
  visible: boolean;
  drivers: DriverPayTerms[];
  onClose: () => void;
};

/** A preview with the terms that it was made for, so that exactly what the user has seen is issued. */
type Previewed = { terms: StatementTerms; preview: PreviewedStatement };

/** Creates a statement for one driver in two steps: the driver and the pay terms, then a preview of the amount. */
export function NewStatementSheet({ visible, drivers, onClose }: NewStatementSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = newStatementCopy[language];
  const { create: title, cancel } = driverPayoutsCopy[language];
  const today = useToday();
  const [known, setForm] = useState<DriverPayoutWizardForm>(() => emptyStatementForm(today));
  // The comparison below is by identity. upToToday must return the same object when there is
  // nothing to adjust, because a new one on each render would set the state again without end.
  const form = upToToday(known, today);
  if (form !== known) setForm(form);
  // Identifies this form across attempts. Each press on a save button sends the same id until one
  // attempt is over.
  const [formId, setFormId] = useState(randomUuid);
  const [previewed, setPreviewed] = useState<Previewed>();
  /** The terms whose preview is awaited. Undefined after the form was closed, so that a late preview is ignored. */
  const awaited = useRef<StatementTerms>(undefined);
  // By driver, until the sheet is closed. Kept while the user changes the terms, or looks something up on another screen.
  const [corrections, setCorrections] = useFormDraft<Record<string, StatementCorrection>>('pay of drivers', () => ({}));
  // Follows the driver in the form, so switching to another driver and back brings the first one's
  // correction back.
  const correction = corrections[form.driverId] ?? noCorrection;
  // Counts the saves that were stopped because of the correction. The preview step receives the
  // number, which differs after each press even if the cause is the same.
  const [refusals, setRefusals] = useState(0);
  const { mutateAsync: preview, isPending: isPreviewing, reset: forgetPreview } = usePayoutPreview();
  const { mutateAsync: create, isPending: isCreating } = useCreatePayout();
  const driver = drivers.find(({ id }) => id === form.driverId)?.name ?? '-';
  const { attempt, outcome, setOutcome } = useOutcome(title, undefined, inOwnDirection(driver));
  const tellFailure = useFailureDialog();
  const isBusy = isPreviewing || isCreating;

  // A message about an earlier attempt no longer fits the changed terms, so it is removed with
  // each change.
  const change = (changed: Partial<DriverPayoutWizardForm>) => {
    setForm((known) => ({ ...known, ...changed }));
    setOutcome(undefined);
  };

  // Goes back to the first step but leaves the form and the corrections alone, so the user can
  // change the terms without typing the correction again.
  function toSetup() {
    setPreviewed(undefined);
    setOutcome(undefined);
    setRefusals(0);
  }

  // Looks through the corrections of all drivers, not just the current one, since closing discards
  // them all. Changed pay terms alone do not lead to a question.
  function leave() {
    const isTyped = Object.values(corrections).some((typed) => Object.values(typed).some(Boolean));
    if (isTyped) confirmDiscard(language, close);
    else close();
  }

  // Clearing awaited comes before anything can still arrive: a preview answered later finds
  // undefined instead of its terms and is dropped. The form is not reset here, so its terms are
  // still there when the sheet opens again.
  function close() {
    setCorrections(() => ({}));
    awaited.current = undefined;
    forgetPreview();
    toSetup();
    onClose();
  }

  async function showPreview() {
    // termsOf builds the object whose identity marks this request. If a second preview is started
    // or the sheet is closed, awaited holds something else, and neither the answer nor the error
    // of the first is shown.
    const terms = termsOf(form);
    // Terms that cannot be read end here, before any request is sent.
    if (!terms) return setOutcome({ text: copy.unreadable, isDone: false });
    setOutcome(undefined);
    awaited.current = terms;
    try {
      const answer = await preview(terms);
      if (awaited.current === terms) setPreviewed({ terms, preview: answer });
    } catch (error) {
      // A preview changes nothing, so the usual warning that a request may have been carried out is left out.
      const reason = isRefusal(error) ? commandFailure(error, language) : errorText(error, language);
      if (awaited.current === terms) setOutcome({ text: reason ?? queryErrorCopy(language), isDone: false });
    }
  }

  // Worked out on each render because both the amount shown and the saving need it. Without a
  // value, save stops before it sends anything.
  const adjustment = adjustmentOf(correction);

  // Takes the terms from the stored preview rather than from the form, so the request matches the
  // figures on the screen. A correction that is unreadable or lacks its reason only raises the
  // count of refusals.
  async function save({ terms, preview }: Previewed, status: StatementStatus) {
    if (!adjustment || lacksReason(correction)) return setRefusals(refusals + 1);
    const isOver = await attempt(async () => {
      try {
        await create({ request: requestOf(terms, correction, adjustment, status), terms, preview, form: formId });
        // On a slow line the list shows the statement only later. Without this message, the user might create it again.
        premiumToast(copy[status]);
        // The next statement is usually for someone else, and closing does not reset the form, so
        // the driver is cleared here. The other terms stay.
        setForm((known) => ({ ...known, driverId: '' }));
      } catch (error) {
        // The error brings a newer preview, which replaces the one shown under the same terms. The
        // user sees the new figures before pressing again.
        if (error instanceof PreviewOutdatedError) setPreviewed({ terms, preview: error.preview });
        // Other errors go on to attempt. This one ends normally, because a statement does exist,
        // so the form is finished just as after a success.
        if (!(error instanceof DoneBeforeError)) throw error;
        // The statement was created as it was before the last change. A dialog asks the user to check it in the list.
        tellFailure(title, error, { detail: inOwnDirection(driver) });
      }
    });
    // After a failure, the sheet stays open with the same form id, so pressing again repeats the
    // same form instead of starting another.
    if (!isOver) return;
    setFormId(randomUuid());
    close();
  }

  // Shared by both steps. Only creating counts as busy here, while a running preview does not,
  // since its late answer can simply be ignored.
  const sheet = { visible, title: copy.wizardTitle, onClose: leave, busy: isCreating, style: styles.sheet };

  // Without a preview, the first step is shown. Its button needs a driver, because the terms and
  // the correction belong to one.
  if (!previewed) {
    return (
      <Sheet
        {...sheet}
        place="screen"
        step="setup"
        eyebrow={copy.wizardStep1}
        footer={
          <>
            <CommandOutcome outcome={outcome} isEdited={false} />
            <Button label={copy.generatePreview} disabled={!form.driverId} busy={isPreviewing} onPress={showPreview} />
          </>
        }
      >
        <StatementSetup form={form} drivers={drivers} disabled={isBusy} onChange={change} />
      </Sheet>
    );
  }

  // The previewed amount with the correction applied. It is worked out again as the user types, so
  // the footer and the buttons follow the correction.
  const dueAmount = correctedDue(previewed.preview, adjustment);
  const due = formatMoney(dueAmount, language);
  // True only if there are no orders and the amount is exactly zero. No orders with a correction
  // of 500 can still be saved, and so can three orders that come to zero. A missing amount is not
  // equal to 0n, so the buttons stay enabled and save does the refusing.
  const isNeedless = previewed.preview.totalOrders === 0 && dueAmount?.minor === 0n;
  // Both save buttons differ only in label, kind and status. The text in agreesTo joins the
  // driver, the amount and the ids of overlapping statements, so it changes as soon as one of
  // these does.
  const button = (label: string, status: StatementStatus, kind: 'primary' | 'secondary') => (
    <Button
      label={label}
      kind={kind}
      disabled={isBusy || isNeedless}
      agreesTo={[driver, due, ...previewed.preview.overlaps.map(({ id }) => id)].join(' ')}
      onPress={() => save(previewed, status)}
      style={inButtonRow(3)}
    />
  );
  // The period and the salary flag come from the previewed terms, like the amount, so all figures
  // in this step belong to the same request.
  return (
    <Sheet
      {...sheet}
      place="screen"
      step="preview"
      eyebrow={copy.wizardStep2}
      footer={
        <>
          <CommandOutcome outcome={outcome} isEdited={false} />
          <Text style={[tenantPresentation.buttonText, { color: theme.text }]}>
            {isNeedless ? copy.needless : `${inOwnDirection(driver)}: ${due}`}
          </Text>
          <View style={buttonRow}>
            <Button kind="secondary" label={cancel} disabled={isBusy} onPress={toSetup} style={inButtonRow(3)} />
            {button(copy.issue, 'ISSUED', 'primary')}
            {button(copy.draft, 'DRAFT', 'secondary')}
          </View>
        </>
      }
    >
      <StatementPreview
        driver={driver}
        due={due}
        period={displayFinancialPeriod(previewed.terms.from, previewed.terms.to, language)}
        preview={previewed.preview}
        hasSalary={previewed.terms.overrides.salaryAmount > 0}
        refusals={refusals}
        correction={correction}
        disabled={isBusy}
        onChange={(changed) => {
          // The order of the spreads matters: empty fields first, then what was typed before, then
          // the change. On the first keystroke for a driver there is no earlier entry, and
          // noCorrection supplies the remaining fields.
          setCorrections((known) => ({
            ...known,
            [form.driverId]: { ...noCorrection, ...known[form.driverId], ...changed },
          }));
          // The last message was about the correction as it stood before this change.
          setOutcome(undefined);
        }}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ sheet: { maxWidth: 760 } });
