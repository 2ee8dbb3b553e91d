/*
 * Holds the Arabic and English texts of the promotions list, the editor, its faults, the picture
 * field and the target picker. Entries are written key by key with both languages side by side,
 * while a reader picks the language first and then the key. The tables for types, scopes and
 * faults are keyed by unions from the promotion model and its form, so a value from there leads
 * straight to its text. The texts have no placeholders, so numbers, dates and names have to be put
 * beside them by whoever shows them.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import type { PromotionScope, PromotionType } from './promotion';
import type { PromotionFault } from './promotionForm';

/**
 * The type argument ties the keys to `PromotionType`, so a new type needs its name here in both
 * languages. The names stay general: `Buy X get Y` keeps its letters, and the actual numbers
 * belong to the editor's `buyQty` and `getQty`.
 */
export const promotionTypeCopy = copyByLanguage<PromotionType>({
  PERCENT: { ar: 'نسبة مئوية', en: 'Percentage' },
  FIXED: { ar: 'مبلغ ثابت', en: 'Fixed amount' },
  FREE_DELIVERY: { ar: 'توصيل مجاني', en: 'Free delivery' },
  COUPON: { ar: 'قسيمة', en: 'Coupon' },
  BUY_X_GET_Y: { ar: 'اشترِ واحصل', en: 'Buy X get Y' },
  SECOND_ITEM_PERCENT: { ar: 'خصم القطعة الثانية', en: 'Second item discount' },
  BUNDLE_N_FOR_PRICE: { ar: 'سعر باقة', en: 'Bundle price' },
});

/**
 * The two narrower scopes have a counterpart in `promotionFaultCopy`: `categoryRequired` and
 * `productRequired` ask for at least one target. The whole store has no such fault, as there is
 * nothing to select for it.
 */
export const promotionScopeCopy = copyByLanguage<PromotionScope>({
  STORE_WIDE: { ar: 'كل المتجر', en: 'Whole store' },
  CATEGORY: { ar: 'فئة', en: 'Category' },
  PRODUCT: { ar: 'منتج', en: 'Product' },
});

/**
 * `none` and `noneHint` speak to a store without campaigns, `empty` to a person whose filters
 * leave nothing over; mixing them up would tell someone with campaigns to create the first one.
 * `active` and `inactive` name a state, `enable` and `disable` the action that leads to it.
 * `conflict` says that the list has been refreshed, so it is true only once the promotions have
 * been read again.
 */
