import { call } from '@/core/call';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

const POLLING_MS = 30_000;
const notifications = listAnswer(anyRecord);

/** Number of unread notifications, for the badges that lead to the notification centre. */
export function useMerchantNotifications() {
  const { data } = useSessionQuery({
    role: 'merchant',
    key: qk.merchant.notifications(),
    read: (merchant) => http({ path: '/api/merchant/notifications', ...call(merchant), answer: notifications }),
    refetchInterval: POLLING_MS,
  });
  return { unreadCount: data?.filter(({ readAt }) => !readAt).length ?? 0 };
}
