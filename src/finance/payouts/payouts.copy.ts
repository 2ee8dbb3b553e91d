/*
 * Holds the Arabic and English texts of the payout screens and turns codes from the server into
 * labels. `copyByLanguage` takes entries that pair both languages and gives a table read by
 * language first and key second, so a component picks its language once and then reads texts by
 * name. The label functions differ in what they do with an unknown code: a provider status falls
 * back to a fixed text, a requirement to a general one, and a payout status is shown nearly as it
 * came.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import type { PayoutDestinationType } from './payouts';

/**
 * Texts for choosing, connecting and managing payout destinations. `PayoutsCard` borrows
 * `unavailableBody` as the hint under its request form when online payments are off, so its
 * wording has to make sense there too.
 */
export const destinationFirstCopy = copyByLanguage({
  payoutMethods: { ar: 'طرق استلام المدفوعات', en: 'Payout methods' },
  payoutAccountSubtitle: {
    ar: 'حالة الحساب الخارجي الموثقة. تبقى بيانات المزوّد على الخادم.',
    en: 'Verified external account status. Provider credentials remain server-side.',
  },
  setupTitle: { ar: 'إعداد استلام المدفوعات', en: 'Set up payouts' },
  choose: { ar: 'الاختيار', en: 'Choose' },
  connectStep: { ar: 'الربط', en: 'Connect' },
  verify: { ar: 'التحقق', en: 'Verify' },
  readyStep: { ar: 'جاهز', en: 'Ready' },
  pickerTitle: { ar: 'إضافة وجهة دفع', en: 'Add payout destination' },
  pickerBody: {
    ar: 'اختر كيف تريد استلام أموالك. يتم الربط والتحقق في صفحة آمنة.',
    en: 'Choose how you want to receive your funds. Connection and verification take place on a secure page.',
  },
  secureBrowser: {
    ar: 'لا يخزّن NOLTO Devid كلمة مرور مصرفك أو PayPal ولا بيانات بطاقتك الكاملة.',
    en: 'NOLTO Devid never stores your bank or PayPal password, or full card details.',
  },
  connect: { ar: 'ربط آمن', en: 'Connect securely' },
  addAnother: { ar: 'إضافة وجهة أخرى', en: 'Add another destination' },
  request: { ar: 'طلب هذه الطريقة', en: 'Request this method' },
  requested: { ar: 'تم تسجيل طلبك.', en: 'Your request was recorded.' },
  unavailable: { ar: 'غير متاحة حاليًا', en: 'Unavailable for now' },
  unavailableBody: {
    ar: 'حسابك المالي جاهز. تتاح التحويلات المصرفية بعد إعداد مزوّد معتمد لبلدك وعملتك.',
    en: 'Your financial account is ready. Bank transfers become available after an approved provider is configured for your country and currency.',
  },
  connected: { ar: 'مرتبطة', en: 'Connected' },
  currencies: { ar: 'العملات المدعومة', en: 'Supported currencies' },
  primaryFor: { ar: 'أساسية لعملة', en: 'Primary for' },
  connectedDestinations: { ar: 'الوجهات المرتبطة', en: 'Connected destinations' },
  lastSync: { ar: 'آخر مزامنة مع المزوّد', en: 'Last provider sync' },
  neverSynced: { ar: 'لم تتم المزامنة', en: 'Not synchronized' },
  missingRequirements: { ar: 'متطلبات ناقصة', en: 'Missing requirements' },
  noRequirements: { ar: 'لا توجد متطلبات معلّقة لدى المزوّد', en: 'No outstanding provider requirements' },
  notReady: { ar: 'غير جاهز', en: 'Not ready' },
  ready: { ar: 'جاهز لاستلام المدفوعات', en: 'Ready to receive payouts' },
  update: { ar: 'تحديث حساب الدفع', en: 'Update payout account' },
  refresh: { ar: 'تحديث الحالة', en: 'Refresh status' },
  setPrimary: { ar: 'تعيين كأساسية', en: 'Set as primary' },
  disconnect: { ar: 'فصل', en: 'Disconnect' },
  error: { ar: 'تعذّر إكمال إعداد حساب الدفع.', en: 'Payout account setup could not be completed.' },
  actionError: {
    ar: 'تعذّر إكمال هذا الإجراء. حدّث الحالة ثم حاول مجددًا.',
    en: 'This action could not be completed. Refresh the status and try again.',
  },
  primarySuccess: { ar: 'تم تحديث وجهة الدفع الأساسية.', en: 'The primary payout destination was updated.' },
  disconnectSuccess: {
    ar: 'تم فصل الوجهة عن NOLTO Devid وبقيت محفوظة في سجل التدقيق.',
    en: 'The destination was disconnected from NOLTO Devid and retained in the audit trail.',
  },
  disconnectTitle: { ar: 'فصل وجهة الدفع هذه؟', en: 'Disconnect this payout destination?' },
  disconnectBody: {
    ar: 'لن تُستخدم هذه الوجهة للمدفوعات الجديدة. لا يمكن فصل وجهة لها دفعة قيد التنفيذ.',
    en: 'This destination will no longer be used for new payouts. A destination with an in-flight payout cannot be disconnected.',
  },
  keepMethod: { ar: 'الإبقاء على الوجهة', en: 'Keep destination' },
});

