/*
 * Holds the Arabic and English texts for the relationship screens and for the review of a request.
 * Each table is written text by text, with both languages side by side, and `copyByLanguage` turns
 * it round, so that readers pick the language first and then the key. Status texts stay private
 * behind `relationshipStatus`, since a status comes from the server and may be one that the table
 * does not know. The other two tables are exported and read by key.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

/**
 * One table serves two kinds of status. A request is PENDING, APPROVED or REJECTED, while a link
 * can be set to ACTIVE or SUSPENDED. APPROVED and ACTIVE share their words on purpose of the
 * table's layout: an approved request and the link in force read the same to the user.
 */
const statusCopy = copyByLanguage({
  PENDING: { ar: 'بانتظار المراجعة', en: 'Awaiting review' },
  APPROVED: { ar: 'موافق عليه', en: 'Approved' },
  ACTIVE: { ar: 'موافق عليه', en: 'Approved' },
  SUSPENDED: { ar: 'موقوف', en: 'Suspended' },
  REJECTED: { ar: 'مرفوض', en: 'Rejected' },
});

/**
 * Takes any string, because the schema of a link does not limit its status to a fixed set.
 * 'ACTIVE' in English gives 'Approved'. A status for which `knownText` finds no text is shown with
 * the words for REJECTED, so the result is never empty for want of an entry.
 */
export function relationshipStatus(status: string, language: Language): string {
  return knownText(statusCopy[language], status) ?? statusCopy[language].REJECTED;
}

/**
 * Texts for the overview, for sending requests and for their history. A new entry needs both `ar`
 * and `en`, as the screens read the same key in either language.
 */
export const relationshipsCopy = copyByLanguage({
  title: { ar: 'علاقات المتجر والمستأجرين', en: 'Store and tenant relationships' },
  intro: {
    ar: 'متجر واحد وكتالوج مشترك. لكل مستأجر هامش مستقل وطلبات وتسويات خاصة بعلاقته.',
    en: 'One store and a shared catalog. Each tenant has separate markup, orders and settlements for its relationship.',
  },
  unread: { ar: 'تعذر تحميل العلاقات.', en: 'Unable to load the relationships.' },
  reload: { ar: 'إعادة تحميل العلاقات', en: 'Reload relationships' },
  failed: {
    ar: 'تعذر إتمام الطلب. راجع الاختيار وإعداد الهامش ثم حاول مجددًا.',
    en: 'Unable to complete the request. Check the selection and markup settings, then retry.',
  },
  saved: { ar: 'تم حفظ الطلب بنجاح.', en: 'Request saved successfully.' },

  linkedStores: { ar: 'المتاجر المرتبطة', en: 'Linked stores' },
  suspensionNote: {
    ar: 'يؤثر الإيقاف على الطلبات الجديدة لدى هذا المستأجر فقط. يبقى سجل الطلبات والتسويات محفوظًا.',
    en: 'Suspension affects new orders for this tenant only. Order and settlement history is retained.',
  },
  suspend: { ar: 'إيقاف العلاقة', en: 'Suspend relationship' },
  reactivate: { ar: 'إعادة تفعيل العلاقة', en: 'Reactivate relationship' },

  openWorkspace: { ar: 'عرض طلبات وتسويات هذا المستأجر', en: 'Open this tenant’s orders and settlements' },
  offer: { ar: 'اختر المستأجرين ضمن منطقة المتجر', en: 'Choose tenants in the store service area' },
  noOffer: {
    ar: 'لا يوجد مستأجر إضافي متاح حاليًا في منطقة المتجر.',
    en: 'No additional tenant is currently available in the store service area.',
  },
  request: { ar: 'إرسال طلب الربط', en: 'Request relationships' },
  sending: { ar: 'جارٍ الإرسال…', en: 'Sending…' },

  history: { ar: 'الطلبات وسجل المراجعة', en: 'Requests and review history' },
  noRequest: { ar: 'لا توجد طلبات ربط بعد.', en: 'No relationship requests yet.' },
  showAll: { ar: 'عرض كل الطلبات', en: 'Show all requests' },
  unavailable: {
    ar: 'هذا الطلب غير متاح ضمن سجل حسابك.',
    en: 'This request is unavailable in your account history.',
  },
  requestTitle: { ar: 'طلب ربط متجر', en: 'Store relationship request' },
  resubmission: { ar: 'إعادة تقديم بعد طلب سابق', en: 'Resubmission after an earlier request' },
  review: { ar: 'مراجعة الطلب', en: 'Review request' },
});

/**
 * Kept apart from `relationshipsCopy`, which also has `title` and `failed` but with other words.
 * `decided` ends with a colon, so it expects the status to follow it.
 */
export const reviewCopy = copyByLanguage({
  title: { ar: 'مراجعة طلب الربط', en: 'Review relationship request' },
  decided: { ar: 'بُتّ في هذا الطلب من قبل:', en: 'This request has been decided already:' },
  markup: { ar: 'هامش هذا المستأجر فقط', en: 'Markup for this tenant only' },
  failed: {
    ar: 'تعذر حفظ القرار. تحقق من إعداد رسوم المنصة والهامش وحاول مجددًا.',
    en: 'Unable to save the decision. Check platform fee and markup settings and retry.',
  },
  approve: { ar: 'الموافقة وربط المتجر', en: 'Approve and link store' },
  reason: { ar: 'سبب الرفض', en: 'Rejection reason' },
  reasonPlaceholder: { ar: 'سبب الرفض عند رفض الطلب', en: 'Reason if rejecting this request' },
  reject: { ar: 'رفض الطلب مع حفظ السبب', en: 'Reject with reason' },
});
