/*
 * Holds the Arabic and English texts of the catalogue screen, its filters, the product form with
 * its photos and price preview, and the sheets for categories and preparation time. Each text is
 * written once per key with both languages side by side, and copyByLanguage turns a table round,
 * so that a component first picks the language and then the key, as in
 * `catalogScreenCopy[language].title`. The form's fault messages and the image limit are constants
 * of their own, because more than one place needs them or the compiler checks them.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import type { ProductFault } from './productForm';

/**
 * StoreScreen puts `statusUpdated` and `productDeleted` in front of a colon and the product's
 * name, so they have to read well as the start of a line, without a full stop. `deleteConfirmBody`
 * stands on its own line below the name. `noResults` is for an empty list while filters are set;
 * `noProducts` is for an empty list without them.
 */
export const catalogScreenCopy = copyByLanguage({
  title: { ar: 'إدارة المنتجات', en: 'Product management' },
  subtitle: { ar: 'نظّم منتجات متجرك، وحدّث الأسعار والتوفّر.', en: 'Organize your products, pricing and availability.' },
  collection: { ar: 'مجموعة متجرك', en: 'Your collection' },
  assortment: { ar: 'إدارة تشكيلة المنتجات', en: 'Product assortment management' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  categories: { ar: 'التصنيفات', en: 'Categories' },
  addProduct: { ar: 'إضافة منتج', en: 'Add product' },
  loadError: { ar: 'تعذر تحميل المنتجات', en: 'Unable to load products' },
  categoryLoadError: {
    ar: 'تعذر تحميل تصنيفات الكتالوج. يرجى إعادة المحاولة.',
    en: 'Unable to load catalog categories. Please retry.',
  },
  noProducts: { ar: 'لا توجد منتجات', en: 'No products found' },
  noResults: { ar: 'لا توجد منتجات مطابقة لهذا الاختيار', en: 'No products match this selection' },
  unnamedCategory: { ar: 'عام', en: 'General' },
  editProduct: { ar: 'تعديل المنتج', en: 'Edit product' },
  activateProduct: { ar: 'تفعيل المنتج', en: 'Activate product' },
  deactivateProduct: { ar: 'تعطيل المنتج', en: 'Deactivate product' },
  deleteProduct: { ar: 'حذف المنتج', en: 'Delete product' },
  statusUpdated: { ar: 'تم تحديث حالة المنتج', en: 'Product status updated' },
  statusUpdateError: { ar: 'تعذر تحديث حالة المنتج', en: 'Unable to update product status' },
  deleteConfirmTitle: { ar: 'تأكيد الحذف', en: 'Confirm deletion' },
  deleteConfirmBody: { ar: 'لا يمكن التراجع عن هذا الإجراء.', en: 'This action cannot be undone.' },
  deleteError: { ar: 'تعذر حذف المنتج', en: 'Unable to delete the product' },
  productDeleted: { ar: 'تم حذف المنتج', en: 'Product deleted' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
});

/**
 * `all`, `active` and `inactive` match the values of the status filter. The last two repeat the
 * words of catalogScreenCopy, so a change of wording belongs in both tables, or the filter and the
 * cards call the same state by different names.
 */
export const filterCopy = copyByLanguage({
  title: { ar: 'تصفّح المنتجات', en: 'Browse products' },
  reset: { ar: 'إعادة ضبط', en: 'Reset' },
  searchLabel: { ar: 'البحث في المنتجات', en: 'Search products' },
  search: { ar: 'ابحث عن منتج…', en: 'Search your collection…' },
  status: { ar: 'التوفر', en: 'Availability' },
  all: { ar: 'الكل', en: 'All' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
});

/**
 * Reading and saving fail separately and have their own messages: `loadError` when the current
 * time cannot be read, `error` when a new choice cannot be stored.
 */
export const preparationCopy = copyByLanguage({
  preparationTime: { ar: 'وقت التحضير', en: 'Preparation time' },
  select: { ar: 'اختر وقت التحضير', en: 'Select a preparation time' },
  hint: {
    ar: 'حدد نافذة التحضير المعتادة التي تظهر للعملاء لهذا المتجر.',
    en: 'Define the typical preparation window shown to customers for this store.',
  },
  save: { ar: 'حفظ وقت التحضير', en: 'Save preparation time' },
  saved: { ar: 'تم تحديث وقت التحضير', en: 'Preparation time updated' },
  error: { ar: 'تعذر حفظ وقت التحضير', en: 'Unable to save preparation time' },
  loadError: { ar: 'تعذر تحميل وقت التحضير', en: 'Unable to load the preparation time' },
});

/**
 * A category has one name field for both languages, which is why `nameHint` shows the form with a
 * slash. From "سلطات / Salads", categoryNames takes the part for the user's language, so in
 * English a search for "salad" finds the category's products and the Arabic word does not.
 * `archiveBody` tells the merchant to deactivate the dishes because archiving sends a new status
 * for the category and nothing for its products.
 */
export const categoryManagerCopy = copyByLanguage({
  title: { ar: 'إدارة التصنيفات', en: 'Manage categories' },
  add: { ar: 'إضافة تصنيف', en: 'Add category' },
  name: { ar: 'اسم التصنيف', en: 'Category name' },
  nameHint: { ar: 'بالعربية والإنجليزية: سلطات / Salads', en: 'In Arabic and English: سلطات / Salads' },
  nameRequired: { ar: 'اسم التصنيف مطلوب', en: 'Category name is required' },
  created: { ar: 'تم إنشاء التصنيف', en: 'Category created' },
  edit: { ar: 'تعديل', en: 'Edit' },
  archive: { ar: 'أرشفة', en: 'Archive' },
  save: { ar: 'حفظ التعديل', en: 'Save changes' },
  archiveTitle: { ar: 'أرشفة التصنيف', en: 'Archive category' },
  archiveBody: {
    ar: 'سيختفي التصنيف من اكتشاف العملاء مع الحفاظ على المنتجات التاريخية. لإيقاف بيع أطباقه، عطّلها.',
    en: 'The category will leave customer discovery while historical products remain safe. To take its dishes off sale, deactivate them.',
  },
  archived: { ar: 'تمت أرشفة التصنيف', en: 'Category archived' },
  updated: { ar: 'تم تحديث التصنيف', en: 'Category updated' },
  none: { ar: 'لا توجد تصنيفات بعد', en: 'There are no categories yet' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
});

/**
 * Shared by the form's fault and the photo picker, so that both name the same limit. The number is
 * written out in each language and does not follow the check in readProductForm: 12 images pass
 * there and a thirteenth gives `tooManyImages`. If the limit changes, both sentences have to
 * change with it.
 */
const mostImages = { ar: 'للمنتج 12 صورة على الأكثر.', en: 'A product has 12 images at most.' };

/**
 * One message for each fault that the product form can report. `satisfies` makes the compiler
 * refuse a missing or misspelt fault, yet keeps the exact keys for the table below. The wording of
 * `priceUnreadable` answers a typical case: "15,000" is refused because of its comma, while
 * "15000" and "15.5" are read.
 */
const faults = {
  nameRequired: { ar: 'اسم المنتج مطلوب', en: 'Product name is required' },
  priceRequired: { ar: 'السعر مطلوب', en: 'Price is required' },
  priceUnreadable: {
    ar: 'اكتب السعر دون فاصلة للآلاف، مثل 15000 أو 15.5',
    en: 'Write the price without a comma for thousands, such as 15000 or 15.5',
  },
  pricePositive: { ar: 'يجب أن يكون السعر أكبر من صفر', en: 'Price must be greater than zero' },
  priceTooHigh: { ar: 'السعر أعلى من المسموح', en: 'The price is higher than allowed' },
  categoryRequired: { ar: 'التصنيف مطلوب', en: 'Category is required' },
  imageRequired: { ar: 'صورة المنتج مطلوبة', en: 'Product image is required' },
  tooManyImages: mostImages,
} satisfies Record<ProductFault, unknown>;

/**
 * The faults are spread into this table, so a fault code from readProductForm is itself the key of
 * its message. They come first, which means that a later key of the same name would silently
 * replace a fault's text; new keys must therefore differ from the fault codes.
 */
export const productCopy = copyByLanguage({
  ...faults,
  createTitle: { ar: 'إضافة منتج', en: 'Add product' },
  editTitle: { ar: 'تعديل المنتج', en: 'Edit product' },
  imagery: { ar: 'صور المنتج', en: 'Product imagery' },
  details: { ar: 'معلومات المنتج', en: 'Product details' },
  pricing: { ar: 'التسعير والأرباح', en: 'Pricing & margin' },
  availability: { ar: 'التوفّر في المتجر', en: 'Store availability' },
  productName: { ar: 'اسم المنتج', en: 'Product name' },
  category: { ar: 'التصنيف', en: 'Category' },
  chooseCategory: { ar: 'اختر تصنيف المنتج', en: 'Choose product category' },
  noCategories: {
    ar: 'لا يوجد تصنيف متاح لهذا المتجر حاليًا.',
    en: 'No category is available yet for this store.',
  },
  description: { ar: 'الوصف', en: 'Description' },
  basePrice: { ar: 'السعر الأساسي للتاجر', en: 'Merchant base price' },
  activeProduct: { ar: 'المنتج نشط', en: 'Product active' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
  saveProduct: { ar: 'حفظ المنتج', en: 'Save product' },
  uploading: { ar: 'جارٍ رفع الصور…', en: 'Uploading images…' },
  saveError: { ar: 'تعذر حفظ المنتج الآن', en: 'Unable to save the product right now' },
  productCreated: { ar: 'تم إنشاء المنتج', en: 'Product created' },
  productUpdated: { ar: 'تم تحديث المنتج', en: 'Product updated' },
  gone: {
    ar: 'قام أحد زملائك بحذف هذا المنتج في هذه الأثناء.',
    en: 'A colleague has deleted this product meanwhile.',
  },
});

/**
 * The texts separate a picture that is waiting, one that is being uploaded and one that failed,
 * since several can be in different states at once. `notSent` names both ways out of a failed
 * upload, trying again or removing the picture. `full` reuses the sentence of the form's fault.
 */
export const photoCopy = copyByLanguage({
  addImages: { ar: 'إضافة صور', en: 'Add images' },
  addMoreImages: { ar: 'رفع المزيد من الصور', en: 'Upload more images' },
  takePhoto: { ar: 'التقاط صورة', en: 'Take a photo' },
  hint: {
    ar: 'اختر صورة واضحة للمنتج. تُحسّن الصور الكبيرة تلقائيًا قبل الرفع.',
    en: 'Choose a clear product photo. Large images are optimized automatically.',
  },
  gallery: { ar: 'معرض الصور', en: 'Image gallery' },
  primary: { ar: 'الصورة الرئيسية', en: 'Primary image' },
  other: { ar: 'صورة المنتج', en: 'Product image' },
  setAsPrimary: { ar: 'تعيين كصورة رئيسية', en: 'Set as primary' },
  remove: { ar: 'إزالة الصورة', en: 'Remove image' },
  uploading: { ar: 'جارٍ الرفع…', en: 'Uploading…' },
  waiting: { ar: 'في الانتظار', en: 'Waiting' },
  failed: { ar: 'تعذر رفع الصورة', en: 'Unable to upload image' },
  notSent: {
    ar: 'لم تُرفع الصورة الجديدة. أعد محاولة رفعها أو أزلها.',
    en: 'The new image has not been uploaded. Try it again, or remove it.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  full: mostImages,
  noPicture: { ar: 'تعذر فتح الصور على هذا الجهاز.', en: 'Pictures cannot be opened on this device.' },
  cameraDenied: {
    ar: 'اسمح للتطبيق باستخدام الكاميرا من إعدادات الجهاز، أو اختر صورة من المعرض.',
    en: 'Allow the app to use the camera in the settings of your device, or choose a picture from the gallery.',
  },
});

/**
 * The preview is a calculation and not a saved price, so `ready` says when the price is stored and
 * what the figure leaves out. `unavailable` speaks of the preview alone, so that the merchant does
 * not take it for a failed save.
 */
export const pricePreviewCopy = copyByLanguage({
  title: { ar: 'تفاصيل تسعير المنتج', en: 'Product pricing breakdown' },
  merchantPrice: { ar: 'سعر التاجر', en: 'Merchant price' },
  tenantMarkup: { ar: 'هامش المستأجر', en: 'Tenant markup' },
  customerPrice: { ar: 'السعر النهائي للعميل', en: 'Final customer price' },
  loading: { ar: 'جارٍ تحديث التسعير…', en: 'Updating pricing…' },
  unavailable: { ar: 'معاينة التسعير غير متاحة حاليًا.', en: 'Pricing preview is currently unavailable.' },
  ready: {
    ar: 'حسب قواعد المنصة الحالية، قبل العروض ورسوم الطلب. يتم حفظ السعر عند الضغط على حفظ.',
    en: 'Current platform rules, before promotions and order fees. The price is saved when you select Save.',
  },
});
