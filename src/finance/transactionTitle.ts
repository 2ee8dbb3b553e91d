/*
 * Names a transaction code in the person's language, from a fixed Arabic table or else from the
 * words of the code itself.
 */
import type { Language } from '@/core/market';

const arabic = new Map([
  ['ORDER_FINANCIAL_FINALIZED', 'اكتمال حساب الطلب'],
  ['SUBSCRIPTION_INVOICE_ISSUED', 'إصدار فاتورة الاشتراك'],
  ['DRIVER_STATEMENT_PUBLISHED', 'نشر كشف السائق'],
  ['MERCHANT_SETTLEMENT_PUBLISHED', 'نشر تسوية المتجر'],
  ['CUSTOMER_PAYMENT_CAPTURED', 'تحصيل دفعة العميل'],
  ['CUSTOMER_REFUND_COMPLETED', 'اكتمال رد المبلغ للعميل'],
  ['PAYOUT_PAID', 'صرف الدفعة'],
]);

/** Title for a transaction type or a journal's business event: "PAYOUT_PAID" becomes "Payout Paid". */
export function transactionTitle(code: string, language: Language): string {
  // Lower case first, since the next step only raises the first letter of each word.
  const words = code.replaceAll('_', ' ').toLowerCase();
  // An Arabic reader gets the English words for a code that the table lacks.
  return (language === 'ar' && arabic.get(code)) || words.replace(/\b\w/g, (letter) => letter.toUpperCase());
}
