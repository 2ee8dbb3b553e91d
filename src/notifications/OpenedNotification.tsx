/*
 * Runs the logic behind the details of one notification and hands plain values and callbacks to
 * NotificationDetails. The notification is loaded first, and the query for its related record
 * depends on it. An effect marks it as read while it is open, and the action button may switch the
 * merchant's workspace before it closes the details and opens the target screen. Failures of
 * loading, marking and navigating are tracked separately, so each can be reported by itself.
 */
import { useEffect, useRef, useState } from 'react';
import { hasStatus } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import type { MobileRole } from '@/core/session/record';
import { switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { forbiddenCopy, isForbidden } from '@/ui/reads/ReadView';
import { notificationActionLabel } from './categories';
import { mobileNotificationAction } from './destinations';
import { NotificationDetails } from './NotificationDetails';
import { notificationDetailsCopy } from './notificationDetails.copy';
import { useMarkNotificationRead, useNotification, useRelatedRecord } from './notifications.queries';
import { notificationResourceFields, notificationTimeline } from './relatedFacts';

type OpenedNotificationProps = { role: MobileRole; id: string; isOpen: boolean; onClose: () => void };

/** Loads a notification with the record that it is about, and marks it as read. */
export function OpenedNotification({ role, id, isOpen, onClose }: OpenedNotificationProps) {
  const { language } = useI18n();
  const { user } = useAuth();

  const detail = useNotification(role, id, isOpen);
  const notification = detail.data;
  const { record, read: related } = useRelatedRecord(role, notification, isOpen);
  const { mutate: markRead, reset, ...marking } = useMarkNotificationRead(role);
  const [navigationFailed, setNavigationFailed] = useState(false);
  // A ref, because openRelated continues after an await, where isOpen would still have the value
  // from the render that started it. The effect's cleanup also sets it to false on unmount.
  const isStillOpen = useRef(false);
  useEffect(() => {
    isStillOpen.current = isOpen;
    return () => {
      isStillOpen.current = false;
    };
  }, [isOpen]);

  const isUnread = notification !== undefined && !notification.readAt;
  // A running or failed request blocks the effect. Without the isError check, a failure would make
  // this true again and the request would repeat endlessly; after a failure only onRetryRead or a
  // reset starts a new attempt.
  const isToBeRead = isOpen && isUnread && !marking.isPending && !marking.isError;
  useEffect(() => {
    if (isToBeRead) markRead(id);
  }, [isToBeRead, markRead, id]);

  const target = notification && mobileNotificationAction(notification, role);
  // The action is offered if there is no record to wait for or once its data has arrived. While
  // the record loads, or if it is refused without earlier data, no label is passed.
  const isKnown = record === undefined || related.data !== undefined;

  /** An order may also have gone to another driver, who must not read that he lacks a permission. */
  function refusal() {
    if (role === 'tenant' && isForbidden(related)) return Object.values(forbiddenCopy[language]).join(' ');
    // Other errors give no refusal text and show up only through contextError.
    return hasStatus(related.error, 403, 404) ? notificationDetailsCopy[language].relatedFailed : undefined;
  }

  function close() {
    setNavigationFailed(false);
    // Clears a failed marking, so that opening an unread notification again makes a new attempt.
    reset();
    onClose();
  }

  async function openRelated() {
    if (!notification || !target) return;
    const { tenantId, data } = notification;
    setNavigationFailed(false);
    try {
      // A store can see a request for cooperation from the workspace of every operator.
      const workspace = role === 'merchant' && !data?.relationshipRequestId ? tenantId : undefined;
      // Without a workspace this is false at once, and no user is required. A missing user or a
      // failed switch ends in the catch below, before any screen opens.
      const hasSwitched = workspace !== undefined && (await switchMerchantWorkspace(requireUser(user), workspace));
      // If the user has closed the sheet meanwhile, no screen must open over what they are doing now.
      if (isStillOpen.current) {
        close();
        openScreen(target);
      }
      // Stands outside the check above, because the workspace has changed even if the details were
      // closed during the switch.
      if (hasSwitched) advanceMerchantWorkspaceRevision();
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
      contextRefusal={refusal()}
      onRetryContext={related.refetch}
      readError={isUnread && marking.isError}
      onRetryRead={() => markRead(id)}
      fields={
        record && related.data !== undefined ? notificationResourceFields(related.data, record.key, language, role) : []
      }
      timeline={notificationTimeline(related.data, language, role)}
      navigationError={navigationFailed}
      onAction={openRelated}
      actionLabel={target && isKnown ? notificationActionLabel(notification, language) : undefined}
    />
  );
}
