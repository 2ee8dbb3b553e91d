/*
 * Holds the Arabic and English texts of the support page, its list and its forms for new tickets
 * and replies.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `TicketWorkspace` looks up the subtitle with the session's role as the key, so `customer` and
 * `driver` must keep the exact names of those roles. Other roles get no subtitle.
 */
export const workspaceCopy = copyByLanguage({
  title: { ar: 'الدعم', en: 'Support' },
  customer: {
    ar: 'راجع طلباتك أو تواصل مع فريق الدعم.',
    en: 'View your requests or contact our support team.',
  },
  driver: { ar: 'راجع طلبات الدعم وتابع الردود.', en: 'View your support requests and follow the replies.' },
  newTicket: { ar: 'تذكرة جديدة', en: 'New ticket' },
  subject: { ar: 'الموضوع', en: 'Subject' },
  message: { ar: 'الرسالة', en: 'Message' },
  create: { ar: 'إنشاء التذكرة', en: 'Create ticket' },
  queue: { ar: 'التذاكر', en: 'Tickets' },
  loadFailed: {
    ar: 'تعذر تحميل تذاكر الدعم الآن. حاول مرة أخرى لاحقًا.',
    en: 'Unable to load support tickets right now. Please try again later.',
  },
  noTickets: { ar: 'لا توجد تذاكر دعم حاليًا.', en: 'No support tickets yet.' },
  composerHint: { ar: 'أضف ردًا على التذكرة الحالية', en: 'Reply to the current ticket' },
  reply: { ar: 'إرسال رد', en: 'Reply' },
  replyUnavailable: { ar: 'الردود غير متاحة لهذه التذكرة.', en: 'Replies are not available for this ticket.' },
});
