/*
 * Binds the shared notification centre to the customer role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function CustomerNotifications() {
  return <NotificationCenter role="customer" />;
}
