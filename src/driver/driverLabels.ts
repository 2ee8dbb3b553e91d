/*
 * Turns the codes that orders, payouts and presence carry into words for the driver, in his
 * language. Statuses and payment methods arrive as loose text, so they are first brought into one
 * written form and then looked up, with a general text for those that are not known. Presence has
 * a closed set of states and is looked up directly. The last two functions format a moment and sum
 * up a read as one word.
 */
import type { DriverPresence } from '@/business/drivers/presence';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { hasApiErrorCode } from '@/core/apiError';
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { driverPortalLabel } from './driver.copy';

const missionStatuses = copyByLanguage({
  CREATED: { ar: 'تم الإنشاء', en: 'Created' },
  NEW_ORDER: { ar: 'جديدة', en: 'New' },
  PENDING_STORE_CONFIRMATION: { ar: 'بانتظار تأكيد التاجر', en: 'Awaiting merchant confirmation' },
  PREPARING: { ar: 'قيد التحضير', en: 'Preparing' },
  READY: { ar: 'جاهزة', en: 'Ready' },
  ASSIGNED: { ar: 'تم الإسناد', en: 'Assigned' },
  ACCEPTED: { ar: 'تم القبول', en: 'Accepted' },
  PICKED_UP: { ar: 'تم الاستلام', en: 'Picked up' },
  ON_THE_WAY: { ar: 'في الطريق', en: 'On the way' },
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: {
    ar: 'بانتظار تأكيد العميل',
    en: 'Awaiting customer confirmation',
  },
  DELIVERED: { ar: 'تم التسليم', en: 'Delivered' },
  COMPLETED: { ar: 'مكتملة', en: 'Completed' },
  REJECTED: { ar: 'مرفوضة', en: 'Rejected' },
  MISSED: { ar: 'فائتة', en: 'Missed' },
  CANCELLED: { ar: 'ملغاة', en: 'Cancelled' },
  EXPIRED: { ar: 'منتهية الصلاحية', en: 'Expired' },
} satisfies CopyTable<OrderStatus>);

/**
 * Unlike the other two status tables, this one is not checked against a type, so the compiler does
 * not report a missing code; the driver would read "Unknown status". The two PAID_BY_ codes share
 * a text, so he does not see which of them applies.
 */
const payoutStatuses = copyByLanguage({
  ISSUED: { ar: 'تم الإصدار', en: 'Issued' },
  PUBLISHED: { ar: 'منشور', en: 'Published' },
  WAITING_APPROVAL: { ar: 'بانتظار تأكيدك', en: 'Waiting for your confirmation' },
  PAID_BY_TENANT: { ar: 'تم الدفع من مؤسستك', en: 'Paid by your organisation' },
  PAID_BY_KORAL: { ar: 'تم الدفع من مؤسستك', en: 'Paid by your organisation' },
  PAID_CONFIRMED: { ar: 'تم تأكيد الدفع', en: 'Paid confirmed' },
  SETTLED: { ar: 'تمت التسوية', en: 'Settled' },
  CANCELLED: { ar: 'ملغى', en: 'Cancelled' },
});

const presenceStates = copyByLanguage({
  AVAILABLE: { ar: 'متاح', en: 'Available' },
  BUSY: { ar: 'مشغول', en: 'Busy' },
  OUTSIDE_COVERAGE: { ar: 'خارج نطاق الخدمة', en: 'Outside service area' },
  OFFLINE: { ar: 'غير متصل', en: 'Offline' },
  SUSPENDED: { ar: 'موقوف', en: 'Suspended' },
} satisfies CopyTable<DriverPresence['availabilityState']>);

const general = copyByLanguage({
  unknownStatus: { ar: 'حالة غير معروفة', en: 'Unknown status' },
  cash: { ar: 'الدفع عند التسليم', en: 'Cash on delivery' },
  online: { ar: 'الدفع الإلكتروني', en: 'Online payment' },
  otherPayment: { ar: 'طريقة دفع أخرى', en: 'Other payment method' },
});

/**
 * A missing code becomes an empty string, which matches no entry and so takes the same path as an
 * unknown code.
 */
const inCodeForm = (text: string | null | undefined) => (text ?? '').trim().toUpperCase();

export function localizeDriverMissionStatus(status: string | null | undefined, language: Language): string {
  return knownText(missionStatuses[language], inCodeForm(status)) ?? general[language].unknownStatus;
}

export function localizeDriverPayoutStatus(status: string | null | undefined, language: Language): string {
  return knownText(payoutStatuses[language], inCodeForm(status)) ?? general[language].unknownStatus;
}

/** An order without a method does not read "Online payment": the driver would take it for paid and collect nothing. */
export function localizeDriverPaymentMethod(method: string | null | undefined, language: Language): string {
  const { cash, online, otherPayment } = general[language];
  const code = inCodeForm(method);
  // Several spellings lead to one label: ' cash ' becomes 'CASH' and reads "Cash on delivery". A
  // missing method passes both lists and ends as "Other payment method".
  if (['COD', 'CASH', 'CASH_ON_DELIVERY'].includes(code)) return cash;
  return ['ONLINE', 'CARD', 'ONLINE_PAYMENT'].includes(code) ? online : otherPayment;
}

export function localizePresence(
  presence: Pick<DriverPresence, 'availabilityState'> | undefined,
  language: Language,
): string {
  // Until the presence is known, the driver is shown as offline.
  return presenceStates[language][presence?.availabilityState ?? 'OFFLINE'];
}

export function formatDriverDateTime(moment: string | null | undefined, language: Language = 'ar'): string {
  // The || also replaces an empty string, which ?? would let through as a blank label.
  return formatDate(moment, 'dateAndTime', language) || driverPortalLabel(language, 'notFound');
}

/** State of a read. It stays "ready" while data that is already there is read again. */
export function driverQueryReadState({ data, error }: { data: unknown; error: Error | null }) {
  // The error is looked at before the data, so a failed repeat is reported even while an older
  // record is there. Only a network error counts as 'paused'; a server error with the same data
  // gives 'error'.
  if (error) return hasApiErrorCode(error, 'NETWORK') ? 'paused' : 'error';
  return data === undefined ? 'pending' : 'ready';
}
