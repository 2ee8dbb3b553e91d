/*
 * Supplies the wording for the details of one notification in Arabic and English, including its
 * related record and status history.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Loading, marking as read, related details and opening the workspace have separate failure texts,
 * because the notification itself may still be readable when one of the others fails. `read` and
 * `unread` are masculine singular in Arabic, as they describe one notification; the center's
 * filters use the form for several.
 */
export const notificationDetailsCopy = copyByLanguage({
  title: { ar: 'تفاصيل الإشعار', en: 'Notification details' },
  close: { ar: 'إغلاق', en: 'Close' },
  loading: { ar: 'جارٍ تحميل الإشعار…', en: 'Loading notification…' },
  failed: {
    ar: 'تعذر تحميل هذا الإشعار أو لم يعد متاحًا لهذا الحساب.',
    en: 'This notification could not be loaded or is no longer available to this account.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  read: { ar: 'مقروء', en: 'Read' },
  unread: { ar: 'غير مقروء', en: 'Unread' },
  date: { ar: 'التاريخ', en: 'Date' },
  time: { ar: 'الوقت', en: 'Time' },
  readFailed: { ar: 'لم يتم تحديث حالة القراءة بعد.', en: 'The read state has not been updated yet.' },
  markRead: { ar: 'تحديد كمقروء', en: 'Mark as read' },
  loadingRelated: { ar: 'جارٍ تحميل التفاصيل المرتبطة…', en: 'Loading related details…' },
  relatedFailed: {
    ar: 'التفاصيل المرتبطة غير متاحة حاليًا. يبقى الإشعار محفوظًا في السجل.',
    en: 'Related details are currently unavailable. The notification remains in your history.',
  },
  related: { ar: 'التفاصيل المرتبطة', en: 'Related details' },
  history: { ar: 'سجل الحالات', en: 'Status history' },
  openFailed: {
    ar: 'تعذر فتح مساحة هذا الإشعار. تحقق من صلاحية العلاقة ثم حاول مجددًا.',
    en: 'Unable to open this notification’s workspace. Check relationship access and retry.',
  },
});
