/*
 * Holds the Arabic and English texts about alerts on the device: labels for the title and buttons,
 * and messages for the states in which alerts do not work as expected. It contains no logic beyond
 * passing the table through copyByLanguage.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Exported separately and reused below as the 'silenced' entry, so a change of wording takes
 * effect in both.
 */
export const silencedText = {
  ar: 'هاتفك يُسكت إشعارات NOLTO Devid، فلا تسمع وصول الطلبات. فعّل صوتها من إعدادات الجهاز.',
  en: 'Your phone silences the notifications of NOLTO Devid, so you do not hear new orders. Turn on their sound in your device settings.',
};

/**
 * The messages from 'configuration-error' to 'backend-registration' each say that notifications
 * can still be read in the app. Keep that when rewording, since these states concern only the
 * alerts.
 */
export const deviceAlertsCopy = copyByLanguage({
  title: { ar: 'تنبيهات الجهاز', en: 'Device alerts' },
  'permission-denied': {
    ar: 'إذن الإشعارات غير مفعّل. يمكنك تفعيله لتصلك التنبيهات خارج التطبيق.',
    en: 'Notification permission is off. Enable it to receive alerts outside the app.',
  },
  silenced: silencedText,
  'configuration-error': {
    ar: 'تنبيهات الجهاز غير جاهزة حاليًا. تبقى إشعاراتك متاحة هنا.',
    en: 'Device alerts are currently unavailable. Your notifications remain available here.',
  },
  retrying: {
    ar: 'جارٍ إعادة الاتصال بخدمة التنبيهات. يمكنك متابعة إشعاراتك هنا.',
    en: 'Reconnecting to device alerts. You can still read your notifications here.',
  },
  'native-token': {
    ar: 'لم يكتمل تسجيل هذا الجهاز لدى خدمة التنبيهات. يمكنك إعادة المحاولة مع بقاء سجل الإشعارات متاحًا.',
    en: 'This device could not finish registering with the push service. You can retry while continuing to use notification history.',
  },
  'backend-registration': {
    ar: 'تعذر ربط تنبيهات هذا الجهاز بحسابك. أعد المحاولة؛ سجل الإشعارات يبقى متاحًا.',
    en: 'This device’s alerts could not be linked to your account. Retry; notification history remains available.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  isRetrying: { ar: 'جارٍ إعادة المحاولة', en: 'Retrying' },
  settings: { ar: 'فتح إعدادات الإشعارات', en: 'Open notification settings' },
});
