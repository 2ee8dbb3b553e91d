import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { isCurrent, type PushBinding } from './binding';

const entries = new Set<{ owner: string; refresh: () => void }>();

/**
 * Calls `refresh` when a push message for this user has arrived or was tapped. Returning to the app needs no call: it
 * renews the session, after which everything is read again.
 */
export function subscribeToMobileNotificationRefresh(session: MobileSession, refresh: () => void): () => void {
  const entry = { owner: mobileSessionOwner(session), refresh };
  entries.add(entry);
  return () => void entries.delete(entry);
}

export function refreshInboxes(binding: PushBinding): void {
  if (!isCurrent(binding)) return;
  for (const { owner, refresh } of [...entries]) if (owner === binding.owner) refresh();
}
