/*
 * Shows one invoice in full: its heading, the editable payment notes, the parties and the amounts
 * behind the total. The screen loads the invoice by the id in the route and hands the same object
 * to each section. Values come from the invoice itself and from its optional detail model, and
 * each section decides which of them wins. Amounts are read in the currency of the invoice's
 * total, so without a clear total the breakdown is left out. `SummaryFacts` is exported because
 * the payment view prints the same summary.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { readMajor } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Fact, Facts } from '../kit/Fact';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { billingCopy, invoiceCopy, summaryLabel } from './billing.copy';
import { useTenantInvoiceDetails } from './billing.queries';
import { formatTenantInvoiceAmount, InvoiceCard, InvoicePdfButton } from './InvoiceParts';
import { formatPeriod, getDueDate, getInvoiceTotal, tenantInvoiceLineAmount } from './invoiceRules';
import type { TenantInvoice } from './invoices';
import { PaymentNotes } from './PaymentNotes';

/** One invoice of the platform, with the operator's payment reference and note. */
export function TenantInvoiceDetailScreen() {
  const { language } = useI18n();
  const copy = invoiceCopy[language];
  // A route without an id gives an empty string, so the hook below is still called with a string.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const invoice = useTenantInvoiceDetails(id);
  // The key on `PaymentNotes` starts it afresh when the same screen moves to another invoice.
  // Without it, the state of its hooks would carry over from the invoice shown before.
  return (
    <Page title={copy.title} subtitle={copy.subtitle} home="/(tenant)/invoices" onRefresh={invoice.refetch}>
      <ReadView
        read={invoice}
        failure={{ title: queryErrorCopy(language), missing: copy.missing }}
        loading={<EmptyState icon="document-text-outline" title={billingCopy[language].invoiceLoading} />}
      >
        {(shown) => (
          <>
            <Heading invoice={shown} />
            <PaymentNotes key={shown.id} invoice={shown} />
            <Identity invoice={shown} />
            <Amounts invoice={shown} />
          </>
        )}
      </ReadView>
    </Page>
  );
}

