/*
 * Holds the Arabic and English wording of the delivery policy editor and turns a failed request
 * into a message. A text is written as an ar/en pair, and copyByLanguage turns such a table
 * around, so that callers choose a language first and then a text, as errorCopy does. The sentence
 * that depends on a version number and a time comes from functions in earlierThanSaved instead.
 * errorCopy decides between the conflict wording and what saveFailure makes of the error, while
 * faultLabels is keyed by fault code, for values that are refused before or during a save.
 */
import { isConflict } from '@/core/apiError';
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { saveFailure } from '../kit/saveFailure';

/**
 * Some entries are fragments: range, customersPay and takesEffect end in a colon and a space so
 * that a value can follow directly, and trimming that space would join the two. The arrow in
 * becomes points left in Arabic and right in English, along the reading direction of each. Several
 * texts promise behaviour, such as a blank date applying now and confirmed orders keeping their
 * prices, so a change to those rules has to be made in both languages here too.
 */
export const editorCopy = copyByLanguage({
  title: { ar: 'سياسات التوصيل', en: 'Delivery policies' },
  subtitle: {
    ar: 'إصدارات محفوظة ومسارات طريق فعلية. الطلبات المؤكدة تحتفظ بأسعارها.',
    en: 'Versioned policies and actual road routes. Confirmed orders keep their prices.',
  },
  scope: { ar: 'النطاق المسند المسموح', en: 'Authorized assigned scope' },
  unreadable: { ar: 'تعذر تحميل السياسة.', en: 'Unable to load policy.' },

  effectiveVersion: { ar: 'الإصدار الفعّال', en: 'Effective version' },
  latestVersion: { ar: 'أحدث إصدار محفوظ', en: 'Latest saved version' },
  effectiveFrom: { ar: 'ساري من', en: 'Effective from' },
  scheduled: {
    ar: 'يوجد إصدار مجدول أو غير فعّال؛ المسودة تعرض أحدث إصدار.',
    en: 'A scheduled or inactive version exists; the draft shows the latest version.',
  },
  adjusted: {
    ar: 'عُدلت المسودة لتطابق ضوابط المنصة الحالية؛ تبقى القيم الأصلية محفوظة في السجل.',
    en: 'The draft was adjusted to current platform governance; original saved values remain in history.',
  },
  locked: {
    ar: 'التعديل مقفول من المنصة أو لم تُهيّأ سياستها بعد.',
    en: 'Changes are locked by the platform, or its policy is not configured.',
  },
  fieldLocked: { ar: '🔒 مقفول من المنصة', en: '🔒 Locked by platform' },

  mode: { ar: 'نمط التسعير', en: 'Pricing mode' },
  active: { ar: 'السياسة فعّالة', en: 'Policy active' },
  range: { ar: 'الحدود المسموحة: ', en: 'Authorized range: ' },
  rounding: { ar: 'التقريب', en: 'Rounding' },
  roadRule: { ar: 'عند تعذر حساب الطريق', en: 'When road routing is unavailable' },
  fallbackAreas: { ar: 'مناطق البديل المعتمدة', en: 'Authorized fallback areas' },
  verifiedArea: { ar: 'منطقة معتمدة', en: 'Verified area' },
  remove: { ar: 'إزالة', en: 'Remove' },
  addArea: { ar: 'إضافة منطقة مسندة', en: 'Add assigned area' },
  merchantDrivers: { ar: 'السماح بسائقي المتجر', en: 'Allow merchant-owned drivers' },
  freeDelivery: { ar: 'السماح بعروض التوصيل المجاني', en: 'Allow free-delivery promotions' },

  zonePrices: { ar: 'أسعار اتجاهات المناطق', en: 'Directional area prices' },
  origin: { ar: 'منطقة الانطلاق', en: 'Origin area' },
  destination: { ar: 'منطقة الوصول', en: 'Destination area' },
  fee: { ar: 'الرسم (ل.س)', en: 'Fee (SYP)' },
  customersPay: { ar: 'يدفع العملاء: ', en: 'Customers pay: ' },
  removeRoute: { ar: 'إزالة المسار', en: 'Remove route' },
  addRoute: { ar: 'إضافة مسار', en: 'Add route' },

  effectiveDate: {
    ar: 'وقت التفعيل الاختياري (ISO 8601 مع المنطقة الزمنية)',
    en: 'Optional effective date (ISO 8601 with timezone)',
  },
  effectiveDateNote: {
    ar: 'اترك التاريخ فارغاً للتفعيل الآن. تبقى الإصدارات السابقة والطلبات المؤكدة محفوظة.',
    en: 'Leave the date blank to apply now. Prior versions and confirmed orders are retained.',
  },
  unreadableDate: { ar: 'اكتب الوقت بهذه الصورة:', en: 'Write it like this:' },
  review: { ar: 'مراجعة التغييرات', en: 'Review changes' },
  cancel: { ar: 'إلغاء التغييرات', en: 'Cancel changes' },
  reset: { ar: 'استعادة الإعدادات المسموحة', en: 'Reset to authorized defaults' },

  reviewTitle: { ar: 'مراجعة قبل الحفظ', en: 'Review before saving' },
  becomes: { ar: '←', en: '→' },
  from: { ar: 'من', en: 'From' },
  to: { ar: 'إلى', en: 'To' },
  noRoutes: {
    ar: 'لا سعر لأي مسار بين المناطق، لذلك لن يستطيع أحد الطلب ضمن هذا النطاق. أضف المسارات أولًا.',
    en: 'No area route has a price, so nobody in this scope could order. Add the routes first.',
  },
  pricedRoutesOnly: {
    ar: 'لا يمكن الطلب إلا على المسارات التي لها سعر هنا.',
    en: 'Customers can order only on routes that have a price here.',
  },
  takesEffect: { ar: 'وقت السريان: ', en: 'Effective date: ' },
  now: { ar: 'الآن', en: 'Now' },
  save: { ar: 'حفظ إصدار جديد', en: 'Save new version' },
  goOn: { ar: 'متابعة التعديل', en: 'Continue editing' },
  unsaved: { ar: 'تغييرات غير محفوظة', en: 'Unsaved changes' },
  unsavedBody: {
    ar: 'لكل نطاق سياسته، وما كتبته هنا لم يُحفظ بعد.',
    en: 'Each scope has a policy of its own, and what you have typed here is not saved yet.',
  },
  saved: { ar: 'حُفظ إصدار جديد لعروض الأسعار المستقبلية.', en: 'A new version was saved for future quotes.' },
});

