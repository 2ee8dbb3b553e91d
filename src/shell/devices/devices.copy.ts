/*
 * Holds the Arabic and English texts of the device screens in two tables, one for the blocking
 * notices and one for the setup. Each entry is written with its two languages side by side, but a
 * screen reads the table by language first and then takes plain strings from it:
 * deviceNoticeCopy.en.locked is "Device access locked". Some tests find elements by the English
 * wording, so a changed text can break them.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The update screen shows unverified when its check fails, so the wording has to fit a notice that
 * is still up. signedOutBody speaks of a repeat for a reason: MerchantDeviceRuntime forgets an
 * earlier sign-out when an owner signs in, so an order that still stands signs that user out
 * again.
 */
export const deviceNoticeCopy = copyByLanguage({
  locked: { ar: 'الوصول إلى الجهاز مقفل', en: 'Device access locked' },
  lockedBody: {
    ar: 'قام المسؤول بتأمين جهاز الشركة هذا. تواصل مع مؤسستك لاستعادة الوصول.',
    en: 'This company device has been secured by your administrator. Contact your organization to restore access.',
  },
  signedOut: { ar: 'تم تسجيل خروجك', en: 'You have been signed out' },
  signedOutBody: {
    ar: 'أنهى المسؤول الجلسة على هذا الجهاز. إن تكرر ذلك بعد الدخول فالجهاز موقوف؛ تواصل مع مؤسستك.',
    en: 'Your administrator has ended the session on this device. If it happens again after signing in, the device is blocked: contact your organization.',
  },
  needsCode: {
    ar: 'يحتاج هذا الجهاز إلى رمز تفعيل جديد من المسؤول قبل متابعة العمل عليه.',
    en: 'This device needs a new activation code from your administrator before work on it can go on.',
  },
  update: { ar: 'تحديث NOLTO Devid مطلوب', en: 'NOLTO Devid update required' },
  updateBody: {
    ar: 'تشترط مؤسستك إصدارًا معتمدًا أحدث قبل متابعة العمل على هذا الجهاز.',
    en: 'Your organization requires a newer approved version before this managed device can continue.',
  },
  unverified: {
    ar: 'تعذّر التحقق من متطلبات الجهاز. القيود ما زالت سارية. حاول مرة أخرى.',
    en: 'Device requirements could not be verified. Restrictions remain in place. Please try again.',
  },
  check: { ar: 'التحقق مجددًا', en: 'Check again' },
});

/**
 * The setup screen chooses between several of these pairs. buildNotice replaces the usual failure
 * text when the error is BUILD_REQUIRED. Otherwise activationFailed is shown without an enrollment
 * and exitFailed with one. toStore labels the last button for a signed-in merchant, back for
 * anyone else. noPin repeats the limits of 6 to 12 digits that the screen checks itself, so the
 * two must stay equal in both languages.
 */
export const deviceSetupCopy = copyByLanguage({
  title: { ar: 'تجهيز جهاز التاجر', en: 'Merchant device setup' },
  subtitle: {
    ar: 'اربط هذا الجهاز بمتجر معتمد برمز قصير الصلاحية من مسؤول المستأجر.',
    en: 'Bind this device to an approved store with a short-lived code from the tenant administrator.',
  },
  code: { ar: 'رمز التفعيل', en: 'Activation code' },
  codeHint: {
    ar: 'لا تشارك هذا الرمز خارج إجراءات التجهيز المعتمدة.',
    en: 'Do not share this code outside the approved provisioning workflow.',
  },
  activate: { ar: 'تفعيل هذا الجهاز', en: 'Activate this device' },
  active: { ar: 'هذا الجهاز مسجَّل', en: 'This device is enrolled' },
  company: { ar: 'جهاز مملوك للشركة', en: 'Company-owned device' },
  byod: { ar: 'جهاز شخصي', en: 'Personal device' },
  kiosk: { ar: 'وضع الكشك الكامل', en: 'Full kiosk mode' },
  standard: { ar: 'الوضع العادي', en: 'Standard mode' },
  ownerNotice: {
    ar: 'يتوفر وضع الشركة بملء الشاشة بعد أن يجهّز المسؤول بأمان جهازًا مملوكًا للشركة أُعيد ضبطه.',
    en: 'Full-screen company mode is available after an administrator securely prepares a reset company-owned device.',
  },
  buildNotice: {
    ar: 'تتوفر الإدارة الآمنة للأجهزة في تطبيق NOLTO Devid المثبَّت على جهاز شركة معتمد.',
    en: 'Secure device management is available in the installed NOLTO Devid app on an approved company device.',
  },
  activationFailed: {
    ar: 'تعذّر تفعيل هذا الجهاز. تحقق من رمز التفعيل ثم حاول مرة أخرى. يصلح الرمز لمرة واحدة ولمدة قصيرة؛ إن استُخدم أو انتهى فاطلب رمزًا جديدًا من المسؤول.',
    en: "We couldn't activate this device. Check the activation code and try again. A code works once and for a short time: if it is used up, ask your administrator for a new one.",
  },
  exitFailed: {
    ar: 'تعذّر الخروج من وضع الجهاز. تحقق من رمز المسؤول ثم حاول مرة أخرى.',
    en: "We couldn't exit device mode. Check the administrator code and try again.",
  },
  success: { ar: 'تم تسجيل الجهاز بنجاح.', en: 'The device was enrolled successfully.' },
  back: { ar: 'المتابعة إلى دخول التاجر', en: 'Continue to merchant sign in' },
  toStore: { ar: 'العودة إلى حساب المتجر', en: 'Back to the store’s account' },
  exitTitle: { ar: 'الخروج الإداري من وضع الكشك', en: 'Administrative kiosk exit' },
  exitHint: {
    ar: 'أدخل رمز الخروج الذي ضبطه مسؤول المستأجر.',
    en: 'Enter the exit PIN configured by the tenant administrator.',
  },
  exitPin: { ar: 'رمز الخروج', en: 'Exit PIN' },
  noPin: { ar: 'يتكوّن رمز الخروج من 6 إلى 12 رقمًا.', en: 'The exit PIN has 6 to 12 digits.' },
  exitAction: { ar: 'الخروج من وضع الكشك', en: 'Exit kiosk mode' },
  exitSuccess: {
    ar: 'أُوقف وضع الكشك بتفويض إداري.',
    en: 'Kiosk mode was disabled with administrative authorization.',
  },
});
