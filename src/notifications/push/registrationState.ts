import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { supportsNativeNotifications } from '@/platform/push';
import { isCurrent, type PushBinding } from './binding';

export type PushRegistrationStage = 'native-token' | 'backend-registration';

/** State of the push registration of this phone for one user. */
export type PushRegistrationState =
  | { status: 'idle' | 'unsupported' | 'registered' | 'silenced' }
  | { status: 'permission-denied'; canAskAgain: boolean }
  | { status: 'retrying' | 'configuration-error'; code: string; stage?: PushRegistrationStage };

// Always the same objects, so that `useSyncExternalStore` does not render a screen again without a change.
const idle: PushRegistrationState = { status: 'idle' };
const unsupported: PushRegistrationState = { status: 'unsupported' };

type Listener = (state: PushRegistrationState) => void;

let published: { owner: string; state: PushRegistrationState } | undefined;
const listeners = new Set<{ owner: string; listener: Listener }>();

export function getMobilePushRegistrationState(session: MobileSession | null): PushRegistrationState {
  if (!session) return idle;
  if (!supportsNativeNotifications()) return unsupported;
  return published?.owner === mobileSessionOwner(session) ? published.state : idle;
}

/** Calls `listener` with the current state, and again after every change. */
export function subscribeToMobilePushRegistration(session: MobileSession, listener: Listener): () => void {
  const entry = { owner: mobileSessionOwner(session), listener };
  listeners.add(entry);
  listener(getMobilePushRegistrationState(session));
  return () => void listeners.delete(entry);
}

export function publishRegistration(binding: PushBinding, state: PushRegistrationState): void {
  if (!isCurrent(binding)) return;
  published = { owner: binding.owner, state };
  for (const { owner, listener } of [...listeners]) if (owner === binding.owner) listener(state);
}
