import { hasApiErrorCode } from '@/core/apiError';
import { call } from '@/core/call';
import { asString, type JsonRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { PushMessage } from '@/platform/push';
import { canonicalNotificationMatches } from '../notifications';
import { isCurrent, type PushBinding } from './binding';

export function notificationIdOf({ notificationId }: PushMessage['data']): string {
  return asString(notificationId).trim();
}

const notifications = listAnswer(anyRecord);

/** Loads the notification that a push message is about, or returns undefined if it is not for the signed-in user. */
export async function ownedNotification(
  data: PushMessage['data'],
  binding: PushBinding,
): Promise<JsonRecord | undefined> {
  const id = notificationIdOf(data);
  const { session } = binding;
  const values = { role: session.role };
  if (!id || !isCurrent(binding)) return undefined;
  const isOwn = (record: JsonRecord) => isCurrent(binding) && canonicalNotificationMatches(record, id, session);
  try {
    const path = '/api/{role}/notifications/{id}';
    const record = await http({ path, values: { ...values, id }, ...call(session), answer: anyRecord });
    return isOwn(record) ? record : undefined;
  } catch (error) {
    if (!hasApiErrorCode(error, 'NOT_FOUND')) throw error;
    const inbox = await http({ path: '/api/{role}/notifications', values, ...call(session), answer: notifications });
    return inbox.find(isOwn);
  }
}
