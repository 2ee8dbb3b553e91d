/*
 * Holds the Arabic and English texts for changing an order. `copyByLanguage` makes them available
 * by language, so a component first picks `revisionCopy[language]` and then a text by its key. The
 * texts are plain strings without placeholders: amounts and product names are put beside them by
 * the components. Some keys are also values in the code. The notice on a closed order looks up
 * `copy[outcome ?? whyClosed(order)]`, so `lost`, `locked` and `made` must keep the same spelling
 * here and there, although a search for `copy.lost` finds no use in the screen.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Several texts serve in more than one place, so a new wording has to fit each of them. `failed`
 * stands for an order that could not be read and for one of another customer, `retry` labels both
 * the footer button and the retry of a storage failure, and `additional` is a heading as well as
 * the label of a row. Some texts also depend on the layout: `unsaved` speaks of the amounts below,
 * and `made` and `notMade` of the order below, so their notices have to stay above what they
 * describe.
 */
export const revisionCopy = copyByLanguage({
  title: { ar: 'تعديل الطلب', en: 'Modify order' },
  subtitle: { ar: 'قبل قبول التاجر', en: 'Before merchant acceptance' },
  items: { ar: 'عناصر الطلب', en: 'Order items' },
  itemsBody: { ar: 'أضف المنتجات أو احذفها أو خصّصها.', en: 'Add, remove, or configure products.' },
  addProduct: { ar: 'إضافة منتج', en: 'Add product' },
  remove: { ar: 'حذف', en: 'Remove' },
  address: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  street: { ar: 'الشارع', en: 'Street' },
  number: { ar: 'رقم المنزل', en: 'House number' },
  details: { ar: 'تفاصيل إضافية', en: 'Additional details' },
  city: { ar: 'المدينة', en: 'City' },
  region: { ar: 'المنطقة', en: 'Region' },
  zip: { ar: 'الرمز البريدي', en: 'Postal code' },
  country: { ar: 'رمز الدولة', en: 'Country code' },
  notes: { ar: 'تعليمات التوصيل', en: 'Delivery instructions' },
  breakdown: { ar: 'الإجمالي الحالي المعتمد', en: 'Current confirmed total' },
  subtotal: { ar: 'المجموع الفرعي', en: 'Subtotal' },
  delivery: { ar: 'التوصيل', en: 'Delivery' },
  discount: { ar: 'الخصم', en: 'Discount' },
  taxes: { ar: 'الضرائب', en: 'Taxes' },
  total: { ar: 'الإجمالي', en: 'Total' },
  authoritative: {
    ar: 'يتحقق الخادم من جديد من التوفر والتوصيل والخصومات والضرائب والإجمالي النهائي.',
    en: 'The server revalidates availability, delivery, discounts, taxes, and the final total.',
  },
  unsaved: {
    ar: 'لديك تغييرات غير محفوظة. المبالغ أدناه تخص الطلب المعتمد ولا تشمل تعديلاتك، وسيؤكد الخادم الإجمالي الجديد عند الحفظ.',
    en: 'Unsaved changes. The amounts below are for the confirmed order and exclude your edits. The server will confirm the revised total when you save.',
  },
  storageFailed: {
    ar: 'تعذرت استعادة التغييرات أو حفظها على هذا الجهاز. راجع تغييراتك وحاول مرة أخرى.',
    en: 'Could not restore or save changes on this device. Review your changes and try again.',
  },
  conflict: {
    ar: 'تم تحديث الطلب. راجع تغييراتك قبل الحفظ مرة أخرى.',
    en: 'The order has been refreshed. Review your changes before saving again.',
  },
  unknownOutcome: {
    ar: 'نتيجة طلب التعديل غير معروفة، وربما تم تطبيقه بالفعل. لن يُعاد إرسال أي شيء تلقائيًا. أعد المحاولة بالتعديل نفسه فقط إذا كان الطلب ما زال قابلًا للتعديل.',
    en: 'The result of your revision request is unknown. It may already have been applied. Nothing will be resent automatically. Retry the same request only if the order is still editable.',
  },
  made: {
    ar: 'حُفظ تعديلك، والطلب أدناه كما عدّلته. لم يعد بالإمكان تعديله مرة أخرى.',
    en: 'Your change was saved: the order below is as you changed it. It can no longer be modified.',
  },
  notMade: {
    ar: 'لم يُطبَّق تعديلك، وبقي الطلب كما هو أدناه. لم يعد بالإمكان تعديله.',
    en: 'Your change was not made: the order stays as it is below. It can no longer be modified.',
  },
  save: { ar: 'حفظ التغييرات', en: 'Save changes' },
  retry: { ar: 'إعادة المحاولة بالتعديل نفسه', en: 'Retry the same request' },
  locked: {
    ar: 'لا يمكن تعديل هذا الطلب بعد قبول التاجر.',
    en: 'This order can no longer be modified after merchant acceptance.',
  },
  lost: {
    ar: 'لا يمكن تعديل هذا الطلب، لأنه لن يُسلَّم.',
    en: 'This order can no longer be modified, because it will not be delivered.',
  },
  missingItems: { ar: 'يجب أن يبقى منتج واحد على الأقل.', en: 'The order must keep at least one product.' },
  missingAddress: {
    ar: 'أكمل الشارع ورقم المنزل والمدينة والرمز البريدي والدولة.',
    en: 'Complete the street, house number, city, postal code, and country.',
  },
  saved: { ar: 'تم تحديث الطلب', en: 'Order updated' },
  savedBody: {
    ar: 'أعاد الخادم الطلب المعدّل والإجمالي المعتمد.',
    en: 'The server returned the revised order and confirmed total.',
  },
  comingBack: { ar: 'سيعود إليك', en: 'Coming back to you' },
  newTotal: { ar: 'الإجمالي الجديد', en: 'New total' },
  failed: { ar: 'تعذر تحديث الطلب. حاول مرة أخرى.', en: 'The order could not be updated. Please try again.' },
  additional: { ar: 'مبلغ إضافي مطلوب', en: 'Additional payment required' },
  notPayable: {
    ar: 'بقي الطلب كما هو، لأن دفع الفرق غير متاح هنا. اختر منتجات أو كميات أخرى ثم احفظ من جديد.',
    en: 'The order stays as it was, because the difference cannot be paid here. Choose other products or quantities and save again.',
  },
  catalogUnavailable: {
    ar: 'تعذر تحميل قائمة منتجات المتجر الحالية.',
    en: "The store's current catalog could not be loaded.",
  },
  back: { ar: 'رجوع', en: 'Back' },
});
