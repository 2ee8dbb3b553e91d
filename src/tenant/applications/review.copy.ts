/*
 * Holds the Arabic and English texts of the application review and the small functions that turn
 * codes into labels. The tables are written per text and read per language, as in
 * `requestCopy[language].approve`. Several keys are also codes of the data, so they are looked up
 * with a stage, a rate type or an employment type directly. Renaming such a key breaks the lookup,
 * not just a name.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';
import type { BadgeProps } from '@/ui/widgets/Badge';
import { type ApplicationStage, stageOf, type TenantApplication } from './applications';

/**
 * Typed by `ApplicationStage`, so a stage added there does not compile until it has a label here.
 */
export const applicationStageLabel = copyByLanguage<ApplicationStage>({
  NEW: { ar: 'جديد', en: 'New' },
  UNDER_REVIEW: { ar: 'قيد المراجعة', en: 'Under review' },
  APPROVED: { ar: 'مقبول', en: 'Approved' },
  REJECTED: { ar: 'مرفوض', en: 'Rejected' },
});

/**
 * Keyed by the decision and not by the stage: NEW and UNDER_REVIEW have no tone of their own.
 */
const tones = { PENDING: 'warning', APPROVED: 'success', REJECTED: 'error' } as const;

/**
 * The label tells the stage and the colour tells the decision. An application with status PENDING
 * and stage UNDER_REVIEW reads 'Under review' in the warning tone. Without a stage `stageOf` makes
 * PENDING into NEW, so it reads 'New' in the same tone.
 */
export function stageBadge(application: Pick<TenantApplication, 'status' | 'reviewStage'>, language: Language) {
  const badge: BadgeProps = {
    label: applicationStageLabel[language][stageOf(application)],
    variant: tones[application.status],
  };
  return badge;
}

/**
 * Shared by the driver and the store screen, so a change to `phone`, `files`, `approve` or
 * `documentsFirst` shows on both.
 */
