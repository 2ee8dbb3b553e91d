/*
 * Shows the operator's plan, the next or current invoice and the latest few invoices on one page.
 * Three independent reads supply it, and each section handles the loading and failure of its own
 * read, so one failure does not empty the page. Only while none of them has data are they combined
 * into a single placeholder. The currency is settled once for the page from whichever read knows
 * it, then passed to the plan's price and to the preview of the next invoice.
 */
import { StyleSheet } from 'react-native';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { money, moneyOfMajor } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { type Read, ReadPlaceholder, ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { overviewCopy } from './billing.copy';
import { useTenantCurrentInvoice, useTenantInvoices, useTenantSubscriptionSummary } from './billing.queries';
import { formatTenantInvoiceAmount, invoiceStatusLabel } from './InvoiceParts';
import {
  formatPeriod,
  getDueDate,
  getInvoiceTotal,
  getStatusBucket,
  invoiceReference,
  newestFirst,
} from './invoiceRules';
import type { TenantInvoice } from './invoices';
import type { TenantSubscriptionSummary } from './subscription';

/**
 * How many invoices the history section lists before the link to all of them is needed.
 */
const NEWEST = 3;

/** The operator's subscription, with its next or current invoice and the latest ones. */
export function TenantBillingMobileScreen({ onViewAll }: { onViewAll: () => unknown }) {
  const { language, palette } = useV2Look();
  const copy = overviewCopy[language];
  const invoices = useTenantInvoices();
  const current = useTenantCurrentInvoice();
  const summary = useTenantSubscriptionSummary();

  // The order matters for failures: the combined placeholder shows the error of the first read,
  // that of the invoices.
  const reads = [invoices, current, summary];
  // Refreshing asks all three again, also those that already have data, and ends when the last has
  // answered.
  const refresh = () => Promise.all(reads.map(({ refetch }) => refetch()));
  // The empty object keeps this working before the summary has arrived; the three values are then
  // `undefined`.
  const { tenant, nextInvoicePreview, platformInvoicePayment } = summary.data ?? {};
  const next = nextInvoicePreview?.nextInvoice;
  // A plan without a currency uses that of the invoices.
  const billed = [current.data, ...newestFirst(invoices.data ?? [])].map(
    (one) => one && getInvoiceTotal(one)?.currency,
  );
  // The plan's own currency wins, then the first one found on an invoice, then the default. If the
  // plan names none and the current invoice has no clear total, the newest invoice that has one
  // decides.
  const currency = summary.data?.subscription?.plan?.currency ?? billed.find(Boolean) ?? DEFAULT_CURRENCY;
  const failure = { title: copy.failed };
  const loading = <Text style={[styles.note, { color: palette.muted }]}>{copy.loading}</Text>;

  // The placeholder gives way as soon as one read has data. The preview of the next invoice is
  // shown only if the summary says that one will be created; otherwise, also while the summary is
  // still loading, the section shows the current invoice. The payment notice waits for the
  // summary, because its message comes from there.
  return (
    <V2Page
      title={copy.title}
      subtitle={tenant?.name ?? tenant?.plan}
      notificationRoute="/(tenant)/notifications"
      onRefresh={refresh}
    >
      {reads.every(({ data }) => data === undefined) ? (
        <ReadPlaceholder
          read={combineReads(reads, refresh)}
          failure={failure}
          loading={<EmptyState icon="receipt-outline" title={copy.loading} />}
        />
      ) : (
        <>
          <ReadView read={summary} failure={failure} loading={loading}>
            {({ subscription }) => <PlanHero subscription={subscription} currency={currency} />}
          </ReadView>
          {next?.invoiceWillBeCreated ? (
            <V2Section title={copy.nextInvoice}>
              <DataRow
                last
                label={formatDate(next.dueDate ?? next.periodEnd, 'date', language) || '-'}
                value={formatMoney(moneyOfMajor(next.amount, next.currency ?? currency), language)}
              />
            </V2Section>
          ) : (
            <ReadView read={current} failure={failure} loading={loading}>
              {(invoice) =>
                invoice ? (
                  <V2Section title={copy.currentInvoice}>
                    <InvoiceRow last invoice={invoice} date={getDueDate(invoice)} />
                  </V2Section>
                ) : (
                  <V2Notice tone="info" title={copy.noInvoices} />
                )
              }
            </ReadView>
          )}
          <V2Section title={copy.invoiceHistory} action={<SectionLink label={copy.viewAll} onPress={onViewAll} />}>
            <ReadView
              read={invoices}
              failure={failure}
              loading={loading}
              empty={<Text style={[styles.note, { color: palette.muted }]}>{copy.noInvoices}</Text>}
            >
              {(all) =>
                newestFirst(all)
                  .slice(0, NEWEST)
                  .map((invoice) => <InvoiceRow key={invoice.id} invoice={invoice} date={invoice.createdAt} />)
              }
            </ReadView>
          </V2Section>
          {summary.data && (
            <V2Section title={copy.subscriptionPayment}>
              <V2Notice
                tone="info"
                icon="shield-checkmark-outline"
                title={platformInvoicePayment?.message ?? copy.unavailablePayment}
              />
            </V2Section>
          )}
        </>
      )}
    </V2Page>
  );
}

/** Several reads as one, which has failed only if all of them have. */
function combineReads(reads: Read[], refetch: () => unknown): Read {
  // Used only while no read has data, hence the fixed `undefined`. The smallest error count is
  // taken so that the whole counts as failed once only when each read has failed at least once:
  // counts of 2, 1 and 0 give 0.
  return {
    data: undefined,
    isError: reads.every(({ isError }) => isError),
    errorUpdateCount: Math.min(...reads.map(({ errorUpdateCount }) => errorUpdateCount)),
    error: reads[0]?.error,
    refetch,
  };
}

/**
 * Shared by the hero and `priceOf`, so the price is formatted in the currency that the page has
 * settled on.
 */
type PlanHeroProps = Pick<TenantSubscriptionSummary, 'subscription'> & { currency: string };

function PlanHero({ subscription, currency }: PlanHeroProps) {
  const { language } = useV2Look();
  const copy = overviewCopy[language];
  // The operator may have no subscription, in which case both values are `undefined` and the texts
  // for "no plan" are used.
  const { plan, status } = subscription ?? {};
  // The explanatory text belongs to a missing plan only. A plan without a description shows none.
  const description = plan ? plan.description : copy.noPlanBody;
  // The status is compared without regard to case. Any other status is shown as the server wrote
  // it, in the warning colour.
  const isActive = status?.toUpperCase() === 'ACTIVE';
  return (
    <V2Hero
      compact
      icon="ribbon-outline"
      eyebrow={copy.currentPlan}
      amount={plan?.name ?? plan?.code ?? copy.noPlan}
      subtitle={priceOf({ subscription, currency }, language)}
    >
      {description && (
        <Text numberOfLines={3} style={styles.description}>
          {description}
        </Text>
      )}
      {status && (
        <Badge onDark size="md" label={isActive ? copy.active : status} variant={isActive ? 'success' : 'warning'} />
      )}
    </V2Hero>
  );
}

function priceOf({ subscription, currency }: PlanHeroProps, language: Language): string {
  // Without a subscription both are `undefined`, which leads to '-' below instead of a price.
  const { plan, billingCycle } = subscription ?? {};
  // Everything but a yearly cycle, a missing one included, is priced by the month. The same flag
  // picks the amount and the unit, so the two cannot disagree.
  const isYearly = billingCycle?.toUpperCase() === 'YEARLY';
  // The plan's prices are in minor units, unlike the amount of the next invoice, which goes
  // through `moneyOfMajor`.
  const price = money(isYearly ? plan?.yearlyPriceMinor : plan?.monthlyPriceMinor, currency);
  if (!price) return '-';
  return `${formatMoney(price, language)} / ${overviewCopy[language][isYearly ? 'year' : 'month']}`;
}

/**
 * The caller chooses the date: the due date for the current invoice, the creation date in the
 * history.
 */
type InvoiceRowProps = { invoice: TenantInvoice; date: string | undefined; last?: boolean };

function InvoiceRow({ invoice, date, last }: InvoiceRowProps) {
  const { language } = useV2Look();
  const signals = useStatusColors();
  // One entry for each status bucket. A cancelled invoice has no signal colour, so none is handed
  // to the row.
  const colors = { paid: signals.success, pending: signals.warning, unpaid: signals.error, cancelled: undefined };
  // If the date is missing or cannot be formatted, the invoice's period takes its place. The row's
  // label then reads as reference, date or period, and status.
  const facts = [
    inOwnDirection(invoiceReference(invoice)),
    formatDate(date, 'date', language) || formatPeriod(invoice.period, language),
  ];
  return (
    <DataRow
      last={last}
      label={[...facts, invoiceStatusLabel(invoice.status, language)].join(' · ')}
      value={formatTenantInvoiceAmount(getInvoiceTotal(invoice), language)}
      valueColor={colors[getStatusBucket(invoice.status)]}
      onPress={() => openScreen({ pathname: '/(tenant)/invoices/[id]', params: { id: invoice.id } })}
    />
  );
}

const styles = StyleSheet.create({
  note: { ...font.regular, fontSize: 13, lineHeight: 23 },
  description: { ...font.regular, color: '#B8D0EE', fontSize: 13, lineHeight: 21 },
});
