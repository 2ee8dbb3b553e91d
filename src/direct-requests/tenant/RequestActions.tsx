/*
 * Offers the operator the steps that a direct request allows at the moment: sending a quote,
 * moving the status on and recording the cash. The cards share one draft, kept under the request's
 * id, and one mutation. A card changes the draft through onChange, turns request and draft into an
 * action with the builders from ./actions, and hands that to run. The first edit ties the draft to
 * the version then on view, and a success or a conflict unties it.
 */
import { canBeQuoted, type DirectRequest, nextTenantStatuses } from '@/business/directRequests/directRequest';
import { isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { TextField } from '@/ui/controls/TextField';
import { confirmAmount } from '@/ui/dialogs/confirmAmount';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { readMinorAmount } from '@/ui/input/digits';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatExactMoney, formatMoney } from '@/ui/money/formatMoney';
import { directRequestsCopy, localizeDirectRequestStatus } from '../directRequests.copy';
import { type DirectRequestAction, useTenantUpdateDirectRequest } from '../tenantRequests.queries';
import {
  applyStatus,
  blankAfter,
  collectCash,
  emptyDraft,
  feeRules,
  quote,
  type RequestDraft,
  startReview,
} from './actions';

/**
 * toAsk ends where a phone number follows, as notesHint puts forRecords, toAsk and the number
 * together in this order.
 */
const ownCopy = copyByLanguage({
  defaultRule: { ar: 'قاعدة المستأجر', en: 'Tenant default' },
  finalPrice: { ar: 'لا يمكن تغيير السعر بعد إرساله.', en: 'The price cannot be changed once it is sent.' },
  forRecords: { ar: 'لسجلاتك فقط.', en: 'For your records.' },
  toAsk: { ar: 'لتسأل العميل اتصل بالرقم', en: 'To ask the customer, call' },
});

type PanelProps = {
  request: DirectRequest;
  /**
   * The whole draft, not just the fields of one card: the notes typed in StatusPanel are also sent
   * by CashPanel.
   */
  draft: RequestDraft;
  onChange: (changed: Partial<RequestDraft>) => void;
  /** Sends an action; without one, it says that a value cannot be read. */
  run: (title: string, action: DirectRequestAction | undefined) => Promise<void>;
  /**
   * True while an action of this request is running, whichever card sent it, as the cards share
   * one mutation.
   */
  isBusy: boolean;
};

/** Says below a field for notes that the customer does not read them. */
function notesHint({ customerPhone }: DirectRequest, language: Language): string {
  const own = ownCopy[language];
  // Without a phone number the invitation to call is left out, as it would end in nothing.
  return customerPhone ? `${own.forRecords} ${own.toAsk} ${inOwnDirection(customerPhone)}` : own.forRecords;
}

/**
 * The actions that the state of a request allows. Each names the version that was on view, and the server refuses an
 * older one.
 */
export function RequestActions({ request }: { request: DirectRequest }) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const { mutateAsync, isPending } = useTenantUpdateDirectRequest(request.id);
  const tellFailure = useFailureDialog();
  const [draft, setDraft] = useFormDraft(`answer to direct request ${request.id}`, () => emptyDraft);
  // Unties the draft from its version and drops the chosen status. Both are set after the spread
  // of sent, so they are cleared whatever it holds. It works on the latest draft, so text typed in
  // other fields during the request is not lost.
  const forgetVersion = (sent: Partial<RequestDraft> = {}) =>
    setDraft((last) => ({ ...last, ...sent, status: undefined, version: undefined }));

  async function run(title: string, action: DirectRequestAction | undefined) {
    if (!action) return premiumAlert(copy.featureTitle, copy.invalidRuleValue);
    try {
      // Awaited before anything is blanked: a failure skips the next line, and the typed values
      // stay.
      await mutateAsync({ seen: request, action });
      // After a quote, the price, rule, fee and quote notes go back to emptyDraft. After a review
      // has started, a price that was already typed stays for the quote.
      forgetVersion(blankAfter[action.action]);
    } catch (error) {
      // The typed values are kept after a conflict. The next press sends them for the version that is on view then.
      if (isConflict(error)) forgetVersion();
      // After a failure other than a conflict the draft keeps its version, so pressing again sends
      // the same one.
      tellFailure(title, error, { detail: request.title });
    }
  }

  const panel: PanelProps = {
    request,
    draft,
    run,
    isBusy: isPending,
    // The first edit stores the version on view and later edits keep it. If typing began on
    // version A and a refetch brings B, the action still names A and is refused, instead of
    // overwriting a change that the operator had not seen when typing. With no edit, the builders
    // use the version of the request itself.
    onChange: (changed) => setDraft((now) => ({ ...now, version: now.version ?? request.updatedAt, ...changed })),
  };
  const awaitsCash = request.status === 'DELIVERED' && request.codCollectionStatus !== 'COLLECTED';
  return (
    <>
      {canBeQuoted(request) && <QuotePanel {...panel} />}
      {nextTenantStatuses(request).length > 0 && <StatusPanel {...panel} />}
      {awaitsCash && <CashPanel {...panel} />}
    </>
  );
}

