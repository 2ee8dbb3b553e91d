/*
 * Binds the shared notification centre to the merchant role for this route.
 */
import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function MerchantNotifications() {
  return <NotificationCenter role="merchant" />;
}
