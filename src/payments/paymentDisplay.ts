import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import type { PaymentCopyKey } from './payment.copy';

export function shortPaymentReference(reference: string): string {
  return reference.length > 18 ? `${reference.slice(0, 8)}…${reference.slice(-5)}` : reference;
}

/** Whether the customer still has to pay, and so has to see the account. */
export function needsPaymentInstructions(status: string): boolean {
  return ['CREATED', 'AWAITING_PAYMENT', 'PARTIALLY_PAID'].includes(status);
}

type Milestones = Partial<Record<'createdAt' | 'reportedAt' | 'verifiedAt' | 'reconciledAt', string | null>>;

/** The milestones of a payment so far, earliest first. */
export function paymentTimeline(record: Milestones): { label: PaymentCopyKey; at: string }[] {
  const milestones: { label: PaymentCopyKey; at: string | null | undefined }[] = [
    { label: 'paymentCreated', at: record.createdAt },
    { label: 'transferReported', at: record.reportedAt },
    { label: 'paymentConfirmed', at: record.verifiedAt },
    { label: 'paymentReviewComplete', at: record.reconciledAt },
  ];
  return milestones
    .flatMap(({ label, at }) => (at && !Number.isNaN(Date.parse(at)) ? [{ label, at }] : []))
    .sort((one, other) => Date.parse(one.at) - Date.parse(other.at));
}

/** Date and time in the phone's time zone. A dash for a time that is missing or unreadable. */
export function paymentDate(value: string, language: Language): string {
  return formatDate(value, 'dateAndTime', language) || '—';
}
