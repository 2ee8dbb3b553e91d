import { useCustomerNotifications } from '../home.queries';

/** Zero also while nothing is known: a badge appears when there is something to read. */
export function useUnreadCount(): number {
  const { data = [] } = useCustomerNotifications();
  return data.filter(({ readAt }) => !readAt).length;
}
