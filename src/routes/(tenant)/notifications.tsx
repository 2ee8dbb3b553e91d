import { NotificationCenter } from '@/notifications/NotificationCenter';

export default function TenantNotifications() {
  return <NotificationCenter role="tenant" />;
}
