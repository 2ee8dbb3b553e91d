import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

const POLLING_MS = 30_000;
const notifications = listAnswer(anyRecord);

/**
 * Number of unread notifications, for the badges that lead to the notification centre, and whether one of them is from
 * another operator than the one with this id: the lists of orders are empty of theirs.
 */
export function useMerchantNotifications(operatorId?: string) {
  const { data } = useSessionQuery({
    role: 'merchant',
    key: qk.merchant.notifications(),
    read: (merchant) => http({ path: '/api/merchant/notifications', ...call(merchant), answer: notifications }),
    refetchInterval: POLLING_MS,
  });
  const unread = data?.filter(({ readAt }) => !readAt) ?? [];
  const isOfAnother = ({ tenantId }: JsonRecord) => Boolean(operatorId && tenantId) && tenantId !== operatorId;
  return { unreadCount: unread.length, hasOfAnother: unread.some(isOfAnother) };
}
