import { copyByLanguage } from '@/ui/language/copyTable';

export const deviceAlertsCopy = copyByLanguage({
  title: { ar: 'تنبيهات الجهاز', en: 'Device alerts' },
  'permission-denied': {
    ar: 'إذن الإشعارات غير مفعّل. يمكنك تفعيله لتصلك التنبيهات خارج التطبيق.',
    en: 'Notification permission is off. Enable it to receive alerts outside the app.',
  },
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
