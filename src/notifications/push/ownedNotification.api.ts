import { hasApiErrorCode } from '@/core/apiError';
import { call } from '@/core/call';
import { asString, type JsonRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import type { PushMessage } from '@/platform/push';
import { canonicalNotificationMatches } from '../notifications';
import { isCurrent, type PushBinding } from './binding';

export function notificationIdOf({ notificationId }: PushMessage['data']): string {
  return asString(notificationId).trim();
}

const notifications = listAnswer(anyRecord);

/** The latest notifications of a user, the newest first. */
export async function latestNotifications(session: MobileSession): Promise<JsonRecord[]> {
  const values = { role: session.role };
  return http({ path: '/api/{role}/notifications', values, ...call(session), answer: notifications });
}

/** Loads the notification that a push message is about, or returns undefined if it is not for the signed-in user. */
export async function ownedNotification(
  data: PushMessage['data'],
  binding: PushBinding,
): Promise<JsonRecord | undefined> {
  const id = notificationIdOf(data);
  const { session } = binding;
  if (!id || !isCurrent(binding)) return undefined;
  const isOwn = (record: JsonRecord) => isCurrent(binding) && canonicalNotificationMatches(record, id, session);
  try {
    const path = '/api/{role}/notifications/{id}';
    const values = { role: session.role, id };
    const record = await http({ path, values, ...call(session), answer: anyRecord });
    return isOwn(record) ? record : undefined;
  } catch (error) {
    if (!hasApiErrorCode(error, 'NOT_FOUND')) throw error;
    return (await latestNotifications(session)).find(isOwn);
  }
}
