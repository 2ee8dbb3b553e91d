/*
 * Holds the Arabic and English wording for showing what a delivery costs. Fixed labels form one
 * table that goes through `copyByLanguage`, while wording that contains a number is a function per
 * language, because the place of the number belongs to the sentence.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Both introductions, for separate trips and for one trip, say that the fees are those before
 * promotions, so amounts shown under them must not have a discount taken off yet. The two fallback
 * texts differ: the one for a trip also says that no measured distance is shown, which fits a task
 * whose distance is null.
 */
export const deliveryCopy = copyByLanguage({
  separateTrips: {
    ar: 'تتطلب السلة رحلات توصيل مستقلة. تفاصيل الرسوم قبل عروض التوصيل كما حسبها الخادم.',
    en: 'This basket requires separate delivery trips. Trip fees below are calculated by the server before delivery promotions.',
  },
  oneTrip: {
    ar: 'تفاصيل رسوم رحلة التوصيل قبل عروض التوصيل كما حسبها الخادم.',
    en: 'Trip fees below are calculated by the server before delivery promotions.',
  },
  gross: { ar: 'التوصيل قبل العرض', en: 'Delivery before promotion' },
  merchants: { ar: 'المتاجر', en: 'Merchants' },
  pickupOrder: { ar: 'ترتيب الاستلام', en: 'Pickup order' },
  distance: { ar: 'مسافة الطريق', en: 'Road distance' },
  baseFee: { ar: 'الرسم الأساسي', en: 'Base fee' },
  additionalDistance: { ar: 'رسم المسافة الإضافية', en: 'Additional distance fee' },
  additionalStops: { ar: 'توقفات المتاجر الإضافية', en: 'Additional merchant stops' },
  additionalPickups: { ar: 'نقاط الاستلام الإضافية', en: 'Additional pickup handling' },
  city: { ar: 'زيادة المدينة', en: 'City surcharge' },
  zone: { ar: 'تعديل المنطقة', en: 'Area adjustment' },
  rounding: { ar: 'التقريب والحدود المطبقة', en: 'Rounding and fee limits' },
  tripDiscount: { ar: 'عرض التوصيل', en: 'Delivery promotion' },
  tripFallback: {
    ar: 'رسم بديل معتمد لعدم توفر حساب الطريق؛ لا توجد مسافة طريق مقاسة.',
    en: 'Verified fallback fee applies because road routing is unavailable; no measured road distance is shown.',
  },
  policyVersion: { ar: 'إصدار السياسة', en: 'Policy version' },
  fallback: {
    ar: 'طُبق الرسم البديل المعتمد لتعذر حساب الطريق.',
    en: 'The verified fallback fee applies because road routing is unavailable.',
  },
  discount: { ar: 'حسم عرض التوصيل', en: 'Delivery promotion discount' },
  net: { ar: 'صافي رسوم التوصيل', en: 'Final delivery fee' },
  validUntil: { ar: 'صالح حتى', en: 'Valid until' },
});

/**
 * Keyed by `Language`, so a language added to that type fails the type check here until every
 * entry has wording for it.
 */
type Numbered = Record<Language, (position: number) => string>;

/**
 * The number is inserted as given: `trip.en(2)` gives "Delivery trip 2" and `kilometres.en(1.2)`
 * gives "1.2 km". Callers therefore count from one and convert metres themselves. `satisfies`
 * checks the entries but keeps their exact keys, so a misspelled key is a type error.
 */
export const deliveryTexts = {
  trip: { ar: (position) => `رحلة توصيل ${position}`, en: (position) => `Delivery trip ${position}` },
  merchant: { ar: (position) => `متجر ${position}`, en: (position) => `Merchant ${position}` },
  pickup: { ar: (position) => `نقطة ${position}`, en: (position) => `Pickup ${position}` },
  leg: { ar: (position) => `مقطع الطريق ${position}`, en: (position) => `Road leg ${position}` },
  kilometres: { ar: (length) => `${length} كم`, en: (length) => `${length} km` },
} satisfies Record<string, Numbered>;
