/*
 * Turns ticket codes into Arabic or English labels and holds the texts for answering and changing
 * a ticket. The label functions come from one factory, so they share the same lookup: the code is
 * put in capitals, searched in the table of the language, and replaced by a general label if it is
 * not there. Screens can therefore pass on codes from the server as they are. The hints for the
 * answer field depend on the ticket's source and status, and take their words from the shared
 * action texts.
 */
import type { SupportStatus } from '@/business/support/ticket';
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';

/** Labels for codes in any letter case, with a general label for codes that the app does not know. */
function labels<Code extends string>(table: CopyTable<Code>, other: Record<Language, string>) {
  // Built once for each label function and kept in its closure, so a lookup does not build the
  // table again.
  const texts = copyByLanguage(table);
  // Table keys must be in capitals, as the code is converted before the search. For example,
  // "waiting_customer" finds WAITING_CUSTOMER and gives "Awaiting customer" in English. A null or
  // undefined code is first turned into an empty string, so that the conversion cannot fail, and
  // ends at the general label.
  return (code: string | null | undefined, language: Language) =>
    knownText(texts[language], (code ?? '').toUpperCase()) ?? other[language];
}

/**
 * A status that is added here gets a text only. `TicketBadge` picks the colour by itself and shows
 * a status it does not name as a warning, and `answerHints` has its own rule for locked tickets.
 */
export const statusLabel = labels(
  {
    NEW: { ar: 'جديدة', en: 'New' },
    OPEN: { ar: 'مفتوحة', en: 'Open' },
    WAITING_CUSTOMER: { ar: 'بانتظار العميل', en: 'Awaiting customer' },
    WAITING_THIRD_PARTY: { ar: 'بانتظار طرف ثالث', en: 'Awaiting third party' },
    WAITING_INTERNAL: { ar: 'بانتظار فريق الدعم', en: 'Awaiting support team' },
    UNDER_REVIEW: { ar: 'قيد المراجعة', en: 'Under review' },
    IN_PROGRESS: { ar: 'قيد المعالجة', en: 'In progress' },
    RESOLVED: { ar: 'تم الحل', en: 'Resolved' },
    CLOSED: { ar: 'مغلقة', en: 'Closed' },
  },
  { ar: 'حالة غير معروفة', en: 'Unknown status' },
);

/**
 * The letter case matters here too: a ticket with priority "low" is shown as "Low".
 */
export const priorityLabel = labels(
  {
    LOW: { ar: 'منخفضة', en: 'Low' },
    MEDIUM: { ar: 'متوسطة', en: 'Medium' },
    HIGH: { ar: 'مرتفعة', en: 'High' },
    URGENT: { ar: 'عاجلة', en: 'Urgent' },
  },
  { ar: 'غير محددة', en: 'Not specified' },
);

/** The source of a ticket, and the author of a message without a name. */
export const sourceTypeLabel = labels(
  {
    CUSTOMER: { ar: 'عميل', en: 'Customer' },
    DRIVER: { ar: 'سائق', en: 'Driver' },
    MERCHANT: { ar: 'تاجر', en: 'Merchant' },
    TENANT: { ar: 'مستأجر', en: 'Tenant' },
    SUPPORT: { ar: 'دعم', en: 'Support' },
    CUSTOMER_APP: { ar: 'تطبيق العميل', en: 'Customer app' },
    DRIVER_APP: { ar: 'تطبيق السائق', en: 'Driver app' },
    MERCHANT_APP: { ar: 'تطبيق التاجر', en: 'Merchant app' },
    MERCHANT_PORTAL: { ar: 'بوابة التاجر', en: 'Merchant portal' },
    TENANT_PORTAL: { ar: 'بوابة التينانت', en: 'Tenant portal' },
    SUPPORT_PORTAL: { ar: 'بوابة الدعم', en: 'Support portal' },
  },
  { ar: 'أخرى', en: 'Other' },
);

/** The categories that customers choose from. */
export const categoryLabel = labels(
  {
    ORDER: { ar: 'الطلبات', en: 'Orders' },
    DELIVERY: { ar: 'التوصيل', en: 'Delivery' },
    PAYMENT: { ar: 'الدفع', en: 'Payment' },
    ACCOUNT: { ar: 'الحساب', en: 'Account' },
  },
  { ar: 'استفسار عام', en: 'General enquiry' },
);

