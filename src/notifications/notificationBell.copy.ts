/*
 * Supplies the wording of a notification bell in Arabic and English through `copyByLanguage`.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const notificationBellCopy = copyByLanguage({
  label: { ar: 'الإشعارات', en: 'Notifications' },
  comma: { ar: '،', en: ',' },
  unread: { ar: 'غير مقروءة', en: 'unread' },
  hint: { ar: 'فتح مركز الإشعارات', en: 'Open notification center' },
});
