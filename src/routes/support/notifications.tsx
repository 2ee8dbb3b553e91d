/*
 * Binds the shared notification centre to the support role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function SupportNotifications() {
  return <NotificationCenter role="support" />;
}
