/*
 * Binds the shared notification centre to the superadmin role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function SuperAdminNotifications() {
  return <NotificationCenter role="superadmin" />;
}
