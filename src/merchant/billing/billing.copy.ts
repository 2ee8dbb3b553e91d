/*
 * Holds the Arabic and English texts of the billing screen, its cards and the statement sheet.
 * Each table is written with both languages side by side under one key and passed through
 * copyByLanguage, after which the code reads it by language first, as in
 * billingCopy[language].title. The small tables are keyed by values of the data or the filter, so
 * their keys are part of the program and cannot be renamed like plain wording.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Several texts state what the code does and have to change with it. `figuresHoldAll` is true
 * because the figures get the whole summary, and `pdfHoldsAll` because the PDF request carries the
 * period and channel but neither status nor search. Labels such as `deliveredOrders` serve the
 * figures, the statement card and the sheet alike, so new wording shows in all three. `paidAt`
 * labels the day on which the store confirmed the receipt, not the day of the transfer.
 */
export const billingCopy = copyByLanguage({
  title: { ar: 'تسويات المتجر', en: 'Merchant settlements' },
  subtitle: {
    ar: 'راجع المبيعات والرسوم والمبالغ الصافية المستحقة لمتجرك.',
    en: 'Review sales, fees, and net amounts due to your store.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  rangeTitle: { ar: 'الفترة', en: 'Range' },
  customFrom: { ar: 'من (YYYY-MM-DD)', en: 'From (YYYY-MM-DD)' },
  customTo: { ar: 'إلى (YYYY-MM-DD)', en: 'To (YYYY-MM-DD)' },
  invalidDays: {
    ar: 'اكتب يومين صحيحين، الأول قبل الثاني، خلال سنة واحدة.',
    en: 'Write two days, the first one first, within a year.',
  },
  applyRange: { ar: 'تطبيق الفترة', en: 'Apply range' },
  channelTitle: { ar: 'قناة الدفع', en: 'Payment channel' },
  statusTitle: { ar: 'حالة التسوية', en: 'Settlement status' },
  searchPlaceholder: {
    ar: 'ابحث بالكشف أو الطلب أو السائق...',
    en: 'Search by statement, order, or driver...',
  },
  gross: { ar: 'إجمالي المبيعات المؤهلة', en: 'Gross eligible sales' },
  tenantMarkup: { ar: 'هامش المشغّل', en: 'Tenant markup' },
  deliveryFee: { ar: 'التوصيل والخصومات', en: 'Delivery and discounts' },
  merchantNet: { ar: 'صافي التاجر', en: 'Merchant net' },
  deliveredOrders: { ar: 'الطلبات المسلّمة', en: 'Delivered orders' },
  onlineGross: { ar: 'إجمالي الدفع الإلكتروني', en: 'Online payment total' },
  codGross: { ar: 'إجمالي الدفع عند التسليم', en: 'Cash on delivery total' },
  statementCount: { ar: 'عدد الكشوف', en: 'Statement count' },
  noDescription: {
    ar: 'تعرض هذه الصفحة المبالغ المسجلة للطلبات المسلّمة خلال الفترة المحددة.',
    en: 'This page shows recorded amounts for delivered orders in the selected period.',
  },
  statements: { ar: 'كشوف التسوية', en: 'Settlement statements' },
  settlements: { ar: 'سجل الطلبات المؤهلة', en: 'Eligible order ledger' },
  noResults: { ar: 'لا توجد نتائج تطابق عوامل التصفية الحالية.', en: 'No results match the current filters.' },
  noStatements: { ar: 'لا توجد كشوف تسوية لهذه الفترة بعد.', en: 'No settlement statements for this range yet.' },
  noLedger: { ar: 'لا توجد أسطر مالية لهذه الفترة بعد.', en: 'No financial rows for this range yet.' },
  error: { ar: 'تعذر تحميل التسويات', en: 'Unable to load settlements' },
  openDetail: { ar: 'فتح الكشف', en: 'Open statement' },
  openOrder: { ar: 'فتح الطلب', en: 'Open order' },
  statementReference: { ar: 'مرجع الكشف', en: 'Statement reference' },
  period: { ar: 'الفترة', en: 'Period' },
  status: { ar: 'الحالة', en: 'Status' },
  merchantIdentity: { ar: 'هوية التاجر', en: 'Merchant identity' },
  dueAt: { ar: 'تاريخ الاستحقاق', en: 'Due at' },
  paidAt: { ar: 'تاريخ تأكيد الاستلام', en: 'Receipt confirmed at' },
  order: { ar: 'الطلب', en: 'Order' },
  createdAt: { ar: 'تاريخ الإنشاء', en: 'Created at' },
  deliveredAt: { ar: 'تاريخ التسليم', en: 'Delivered at' },
  paymentMethod: { ar: 'طريقة الدفع', en: 'Payment method' },
  paymentChannel: { ar: 'قناة الدفع', en: 'Payment channel' },
  driver: { ar: 'السائق', en: 'Driver' },
  customerTotal: { ar: 'إجمالي العميل', en: 'Customer total' },
  financialDocuments: { ar: 'المستندات المالية', en: 'Financial documents' },
  documentHint: {
    ar: 'افتح مستندات التسوية أو شاركها عند الحاجة.',
    en: 'Open or share settlement documents when needed.',
  },
  pdfHoldsAll: {
    ar: 'يضم ملف PDF كل طلبات الفترة وقناة الدفع، أما الحالة والبحث فلا يسريان إلا على ملف CSV.',
    en: 'The PDF has all orders of the period and channel; status and search narrow only the CSV.',
  },
  figuresHoldAll: {
    ar: 'تشمل هذه الأرقام الفترة كلها، ولا تغيّرها التصفية أو البحث.',
    en: 'These figures are for the whole period; filters and search do not change them.',
  },
  exportCsv: { ar: 'تصدير CSV', en: 'Export CSV' },
  unableToOpenDocument: { ar: 'تعذر فتح المستند', en: 'Unable to open document' },
  notReady: { ar: 'المستند غير متاح الآن. حاول بعد قليل.', en: 'The document is not available now. Try again later.' },
  pdfAndExport: { ar: 'PDF والتصدير', en: 'PDF and export' },
  statementPdf: { ar: 'كشف PDF', en: 'Statement PDF' },
  settlementPdf: { ar: 'تسوية PDF', en: 'Settlement PDF' },
});

/**
 * Keys that begin with a digit need the quotes; 'custom' is also the range that the statement
 * sheet asks for with its own two days.
 */
export const billingRangeCopy = copyByLanguage({
  // Not "today": the server counts 24 hours back from now, which in the morning is mostly yesterday.
  '24h': { ar: '24 ساعة', en: '24h' },
  '7d': { ar: '7 أيام', en: '7d' },
  '30d': { ar: '30 يومًا', en: '30d' },
  month: { ar: 'هذا الشهر', en: 'This month' },
  custom: { ar: 'مخصصة', en: 'Custom' },
});

/**
 * The keys are the channel values of the filter, not those of the server: the tests expect 'COD'
 * to find the orders whose payment channel is 'CASH'.
 */
export const billingChannelCopy = copyByLanguage({
  ALL: { ar: 'الكل', en: 'All' },
  ONLINE: { ar: 'الدفع الإلكتروني', en: 'Online payment' },
  COD: { ar: 'الدفع عند التسليم', en: 'Cash on delivery' },
});

/**
 * The store's simpler view of the raw statuses in the next table. By the tests, PENDING finds an
 * OPEN statement, PAID one that waits for the store's confirmation, and SETTLED a confirmed one.
 * An order that no statement covers counts as PENDING.
 */
export const billingStatusCopy = copyByLanguage({
  ALL: { ar: 'كل الحالات', en: 'All statuses' },
  PENDING: { ar: 'قيد الانتظار', en: 'Pending' },
  PAID: { ar: 'مدفوعة بانتظار التأكيد', en: 'Paid awaiting confirmation' },
  SETTLED: { ar: 'تمت التسوية', en: 'Settled' },
});

/**
 * Keyed by the raw status and looked up without a fallback by the statement card and the sheet. A
 * further status needs an entry here, or its label would be undefined.
 */
export const statementStatusCopy = copyByLanguage({
  OPEN: { ar: 'مفتوحة', en: 'Open' },
  MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM: {
    ar: 'بانتظار تأكيد التاجر',
    en: 'Waiting for merchant confirmation',
  },
  CONFIRMED_RECEIVED_BY_STORE: { ar: 'تمت التسوية', en: 'Settled' },
});

/**
 * `title`, `hint`, `empty` and `error` belong to the orders in the statement sheet. The hint is
 * needed there because those rows are read by period while the totals above them are recorded on
 * the statement. `delivered` is also the badge of each order card, on the main screen as well.
 */
export const settlementDetailStateCopy = copyByLanguage({
  title: { ar: 'الطلبات المؤهلة حاليًا خلال الفترة', en: 'Currently eligible orders in this period' },
  hint: {
    ar: 'توضح الأسطر الأهلية الحالية للطلبات خلال الفترة المحددة، وليست قائمة تاريخية ثابتة لطلبات الكشف. قد تختلف عن إجماليات الكشف المسجلة أعلاه.',
    en: 'These rows reflect current eligibility in the selected period, not immutable historical statement membership. They may differ from the recorded statement totals above.',
  },
  empty: {
    ar: 'لا توجد طلبات مؤهلة حاليًا خلال هذه الفترة.',
    en: 'No currently eligible orders in this period.',
  },
  error: { ar: 'تعذر تحميل تفاصيل الكشف.', en: 'Unable to load statement details.' },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  unavailable: { ar: 'غير متاح', en: 'Unavailable' },
});
