/*
 * Holds the Arabic and English texts shared by the offer screens, and hands out the table of one
 * language.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `until` and `minimum` are beginnings: a date or a sum is appended after a space. The wording of
 * `delivery` also stands as a literal in `customerOfferValue`, so a change here does not reach the
 * badge on a card.
 */
const copy = copyByLanguage({
  title: { ar: 'العروض', en: 'Offers' },
  subtitle: { ar: 'اكتشف العروض والخصومات المتاحة لك', en: 'Discover the best deals available to you' },
  eyebrow: { ar: 'اختيارات تستحق المتابعة', en: 'WORTH KEEPING AN EYE ON' },
  emptyTitle: { ar: 'لا توجد عروض متاحة حاليًا', en: 'No offers available right now' },
  emptyBody: {
    ar: 'ستظهر العروض الجديدة هنا فور توفرها.\nاكتشف متاجرك المفضلة في هذه الأثناء.',
    en: 'New promotions will appear here when available.\nExplore your favourite stores in the meantime.',
  },
  browse: { ar: 'تصفح المتاجر', en: 'Explore stores' },
  retry: { ar: 'إعادة المحاولة', en: 'Try again' },
  refresh: { ar: 'تحديث العروض', en: 'Refresh offers' },
  errorTitle: { ar: 'تعذّر تحميل العروض', en: 'Unable to load offers' },
  errorBody: { ar: 'تحقق من اتصالك وحاول مرة أخرى.', en: 'Check your connection and try again.' },
  all: { ar: 'الكل', en: 'All' },
  delivery: { ar: 'توصيل مجاني', en: 'Free delivery' },
  discounts: { ar: 'خصومات وعروض', en: 'Deals & discounts' },
  shop: { ar: 'عرض المتجر', en: 'View store' },
  until: { ar: 'حتى', en: 'Until' },
  minimum: { ar: 'الحد الأدنى للطلب:', en: 'Minimum order:' },
  available: { ar: 'العروض المتاحة', en: 'Available offers' },
});

/** Texts that all screens with offers share. */
export function customerOffersCopy(language: string) {
  // Takes any string, and whatever is not exactly 'ar' gets English.
  return copy[language === 'ar' ? 'ar' : 'en'];
}
