/*
 * Holds the Arabic and English texts of driver assignment and turns codes from the server into
 * words. Fixed texts are read from a table by language. The functions build on it: one names an
 * order's status, one explains why an order cannot be given a driver, and one describes a driver.
 * Codes missing from the tables are expected, and each function that can meet one has its own
 * fallback.
 */
import { knownOrderStatus, type OrderPhase, phaseOf } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage } from '@/ui/language/copyTable';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import type { TenantOrderRow } from '../orders/tenantOrders';
import type { DispatchCandidate } from './dispatch';
import type { TenantDispatchStatus } from './dispatchOrders';

/**
 * Each entry pairs both languages, while readers pick the language first, as in
 * tenantDispatchCopy[language].title. The texts for refusals describe different causes, and
 * reasonOf in useDriverChoices decides which of them applies.
 */
export const tenantDispatchCopy = copyByLanguage({
  title: { ar: 'إسناد السائق', en: 'Driver assignment' },
  subtitle: {
    ar: 'عيّن سائقًا متاحًا للطلبات الجاهزة للاستلام.',
    en: 'Assign an available driver to orders that are ready for pickup.',
  },
  ready: { ar: 'الطلبات الجاهزة', en: 'Ready orders' },
  assigned: { ar: 'المسندة', en: 'Assigned' },
  search: {
    ar: 'ابحث بالطلب أو المتجر أو العميل أو العنوان...',
    en: 'Search by order, store, customer, or address...',
  },
  noOrders: {
    ar: 'لا توجد طلبات جاهزة أو مسندة حاليًا.',
    en: 'No ready or assigned orders are currently available.',
  },
  noMatch: { ar: 'لا توجد طلبات مطابقة للبحث.', en: 'No orders match the search.' },
  selectOrder: { ar: 'اختر طلبًا', en: 'Select an order' },
  destination: { ar: 'الوجهة', en: 'Destination' },
  customer: { ar: 'العميل', en: 'Customer' },
  amount: { ar: 'المبلغ', en: 'Amount' },
  currentDriver: { ar: 'السائق الحالي', en: 'Current driver' },
  noDriver: { ar: 'لم يعيّن سائق', en: 'No driver assigned' },
  eligibleDrivers: { ar: 'السائقون النشطون المؤهلون', en: 'Eligible active drivers' },
  loadDrivers: { ar: 'تحميل السائقين المؤهلين', en: 'Load eligible drivers' },
  noEligible: {
    ar: 'لا يوجد سائق نشط مؤهل لهذا الطلب.',
    en: 'No eligible active driver is available for this order.',
  },
  selectDriver: { ar: 'اختر سائقًا', en: 'Select a driver' },
  assign: { ar: 'إسناد السائق المحدد', en: 'Assign selected driver' },
  assignmentSuccess: { ar: 'تم إسناد السائق بنجاح.', en: 'Driver assigned successfully.' },
  active: { ar: 'نشط', en: 'Active' },
  sameBasket: { ar: 'من السلة نفسها ينتظر أيضًا:', en: 'Also waiting from the same basket:' },
  eachItsDriver: {
    ar: 'عند الإسناد يدويًا يحتاج كل طلب إلى سائق خاص به.',
    en: 'Given out by hand, each order needs its own driver.',
  },
  takesBoth: {
    ar: 'وإذا بقيا معروضين على السائقين، يمكن لسائق واحد أن يأخذهما معًا.',
    en: 'Left on offer, one driver can take both.',
  },
  takesAll: {
    ar: 'وإذا بقيت معروضة على السائقين، يمكن لسائق واحد أن يأخذها كلها.',
    en: 'Left on offer, one driver can take them all.',
  },
  readyOnly: {
    ar: 'يتاح الإسناد فقط بعد أن يعلّم التاجر الطلب كجاهز.',
    en: 'Driver assignment is available only when the merchant marks the order ready.',
  },
  hasDriver: { ar: 'لهذا الطلب سائق بالفعل.', en: 'This order already has its driver.' },
  notAccepted: {
    ar: 'أُسند هذا الطلب إلى سائق لم يقبله بعد.',
    en: 'This order has been given to a driver who has not accepted it yet.',
  },
  delivered: { ar: 'سُلِّم هذا الطلب.', en: 'This order has been delivered.' },
  lost: { ar: 'أُلغي هذا الطلب أو رُفض، ولن يوصَّل.', en: 'This order was cancelled or refused, so nobody delivers it.' },
  switchedOff: {
    ar: 'لم يُسند السائق: خطوة إسناد السائقين موقوفة في «سير العمل»، ويمكن لمن يدير فريقك تفعيلها.',
    en: 'No driver was assigned: this step is switched off under “Workflow”. Whoever manages your team can switch it on.',
  },
  driverGone: {
    ar: 'لم يعد هذا السائق متاحًا. حمّل السائقين من جديد.',
    en: 'This driver is no longer available. Load the drivers again.',
  },
  notAvailable: { ar: 'غير متاح', en: 'Not available' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  refreshOrder: { ar: 'حدّث الطلب قبل إسناد سائق.', en: 'Refresh the order before assigning a driver.' },
  changedMeanwhile: {
    ar: 'لم يُسند السائق لأن الطلب أو السائق تغيّر في هذه الأثناء. راجع الطلب وحمّل السائقين من جديد.',
    en: 'No driver was assigned: the order or the driver has changed in the meantime. Check the order and load the drivers again.',
  },
});

/**
 * Tied by type to the statuses that dispatchStatusOf lets through. If another status becomes part
 * of that type, it needs a label here before the code passes the type check.
 */
const statuses = copyByLanguage({
  READY: { ar: 'جاهز للاستلام', en: 'Ready for pickup' },
  ASSIGNED: { ar: 'تم تعيين سائق', en: 'Driver assigned' },
  PICKED_UP: { ar: 'تم الاستلام', en: 'Picked up' },
  ON_THE_WAY: { ar: 'في الطريق', en: 'Out for delivery' },
} satisfies CopyTable<TenantDispatchStatus>);

/**
 * Takes only a status already narrowed by dispatchStatusOf. A raw status from the server has to go
 * through that function first, so there is no fallback for unknown codes here.
 */
export function orderStatusLabel(status: TenantDispatchStatus, language: Language): string {
  return statuses[language][status];
}

/**
 * Just the two fields that the reason depends on, so a row of the list fits as well as an order
 * read after a refusal.
 */
type SentOrder = Pick<TenantOrderRow, 'status' | 'driverAcceptedAt'>;

/** Why no driver can be assigned to the order. Undefined for an order that is ready. */
export function whyNoDriver({ status: code, driverAcceptedAt }: SentOrder, language: Language): string | undefined {
  const copy = tenantDispatchCopy[language];
  const status = knownOrderStatus(code);
  // An unknown status gives no reason, which is the same result as for a ready order. Callers
  // treat undefined as "nothing stands in the way", so the server has the last word on such an
  // order.
  if (!status) return undefined;
  // The record must name each phase, so a new phase cannot be forgotten, and the undefined of
  // ready is a decision. An assigned order has two answers: with driverAcceptedAt set it already
  // has its driver, without it the driver has yet to accept.
  const reasons: Record<OrderPhase, string | undefined> = {
    placed: copy.readyOnly,
    accepted: copy.readyOnly,
    preparing: copy.readyOnly,
    ready: undefined,
    assigned: driverAcceptedAt ? copy.hasDriver : copy.notAccepted,
    underWay: copy.hasDriver,
    handedOver: copy.delivered,
    delivered: copy.delivered,
    lost: copy.lost,
  };
  // Several statuses can share a phase, so the table is read by phase. An order whose phase is
  // preparing gives the text of readyOnly.
  return reasons[phaseOf(status)];
}

/**
 * Keyed by plain strings because the server may send a kind that is not listed. Whoever reads the
 * table has to allow for a missing entry.
 */
const employments: Record<string, Record<Language, string>> = {
  EMPLOYED: { ar: 'موظف', en: 'Employed' },
  CONTRACTOR: { ar: 'متعاقد', en: 'Contractor' },
};

/**
 * The driver's vehicle and kind of employment. Values that the app does not know are shown as the server writes them.
 */
export function aboutCandidate({ vehicleType, employmentType }: DispatchCandidate, language: Language): string {
  // Without a vehicle type, the value stays empty and is dropped when the parts are joined.
  const vehicle = vehicleType && vehicleLabel(vehicleType, language, vehicleType);
  // In English, EMPLOYED becomes "Employed", while an unlisted code such as SEASONAL stays as it
  // is. A missing type is left out.
  const employment = employmentType && (employments[employmentType]?.[language] ?? employmentType);
  // Empty parts are removed before joining, so a driver with only a kind of employment reads
  // "Employed" without a stray dot. If both are missing, the joined text is empty and "Not
  // available" takes its place.
  return [vehicle, employment].filter(Boolean).join(' · ') || tenantDispatchCopy[language].notAvailable;
}
