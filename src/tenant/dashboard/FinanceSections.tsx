/*
 * Renders the money sections of the dashboard from a TenantFinanceSummary that the caller has
 * already loaded; no amount is fetched or calculated here, only formatted in the current language.
 * One card prints the totals. For the accounts, store settlements and driver payouts are first
 * reduced to a common shape of finished strings, so that a single card component and a single
 * sheet serve both kinds. A press on a card puts its account into state, the sheet shows whatever
 * account is there, and closing it clears the state.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import type { TenantFinanceSummary } from '@/finance/statements/tenantFinance';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMarketDay } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { totalLabel } from '../driverPay/driverPayouts';
import { driverPayoutsCopy } from '../driverPay/driverPayouts.copy';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { DashboardSection } from './DashboardSection';
import { dashboardCopy } from './dashboard.copy';

/**
 * The cap applies to settlements and payouts separately, so up to four cards appear. The lists are
 * cut with slice and never sorted here: the order of the summary decides which two are shown.
 */
const SHOWN = 2;

/** The operator's earnings, and the shares of the stores and the operator. */
export function NetPosition({ finance }: { finance: TenantFinanceSummary }) {
  const { language } = useI18n();
  const copy = dashboardCopy[language];
  // "as const" keeps each icon name a literal type, which the name prop of Ionicons asks for. The
  // labels also serve as React keys below, so the three texts must differ in every language.
  const lines = [
    { icon: 'receipt-outline', label: copy.gross, amount: finance.grossEligibleSales },
    { icon: 'storefront-outline', label: copy.merchantNet, amount: finance.merchantNetTotal },
    { icon: 'pie-chart-outline', label: copy.tenantShare, amount: finance.tenantRevenueShareTotal },
  ] as const;

  // The card keeps its own dark background and light text in both themes, which is why no theme
  // colour is read here.
  return (
    <View style={styles.net}>
      <View style={styles.row}>
        <View style={styles.rest}>
          <Text role="heading" style={styles.netTitle}>
            {copy.netPosition}
          </Text>
          <Text style={styles.netNote}>{copy.financeTruth}</Text>
        </View>
        <Ionicons name="wallet-outline" size={26} color={WHITE} />
      </View>
      <Text fits style={styles.netAmount}>
        {formatMoney(finance.netTenantPosition, language)}
      </Text>
      <Text style={styles.netNote}>{financePresentationCopy[language].earnedSoFar}</Text>
      {lines.map(({ icon, label, amount }) => (
        <View key={label} style={styles.row}>
          <Ionicons name={icon} size={18} color={PALE} />
          <Text style={[styles.netNote, styles.rest]}>{label}</Text>
          <Text fits style={styles.netLine}>
            {formatMoney(amount, language)}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * What a card and the sheet need, whether the source is a store or a driver. The strings are
 * formatted when the account is built, so neither consumer has to know about currencies, dates or
 * counts. Without a status there is neither a badge on the card nor a status line in the sheet.
 */
type Account = { id: string; name: string; status?: string; note: string; lines: Line[] };
/**
 * A value without a colour is drawn like the label before it. The label is a React key on the
 * card, so it must be unique within its account.
 */
type Line = { label: string; value: string; color?: string };

/** The latest settlements with stores and payouts to drivers. */
export function LatestAccounts({ finance }: { finance: TenantFinanceSummary }) {
  const { language } = useI18n();
  const signals = useStatusColors();
  const copy = dashboardCopy[language];
  // Undefined means that the sheet is closed. The state holds the whole account and not its id, so
  // an open sheet goes on showing the figures it was opened with, even if a newer summary arrives
  // meanwhile.
  const [open, setOpen] = useState<Account>();
  const linkTo = (route: string) => ({ label: copy.openAll, onPress: () => openScreen(route) });

  // The store's id becomes the React key, so a store may appear only once among the entries shown.
  // The note joins the count with the lower-cased label: 12 and "Delivered orders" would give "12
  // delivered orders".
  const settlements = finance.merchantSettlements.slice(0, SHOWN).map((store): Account => {
    return {
      id: store.storeId,
      name: store.storeName,
      status: store.status,
      note: `${formatCount(store.deliveredOrders, language)} ${copy.deliveredOrders.toLowerCase()}`,
      lines: [
        { label: copy.gross, value: formatMoney(store.grossEligibleSales, language) },
        { label: copy.tenantShare, value: formatMoney(store.tenantRevenueShare, language), color: signals.success },
        { label: copy.merchantNet, value: formatMoney(store.merchantNet, language), color: signals.warning },
      ],
    };
  });
  // Here the key is the payout's own id and not the driver's, so two payouts to the same driver
  // can stand side by side.
  const payouts = finance.driverPayoutSummaries.slice(0, SHOWN).map((payout): Account => {
    // If the formatter returns an empty result, the raw time text is shown, so the period keeps
    // both of its ends.
    const day = (time: string) => formatMarketDay(time, language) || time;
    // The amount is the same field whatever the state of the payout. What changes is its label,
    // which totalLabel picks below: a payout can read "Statement total" or, once it is settled,
    // "Paid".
    const due = formatMoney(payout.amountDue, language);
    return {
      id: payout.id,
      name: payout.driverName,
      status: payout.status,
      note: `${day(payout.periodStart)} -> ${day(payout.periodEnd)}`,
      lines: [
        { label: copy.deliveredOrders, value: formatCount(payout.deliveries, language) },
        { label: driverPayoutsCopy[language][totalLabel(payout)], value: due, color: signals.info },
      ],
    };
  });

  // Each section decides by itself whether it is empty, so missing payouts do not affect the
  // settlements. The check on "open" around AccountLines is needed because that component
  // destructures its account at once and would throw on undefined; the title falls back to an
  // empty text for the same closed state.
  return (
    <>
      <DashboardSection title={copy.latestSettlements} link={linkTo('/(tenant)/settlements')}>
        {settlements.length === 0 && <EmptyState icon="storefront-outline" title={copy.noSettlements} />}
        {settlements.map((account) => (
          <AccountCard key={account.id} account={account} onPress={() => setOpen(account)} />
        ))}
      </DashboardSection>
      <DashboardSection title={copy.latestPayouts} link={linkTo('/(tenant)/driver-payouts')}>
        {payouts.length === 0 && <EmptyState icon="car-sport-outline" title={copy.noPayouts} />}
        {payouts.map((account) => (
          <AccountCard key={account.id} account={account} onPress={() => setOpen(account)} />
        ))}
      </DashboardSection>
      <Sheet visible={open !== undefined} title={open?.name ?? ''} onClose={() => setOpen(undefined)}>
        {open && <AccountLines account={open} />}
      </Sheet>
    </>
  );
}

/**
 * The name alone is the label of the pressable. The badge has the same warning variant for
 * whatever status is present; only its text tells them apart.
 */
function AccountCard({ account, onPress }: { account: Account; onPress: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { name, status, note, lines } = account;
  // Shared by the note and the lines. A value with a colour overrides it in the nested text, while
  // a missing colour makes that style undefined, which React Native ignores.
  const quiet = [styles.text, { color: theme.textSecondary }];
  return (
    <ActionPressable
      label={name}
      onPress={onPress}
      style={[tenantPresentation.inset, styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={styles.row}>
        <Text style={[styles.name, styles.rest, { color: theme.text }]}>{name}</Text>
        {status && <Badge label={localizeTenantStatusLabel(status, language)} variant="warning" />}
      </View>
      <Text style={quiet}>{note}</Text>
      {lines.map(({ label, value, color }) => (
        <Text key={label} style={quiet}>
          {`${label}: `}
          <Text style={color && [styles.sum, { color }]}>{value}</Text>
        </Text>
      ))}
    </ActionPressable>
  );
}

/**
 * Flattens an account to plain lines: the note, then the facts, then the status. The colours of
 * the card are dropped here.
 */
function AccountLines({ account: { note, lines, status } }: { account: Account }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // A label "Gross" with the value "10" becomes the single text "Gross: 10".
  const facts = lines.map(({ label, value }) => `${label}: ${value}`);
  // Missing entries, such as an undefined status, are skipped by the check inside the map. The
  // text of a line is also its key, so two identical lines in one account would clash.
  return [note, ...facts, status && localizeTenantStatusLabel(status, language)].map(
    (line) =>
      line && (
        <Text key={line} style={[styles.text, { color: theme.text }]}>
          {line}
        </Text>
      ),
  );
}

/**
 * The components above may use these constants because they read them only when they render, after
 * the module has run. The style sheet below reads them immediately, so they must stay above it.
 */
const WHITE = '#FFFFFF';
const PALE = '#C9DAF3';

/**
 * "rest" takes the free width of a row and so pushes what follows to its end. "sum" sets no colour
 * of its own; the card adds that for each value.
 */
const styles = StyleSheet.create({
  net: { gap: 10, padding: 22, borderRadius: 26, backgroundColor: '#0F2A52' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
  netTitle: { ...font.bold, color: WHITE, fontSize: 17, lineHeight: 27 },
  netNote: { ...font.regular, color: PALE, fontSize: 13, lineHeight: 21 },
  netAmount: { ...font.bold, color: WHITE, fontSize: 28, lineHeight: 43 },
  netLine: { ...font.semibold, color: WHITE, fontSize: 14, lineHeight: 23 },
  card: { gap: 4, borderWidth: 1 },
  name: { ...font.bold, fontSize: 15, lineHeight: 24 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  sum: font.semibold,
});
