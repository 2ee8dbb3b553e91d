/*
 * Holds the Arabic and English texts for applicants, shared by the status screen, its documents
 * section and the preview of a file. Tables are written by key and then language, and
 * copyByLanguage lets them be read the other way round: a component takes applicantCopy[language]
 * once and then reads plain texts. Labels of document types are kept apart and reached through
 * applicantDocumentLabel, which has an answer for unknown types too.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

/**
 * Some texts depend on each other. uploadedToDraft quotes the button label continueDraft in both
 * languages, so renaming the button means changing both. fileHint and fileRefused name the same
 * four formats and the same 5 MB, and neither enforces them. approvedHint appears in the card and
 * as a toast, and the test of the pending screen looks for its exact English words. notOpened also
 * has to suit a failed download, as DocumentFile shows it for both of its buttons.
 */
export const applicantCopy = copyByLanguage({
  title: { ar: 'حالة الطلب', en: 'Application status' },
  draft: { ar: 'مسودة: لم تُرسل بعد', en: 'Draft: not yet submitted' },
  pending: { ar: 'طلبك قيد المراجعة', en: 'Your application is under review' },
  approved: { ar: 'تمت الموافقة على الطلب', en: 'Application approved' },
  rejected: { ar: 'رُفض الطلب', en: 'Application rejected' },
  unchanged: { ar: 'لم تتغيّر حالة طلبك بعد.', en: 'Your application status has not changed yet.' },
  refresh: { ar: 'تحديث الحالة', en: 'Refresh status' },
  documents: { ar: 'مستندات الطلب', en: 'Application documents' },
  draftHint: {
    ar: 'أرفق نسخًا واضحة من المستندات المطلوبة، ثم أرسل طلبك للمراجعة.',
    en: 'Upload clear copies of the required documents, then submit your application for review.',
  },
  fileHint: {
    ar: 'PDF أو JPEG أو PNG أو WebP، بحد أقصى 5 ميغابايت.',
    en: 'PDF, JPEG, PNG or WebP, up to 5 MB.',
  },
  documentMissing: {
    ar: 'ما زال مستند مطلوب ناقصًا. أرفقه ثم أرسل طلبك.',
    en: 'A required document is still missing. Upload it, then submit your application.',
  },
  fileRefused: {
    ar: 'لم يُرفع الملف. اختر ملف PDF أو JPEG أو PNG أو WebP، بحد أقصى 5 ميغابايت.',
    en: 'The file was not uploaded. Choose a PDF, JPEG, PNG or WebP file, up to 5 MB.',
  },
  passwordHint: { ar: 'استخدم كلمة مرور من 12 إلى 128 حرفاً.', en: 'Use 12 to 128 characters.' },
  missing: { ar: 'لم يُرفع بعد', en: 'Not uploaded' },
  pendingReview: { ar: 'بانتظار المراجعة', en: 'Review pending' },
  uploadedToDraft: {
    ar: 'رُفع الملف. لإرسال طلبك، اختر «متابعة التسجيل».',
    en: "Uploaded. To send your application, choose 'Continue registration'.",
  },
  accepted: { ar: 'مقبول', en: 'Accepted' },
  replacement: { ar: 'مطلوب استبداله', en: 'Replacement requested' },
  history: { ar: 'ملف مستبدل أو ملغى', en: 'Replaced or revoked file' },
  correction: { ar: 'التصحيح المطلوب', en: 'Requested correction' },
  upload: { ar: 'رفع / استبدال', en: 'Upload / replace' },
  open: { ar: 'فتح / مشاركة آمنة', en: 'Open / share securely' },
  notOpened: {
    ar: 'تعذر فتح المستند. تحقق من الاتصال ثم حاول مجددًا.',
    en: 'The document could not be opened. Check your connection, then try again.',
  },
  noDocuments: { ar: 'لم تُرفق أي مستندات.', en: 'No documents submitted.' },
  failed: {
    ar: 'تعذر إتمام الإجراء. حدّث الطلب ثم حاول مجدداً.',
    en: 'Unable to complete this action. Refresh and try again.',
  },
  continueDraft: { ar: 'متابعة التسجيل', en: 'Continue registration' },
  continueHint: {
    ar: 'سجّل الخروج وافتح التسجيل من جديد بالبريد الإلكتروني وكلمة المرور نفسيهما لمتابعة المسودة.',
    en: 'Sign out and reopen registration with the same email and password to continue your draft.',
  },
  approvedHint: {
    ar: 'سجّل الخروج، ثم سجّل الدخول من جديد لتبدأ العمل.',
    en: 'Sign out, then sign in again to start working.',
  },
  reapply: { ar: 'تقديم طلب جديد', en: 'Apply again' },
  reapplyHint: {
    ar: 'ابدأ طلبًا جديدًا وصحّح بياناتك وأرفق مستنداتك من جديد. يبقى الطلب المرفوض وقرار المراجعة محفوظين.',
    en: 'Start a new application, correct your information and attach your documents again. The rejected application and review decision will be preserved.',
  },
  signIn: { ar: 'تسجيل الدخول', en: 'Sign in' },
  signOut: { ar: 'تسجيل الخروج', en: 'Sign out' },
});

/**
 * The keys are the type values that documents and requests carry, so they cannot be renamed
 * freely. As the lookup accepts any string, a misspelt key would raise no type error there, and
 * the general word would appear instead.
 */
const applicationDocumentTypeLabels = copyByLanguage({
  COMPANY_REGISTRATION: { ar: 'تسجيل الشركة', en: 'Company registration' },
  REPRESENTATIVE_ID: { ar: 'هوية الممثل', en: 'Representative identity' },
  VAT_CERTIFICATE: { ar: 'شهادة ضريبة القيمة المضافة', en: 'VAT certificate' },
  BUSINESS_REGISTRATION: { ar: 'تسجيل النشاط التجاري', en: 'Business registration' },
  OWNER_ID: { ar: 'هوية المسؤول', en: 'Owner identity' },
  LICENSE: { ar: 'رخصة القيادة', en: 'Driving license' },
  ID: { ar: 'وثيقة الهوية', en: 'Identity document' },
  PLATE: { ar: 'لوحة المركبة', en: 'Vehicle plate' },
});

/**
 * The Record type demands a word for each Language, so the fallback cannot be missing for one of
 * them.
 */
const anyDocument: Record<Language, string> = { ar: 'مستند', en: 'Document' };

/** A reviewer may ask for a kind of document that only the server knows. */
export function applicantDocumentLabel(type: string, language: Language): string {
  // For English, PLATE gives "Vehicle plate", while a type without an entry gives "Document". Two
  // unknown types therefore get the same title, so the label must not serve to tell types apart.
  return knownText(applicationDocumentTypeLabels[language], type) ?? anyDocument[language];
}
