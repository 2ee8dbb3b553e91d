import { currencyMinorUnitDigits, isPound, type Language } from '@/core/market';
import { localeValue } from '@/ui/locale/locale';
import { formatSypLabel, narrowSymbol } from '@/ui/money/money';
import type { PaymentCopyKey } from '@/ui/payments/paymentCopy';

/**
 * An amount to the last hundredth, which the rest of the app leaves out for pounds: the wallet counts what arrives
 * exactly. Nothing but whole minor units is an amount.
 */
export function formatExactPaymentMoney(value: unknown, currency: string, language: Language): string {
  if (typeof value !== 'string' || !/^-?\d+$/.test(value)) return '—';
  const amount = BigInt(value);
  const sign = amount < 0n ? '-' : '';
  const magnitude = amount < 0n ? -amount : amount;
  const digits = currencyMinorUnitDigits(currency);
  const scale = BigInt(10 ** digits);
  const whole = String(magnitude / scale).replace(/\B(?=(\d{3})+$)/g, ',');
  const rest = magnitude % scale;
  const number = rest === 0n ? whole : `${whole}.${String(rest).padStart(digits, '0')}`;

  if (isPound(currency)) return formatSypLabel(sign + number, language);
  return localeValue(sign + (narrowSymbol('en-US', currency) ?? currency) + number, language);
}

export function shortPaymentReference(reference: string): string {
  return reference.length > 18 ? `${reference.slice(0, 8)}…${reference.slice(-5)}` : reference;
}

/** The customer still has to pay, and must see where to. */
export function needsPaymentInstructions(status: string): boolean {
  return ['CREATED', 'AWAITING_PAYMENT', 'PARTIALLY_PAID'].includes(status);
}

type Milestones = Partial<Record<'createdAt' | 'reportedAt' | 'verifiedAt' | 'reconciledAt', string | null>>;

/** What has happened to a payment so far, the earliest first. */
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
