/*
 * Wording of the store cards in Arabic and English, looked up first by language and then by text.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The keys `open`, `closed` and `unavailable` match the values of `Availability`, because
 * `getStatusText` uses that value as the key. Renaming one here means renaming it there.
 */
export const storeCardCopy = copyByLanguage({
  open: { ar: 'متاح الآن', en: 'Available now' },
  closed: { ar: 'مغلق حاليًا', en: 'Closed for now' },
  unavailable: { ar: 'غير متاح للطلب الآن', en: 'Unavailable right now' },
  outOfArea: {
    ar: 'هذا المتجر لا يمكنه استقبال الطلبات من نطاقك الحالي حتى الآن.',
    en: 'This store cannot accept orders from your current area yet.',
  },
  deliveryVerified: { ar: 'رسوم التوصيل تؤكد عند إتمام الطلب', en: 'Delivery fee confirmed at checkout' },
  deliveryVariable: { ar: 'رسوم التوصيل تعتمد على السلة', en: 'Delivery fee depends on the basket' },
  deliveryLabel: { ar: 'التوصيل', en: 'Delivery' },
  browse: { ar: 'فتح المتجر', en: 'Open store' },
  storefront: { ar: 'متجر', en: 'Store' },
  exploreNow: { ar: 'اكتشف الآن', en: 'Explore now' },
});
