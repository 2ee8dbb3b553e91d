/*
 * Holds the Arabic and English texts of the merchant profile, grouped into one table for each part
 * of the screen. An entry is written as a pair of translations, but read the other way round: a
 * component first picks the language, as in `storeCopy[language]`, and then the key. Some keys are
 * more than names, because components look them up with a section id or a reason found at run
 * time. The texts also make promises about what has been saved and when a change takes effect, so
 * they have to change together with that behaviour.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `account`, `store` and `management` must stay equal to the section ids in
 * `MerchantProfileScreen`, which labels its tabs with `copy[id]`. For the id "management", for
 * example, the tab reads "Manage" in English.
 */
export const profileCopy = copyByLanguage({
  title: { ar: 'الحساب والإعدادات', en: 'Account & settings' },
  subtitle: { ar: 'حدّث معلومات حسابك ومتجرك.', en: 'Update your account and store information.' },
  merchantRole: { ar: 'تاجر', en: 'Merchant' },
  accountCard: { ar: 'حساب التاجر', en: 'Merchant account' },
  storeCard: { ar: 'بيانات المتجر', en: 'Store details' },
  account: { ar: 'الحساب', en: 'Account' },
  store: { ar: 'المتجر', en: 'Store' },
  management: { ar: 'الإدارة', en: 'Manage' },
});

/**
 * The 8 in `passwordTooShort` is plain text, so it has to be kept equal to the length that the
 * form accepts. `checkPassword` and `emailTaken` both state that nothing was saved, so they suit
 * only a save that was refused. They would be wrong after a lost answer, when the server may
 * already have stored the change; `useSaveAccount` reads the account again for that case.
 */
export const accountCopy = copyByLanguage({
  profileSection: { ar: 'هوية الحساب', en: 'Account identity' },
  profileSectionHint: {
    ar: 'بيانات صاحب الحساب والصلاحيات الأساسية المرتبطة بالوصول اليومي.',
    en: 'Core owner details and the access information used every day.',
  },
  name: { ar: 'اسم المسؤول', en: 'Responsible name' },
  email: { ar: 'البريد المهني', en: 'Work email' },
  phone: { ar: 'رقم الهاتف', en: 'Phone number' },
  currentPassword: {
    ar: 'كلمة المرور الحالية (عند تغيير البريد أو كلمة المرور)',
    en: 'Current password (for email or password changes)',
  },
  newPassword: { ar: 'كلمة مرور جديدة', en: 'New password' },
  confirmPassword: { ar: 'تأكيد كلمة المرور', en: 'Confirm password' },
  passwordTooShort: {
    ar: 'يجب أن تحتوي كلمة المرور على 8 أحرف على الأقل.',
    en: 'Password must contain at least 8 characters.',
  },
  confirmationRequired: { ar: 'أكد كلمة المرور الجديدة.', en: 'Confirm the new password.' },
  passwordMismatch: { ar: 'كلمتا المرور غير متطابقتين.', en: 'Passwords do not match.' },
  checkPassword: {
    ar: 'لم يُحفظ شيء. راجع كلمة المرور الحالية وما أدخلته ثم حاول مرة أخرى.',
    en: 'Nothing was saved. Check your current password and what you entered, then try again.',
  },
  emailTaken: {
    ar: 'لم يُحفظ شيء. هذا البريد مستخدم في حساب آخر، فاكتب بريدًا غيره.',
    en: 'Nothing was saved. Another account has this email, so enter a different one.',
  },
  saveProfile: { ar: 'حفظ بيانات الحساب', en: 'Save account details' },
  profileSaved: { ar: 'تم تحديث بيانات حساب التاجر.', en: 'Merchant account details updated.' },
  language: { ar: 'اللغة', en: 'Language' },
  languageHint: {
    ar: 'اختر اللغة المستخدمة في حساب التاجر.',
    en: 'Choose the language used in your merchant account.',
  },
});

/**
 * `suspended` and `nothingOnSale` are the reasons of a `SaleObstacle` and are looked up by that
 * value. Both texts say "here" because the notice is itself the link, to support or to the
 * catalogue, and the first must also read well after an operator's name and a colon. `storeName`,
 * `storeAddress`, `cash`, `logo` and `cover` serve as object keys in `textsIn`, so they must
 * differ from each other within a language: if two were the same, the later value would replace
 * the earlier one and a row of the comparison would be lost.
 */
