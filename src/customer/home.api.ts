/*
 * Sends the notification requests of a customer's session: one reads the list, the others mark one
 * entry or all of them as read. Marking returns nothing, so the hooks that call it read the list
 * again afterwards.
 */
import { call } from '@/core/call';
import { recordWithId } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { type CustomerHomeNotification, mapNotification } from './home';

const notificationsAnswer = listAnswer(recordWithId);

export async function listCustomerNotifications(session: MobileSession): Promise<CustomerHomeNotification[]> {
  const notifications = await http({
    path: '/api/customer/notifications',
    ...call(session),
    answer: notificationsAnswer,
  });
  return notifications.map(mapNotification);
}

/**
 * The id is passed as a value for the placeholder and not joined into the path, so that slashes in
 * it are escaped and cannot lead to another route.
 */
export async function markCustomerNotificationRead(session: MobileSession, notificationId: string): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/customer/notifications/{notificationId}/read',
    values: { notificationId },
    ...call(session),
  });
}

export async function markAllCustomerNotificationsRead(session: MobileSession): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/customer/notifications/read-all',
    ...call(session),
  });
}
