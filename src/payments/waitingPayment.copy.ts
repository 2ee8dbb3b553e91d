import type { CopyTable } from '@/ui/language/copyTable';

/** In a file of its own, since the home needs only this text about payments. */
export const waitingPaymentTexts = {
  waitingPaymentConfirmation: { ar: 'بانتظار تأكيد الدفع', en: 'Awaiting payment confirmation' },
} satisfies CopyTable<string>;
