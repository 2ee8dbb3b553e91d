/*
 * Turns status codes into labels in Arabic or English. The tables are grouped by what the codes
 * belong to, then merged into one lookup by language. `localizeTenantStatusLabel` first brings a
 * code into the spelling of the keys and then looks it up, with a dash for no status and a fixed
 * text for an unknown one.
 */
import type { OrderStatus } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';

/**
 * `satisfies` checks the table against the order statuses but keeps its own inferred type for the
 * merge below. The labels must differ from each other within a language, and from the text for an
 * unknown status; a test compares them.
 */
const orderStatuses = {
  CREATED: { ar: 'تم الإنشاء', en: 'Created' },
  NEW_ORDER: { ar: 'طلب جديد', en: 'New order' },
  PENDING_STORE_CONFIRMATION: { ar: 'بانتظار المتجر', en: 'Awaiting store' },
  ACCEPTED: { ar: 'مقبول', en: 'Accepted' },
  PREPARING: { ar: 'قيد التحضير', en: 'Preparing' },
  READY: { ar: 'جاهز', en: 'Ready' },
  ASSIGNED: { ar: 'مسند', en: 'Assigned' },
  PICKED_UP: { ar: 'تم الاستلام', en: 'Picked up' },
  ON_THE_WAY: { ar: 'قيد التوصيل', en: 'In transit' },
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: { ar: 'بانتظار العميل', en: 'Awaiting customer' },
  DELIVERED: { ar: 'تم التسليم', en: 'Delivered' },
  COMPLETED: { ar: 'مكتمل', en: 'Completed' },
  REJECTED: { ar: 'مرفوض', en: 'Rejected' },
  CANCELLED: { ar: 'ملغى', en: 'Cancelled' },
  EXPIRED: { ar: 'منتهي', en: 'Expired' },
  MISSED: { ar: 'طلب فائت', en: 'Missed order' },
} satisfies CopyTable<OrderStatus>;

/** Besides accepted and rejected, how a store's decision about an order can end. */
const storeDecisions = {
  TIMEOUT: { ar: 'لم يرد المتجر في الوقت المحدد', en: 'The store did not answer in time' },
};

/**
 * Codes may share a label here: `VOIDED` and `CANCELED` read the same in Arabic. `CANCELED` with
 * one L is a key of its own beside the `CANCELLED` of orders, since the lookup does not even out
 * spellings.
 */
const paymentStatuses = {
  PAID: { ar: 'مدفوع', en: 'Paid' },
  UNPAID: { ar: 'غير مدفوع', en: 'Unpaid' },
  COD: { ar: 'الدفع عند التسليم', en: 'Cash on delivery' },
  AUTHORIZED: { ar: 'مصرح به', en: 'Authorized' },
  HELD: { ar: 'محجوز', en: 'On hold' },
  CAPTURED: { ar: 'مؤكد', en: 'Captured' },
  VOIDED: { ar: 'ملغى', en: 'Voided' },
  CANCELED: { ar: 'ملغى', en: 'Canceled' },
  REFUND_PENDING: { ar: 'بانتظار الاسترداد', en: 'Refund pending' },
  REFUNDING: { ar: 'قيد الاسترداد', en: 'Refunding' },
  REFUNDED: { ar: 'مسترد', en: 'Refunded' },
  FAILED: { ar: 'فشل الدفع', en: 'Failed' },
};

/** Statuses of people, stores, applications, invoices and payouts. */
const otherStatuses = {
  OPEN: { ar: 'مفتوح', en: 'Open' },
  CLOSED: { ar: 'مغلق', en: 'Closed' },
  ACTIVE: { ar: 'نشط', en: 'Active' },
  INACTIVE: { ar: 'غير نشط', en: 'Inactive' },
  PENDING: { ar: 'بانتظار المعالجة', en: 'Pending' },
  APPROVED: { ar: 'مقبول', en: 'Approved' },
  DRAFT: { ar: 'مسودة', en: 'Draft' },
  IN_PROGRESS: { ar: 'قيد المعالجة', en: 'In progress' },
  ISSUED: { ar: 'صادر', en: 'Issued' },
  WAITING_APPROVAL: { ar: 'بانتظار المعالجة', en: 'Waiting approval' },
  AWAITING_DRIVER_APPROVAL: { ar: 'بانتظار السائق', en: 'Awaiting driver approval' },
  PAID_CONFIRMED: { ar: 'مدفوع', en: 'Paid confirmed' },
  SETTLED: { ar: 'مسدد', en: 'Settled' },
  PAID_CONFIRMED_BY_SUPERADMIN: { ar: 'مدفوع', en: 'Paid' },
  PAYMENT_SUBMITTED_BY_TENANT: { ar: 'أُرسل الدفع وينتظر التأكيد', en: 'Payment sent, awaiting confirmation' },
  WAITING_CONFIRMATION: { ar: 'بانتظار التأكيد', en: 'Awaiting confirmation' },
  AWAITING_VERIFICATION: { ar: 'بانتظار التحقق', en: 'Awaiting verification' },
  PROCESSING: { ar: 'قيد المعالجة', en: 'Processing' },
  OVERDUE: { ar: 'متأخر السداد', en: 'Overdue' },
};

/**
 * The merged table does not know which kind of thing a code belongs to. If two tables had the same
 * key, the later one would silently win, so a new code must not reuse a key with another meaning.
 */
const labels = copyByLanguage({ ...orderStatuses, ...storeDecisions, ...paymentStatuses, ...otherStatuses });
/**
 * Kept apart from the tables, so that it is a fallback and not the label of a code.
 */
const unknown: Record<Language, string> = { ar: 'حالة غير معروفة', en: 'Unknown status' };

/** The label of any status code. The server may use codes that the app does not know, and writes some differently. */
export function localizeTenantStatusLabel(status: string | null | undefined, language: Language): string {
  // "Paid - Confirmed" becomes `PAID_CONFIRMED`: a whole run of spaces and hyphens turns into one
  // underscore. Trimming must come first, or " picked-up " would become `_PICKED_UP_` and match no
  // key.
  const code = (status ?? '')
    .trim()
    .replace(/[\s-]+/g, '_')
    .toUpperCase();
  // Null, undefined, an empty text and one of mere spaces all end here, so "no status" stays
  // distinct from "unknown status".
  if (!code) return '-';
  return knownText(labels[language], code) ?? unknown[language];
}
