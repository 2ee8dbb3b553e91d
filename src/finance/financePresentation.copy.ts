import { copyByLanguage } from '@/ui/language/copyTable';

/** Texts that the finance screens of all roles share. */
export const financePresentationCopy = copyByLanguage({
  deliveryEarningRecords: { ar: 'سجلات أرباح التوصيل', en: 'Delivery earning records' },
  posted: { ar: 'مُقيّد', en: 'Posted' },
  settled: { ar: 'تمت التسوية', en: 'Settled' },
  recordPaid: { ar: 'مدفوع', en: 'Paid' },
  scheduled: { ar: 'مجدول', en: 'Scheduled' },
  unavailable: { ar: 'غير متاحة حاليًا', en: 'Unavailable for now' },
  lastUpdated: { ar: 'آخر تحديث', en: 'Last updated' },
  ready: { ar: 'جاهز للتحويل', en: 'Ready to transfer' },
  inTransfer: { ar: 'قيد التحويل', en: 'In transfer' },
  transferred: { ar: 'تم التحويل', en: 'Transferred' },
  pending: { ar: 'قيد الانتظار', en: 'Pending' },
  failedRecord: { ar: 'فشل', en: 'Failed' },
  canceled: { ar: 'ملغى', en: 'Canceled' },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  beyondOrders: { ar: 'الراتب والتعديلات', en: 'Salary and adjustments' },
  earnedSoFar: { ar: 'ما كسبته حتى الآن، وليس رصيدك الحالي.', en: 'Earned so far; not your current balance.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
});
