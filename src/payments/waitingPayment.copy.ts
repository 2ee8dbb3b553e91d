import type { CopyTable } from '@/ui/language/copyTable';

/** Also read on the home, which does without the other texts of payments. */
export const waitingPaymentTexts = {
  waitingPaymentConfirmation: { ar: 'بانتظار تأكيد الدفع', en: 'Awaiting payment confirmation' },
} satisfies CopyTable<string>;
