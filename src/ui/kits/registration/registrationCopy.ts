import type { Language } from '@/core/market';
import { copyByLanguage } from '../../language/copyTable';

const copy = copyByLanguage({
  // Buttons and pickers
  create: { ar: 'إنشاء حساب', en: 'Create account' },
  signIn: { ar: 'تسجيل الدخول', en: 'Sign in' },
  back: { ar: 'السابق', en: 'Previous' },
  next: { ar: 'التالي', en: 'Next' },
  submit: { ar: 'إرسال الطلب', en: 'Submit application' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  loading: { ar: 'يرجى الانتظار...', en: 'Please wait...' },
  review: { ar: 'مراجعة الطلب', en: 'Review application' },
  other: { ar: 'أخرى', en: 'Other' },
  manualZone: { ar: 'أدخل المنطقة', en: 'Enter zone' },

  // A form that another user may have begun on this phone
  begunBefore: {
    ar: 'بدأ أحدهم تعبئة هذا النموذج على هذا الهاتف قبل قليل. تابع فقط إن كان النموذج لك.',
    en: 'Somebody began to fill in this form on this phone a short while ago. Go on only if it is yours.',
  },
  goOn: { ar: 'متابعة النموذج', en: 'Go on with it' },
  startOver: { ar: 'البدء من جديد', en: 'Start over' },

  // Titles of the steps
  personal: { ar: 'المعلومات الشخصية', en: 'Personal information' },
  contact: { ar: 'معلومات التواصل', en: 'Contact information' },
  address: { ar: 'العنوان', en: 'Address' },
  business: { ar: 'معلومات النشاط', en: 'Business information' },
  vehicle: { ar: 'معلومات المركبة', en: 'Vehicle information' },
  documents: { ar: 'المستندات', en: 'Documents' },
  coverage: { ar: 'منطقة الخدمة', en: 'Service area' },

  // Headings of the roles
  customerTitle: { ar: 'انضم إلى NOLTO Devid', en: 'Join NOLTO Devid' },
  customerSubtitle: {
    ar: 'أنشئ حساب العميل باستخدام عنوان توصيل صالح للخدمة.',
    en: 'Create your customer account with a serviceable delivery address.',
  },
  driverTitle: { ar: 'انضم كسائق NOLTO Devid', en: 'Become a NOLTO Devid driver' },
  driverSubtitle: {
    ar: 'أكمل نفس طلب السائق المكوّن من 5 خطوات في المنصة.',
    en: 'Complete the same five-step application used by the Driver portal.',
  },
  merchantTitle: { ar: 'أضف متجرك إلى NOLTO Devid', en: 'Bring your store to NOLTO Devid' },
  merchantSubtitle: {
    ar: 'أرسل ملف نشاطك التجاري لمراجعة التينانت.',
    en: 'Submit your commercial profile for Tenant review.',
  },
  tenantTitle: { ar: 'طلب حساب تينانت', en: 'Request a Tenant account' },
  tenantSubtitle: {
    ar: 'أرسل بيانات المؤسسة ومناطق التشغيل المطلوبة لمراجعة المشرف العام.',
    en: 'Submit your organization and requested operating zones for Super Admin review.',
  },

  // After the application was sent
  pendingTitle: { ar: 'طلبك قيد المراجعة', en: 'Your application is under review' },
  pendingBody: {
    ar: 'سنُعلمك عند الانتهاء من مراجعة معلوماتك ومستنداتك.',
    en: 'We’ll notify you once your information and documents have been reviewed.',
  },
  tenantPendingTitle: { ar: 'طلب الحساب قيد المراجعة', en: 'Your account request is under review' },
  tenantPendingBody: {
    ar: 'ستُعلمك NOLTO Devid بعد مراجعة المؤسسة ومناطق التشغيل المطلوبة.',
    en: 'NOLTO Devid will notify you after the organization and coverage request is reviewed.',
  },

  // Personal data
  firstName: { ar: 'الاسم الأول', en: 'First name' },
  lastName: { ar: 'اسم العائلة', en: 'Last name' },
  fullName: { ar: 'الاسم الكامل', en: 'Full name' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  password: { ar: 'كلمة المرور', en: 'Password' },
  confirmPassword: { ar: 'تأكيد كلمة المرور', en: 'Confirm password' },

  // The address
  country: { ar: 'الدولة', en: 'Country' },
  region: { ar: 'المنطقة', en: 'Region' },
  city: { ar: 'المدينة', en: 'City' },
  district: { ar: 'الحي', en: 'District' },
  street: { ar: 'الشارع والعنوان', en: 'Street address' },
  houseNumber: { ar: 'رقم المنزل أو المبنى', en: 'House / building number' },
  details: { ar: 'الشقة أو الطابق أو تفاصيل التوصيل', en: 'Apartment, floor or delivery details' },
  zone: { ar: 'منطقة التشغيل', en: 'Operating zone' },

  // Finding the address by GPS
  useLocation: { ar: 'استخدام موقعي الحالي', en: 'Use current location' },
  locationOptional: {
    ar: 'استخدام GPS اختياري، ويمكن دائمًا إدخال العنوان يدويًا.',
    en: 'GPS is optional. A manual address is always available.',
  },
  locationDenied: {
    ar: 'لم يتم منح إذن الموقع. يمكنك إدخال العنوان يدويًا.',
    en: 'Location permission was not granted. You can enter the address manually.',
  },
  locationDetected: {
    ar: 'تم تحديد الموقع وملء حقول العنوان المتاحة.',
    en: 'Location detected and available address fields were filled in.',
  },
  positionUnavailable: {
    ar: 'تعذر تحديد موقعك. يمكنك إدخال العنوان يدويًا.',
    en: 'Your location could not be found. You can enter the address manually.',
  },
  addressUnavailable: {
    ar: 'تم حفظ الإحداثيات، لكن تعذر تحديد العنوان تلقائيًا. أكمل الحقول المتاحة يدويًا.',
    en: 'Coordinates were saved, but the address could not be determined automatically. Complete the available fields manually.',
  },

  // The driver
  employmentType: { ar: 'نوع السائق', en: 'Driver type' },
  employed: { ar: 'موظف', en: 'Employed' },
  contractor: { ar: 'متعاقد', en: 'Contractor' },
  vehicleType: { ar: 'نوع المركبة', en: 'Vehicle type' },
  licenseNumber: { ar: 'رقم رخصة القيادة', en: 'Driving licence number' },
  plateNumber: { ar: 'رقم اللوحة', en: 'Plate number' },
  licenseDoc: { ar: 'رخصة القيادة', en: 'Driving licence' },
  identityDoc: { ar: 'وثيقة الهوية', en: 'Identity document' },
  plateDoc: { ar: 'وثيقة لوحة المركبة', en: 'Vehicle plate document' },

  // Documents
  upload: { ar: 'رفع المستند', en: 'Upload document' },
  replace: { ar: 'استبدال المستند', en: 'Replace document' },
  uploaded: { ar: 'تم الرفع بأمان', en: 'Uploaded securely' },

  // The business
  legalName: { ar: 'الاسم القانوني للنشاط', en: 'Legal business name' },
  companyPhone: { ar: 'هاتف النشاط', en: 'Business contact phone' },
  storeCategory: { ar: 'فئة المتجر', en: 'Store category' },
  cuisine: { ar: 'المطبخ أو النوع الفرعي', en: 'Cuisine / subtype' },
  companyName: { ar: 'اسم المؤسسة', en: 'Organization name' },
  vat: { ar: 'الرقم الضريبي', en: 'VAT number' },
  website: { ar: 'الموقع الإلكتروني', en: 'Website' },
  noZones: {
    ar: 'لا توجد مناطق محددة لهذه المدينة. تابع إلى الخطوة التالية.',
    en: 'No zones are listed for this city. Go on to the next step.',
  },
  requestedZones: { ar: 'مناطق التشغيل المطلوبة', en: 'Requested operating zones' },

  reviewHint: {
    ar: 'راجع المعلومات قبل الإرسال. سيبقى الطلب مرتبطًا بالدور المحدد.',
    en: 'Review the information before sending. Submission is locked to the selected role.',
  },

  // Results and errors
  duplicate: {
    ar: 'يوجد حساب أو طلب سابق. سجّل الدخول أو استخدم نسيت كلمة المرور.',
    en: 'An account or application already exists. Sign in or use Forgot Password.',
  },
  noService: {
    ar: 'هذا العنوان غير مغطى حاليًا بواسطة تينانت NOLTO Devid صالح.',
    en: 'This address is not currently covered by one NOLTO Devid Tenant.',
  },
  onlyCity: {
    ar: 'اكتب اسم المدينة وحده، مثل دمشق، أو اختر «استخدام موقعي الحالي».',
    en: 'Write only the city’s name, such as Damascus, or choose “Use current location”.',
  },
  invalid: {
    ar: 'راجع الحقول المطلوبة ثم حاول مرة أخرى.',
    en: 'Review the required information and try again.',
  },
  failed: {
    ar: 'تعذر إكمال التسجيل. حاول مرة أخرى.',
    en: 'Registration could not be completed. Please try again.',
  },
  storageFull: {
    ar: 'لا يستطيع هذا الهاتف حفظ تسجيل دخولك. أفرغ بعض مساحة التخزين ثم حاول مرة أخرى.',
    en: 'This phone cannot store your sign-in. Free some of its storage, then try again.',
  },
  tooManyAttempts: {
    ar: 'جرت محاولات كثيرة. انتظر بضع دقائق قبل أن تحاول مجددًا.',
    en: 'There were too many attempts. Wait a few minutes before you try again.',
  },
  accountCreated: {
    ar: 'تم إنشاء حسابك. سجّل الدخول للمتابعة.',
    en: 'Your account was created. Sign in to continue.',
  },
  resultUnknown: {
    ar: 'تعذر التأكد من إنشاء الحساب. جرّب تسجيل الدخول أو استخدم نسيت كلمة المرور قبل إرسال الطلب مجددًا.',
    en: 'We could not confirm whether your account was created. Try signing in or use Forgot Password before submitting again.',
  },
  optionsUnavailable: {
    ar: 'تعذر تحميل خيارات التسجيل. حاول مرة أخرى.',
    en: 'Registration options could not be loaded. Please retry.',
  },

  // Errors at single fields
  emailKnown: {
    ar: 'للتقديم ببريد آخر، اخرج من هذا النموذج وافتحه من جديد.',
    en: 'To apply with another email, leave this form and open it again.',
  },
  tooShort: { ar: 'اكتب حرفين على الأقل.', en: 'Write at least two characters.' },
  phoneTooShort: { ar: 'أدخل رقم الهاتف كاملًا.', en: 'Enter the full phone number.' },
  passwordRequired: { ar: 'أدخل كلمة المرور.', en: 'Enter a password.' },
  confirmationRequired: { ar: 'أكد كلمة المرور.', en: 'Confirm your password.' },
  passwordMismatch: { ar: 'كلمتا المرور غير متطابقتين.', en: 'Passwords do not match.' },
  passwordRule: { ar: 'استخدم 8 أحرف على الأقل.', en: 'Use at least 8 characters.' },
});

export type RegistrationRole = 'customer' | 'driver' | 'merchant' | 'tenant';

type RegistrationCopy = (typeof copy)[Language];

export function registrationCopy(language: Language): RegistrationCopy {
  return copy[language];
}

export function roleRegistrationTitle(role: string, language: Language): { title: string; subtitle: string } {
  const text = copy[language];
  if (role === 'customer') return { title: text.customerTitle, subtitle: text.customerSubtitle };
  if (role === 'driver') return { title: text.driverTitle, subtitle: text.driverSubtitle };
  if (role === 'merchant') return { title: text.merchantTitle, subtitle: text.merchantSubtitle };
  return { title: text.tenantTitle, subtitle: text.tenantSubtitle };
}