/** Texts of all screens on which a ticket is answered or changed. */
export const supportActionCopy = copyByLanguage({
  caseTitle: { ar: 'حالة الدعم', en: 'Support case' },
  failed: {
    ar: 'لم يتم تأكيد حفظ التغيير. تحقق من الاتصال وحدّث التذكرة قبل إعادة المحاولة.',
    en: 'The change was not confirmed. Check your connection and refresh the ticket before retrying.',
  },
  conflict: {
    ar: 'تغيرت التذكرة منذ فتح المحرر. لم يُحفظ هذا التغيير ولم يُعَد إرساله. راجع أحدث بياناتها قبل المحاولة مجدداً.',
    en: 'This ticket changed since the editor opened. This change was not saved or resent. Review the latest details before trying again.',
  },
  unsent: { ar: 'ردك لم يُرسَل بعد', en: 'Your answer is not sent yet' },
  reviewLatest: {
    ar: 'راجعت أحدث البيانات، استخدم النسخة الحالية',
    en: 'I reviewed the latest details: use this version',
  },
  retry: { ar: 'إعادة التحميل', en: 'Refresh' },
  allTickets: { ar: 'عرض التذاكر المتاحة', en: 'View available tickets' },
  unavailable: {
    ar: 'التذكرة المطلوبة غير متاحة لهذا الحساب.',
    en: 'The requested ticket is unavailable for this account.',
  },
  escalationUnavailable: {
    ar: 'تصعيد التذكرة القائمة غير متاح لدور الدعم في الخدمة الحالية. يتطلب تمكينه قرار المالك. لم تُغيّر التذكرة ولم تُنشأ تذكرة بديلة.',
    en: 'The current service does not allow Support to escalate an existing ticket. Enabling this needs an owner decision. No ticket was changed or created as a replacement.',
  },
  alreadyEscalated: {
    ar: 'هذه التذكرة مصعّدة بالفعل بحسب الخادم.',
    en: 'The server already marks this ticket as escalated.',
  },
  noteRequired: {
    ar: 'أضف ملاحظة تشرح التحديث قبل الحفظ.',
    en: 'Add a note explaining the update before saving.',
  },
  resolutionRequired: {
    ar: 'أدخل تفاصيل الحل قبل تأكيد الحالة: تم الحل.',
    en: 'Enter the resolution details before confirming the resolved status.',
  },
  readByReporter: {
    ar: 'من فتح التذكرة يقرأ ما تكتبه هنا.',
    en: 'Whoever opened the ticket reads what you write here.',
  },
  toAskStore: {
    ar: 'لتطرح سؤالًا على المتجر، اختر «قيد المراجعة».',
    en: 'To ask it something, choose Under review.',
  },
  resolutionHint: { ar: 'اشرح الحل الذي تم التحقق منه', en: 'Explain the verified resolution' },
  saveUpdate: { ar: 'تأكيد التحديث', en: 'Confirm update' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  relatedOrder: { ar: 'الطلب المرتبط', en: 'Related order' },
  resolution: { ar: 'تفاصيل الحل', en: 'Resolution details' },
});

/** Help below the field for an answer. Stores cannot reply while their ticket is in progress or waits for somebody. */
export function answerHints(sourceType: string, status: SupportStatus, language: Language): string[] {
  const { readByReporter, toAskStore } = supportActionCopy[language];
  // The prefix covers the customer, third party and internal variants, and any later status that
  // begins with WAITING_ would count as locked too. UNDER_REVIEW does not, which is why the second
  // hint can point stores to it.
  const isLocked = status === 'IN_PROGRESS' || status.startsWith('WAITING_');
  // The result has at least one hint, and the one about who reads the answer comes first.
  // "merchant" with IN_PROGRESS gives both hints, while "merchant" with OPEN gives one.
  return sourceType.toUpperCase() === 'MERCHANT' && isLocked ? [readByReporter, toAskStore] : [readByReporter];
}
