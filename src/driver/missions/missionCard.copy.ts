/*
 * Supplies the Arabic and English wording for a driver's mission: offers, progress, payment,
 * accepting and declining, and the choice between all stores and one. Fixed phrases sit in one
 * table, read by language and then by phrase. Wording that depends on a store's name or a number
 * is built by functions, again chosen by language first, and the Arabic counts share one helper so
 * that their grammar stays the same.
 */
import { paidByWallet } from '@/payments/paidByWallet.copy';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatCount } from '@/ui/locale/formatCount';

/**
 * Some phrases are used away from a card: busy is the refusal when the driver accepts a stop while
 * on another mission, and customer stands in for a missing name on the map. The longer texts make
 * promises, such as that declining removes the offer from the driver's own list only, so they have
 * to change together with that behaviour.
 */
export const missionCardCopy = copyByLanguage({
  newOffer: { ar: 'عرض جديد', en: 'New offer' },
  inProgress: { ar: 'قيد التوصيل', en: 'In progress' },
  toCustomer: { ar: 'توصيل إلى العميل', en: 'Customer delivery' },
  customer: { ar: 'العميل', en: 'Customer' },
  unnamedCustomer: { ar: 'طلب توصيل', en: 'Delivery order' },
  address: { ar: 'عنوان التسليم', en: 'Delivery address' },

  pickupStops: { ar: 'نقاط استلام', en: 'pickup stops' },
  collected: { ar: 'تم استلامها', en: 'collected' },
  left: { ar: 'متبقية', en: 'left' },
  nextStop: { ar: 'المحطة التالية', en: 'Next stop' },
  nextIsCustomer: { ar: 'التسليم للعميل', en: 'Customer delivery' },
  nextUnknown: { ar: 'تحديث تفاصيل المهمة', en: 'Refresh mission details' },

  cash: { ar: 'المطلوب تحصيله عند التسليم', en: 'Cash to collect' },
  nothingToCollect: { ar: 'لا شيء للتحصيل', en: 'Nothing to collect' },
  paidByWallet,
  orderTotal: { ar: 'إجمالي الطلب', en: 'Order total' },
  paymentInside: { ar: 'تفاصيل الدفع داخل المهمة', en: 'Payment details inside mission' },

  viewDetails: { ar: 'عرض التفاصيل', en: 'View Details' },
  accept: { ar: 'قبول الطلب', en: 'Accept Order' },
  accepting: { ar: 'جارٍ القبول…', en: 'Accepting…' },
  decline: { ar: 'رفض الطلب', en: 'Decline' },
  declining: { ar: 'جارٍ الرفض…', en: 'Declining…' },
  continue: { ar: 'متابعة المهمة', en: 'Continue Mission' },

  busy: {
    ar: 'لديك مهمة نشطة. أكملها قبل قبول طلب جديد.',
    en: 'You already have an active mission. Complete it before accepting another order.',
  },
  acceptFailed: { ar: 'تعذر قبول الطلب', en: 'Unable to accept order' },
  availabilityChanged: {
    ar: 'تغير توفر الطلب. حدّث القائمة وحاول مرة أخرى.',
    en: 'Order availability changed. Refresh the list and try again.',
  },
  declineTitle: { ar: 'رفض هذا العرض؟', en: 'Decline this offer?' },
  declineBody: {
    ar: 'سيُزال العرض من قائمتك فقط، ويبقى طلب العميل متاحًا للإسناد لسائق آخر.',
    en: 'This removes the offer from your list only. The customer’s order can still be assigned to another driver.',
  },
  keep: { ar: 'رجوع', en: 'Keep offer' },
  declineFailed: { ar: 'تعذر رفض العرض', en: 'Unable to decline' },
  offerChanged: {
    ar: 'قد تكون حالة العرض تغيّرت. حدّث القائمة وحاول مجددًا.',
    en: 'The offer may have changed. Refresh the list and try again.',
  },
  declined: { ar: 'تم رفض العرض', en: 'Offer declined' },
  declinedBody: {
    ar: 'اعتذرت عن تنفيذ هذا الطلب. لم يتم إلغاء طلب العميل، وقد يُسند إلى سائق آخر.',
    en: 'You declined this delivery. The customer’s order remains open for assignment to another driver.',
  },

  overview: { ar: 'تفاصيل رحلة التوصيل', en: 'Delivery overview' },
  scopeCash: { ar: 'المبلغ المطلوب تحصيله للنطاق المحدد', en: 'Cash to collect for selected scope' },
  scope: { ar: 'نطاق المهمة التي ستقبلها', en: 'Choose your delivery scope' },
  allStores: { ar: 'كامل المهمة · جميع المتاجر', en: 'Full mission · all stores' },
  allStoresBody: {
    ar: 'يشمل قبولك جميع نقاط الاستلام المعروضة ثم التسليم للعميل، ضمن مهمة واحدة.',
    en: 'Accept all displayed pickups and deliver to the customer as one mission.',
  },
  oneStoreBody: {
    ar: 'تقبل استلام هذا المتجر وتسليمه فقط. يستمر إسناد بقية المتاجر لسائقين آخرين، دون إلغاء طلب العميل.',
    en: 'Accept pickup and delivery for this store only. Other stores continue to be offered to eligible drivers; the customer order stays open.',
  },
  route: { ar: 'مسار الاستلام', en: 'Pickup route' },
});

/**
 * Functions rather than a prefix or suffix, because the store's name stands in the middle of the
 * Arabic phrase and at the start of the English one.
 */
export const oneStoreLabel = {
  ar: (store: string) => `متجر ${store} فقط`,
  en: (store: string) => `${store} only`,
};

/** Arabic has forms of its own for one and two things, and counts in the singular from 11 on. */
function stopsInArabic(count: number): string {
  // One and two are written as words without a digit, so they return before formatCount is
  // reached.
  if (count === 1) return 'نقطة استلام واحدة';
  if (count === 2) return 'نقطتا استلام';
  // The last two digits decide: 3 to 10 take the plural, and so does 103, since 103 % 100 is 3.
  // 11, 100 and 102 leave 11, 0 and 2 and take the singular. Zero also ends up there.
  const isFew = count % 100 >= 3 && count % 100 <= 10;
  return `${formatCount(count, 'ar')} ${isFew ? 'نقاط' : 'نقطة'} استلام`;
}

export const pickupCount = {
  ar: stopsInArabic,
  // Only exactly 1 is singular in English, so 0 reads as "stops".
  en: (count: number) => `${formatCount(count, 'en')} pickup ${count === 1 ? 'stop' : 'stops'}`,
};

/**
 * Only the pickups are counted; the single destination is part of the fixed text. In English, 3
 * gives "3 pickups · one delivery destination".
 */
export const scopeCount = {
  ar: (count: number) => `${stopsInArabic(count)} · وجهة تسليم واحدة`,
  en: (count: number) => `${formatCount(count, 'en')} ${count === 1 ? 'pickup' : 'pickups'} · one delivery destination`,
};
