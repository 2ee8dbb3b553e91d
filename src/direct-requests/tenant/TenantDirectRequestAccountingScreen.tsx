/*
 * Shows what direct requests have brought in, lets the operator change the default delivery fee
 * rule, and lists the requests page by page. Two reads feed it: one gives the summary and the
 * requests, the other the rule and the currency. Each has its own ReadView, so one can fail while
 * the other is shown, but the cash totals need both. RuleCard keeps typed values together with the
 * settings they were typed over, so that a save can be refused when the rule has changed in
 * between.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DirectRequest, DirectRequestSettings } from '@/business/directRequests/directRequest';
import { isConflict } from '@/core/apiError';
import { DEFAULT_CURRENCY } from '@/core/market';
import { money } from '@/core/money';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { PagedList, Pager, pageOf } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { describePricingRule, directRequestsCopy, localizeDirectRequestAccounting } from '../directRequests.copy';
import { buildTenantDirectRequestSettingsUpdate, directRequestRuleDraft, type RuleDraft } from '../feeRule';
import { InfoRow, SummaryCards } from '../RequestParts';
import {
  useTenantDirectRequestAccounting,
  useTenantDirectRequestSettings,
  useTenantUpdateDirectRequestSettings,
} from '../tenantRequests.queries';

/** The cash of all direct requests, and the default rule for delivery fees. */
export function TenantDirectRequestAccountingScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const accounting = useTenantDirectRequestAccounting();
  // Used twice: for the rule card and for the currency of the totals. Settings with an empty
  // currency fall back to DEFAULT_CURRENCY in totalOf, while a save of the rule is refused for
  // them.
  const settings = useTenantDirectRequestSettings();
  // The totals have no currency of their own, so they wait for the settings.
  const totalOf = (minor: bigint | undefined) =>
    formatMoney(settings.data && money(minor, settings.data.currency || DEFAULT_CURRENCY), language);
  // The totals and the list stand outside the ReadViews and test accounting.data themselves. A
  // failure of that read is thus told once, by the first ReadView.
  return (
    <Page
      title={copy.accounting}
      home="/(tenant)/direct-requests"
      onRefresh={() => Promise.all([accounting.refetch(), settings.refetch()])}
    >
      <ReadView read={accounting} failure={{ title: copy.requestFailed, body: errorText(accounting.error, language) }}>
        {({ summary }) => (
          <SummaryCards
            counts={[
              { label: copy.totalRequests, count: summary.totalRequests },
              { label: copy.awaitingApproval, count: summary.awaitingApproval, tone: 'warning' },
              { label: copy.collectionPending, count: summary.readyForCollection, tone: 'info' },
              { label: copy.collected, count: summary.collected, tone: 'success' },
            ]}
          />
        )}
      </ReadView>
      <ReadView read={settings} failure={{ title: copy.requestFailed, body: errorText(settings.error, language) }}>
        {(stored) => <RuleCard settings={stored} />}
      </ReadView>
      {accounting.data && (
        <>
          <Card title={copy.accounting}>
            <InfoRow strong label={copy.codExpected} value={totalOf(accounting.data.summary.expectedCodCents)} />
            <InfoRow strong label={copy.codCollected} value={totalOf(accounting.data.summary.collectedCodCents)} />
          </Card>
          <Requests requests={accounting.data.requests} />
        </>
      )}
    </Page>
  );
}

/**
 * Edits the default rule. Until something is changed, the fields follow the stored settings, also
 * through a refetch. From the first change on they show the draft, while the line at the top still
 * describes the stored rule.
 */