export const requestCopy = copyByLanguage({
  noneAtStage: { ar: 'لا طلبات في هذه المرحلة.', en: 'No applications at this stage.' },
  start: { ar: 'بدء المراجعة', en: 'Start review' },
  history: { ar: 'سجل المراجعة', en: 'Review history' },
  contactName: { ar: 'اسم المسؤول', en: 'Contact name' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  address: { ar: 'العنوان', en: 'Address' },
  city: { ar: 'المدينة', en: 'City' },
  postalCodes: { ar: 'الرموز البريدية', en: 'Postal codes' },
  vat: { ar: 'الرقم الضريبي', en: 'VAT' },
  vehicle: { ar: 'المركبة', en: 'Vehicle' },
  zone: { ar: 'المنطقة', en: 'Zone' },
  files: { ar: 'المستندات', en: 'Documents' },
  plate: { ar: 'رقم اللوحة', en: 'Vehicle plate' },
  license: { ar: 'رقم رخصة القيادة', en: 'Driving licence number' },
  requestedEmployment: { ar: 'نوع العمل المطلوب', en: 'Requested employment type' },
  approve: { ar: 'قبول', en: 'Approve' },
  reject: { ar: 'رفض', en: 'Reject' },
  reason: { ar: 'سبب الرفض', en: 'Reason' },
  documentsFirst: {
    ar: 'أكمل المستندات المطلوبة واقبلها في قسم المستندات أعلاه؛ لا يمكن اعتماد طلب بمستندات ناقصة أو غير مقبولة.',
    en: 'Complete and accept the required documents in the section above. Missing or unaccepted documents prevent approval.',
  },
  approved: { ar: 'تم قبول الطلب', en: 'The application was approved' },
  rejected: { ar: 'تم رفض الطلب', en: 'The application was rejected' },
});

/**
 * Words for events and not for states, which is why UNDER_REVIEW reads 'Review started' here and
 * 'Under review' in `applicationStageLabel`. The first entry is SUBMITTED, where the stages have
 * NEW.
 */
export const historyCopy = copyByLanguage({
  SUBMITTED: { ar: 'تقديم الطلب', en: 'Application submitted' },
  UNDER_REVIEW: { ar: 'بدء المراجعة', en: 'Review started' },
  APPROVED: { ar: 'تم القبول', en: 'Approved' },
  REJECTED: { ar: 'تم الرفض', en: 'Rejected' },
});

/**
 * PERCENT and FIXED are the codes of the payout type, and the chips read them as `copy[key]`. The
 * store screen borrows `invalidPayout` for a delivery percentage above 100, so its wording has to
 * fit a fee as well as a payout.
 */
export const driverTermsCopy = copyByLanguage({
  payoutRule: { ar: 'قاعدة المستحقات', en: 'Payout rule' },
  PERCENT: { ar: 'نسبة', en: 'Percent' },
  FIXED: { ar: 'مبلغ ثابت', en: 'Fixed' },
  employment: { ar: 'نوع العمل المعتمد — مطلوب', en: 'Approved employment type — required' },
  employmentHint: {
    ar: 'اختر نوع ارتباط السائق بعد مراجعة طلبه. يبقى اختياره الأصلي محفوظًا.',
    en: 'Choose the employment type after reviewing the application. The original request is preserved.',
  },
  invalidPayout: {
    ar: `أدخل قيمة صحيحة غير سالبة؛ النسبة لا تتجاوز ${inOwnDirection('100%')}.`,
    en: 'Enter a valid non-negative amount; percentages cannot exceed 100%.',
  },
  missingTitle: { ar: 'لاستكمال اعتماد السائق', en: 'Before approving this driver' },
  chooseEmployment: {
    ar: 'اختر نوع العمل المعتمد: موظف أو متعاقد.',
    en: 'Choose the approved employment type: employee or contractor.',
  },
});

/**
 * Has one entry for each code that an approval can send. Other spellings are mapped in
 * `employmentLabel` and need no entry here.
 */
const employmentTypes = copyByLanguage({
  EMPLOYED: { ar: 'موظف', en: 'Employee' },
  CONTRACTOR: { ar: 'متعاقد', en: 'Contractor' },
});

/** Label of an employment type. Applications contain "EMPLOYEE" as well as "EMPLOYED". */
export function employmentLabel(type: string | null | undefined, language: Language): string | undefined {
  // Upper case makes the lookup ignore how the application spells the code. A missing type becomes
  // '', so the lookup below always gets a string.
  const code = type?.toUpperCase() ?? '';
  // 'employee' becomes 'EMPLOYEE', then 'EMPLOYED', and gets the label 'Employee'. The result may
  // be undefined so that callers pick their own substitute: the driver's card shows its "not
  // available" text, the chips show the code.
  return knownText(employmentTypes[language], code === 'EMPLOYEE' ? 'EMPLOYED' : code);
}

/**
 * NONE, PERCENT and FIXED are the rate types that the store's chips look up. `deliveryHint` speaks
 * of the markup as "below", so it depends on the order of the two parts in that form.
 */
export const storeTermsCopy = copyByLanguage({
  delivery: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  deliveryHint: {
    ar: 'اضبط رسوم التوصيل بشكل منفصل عن هامش ربح المنتجات أدناه.',
    en: 'Set the delivery fee separately from the product markup below.',
  },
  NONE: { ar: 'مجاني', en: 'Free' },
  PERCENT: { ar: 'نسبة', en: 'Percent' },
  FIXED: { ar: 'مبلغ ثابت', en: 'Fixed' },
});

/**
 * States and actions stand side by side under similar keys: `accepted` and `replacement` describe
 * a document, while `accept` and `replace` are things to do with it. A mix-up compiles, because
 * every entry is plain text.
 */
export const applicationDocumentCopy = copyByLanguage({
  title: { ar: 'مستندات الطلب الآمنة', en: 'Secure application documents' },
  ready: { ar: 'تم قبول المستندات المطلوبة.', en: 'Required documents accepted.' },
  blocked: {
    ar: 'تتطلب الموافقة إرفاق جميع المستندات المطلوبة وقبولها.',
    en: 'Approval requires all required documents to be present and accepted.',
  },
  missing: { ar: 'غير مرفق', en: 'Missing' },
  pending: { ar: 'بانتظار المراجعة', en: 'Review pending' },
  accepted: { ar: 'مقبول', en: 'Accepted' },
  replacement: { ar: 'مطلوب استبداله', en: 'Replacement requested' },
  past: { ar: 'مستند مستبدل أو ملغى', en: 'Replaced or revoked document' },
  accept: { ar: 'قبول المستند', en: 'Accept document' },
  replace: { ar: 'طلب استبدال', en: 'Request replacement' },
  comment: { ar: 'وضّح التصحيح المطلوب', en: 'Explain the requested correction' },
  additional: { ar: 'طلب مستند إضافي', en: 'Request an additional document' },
  additionalHint: {
    ar: 'اختر نوع المستند واشرح المطلوب بوضوح ليتمكن مقدم الطلب من استكمال ملفه.',
    en: 'Choose a document type and explain what is needed so the applicant can complete their application.',
  },
  request: { ar: 'إرسال الطلب', en: 'Send request' },
  requests: { ar: 'طلبات المستندات المفتوحة', en: 'Open document requests' },
  empty: { ar: 'لم يتم إرفاق مستندات.', en: 'No documents submitted.' },
  emptyHint: {
    ar: 'ستظهر هنا الملفات المرفوعة مع خيارات المعاينة والتنزيل ومراجعة كل مستند.',
    en: 'Uploaded files will appear here with preview, download and document review options.',
  },
  required: { ar: 'مطلوب', en: 'Required' },
  optional: { ar: 'إضافي', en: 'Additional' },
});