/**
 * Functions rather than fixed texts, because the version appears twice and the values sit at
 * different places in each language. Typing it as a Record over Language makes the compiler demand
 * a function for every language. The start time is inserted as given, so it has to be formatted
 * for display beforehand: version 7 and "1 May" open the English text with "Version 7 is scheduled
 * for 1 May". The sentence speaks of "the time below", so it belongs above the place where the
 * effective time is shown.
 */
export const earlierThanSaved: Record<Language, (version: number, begins: string) => string> = {
  // A number in a template string comes out in Latin digits, in the Arabic sentence as well.
  ar: (version, begins) =>
    `الإصدار ${version} مجدول ليسري في ${begins}، وقيمه جزء من هذه المسودة. إن حفظتها فستسري من الوقت أدناه، وقد لا يسري الإصدار ${version} بعد ذلك: جدوله من جديد.`,
  en: (version, begins) =>
    `Version ${version} is scheduled for ${begins}, and its values are part of this draft. If you save it, they apply from the time below, and version ${version} may never take effect: schedule it again.`,
};

/**
 * Not exported, since the choice between the two texts depends on the error and errorCopy makes
 * it. The conflict text sends the user to refresh the records first, whereas the other one asks
 * for the entered values to be checked. Swapped, they would have people correct numbers that were
 * not the problem.
 */
const failureCopy = copyByLanguage({
  conflict: {
    ar: 'تعارض إصدار أو سياسة. حدّث السجلات وراجع الصلاحيات قبل إعادة المحاولة.',
    en: 'Version or policy conflict. Refresh records and review permissions before retrying.',
  },
  other: {
    ar: 'تعذر الإتمام. أدخل أعداداً ضمن الحدود المسموحة، وتحقق من المناطق والتاريخ والصلاحيات.',
    en: 'Unable to complete. Enter numbers within authorized ranges; check areas, date and permissions.',
  },
});

/** Why a policy could not be saved or read, also when nothing was sent. */
export function errorCopy(error: unknown, language: Language): string {
  const copy = failureCopy[language];
  // A conflict is recognised first, because saveFailure is handed only the general text and could
  // not give the conflict wording. For other errors the general text goes along with the error
  // instead of being returned directly, which leaves the final wording to saveFailure. As the
  // error is unknown, a caller can pass on whatever it caught without checking its type.
  return isConflict(error) ? copy.conflict : saveFailure(error, copy.other);
}

/** Reasons why a field or the whole policy cannot be saved. */
export const faultLabels = copyByLanguage({
  INVALID_NUMBER: { ar: 'أدخل عددًا صحيحًا.', en: 'Enter a whole number.' },
  INVALID_AMOUNT: { ar: 'أدخل رقمًا مثل 12500.', en: 'Enter a number such as 12500.' },
  NEGATIVE_NUMBER: { ar: 'لا يمكن أن يكون أقل من صفر.', en: 'This cannot be below zero.' },
  ZERO_NUMBER: { ar: 'أدخل رقمًا أكبر من 0.', en: 'Enter a number of more than 0.' },
  OUTSIDE_AUTHORIZED_RANGE: { ar: 'خارج الحدود المسموحة.', en: 'Outside the authorized range.' },
  INVALID_FEE_LIMITS: {
    ar: 'الحد الأقصى للرسم أقل من الحد الأدنى.',
    en: 'The maximum fee is below the minimum fee.',
  },
  FALLBACK_FEE_REQUIRED: { ar: 'أدخل الرسم البديل.', en: 'Enter the fallback fee.' },
  INCOMPLETE_ZONE_PRICE: { ar: 'لكل مسار منطقتان ورسم.', en: 'Each area route needs two areas and a fee.' },
  INVALID_ZONE_PRICE: { ar: 'رسم أحد المسارات مرتفع جدًا.', en: 'The fee of an area route is too high.' },
  DUPLICATE_ZONE_PRICE: { ar: 'المسار نفسه مدرج مرتين.', en: 'The same area route is listed twice.' },
  FALLBACK_ZONE_PRICES_REQUIRED: {
    ar: 'أضف مسارًا واحدًا على الأقل مع رسمه.',
    en: 'Add at least one area route with its fee.',
  },
});
