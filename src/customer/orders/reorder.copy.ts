import { copyByLanguage } from '@/ui/language/copyTable';

export const reorderCopy = copyByLanguage({
  unavailableTitle: { ar: 'تعذر إعادة الطلب', en: 'Unable to reorder' },
  unavailableBody: {
    ar: 'بعض المنتجات لم تعد متاحة. راجع المتجر لاختيار بدائل.',
    en: 'Some items are no longer available. Open the store to choose alternatives.',
  },
  closedTitle: { ar: 'المتجر مغلق', en: 'Store closed' },
  closedBody: {
    ar: 'لا يمكن إعادة الطلب حتى يصبح المتجر متاحًا لاستقبال الطلبات.',
    en: 'This order cannot be repeated until the store accepts orders again.',
  },
  replaceTitle: { ar: 'استبدال السلة الحالية؟', en: 'Replace your current cart?' },
  replaceBody: {
    ar: 'تحتوي سلتك على منتجات من متجر آخر. ستؤدي المتابعة إلى استبدالها.',
    en: 'Your cart contains items from another store. Continuing will replace them.',
  },
  notReplaced: {
    ar: 'لم تتم إعادة الطلب، وبقيت سلتك كما هي.',
    en: 'The order was not repeated, and your basket is as it was.',
  },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  confirm: { ar: 'متابعة', en: 'Continue' },
  failedTitle: { ar: 'تعذر تحديث السلة', en: 'Unable to update cart' },
  failedBody: { ar: 'حاول مرة أخرى بعد لحظات.', en: 'Please try again in a moment.' },
});

export const refilledFrom = {
  ar: (store: string) => `طلبك السابق من ${store} في السلة`,
  en: (store: string) => `Your earlier order from ${store} is in the basket`,
};
