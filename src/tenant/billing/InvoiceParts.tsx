/*
 * Provides the shared pieces from which invoice views are built: a status badge, a card, a warning
 * about amounts, a PDF button and the formatting of sums. The rules themselves come from
 * invoiceRules; the code here turns their results into text and colour. The card puts the badge
 * and the warning together around lines and buttons that the caller supplies, so an invoice with
 * doubtful amounts is explained wherever the card is used.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import type { Money } from '@/core/money';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { inButtonRow } from '@/ui/widgets/buttonRow';
import { PdfButton } from '../kit/PdfButton';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { billingCopy, tenantInvoiceDisplayCopy } from './billing.copy';
import { useOpenTenantInvoicePdf } from './billing.queries';
import { getStatusBucket, type InvoiceBucket, inspectTenantInvoiceDisplay, invoiceReference } from './invoiceRules';
import type { TenantInvoice } from './invoices';

/**
 * The Record type demands a colour for each bucket, so a new InvoiceBucket fails to compile until
 * it is added here.
 */
const variants: Record<InvoiceBucket, BadgeProps['variant']> = {
  paid: 'success',
  pending: 'warning',
  unpaid: 'info',
  cancelled: 'neutral',
};

type InvoiceBadgeProps = Pick<BadgeProps, 'onDark'> & { invoice: TenantInvoice };

/**
 * Text and colour are chosen separately. For a submitted payment the text names that exact status,
 * while the colour still follows the bucket.
 */
export function InvoiceBadge({ invoice: { status }, onDark }: InvoiceBadgeProps) {
  const { language } = useI18n();
  return (
    <Badge label={invoiceStatusLabel(status, language)} variant={variants[getStatusBucket(status)]} onDark={onDark} />
  );
}

/** Whether an invoice is paid. One whose payment was sent must not look as if nothing had been done. */
export const invoiceStatusLabel = (status: string | undefined, language: Language) =>
  status?.toUpperCase() === 'PAYMENT_SUBMITTED_BY_TENANT'
    ? localizeTenantStatusLabel(status, language)
    : billingCopy[language][getStatusBucket(status)];

/**
 * A missing amount reads as unavailable and not as zero, which would suggest that nothing is due.
 */
export function formatTenantInvoiceAmount(amount: Money | undefined, language: Language): string {
  return amount ? formatMoney(amount, language) : tenantInvoiceDisplayCopy[language].unavailable;
}

/** Sums of several currencies in one line, or `none` if there is nothing to sum. */
export function formatSums(sums: Money[] | undefined, none: Money, language: Language): string {
  // Undefined and empty differ: undefined means that the sums are not known, while an empty list
  // means there is nothing to add up and shows `none`.
  if (!sums) return tenantInvoiceDisplayCopy[language].unavailable;
  // Amounts in different currencies cannot be added, so two sums appear side by side, separated by
  // ' · '.
  return (sums.length > 0 ? sums : [none]).map((sum) => formatMoney(sum, language)).join(' · ');
}

/**
 * The labels in `lines` also serve as React keys, so they must be unique within one card.
 */
type InvoiceCardProps = {
  invoice: TenantInvoice;
  /** Labels with their values. */
  lines: [label: string, value: string][];
  /** Buttons below the lines. */
  children?: ReactNode;
};

/**
 * The warning stands above the lines, so that the reader meets the explanation before an amount
 * that reads as unavailable.
 */
export function InvoiceCard({ invoice, lines, children }: InvoiceCardProps) {
  const { theme } = useTheme();
  return (
    <Card small style={styles.card}>
      <View style={styles.head}>
        <Text style={[styles.title, { color: theme.text }]}>{inOwnDirection(invoiceReference(invoice))}</Text>
        <InvoiceBadge invoice={invoice} />
      </View>
      <AmountWarning invoice={invoice} />
      <View>
        {lines.map(([label, value]) => (
          <Text key={label} style={[styles.line, { color: theme.textSecondary }]}>
            {`${label}: ${value}`}
          </Text>
        ))}
      </View>
      {children}
    </Card>
  );
}

/** Explains why an invoice shows no amount. Shows nothing if it has one. */
export function AmountWarning({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const { colors, theme } = useTheme();
  const copy = tenantInvoiceDisplayCopy[language];
  const { state } = inspectTenantInvoiceDisplay(invoice);
  if (state === 'consistent') return null;
  // Past the check above, every state other than 'mismatch' gets the wording for unavailable
  // amounts, including any state added later.
  const isMismatch = state === 'mismatch';
  return (
    <View role="alert" style={[styles.warning, { borderColor: colors.error }]}>
      <Text style={[styles.title, { color: theme.text }]}>
        {isMismatch ? copy.mismatchTitle : copy.unavailableTitle}
      </Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>
        {isMismatch ? copy.mismatchBody : copy.unavailableBody}
      </Text>
    </View>
  );
}

/** Shares the invoice as a PDF. */
export function InvoicePdfButton({ invoice }: { invoice: TenantInvoice }) {
  const { language } = useI18n();
  const { openPdf, pdfFailed } = billingCopy[language];
  // mutateAsync returns a promise that rejects on failure, so `share` passes both the end and the
  // failure of the work on to PdfButton; mutate would return nothing to wait for.
  const { mutateAsync } = useOpenTenantInvoicePdf();
  const { id: invoiceId, invoiceNumber } = invoice;
  return (
    <PdfButton
      kind="secondary"
      label={openPdf}
      subject={invoiceReference(invoice)}
      failure={pdfFailed}
      share={() => mutateAsync({ invoiceId, invoiceNumber })}
      style={inButtonRow(2)}
    />
  );
}

/**
 * The title may grow and shrink, so a long reference breaks within its own space while the badge
 * keeps its size.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  title: { ...font.semibold, flexShrink: 1, flexGrow: 1, fontSize: 15, lineHeight: 25 },
  line: { ...font.regular, fontSize: 13, lineHeight: 23 },
  warning: { padding: 14, borderWidth: 1, borderRadius: 19 },
});
