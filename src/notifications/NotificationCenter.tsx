/*
 * Shows the inbox of a role as a list that is filtered and revealed in groups of ten, with the
 * chosen notification in a sheet over it. The queries hold the notifications and the count, while
 * `Center` holds only what the user has chosen: filters, number of groups and opened notification.
 * Rows are derived afresh on every render, so a poll or a marking shows up without any copying.
 * The sheet opens from a press in the list or from `notificationId` in the route, and both ways
 * meet in `useOpenedNotification`.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage } from '@/ui/page/ListPage';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { Button } from '@/ui/widgets/Button';
import { type NotificationCategory, notificationCategory } from './categories';
import { DeviceAlerts } from './DeviceAlerts';
import { InboxHeading } from './InboxHeading';
import { NotificationCard } from './NotificationCard';
import { NotificationFilters, type ReadFilter } from './NotificationFilters';
import { notificationCenterCopy } from './notificationCenter.copy';
import {
  hasUnreadCount,
  useMarkAllNotificationsRead,
  useNotifications,
  useNotificationUnreadCount,
} from './notifications.queries';
import { OpenedNotification } from './OpenedNotification';

type NotificationCenterProps = { role: MobileRole };

/** The inbox of every role. It starts afresh for another user or language. */
export function NotificationCenter({ role }: NotificationCenterProps) {
  const { user } = useAuth();
  const { language } = useI18n();
  // A changed key mounts a new `Center`, which drops the filters, the groups and the opened
  // notification of the one before.
  return <Center key={`${mobileSessionOwner(user)} ${language} ${role}`} role={role} />;
}

const GROUP_SIZE = 10;

function Center({ role }: NotificationCenterProps) {
  const { language } = useI18n();
  const copy = notificationCenterCopy[language];

  const inbox = useNotifications(role);
  const { data: serverCount } = useNotificationUnreadCount(role);
  const markAll = useMarkAllNotificationsRead(role);

  const [readFilter, setReadFilter] = useState<ReadFilter>('all');
  const [category, setCategory] = useState<NotificationCategory | 'all'>('all');
  const [groups, setGroups] = useState(1);
  const { opened, open, close } = useOpenedNotification();

  const notifications = inbox.data ?? [];
  // Without a count of the server, only loaded notifications can be counted: with 120 unread and
  // pages of 100, this says 100 until the second page is read. It stays undefined before the first
  // read, which the heading shows as a dash.
  const unread = hasUnreadCount(role) ? serverCount : inbox.data?.filter(({ readAt }) => !readAt).length;
  // Taken from the unfiltered list, so that choosing one category doesn't remove the others from
  // the choice.
  const categories = [...new Set(notifications.map(notificationCategory))];
  // For "unread", `readFilter === 'read'` is false and matches the entries whose `readAt` is
  // empty. Both filters have to agree.
  const filtered = notifications.filter(
    (notification) =>
      (readFilter === 'all' || (readFilter === 'read') === Boolean(notification.readAt)) &&
      (category === 'all' || category === notificationCategory(notification)),
  );
  // With 25 matches, the groups show 10, 20 and then 25 rows.
  const visible = filtered.slice(0, groups * GROUP_SIZE);
  // Also true if no loaded entry matches the filter but the server has further pages, as a match
  // may be among those.
  const hasMore = visible.length < filtered.length || inbox.hasNextPage;
  const failure = { title: copy.failed, retry: copy.retry };

  /** A failure is shown above the list. */
  const markAllRead = () => markAll.mutateAsync().catch(() => undefined);

  // Uncovers loaded rows first and asks the server only once they are used up. With 95 matches and
  // 90 shown, a press shows the last five without a request, and the next press fetches a page.
  function showMore() {
    setGroups(groups + 1);
    // `visible` is still the one from before the press, so this asks whether all the loaded
    // matches were already on the screen.
    if (visible.length === filtered.length && inbox.hasNextPage) return inbox.fetchNextPage();
  }

  return (
    <>
      <ListPage
        heading={<InboxHeading unread={unread} onMarkAll={markAllRead} />}
        read={inbox}
        failure={failure}
        empty={
          <EmptyState icon="notifications-off-outline" title={notifications.length === 0 ? copy.noneYet : copy.none} />
        }
        head={
          <>
            <NotificationFilters
              readFilter={readFilter}
              onReadFilter={(next) => {
                setReadFilter(next);
                // Another filter gives another list, which starts at its first ten rows again.
                setGroups(1);
              }}
              categories={categories}
              category={category}
              onCategory={(next) => {
                setCategory(next);
                setGroups(1);
              }}
            />
            {markAll.isError && (
              <FailureNotice title={copy.markAllFailed} retry={copy.markAllAgain} onRetry={markAllRead} />
            )}
            <DeviceAlerts />
          </>
        }
        rows={visible}
        keyOf={({ id }) => id}
        renderRow={(notification) => (
          <NotificationCard notification={notification} onPress={() => open(notification.id)} />
        )}
        foot={
          hasMore && (
            <>
              {inbox.isFetchNextPageError && <FailureNotice {...failure} onRetry={() => inbox.fetchNextPage()} />}
              <Button label={copy.more} variant="secondary" loading={inbox.isFetchingNextPage} onPress={showMore} />
            </>
          )
        }
      />
      {opened && (
        <OpenedNotification key={opened.id} id={opened.id} role={role} isOpen={opened.isOpen} onClose={close} />
      )}
    </>
  );
}

/**
 * The notification in the sheet: one that was pressed in the list, or the one that `notificationId` in the route names,
 * after the user has tapped a push message. It stays set while the sheet closes, as the sheet would be empty during the
 * animation.
 */
function useOpenedNotification() {
  const { notificationId } = useLocalSearchParams();
  const [opened, setOpened] = useState<{ id: string; isOpen: boolean }>();
  // The last value of the route that was dealt with. It starts undefined, so a link that is there
  // at the first render counts as new.
  const [followed, setFollowed] = useState<typeof notificationId>();

  // Sets state during the render, which React allows for a component's own state. The comparison
  // ends it: the next pass finds both values equal.
  if (notificationId !== followed) {
    setFollowed(notificationId);
    // Takes 1 to 191 letters, digits, `_`, `:` and `-`: `customer-ORD-0-1` opens, while `a/b` or
    // the array of a repeated parameter does not.
    if (typeof notificationId === 'string' && /^[A-Za-z0-9_:-]{1,191}$/.test(notificationId)) {
      setOpened({ id: notificationId, isOpen: true });
    } else if (opened && opened.id === followed) {
      // When a store switches to another operator, this screen is mounted again before the route has changed. Without
      // this, the sheet would open again.
      setOpened({ ...opened, isOpen: false });
    }
  }

  return {
    opened,
    // Leaves the route alone, so a notification that was pressed in the list isn't tied to a link.
    open: (id: string) => setOpened({ id, isOpen: true }),
    close: () => {
      setOpened(opened && { ...opened, isOpen: false });
      // Otherwise, tapping another push message about the same notification would not open it.
      if (notificationId !== undefined) router.setParams({ notificationId: undefined });
    },
  };
}
