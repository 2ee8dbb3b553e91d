/*
 * Arabic and English texts about the driver's availability, read as
 * `availabilityCardCopy[language]`. `useAvailability` takes `background` and `backgroundBody` from
 * here for the dialog that follows going online when the phone cannot keep offers coming in the
 * background.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const availabilityCardCopy = copyByLanguage({
  title: { ar: 'حالة العمل', en: 'Availability' },
  online: { ar: 'أنت متصل الآن', en: 'You’re online' },
  ready: { ar: 'جاهز للانطلاق؟', en: 'Ready to deliver?' },
  goOnline: { ar: 'بدء استقبال المهام', en: 'Go online' },
  goOffline: { ar: 'إيقاف استقبال المهام', en: 'Go offline' },
  outside: {
    ar: 'أنت خارج نطاق الخدمة. تتاح المهام تلقائيًا عند عودتك إلى نطاق التغطية.',
    en: 'Outside your service area. Offers resume automatically when you return.',
  },
  background: { ar: 'استقبال الطلبات في الخلفية', en: 'Background delivery offers' },
  backgroundBody: {
    ar: 'للاستمرار باستقبال الطلبات القريبة عند إغلاق التطبيق، اسمح بالموقع طوال الوقت من إعدادات التطبيق.',
    en: 'Allow location all the time in app settings to stay available for nearby orders when the app is closed.',
  },
});
