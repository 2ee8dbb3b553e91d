/*
 * Holds the Arabic and English wording for direct requests and turns the codes, fee rules and
 * times of a request into text to show. Each group of codes has its own table, and a lookup
 * function made from it falls back to a neutral text when the code is not found. Timeline events
 * reuse the status table for status changes, and have a fallback of their own. The language is
 * passed in with each call, so nothing here keeps state between calls.
 */
import type { DirectRequestPricingRule, DirectRequestTimelineEvent } from '@/business/directRequests/directRequest';
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';

/** Texts that the customer's and the operator's screens share. */
export const directRequestsCopy = copyByLanguage({
  featureTitle: { ar: 'الطلبات المباشرة', en: 'Direct requests' },
  featureSubtitle: {
    ar: 'اطلب منتجًا أو خدمة غير مدرجة في المتاجر',
    en: 'Request an item or service not listed in stores',
  },
  newRequest: { ar: 'طلب جديد', en: 'New request' },
  history: { ar: 'السجل', en: 'History' },
  details: { ar: 'التفاصيل', en: 'Details' },
  requestSnapshot: { ar: 'ملخص الطلب', en: 'Request snapshot' },
  quoteSummary: { ar: 'ملخص عرض السعر', en: 'Quote summary' },
  accounting: { ar: 'المحاسبة', en: 'Accounting' },
  operations: { ar: 'العمليات', en: 'Operations' },
  emptyCustomer: { ar: 'لا توجد طلبات مباشرة بعد', en: 'No direct requests yet' },
  emptyTenant: { ar: 'لا توجد طلبات مباشرة منشأة حاليًا', en: 'No direct requests created yet' },
  openAccounting: { ar: 'فتح المحاسبة', en: 'Open accounting' },
  collectionPending: { ar: 'بانتظار التحصيل', en: 'Pending collection' },
  submit: { ar: 'إرسال الطلب', en: 'Submit request' },
  approveQuote: { ar: 'قبول عرض السعر', en: 'Approve quote' },
  rejectQuote: { ar: 'رفض عرض السعر', en: 'Reject quote' },
  markUnderReview: { ar: 'بدء المراجعة', en: 'Start review' },
  sendQuote: { ar: 'إرسال عرض السعر', en: 'Send quote' },
  applyStatus: { ar: 'تطبيق الحالة', en: 'Apply status' },
  collectCod: { ar: 'تحصيل الدفع عند التسليم', en: 'Collect COD' },
  totalRequests: { ar: 'إجمالي الطلبات', en: 'Total requests' },
  awaitingApproval: { ar: 'بانتظار الموافقة', en: 'Pending approval' },
  inProgress: { ar: 'قيد المعالجة', en: 'In progress' },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  collected: { ar: 'تم التحصيل', en: 'Collected' },
  quoteBase: { ar: 'أساس عرض السعر', en: 'Base quote' },
  deliveryFee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  quoteTotal: { ar: 'إجمالي عرض السعر', en: 'Total quote' },
  codExpected: { ar: 'المبلغ المتوقع عند التسليم', en: 'Expected COD' },
  codCollected: { ar: 'المبلغ المحصل عند التسليم', en: 'Collected COD' },
  titleField: { ar: 'ما المطلوب؟', en: 'Title' },
  phoneField: { ar: 'الهاتف', en: 'Phone' },
  descriptionField: { ar: 'الوصف', en: 'Description' },
  quantityField: { ar: 'تفاصيل الكمية', en: 'Quantity details' },
  addressField: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  notesField: { ar: 'ملاحظات', en: 'Notes' },
  tenantRule: { ar: 'قاعدة المستأجر', en: 'Tenant rule' },
  fixedRule: { ar: 'رسوم ثابتة', en: 'Fixed fee' },
  percentRule: { ar: 'رسوم بالنسبة المئوية', en: 'Percentage fee' },
  manualRule: { ar: 'رسوم يدوية', en: 'Manual fee' },
  typeField: { ar: 'النوع', en: 'Type' },
  typeNewValue: { ar: 'اكتب القيمة الجديدة.', en: 'Type the new value.' },
  createdAt: { ar: 'تاريخ الإنشاء', en: 'Created' },
  identifier: { ar: 'المعرّف', en: 'ID' },
  noNotes: { ar: 'لا توجد ملاحظات', en: 'No notes' },
  requestFailed: {
    ar: 'تعذر إتمام الطلب. يرجى إعادة المحاولة.',
    en: 'Unable to complete the request. Please try again.',
  },
  notFound: { ar: 'غير موجود', en: 'Not found' },
  invalidRuleValue: {
    ar: 'أدخل قيمة صحيحة غير سالبة. لا يمكن أن تتجاوز النسبة 100.',
    en: 'Enter a valid non-negative value. A percentage cannot exceed 100.',
  },
  settingsConflict: {
    ar: 'تم تغيير هذه الإعدادات من مكان آخر. حُمّلت أحدث القيم؛ راجعها قبل الحفظ مرة أخرى.',
    en: 'These settings changed elsewhere. The latest values were loaded; review them before saving again.',
  },
  saveRule: { ar: 'حفظ القاعدة', en: 'Save rule' },
  noQuoteYet: { ar: 'لا يوجد عرض سعر بعد', en: 'No quote yet' },
});

