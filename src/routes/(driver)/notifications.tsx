/*
 * Binds the shared notification centre to the driver role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function DriverNotifications() {
  return <NotificationCenter role="driver" />;
}
