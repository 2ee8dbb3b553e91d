import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  map: { ar: 'عرض على الخريطة', en: 'View on Map' },
  navigate: { ar: 'ابدأ الملاحة', en: 'Start Navigation' },
  pickup: { ar: 'محطات الاستلام', en: 'Pickup stops' },
  delivery: { ar: 'التسليم للعميل', en: 'Customer delivery' },
  next: { ar: 'الوجهة التالية', en: 'Next destination' },
  done: { ar: 'تم الاستلام', en: 'Picked up' },
  pending: { ar: 'بانتظار الاستلام', en: 'Pending pickup' },
  confirm: { ar: 'تأكيد الاستلام', en: 'Confirm pickup' },
  missing: {
    ar: 'موقع الوجهة غير متوفر. يرجى التواصل مع الدعم لتحديث عنوان الطلب.',
    en: 'Destination location is unavailable. Contact support to update this order’s address.',
  },
  unavailable: { ar: 'تعذر فتح الخرائط. حاول مرة أخرى.', en: 'Maps could not be opened. Please try again.' },
  gps: {
    ar: 'موقعك غير متوفر حاليًا. يمكنك عرض الوجهة أو بدء الملاحة.',
    en: 'Your current location is unavailable. You can still view the destination or start navigation.',
  },
  recenter: { ar: 'إعادة توسيط الخريطة', en: 'Recenter map' },
  cod: { ar: 'المبلغ المطلوب تحصيله', en: 'Cash to collect' },
  error: {
    ar: 'تعذر تحديث المهمة. حدّث الصفحة وتحقق من الاتصال.',
    en: 'Unable to update the mission. Refresh and check your connection.',
  },
  refresh: { ar: 'تحديث المهمة', en: 'Refresh mission' },
  stale: {
    ar: 'تغيرت المهمة أو لم تعد مسندة إليك. عد إلى قائمة المهام.',
    en: 'This mission changed or is no longer assigned to you. Return to the mission list.',
  },
  cancelled: {
    ar: 'أُلغي هذا الطلب. عد إلى قائمة المهام.',
    en: 'This order was cancelled. Return to the mission list.',
  },
  accept: { ar: 'قبول المهمة', en: 'Accept mission' },
});

export function driverNavigationCopy(language: Language) {
  return copy[language];
}
