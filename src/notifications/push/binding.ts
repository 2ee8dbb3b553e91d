import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner, sameMobileSession } from '@/core/session/revision';

/** Connects the push messages of this phone with a session. Only the latest binding counts. */
export type PushBinding = {
  readonly session: MobileSession;
  readonly owner: string;
  /** Id of the account. Unlike `owner`, it stays the same after a new sign-in. */
  readonly account: string;
  readonly language: Language;
  /** Whether the user's own workspace is open, so that a tapped message can open a screen. */
  readonly navigationReady: boolean;

  retryAttempt: number;
  retryTimer?: ReturnType<typeof setTimeout>;
  /** Whether the phone has already replaced its token, because the server had registered it for another user. */
  tokenRotationAttempted: boolean;
  readonly retiredTokens: Set<string>;
  acquiringToken: number;
  readonly registeringTokens: Set<string>;

  /** Ids of the messages that are being looked up, or have been shown, while the app is open. */
  readonly foregroundSeen: Set<string>;
  /** One-time proofs: each lets the phone show one notification that the app itself has created. */
  readonly localProofs: Set<string>;
};

export function accountOf({ authUserId, id }: MobileSession): string {
  return authUserId || id;
}

/** Whether a message that nobody hears costs the user money. */
export function isAtWork({ role }: MobileSession): boolean {
  return ['merchant', 'driver', 'tenant'].includes(role);
}

let current: PushBinding | undefined;

/** Whether a binding still counts. Ask again after each `await`, as the user may have signed out meanwhile. */
export function isCurrent(binding: PushBinding): boolean {
  return binding === current;
}

export function currentBinding(): PushBinding | undefined {
  return current;
}

export function bindingFor(session: MobileSession): PushBinding | undefined {
  return current && sameMobileSession(current.session, session) ? current : undefined;
}

export function bind(session: MobileSession, language: Language, navigationReady: boolean): PushBinding {
  if (current) unbind(current);
  current = {
    session,
    owner: mobileSessionOwner(session),
    account: accountOf(session),
    language,
    navigationReady,
    retryAttempt: 0,
    tokenRotationAttempted: false,
    retiredTokens: new Set(),
    acquiringToken: 0,
    registeringTokens: new Set(),
    foregroundSeen: new Set(),
    localProofs: new Set(),
  };
  return current;
}

export function unbind(binding: PushBinding): void {
  cancelRetry(binding);
  if (isCurrent(binding)) current = undefined;
}

export function cancelRetry(binding: PushBinding): void {
  clearTimeout(binding.retryTimer);
  binding.retryTimer = undefined;
}
