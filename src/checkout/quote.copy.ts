import type { CopyTable } from '@/ui/language/copyTable';

/** Texts by the part of the price that is missing. */
export const incompletePricingTexts = {
  both: {
    ar: 'لم تُحدّد رسوم التوصيل والضريبة لهذا الطلب بعد. أعد المحاولة أو تواصل مع الدعم لإكمال الطلب.',
    en: 'Delivery fees and tax have not been set for this order yet. Retry or contact support to complete your order.',
  },
  deliveryFee: {
    ar: 'رسوم التوصيل لهذا العنوان غير متاحة حاليًا. أعد المحاولة أو تواصل مع الدعم.',
    en: 'Delivery pricing for this address is currently unavailable. Retry or contact support.',
  },
  tax: {
    ar: 'تعذّر إكمال حساب الضريبة لهذا الطلب. أعد المحاولة أو تواصل مع الدعم.',
    en: 'Tax could not be calculated for this order. Retry or contact support.',
  },
  total: {
    ar: 'تعذّر تأكيد الإجمالي النهائي للطلب. أعد المحاولة أو تواصل مع الدعم.',
    en: 'The final order total could not be confirmed. Retry or contact support.',
  },
} satisfies CopyTable<string>;
