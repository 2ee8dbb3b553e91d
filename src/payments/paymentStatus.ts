/*
 * Turns a status of a payment or an order into wording for the customer. The table is partial over
 * all strings, so the compiler makes each lookup allow for a missing entry, and
 * customerPaymentStatus fills that gap with a neutral text.
 */
import type { Language } from '@/core/market';

/** Texts for the status of a payment, as its customer reads it. */
export const customerStatuses: Partial<Record<string, Record<Language, string>>> = {
  CREATED: { ar: 'جاهزة للدفع', en: 'Ready to pay' },
  AWAITING_PAYMENT: { ar: 'بانتظار الدفع', en: 'Awaiting payment' },
  AWAITING_PROVIDER_CONFIRMATION: { ar: 'جارٍ التحقق من دفعتك', en: 'Checking your payment' },
  VERIFIED_PAID: { ar: 'تم تأكيد الدفع', en: 'Payment confirmed' },
  PARTIALLY_PAID: { ar: 'مدفوعة جزئياً', en: 'Partially paid' },
  UNPAID: { ar: 'بانتظار الدفع', en: 'Awaiting payment' },
  REFUND_PENDING: { ar: 'الاسترداد قيد المعالجة', en: 'Refund in progress' },
  REFUNDED: { ar: 'تم تأكيد الاسترداد', en: 'Refund confirmed' },
  PARTIALLY_REFUNDED: { ar: 'مستردة جزئياً', en: 'Partially refunded' },
  EXPIRED: { ar: 'انتهت مهلة الدفع', en: 'Payment time expired' },
  CANCELLED: { ar: 'ملغاة', en: 'Cancelled' },
  // Orders have some statuses of their own, and spell this one with one L.
  CANCELED: { ar: 'ملغاة', en: 'Cancelled' },
  REFUNDING: { ar: 'الاسترداد قيد المعالجة', en: 'Refund in progress' },
  CAPTURED: { ar: 'مدفوعة', en: 'Paid' },
  FAILED: { ar: 'لم يكتمل الدفع', en: 'Payment unsuccessful' },
  DISPUTED: { ar: 'قيد المراجعة', en: 'Under review' },
  PAID: { ar: 'مدفوعة', en: 'Paid' },
  COMPLETED: { ar: 'مدفوعة', en: 'Paid' },
  CONFIRMED: { ar: 'مؤكدة', en: 'Confirmed' },
  PENDING: { ar: 'قيد الانتظار', en: 'Pending' },
};

/**
 * Promises neither success nor failure, so a status that the table does not know cannot lead the
 * customer to pay twice or to think that the payment is settled.
 */
const underReview = { ar: 'قيد المراجعة', en: 'Under review' };

export function customerPaymentStatus(status: string, language: Language): string {
  // Keys are in capitals, so `paid` finds PAID, while an unlisted `ON_HOLD` reads "Under review".
  return (customerStatuses[status.toUpperCase()] ?? underReview)[language];
}