export const promotionsCopy = copyByLanguage({
  title: { ar: 'العروض الترويجية', en: 'Promotions' },
  subtitle: { ar: 'ما تقدمه لعملائك، ومتى يسري.', en: 'What you offer your customers, and when it holds.' },
  create: { ar: 'إنشاء حملة', en: 'Create campaign' },
  loading: { ar: 'جارٍ تحميل العروض الترويجية...', en: 'Loading promotions...' },
  loadError: { ar: 'تعذر تحميل العروض.', en: 'Unable to load promotions.' },
  none: { ar: 'لا توجد حملات بعد', en: 'No campaigns yet' },
  noneHint: {
    ar: 'أنشئ حملتك الأولى، وسيراها عملاؤك في العروض.',
    en: 'Create the first one: your customers find it among the offers.',
  },
  empty: { ar: 'لا توجد حملة تطابق عوامل التصفية الحالية.', en: 'No campaign matches the current filters.' },
  gone: { ar: 'لم تعد هذه الحملة موجودة.', en: 'This campaign no longer exists.' },
  showAll: { ar: 'عرض جميع الحملات', en: 'Show all campaigns' },
  search: { ar: 'ابحث في الحملات...', en: 'Search campaigns...' },
  status: { ar: 'الحالة', en: 'Status' },
  allStatuses: { ar: 'كل الحالات', en: 'All statuses' },
  allScopes: { ar: 'كل النطاقات', en: 'All scopes' },
  allTypes: { ar: 'كل الأنواع', en: 'All types' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  totalCampaigns: { ar: 'إجمالي الحملات', en: 'Total campaigns' },
  activeCampaigns: { ar: 'الحملات النشطة', en: 'Active campaigns' },
  inactiveCampaigns: { ar: 'الحملات غير النشطة', en: 'Inactive campaigns' },
  liveTargets: { ar: 'النطاقات المستهدفة', en: 'Target scopes' },
  starts: { ar: 'يبدأ', en: 'Starts' },
  ends: { ar: 'ينتهي', en: 'Ends' },
  ended: { ar: 'انتهى', en: 'Ended' },
  noDescription: { ar: 'بدون وصف إضافي', en: 'No extra description' },
  edit: { ar: 'تعديل', en: 'Edit' },
  enable: { ar: 'تفعيل', en: 'Enable' },
  disable: { ar: 'تعطيل', en: 'Disable' },
  delete: { ar: 'حذف', en: 'Delete' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  deleteTitle: { ar: 'حذف الحملة', en: 'Delete campaign' },
  deleteBody: {
    ar: 'سيؤدي هذا إلى حذف الحملة الحقيقية الخاصة بالتاجر. هل تريد المتابعة؟',
    en: 'This deletes the real merchant campaign. Continue?',
  },
  deleteDone: { ar: 'تم حذف الحملة.', en: 'Campaign deleted.' },
  switchDone: { ar: 'تم تحديث حالة الحملة.', en: 'Campaign status updated.' },
  conflict: {
    ar: 'تغيرت العروض منذ تحميلها. تم تحديث القائمة؛ راجع التغييرات ثم حاول مجددًا.',
    en: 'Promotions changed since they were loaded. The list was refreshed; review it and try again.',
  },
});

/**
 * Creating and editing differ in the pairs `createTitle` and `editTitle`, `create` and `update`;
 * `saveDone` and `saveError` are worded to suit both. `wholeDelivery` and `deliveryCosts` belong
 * to free delivery: one explains why there is no narrower scope to choose, the other that the fee
 * can reduce the store's sales. `takesOut` ends with a colon, so the items concerned have to
 * follow it. It also warns that saving removes them for good, and so has to be seen before the
 * save.
 */
export const promotionEditorCopy = copyByLanguage({
  createTitle: { ar: 'حملة جديدة', en: 'New campaign' },
  editTitle: { ar: 'تعديل الحملة', en: 'Edit campaign' },
  create: { ar: 'إنشاء حملة', en: 'Create campaign' },
  update: { ar: 'تحديث الحملة', en: 'Update campaign' },
  saveDone: { ar: 'تمت مزامنة الحملة.', en: 'Campaign synced.' },
  saveError: { ar: 'تعذر حفظ الحملة.', en: 'Unable to save the campaign.' },

  campaign: { ar: 'الحملة', en: 'Campaign' },
  name: { ar: 'اسم الحملة', en: 'Campaign name' },
  description: { ar: 'وصف العرض', en: 'Description' },
  couponCode: { ar: 'رمز القسيمة', en: 'Coupon code' },
  type: { ar: 'نوع العرض', en: 'Promotion type' },
  appliesTo: { ar: 'ينطبق على', en: 'Applies to' },
  wholeDelivery: {
    ar: 'التوصيل المجاني يسري على كل المتجر.',
    en: 'Free delivery holds for the whole store.',
  },
  deliveryCosts: {
    ar: 'قد تخصم رسومه من مبيعاتك. ضع حدًا أدنى للإجمالي الفرعي يغطيها.',
    en: 'Its fee may be taken off your sales. Set a minimum subtotal that covers it.',
  },
  values: { ar: 'قيمة العرض', en: 'What it gives' },
  percentOff: { ar: 'نسبة الخصم', en: 'Percent discount' },
  amountOff: { ar: 'قيمة الخصم', en: 'Discount amount' },
  buyQty: { ar: 'عدد القطع المشتراة', en: 'Pieces to buy' },
  getQty: { ar: 'عدد القطع المجانية', en: 'Pieces for free' },
  secondItemPercentOff: { ar: 'خصم القطعة الثانية', en: 'Off the second item' },
  bundleQty: { ar: 'عدد قطع الباقة', en: 'Pieces in the bundle' },
  bundlePrice: { ar: 'سعر الباقة', en: 'Bundle price' },
  minSubtotal: { ar: 'الحد الأدنى للإجمالي الفرعي', en: 'Minimum subtotal' },
  pounds: { ar: 'ل.س', en: 'SYP' },
  schedule: { ar: 'الموعد', en: 'Schedule' },
  scheduleHint: { ar: 'حدّد موعد انطلاق العرض وانتهائه', en: 'Set when your promotion starts and ends' },
  startAt: { ar: 'تاريخ ووقت البداية', en: 'Start date and time' },
  endAt: { ar: 'تاريخ ووقت النهاية', en: 'End date and time' },
  control: { ar: 'التحكم', en: 'Control' },
  stacking: { ar: 'السماح بدمج العروض', en: 'Allow stacking' },
  active: { ar: 'الحملة نشطة', en: 'Active campaign' },
  products: { ar: 'المنتجات', en: 'Products' },
  categories: { ar: 'الفئات', en: 'Categories' },
  chooseTargets: { ar: 'ابحث واختر العناصر المشمولة في العرض', en: 'Search and select items for this promotion' },
  takesOut: {
    ar: 'غير متاح الآن، وسيُخرجه الحفظ من العرض نهائيًا:',
    en: 'Switched off at the moment, and taken out of the campaign for good when you save:',
  },
  review: { ar: 'مراجعة', en: 'Review' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
});

/**
 * Each fault of the form has one sentence that says what to enter instead. The limits are written
 * out as words, so they have to change together with the check that reports the fault: a
 * percentage of 100 is still allowed and 0 is not, and pieces run from 1 to 1000. An amount has to
 * be more than 0, while the text for the minimum subtotal asks only for digits. The example 12500
 * shows that thousands are written without a separator.
 */
export const promotionFaultCopy = copyByLanguage<PromotionFault>({
  nameRequired: { ar: 'اسم الحملة مطلوب.', en: 'Campaign name is required.' },
  imageRequired: { ar: 'أضف صورة للعرض قبل الحفظ.', en: 'Add a promotion image before saving.' },
  couponRequired: { ar: 'رمز القسيمة مطلوب لهذا النوع.', en: 'Coupon code is required for this type.' },
  couponUnreadable: {
    ar: 'رمز القسيمة: أحرف لاتينية وأرقام والرمزان - و _ فقط.',
    en: 'Coupon code: only Latin letters, digits, - and _.',
  },
  percentUnreadable: {
    ar: 'أدخل نسبة أكبر من 0 ولا تتجاوز 100.',
    en: 'The percentage is more than 0, and 100 at most.',
  },
  piecesUnreadable: { ar: 'أدخل عدد قطع من 1 إلى 1000.', en: 'The number of pieces is from 1 to 1000.' },
  amountRequired: {
    ar: 'أدخل مبلغًا أكبر من 0 بالأرقام فقط، مثل 12500.',
    en: 'Enter an amount of more than 0 in digits only, such as 12500.',
  },
  minimumUnreadable: {
    ar: 'الحد الأدنى للإجمالي: أرقام فقط، مثل 12500.',
    en: 'The minimum subtotal takes digits only, such as 12500.',
  },
  productRequired: { ar: 'اختر منتجًا واحدًا على الأقل.', en: 'Select at least one product.' },
  categoryRequired: { ar: 'اختر فئة واحدة على الأقل.', en: 'Select at least one category.' },
  endsTooSoon: { ar: 'يجب أن تنتهي الحملة بعد بدايتها.', en: 'The campaign has to end after it begins.' },
});

/**
 * In spite of its key, `none` does not report that something is missing but invites the person to
 * add a picture, and `hint` says what kind suits. The sentence that insists on one before saving
 * is `imageRequired` in `promotionFaultCopy`.
 */
export const promotionPictureCopy = copyByLanguage({
  none: { ar: 'صورة تليق بعرضك', en: 'Make your offer stand out' },
  hint: { ar: 'اختر صورة واضحة تظهر للعملاء', en: 'Choose a clear image for your customers' },
  choose: { ar: 'اختيار صورة', en: 'Choose image' },
});

/**
 * One table serves the picking of products and of categories, and only the titles differ.
 * `results`, `selected` and `products` are bare words to go with a number, as in `12 results`, and
 * each has a single form whatever the number is. `inactive` gives the state and also its
 * consequence, so that a person learns why the item is of no use for a promotion.
 */
export const targetPickerCopy = copyByLanguage({
  chooseProducts: { ar: 'اختيار المنتجات', en: 'Choose products' },
  chooseCategories: { ar: 'اختيار التصنيفات', en: 'Choose categories' },
  hint: { ar: 'حدّد العناصر المشمولة في العرض ثم أكّد اختيارك', en: 'Select the items included in this promotion' },
  search: { ar: 'ابحث بالاسم…', en: 'Search by name…' },
  allCategories: { ar: 'كل التصنيفات', en: 'All categories' },
  results: { ar: 'نتيجة', en: 'results' },
  selected: { ar: 'محدد', en: 'selected' },
  products: { ar: 'منتج', en: 'products' },
  inactive: { ar: 'غير نشط — غير متاح للعروض', en: 'Inactive — unavailable for promotions' },
  noResults: { ar: 'لا توجد نتائج تطابق البحث', en: 'No matching results' },
  add: { ar: 'إضافة المحدد', en: 'Add selected' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
});