const unavailable = copyByLanguage({
  label: { ar: 'معلومة غير متاحة', en: 'Information unavailable' },
  date: { ar: 'غير متاح', en: 'Not available' },
});

/**
 * The keys must match the codes that requests carry. timelineTitle looks up its STATUS_ events
 * here too, so a key that is changed or dropped alters both the status label and the timeline.
 */
const statuses = copyByLanguage({
  NEW_DIRECT_REQUEST: { ar: 'طلب مباشر جديد', en: 'New direct request' },
  UNDER_REVIEW: { ar: 'قيد المراجعة', en: 'Under review' },
  PENDING_CUSTOMER_APPROVAL: { ar: 'بانتظار الموافقة', en: 'Pending approval' },
  APPROVED_BY_CUSTOMER: { ar: 'تمت الموافقة من العميل', en: 'Approved by customer' },
  REJECTED_BY_CUSTOMER: { ar: 'رفضه العميل', en: 'Rejected by customer' },
  SOURCING: { ar: 'جارٍ التجهيز', en: 'Sourcing' },
  ON_THE_WAY: { ar: 'قيد المعالجة', en: 'In progress' },
  DELIVERED: { ar: 'تم التسليم', en: 'Delivered' },
  CANCELLED: { ar: 'ملغاة', en: 'Cancelled' },
});

/**
 * The codes APPROVED and REJECTED are also what the customer's decision on a quote is compared
 * with, to tell whether it has been recorded.
 */
const approvalStates = copyByLanguage({
  NOT_REQUESTED: { ar: 'لم يُطلب', en: 'Not requested' },
  PENDING: { ar: 'معلّقة', en: 'Pending' },
  APPROVED: { ar: 'تمت الموافقة', en: 'Approved' },
  REJECTED: { ar: 'مرفوضة', en: 'Rejected' },
});

/**
 * READY_FOR_COLLECTION and COLLECTION_PENDING read the same in both languages, so users cannot
 * tell these two codes apart by their label.
 */
const accountingStatuses = copyByLanguage({
  PENDING_REVIEW: { ar: 'بانتظار المراجعة', en: 'Pending review' },
  AWAITING_CUSTOMER_APPROVAL: { ar: 'بانتظار موافقة العميل', en: 'Awaiting customer approval' },
  READY_FOR_COLLECTION: { ar: 'بانتظار التحصيل', en: 'Pending collection' },
  COLLECTION_PENDING: { ar: 'بانتظار التحصيل', en: 'Pending collection' },
  COLLECTED: { ar: 'تم التحصيل', en: 'Collected' },
  CANCELLED: { ar: 'ملغاة', en: 'Cancelled' },
});

/**
 * The Arabic for CANCELLED is masculine here and feminine in the status and accounting tables, so
 * the entries cannot simply be merged into one.
 */
