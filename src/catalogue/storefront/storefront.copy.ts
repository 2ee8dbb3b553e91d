/*
 * Holds the Arabic and English texts of the storefront, arranged by copyByLanguage so that callers
 * pick a language first and then a text. The general texts are exported as a table, while the few
 * for changing an order are reached through a function.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some texts are parts of longer ones, so they carry no closing punctuation: exactDelivery is
 * followed by a colon and the amount, and browseCart by the number of items. With three items and
 * a cart that cannot be used, the bar reads "View cart (3) - Cart unavailable". allProducts and
 * wholeMenu are the same in English but differ in Arabic, so they cannot be merged.
 */
export const storefrontCopy = copyByLanguage({
  products: { ar: 'المنتجات', en: 'Products' },
  browseCart: { ar: 'عرض السلة', en: 'View cart' },
  noProducts: { ar: 'لا توجد منتجات متاحة حاليًا.', en: 'No products are available right now.' },
  storefront: { ar: 'متجر', en: 'Store' },
  details: {
    ar: 'تصفح المنتجات المتاحة وأضف ما تحتاجه إلى سلتك',
    en: 'Browse available products and add what you need to your cart',
  },
  exactDelivery: { ar: 'رسوم توصيل ثابتة', en: 'Fixed delivery fee' },
  variableDelivery: { ar: 'رسوم التوصيل تعتمد على السلة', en: 'Delivery fee depends on the basket' },
  verifiedDelivery: { ar: 'رسوم التوصيل تؤكد عند الدفع', en: 'Delivery fee confirmed at checkout' },
  addToCart: { ar: 'أضف إلى السلة', en: 'Add to cart' },
  addedToCart: { ar: 'تمت الإضافة إلى السلة', en: 'Added to cart' },
  addedToCartBody: { ar: 'تمت إضافة المنتج إلى سلتك.', en: 'The product was added to your cart.' },
  inCartNow: { ar: 'في سلتك الآن:', en: 'In your cart now:' },
  cartUnavailable: { ar: 'السلة غير متاحة', en: 'Cart unavailable' },
  addFailed: { ar: 'تعذر تحديث السلة. حاول مرة أخرى.', en: 'Unable to update the cart. Please try again.' },
  checkChoices: {
    ar: 'تعذر تحديث السلة. راجع اختياراتك ثم حاول مرة أخرى.',
    en: 'Unable to update the cart. Check your choices, then try again.',
  },
  promotionNote: {
    ar: 'المنتجات المشمولة بالعرض. تُطبّق شروط الكمية والكوبون عند الدفع.',
    en: 'Products included in this offer. Quantity and coupon conditions apply at checkout.',
  },
  allProducts: { ar: 'الكل', en: 'All products' },
  wholeMenu: { ar: 'كل المنتجات', en: 'All products' },
  productsFailed: {
    ar: 'تعذر تحميل المنتجات. اضغط للمحاولة مجددًا.',
    en: 'Unable to load products. Tap to retry.',
  },
  storeFailed: { ar: 'تعذر تحميل المتجر', en: 'Unable to load the store' },
  notRefreshed: {
    ar: 'تعذر التحديث، وقد تكون المعلومات المعروضة قديمة.',
    en: 'This could not be refreshed and may be out of date.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  previousPage: { ar: 'الصفحة السابقة', en: 'Previous page' },
  nextPage: { ar: 'الصفحة التالية', en: 'Next page' },
  page: { ar: 'الصفحة', en: 'Page' },
});

/**
 * In revision mode add takes the place of addToCart on the products, and back replaces the whole
 * label of the cart bar, item count included.
 */
const revisionCopy = copyByLanguage({
  add: { ar: 'إضافة المنتج', en: 'Add product' },
  back: { ar: 'العودة إلى تعديل الطلب', en: 'Return to edited order' },
});

/** Texts of the storefront while a product is chosen for an order that is being changed. */
export function revisionCopyFor(language: Language) {
  return revisionCopy[language];
}
