/*
 * Binds the shared notification centre to the tenant role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function NotificationsScreen() {
  return <NotificationCenter role="tenant" />;
}
