/*
 * Holds the Arabic and English texts for the driver's notification channel and for the two dialogs
 * around the phone's permission question.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Written text by text, but read by language first, as in
 * `notificationPermissionCopy[language].cancel`. Both dialogs share `cancel`. The tests find
 * buttons and titles by their English words, so a new wording has to be changed there too.
 */
export const notificationPermissionCopy = copyByLanguage({
  channelName: { ar: 'مشاركة موقع السائق', en: 'Driver location sharing' },
  channelDescription: {
    ar: 'يعرض حالة مشاركة الموقع أثناء مهمة التوصيل النشطة.',
    en: 'Shows the active delivery location-sharing status.',
  },
  explanationTitle: { ar: 'تفعيل الإشعارات', en: 'Enable notifications' },
  explanationBody: {
    ar: 'نحتاج إلى إذن الإشعارات لعرض تحديثات مهام التوصيل وحالة مشاركة الموقع أثناء عمل التطبيق في الخلفية.',
    en: 'Notification permission is required to show delivery updates and location-sharing status while the app is running in the background.',
  },
  cancel: { ar: 'ليس الآن', en: 'Not now' },
  continue: { ar: 'متابعة', en: 'Continue' },
  deniedTitle: { ar: 'الإشعارات غير مفعّلة', en: 'Notifications are disabled' },
  deniedBody: {
    ar: 'فعّل إشعارات NOLTO Devid من إعدادات الهاتف لتلقي تحديثات المهام ورؤية حالة مشاركة الموقع أثناء التوصيل.',
    en: 'Enable NOLTO Devid notifications in your phone settings to receive delivery updates and see location-sharing status during a delivery.',
  },
  openSettings: { ar: 'فتح الإعدادات', en: 'Open settings' },
});
