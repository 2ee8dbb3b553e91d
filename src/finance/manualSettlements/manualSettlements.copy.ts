import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';
import type { TransferFault } from './manualSettlements';

export const settlementsCopy = copyByLanguage({
  MERCHANT: { ar: 'مستحقات المتاجر وتسوياتها', en: 'Merchant obligations & settlements' },
  DRIVER: { ar: 'مستحقات السائقين وتسوياتها', en: 'Driver obligations & settlements' },
  ledgerOnly: {
    ar: 'مستحقات مقيّدة فقط. يبقى بلاغ الدافع قيد الانتظار حتى يؤكد المستلم وصول المبلغ فعلًا.',
    en: 'Existing ledger obligations only. Payer reports are pending evidence until actual recipient confirmation.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  search: { ar: 'البحث في الكشوف المحمّلة', en: 'Search loaded statements' },
  status: { ar: 'حالة الكشف', en: 'Statement status' },
  allStatuses: { ar: 'كل الحالات', en: 'All statuses' },
  noneYet: { ar: 'لا توجد مستحقات مُعدّة بعد.', en: 'No prepared obligations yet.' },
  none: {
    ar: 'لا توجد مستحقات مُعدّة مطابقة.',
    en: 'No matching prepared obligations.',
  },
  open: { ar: 'فتح التفاصيل المالية', en: 'Open financial details' },
  more: { ar: 'تحميل المزيد من الكشوف', en: 'Load more statements' },
  details: { ar: 'تفاصيل التسوية والمطابقة', en: 'Settlement details & reconciliation' },
  unavailable: { ar: 'الكشوف غير متاحة. حاول التحديث.', en: 'Statements unavailable. Retry refresh.' },
  disabled: {
    ar: 'التسويات اليدوية غير مفعّلة لدى هذا المشغّل.',
    en: 'Manual settlements are not enabled for this tenant.',
  },
});

export const settlementStatusCopy = copyByLanguage({
  DRAFT: { ar: 'مسودة', en: 'Draft' },
  PENDING: { ar: 'قيد الانتظار', en: 'Pending' },
  PAID: { ar: 'مدفوع', en: 'Paid' },
  PARTIALLY_PAID: { ar: 'مدفوع جزئيًا', en: 'Partially paid' },
  FINALIZED: { ar: 'نهائي', en: 'Finalized' },
  APPROVED: { ar: 'معتمد', en: 'Approved' },
  CANCELLED: { ar: 'ملغى', en: 'Cancelled' },
});

export const settlementCopy = copyByLanguage({
  loadingTitle: { ar: 'التسويات اليدوية', en: 'Manual settlements' },
  loading: { ar: 'جارٍ تحميل الكشف…', en: 'Loading statement…' },
  unavailable: { ar: 'الكشف غير متاح. حاول التحديث.', en: 'Statement unavailable. Try refresh.' },
  prepareTitle: { ar: 'إعداد كشف يدوي', en: 'Prepare manual statement' },
  prepareHint: {
    ar: 'تبقى الطلبات والمستحقات الحالية ثابتة.',
    en: 'Existing orders and entitlements stay frozen.',
  },
  prepare: { ar: 'إعداد الكشف', en: 'Prepare statement' },
  title: { ar: 'التسوية اليدوية والاستلام الفعلي', en: 'Manual settlement & actual receipt' },
  outside: {
    ar: 'يتم التحويل خارج نولتو. بلاغ الدافع أو المرفق لا يثبت الاستلام، ولا يتحقق منه أي مزوّد.',
    en: 'Transfer outside NOLTO. A payer report or attachment does not prove receipt; no provider verification.',
  },
  payer: { ar: 'الدافع', en: 'Payer' },
  recipient: { ar: 'المستلم', en: 'Recipient' },
  TENANT: { ar: 'المشغّل', en: 'Tenant' },
  MERCHANT: { ar: 'المتجر', en: 'Merchant' },
  DRIVER: { ar: 'السائق', en: 'Driver' },
  otherParty: { ar: 'الطرف المذكور في الكشف', en: 'The party named on the statement' },
  toTransfer: { ar: 'ما زال عليك تحويله', en: 'Still to transfer' },
  waitForAnswer: {
    ar: 'لا ترسل شيئًا آخر قبل أن يجيب المستلم',
    en: 'Send nothing more before the recipient has answered',
  },
  entitlement: { ar: 'المستحق', en: 'Entitlement' },
  confirmed: { ar: 'الاستلام مؤكد', en: 'Receipt confirmed' },
  pending: { ar: 'بانتظار المستلم', en: 'Awaiting recipient' },
  outstanding: { ar: 'المتبقي', en: 'Outstanding' },
  posted: { ar: 'القيد المحاسبي', en: 'Posted accounting' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  frozenOrders: { ar: 'مراجع الطلبات المثبتة', en: 'Frozen order references' },
  rejected: {
    ar: 'رُفض الإجراء. تحقق من المبالغ الحالية والمستلم والعملة والمرجع والصلاحيات.',
    en: 'Action rejected. Check current amounts, recipient, currency, reference and permissions.',
  },
});

/** What the payer and the recipient read of a transfer that the recipient has refused. */
export const refusalCopy = copyByLanguage({
  payer: {
    ar: 'يقول المستلم إن ما يلي لم يصل كما أُبلغ عنه:',
    en: 'The recipient says that this has not arrived as reported:',
  },
  payerNext: {
    ar: 'ابحث عنه قبل أن ترسل المزيد. ثم أبلغ مرة أخرى عمّا وصل منه، بالمرجع نفسه.',
    en: 'Look for it before you send more. Then report what has arrived once more, with the same reference.',
  },
  recipient: {
    ar: 'أجبت بأن ما يلي لم يصل كما أُبلغ عنه:',
    en: 'You have answered that this has not arrived as reported:',
  },
  recipientNext: {
    ar: 'إن وصل جزء منه، فاطلب من الدافع أن يبلغ عن ذلك المبلغ مرة أخرى، بالمرجع نفسه. عندها فقط يمكنك تأكيده.',
    en: 'If a part has arrived, ask the payer to report that amount once more, with the same reference. Only then can you confirm it.',
  },
});

/** Asked before one answer confirms a whole statement, of which too little may have come. */
export const allArrivedCopy = copyByLanguage({
  title: { ar: 'هل وصلك المبلغ كله؟', en: 'Has all of the money arrived?' },
  question: {
    ar: 'لا يمكن التراجع عن التأكيد. إن نقص شيء، فاطلبه أولًا.',
    en: 'The confirmation cannot be undone. If something is missing, ask for it first.',
  },
  cancel: { ar: 'جزء منه فقط', en: 'Only a part' },
  confirm: { ar: 'وصل كله', en: 'All of it' },
});

export const methodCopy = copyByLanguage({
  SHAM_CASH: { ar: 'شام كاش', en: 'Sham Cash' },
  BANK_TRANSFER: { ar: 'تحويل بنكي', en: 'Bank transfer' },
  CASH_HANDOVER: { ar: 'تسليم نقدي', en: 'Cash handover' },
});

export const methodButtonCopy = copyByLanguage({
  SHAM_CASH: { ar: 'شام كاش', en: 'Sham Cash' },
  BANK_TRANSFER: { ar: 'بنك', en: 'Bank' },
  CASH_HANDOVER: { ar: 'نقدًا', en: 'Cash' },
});

export const historyCopy = copyByLanguage({
  search: { ar: 'البحث في السجل المالي', en: 'Search financial history' },
  status: { ar: 'حالة التحويل', en: 'Transfer status' },
  none: { ar: 'لا يوجد سجل مالي مطابق.', en: 'No matching financial history.' },
  destination: { ar: 'الوجهة المثبتة', en: 'Frozen destination' },
  review: { ar: 'مراجعة الاستلام الفعلي', en: 'Review actual receipt' },
});

export const transferEventCopy = copyByLanguage({
  PAYER_REPORTED: { ar: 'أبلغ الدافع · بانتظار الاستلام', en: 'Payer reported · awaiting receipt' },
  ANSWERED: { ar: 'أبلغ الدافع', en: 'Payer reported' },
  MARKED_PAID_BY_TENANT: { ar: 'بلاغ دافع سابق', en: 'Legacy payer report' },
  RECIPIENT_CONFIRMED: { ar: 'أكد المستلم يدويًا', en: 'Recipient confirmed manually' },
  RECIPIENT_REJECTED: { ar: 'رُفض الاستلام', en: 'Receipt rejected' },
  DISPUTED: { ar: 'متنازع عليه · المراجعة مطلوبة', en: 'Disputed · review required' },
});

export const transferFilterCopy = copyByLanguage({
  ALL: { ar: 'كل الحالات', en: 'All statuses' },
  PAYER_REPORTED: { ar: 'مُبلغ عنه · بانتظار الاستلام', en: 'Reported · pending receipt' },
  RECIPIENT_CONFIRMED: { ar: 'مؤكد يدويًا', en: 'Confirmed manually' },
  RECIPIENT_REJECTED: { ar: 'مرفوض', en: 'Rejected' },
  DISPUTED: { ar: 'متنازع عليه', en: 'Disputed' },
});

export const reportCopy = copyByLanguage({
  title: { ar: 'الإبلاغ عن تحويل خارجي', en: 'Report an external transfer' },
  account: { ar: 'اختر حسابًا موثقًا للمستلم', en: 'Select a verified recipient account' },
  noAccount: {
    ar: 'لا يوجد حساب استلام موثق لهذه الطريقة والعملة. على المستلم إضافة حساب والحصول على موافقة مستقلة. لا ترسل شيئًا إلى حساب سابق. وإن كنت قد أرسلت، فأبلغ عن ذلك هنا بعد الموافقة على حساب جديد.',
    en: 'No verified receiving account for this method and currency. The recipient must add an account and obtain independent approval. Send nothing to an earlier account. If you have already, report it here once a new one is approved.',
  },
  mayAwaitYou: { ar: 'ربما ينتظر حسابه موافقتك.', en: 'The account may be waiting for your approval.' },
  receivingAccounts: { ar: 'حسابات الاستلام', en: 'Receiving accounts' },
  copyHint: {
    ar: 'المس الرقم لنسخه. تحقق من المستلم قبل التحويل خارج نولتو.',
    en: 'Touch a number to copy it. Verify recipient before transferring outside NOLTO.',
  },
  place: { ar: 'مكان التسليم (اختياري)', en: 'Handover location (optional)' },
  time: { ar: 'تاريخ ووقت التسليم مع المنطقة الزمنية (اختياري)', en: 'Handover date/time with timezone (optional)' },
  amount: { ar: 'مبلغ التحويل', en: 'Transfer amount' },
  reference: { ar: 'مرجع التحويل الخارجي / التسليم النقدي', en: 'External transfer / cash handover reference' },
  attach: { ar: 'إرفاق إثبات خاص (اختياري)', en: 'Attach private proof (optional)' },
  attached: { ar: 'حُفظ المرفق الخاص، وهو غير موثق.', en: 'Private attachment saved; unverified.' },
  uploadFailed: {
    ar: 'فشل رفع المرفق الخاص. الحد الأقصى 5 ميغابايت بصيغة PNG أو JPEG أو WebP أو PDF.',
    en: 'Private upload failed. Maximum 5 MB PNG/JPEG/WebP/PDF.',
  },
  partial: {
    ar: 'يمكنك الإبلاغ عن مبلغ جزئي أو عدة تحويلات لهذا الكشف. لا يتغير المتبقي إلا بعد تأكيد المستلم.',
    en: 'Report a partial amount or multiple transfers against this existing statement. Outstanding amounts change only after recipient confirmation.',
  },
  send: { ar: 'الإبلاغ عن التحويل · بانتظار الاستلام', en: 'Report transfer · awaiting receipt' },
  done: { ar: 'تم الإبلاغ، بانتظار أن يؤكد المستلم وصول المبلغ.', en: 'Reported; awaiting actual recipient receipt.' },
});

/** What keeps a transfer from being reported. */
export const transferFaultCopy = copyByLanguage<TransferFault>({
  amount: { ar: 'اكتب المبلغ الذي حوّلته.', en: 'Enter the amount that you have transferred.' },
  accountId: { ar: 'اختر الحساب الذي حوّلت إليه.', en: 'Choose the account to which you have transferred it.' },
  occurredAt: {
    ar: `اكتب وقت التسليم هكذا: ${inOwnDirection('2026-10-25T14:30+03:00')}`,
    en: 'Write the handover time like 2026-10-25T14:30+03:00',
  },
  reference: { ar: 'اكتب مرجع التحويل أو التسليم.', en: 'Enter the reference of the transfer or handover.' },
  signs: {
    ar: 'احذف من المرجع والمكان الرموز غير المسموحة، مثل <',
    en: 'Take signs that are not allowed out of the reference and the location, such as <',
  },
});

export const reviewCopy = copyByLanguage({
  title: { ar: 'مراجعة المستلم', en: 'Recipient review' },
  total: { ar: 'كامل التحويل المُبلغ عنه', en: 'Full reported transfer' },
  covers: { ar: 'يغطي الكشوف', en: 'Covers statements' },
  exactly: {
    ar: 'لا يمكن تأكيد إلا هذا المبلغ بالضبط. إذا وصلك مبلغ مختلف فاختر «نزاع».',
    en: 'Only exactly this amount can be confirmed. If another one has arrived, choose “Dispute”.',
  },
  amount: { ar: 'المبلغ المستلم فعلًا', en: 'Amount actually received' },
  reason: {
    ar: 'أساس الاستلام أو سبب الرفض أو النزاع (8 أحرف على الأقل)',
    en: 'Receipt basis / rejection or dispute reason (at least 8 characters)',
  },
  verified: {
    ar: 'تحققت من وصول المبلغ ومن حساب الاستلام والعملة.',
    en: 'I verified actual funds, receiving account and currency.',
  },
  CONFIRM: { ar: 'تأكيد الاستلام الفعلي', en: 'Confirm actual receipt' },
  REJECT: { ar: 'لم يُستلم', en: 'Not received' },
  DISPUTE: { ar: 'نزاع', en: 'Dispute' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  answered: { ar: 'سبق الرد على هذا التحويل', en: 'This transfer has been answered already' },
});

export const planCopy = copyByLanguage({
  title: { ar: 'جدولة التسوية وسجلها', en: 'Settlement schedule & history' },
  reminderOnly: {
    ar: 'تذكير فقط: لا حجز ولا تحويل ولا تأكيد دفع. بلاغ التحويل الفعلي يغلق خطته.',
    en: 'A reminder only: no reservation, transfer or payment confirmation. An actual transfer report closes its plan.',
  },
  amount: { ar: 'المبلغ المخطط', en: 'Planned amount' },
  tomorrow: { ar: 'غدًا', en: 'Tomorrow' },
  nextWeek: { ar: 'بعد أسبوع', en: 'In one week' },
  date: { ar: 'التاريخ المحلي YYYY-MM-DD', en: 'Local date YYYY-MM-DD' },
  time: { ar: 'الوقت المحلي HH:MM', en: 'Local time HH:MM' },
  noDay: {
    ar: `اكتب اليوم بالشكل ${inOwnDirection('2026-12-31')}.`,
    en: 'Write the day like 2026-12-31.',
  },
  noTime: {
    ar: 'اكتب الوقت بنظام 24 ساعة، مثل 18:00.',
    en: 'Write the time in 24 hours, like 18:00.',
  },
  invalidTime: { ar: 'اختر يومًا ووقتًا لم يمضيا.', en: 'Choose a day and a time that are still to come.' },
  due: {
    ar: 'تذكيرات الاستحقاق (كل 24 ساعة / 7 أيام بتوقيت UTC). لا يُنفَّذ أي تحويل.',
    en: 'Due reminders (24-hour / 7-day UTC intervals). No transfer execution.',
  },
  ON_DEMAND: { ar: 'مرة واحدة / عند الطلب', en: 'One-off / on demand' },
  DAILY: { ar: 'يوميًا', en: 'Daily' },
  WEEKLY: { ar: 'أسبوعيًا', en: 'Weekly' },
  reason: {
    ar: 'سبب الخطة أو الإلغاء (8 أحرف على الأقل)',
    en: 'Plan / cancellation reason (at least 8 characters)',
  },
  save: { ar: 'حفظ الخطة', en: 'Save plan' },
  cancel: { ar: 'إلغاء الخطة', en: 'Cancel plan' },
  open: { ar: 'مخططة · لم تُسجَّل أي دفعة', en: 'Planned · no payment recorded' },
  closed: {
    ar: 'الخطة مغلقة · الاستلامات الفعلية في سجل التحويلات',
    en: 'Plan closed · actual receipts are in transfer history',
  },
  saved: {
    ar: 'سُجّلت الخطة. لم تُنقل أي أموال ولم تُحجز.',
    en: 'Plan recorded. No funds moved or reserved.',
  },
  cancelled: { ar: 'أُلغيت الخطة.', en: 'Plan cancelled.' },
  rejected: {
    ar: 'رُفضت الخطة. تحقق من الالتزام المتبقي والتاريخ والصلاحيات.',
    en: 'Plan rejected. Check remaining obligation, date and permissions.',
  },
});

export const reminderCopy = copyByLanguage({
  DAILY: { ar: 'تذكير يومي', en: 'Daily reminder' },
  WEEKLY: { ar: 'تذكير أسبوعي', en: 'Weekly reminder' },
  ON_DEMAND: { ar: 'تذكير لمرة واحدة', en: 'One-off reminder' },
});
