import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { canonicalNotificationMatches, type InboxNotification, inboxNotificationSchema } from './notifications';
import type { RelatedRecord } from './relatedRecord';

/** The server's longest page. A shorter one is the last. */
export const PAGE_SIZE = 100;

/** An answer with a notification that was written for somebody else is refused whole. */
const ownNotification = (session: MobileSession, id?: string) =>
  inboxNotificationSchema.refine((record) => canonicalNotificationMatches(record, id ?? record.id, session));

/** The newest first. `before` names the last one of the page above. */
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
  return http({
    path: '/api/{role}/notifications/{id}',
    values: { role: session.role, id },
    ...call(session),
    answer: ownNotification(session, id),
  });
}

/** Resolves to the time since which it counts as read. */
export async function markNotificationRead(session: MobileSession, id: string): Promise<string> {
  const { readAt } = await http({
    method: 'POST',
    path: '/api/{role}/notifications/{id}/read',
    values: { role: session.role, id },
    ...call(session),
    answer: z.object({ success: z.literal(true), id: z.literal(id), readAt: z.iso.datetime() }),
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

/** Whatever a notification is about, as its own area gets it. Stores also hear of orders of their other operators. */
export async function getRelatedRecord(
  session: MobileSession,
  { path, id }: RelatedRecord,
  tenantId: string | undefined,
): Promise<unknown> {
  const isScoped = session.role === 'merchant' && tenantId !== undefined;
  const headers: Record<string, string> = isScoped ? { 'x-merchant-tenant-scope': tenantId } : {};
  return http({ path, values: { id }, ...call(session, headers), answer: z.unknown() });
}

/** How many notifications a tenant or a driver has not read, whether they have been loaded or not. */
export async function countUnreadNotifications(session: MobileSession): Promise<number> {
  const { count } = await http({
    path: '/api/{role}/notifications/unread-count',
    values: { role: session.role },
    session,
    answer: z.object({ count: z.int().nonnegative() }),
  });
  return count;
}
