import { skipToken, useQuery } from '@tanstack/react-query';
import { call } from '@/core/call';
import { asArray, asRecord } from '@/core/coercion';
import { http } from '@/core/http';
import { qk } from '@/core/queryKeys';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { useMerchant } from './useMerchant';

const POLLING_MS = 30_000;

/** For the badges that lead to the notification centre, while their screen is in front. */
export function useMerchantNotifications() {
  const { merchant, scope } = useMerchant();
  const { data, refetch } = useQuery({
    queryKey: [...qk.merchant.notifications(), ...scope],
    queryFn: merchant ? () => http({ path: '/api/merchant/notifications', ...call(merchant) }) : skipToken,
    refetchInterval: POLLING_MS,
  });
  useReadOnFocus(refetch);
  return { unreadCount: asArray(data).filter((notification) => !asRecord(notification).readAt).length };
}
