/*
 * Turns an unknown payload into a notification with a fixed set of fields, replacing what is
 * missing or of the wrong type.
 */
import { asRecord, asString, isRecord, optionalString } from '@/core/coercion';

/** A notification of the customer. It is unread while `readAt` is null. */
export type CustomerHomeNotification = ReturnType<typeof mapNotification>;

export function mapNotification(payload: unknown) {
  const notification = asRecord(payload);
  const { data } = notification;
  // An empty `readAt` becomes null and so counts as unread. Without a `createdAt` the present
  // moment is taken, so mapping such a payload twice gives different times.
  return {
    id: asString(notification.id),
    tenantId: optionalString(notification.tenantId),
    recipientType: optionalString(notification.recipientType),
    recipientId: optionalString(notification.recipientId),
    type: asString(notification.type, 'GENERAL'),
    title: asString(notification.title, 'Notification'),
    body: asString(notification.body),
    data: isRecord(data) && Object.keys(data).length > 0 ? data : null,
    readAt: asString(notification.readAt) || null,
    createdAt: asString(notification.createdAt, new Date().toISOString()),
  };
}
