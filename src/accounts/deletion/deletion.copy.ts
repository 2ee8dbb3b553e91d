/*
 * Holds the wording of the deletion screen and its form in Arabic and English. Each entry pairs
 * the two languages, and copyByLanguage turns the table round, so that a screen takes
 * deletionCopy[language] once and then reads plain strings from it. Some entries do more than fill
 * a label: phraseValue is compared with what the user types and is sent along with the request,
 * and others answer for one particular outcome of the deletion.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The mismatch text quotes phraseValue in full, so the two must change together in both languages,
 * or the user is told to type something that the form does not accept. The blocked text serves
 * twice, in the state of the account and as the first line above the blockers of a refusal. As
 * checkPassword also appears for failures that have nothing to do with the password, it first says
 * that the account could not be deleted.
 */
export const deletionCopy = copyByLanguage({
  title: { ar: 'حذف الحساب نهائيًا', en: 'Delete account permanently' },
  subtitle: {
    ar: 'يزيل هذا الإجراء الوصول النشط والبيانات الشخصية المؤهلة بصورة نهائية.',
    en: 'This permanently removes active access and eligible personal data.',
  },
  internalOnly: {
    ar: 'تدير الجهات المخولة حسابات الدعم، ولا يمكن حذفها عبر الخدمة الذاتية العامة.',
    en: 'Support accounts are managed by authorized administrators and cannot be deleted through public self-service.',
  },
  signedOut: { ar: 'سجّل الدخول إلى الحساب الذي تريد حذفه.', en: 'Sign in to the account that you want to delete.' },
  eligible: { ar: 'حسابك مؤهل للحذف الفوري.', en: 'Your account is eligible for immediate deletion.' },
  blocked: { ar: 'الحذف متوقف حاليًا.', en: 'Deletion is currently blocked.' },
  blockers: { ar: 'أكمل هذه العناصر أولًا', en: 'Resolve these items first' },
  deleted: { ar: 'سيتم حذفه', en: 'Deleted' },
  deletedAccess: { ar: 'الوصول النشط إلى الحساب', en: 'Active sign-in access' },
  deletedTokens: { ar: 'رموز الإشعارات وإعادة تعيين كلمة المرور', en: 'Push and password-reset tokens' },
  deletedProfile: {
    ar: 'بيانات الملف والوسائط الاختيارية المؤهلة',
    en: 'Eligible profile data and optional media',
  },
  retained: { ar: 'قد يتم الاحتفاظ به', en: 'May be retained' },
  retainedInvoices: {
    ar: 'الحد الأدنى من الفواتير والسجلات المحاسبية المطلوبة قانونيًا',
    en: 'Minimum invoices and accounting records required by law',
  },
  retainedRecords: {
    ar: 'السجلات المخفّضة اللازمة للنزاعات أو منع الاحتيال أو الأمن',
    en: 'Minimized records needed for disputes, fraud prevention or security',
  },
  password: { ar: 'كلمة المرور الحالية', en: 'Current password' },
  phrase: { ar: 'اكتب عبارة التأكيد', en: 'Type the confirmation phrase' },
  /** What has to be typed, letter for letter. */
  phraseValue: { ar: 'حذف حسابي', en: 'DELETE MY ACCOUNT' },
  mismatch: {
    ar: 'اكتب هذه العبارة تمامًا، دون أي شيء قبلها أو بعدها: حذف حسابي',
    en: 'Type exactly this, with nothing before or after it: DELETE MY ACCOUNT',
  },
  reason: { ar: 'السبب (اختياري)', en: 'Reason (optional)' },
  acknowledge: { ar: 'أفهم أن هذا الإجراء نهائي.', en: 'I understand that this action is permanent.' },
  deleteAction: { ar: 'حذف حسابي نهائيًا', en: 'Delete my account permanently' },
  notChecked: {
    ar: 'تعذر التحقق مما إذا كان يمكن حذف حسابك الآن.',
    en: 'Whether your account can be deleted now could not be checked.',
  },
  checkPassword: {
    ar: 'تعذر حذف الحساب. تحقّق من كلمة المرور.',
    en: 'The account could not be deleted. Check your password.',
  },
  notDeleted: {
    ar: 'لم يُحذف حسابك: لم يصل الرد، وما زال الحساب قائمًا. حاول مرة أخرى.',
    en: 'Your account has not been deleted: no answer came, and the account still exists. Try again.',
  },
  success: {
    ar: 'تم حذف حسابك وتسجيل خروج هذا الجهاز.',
    en: 'Your account has been deleted and this device has been signed out.',
  },
  publicRequest: { ar: 'استخدام طلب الحذف عبر الويب', en: 'Use the web deletion request' },
});
