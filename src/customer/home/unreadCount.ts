import { useCustomerNotifications } from '../home.queries';

/** Number of unread notifications. 0 while they have not been read from the server. */
export function useUnreadCount(): number {
  const { data = [] } = useCustomerNotifications();
  return data.filter(({ readAt }) => !readAt).length;
}
