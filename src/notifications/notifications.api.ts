import { z } from 'zod';
import { hasApiErrorCode } from '@/core/apiError';
import { call } from '@/core/call';
import { isWholeNumber } from '@/core/coercion';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { canonicalNotificationMatches, type InboxNotification, inboxNotificationSchema } from './notifications';
import type { RelatedRecord } from './relatedRecord';

/** Number of notifications on a page of the server. A shorter page is the last one. */
export const PAGE_SIZE = 100;

/** Refuses the whole answer if it holds a notification for another recipient. */
const ownNotification = (session: MobileSession, id?: string) =>
  inboxNotificationSchema.refine((record) => canonicalNotificationMatches(record, id ?? record.id, session));

/**
 * One page of the inbox, the newest notification first. `before` is the cursor of the last notification on the page
 * before it.
 */
export async function listNotifications(session: MobileSession, before?: string): Promise<InboxNotification[]> {
  return http({
    path: '/api/{role}/notifications',
    values: { role: session.role },
    query: { before },
    ...call(session),
    answer: z.array(ownNotification(session)).max(PAGE_SIZE),
  });
}

export async function getNotification(session: MobileSession, id: string): Promise<InboxNotification> {
  try {
    return await http({
      path: '/api/{role}/notifications/{id}',
      values: { role: session.role, id },
      ...call(session),
      answer: ownNotification(session, id),
    });
  } catch (error) {
    // A message of the phone may be about a notification that the server has only in the list.
    const listed = hasApiErrorCode(error, 'NOT_FOUND') ? await listNotifications(session) : [];
    const notification = listed.find((one) => one.id === id);
    if (!notification) throw error;
    return notification;
  }
}

/** Returns the time at which the notification was read first. */
export async function markNotificationRead(session: MobileSession, id: string): Promise<string> {
  const { readAt } = await http({
    method: 'POST',
    path: '/api/{role}/notifications/{id}/read',
    values: { role: session.role, id },
    ...call(session),
    answer: z.object({ success: z.literal(true), id: sameId(id), readAt: z.iso.datetime() }),
  });
  return readAt;
}

export async function markAllNotificationsRead(session: MobileSession): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/{role}/notifications/read-all',
    values: { role: session.role },
    ...call(session),
    answer: z.object({ success: z.literal(true), count: z.number(), readAt: z.iso.datetime() }),
  });
}

/**
 * The record that a notification is about. A store can also read records of its other operators, whose id goes into a
 * header.
 */
export async function getRelatedRecord(
  session: MobileSession,
  { path, id }: RelatedRecord,
  tenantId: string | undefined,
): Promise<unknown> {
  const isScoped = session.role === 'merchant' && tenantId !== undefined;
  const headers: Record<string, string> = isScoped ? { 'x-merchant-tenant-scope': tenantId } : {};
  return http({ path, values: { id }, ...call(session, headers), answer: z.unknown() });
}

/** Number of unread notifications of an operator or a driver, including those that have not been loaded. */
export async function countUnreadNotifications(session: MobileSession): Promise<number> {
  const { count } = await http({
    path: '/api/{role}/notifications/unread-count',
    values: { role: session.role },
    session,
    // The server counts in whole numbers. Whatever else stands there is no count, and is not made one.
    answer: z.object({ count: z.custom<number>(isWholeNumber) }),
  });
  return count;
}
