import { z } from 'zod';
import { asRecord } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';

/** What may stand in the address of a screen or of a request. Anything else names nothing. */
const USABLE_ID = /^[A-Za-z0-9_-]{1,191}$/;

export const inboxNotificationSchema = z.object({
  id: z.string().min(1).max(191),
  /** The tenant whose work it is about. */
  tenantId: z.string().regex(USABLE_ID).optional(),
  type: z.string(),
  title: z.string(),
  body: z.string(),
  createdAt: z.iso.datetime(),
  /** Unread without it. */
  readAt: z.iso.datetime().nullish(),
  /** The kind of account it was written for. */
  recipientType: z.string(),
  /** What it is about: the ids of orders, tickets, statements and so on. */
  data: z.record(z.string(), z.unknown()).nullish(),
});
export type InboxNotification = z.infer<typeof inboxNotificationSchema>;

/** A screen that a notification leads to. */
export type NotificationTarget = { pathname: string; params?: Record<string, string> };

export const notificationCentres = {
  customer: '/(customer)/notifications',
  merchant: '/(merchant)/notifications',
  driver: '/(driver)/notifications',
  tenant: '/(tenant)/notifications',
  support: '/support/notifications',
  superadmin: '/superadmin/notifications',
} satisfies Record<MobileSession['role'], string>;

/** Whether a record is the one that was asked for, and was written for somebody like the person who reads it. */
export function canonicalNotificationMatches(
  record: unknown,
  expectedId: string,
  { role, backendRole }: Pick<MobileSession, 'role' | 'backendRole'>,
): boolean {
  const { id, recipientType } = asRecord(record);
  if (id !== expectedId) return false;
  if (role === 'superadmin') return recipientType === 'SUPERADMIN' || recipientType === 'SUPER_ADMIN';
  // A tenant's team shares one inbox, in which some things are for the dispatcher alone, or for the accounts.
  return recipientType === role.toUpperCase() || (role === 'tenant' && recipientType === backendRole);
}

/** The ids that a notification names and that can be used. */
export function relatedIds({ data }: Pick<InboxNotification, 'data'>) {
  const usable = (name: string) => {
    const id = data?.[name];
    return typeof id === 'string' && USABLE_ID.test(id) ? id : undefined;
  };
  return {
    relationshipRequestId: usable('relationshipRequestId'),
    missionId: usable('missionId'),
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

/** Tenants hear of two kinds of statements: what they owe their drivers, and what they owe the stores. */
export function isDriverStatement({ type }: Pick<InboxNotification, 'type'>): boolean {
  return type.startsWith('driver_statement.');
}
