/*
 * Holds the Arabic and English wording for sharing the driver's position during a delivery: the
 * disclosure before it starts, the state it is in, and the buttons and hints for when it fails.
 * SharingControls reads both tables by language first and phrase second, although they are written
 * phrase first. The tables hold no logic; sharingStatus chooses the line that matches a state.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Several phrases answer one situation in different places. For the state background-denied,
 * sharingStatus shows backgroundDenied, which names the problem, while the dialog after a failed
 * start shows allowAllTheTime, which says what to do. servicesDisabled goes before any state: with
 * location services off and the state denied, the status line speaks of the services. idle is the
 * fallback for a state without a line of its own. permissionBody is what the driver agrees to
 * before sharing.start runs, so a change in when sharing runs or stops has to be matched here, in
 * both languages.
 */
export const locationCopy = copyByLanguage({
  title: { ar: 'مشاركة موقع التسليم', en: 'Delivery location sharing' },
  active: {
    ar: 'الموقع قيد المشاركة في المقدمة والخلفية',
    en: 'Location is sharing in foreground and background',
  },
  requesting: { ar: 'جار طلب إذن الموقع', en: 'Requesting location permission' },
  requestingBackground: { ar: 'جار طلب إذن الموقع في الخلفية', en: 'Requesting background location permission' },
  denied: { ar: 'تم رفض إذن الموقع', en: 'Location permission was denied' },
  backgroundDenied: { ar: 'لم يتم السماح بالموقع في الخلفية', en: 'Background location permission is required' },
  allowAllTheTime: {
    ar: 'ليتابع العميل موقعك، اسمح بالموقع طوال الوقت من إعدادات التطبيق.',
    en: 'To let the customer follow you, allow location all the time in the app settings.',
  },
  error: { ar: 'تعذر إرسال الموقع', en: 'Location could not be sent' },
  retrying: {
    ar: 'انقطع الاتصال مؤقتا، وستتم المحاولة مجددا',
    en: 'Connection lost temporarily. Retrying safely',
  },
  idle: { ar: 'مشاركة الموقع غير مفعلة', en: 'Location sharing is off' },
  start: { ar: 'بدء مشاركة الموقع', en: 'Start location sharing' },
  stop: { ar: 'إيقاف المشاركة', en: 'Stop sharing' },
  foreground: {
    ar: 'تتم مشاركة موقعك فقط أثناء هذه المهمة النشطة، وتستمر عند الانتقال إلى الخلفية أو قفل الشاشة، ثم تتوقف عند انتهاء المهمة.',
    en: 'Your location is shared only for this active mission, including while the app is in the background or the screen is locked. Sharing stops when the mission ends.',
  },
  unavailable: {
    ar: 'تبدأ المشاركة بعد قبول المهمة وخلال مراحل التوصيل النشطة فقط.',
    en: 'Sharing starts only after acceptance and during active delivery stages.',
  },
  lastUpdate: { ar: 'آخر إرسال', en: 'Last sent' },
  servicesDisabled: { ar: 'خدمات الموقع متوقفة على الجهاز', en: 'Location services are disabled on this device' },
  openSettings: { ar: 'فتح الإعدادات', en: 'Open settings' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  permissionTitle: { ar: 'السماح بمشاركة الموقع', en: 'Allow delivery location sharing' },
  permissionBody: {
    ar: 'يجمع NOLTO Devid موقعك الدقيق لمتابعة مهمة التوصيل النشطة، حتى عندما يكون التطبيق مغلقًا أو غير مستخدم والشاشة مقفلة. يعرض Android إشعار خدمة الموقع. يمكنك إيقاف المشاركة؛ وتتوقف عند انتهاء المهمة أو إلغائها أو نقلها لسائق آخر. يبقى تتبع Online مستقلًا حتى إيقافه. قد يوقف فرض الإيقاف أو قيود Android التتبع. لا يُستخدم موقعك للإعلانات.',
    en: 'NOLTO Devid collects precise location to track your active delivery, even when the app is closed or not in use and the screen is locked. Android displays a location service notification. You can stop sharing; it also stops when the mission ends, is cancelled, or is reassigned. Independent Online tracking continues until you turn it off. Force Stop or Android restrictions can interrupt tracking. Location is not used for advertising.',
  },
  continue: { ar: 'متابعة', en: 'Continue' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  foregroundPermission: { ar: 'إذن الموقع أثناء الاستخدام', en: 'While-in-use location' },
  backgroundPermission: { ar: 'إذن الموقع في الخلفية', en: 'Background location' },
  granted: { ar: 'مسموح', en: 'Allowed' },
  required: { ar: 'مطلوب', en: 'Required' },
});

/**
 * Kept apart from locationCopy because both have a phrase called denied: this one is about
 * notifications and is shown for the state notification-denied, the other is about the location
 * permission.
 */
export const notificationPermissionCopy = copyByLanguage({
  denied: { ar: 'إذن الإشعارات غير مفعّل', en: 'Notification permission is disabled' },
  permission: { ar: 'إذن الإشعارات', en: 'Notification permission' },
});
