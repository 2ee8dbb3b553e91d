/*
 * Shows what is due on one invoice, when, and how the payment stands, with ways to its PDF and to
 * its payment reference. The invoice is loaded by the id in the route and passed through
 * `withCurrency` before anything is read from it, so the total, the outstanding amount and the
 * summary all rest on the same object. The page offers no payment itself; its message comes from
 * `usePaymentMessage`.
 */
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { backTo } from '@/ui/workspace/tabHistory';
import { billingCopy, invoiceCopy, paymentViewCopy } from './billing.copy';
import { usePaymentMessage, useTenantInvoiceDetails } from './billing.queries';
import { formatTenantInvoiceAmount, InvoiceCard, InvoicePdfButton } from './InvoiceParts';
import { formatPeriod, getDueDate, getInvoiceTotal, getOutstandingAmount } from './invoiceRules';
import { withCurrency } from './invoices';
import { SummaryFacts } from './TenantInvoiceDetailScreen';

/** One invoice with its amount due and payment instructions. */
export function TenantPayDetailScreen() {
  const { language } = useI18n();
  const copy = paymentViewCopy[language];
  const common = billingCopy[language];
  // A route without an id gives an empty string instead of `undefined`.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const navigation = useNavigation();
  const read = useTenantInvoiceDetails(id);
  // The translated text is handed in as the message to start from.
  const paymentMessage = usePaymentMessage(copy.pending);
  // Filtering before joining avoids a stray space when there is no payment message. The back
  // button stands outside the `ReadView`, so it can be used while the invoice is loading or has
  // failed.
  return (
    <Page
      title={copy.title}
      subtitle={[copy.subtitle, paymentMessage].filter(Boolean).join(' ')}
      home="/(tenant)/pay"
      actions={<Badge label={copy.detailsMode} variant="info" />}
      onRefresh={read.refetch}
    >
      <ReadView
        read={read}
        failure={{ title: errorText(read.error, language) ?? '', missing: invoiceCopy[language].missing }}
        loading={<EmptyState icon="receipt-outline" title={copy.loading} />}
      >
        {(answer) => {
          // This has to come before the total is computed: an answer that names no currency, with
          // a final total of '1500.00', is still shown as 1,500 due.
          const invoice = withCurrency(answer);
          const { period, detailModel } = invoice;
          // Needed here for its currency. The amount due on the card comes from
          // `getOutstandingAmount` instead.
          const total = getInvoiceTotal(invoice);
          // The detail model's period is preferred here, with that of the invoice as the fallback.
          // The summary card needs both a clear total, for the currency, and a detail model, for
          // the figures; if either is missing, the invoice card stands alone. The payment
          // reference button opens the invoice screen, where the reference can be edited.
          return (
            <>
              <InvoiceCard
                invoice={invoice}
                lines={[
                  [common.period, formatPeriod(detailModel?.period || period, language)],
                  [common.amountDue, formatTenantInvoiceAmount(getOutstandingAmount(invoice), language)],
                  [
                    common.issueDate,
                    formatDate(detailModel?.issueDateISO || invoice.createdAt, 'date', language) || '-',
                  ],
                  [common.dueDate, formatDate(getDueDate(invoice), 'date', language) || '-'],
                ]}
              >
                <View style={buttonRow}>
                  <InvoicePdfButton invoice={invoice} />
                  <Button
                    kind="secondary"
                    label={common.paymentReference}
                    onPress={() => openScreen({ pathname: '/(tenant)/invoices/[id]', params: { id: invoice.id } })}
                    style={inButtonRow(2)}
                  />
                </View>
              </InvoiceCard>
              {total && detailModel && (
                <Card title={copy.statementSummary}>
                  <SummaryFacts summary={detailModel.summary} currency={total.currency} />
                </Card>
              )}
            </>
          );
        }}
      </ReadView>
      <Button kind="secondary" label={copy.back} onPress={() => navigation.dispatch(backTo('pay/index'))} />
    </Page>
  );
}
