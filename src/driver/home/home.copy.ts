/*
 * Arabic and English texts for earnings and background offers. `background` and `backgroundBody`
 * have the same wording as in `availabilityCardCopy`, but are separate entries that change
 * separately.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const homeCopy = copyByLanguage({
  pending: { ar: 'قيد الانتظار', en: 'Pending' },
  paid: { ar: 'مدفوع', en: 'Paid' },
  deliveryRecords: { ar: 'سجلات أرباح التوصيل', en: 'Delivery earning records' },
  background: { ar: 'استقبال الطلبات في الخلفية', en: 'Background delivery offers' },
  backgroundBody: {
    ar: 'للاستمرار باستقبال الطلبات القريبة عند إغلاق التطبيق، اسمح بالموقع طوال الوقت من إعدادات التطبيق.',
    en: 'Allow location all the time in app settings to stay available for nearby orders when the app is closed.',
  },
});
