import type { Language } from '@/core/market';

/** For whoever sees that the wallet has paid, but not whether it paid for the delivery, too. */
export const paidByWallet: Record<Language, string> = {
  ar: 'مدفوع عبر المحفظة. قد يبقى على العميل دفع رسوم التوصيل نقدًا.',
  en: 'Paid by wallet; delivery may still be due in cash',
};
