import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { isCurrent, type PushBinding } from './binding';

const entries = new Set<{ owner: string; refresh: () => void }>();

/**
 * Calls back when something may have changed for this person: a message came or was tapped. A return to the app brings a
 * new token, with which everything is read again.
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
