import type { Language } from '@/core/market';
import type { MobileRole } from '@/core/session/record';
import { copyByLanguage } from '@/ui/language/copyTable';
import { type InboxNotification, type NotificationTarget, relatedIds } from './notifications';

const titles = copyByLanguage({
  payment_verified: { ar: 'تم تأكيد الدفع', en: 'Payment confirmed' },
  payout_completed: { ar: 'تم تحويل المستحقات', en: 'Payout received' },
  refund_confirmed: { ar: 'تم تأكيد الاسترداد', en: 'Refund confirmed' },
  exception_review_required: { ar: 'دفعة تحتاج إلى مراجعة', en: 'Payment needs review' },
});

const general = copyByLanguage({
  details: { ar: 'افتح التفاصيل لمراجعة أحدث حالة.', en: 'Open the details to check the latest status.' },
  /** Stands before the title and the body of a notification about a test payment. */
  test: { ar: 'اختبار · ', en: 'Test · ' },
});

const EVENT = new RegExp(`^sham_cash\\.(sandbox\\.)?(${Object.keys(titles.en).join('|')})$`);

/**
 * The payment event that a notification type stands for, and whether it comes from the test mode. Undefined for other
 * types.
 */
export function shamCashEvent(type: string) {
  const [, sandbox, event] = EVENT.exec(type) ?? [];
  return event ? { isSandbox: sandbox !== undefined, event: event as keyof typeof titles.en } : undefined;
}

/**
 * The screen for a payment event. Undefined if type and data disagree about the test mode: a test must not pass for
 * real money.
 */
export function shamCashNotificationAction(
  type: string,
  data: InboxNotification['data'],
  role: MobileRole,
): NotificationTarget | undefined {
  const event = shamCashEvent(type);
  if (!event || data?.gatewayMode !== (event.isSandbox ? 'sandbox' : 'live')) return undefined;
  const { collectionId } = relatedIds({ data });
  switch (role) {
    case 'customer':
      return collectionId
        ? { pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } }
        : { pathname: '/(customer)/sham-cash' };
    case 'superadmin':
      return { pathname: '/superadmin' };
    case 'support':
      return undefined;
    default:
      return { pathname: `/(${role})/sham-cash` };
  }
}

/** Title or body of a payment event, which the app writes itself. Undefined for all other notifications. */
export function shamCashNotificationCopy(type: string, part: 'title' | 'body', language: Language): string | undefined {
  const event = shamCashEvent(type);
  if (!event) return undefined;
  const text = part === 'title' ? titles[language][event.event] : general[language].details;
  return event.isSandbox ? general[language].test + text : text;
}