export const storeCopy = copyByLanguage({
  availabilityTitle: { ar: 'جاهزية المتجر', en: 'Store availability' },
  openHint: {
    ar: 'متجرك ظاهر للعملاء ويمكنه استقبال طلبات جديدة.',
    en: 'Your store is visible and can receive new orders.',
  },
  closedHint: {
    ar: 'سيظهر المتجر مغلقًا ولن تظهر منتجاته أو تُقبل طلبات جديدة.',
    en: 'Customers see the store as closed; products and new orders are paused.',
  },
  ordersBeforeClosing: {
    ar: 'إذا وصلتك طلبات قبل الإغلاق فهي ما زالت تنتظر ردك.',
    en: 'If orders came in before closing, they still need your answer.',
  },
  suspended: {
    ar: 'متجرك موقوف ولا يمكن للعملاء الطلب منه. اسأل عن السبب.',
    en: 'Your store is suspended, so customers cannot order. Ask why here.',
  },
  nothingOnSale: {
    ar: 'لا يجد العملاء في متجرك ما يطلبونه بعد. أضف منتجًا من هنا.',
    en: 'Customers have nothing to order from you yet. Add a product here.',
  },
  saving: { ar: 'جارٍ تحديث الحالة...', en: 'Updating status...' },

  storeSection: { ar: 'واجهة المتجر والتشغيل', en: 'Storefront & operations' },
  storeSectionHint: {
    ar: 'حدّث التفاصيل التي يراها العملاء عن متجرك.',
    en: 'Update the details customers see about your store.',
  },
  storeCard: { ar: 'بيانات المتجر', en: 'Store details' },
  unread: { ar: 'تعذر تحميل إعدادات المتجر.', en: 'Unable to load store settings.' },

  openState: { ar: 'حالة المتجر', en: 'Store status' },
  openStateOpen: { ar: 'مفتوح', en: 'Open' },
  openStateClosed: { ar: 'مغلق مؤقتًا', en: 'Closed' },
  serviceArea: { ar: 'نطاق التغطية', en: 'Coverage area' },
  prepWindow: { ar: 'نافذة التحضير', en: 'Prep window' },
  businessIdentity: { ar: 'هوية المتجر', en: 'Store identity' },

  storeSynopsis: { ar: 'لقطة المتجر', en: 'Store snapshot' },
  uploadLogo: { ar: 'تحديث الشعار', en: 'Update logo' },
  uploadCover: { ar: 'تحديث الغلاف', en: 'Update cover' },
  uploadDone: {
    ar: 'تم تجهيز الصورة بنجاح. يراها العملاء بعد حفظ إعدادات المتجر.',
    en: 'Image prepared successfully. Customers see it once you save the store settings.',
  },
  cashUnsaved: { ar: 'يسري هذا بعد حفظ إعدادات المتجر.', en: 'This holds once you save the store settings.' },
  uploadFailed: { ar: 'تعذر رفع الصورة.', en: 'Unable to upload image.' },

  storeName: { ar: 'اسم المتجر', en: 'Store name' },
  storeAddress: { ar: 'عنوان المتجر', en: 'Store address' },
  cash: { ar: 'الدفع نقدًا عند الاستلام', en: 'Cash on delivery' },
  accepted: { ar: 'مقبول', en: 'Accepted' },
  refused: { ar: 'غير مقبول', en: 'Not accepted' },
  logo: { ar: 'الشعار', en: 'Logo' },
  cover: { ar: 'الغلاف', en: 'Cover' },
  yourPicture: { ar: 'صورتك', en: 'your picture' },
  otherPicture: { ar: 'صورة أخرى', en: 'another picture' },
  manageCatalogue: { ar: 'إدارة التصنيفات ووقت التحضير', en: 'Manage categories & preparation time' },
  saveStore: { ar: 'حفظ إعدادات المتجر', en: 'Save store settings' },
  nowOpen: { ar: 'المتجر مفتوح الآن.', en: 'The store is open now.' },
  nowClosed: { ar: 'المتجر مغلق الآن.', en: 'The store is closed now.' },
  storeSaved: { ar: 'تم حفظ إعدادات المتجر.', en: 'Store settings saved.' },
  storeSaveError: { ar: 'تعذر حفظ إعدادات المتجر.', en: 'Unable to save store settings.' },
});

/**
 * The texts for signing out cover two separate effects: `logoutHint` says that saved data stays as
 * it is, and `signOutWarning` that this device stops announcing new orders. The warning is worded
 * with an "if" because it is a fixed text and cannot know whether a colleague is watching the
 * orders. Signing out does not close the store by these words, so the user is told to check that.
 */
export const menuCopy = copyByLanguage({
  menuTitle: { ar: 'اختصارات الإدارة', en: 'Management shortcuts' },
  menuHint: { ar: 'كل أدوات متجرك، في مكان واحد.', en: 'Quick access to the merchant screens used most often.' },
  logout: { ar: 'تسجيل الخروج', en: 'Log out' },
  logoutHint: {
    ar: 'ينهي الجلسة الحالية فقط من دون تعديل البيانات المحفوظة.',
    en: 'Ends only the active session without changing saved data.',
  },
  signOutWarning: {
    ar: 'لن ينبهك هذا الجهاز بعد الآن إلى طلبات المتجر الجديدة. إذا لم يكن أحد غيرك يتابعها فتأكد من أن المتجر مغلق.',
    en: 'This device will no longer tell you of the store’s new orders. If nobody else looks after them, make sure that the store is closed.',
  },
});
