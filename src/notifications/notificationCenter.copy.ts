/*
 * Supplies the wording of a notification center in Arabic and English, from its filters and paging
 * to its failures.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `noneYet` speaks of an inbox without notifications, `none` of a filter that leaves nothing to
 * show. `unreadCount` and `unread` are the same word in Arabic and differ in English by their
 * capital letter.
 */
export const notificationCenterCopy = copyByLanguage({
  title: { ar: 'الإشعارات', en: 'Notifications' },
  unreadCount: { ar: 'غير مقروءة', en: 'unread' },
  markAll: { ar: 'تحديد الكل كمقروء', en: 'Mark all as read' },
  markAllFailed: {
    ar: 'تعذر تحديد الإشعارات كمقروءة. حاول مجددًا.',
    en: 'Unable to mark notifications as read. Please retry.',
  },
  markAllAgain: { ar: 'إعادة تحديد الكل كمقروء', en: 'Retry marking all as read' },
  all: { ar: 'الكل', en: 'All' },
  unread: { ar: 'غير مقروءة', en: 'Unread' },
  read: { ar: 'مقروءة', en: 'Read' },
  allTypes: { ar: 'كل الأنواع', en: 'All types' },
  failed: { ar: 'تعذر تحديث الإشعارات. حاول مجددًا.', en: 'Unable to update notifications. Please retry.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  noneYet: { ar: 'لا توجد إشعارات بعد.', en: 'No notifications yet.' },
  none: { ar: 'لا توجد إشعارات ضمن هذا الفلتر.', en: 'No notifications in this filter.' },
  more: { ar: 'عرض المزيد', en: 'Show more' },
});