function Heading({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const common = billingCopy[language];
  // The detail model is optional, so each use of it below has to cope with its absence.
  const { id, period, detailModel } = invoice;
  const total = getInvoiceTotal(invoice);
  // The fallbacks use `||`, so an empty text counts as missing too. The invoice's own period comes
  // before that of the detail model, while for the issue date the detail model comes first. The
  // way to the payment view is closed if the invoice has no clear total.
  return (
    <InvoiceCard
      invoice={invoice}
      lines={[
        [invoiceCopy[language].amount, formatTenantInvoiceAmount(total, language)],
        [common.period, formatPeriod(period || detailModel?.period, language)],
        [common.issueDate, formatDate(detailModel?.issueDateISO || invoice.createdAt, 'date', language) || '-'],
        [common.dueDate, formatDate(getDueDate(invoice), 'date', language) || '-'],
      ]}
    >
      <View style={buttonRow}>
        <InvoicePdfButton invoice={invoice} />
        <Button
          label={common.portal}
          disabled={!total}
          onPress={() => openScreen({ pathname: '/(tenant)/pay/[id]', params: { id } })}
          style={inButtonRow(2)}
        />
      </View>
    </InvoiceCard>
  );
}

function Identity({ invoice: { detailModel, paymentReference, tenantNote } }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const copy = invoiceCopy[language];
  // Missing and empty values both become '-', so each fact keeps its place in the card.
  const shown = (value: string | undefined) => (value ? inOwnDirection(value) : '-');
  // Where both exist, the reference and note of the detail model win over those stored on the
  // invoice.
  return (
    <Card title={copy.officialIdentity}>
      <Facts>
        <Fact
          label={billingCopy[language].paymentReference}
          value={shown(detailModel?.paymentReference || paymentReference)}
        />
        <Fact label={copy.sender} value={shown(detailModel?.sender?.name)} />
        <Fact label={copy.recipient} value={shown(detailModel?.recipient?.companyName)} />
        <Fact wide label={copy.tenantNote} value={shown(detailModel?.note || tenantNote)} />
      </Facts>
    </Card>
  );
}

/**
 * The items of an invoice. They are hidden if the invoice has no clear total, because they could not be compared with
 * it.
 */
function Amounts({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const copy = invoiceCopy[language];
  const total = getInvoiceTotal(invoice);
  // The total also supplies the currency for every amount below, so nothing here could be
  // formatted without it.
  if (!total) return null;
  const { currency } = total;
  // The defaults cover an absent detail model and absent fields in it, and the matching cards then
  // disappear.
  const { summary = {}, merchantRows = [], lineItems = [] } = invoice.detailModel ?? {};
  // One source or the other is used, never a mix: the plain lines of the invoice appear only if
  // the detail model has no items.
  const lines = lineItems.length > 0 ? lineItems : invoice.lines;
  // Takes `unknown` because the server may write an amount as a number or as text, such as
  // '1500.00'. Values are in major units.
  const amount = (value: unknown) => formatTenantInvoiceAmount(readMajor(value, currency), language);
  // A card appears only if it has something to list. Rows and lines without a name are numbered
  // from 1, so the one at index 0 is called 1. The index also serves as key where no id is given.
  return (
    <>
      {Object.keys(summary).length > 0 && (
        <Card title={copy.summary}>
          <SummaryFacts summary={summary} currency={currency} />
        </Card>
      )}
      {merchantRows.length > 0 && (
        <Card title={copy.merchantBreakdown}>
          {merchantRows.map((row, index) => (
            <Entry
              key={row.id ?? row.merchantId ?? index}
              title={row.merchantName ?? row.merchantId ?? `${copy.row} ${index + 1}`}
              notes={[
                `${formatCount(row.deliveredOrdersCount, language)} ${copy.orders}`,
                `${copy.deliveryRevenue}: ${amount(row.tenantDeliveryRevenue)}`,
                `${summaryLabel('platformCommission', language)}: ${amount(row.platformCommission)}`,
              ]}
            />
          ))}
        </Card>
      )}
      {lines.length > 0 && (
        <Card title={copy.lineItems}>
          {lines.map((line, index) => (
            <Entry
              key={line.id ?? index}
              title={line.description ?? line.label ?? `${copy.line} ${index + 1}`}
              notes={[
                ...(line.merchantDisplayName ? [line.merchantDisplayName] : []),
                formatTenantInvoiceAmount(tenantInvoiceLineAmount(line, currency), language),
              ]}
            />
          ))}
        </Card>
      )}
    </>
  );
}

/**
 * The names and value types are those of the server, so the values stay `unknown` until
 * `summaryValue` reads them.
 */
type SummaryFactsProps = { summary: Record<string, unknown>; currency: string };

/** The named amounts of an invoice, in the order in which they are printed. */
export function SummaryFacts({ summary, currency }: SummaryFactsProps) {
  // `Object.entries` follows the order in which the server wrote the names, so nothing is sorted
  // here. An empty summary gives an empty list; callers that want no card must check first.
  const { language } = useI18n();
  return (
    <Facts>
      {Object.entries(summary).map(([name, value]) => (
        <Fact key={name} label={summaryLabel(name, language)} value={summaryValue(name, value, currency, language)} />
      ))}
    </Facts>
  );
}

function summaryValue(name: string, value: unknown, currency: string, language: Language): string {
  // Only missing and empty values become '-'. A zero goes on and is printed as an amount.
  if (value == null || value === '') return '-';
  // A VAT rate is a percentage, so it has to be caught before the value is read as money:
  // `vatRate` with 15 becomes 15%. The comparison ignores case.
  if (name.toUpperCase() === 'VATRATE') return localeValue(`${value}%`, language);
  return formatTenantInvoiceAmount(readMajor(value, currency), language);
}

/**
 * The title is kept in its own writing direction here, while the notes arrive already formatted
 * and are printed as they are.
 */
function Entry({ title, notes }: { title: string; notes: string[] }) {
  const { theme } = useTheme();
  return (
    <View>
      <Text style={[styles.title, { color: theme.text }]}>{inOwnDirection(title)}</Text>
      {notes.map((note) => (
        <Text key={note} style={[styles.note, { color: theme.textSecondary }]}>
          {note}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { ...font.semibold, fontSize: 14, lineHeight: 24 },
  note: { ...font.regular, fontSize: 13, lineHeight: 23 },
});
