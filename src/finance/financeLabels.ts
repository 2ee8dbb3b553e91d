import type { Language } from '@/core/market';
import { formatDate, formatMarketDay } from '@/ui/locale/formatDate';
import type { FinancialPayout } from './accounts/financialOverview';
import { financePresentationCopy } from './financePresentation.copy';

type Moment = string | null | undefined;

/** A period as text. If only one of its dates is known, that date alone. */
export function displayFinancialPeriod(start: Moment, end: Moment, language: Language, fallback = '-'): string {
  const days = [start, end].flatMap((moment) => formatMarketDay(moment, language) || []);
  return days.join(' - ') || fallback;
}

const labels = new Map<string, keyof typeof financePresentationCopy.en>([
  ['POSTED', 'posted'],
  ['SETTLED', 'settled'],
  ['PAID', 'recordPaid'],
  ['IN_TRANSFER', 'inTransfer'],
  ['TRANSFERRED', 'transferred'],
  ['SCHEDULED', 'scheduled'],
  ['PENDING', 'pending'],
  ['PUBLISHED', 'pending'],
  ['WAITING', 'pending'],
  ['FAILED', 'failedRecord'],
  ['CANCELED', 'canceled'],
  ['CANCELLED', 'canceled'],
  // Orders and stores, which stand in for transactions while the account cannot be read.
  ['DELIVERED', 'delivered'],
  ['ACTIVE', 'active'],
  ['INACTIVE', 'inactive'],
]);

/** Label of a status. An unknown status is shown as the server writes it, with spaces for underscores. */
export function financeRecordStatus(status: string, language: Language): string {
  const code = status.trim();
  const label = labels.get(code.toUpperCase());
  return label ? financePresentationCopy[language][label] : code.replaceAll('_', ' ') || '-';
}

/** The earliest scheduled payout in a currency to one type of beneficiary, such as "DRIVER". */
export function nextScheduledFinancialPayout(
  payouts: FinancialPayout[],
  currency: string,
  beneficiaryType: string,
): FinancialPayout | undefined {
  const timeOf = ({ scheduledAt }: FinancialPayout) => Date.parse(scheduledAt ?? '');
  return payouts
    .filter(
      (payout) =>
        payout.status === 'SCHEDULED' &&
        payout.beneficiaryType === beneficiaryType &&
        payout.currencyCode.toUpperCase() === currency.toUpperCase() &&
        !Number.isNaN(timeOf(payout)),
    )
    .sort((one, other) => timeOf(one) - timeOf(other))[0];
}

/** Tells when the figures were last updated, for when they cannot be read again. */
export function financialSnapshotLabel(generatedAt: Moment, language: Language): string {
  const { lastUpdated } = financePresentationCopy[language];
  return `${lastUpdated}: ${formatDate(generatedAt, 'dateAndTime', language) || '-'}`;
}
