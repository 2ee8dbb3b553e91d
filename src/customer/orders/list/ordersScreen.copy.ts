import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  title: { ar: 'طلباتي', en: 'Orders' },
  subtitle: {
    ar: 'تابع طلباتك النشطة وراجع سجل مشترياتك.',
    en: 'Track active deliveries and revisit your order history.',
  },
  errorTitle: { ar: 'تعذر تحميل الطلبات', en: 'Unable to load orders' },
  errorBody: {
    ar: 'تعذر تحميل طلباتك الآن. حاول مرة أخرى بعد لحظات.',
    en: 'Your orders could not be loaded right now. Please try again in a moment.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  track: { ar: 'تتبع الطلب', en: 'Track order' },
  details: { ar: 'عرض التفاصيل', en: 'View details' },
  reorder: { ar: 'إعادة طلب', en: 'Reorder' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
});

export function ordersScreenCopy(language: Language) {
  return copy[language];
}
