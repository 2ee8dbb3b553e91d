import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import type { FinancialPayout } from './accounts/financialOverview';
import { financePresentationCopy } from './finance.copy';

type Moment = string | null | undefined;

/** From one day to another, or the one that is known. */
export function displayFinancialPeriod(start: Moment, end: Moment, language: Language, fallback = '-'): string {
  const days = [start, end].flatMap((moment) => formatDate(moment, 'date', language) || []);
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
]);

/** A code that the app does not know is shown as the server writes it. */
export function financeRecordStatus(status: string, language: Language): string {
  const code = status.trim();
  const label = labels.get(code.toUpperCase());
  return label ? financePresentationCopy[language][label] : code.replaceAll('_', ' ') || '-';
}

/** The money that comes next to somebody of that kind. */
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

/** Of when the figures are, for whoever looks at them without a connection. */
export function financialSnapshotLabel(generatedAt: Moment, language: Language): string {
  const { lastUpdated } = financePresentationCopy[language];
  return `${lastUpdated}: ${formatDate(generatedAt, 'dateAndTime', language) || '-'}`;
}
