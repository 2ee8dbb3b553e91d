/*
 * Lists a tenant's invoices with figures, filters and ways to open, share or pay each one. Two
 * queries feed the screen: the full list, which also drives its loading and failure states, and
 * the current invoice, which only fills parts of the head. Filtering happens on the device: the
 * view state narrows the loaded list to `shown`, and both the rows and the totals are computed
 * from that. Changing a filter therefore changes the amount owed as well, but not the section for
 * the current invoice.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import { money } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { MobileV2Header } from '@/ui/kits/v2/MobileV2Header';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { DayPair } from '../kit/DayPair';
import { tenantPresentation } from '../kit/tenantPresentation';
import { resolveDateRange } from '../orders/orderList';
import { billingCopy, ledgerCopy } from './billing.copy';
import { useTenantCurrentInvoice, useTenantInvoices } from './billing.queries';
import { formatSums, formatTenantInvoiceAmount, InvoiceBadge, InvoiceCard, InvoicePdfButton } from './InvoiceParts';
import {
  formatPeriod,
  getDueDate,
  getInvoiceTotal,
  getOutstandingAmount,
  getStatusBucket,
  type InvoiceBucket,
  invoiceReference,
  isOwed,
  matchesRange,
  matchesSearch,
  outstandingSums,
} from './invoiceRules';
import type { TenantInvoice } from './invoices';

/**
 * The order here is the order of the chips. Apart from 'custom', each value is also shown as the
 * label, untranslated, so renaming one changes the screen.
 */
const presets = ['24h', '48h', '7d', '30d', '3m', '6m', '12m', 'custom'] as const;

/** Filters of the invoice list. */
type LedgerView = {
  /**
   * A status here is a bucket from getStatusBucket and not the raw status of the server.
   */
  status: 'all' | InvoiceBucket;
  preset: (typeof presets)[number];
  from: string;
  to: string;
  search: string;
};

/** The list starts without filters, because old invoices may still be unpaid. */
const NO_FILTERS: LedgerView = { status: 'all', preset: 'custom', from: '', to: '', search: '' };

/** All invoices of the platform to the operator, with filters and the total that is still owed. */
export function LegacyTenantInvoicesScreen() {
  const { language, palette } = useV2Look();
  const copy = ledgerCopy[language];
  const common = billingCopy[language];
  const invoices = useTenantInvoices();
  // ListPage does not get this query as `read`, so while it is loading or after it has failed, the
  // list still appears and just lacks the section for the current invoice. Refreshing has to
  // refetch both queries, otherwise the head and the rows could disagree.
  const current = useTenantCurrentInvoice();
  // All filters share one object. LedgerFilters reports only the fields that changed and they are
  // merged over the old view, so { status: 'paid' } leaves the search text and the dates as they
  // were.
  const [view, setView] = useState(NO_FILTERS);

  const range = resolveDateRange(view.preset, view.from, view.to);
  // An invoice must pass all three filters. The result is undefined until the list has loaded,
  // which also holds back the head. If nothing matches it is an empty array, which is truthy, so
  // the head with its filters is still passed on and the user can widen the choice again.
  const shown = invoices.data?.filter(
    (invoice) =>
      (view.status === 'all' || view.status === getStatusBucket(invoice.status)) &&
      matchesRange(invoice, range) &&
      matchesSearch(invoice, view.search),
  );

  return (
    <ListPage
      hasFields
      background={palette.background}
      bar={<MobileV2Header title={copy.title} notificationRoute="/(tenant)/notifications" />}
      read={invoices}
      onRefresh={() => Promise.all([invoices.refetch(), current.refetch()])}
      failure={{ title: errorText(invoices.error, language) ?? '', retry: common.refresh }}
      loading={<EmptyState icon="receipt-outline" title={common.invoicesLoading} />}
      empty={<EmptyState icon="receipt-outline" title={copy.empty} />}
      rows={shown}
      keyOf={({ id }) => id}
      renderRow={(invoice) => <LedgerRow invoice={invoice} />}
      head={
        shown && (
          <>
            <Text style={[tenantPresentation.body, { color: palette.muted }]}>{copy.subtitle}</Text>
            <LedgerFigures shown={shown} current={current.data} />
            {current.data && <CurrentInvoice invoice={current.data} />}
            <LedgerFilters view={view} onChange={(changes) => setView({ ...view, ...changes })} />
          </>
        )
      }
      foot={
        invoices.data && <Button kind="secondary" label={common.portal} onPress={() => openScreen('/(tenant)/pay')} />
      }
    />
  );
}

/**
 * For `current`, null means that there is no current invoice, while undefined means that no answer
 * is at hand. Only null brings up the text about a missing invoice, so the screen does not claim
 * this too early.
 */
type LedgerFiguresProps = { shown: TenantInvoice[]; current: TenantInvoice | null | undefined };

/**
 * The large amount is the total of the current invoice if there is one, and otherwise the sum owed
 * over the shown invoices. The first tile shows that sum in either case. The period tile falls
 * back from the current invoice to the first shown one.
 */