/**
 * Written out by language because an entry holds a title and a body, not one text. The `Record`
 * types require each destination type in each language, so a type added to `PayoutDestinationType`
 * does not compile until both have it. `PayoutsCard` shows the title when a destination has no
 * institution name.
 */
export const destinationPresentation: Record<
  Language,
  Record<PayoutDestinationType, { title: string; body: string }>
> = {
  ar: {
    PAYPAL_ACCOUNT: { title: 'حساب PayPal', body: 'فوّض PayPal بأمان عندما يتاح لبلدك وعملتك.' },
    PAYOUT_CARD: { title: 'بطاقة دفع مؤهلة', body: 'تتاح فقط عندما تدعم منطقتك شبكة معتمدة للتحويل إلى البطاقات.' },
    DIGITAL_WALLET: { title: 'محفظة إلكترونية', body: 'تتاح فقط عندما يكون لدى NOLTO Devid ربط معتمد مع محفظة.' },
    BANK_ACCOUNT: { title: 'حساب مصرفي', body: 'اربط حسابًا مصرفيًا موثقًا لاستلام مدفوعاتك.' },
  },
  en: {
    PAYPAL_ACCOUNT: {
      title: 'PayPal account',
      body: 'Authorize PayPal securely when it is available for your country and currency.',
    },
    PAYOUT_CARD: {
      title: 'Eligible payout card',
      body: 'Available only when an approved push-to-card rail supports your region.',
    },
    DIGITAL_WALLET: {
      title: 'Electronic wallet',
      body: 'Available only when NOLTO Devid has an approved wallet connector.',
    },
    BANK_ACCOUNT: { title: 'Bank account', body: 'Connect a verified bank account to receive your payouts.' },
  },
};

/**
 * Shared by ACTIVE, VERIFIED, APPROVED and COMPLETED, so a new wording changes four labels at
 * once. `destinationFirstCopy.ready` reads the same but is a separate entry and has to be changed
 * on its own.
 */
const ready = { ar: 'جاهز لاستلام المدفوعات', en: 'Ready to receive payouts' };
/**
 * Shared by REQUIRES_ACTION, RESTRICTED and ACTION_REQUIRED, which ask the same of the user.
 */
const action = { ar: 'يلزم إجراء', en: 'Action required' };
/**
 * Keys must be in upper case, because `providerStatusLabel` converts the status before looking it
 * up. A key in lower case would never be found.
 */
const providerStatuses = copyByLanguage({
  NOT_CONFIGURED: { ar: 'غير مُعدّ', en: 'Not configured' },
  NOT_STARTED: { ar: 'لم يبدأ', en: 'Not started' },
  PENDING: { ar: 'التحقق قيد الانتظار', en: 'Verification pending' },
  REQUIRES_ACTION: action,
  RESTRICTED: action,
  ACTION_REQUIRED: action,
  ACTIVE: ready,
  VERIFIED: ready,
  APPROVED: ready,
  COMPLETED: ready,
  DISABLED: { ar: 'معطّل', en: 'Disabled' },
  REJECTED: { ar: 'مرفوض', en: 'Rejected' },
  NOT_APPLICABLE: { ar: 'لا ينطبق', en: 'Not applicable' },
});

/**
 * Ignores case, so `active` and `ACTIVE` both give "Ready to receive payouts". A missing status
 * and one that is not in the table give "Not configured", so a raw provider code does not reach
 * the user.
 */
export function providerStatusLabel(status: string | undefined, language: Language): string {
  const texts = providerStatuses[language];
  // The status is any string while the table has fixed keys, so the lookup can come back without a
  // text and needs the fallback.
  return knownText(texts, (status ?? '').toUpperCase()) ?? texts.NOT_CONFIGURED;
}

/**
 * The possible results of `providerRequirementLabel`; `generic` is for codes in which no known
 * word occurs.
 */
const requirements = copyByLanguage({
  bank: { ar: 'تأكيد حساب الدفع', en: 'Confirm your payout account' },
  business: { ar: 'إضافة معلومات النشاط التجاري', en: 'Add business information' },
  identity: { ar: 'التحقق من هويتك', en: 'Verify your identity' },
  generic: { ar: 'إكمال المعلومات المطلوبة', en: 'Complete the requested information' },
});

/**
 * Label for a requirement of a payout provider. Each provider has its own codes, so the label follows from words in the
 * code.
 */