/**
 * Takes the price, the fee rule and the notes of a quote. Nothing is checked while typing: quote()
 * returns undefined for a price or fee that it cannot read, and run then shows the alert.
 */
function QuotePanel({ request, draft, onChange, run, isBusy }: PanelProps) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const { defaultRule, finalPrice } = ownCopy[language];
  // Labels both the chips and the value field, so a rule added to feeRules needs an entry here.
  const rules = {
    DEFAULT: defaultRule,
    FIXED: copy.fixedRule,
    PERCENT: copy.percentRule,
    MANUAL: copy.manualRule,
  };
  // MANUAL has a field of its own because its text is read in minor units, while a FIXED value is
  // read in whole units: "12.50" becomes 1250 for one and 12.5 for the other.
  const field = draft.rule === 'MANUAL' ? 'manualFee' : 'ruleValue';
  // Only a preview for the hint. The action reads the typed text again.
  const price = readMinor(readMinorAmount(draft.baseQuote, 2), request.currency);
  return (
    <Card title={copy.operations}>
      {request.status === 'NEW_DIRECT_REQUEST' && (
        <Button
          kind="secondary"
          label={copy.markUnderReview}
          disabled={isBusy}
          onPress={() => run(copy.markUnderReview, startReview(request, draft))}
        />
      )}
      <TextField
        number="amount"
        label={copy.quoteBase}
        hint={price ? `${formatExactMoney(price, language)}. ${finalPrice}` : finalPrice}
        value={draft.baseQuote}
        onChangeText={(baseQuote) => onChange({ baseQuote })}
      />
      <ChipRow label={copy.deliveryFee}>
        {feeRules.map((rule) => (
          <Chip
            key={rule}
            role="radio"
            label={rules[rule]}
            selected={rule === draft.rule}
            // What was typed for another rule means something else: 10 % is not 10 pounds.
            onPress={() => rule !== draft.rule && onChange({ rule, ruleValue: '' })}
          />
        ))}
      </ChipRow>
      {draft.rule !== 'DEFAULT' && (
        <TextField
          number="amount"
          label={rules[draft.rule]}
          trailing={draft.rule === 'PERCENT' ? '%' : undefined}
          value={draft[field]}
          onChangeText={(value) => onChange({ [field]: value })}
        />
      )}
      <TextField
        multiline
        label={copy.notesField}
        hint={notesHint(request, language)}
        value={draft.quoteNotes}
        onChangeText={(quoteNotes) => onChange({ quoteNotes })}
      />
      <Button label={copy.sendQuote} disabled={isBusy} onPress={() => run(copy.sendQuote, quote(request, draft))} />
    </Card>
  );
}

function StatusPanel({ request, draft, onChange, run, isBusy }: PanelProps) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const statuses = nextTenantStatuses(request);
  // Looked up among the statuses allowed now, not taken from the draft. If a refetch rules out the
  // earlier choice, no chip is selected and the button is disabled.
  const chosen = statuses.find((status) => status === draft.status);
  return (
    <Card title={copy.operations}>
      <ChipRow>
        {statuses.map((status) => (
          <Chip
            key={status}
            role="radio"
            label={localizeDirectRequestStatus(status, language)}
            selected={status === chosen}
            onPress={() => onChange({ status })}
          />
        ))}
      </ChipRow>
      <TextField
        multiline
        label={copy.notesField}
        hint={notesHint(request, language)}
        value={draft.accountingNotes}
        onChangeText={(accountingNotes) => onChange({ accountingNotes })}
      />
      <Button
        label={copy.applyStatus}
        disabled={!chosen || isBusy}
        onPress={() => chosen && run(copy.applyStatus, applyStatus(request, draft, chosen))}
      />
    </Card>
  );
}

function CashPanel({ request, draft, onChange, run, isBusy }: PanelProps) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const { codExpected } = request;

  // Nothing is sent by the press itself: the action is built and run only when confirmAmount calls
  // record.
  const collect = () =>
    confirmAmount(language, {
      action: copy.collectCod,
      typed: readMinorAmount(draft.collected, 2),
      expected: codExpected,
      // collectCash reads the same text with the same function as typed above, so the amount
      // compared with the expected one is also the amount sent.
      record: () => run(copy.collectCod, collectCash(request, draft)),
    });

  return (
    <Card title={copy.accounting}>
      <TextField
        number="amount"
        label={copy.codCollected}
        hint={`${copy.codExpected}: ${formatMoney(codExpected, language)}`}
        value={draft.collected}
        onChangeText={(collected) => onChange({ collected })}
      />
      <Button label={copy.collectCod} disabled={isBusy} onPress={collect} />
    </Card>
  );
}
