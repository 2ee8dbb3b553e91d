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
  useFreshInbox,
  useMarkAllNotificationsRead,
  useNotifications,
  useNotificationUnreadCount,
} from './notifications.queries';
import { OpenedNotification } from './OpenedNotification';

type NotificationCenterProps = { role: MobileRole };

/** The inbox of every role. Another person or language begins it anew. */
export function NotificationCenter({ role }: NotificationCenterProps) {
  const { user } = useAuth();
  const { language } = useI18n();
  return <Center key={`${mobileSessionOwner(user)} ${language} ${role}`} role={role} />;
}

const GROUP_SIZE = 10;

function Center({ role }: NotificationCenterProps) {
  const { language } = useI18n();
  const copy = notificationCenterCopy[language];

  useFreshInbox(role);
  const inbox = useNotifications(role);
  const { data: serverCount } = useNotificationUnreadCount(role);
  const markAll = useMarkAllNotificationsRead(role);

  const [readFilter, setReadFilter] = useState<ReadFilter>('all');
  const [category, setCategory] = useState<NotificationCategory | 'all'>('all');
  const [groups, setGroups] = useState(1);
  const { opened, open, close } = useOpenedNotification();

  const notifications = inbox.data ?? [];
  const unread = hasUnreadCount(role) ? serverCount : inbox.data?.filter(({ readAt }) => !readAt).length;
  const categories = [...new Set(notifications.map(notificationCategory))];
  const filtered = notifications.filter(
    (notification) =>
      (readFilter === 'all' || (readFilter === 'read') === Boolean(notification.readAt)) &&
      (category === 'all' || category === notificationCategory(notification)),
  );
  const visible = filtered.slice(0, groups * GROUP_SIZE);
  const hasMore = visible.length < filtered.length || inbox.hasNextPage;
  const failure = { title: copy.failed, retry: copy.retry };

  /** Whether it went well shows beside the list. */
  const markAllRead = () => markAll.mutateAsync().catch(() => undefined);

  function showMore() {
    setGroups(groups + 1);
    if (visible.length === filtered.length && inbox.hasNextPage) return inbox.fetchNextPage();
  }

  return (
    <>
      <ListPage
        heading={<InboxHeading unread={unread} onMarkAll={markAllRead} />}
        read={inbox}
        // Said below the last one when only the next page is missing.
        failure={!inbox.isFetchNextPageError && failure}
        empty={
          <EmptyState icon="notifications-off-outline" title={notifications.length === 0 ? copy.noneYet : copy.none} />
        }
        head={
          <>
            <NotificationFilters
              readFilter={readFilter}
              onReadFilter={(next) => {
                setReadFilter(next);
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
 * The notification in the sheet, which a card opens, or the address of the screen when a person comes from a message
 * of the phone. It is kept while the sheet goes, which would be empty on its way otherwise.
 */
function useOpenedNotification() {
  const { notificationId } = useLocalSearchParams();
  const [opened, setOpened] = useState<{ id: string; isOpen: boolean }>();
  const [followed, setFollowed] = useState<typeof notificationId>();

  if (notificationId !== followed) {
    setFollowed(notificationId);
    if (typeof notificationId === 'string' && /^[A-Za-z0-9_:-]{1,191}$/.test(notificationId)) {
      setOpened({ id: notificationId, isOpen: true });
    } else if (opened && opened.id === followed) {
      // A store that turns to its other operator has this screen built anew before the address has changed.
      setOpened({ ...opened, isOpen: false });
    }
  }

  return {
    opened,
    open: (id: string) => setOpened({ id, isOpen: true }),
    close: () => {
      setOpened(opened && { ...opened, isOpen: false });
      // Otherwise the next message about the same would open nothing.
      if (notificationId !== undefined) router.setParams({ notificationId: undefined });
    },
  };
}
