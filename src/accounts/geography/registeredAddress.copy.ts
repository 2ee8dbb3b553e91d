/*
 * Holds the Arabic and English texts of the form for the registered address. Reading has one
 * failure text, while saving has three, since each asks something different of the user.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `zoneAssigned` fits the refusal that isZoneAssigned recognises, where trying again does not help
 * and the company has to act first. `changedElsewhere` asks for a look at the entries before the
 * next save, and `failed` is the general text. `hint` agrees with isSettlement, which accepts a
 * town or a village but not a district.
 */
export const registeredAddressCopy = copyByLanguage({
  title: { ar: 'الموقع المسجل', en: 'Registered location' },
  body: {
    ar: 'عنوان التسجيل متزامن بين الويب والتطبيق. تغطية توصيل الشركة تخضع للصلاحيات.',
    en: 'Your registered address is shared between web and mobile. Company delivery coverage remains subject to authorisation.',
  },
  unread: { ar: 'تعذر تحميل عنوان التسجيل.', en: 'Unable to load the registered address.' },
  chooseCity: { ar: 'اختيار المدينة أو التجمع', en: 'Choose city or locality' },
  street: { ar: 'الشارع والبناء', en: 'Street and building' },
  details: { ar: 'تفاصيل العنوان / علامة مميزة', en: 'Address details / landmark' },
  save: { ar: 'حفظ العنوان', en: 'Save address' },
  hint: { ar: 'اختر مدينة أو تجمعاً سكانياً موثقاً.', en: 'Select a verified city or locality.' },
  saved: { ar: 'حُفظ العنوان وتمت مزامنته.', en: 'Address saved and synchronised.' },
  zoneAssigned: {
    ar: 'اطلب من شركتك مراجعة المدينة التشغيلية المسندة قبل تغيير مدينة العنوان.',
    en: 'Ask your company to review the assigned operational city before moving this address.',
  },
  changedElsewhere: {
    ar: 'تغيّر عنوانك في مكان آخر. راجع ما أدخلته ثم احفظه مجددًا.',
    en: 'Your address was changed elsewhere. Check what you entered, then save it again.',
  },
  failed: {
    ar: 'تعذر الحفظ. تحقق من الموقع وتغطية شركتك.',
    en: 'Unable to save. Check your location and company coverage.',
  },
});