function LedgerFigures({ shown, current }: LedgerFiguresProps) {
  const { language, palette } = useV2Look();
  const copy = ledgerCopy[language];
  const common = billingCopy[language];
  // An empty list of sums has no currency of its own, so a zero in the default currency stands in
  // when nothing is owed.
  const owed = formatSums(outstandingSums(shown), money(0n, DEFAULT_CURRENCY), language);
  // Each call filters the shown invoices anew, so the tiles are independent counts and need not
  // add up to the length of the list.
  const count = (counts: (invoice: TenantInvoice) => boolean) => formatCount(shown.filter(counts).length, language);
  return (
    <>
      <V2Hero
        compact
        icon="receipt-outline"
        eyebrow={current ? copy.currentInvoice : copy.outstandingTotal}
        amount={current ? formatTenantInvoiceAmount(getInvoiceTotal(current), language) : owed}
        subtitle={current ? formatPeriod(current.period, language) : current === null ? copy.currentInvoiceMissing : ''}
      >
        {current && <InvoiceBadge onDark invoice={current} />}
      </V2Hero>
      <MetricTiles>
        <MetricTile label={copy.outstandingTotal} value={owed} color={palette.red} />
        <MetricTile label={copy.openStatements} value={count(isOwed)} color={palette.amber} />
        <MetricTile
          label={common.pending}
          value={count(({ status }) => getStatusBucket(status) === 'pending')}
          color={palette.blue}
        />
        <MetricTile
          label={copy.currentCycle}
          value={formatPeriod(current?.period ?? shown[0]?.period, language)}
          color={palette.green}
        />
      </MetricTiles>
    </>
  );
}

/**
 * Payment is offered here whenever isOwed holds, which is a different test from the one that rows
 * of the list use.
 */
function CurrentInvoice({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const copy = ledgerCopy[language];
  return (
    <V2Section
      title={`${copy.currentInvoice} · ${inOwnDirection(invoiceReference(invoice))}`}
      subtitle={copy.editInDetail}
    >
      <InvoiceActions invoice={invoice} isPayable={isOwed(invoice)} />
    </V2Section>
  );
}

/**
 * A row offers payment only in the 'unpaid' bucket, so a pending invoice has just the buttons for
 * details and PDF. The card shows the total and the amount still due on separate lines, as the two
 * can differ once something has been paid.
 */
function LedgerRow({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const common = billingCopy[language];
  return (
    <InvoiceCard
      invoice={invoice}
      lines={[
        [common.period, formatPeriod(invoice.period, language)],
        [common.issueDate, formatDate(invoice.createdAt, 'date', language) || '-'],
        [common.dueDate, formatDate(getDueDate(invoice), 'date', language) || '-'],
        [ledgerCopy[language].amount, formatTenantInvoiceAmount(getInvoiceTotal(invoice), language)],
        [common.amountDue, formatTenantInvoiceAmount(getOutstandingAmount(invoice), language)],
      ]}
    >
      <InvoiceActions invoice={invoice} isPayable={getStatusBucket(invoice.status) === 'unpaid'} />
    </InvoiceCard>
  );
}

/**
 * Two conditions govern the pay button: `isPayable` decides whether it appears, and a missing
 * total disables it, so nobody starts to pay an invoice whose amount is unknown. Details and PDF
 * stay available in both cases.
 */
function InvoiceActions({ invoice, isPayable }: { invoice: TenantInvoice; isPayable: boolean }) {
  const { language } = useI18n();
  const common = billingCopy[language];
  const params = { id: invoice.id };
  return (
    <View style={buttonRow}>
      <Button
        kind="secondary"
        label={common.details}
        onPress={() => openScreen({ pathname: '/(tenant)/invoices/[id]', params })}
        style={inButtonRow(2)}
      />
      <InvoicePdfButton invoice={invoice} />
      {isPayable && (
        <Button
          label={common.portal}
          disabled={!getInvoiceTotal(invoice)}
          onPress={() => openScreen({ pathname: '/(tenant)/pay/[id]', params })}
          style={inButtonRow(1)}
        />
      )}
    </View>
  );
}

type LedgerFiltersProps = { view: LedgerView; onChange: (changes: Partial<LedgerView>) => void };

/**
 * Choosing a fixed preset such as '30d' also resets both days. The day fields are visible only
 * under 'custom', so days kept from before would be out of sight and come back unexpectedly on
 * returning to it. Choosing 'custom' itself leaves the days alone.
 */
function LedgerFilters({ view, onChange }: LedgerFiltersProps) {
  const { language } = useI18n();
  const copy = ledgerCopy[language];
  const common = billingCopy[language];
  // Cancelled invoices have no chip of their own and appear only under 'all'. The other chips take
  // their labels from billingCopy by the name of the bucket, so the names in this list must exist
  // as keys there.
  return (
    <V2Section title={copy.invoiceLedger} style={styles.filters}>
      <SearchField text={view.search} onChange={(search) => onChange({ search })} placeholder={copy.search} />
      <ChipRow>
        {(['all', 'unpaid', 'pending', 'paid'] as const).map((status) => (
          <Chip
            key={status}
            label={status === 'all' ? copy.all : common[status]}
            selected={status === view.status}
            onPress={() => onChange({ status })}
          />
        ))}
      </ChipRow>
      <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.rail}>
        {presets.map((preset) => (
          <Chip
            key={preset}
            label={preset === 'custom' ? copy.custom : preset}
            selected={preset === view.preset}
            onPress={() => onChange(preset === 'custom' ? { preset } : { preset, from: '', to: '' })}
          />
        ))}
      </SteadyScroll>
      {view.preset === 'custom' && <DayPair mayBeOpen days={view} labels={copy} onChange={onChange} />}
    </V2Section>
  );
}

const styles = StyleSheet.create({
  filters: { gap: 12 },
  rail: { gap: 8 },
});
