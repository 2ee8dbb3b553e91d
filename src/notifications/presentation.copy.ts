/*
 * Holds the Arabic and English wording for notifications that arrive without a text, as a key or
 * in fixed English. The tables are searched by the text that was sent, so their keys must match it
 * exactly, while the values are what the user reads. The two functions build sentences about a
 * ticket around its reference.
 */
import type { Language } from '@/core/market';
import type { CopyTable } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';

/** Texts for notifications without a text, and for those whose text is a key. */
export const fixedTexts = {
  title: { ar: 'إشعار', en: 'Notification' },
  body: { ar: 'تفاصيل الإشعار غير متاحة.', en: 'Notification details are unavailable.' },
  'notifications.deviceSecurity.title': { ar: 'تنبيه أمان جهاز', en: 'Device security alert' },
  'notifications.deviceSecurity.body': {
    ar: 'تم الإبلاغ عن حدث أمان لجهاز تاجر. راجع تفاصيل الجهاز.',
    en: 'A security event was reported for a merchant device. Review the device details.',
  },
} satisfies CopyTable<string>;

/** Texts that the server always sends in English. */
export const knownTitles = {
  'Support Update': { ar: 'تحديث الدعم', en: 'Support update' },
  'Ticket escalated to platform support': {
    ar: 'تم تصعيد التذكرة إلى دعم المنصة',
    en: 'Ticket escalated to platform support',
  },
  'Delivery Arrived': { ar: 'وصل التسليم', en: 'Delivery arrived' },
  'Mission Completed': { ar: 'اكتملت المهمة', en: 'Mission completed' },
} satisfies CopyTable<string>;

/**
 * Each key is a whole body, including its last full stop. A body that differs by one character is
 * not found here.
 */
export const knownBodies = {
  'Your pilot has reached the destination. Please confirm receipt to finalize.': {
    ar: 'وصل السائق إلى الوجهة. يرجى تأكيد الاستلام لإتمام العملية.',
    en: 'Your pilot has reached the destination. Please confirm receipt to finalize.',
  },
  'Fulfillment confirmed by customer. Settlement processed.': {
    ar: 'تم تأكيد التسليم من العميل. تمت معالجة التسوية.',
    en: 'Fulfillment confirmed by customer. Settlement processed.',
  },
} satisfies CopyTable<string>;

/**
 * The English values are in lower case because they end a sentence: "Ticket #T-9 status is now
 * awaiting customer."
 */
export const ticketStates = {
  OPEN: { ar: 'مفتوحة', en: 'open' },
  WAITING_CUSTOMER: { ar: 'بانتظار العميل', en: 'awaiting customer' },
  WAITING_THIRD_PARTY: { ar: 'بانتظار طرف ثالث', en: 'awaiting third party' },
  UNDER_REVIEW: { ar: 'قيد المراجعة', en: 'under review' },
  NEW: { ar: 'جديدة', en: 'new' },
  IN_PROGRESS: { ar: 'قيد المعالجة', en: 'in progress' },
  RESOLVED: { ar: 'محلولة', en: 'resolved' },
  CLOSED: { ar: 'مغلقة', en: 'closed' },
} satisfies CopyTable<string>;

/**
 * `ticket` includes its "#". `status` is the word already translated for one language, so the
 * caller must take the sentence of that same language. Without a status, the sentence says that it
 * is unavailable.
 */
export function ticketStatus(ticket: string, status: string | undefined): Record<Language, string> {
  // Sets the reference between U+2066 and U+2069, so that "#T-9" keeps its order inside a
  // right-to-left sentence.
  const inArabic = inOwnDirection(ticket);
  return status
    ? { ar: `أصبحت التذكرة ${inArabic} ${status}.`, en: `Ticket ${ticket} status is now ${status}.` }
    : { ar: `حالة التذكرة ${inArabic} غير متاحة.`, en: `Ticket ${ticket} status is unavailable.` };
}

/**
 * Exists in Arabic alone, because the English body is shown as it was sent.
 */
export const ticketEscalated = (ticket: string) => `تم تصعيد التذكرة ${inOwnDirection(ticket)} إلى مراجعة المنصة.`;
