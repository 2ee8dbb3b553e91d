import { skipToken } from '@tanstack/react-query';
import { call } from '@/core/call';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { qk } from '@/core/queryKeys';
import { useRead } from '@/ui/reads/useRead';
import { useMerchant } from './useMerchant';

const POLLING_MS = 30_000;
const notifications = listAnswer(anyRecord);

/** Number of unread notifications, for the badges that lead to the notification centre. */
export function useMerchantNotifications() {
  const { merchant, scope } = useMerchant();
  const { data } = useRead({
    queryKey: [...qk.merchant.notifications(), ...scope],
    queryFn: merchant
      ? () => http({ path: '/api/merchant/notifications', ...call(merchant), answer: notifications })
      : skipToken,
    refetchInterval: POLLING_MS,
  });
  return { unreadCount: data?.filter(({ readAt }) => !readAt).length ?? 0 };
}
