import { type InfiniteData, skipToken, useMutation, useQueryClient } from '@tanstack/react-query';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { eachOnce } from '@/core/listOf';
import type { Language } from '@/core/market';
import { latestRead } from '@/core/polling';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { useI18n } from '@/ui/language/I18nProvider';
import { useRead, useReadInPages } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import type { InboxNotification } from './notifications';
import {
  countUnreadNotifications,
  getNotification,
  getRelatedRecord,
  listNotifications,
  markAllNotificationsRead,
  markNotificationRead,
  PAGE_SIZE,
} from './notifications.api';
import { withDisplayTexts } from './presentation';
import { notificationResource } from './relatedRecord';

const POLLING_MS = 30_000;

/**
 * Query key of an inbox. Single notifications have keys that begin with it, so invalidating it reads them again too.
 */
function inboxKey(owner: string | null, language: Language, role: MobileRole) {
  return ['notification-center', owner, language, role];
}

function useInbox(role: MobileRole) {
  const { user } = useAuth();
  const { language, t } = useI18n();
  const owner = mobileSessionOwner(user);
  const list = inboxKey(owner, language, role);
  return {
    reader: useSession(role),
    keys: { list, detail: (id: string) => [...list, 'detail', id], unread: ['notification-unread-count', owner, role] },
    present: (notification: InboxNotification) => withDisplayTexts(notification, language, t),
  };
}

const cursorOf = ({ createdAt, id }: InboxNotification) => `${createdAt}~${id}`;

/**
 * The page after the notification `before`, from notifications that are already loaded. Undefined if they do not fill
 * it.
 */
function knownPage(known: InboxNotification[][], before: string): InboxNotification[] | undefined {
  const all = known.flat();
  const end = all.findIndex((notification) => cursorOf(notification) === before);
  const page = all.slice(end + 1, end + 1 + PAGE_SIZE);
  const isWhole = page.length === PAGE_SIZE || (known.at(-1)?.length ?? 0) < PAGE_SIZE;
  return end >= 0 && page.length > 0 && isWhole ? page : undefined;
}

/**
 * All notifications loaded so far, the newest first. A poll reads only the first page from the server, where new ones
 * appear.
 */
export function useNotifications(role: MobileRole) {
  const { reader, keys, present } = useInbox(role);

  async function readPage(session: MobileSession, before: string | undefined) {
    const inbox = queryClient.getQueryCache().find<InfiniteData<InboxNotification[]>>({ queryKey: keys.list });
    const known = latestRead(inbox)?.isAfterChange ? undefined : inbox?.state.data;
    return (
      (before && known && knownPage(known.pages, before)) || (await listNotifications(session, before)).map(present)
    );
  }

  return useReadInPages({
    queryKey: keys.list,
    queryFn: reader ? ({ pageParam }) => readPage(reader, pageParam) : skipToken,
    initialPageParam: undefined as string | undefined,
    getNextPageParam: (page) => {
      const last = page.at(-1);
      return last && page.length === PAGE_SIZE ? cursorOf(last) : undefined;
    },
    // New notifications push older ones onto the next page, so two pages may hold the same one.
    select: ({ pages }) => eachOnce(pages.flat()),
    refetchInterval: POLLING_MS,
  });
}

/** A single notification. It is read while its sheet is open, and stays cached afterwards. */
export function useNotification(role: MobileRole, id: string, isOpen: boolean) {
  const { reader, keys, present } = useInbox(role);
  return useRead({
    queryKey: keys.detail(id),
    queryFn: reader && isOpen ? async () => present(await getNotification(reader, id)) : skipToken,
  });
}

/** The record that a notification is about. `record` is undefined if there is none. */
export function useRelatedRecord(role: MobileRole, notification: InboxNotification | undefined, isOpen: boolean) {
  const { reader, keys } = useInbox(role);
  const record = notification && notificationResource(notification, role);
  return {
    record,
    read: useRead({
      queryKey: [...keys.detail(notification?.id ?? ''), 'context', record?.path, record?.id],
      queryFn: reader && record && isOpen ? () => getRelatedRecord(reader, record, notification.tenantId) : skipToken,
    }),
  };
}

export function useMarkNotificationRead(role: MobileRole) {
  const { reader, keys } = useInbox(role);
  const cache = useQueryClient();
  return useMutation({
    mutationFn: (id: string) => markNotificationRead(requireUser(reader), id),
    // Marking twice does no harm, so a request whose answer was lost is simply sent again.
    retry: 1,
    retryDelay: 800,
    onSuccess: (readAt, id) => {
      cache.setQueryData<InboxNotification>(keys.detail(id), (known) => known && { ...known, readAt });
      for (const queryKey of [keys.unread, ...shownOnHomes]) void cache.invalidateQueries({ queryKey });
      return cache.invalidateQueries({ queryKey: keys.list, exact: true });
    },
  });
}

export function useMarkAllNotificationsRead(role: MobileRole) {
  const { reader, keys } = useInbox(role);
  const cache = useQueryClient();
  return useMutation({
    mutationFn: async () => {
      const session = requireUser(reader);
      try {
        await markAllNotificationsRead(session);
      } catch (error) {
        // If the answer was lost, the inbox shows whether the command was carried out.
        const isDone = isAnswerMissing(error) && (await listNotifications(session)).every(({ readAt }) => readAt);
        if (!isDone) throw error;
      }
    },
    onSuccess: () =>
      Promise.all([keys.list, keys.unread, ...shownOnHomes].map((queryKey) => cache.invalidateQueries({ queryKey }))),
  });
}

/** Query keys of the home screens that count unread notifications by themselves. */
const shownOnHomes = [qk.customer.notifications(), qk.merchant.notifications()];

/** Whether the server counts the unread notifications of a role. */
export function hasUnreadCount(role: MobileRole): boolean {
  return role === 'tenant' || role === 'driver';
}

/** Number of unread notifications. `data` stays undefined for a role without a count. */
export function useNotificationUnreadCount(role: MobileRole) {
  const { reader, keys } = useInbox(role);
  return useRead({
    queryKey: keys.unread,
    queryFn: reader && hasUnreadCount(role) ? () => countUnreadNotifications(reader) : skipToken,
    retry: 1,
    refetchInterval: POLLING_MS,
  });
}
