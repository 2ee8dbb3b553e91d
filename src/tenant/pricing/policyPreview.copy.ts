/*
 * Supplies the Arabic and English wording of two price previews: one that the server computes from
 * a typed distance, and one along an actual road route through several merchants.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The notes keep the two previews apart: the simulation uses a distance that nobody measured,
 * while the road preview uses saved pickup points and creates neither a trip nor an order. The
 * distance is labelled in meters, so three kilometers are entered as 3000. For the road preview,
 * roadIncomplete is about input that is still missing, and roadFailed about a quote that could not
 * be obtained.
 */
export const previewCopy = copyByLanguage({
  simulation: { ar: 'محاكاة حسابية على الخادم', en: 'Server price simulation' },
  simulationNote: {
    ar: 'تُحدّث تلقائياً بعد توقف الكتابة. المسافة مدخلة للمحاكاة وليست مسافة طريق مقاسة.',
    en: 'Updates after typing stops. Entered distance is a simulation, not a measured road route.',
  },
  distance: { ar: 'المسافة (متر)', en: 'Distance (meters)' },
  merchants: { ar: 'عدد المتاجر في المهمة', en: 'Merchants in task' },
  pickups: { ar: 'عدد نقاط الاستلام', en: 'Pickup points' },
  origin: { ar: 'منطقة الانطلاق للمعاينة', en: 'Preview origin area' },
  destination: { ar: 'منطقة الوصول للمعاينة', en: 'Preview destination area' },
  simulationFailed: {
    ar: 'المعاينة غير متاحة. تحقق من القيم والتغطية والصلاحيات.',
    en: 'Preview unavailable. Check values, coverage and permissions.',
  },

  road: { ar: 'معاينة طريق فعلية متعددة المتاجر', en: 'Actual multi-merchant road preview' },
  roadNote: {
    ar: 'يستخدم الخادم نقاط الاستلام المحفوظة والتغطية الفعلية. لا تُحجز رحلة أو يُنشأ طلب.',
    en: 'Uses saved merchant pickup points and actual service coverage. No trip is reserved or order created.',
  },
  addMerchant: { ar: 'إضافة متجر للمسار', en: 'Add merchant to route' },
  removeMerchant: { ar: 'إزالة المتجر', en: 'Remove merchant' },
  latitude: { ar: 'خط عرض الوجهة', en: 'Destination latitude' },
  longitude: { ar: 'خط طول الوجهة', en: 'Destination longitude' },
  calculate: { ar: 'حساب الطريق الفعلي', en: 'Calculate actual road route' },
  roadIncomplete: {
    ar: 'اختر المتاجر ومنطقة الوصول وأدخل إحداثيات الوجهة الصحيحة.',
    en: 'Choose merchants, a destination area and valid destination coordinates.',
  },
  roadFailed: {
    ar: 'تعذر تسعير الطريق. راجع التغطية ونقاط المتاجر وخدمة المسارات؛ لم تُنشأ مسافة تقديرية.',
    en: 'Road quote unavailable. Check coverage, merchant locations and routing availability.',
  },
});
