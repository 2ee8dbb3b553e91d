/*
 * Holds the Arabic and English wording of the tenant's billing screens. Each table lists its texts
 * by name with both languages side by side, and copyByLanguage turns it into something indexed by
 * language first, as summaryLabel shows with summaryLabels[language]. The tables do not build on
 * each other: names such as title, subtitle, currentInvoice, amount and loading recur with wording
 * of their own, so changing one leaves the others as they are. The exported tables are read by
 * fixed keys, whereas summaryLabels stays private because its keys are matched at run time against
 * names that arrive with an invoice.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

/** Texts that several invoice screens share. */
export const billingCopy = copyByLanguage({
  paid: { ar: 'مدفوعة', en: 'Paid' },
  pending: { ar: 'قيد الانتظار', en: 'Pending' },
  unpaid: { ar: 'غير مدفوعة', en: 'Unpaid' },
  cancelled: { ar: 'ملغاة', en: 'Cancelled' },
  period: { ar: 'الفترة', en: 'Period' },
  issueDate: { ar: 'تاريخ الإصدار', en: 'Issue date' },
  dueDate: { ar: 'تاريخ الاستحقاق', en: 'Due date' },
  amountDue: { ar: 'المبلغ المستحق', en: 'Amount due' },
  paymentReference: { ar: 'مرجع الدفع', en: 'Payment reference' },
  details: { ar: 'عرض التفاصيل', en: 'Open details' },
  openPdf: { ar: 'فتح PDF', en: 'Open PDF' },
  pdfFailed: { ar: 'تعذّر فتح الفاتورة.', en: 'Unable to open the invoice.' },
  portal: { ar: 'بوابة الدفع', en: 'Payment portal' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  invoiceLoading: { ar: 'جارٍ تحميل الفاتورة...', en: 'Loading invoice...' },
  invoicesLoading: { ar: 'جارٍ تحميل الفواتير...', en: 'Loading invoices...' },
});

/** Why an invoice shows no amount. */
export const tenantInvoiceDisplayCopy = copyByLanguage({
  unavailable: { ar: 'المبلغ غير متاح', en: 'Amount unavailable' },
  mismatchTitle: { ar: 'مبالغ الفاتورة غير متطابقة', en: 'Invoice amounts do not match' },
  mismatchBody: {
    ar: 'يرسل الخادم مبالغ متناقضة لهذه الفاتورة. المبالغ وبوابة الدفع غير متاحة. حدث البيانات أو تواصل مع الدعم.',
    en: 'The server returned conflicting amounts for this invoice. Amounts and the payment portal are unavailable. Refresh or contact support.',
  },
  unavailableTitle: { ar: 'مبلغ الفاتورة غير متاح', en: 'Invoice amount unavailable' },
  unavailableBody: {
    ar: 'لا يمكن التحقق من مبلغ هذه الفاتورة. بوابة الدفع غير متاحة. حدث البيانات أو تواصل مع الدعم.',
    en: 'This invoice amount cannot be verified. The payment portal is unavailable. Refresh or contact support.',
  },
});

/**
 * Keeps two outcomes apart that a reader could take for one: `noPlan` and `noPlanBody` are for a
 * server that answered without an active subscription, `failed` is for data that could not be
 * loaded. `month` and `year` are lower case in English, unlike the headings around them, so they
 * read as part of a longer phrase. The capitals of `CURRENT PLAN` are in the text itself, so they
 * do not depend on styling.
 */
export const overviewCopy = copyByLanguage({
  title: { ar: 'الاشتراك والفوترة', en: 'Subscription & billing' },
  currentPlan: { ar: 'الخطة الحالية', en: 'CURRENT PLAN' },
  month: { ar: 'شهر', en: 'month' },
  year: { ar: 'سنة', en: 'year' },
  active: { ar: 'نشط', en: 'Active' },
  noPlan: { ar: 'لا توجد خطة نشطة', en: 'No active plan' },
  noPlanBody: {
    ar: 'لم يعد الخادم باشتراك نشط لهذا التينانت.',
    en: 'The server did not return an active subscription for this tenant.',
  },
  nextInvoice: { ar: 'الفاتورة القادمة', en: 'Next invoice' },
  currentInvoice: { ar: 'الفاتورة الحالية', en: 'Current invoice' },
  invoiceHistory: { ar: 'سجل الفواتير', en: 'Invoice history' },
  viewAll: { ar: 'عرض الكل', en: 'View all' },
  subscriptionPayment: { ar: 'دفع الاشتراك', en: 'Subscription payment' },
  noInvoices: { ar: 'لا توجد فواتير متاحة حالياً.', en: 'No invoices are available yet.' },
  unavailablePayment: {
    ar: 'الدفع الإلكتروني لفواتير المنصة غير متاح حالياً.',
    en: 'Online payment for platform invoices is not available yet.',
  },
  loading: { ar: 'جارٍ تحميل الفوترة...', en: 'Loading billing...' },
  failed: { ar: 'تعذّر تحميل بيانات الفوترة.', en: 'Billing data is unavailable right now.' },
});

/**
 * Several keys are broader or older-sounding than their text, so go by the text when reusing one:
 * `openStatements` reads "Open invoices", `all` covers statuses only, and `amount` is the heading
 * "Total". `currentInvoiceMissing` speaks of the current period alone, while `empty` speaks of the
 * whole list, so a tenant with old invoices can meet the first without the second. The search hint
 * promises a match on number or period, which matchesSearch in invoiceRules keeps.
 */
export const ledgerCopy = copyByLanguage({
  title: { ar: 'مركز الفوترة', en: 'Billing Center' },
  subtitle: {
    ar: 'راجع فواتيرك وحالتها وخيارات الدفع المتاحة.',
    en: 'Review invoices, their status, and available payment options.',
  },
  currentInvoice: { ar: 'الفاتورة الحالية', en: 'Current invoice' },
  outstandingTotal: { ar: 'إجمالي الفواتير غير المدفوعة', en: 'Outstanding total' },
  openStatements: { ar: 'الفواتير المفتوحة', en: 'Open invoices' },
  currentCycle: { ar: 'الفترة الحالية', en: 'Current cycle' },
  currentInvoiceMissing: {
    ar: 'لا توجد فاتورة حالية مفتوحة لهذه الفترة.',
    en: 'No current tenant invoice is open for this period.',
  },
  search: { ar: 'البحث في الفواتير أو حسب الفترة...', en: 'Search invoice # or period...' },
  custom: { ar: 'مخصص', en: 'Custom' },
  from: { ar: 'من', en: 'From' },
  to: { ar: 'إلى', en: 'To' },
  all: { ar: 'كل الحالات', en: 'All statuses' },
  amount: { ar: 'المجموع', en: 'Total' },
  empty: { ar: 'لا توجد فواتير متاحة حاليًا.', en: 'No invoices are available at the moment.' },
  invoiceLedger: { ar: 'الفواتير', en: 'Invoices' },
  editInDetail: {
    ar: 'تسمح شاشة التفاصيل بمراجعة الحالة ومرجع الدفع وملاحظة المستأجر.',
    en: 'Status, payment reference, and tenant note can be reviewed from the detail screen.',
  },
});

/**
 * Editing has different texts for different refusals. `detailsLocked` states the rule that
 * `stillHolds` in useSaveInvoiceNotes also checks: a paid invoice takes no more notes.
 * `changedElsewhere` asks the operator to check the entered text and save again, so it makes sense
 * only while that text is still on the screen. `updateFailed` gives no reason and fits the
 * remaining failures. For deletion, `deleteWarning` is worded for the time before an attempt and
 * `deleteBlocked` for a definite refusal.
 */
export const invoiceCopy = copyByLanguage({
  title: { ar: 'تفاصيل الفاتورة', en: 'Invoice detail' },
  subtitle: {
    ar: 'راجع المبالغ والمواعيد وبيانات الدفع الخاصة بالفاتورة.',
    en: 'Review invoice amounts, due dates, and payment information.',
  },
  missing: { ar: 'تعذّر العثور على هذه الفاتورة.', en: 'This invoice could not be found.' },
  amount: { ar: 'المجموع', en: 'Total amount' },
  tenantNote: { ar: 'ملاحظة المستأجر', en: 'Tenant note' },
  saveChanges: { ar: 'حفظ التعديلات', en: 'Save changes' },
  saved: { ar: 'تم حفظ التعديلات.', en: 'The changes are saved.' },
  deleteStatement: { ar: 'حذف الطلب', en: 'Delete request' },
  officialIdentity: { ar: 'بيانات الفاتورة', en: 'Billing information' },
  sender: { ar: 'الجهة المُصدرة', en: 'Issuer' },
  recipient: { ar: 'المستلم', en: 'Recipient' },
  merchantBreakdown: { ar: 'تفصيل التجار', en: 'Merchant breakdown' },
  lineItems: { ar: 'بنود الفاتورة', en: 'Invoice lines' },
  summary: { ar: 'الملخص المالي', en: 'Financial summary' },
  reference: { ar: 'المرجع', en: 'Reference' },
  detailsLocked: { ar: 'لا يمكن تعديل الفاتورة بعد دفعها.', en: 'A paid invoice can no longer be edited.' },
  deleteWarning: {
    ar: 'قد يتعذر حذف الفاتورة بحسب حالتها الحالية.',
    en: 'Deletion may be unavailable depending on the invoice status.',
  },
  updateFailed: { ar: 'تعذر تحديث الفاتورة.', en: 'Unable to update invoice.' },
  changedElsewhere: {
    ar: 'تغيّرت الفاتورة في هذه الأثناء. راجع ما أدخلته ثم احفظ مجددًا.',
    en: 'The invoice has changed meanwhile. Check what you entered, then save again.',
  },
  deleteBlocked: {
    ar: 'لا يمكن حذف هذه الفاتورة في حالتها الحالية.',
    en: 'This invoice cannot be deleted in its current state.',
  },
  row: { ar: 'صف', en: 'Row' },
  line: { ar: 'بند', en: 'Line' },
  orders: { ar: 'طلبات', en: 'orders' },
  deliveryRevenue: { ar: 'إيراد التوصيل', en: 'Delivery revenue' },
});

/**
 * Keys have to be written in capitals, because summaryLabel converts the name to upper case before
 * it looks here; a key in mixed case would never be found. Only the case is evened out, not
 * separators: `finalTotal` becomes `FINALTOTAL` and reads "Final total", but `final_total` becomes
 * `FINAL_TOTAL`, matches nothing and is shown as `final_total`. A new amount therefore needs its
 * name in capitals with its underscores or blanks kept exactly as they arrive.
 */
const summaryLabels = copyByLanguage({
  SUBSCRIPTION: { ar: 'الاشتراك', en: 'Subscription' },
  PLATFORMCOMMISSION: { ar: 'عمولة المنصة', en: 'Platform commission' },
  ADJUSTMENTS: { ar: 'التعديلات', en: 'Adjustments' },
  CREDITS: { ar: 'الاعتمادات', en: 'Credits' },
  DISCOUNT: { ar: 'الخصم', en: 'Discount' },
  COUPON: { ar: 'القسيمة', en: 'Coupon' },
  SUBTOTALEXCLVAT: { ar: 'المجموع الفرعي قبل الضريبة', en: 'Subtotal excl. VAT' },
  VATRATE: { ar: 'نسبة ضريبة القيمة المضافة', en: 'VAT rate' },
  VATAMOUNT: { ar: 'قيمة ضريبة القيمة المضافة', en: 'VAT amount' },
  FINALTOTAL: { ar: 'الإجمالي النهائي', en: 'Final total' },
});

/** Label of a named amount on an invoice. One that the app does not know is shown by its name. */
export const summaryLabel = (name: string, language: Language) =>
  knownText(summaryLabels[language], name.toUpperCase()) ?? name;

/**
 * `payNow` and `bankMode` name ways to pay, while `notYet` says that neither is available, so
 * these texts have to change together once one of them works. `noStatements` and
 * `noStatementsHelp` belong together as well: the first says that nothing is payable, the second
 * what will appear in its place. `payoutSummary` is about open invoices, not about money paid out.
 */
export const portalCopy = copyByLanguage({
  subtitle: {
    ar: 'راجع الفواتير المستحقة وبيانات الدفع الخاصة بها.',
    en: 'Review payable invoices and their payment information.',
  },
  noStatements: { ar: 'لا توجد فواتير مستحقة حاليًا.', en: 'No payable invoices are available at the moment.' },
  noStatementsHelp: {
    ar: 'ستظهر الفواتير الجديدة هنا مع المرجع والمبلغ وحالة الدفع.',
    en: 'New invoices will appear here with their reference, amount, and payment status.',
  },
  nextPayable: { ar: 'أقرب فاتورة مستحقة', en: 'Next payable invoice' },
  settlementQueue: { ar: 'قائمة الفواتير', en: 'Invoice queue' },
  bankMode: { ar: 'بوابة البنك', en: 'Bank portal' },
  payNow: { ar: 'الدفع الآن', en: 'Pay now' },
  payoutSummary: { ar: 'فواتير مفتوحة', en: 'Open invoices' },
  notYet: {
    ar: 'الدفع المباشر وبوابة البنك غير متاحين حاليًا.',
    en: 'Direct payment and the bank portal are not available yet.',
  },
});

/**
 * `pending` is a whole sentence about payment instructions here, whereas `pending` in billingCopy
 * is the one-word status of an invoice. Merging the two tables into one object would let the later
 * one silently replace the other's text. The same goes for `title` and `subtitle`, which the other
 * screens' tables define too.
 */
export const paymentViewCopy = copyByLanguage({
  back: { ar: 'العودة إلى بوابة الدفع', en: 'Back to Payment Portal' },
  title: { ar: 'تفاصيل الفاتورة', en: 'Invoice details' },
  subtitle: { ar: 'راجع البيان الرسمي.', en: 'Review the official statement.' },
  pending: {
    ar: 'تعليمات تسديد الفاتورة بانتظار الإعداد.',
    en: 'Payment instructions are pending configuration.',
  },
  detailsMode: { ar: 'وضع التفاصيل', en: 'Details mode' },
  statementSummary: { ar: 'ملخص البيان', en: 'Statement summary' },
  loading: { ar: 'جارٍ تحميل البيان الرسمي...', en: 'Loading official statement...' },
});
