import { z } from 'zod';
import { asRecord, asString } from '@/core/coercion';
import { optional } from '@/core/fields';
import type { MobileSession } from '@/core/session/record';

/** Ids that may become part of a route or a request path. Others are ignored. */
const USABLE_ID = /^[A-Za-z0-9_-]{1,191}$/;

/** Ids of the orders, tickets, statements and other records that a notification is about. Some servers number them. */
export const notificationDataSchema = z.record(z.string(), z.number().transform(String).or(z.unknown())).nullish();

/** Some notifications have only a title, or only a body. */
const sentText = optional(z.string()).transform((text) => text ?? '');

export const inboxNotificationSchema = z.object({
  id: z.string().min(1).max(191),
  /** The operator to whom the notification belongs. */
  tenantId: optional(z.string().regex(USABLE_ID)),
  type: z.string(),
  title: sentText,
  body: sentText,
  createdAt: z.iso.datetime(),
  /** Missing while the notification is unread. */
  readAt: z.iso.datetime().nullish(),
  /** Kind of account that the notification was written for, such as "CUSTOMER". */
  recipientType: z.string(),
  data: notificationDataSchema,
});
export type InboxNotification = z.infer<typeof inboxNotificationSchema>;

export type NotificationTarget = { pathname: string; params?: Record<string, string> };

export const notificationCentres = {
  customer: '/(customer)/notifications',
  merchant: '/(merchant)/notifications',
  driver: '/(driver)/notifications',
  tenant: '/(tenant)/notifications',
  support: '/support/notifications',
  superadmin: '/superadmin/notifications',
} satisfies Record<MobileSession['role'], string>;

/** Whether a record has the expected id and was written for the role of this user. */
export function canonicalNotificationMatches(
  record: unknown,
  expectedId: string,
  { role, backendRole }: Pick<MobileSession, 'role' | 'backendRole'>,
): boolean {
  const { id, recipientType } = asRecord(record);
  if (asString(id) !== expectedId) return false;
  if (role === 'superadmin') return recipientType === 'SUPERADMIN' || recipientType === 'SUPER_ADMIN';
  // An operator's team shares one inbox, in which some notifications are for a single team role, such as the
  // dispatcher.
  return recipientType === role.toUpperCase() || (role === 'tenant' && recipientType === backendRole);
}

/** The valid ids in the data of a notification. */
export function relatedIds({ data }: Pick<InboxNotification, 'data'>) {
  const usable = (name: string) => {
    const id = data?.[name];
    return typeof id === 'string' && USABLE_ID.test(id) ? id : undefined;
  };
  return {
    relationshipRequestId: usable('relationshipRequestId'),
    missionId: usable('missionId'),
    invitationId: usable('invitationId'),
    payoutId: usable('payoutId'),
    invoiceId: usable('invoiceId'),
    statementId: usable('statementId') ?? usable('payoutStatementId') ?? usable('settlementId'),
    ticketId: usable('ticketId'),
    applicationId: usable('applicationId'),
    directRequestId: usable('directRequestId'),
    orderId: usable('orderId'),
    promotionId: usable('promotionId'),
    merchantId: usable('merchantId'),
    collectionId: usable('collectionId'),
  };
}

/** Whether a statement is about a driver's pay. All other statements are about stores. */
export function isDriverStatement({ type }: Pick<InboxNotification, 'type'>): boolean {
  return type.startsWith('driver_statement.');
}