export function providerRequirementLabel(code: string, language: Language): string {
  const texts = requirements[language];
  // The patterns match anywhere in the code and ignore case, and the first match wins.
  // `company.bank_statement` contains words of two groups and gets the bank label because this
  // test comes first.
  if (/external_account|bank/i.test(code)) return texts.bank;
  // Has to come before the identity test: `business_verification` also contains `verification` and
  // would otherwise ask the user to verify their identity.
  if (/company|business/i.test(code)) return texts.business;
  // `individual.id_number` gives the identity label, while `tos_acceptance.date` contains none of
  // the words and gets the generic one.
  return /individual|identity|verification/i.test(code) ? texts.identity : texts.generic;
}

/**
 * Texts of the request form, the payout list and the cancel dialog. `requestError` serves the form
 * and also the commands of a listed payout, except canceling, which passes `cancelError`. The
 * tests look up several of these texts by their exact English wording, so rewording one means
 * changing the test as well.
 */
export const payoutExperienceCopy = copyByLanguage({
  payoutsTitle: { ar: 'المدفوعات', en: 'Payouts' },
  payoutsBody: {
    ar: 'اطلب تحويل رصيدك المتاح إلى الحساب الموثق. لا يظهر الطلب مدفوعًا إلا بعد تأكيد المزوّد.',
    en: 'Request a payout of your available balance to the verified account. A request is shown as paid only after provider confirmation.',
  },
  availableForPayout: { ar: 'المتاح للتحويل', en: 'Available for payout' },
  amount: { ar: 'مبلغ التحويل', en: 'Payout amount' },
  request: { ar: 'طلب التحويل', en: 'Request payout' },
  byOperator: {
    ar: 'يحوّل مشغّلك هذا المبلغ إلى حساب الاستلام الخاص بك.',
    en: 'Your operator transfers this money to your receiving account.',
  },
  accountRequired: {
    ar: 'أكمل إعداد حساب جاهز لاستلام المدفوعات قبل طلب التحويل.',
    en: 'Complete a payout-ready account before requesting a payout.',
  },
  noAvailable: { ar: 'لا يوجد رصيد متاح للتحويل حاليًا.', en: 'No balance is currently available for payout.' },
  requestSuccess: {
    ar: 'تم تسجيل طلب التحويل وحُجز المبلغ بأمان.',
    en: 'The payout request is recorded and the amount is reserved safely.',
  },
  requestError: {
    ar: 'تعذّر إرسال طلب التحويل. تحقق من الرصيد وحالة الحساب ثم حاول مجددًا.',
    en: 'The payout request could not be sent. Check the balance and account status, then try again.',
  },
  history: { ar: 'سجل المدفوعات', en: 'Payout history' },
  noHistory: { ar: 'لا توجد طلبات تحويل بعد.', en: 'No payout requests yet.' },
  requestedOn: { ar: 'طُلب في', en: 'Requested on' },
  refreshTransfer: { ar: 'تحديث حالة التحويل', en: 'Refresh payout' },
  cancel: { ar: 'إلغاء الطلب', en: 'Cancel request' },
  cancelTitle: { ar: 'إلغاء طلب التحويل هذا؟', en: 'Cancel this payout request?' },
  cancelBody: {
    ar: 'سيعود المبلغ المحجوز إلى رصيدك المتاح، ولن تُرسل أي أموال إلى المزوّد.',
    en: 'The reserved amount will return to your available balance. No funds will be sent to the provider.',
  },
  keep: { ar: 'الإبقاء على الطلب', en: 'Keep request' },
  cancelSuccess: {
    ar: 'تم إلغاء طلب التحويل وأصبح المبلغ متاحًا مجددًا.',
    en: 'The payout request was canceled and the amount is available again.',
  },
  cancelError: { ar: 'تعذّر إلغاء طلب التحويل.', en: 'The payout request could not be canceled.' },
});

/**
 * Looked up by exact spelling, unlike the provider statuses: `paid` would not find PAID and would
 * be shown as `paid`. An unlisted `ON_HOLD` becomes "ON HOLD". The badge color comes from
 * `variants` in `PayoutsCard`, so a new status may need an entry there as well.
 */
const payoutStatuses = copyByLanguage({
  REQUESTED: { ar: 'مطلوب', en: 'Requested' },
  SCHEDULED: { ar: 'مجدول', en: 'Scheduled' },
  PROCESSING: { ar: 'قيد المعالجة', en: 'Processing' },
  IN_TRANSFER: { ar: 'قيد التحويل', en: 'In transfer' },
  PAID: { ar: 'مدفوع', en: 'Paid' },
  FAILED: { ar: 'فشل', en: 'Failed' },
  CANCELED: { ar: 'ملغى', en: 'Canceled' },
  RETURNED: { ar: 'مُعاد', en: 'Returned' },
});

/** Label of a payout's status. An unknown status is shown as the server writes it, with spaces for underscores. */
export const payoutStatusLabel = (status: string, language: Language) =>
  knownText(payoutStatuses[language], status) ?? status.replaceAll('_', ' ');
