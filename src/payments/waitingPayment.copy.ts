import type { CopyTable } from '@/ui/language/copyTable';

/** In a file of their own, since the home needs only these texts about payments. */
export const waitingPaymentTexts = {
  waitingPaymentConfirmation: { ar: 'بانتظار تأكيد الدفع', en: 'Awaiting payment confirmation' },
  paymentDeadline: { ar: 'مهلة الدفع', en: 'Payment deadline' },
} satisfies CopyTable<string>;
