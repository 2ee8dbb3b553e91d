import type { Language } from '@/core/market';
import type { MobileRole } from '@/core/session/record';
import { type PaymentCopyKey, paymentCopy } from '@/ui/payments/paymentCopy';
import { type InboxNotification, type NotificationTarget, relatedIds } from './notifications';

const titles = {
  payment_verified: 'shamCashNotificationPaymentVerified',
  payout_completed: 'shamCashNotificationPayoutCompleted',
  refund_confirmed: 'shamCashNotificationRefundConfirmed',
  exception_review_required: 'shamCashNotificationReviewRequired',
} as const satisfies Record<string, PaymentCopyKey>;

const EVENT = new RegExp(`^sham_cash\\.(sandbox\\.)?(${Object.keys(titles).join('|')})$`);

/** What a notification of the payment gateway tells, and whether it is only about its trial run. */
export function shamCashEvent(type: string) {
  const [, sandbox, event] = EVENT.exec(type) ?? [];
  return event ? { isSandbox: sandbox !== undefined, event: event as keyof typeof titles } : undefined;
}

/** Nothing for a trial that claims to be live, or the other way round: it must not pass for real money. */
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

/** Its texts are the app's own. Nothing for every other notification. */
export function shamCashNotificationCopy(type: string, part: 'title' | 'body', language: Language): string | undefined {
  const event = shamCashEvent(type);
  if (!event) return undefined;
  const text = paymentCopy(part === 'title' ? titles[event.event] : 'shamCashNotificationDetails', language);
  return event.isSandbox ? paymentCopy('shamCashNotificationTestPrefix', language) + text : text;
}
