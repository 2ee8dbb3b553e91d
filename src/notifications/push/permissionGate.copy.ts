import { copyByLanguage } from '@/ui/language/copyTable';
import { silencedText } from '../deviceAlerts.copy';

export const permissionGateCopy = copyByLanguage({
  title: { ar: 'ابقَ على اطلاع', en: 'Stay informed' },
  body: {
    ar: 'فعّل إشعارات NOLTO Devid لتلقي تحديثات الطلبات والمهام والدعم في الوقت المناسب. يمكنك تغيير هذا الخيار لاحقًا من إعدادات الجهاز.',
    en: 'Enable NOLTO Devid notifications to receive timely order, mission and support updates. You can change this later in device settings.',
  },
  later: { ar: 'لاحقًا', en: 'Not now' },
  enable: { ar: 'تفعيل الإشعارات', en: 'Enable notifications' },
  settings: { ar: 'فتح الإعدادات', en: 'Open settings' },
  retry: { ar: 'إعادة المحاولة', en: 'Try again' },
  deniedTitle: { ar: 'الإشعارات غير مفعّلة', en: 'Notifications are off' },
  deniedBody: {
    ar: 'يمكنك المحاولة مجددًا أو تفعيل إشعارات NOLTO Devid من إعدادات الجهاز.',
    en: 'Try again or enable NOLTO Devid notifications in your device settings.',
  },
  silencedBody: silencedText,
  errorTitle: { ar: 'تعذّر تفعيل الإشعارات', en: 'Notifications could not be enabled' },
  errorBody: {
    ar: 'لم نتمكن من إكمال تفعيل الإشعارات. تحقق من الاتصال ثم حاول مجددًا.',
    en: 'We could not finish enabling notifications. Check your connection and try again.',
  },
});
