/*
 * Holds the configurator's wording in Arabic and English. Fixed texts lie in one table that is
 * read by language, while texts that contain a number or names are functions, kept in records with
 * the same language keys.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection, localeList } from '@/ui/locale/locale';

export const configuratorCopy = copyByLanguage({
  title: { ar: 'تخصيص المنتج', en: 'Configure product' },
  quantity: { ar: 'الكمية', en: 'Quantity' },
  variant: { ar: 'النوع', en: 'Variant' },
  options: { ar: 'الخيارات', en: 'Options' },
  addOns: { ar: 'الإضافات', en: 'Add-ons' },
  required: { ar: 'مطلوب', en: 'Required' },
  optional: { ar: 'اختياري', en: 'Optional' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  confirm: { ar: 'إضافة المنتج', en: 'Add product' },
  noDescription: { ar: 'لم يضف المتجر وصفًا لهذا المنتج بعد.', en: 'The store has not added a description yet.' },
  unavailable: { ar: 'هذا المنتج غير متاح للطلب حاليًا', en: 'This product is currently unavailable' },
  ranOut: {
    ar: 'نفد شيء مما اخترته. راجع الخيارات قبل أن تتابع.',
    en: 'Something you chose has run out. Check the choices before you go on.',
  },
  decrease: { ar: 'تقليل الكمية', en: 'Decrease quantity' },
  increase: { ar: 'زيادة الكمية', en: 'Increase quantity' },
  total: { ar: 'المجموع التقديري', en: 'Estimated total' },
  totalNote: { ar: 'يُؤكَّد السعر في السلة، قبل رسوم التوصيل', en: 'Confirmed in cart, before delivery fees' },
});

/** For a group of which several extras can be taken, but not all. */
export const atMost = {
  ar: (count: number) => `${count} على الأكثر`,
  // A count of 2 gives "up to 2".
  en: (count: number) => `up to ${count}`,
};

/**
 * Each name passes through inOwnDirection by itself before the list is joined, because a name need
 * not be in the language of the sentence around it.
 */
const listed = (names: string[], language: Language) => localeList(names.map(inOwnDirection), language);

/**
 * Says what `ranOut` says when the names are known, such as those from namesRunOut. The sentence
 * has no form for an empty list.
 */
export const ranOutOf = {
  ar: (names: string[]) => `نفد مما اخترته: ${listed(names, 'ar')}. راجع الخيارات قبل أن تتابع.`,
  en: (names: string[]) => `No longer available: ${listed(names, 'en')}. Check the choices before you go on.`,
};
