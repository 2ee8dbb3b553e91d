import { useEffect, useRef, useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import type { MobileRole } from '@/core/session/record';
import { isInMerchantWorkspace, switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { notificationActionLabel } from './categories';
import { mobileNotificationAction } from './destinations';
import { NotificationDetails } from './NotificationDetails';
import { useMarkNotificationRead, useNotification, useRelatedRecord } from './notifications.queries';
import { notificationResourceFields, notificationTimeline } from './relatedFacts';

type OpenedNotificationProps = { role: MobileRole; id: string; isOpen: boolean; onClose: () => void };

/** Reads one notification with what it is about. Whoever sees it has read it. */
export function OpenedNotification({ role, id, isOpen, onClose }: OpenedNotificationProps) {
  const { language } = useI18n();
  const { user } = useAuth();

  const detail = useNotification(role, id, isOpen);
  const notification = detail.data;
  const { record, read: related } = useRelatedRecord(role, notification, isOpen);
  const { mutate: markRead, reset, ...marking } = useMarkNotificationRead(role);
  const [navigationFailed, setNavigationFailed] = useState(false);
  const isLookedAt = useRef(false);
  useEffect(() => {
    isLookedAt.current = isOpen;
    return () => {
      isLookedAt.current = false;
    };
  }, [isOpen]);

  const isUnread = notification !== undefined && !notification.readAt;
  const isToBeRead = isOpen && isUnread && !marking.isPending && !marking.isError;
  useEffect(() => {
    if (isToBeRead) markRead(id);
  }, [isToBeRead, markRead, id]);

  const target = notification && mobileNotificationAction(notification, role);
  const isKnown = record === undefined || related.data !== undefined;

  function close() {
    setNavigationFailed(false);
    reset();
    onClose();
  }

  async function openRelated() {
    if (!notification || !target) return;
    const { tenantId, data } = notification;
    setNavigationFailed(false);
    try {
      // A request to work together is seen from any workspace.
      const workspace = role === 'merchant' && !data?.relationshipRequestId ? tenantId : undefined;
      const session = requireUser(user);
      // A switch begins all screens anew, with whatever was being written there.
      const isElsewhere = workspace !== undefined && !(await isInMerchantWorkspace(session, workspace));
      if (isElsewhere) await switchMerchantWorkspace(session, workspace);
      // Whoever has closed the sheet meanwhile is busy with something else.
      if (isLookedAt.current) {
        close();
        openScreen(target);
      }
      if (isElsewhere) advanceMerchantWorkspaceRevision();
    } catch {
      setNavigationFailed(true);
    }
  }

  return (
    <NotificationDetails
      visible={isOpen}
      language={language}
      event={notification}
      onClose={close}
      detailPending={detail.isLoading}
      detailError={detail.isError}
      onRetryDetail={detail.refetch}
      contextPending={related.isLoading}
      contextError={related.isError}
      onRetryContext={related.refetch}
      readError={isUnread && marking.isError}
      onRetryRead={() => markRead(id)}
      fields={
        record && related.data !== undefined ? notificationResourceFields(related.data, record.key, language) : []
      }
      timeline={notificationTimeline(related.data, language)}
      navigationError={navigationFailed}
      onAction={openRelated}
      actionLabel={target && isKnown ? notificationActionLabel(notification, language) : undefined}
    />
  );
}
