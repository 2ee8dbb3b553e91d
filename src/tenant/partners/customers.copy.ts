/*
 * Holds the Arabic and English texts for the list of customers and for the details of one
 * customer. Each table is written by text and then by language, and is read the other way round:
 * first the language, then the text.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const customersCopy = copyByLanguage({
  title: { ar: 'العملاء', en: 'Customers' },
  loading: { ar: 'جارٍ تحميل العملاء...', en: 'Loading customers...' },
  error: { ar: 'تعذر تحميل العملاء. أعد المحاولة.', en: 'Unable to load customers. Please try again.' },
  empty: { ar: 'لا يوجد عملاء حتى الآن.', en: 'No customers yet.' },
  nameless: { ar: 'عميل', en: 'Customer' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  active: { ar: 'الطلبات النشطة', en: 'Active orders' },
  spend: { ar: 'إجمالي الإنفاق', en: 'Total spend' },
});

/**
 * A failed read and a customer who does not exist have separate texts, as only the first asks the
 * user to try again.
 */
export const customerCopy = copyByLanguage({
  title: { ar: 'تفاصيل العميل', en: 'Customer details' },
  loading: { ar: 'جارٍ تحميل بيانات العميل...', en: 'Loading customer...' },
  error: {
    ar: 'تعذر تحميل بيانات العميل. أعد المحاولة.',
    en: 'Unable to load the customer. Please try again.',
  },
  missing: { ar: 'تعذر العثور على العميل.', en: 'Customer not found.' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  address: { ar: 'العنوان', en: 'Address' },
  summary: { ar: 'ملخص الطلبات', en: 'Order summary' },
  delivered: { ar: 'الطلبات المسلّمة', en: 'Delivered orders' },
  notes: { ar: 'ملاحظات', en: 'Notes' },
});
