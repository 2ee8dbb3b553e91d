/*
 * Sorts notifications into categories and holds the name, icon and button text of each. The table
 * is the source of the NotificationCategory type, so texts and categories cannot drift apart.
 * notificationCategory checks the ids in the data and the words in the type, rule by rule, and
 * falls back to 'general'; notificationActionLabel uses its result to look up the button text.
 */
import type { Language } from '@/core/market';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import type { InboxNotification } from './notifications';
import { shamCashEvent } from './shamCashEvents';

type CategoryCopy = Record<Language, string> & {
  icon: IconName;
  /** Label of the button that opens the record. */
  action: Record<Language, string>;
};

/**
 * "as const satisfies" checks each entry against CategoryCopy yet keeps the literal keys. A new
 * entry widens the type, but no notification gets it until notificationCategory returns it.
 */
export const categoryCopy = {
  order: {
    ar: 'طلب',
    en: 'Order',
    icon: 'receipt-outline',
    action: { ar: 'عرض الطلب', en: 'View order' },
  },
  payment: {
    ar: 'دفعة أو تسوية',
    en: 'Payment or settlement',
    icon: 'wallet-outline',
    action: { ar: 'عرض التفاصيل المالية', en: 'View financial details' },
  },
  task: {
    ar: 'مهمة توصيل',
    en: 'Delivery task',
    icon: 'bicycle-outline',
    action: { ar: 'عرض مهمة التوصيل', en: 'View delivery task' },
  },
  application: {
    ar: 'طلب انضمام',
    en: 'Application',
    icon: 'document-text-outline',
    action: { ar: 'عرض طلب الانضمام', en: 'View application' },
  },
  support: {
    ar: 'الدعم',
    en: 'Support',
    icon: 'chatbubbles-outline',
    action: { ar: 'فتح تذكرة الدعم', en: 'Open support ticket' },
  },
  promotion: {
    ar: 'عرض',
    en: 'Promotion',
    icon: 'pricetag-outline',
    action: { ar: 'اكتشف العرض', en: 'View promotion' },
  },
  security: {
    ar: 'الحساب والأمان',
    en: 'Account and security',
    icon: 'shield-checkmark-outline',
    action: { ar: 'عرض تفاصيل الحساب', en: 'View account details' },
  },
  general: {
    ar: 'تحديث',
    en: 'Update',
    icon: 'notifications-outline',
    action: { ar: 'فتح التفاصيل المرتبطة', en: 'Open related details' },
  },
} as const satisfies Record<string, CategoryCopy>;

export type NotificationCategory = keyof typeof categoryCopy;

/**
 * Category of a notification. If several fit, the first in this order counts: a ticket about an order belongs to
 * support.
 */
export function notificationCategory({ type, data }: Pick<InboxNotification, 'type' | 'data'>): NotificationCategory {
  const name = type.toUpperCase();
  // Matches parts of words in the upper-cased type: 'tenant.approval' becomes TENANT.APPROVAL and
  // contains APPROVAL.
  const speaksOf = (...words: string[]) => words.some((word) => name.includes(word));
  // A member counts only if its value is truthy; null data has none.
  const has = (...members: string[]) => members.some((member) => Boolean(data?.[member]));

  // Has to come before the ticket rule, or a sham_cash payment with a ticketId would become
  // support.
  if (shamCashEvent(type)) return 'payment';
  if (has('ticketId') || speaksOf('SUPPORT', 'TICKET')) return 'support';
  if (has('applicationId', 'relationshipRequestId') || speaksOf('APPLICATION', 'APPROVAL', 'RELATIONSHIP')) {
    return 'application';
  }
  // Comes before the order rule, so a type such as ORDER_REFUNDED counts as a payment although it
  // contains ORDER.
  if (
    has('settlementId', 'statementId', 'payoutStatementId', 'invoiceId') ||
    speaksOf('PAYMENT', 'SETTLEMENT', 'PAYOUT', 'REFUND')
  ) {
    return 'payment';
  }
  // MISSION_OFFER would also match the pattern for promotions below, so this rule must run first.
  if (has('missionId') || speaksOf('MISSION', 'TASK')) return 'task';
  // "OFFER" has to be a whole word: MISSION_OFFERED is a delivery that is offered to a driver.
  if (has('promotionId') || speaksOf('PROMOTION') || /(^|[._])OFFER([._]|$)/.test(name)) return 'promotion';
  // ORDER_OFFERED arrives here because the E after OFFER fails the pattern above.
  if (has('orderId', 'directRequestId') || speaksOf('ORDER')) return 'order';
  if (speaksOf('SECURITY', 'PASSWORD', 'LOGIN', 'ACCOUNT')) return 'security';
  return 'general';
}

export function notificationActionLabel(notification: InboxNotification, language: Language): string {
  return categoryCopy[notificationCategory(notification)].action[language];
}
