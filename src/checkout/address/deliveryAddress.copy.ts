import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';

export const deliveryAddressCopy = copyByLanguage({
  title: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  step: { ar: 'الخطوة 2 من 3', en: 'Step 2 of 3' },
  book: { ar: 'دفتر العناوين المحفوظة', en: 'Saved address book' },
  verified: { ar: 'تُراجع التغطية عند الدفع', en: 'Coverage rechecked at checkout' },
  unverified: { ar: 'التوصيل غير مؤكد', en: 'Delivery unconfirmed' },
  where: { ar: 'أين نوصّل طلبك؟', en: 'Where should we deliver?' },
  saved: { ar: 'العنوان المحفوظ', en: 'Saved address' },
  useLocation: { ar: 'استخدام موقعي الحالي', en: 'Use my current location' },
  editAddress: { ar: 'تعديل عنوان التوصيل', en: 'Edit delivery address' },
  addAddress: { ar: 'إضافة عنوان توصيل', en: 'Add delivery address' },
  addressDetails: { ar: 'تفاصيل العنوان', en: 'Address details' },
  instructions: { ar: 'تعليمات التوصيل', en: 'Delivery instructions' },
  continue: { ar: 'المتابعة إلى الدفع', en: 'Continue to payment' },
  use: { ar: 'استخدام هذا العنوان', en: 'Use this address' },
  saveContinue: { ar: 'حفظ والمتابعة', en: 'Save and continue' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  yes: { ar: 'نعم', en: 'Yes' },
  addHere: { ar: 'لا، أضف مكاني الحالي كعنوان جديد', en: 'No, add where I am as a new address' },
  street: { ar: 'الشارع', en: 'Street' },
  number: { ar: 'رقم المنزل', en: 'House number' },
  city: { ar: 'المدينة', en: 'City' },
  region: { ar: 'المنطقة (اختياري)', en: 'Region (optional)' },
  country: { ar: 'رمز الدولة', en: 'Country code' },
  twoLetters: { ar: 'حرفان لاتينيان، مثل SY.', en: 'Two letters, such as SY.' },
  district: { ar: 'الحي (اختياري)', en: 'District (optional)' },
  details: { ar: 'الشقة أو تفاصيل إضافية', en: 'Apartment or additional details' },
  notes: { ar: 'مثال: الطابق 3، اطرق الباب', en: 'Example: Floor 3, ring apartment 12' },
  allergy: {
    ar: 'يقرأ المتجر هذا أيضًا. إن كانت لديك حساسية من طعام ما، فاكتبها هنا في كل عنوان.',
    en: 'The store reads this, too. If you have a food allergy, write it here for each address.',
  },

  locationBody: {
    ar: 'سنطلب إذن الموقع لملء حقول العنوان. يمكنك مراجعتها قبل الحفظ.',
    en: 'We will request location access to fill the address fields. You can review them before saving.',
  },
  denied: {
    ar: 'لم يتم السماح بالموقع. أدخل العنوان يدوياً.',
    en: 'Location was not allowed. Enter the address manually.',
  },
  noPosition: {
    ar: 'تعذر تحديد الموقع الآن. تأكد من تشغيل الموقع ثم حاول مجددًا، أو أدخل عنوانك يدويًا.',
    en: 'Unable to get your location. Check location services and try again, or enter your address manually.',
  },
  positionAdded: {
    ar: 'أُضيف موقعك الحالي إلى العنوان. احفظه للمتابعة.',
    en: 'Your current position was added to the address. Save it to go on.',
  },
  incompleteGeo: {
    ar: 'تم ملء المعلومات المتاحة. أكمل الحقول الناقصة.',
    en: 'Available details were filled. Complete any missing fields.',
  },

  placeRequired: {
    ar: 'اختر المحافظة والمدينة أو القرية من الدليل أولاً.',
    en: 'Choose the governorate and locality from the directory first.',
  },
  required: { ar: 'أكمل الشارع والمدينة والدولة.', en: 'Complete street, city, and country.' },
  savedMessage: { ar: 'تم حفظ عنوان التوصيل.', en: 'Delivery address saved.' },
  placedOrders: {
    ar: 'تبقى طلباتك الحالية على عنوانها: افتح الطلب لتعديله، أو اتصل بسائقه، أو تواصل مع الدعم.',
    en: 'Orders that you have already placed keep their address: open one to edit it, call its driver or ask support.',
  },
  failed: { ar: 'تعذر حفظ العنوان.', en: 'Address could not be saved.' },
  changedElsewhere: {
    ar: 'تغيّر هذا العنوان في مكان آخر. راجع ما أدخلته ثم احفظه مجددًا.',
    en: 'This address was changed elsewhere. Check what you entered, then save it again.',
  },
  unread: { ar: 'تعذر تحميل عناوينك المحفوظة.', en: 'Your saved addresses could not be loaded.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
});

export const areYouAt = {
  ar: (door: string) => `هل أنت الآن في ${inOwnDirection(door)}؟`,
  en: (door: string) => `Are you at ${inOwnDirection(door)} now?`,
};

export const undeliveredCopy = copyByLanguage({
  noArea: { ar: 'لا منطقة توصيل في عنوانك', en: 'Your address has no delivery area' },
  chooseArea: {
    ar: 'اختر منطقة التوصيل في العنوان لتُحسب رسومه.',
    en: 'Choose the delivery area in the address, so that the delivery has a price.',
  },
  elsewhere: { ar: 'اختر عنوانًا آخر أو منطقة أخرى.', en: 'Choose another address or another area.' },
  otherAddress: { ar: 'اختر عنوانًا آخر.', en: 'Choose another address.' },
  takePosition: {
    ar: 'إن كنت في هذا العنوان الآن، فاضغط «استخدام موقعي الحالي» فيه، فقد يصبح التوصيل ممكنًا. وإلا فاختر عنوانًا آخر.',
    en: 'If you are at this address now, press “Use my current location” in it, which can make the delivery possible. Otherwise choose another address.',
  },
  notTogether: { ar: 'لا سعر لتوصيل هذا الطلب', en: 'No delivery price for this order' },
  oneStore: {
    ar: 'جرّب متجرًا واحدًا في كل مرة، أو اختر عنوانًا آخر.',
    en: 'Try one store at a time, or choose another address.',
  },
});

export const undeliveredTo = {
  ar: (area: string) => `لا سعر للتوصيل إلى ${area}`,
  en: (area: string) => `No delivery price for ${area}`,
};

export const geographyPickerCopy = copyByLanguage({
  choosePlace: { ar: 'اختر المحافظة والمدينة أو القرية', en: 'Choose governorate and city or village' },
  governorate: { ar: 'المحافظة: ', en: 'Governorate: ' },
  notice: {
    ar: 'الدليل الوطني لا يعني توفر الخدمة. اختر منطقة تشغيل فعلية، ويتحقق الدفع من تغطية المتجر.',
    en: 'Directory presence does not imply delivery. Select an operational area; checkout verifies store coverage.',
  },
  chooseArea: { ar: 'اختر منطقة التوصيل', en: 'Select delivery area' },
  chooseStreet: { ar: 'اختر الشارع (اختياري)', en: 'Select street (optional)' },
  area: { ar: 'منطقة التوصيل', en: 'Delivery area' },
  street: { ar: 'الشارع', en: 'Street' },
  search: { ar: 'بحث المناطق', en: 'Search areas' },
  searchHint: { ar: 'بحث بالعربية أو الإنجليزية', en: 'Search Arabic or English' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  unread: { ar: 'تعذر تحميل المناطق.', en: 'The areas could not be loaded.' },
  empty: {
    ar: 'لا توجد مناطق فعالة مطابقة. يمكن حفظ العنوان، والتوصيل غير مؤكد.',
    en: 'No active areas match. You may save the address; delivery is unconfirmed.',
  },
});
