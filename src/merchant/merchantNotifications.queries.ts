import { call } from '@/core/call';
import { asString } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { qk } from '@/core/queryKeys';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { ringForNews } from '@/notifications/push/readInbox';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

const POLLING_MS = 30_000;
const notifications = listAnswer(anyRecord);

/**
 * For how long a notification counts as new. A store has about as long to answer an order. Most are never opened, as the
 * orders are dealt with in the inbox, and would hide the next one's arrival.
 */
const NEWS_MS = 15 * 60_000;

/**
 * Number of unread notifications, for the badges that lead to the notification centre, and whether a new one, from after
 * `since`, is from another operator than the one with this id, whose orders are on no screen then.
 */
export function useMerchantNotifications(operatorId?: string, since = 0) {
  const { data } = useSessionQuery({
    role: 'merchant',
    key: qk.merchant.notifications(),
    read: async (merchant) => {
      const inbox = await http({ path: '/api/merchant/notifications', ...call(merchant), answer: notifications });
      // Push messages may be minutes late, and a store has only minutes to answer an order.
      ringForNews(inbox);
      return inbox;
    },
    refetchInterval: POLLING_MS,
  });
  const unread = data?.filter(({ readAt }) => !readAt) ?? [];
  const ofAnother = unread.filter(({ tenantId }) => operatorId && tenantId && asString(tenantId) !== operatorId);
  const isNew = (at: unknown) => Date.parse(asString(at)) > Math.max(since, serverNow() - NEWS_MS);
  const hasOfAnother = useClock(
    () => Number(ofAnother.some(({ createdAt }) => isNew(createdAt))),
    ofAnother.length > 0 ? POLLING_MS : null,
  );
  return { unreadCount: unread.length, hasOfAnother: hasOfAnother === 1 };
}
