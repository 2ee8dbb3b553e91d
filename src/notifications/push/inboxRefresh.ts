import type { MessageListener } from '@/core/auth/deviceWork';
import { asString } from '@/core/coercion';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { shamCashEvent } from '../shamCashEvents';
import { isCurrent, type PushBinding } from './binding';

const entries = new Set<{ owner: string; refresh: MessageListener }>();

/**
 * Calls `refresh` when a push message for this user has arrived or was tapped. Returning to the app needs no call: it
 * renews the session, after which everything is read again.
 */
export function subscribeToMobileNotificationRefresh(session: MobileSession, refresh: MessageListener): () => void {
  const entry = { owner: mobileSessionOwner(session), refresh };
  entries.add(entry);
  return () => void entries.delete(entry);
}

export function refreshInboxes(binding: PushBinding, type: unknown): void {
  if (!isCurrent(binding)) return;
  const isBasketPaid = shamCashEvent(asString(type))?.event === 'payment_verified';
  for (const { owner, refresh } of [...entries]) if (owner === binding.owner) refresh(isBasketPaid);
}