const codStatuses = copyByLanguage({
  EXPECTED: { ar: 'متوقع', en: 'Expected' },
  COLLECTED: { ar: 'تم التحصيل', en: 'Collected' },
  CANCELLED: { ar: 'ملغى', en: 'Cancelled' },
});

/**
 * OTHER must stay in this table, as timelineTitle uses its text for every event type that is not
 * found.
 */
const events = copyByLanguage({
  REQUEST_SUBMITTED: { ar: 'تم إرسال الطلب', en: 'Request submitted' },
  REQUEST_UNDER_REVIEW: { ar: 'بدأت المراجعة', en: 'Review started' },
  QUOTE_PREPARED: { ar: 'تم إعداد عرض السعر', en: 'Quote prepared' },
  CUSTOMER_APPROVED_QUOTE: { ar: 'تمت الموافقة على عرض السعر', en: 'Quote approved' },
  CUSTOMER_REJECTED_QUOTE: { ar: 'تم رفض عرض السعر', en: 'Quote rejected' },
  COD_COLLECTED: { ar: 'تم تحصيل الدفع عند التسليم', en: 'COD collected' },
  OTHER: { ar: 'تحديث', en: 'Update' },
});

/**
 * Binds one table and returns its lookup. With the status table, 'SOURCING' in English gives
 * 'Sourcing', while a code that is not found gives 'Information unavailable' instead of showing
 * the raw code.
 */
const labelOf = (texts: Record<Language, Record<string, string>>) => (code: string, language: Language) =>
  knownText(texts[language], code) ?? unavailable[language].label;

/**
 * These four calls run while the module loads, so the tables and labelOf have to be declared above
 * them. A const that is read before its declaration throws.
 */
export const localizeDirectRequestStatus = labelOf(statuses);
export const localizeApprovalState = labelOf(approvalStates);
export const localizeDirectRequestAccounting = labelOf(accountingStatuses);
export const localizeDirectRequestCod = labelOf(codStatuses);

/**
 * Status changes carry the new status inside the event type, so they need no entries in the events
 * table.
 */
export function timelineTitle({ type }: DirectRequestTimelineEvent, language: Language): string {
  // For example, 'STATUS_CANCELLED' loses its first seven characters and 'CANCELLED' is looked up
  // as a status, which gives 'Cancelled'. An unknown status ends as 'Information unavailable', not
  // as 'Update'.
  if (type.startsWith('STATUS_')) return localizeDirectRequestStatus(type.slice('STATUS_'.length), language);
  return knownText(events[language], type) ?? events[language].OTHER;
}

/**
 * Puts a fee rule into words. PERCENT and MANUAL are handled first, and any other type is
 * described as a fixed amount.
 */
export function describePricingRule(rule: DirectRequestPricingRule | undefined, language: Language): string {
  // Without a rule of its own, a request is described as following the tenant's rule.
  if (!rule) return directRequestsCopy[language].tenantRule;
  const { type, value, currency } = rule;
  const isArabic = language === 'ar';
  // A value of 10 reads '10% of base quote'. The currency plays no part in a percentage.
  if (type === 'PERCENT') return localeValue(`${value}% ${isArabic ? 'من أساس عرض السعر' : 'of base quote'}`, language);
  // Names neither value nor currency, so a caller that wants to show the amount has to do so
  // itself.
  if (type === 'MANUAL') return isArabic ? 'تم تحديدها يدويًا' : 'Manual override';
  // Number and currency are passed on as one piece before the word for 'fixed' is added, since
  // mixed Arabic and Latin text may otherwise be displayed in another order.
  const fee = inOwnDirection(`${value} ${currency}`);
  return isArabic ? `${fee} ثابتة` : `${fee} fixed`;
}

/**
 * The fallback uses || and not ??, so that an empty string from formatDate also becomes 'Not
 * available'.
 */
export function requestTime(moment: string | undefined, language: Language): string {
  return formatDate(moment, 'dateAndTime', language) || unavailable[language].date;
}