function RuleCard({ settings }: { settings: DirectRequestSettings }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = directRequestsCopy[language];
  const { mutateAsync } = useTenantUpdateDirectRequestSettings();
  const tellFailure = useFailureDialog();
  const rules = { FIXED: copy.fixedRule, PERCENT: copy.percentRule };
  /** Typed values, and the settings that they were typed over. A save names those, so that it tells of a new rule. */
  const [edit, setEdit] = useState<{ draft: RuleDraft; before?: DirectRequestSettings }>();
  // An untouched card takes both values from the settings. After a conflict, edit has a draft but
  // no before, so the typed value stays and is now based on the settings on view. Example: 25 is
  // typed over 20 while a colleague saves 30. The first save names the old settings and is
  // refused. Once the new ones are loaded, the next save names those, and 25 replaces 30.
  const { draft = directRequestRuleDraft(settings), before = settings } = edit ?? {};
  // Stores the before worked out above, so the first change fixes the settings and later changes
  // carry the same ones along.
  const change = (changed: Partial<RuleDraft>) => setEdit({ before, draft: { ...draft, ...changed } });

  async function save() {
    // Built from before, not from settings: with the newest version, a save would silently replace
    // a rule that arrived during typing. The result is undefined for a percentage such as 101, or
    // when the type was switched and no value typed since.
    const update = buildTenantDirectRequestSettingsUpdate(before, draft);
    if (!update) return premiumAlert(copy.accounting, copy.invalidRuleValue);
    try {
      await mutateAsync({ seen: before, update });
      // A change creates a new object, so the comparison tells whether the user typed on while the
      // save was running. If not, the edit is dropped and the card follows the settings again. If
      // so, the draft is kept without before, as the settings it was typed over have just been
      // replaced by this save.
      setEdit((now) => (now === edit ? undefined : now && { draft: now.draft }));
    } catch (error) {
      // The user hears of the new rule, which stands above the field, so the next save replaces it.
      if (isConflict(error)) setEdit((now) => now && { draft: now.draft });
      tellFailure(copy.accounting, error, {
        // Only a conflict gets a text of its own here.
        explain: (refusal) => (isConflict(refusal) ? copy.settingsConflict : undefined),
      });
    }
  }

  // A press on the selected type is ignored, as change would wipe the value. After a switch the
  // value is undefined, which shows the error and blocks saving, whereas a field emptied by hand
  // holds an empty text and is saved as 0.
  return (
    <Card title={copy.tenantRule}>
      <Text style={[styles.text, { color: theme.text }]}>
        {`${copy.deliveryFee}: ${describePricingRule(settings.defaultRule, language)}`}
      </Text>
      <ChipRow label={copy.typeField}>
        {(['FIXED', 'PERCENT'] as const).map((type) => (
          <Chip
            key={type}
            role="radio"
            label={rules[type]}
            selected={type === draft.type}
            onPress={() => type !== draft.type && change({ type, value: undefined })}
          />
        ))}
      </ChipRow>
      <TextField
        number="amount"
        label={rules[draft.type]}
        placeholder="0"
        trailing={draft.type === 'PERCENT' ? '%' : currencyLabel(settings.currency, language)}
        value={draft.value ?? ''}
        onChangeText={(value) => change({ value })}
        error={draft.value === undefined ? copy.typeNewValue : undefined}
      />
      <Button label={copy.saveRule} onPress={save} />
    </Card>
  );
}

function Requests({ requests }: { requests: DirectRequest[] }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const [wanted, setPage] = useState(1);
  // The pager gets the page that pageOf returns, not the one asked for, so it names the page whose
  // rows are shown. It is left out when the rows already hold all requests.
  const { page, rows } = pageOf(requests, wanted);
  // The amount is the collected cash once the status is COLLECTED, and the expected cash before
  // that or when no collected amount is there. A recorded amount of zero still shows as zero,
  // because codCollected is an object and so counts as true.
  return (
    <PagedList>
      {rows.map(({ id, title, accountingStatus, codExpected, codCollected }) => (
        <ActionPressable
          key={id}
          label={title}
          onPress={() => openScreen({ pathname: '/(tenant)/direct-requests/[id]', params: { id } })}
        >
          <Card small style={styles.row}>
            <View style={styles.words}>
              <Text numberOfLines={1} style={[styles.title, { color: theme.text }]}>
                {title}
              </Text>
              <Text style={[styles.text, { color: theme.textSecondary }]}>
                {localizeDirectRequestAccounting(accountingStatus, language)}
              </Text>
            </View>
            <Text fits style={[styles.title, { color: theme.text }]}>
              {formatMoney((accountingStatus === 'COLLECTED' && codCollected) || codExpected, language)}
            </Text>
          </Card>
        </ActionPressable>
      ))}
      {requests.length > rows.length && <Pager page={page} total={requests.length} onPage={setPage} />}
    </PagedList>
  );
}

const styles = StyleSheet.create({
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 25 },
});
