/*
 * Lists what the operator owes the platform, with totals on top and a card for each invoice below.
 * One read of the invoices feeds everything: the sums, the next invoice to pay and the rows,
 * newest first. The cards lead on to the payment view of an invoice and to its PDF. The rules for
 * what counts as owed and what comes next live in `invoiceRules`, so this screen only arranges
 * their results.
 */
import { View } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import { money } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { Fact, Facts } from '../kit/Fact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { billingCopy, portalCopy } from './billing.copy';
import { usePaymentMessage, useTenantInvoices } from './billing.queries';
import { formatSums, formatTenantInvoiceAmount, InvoiceCard, InvoicePdfButton } from './InvoiceParts';
import {
  formatPeriod,
  getDueDate,
  getOutstandingAmount,
  getStatusBucket,
  invoiceReference,
  isOwed,
  newestFirst,
  nextPayable,
  outstandingSums,
} from './invoiceRules';
import type { TenantInvoice } from './invoices';

/** What the operator owes the platform, and by when. Payments are not made in the app. */
export function TenantPayScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = portalCopy[language];
  const common = billingCopy[language];
  const invoices = useTenantInvoices();
  // The translated "not yet" text is handed in as the message to start from.
  const paymentMessage = usePaymentMessage(copy.notYet);
  // Found among all invoices, not only in the order shown. Until they have loaded, the search runs
  // over an empty list.
  const next = nextPayable(invoices.data ?? []);

  // The head and the rows both wait for the data, so no sum is shown before there are invoices to
  // add up. The next payable invoice appears twice, once in the head and once at its place in the
  // list, because the rows are not filtered.
  return (
    <ListPage
      title={common.portal}
      subtitle={copy.subtitle}
      actions={<RefreshButton label={common.refresh} onPress={() => invoices.refetch()} />}
      read={invoices}
      failure={{ title: errorText(invoices.error, language) ?? '', retry: common.refresh }}
      loading={<EmptyState icon="receipt-outline" title={common.invoicesLoading} description={copy.subtitle} />}
      empty={<EmptyState icon="receipt-outline" title={copy.noStatements} description={copy.noStatementsHelp} />}
      rows={invoices.data && newestFirst(invoices.data)}
      keyOf={({ id }) => id}
      renderRow={(invoice) => <PayableInvoice invoice={invoice} />}
      head={
        invoices.data && (
          <>
            <Owed invoices={invoices.data} next={next} />
            {next && (
              <Card title={copy.nextPayable}>
                <PayableInvoice invoice={next} />
              </Card>
            )}
            <Card title={copy.settlementQueue}>
              <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{paymentMessage}</Text>
            </Card>
          </>
        )
      }
    />
  );
}

function Owed({ invoices, next }: { invoices: TenantInvoice[]; next: TenantInvoice | undefined }) {
  const { language } = useI18n();
  const copy = portalCopy[language];
  const common = billingCopy[language];
  // The sums may be in several currencies, so they are formatted as a list and not added together.
  // The zero in the default currency is what is handed over for the case that nothing is
  // outstanding.
  const owed = formatSums(outstandingSums(invoices), money(0n, DEFAULT_CURRENCY), language);
  // The count covers the owed invoices only, not the whole list. The period is that of the next
  // payable invoice, which is why its note says so. Without such an invoice the reference reads
  // '-'.
  return (
    <Card>
      <Facts>
        <Fact label={common.amountDue} value={owed} />
        <Fact label={copy.nextPayable} value={next ? invoiceReference(next) : '-'} />
        <Fact label={copy.payoutSummary} value={formatCount(invoices.filter(isOwed).length, language)} />
        <Fact label={common.period} value={formatPeriod(next?.period, language)} note={copy.nextPayable} />
      </Facts>
    </Card>
  );
}

function PayableInvoice({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const copy = portalCopy[language];
  const common = billingCopy[language];
  // The id picks the invoice that the payment view loads.
  const params = { id: invoice.id, mode: 'details' };
  // The buttons for bank payment and for paying now are disabled and have empty handlers, since no
  // payment is made in the app. The one for paying now appears only in the unpaid bucket, so a
  // pending, paid or cancelled invoice does not show it. The last line of the card gives the
  // invoice's own reference under the payment reference label, not the text that the operator
  // typed.
  return (
    <InvoiceCard
      invoice={invoice}
      lines={[
        [common.period, formatPeriod(invoice.period, language)],
        [common.dueDate, formatDate(getDueDate(invoice), 'date', language) || '-'],
        [common.amountDue, formatTenantInvoiceAmount(getOutstandingAmount(invoice), language)],
        [common.paymentReference, invoiceReference(invoice)],
      ]}
    >
      <View style={buttonRow}>
        <Button
          kind="secondary"
          label={common.details}
          onPress={() => openScreen({ pathname: '/(tenant)/pay/[id]', params })}
          style={inButtonRow(2)}
        />
        <InvoicePdfButton invoice={invoice} />
        <Button disabled kind="secondary" label={copy.bankMode} onPress={() => undefined} style={inButtonRow(2)} />
        {getStatusBucket(invoice.status) === 'unpaid' && (
          <Button disabled label={copy.payNow} onPress={() => undefined} style={inButtonRow(2)} />
        )}
      </View>
    </InvoiceCard>
  );
}
