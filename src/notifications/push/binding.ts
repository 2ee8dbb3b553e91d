import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner, sameMobileSession } from '@/core/session/revision';

/** Ties the phone's messages to one session. A later binding takes the place of the one before. */
export type PushBinding = {
  readonly session: MobileSession;
  readonly owner: string;
  /** Stays the same when the person signs in again, or turns to the workspace of another tenant. */
  readonly account: string;
  readonly language: Language;
  /** The person's own screens are on view, so a tapped message can be opened. */
  readonly navigationReady: boolean;

  retryAttempt: number;
  retryTimer?: ReturnType<typeof setTimeout>;
  /** The phone has given up its token once, because the server held it for somebody else. */
  tokenRotationAttempted: boolean;
  readonly retiredTokens: Set<string>;
  acquiringToken: number;
  readonly registeringTokens: Set<string>;

  /** Messages that are being looked up to be shown, or have been. */
  readonly foregroundSeen: Set<string>;
  /** Each lets the phone show one message of the app's own. */
  readonly localProofs: Set<string>;
};

export function accountOf({ authUserId, id }: MobileSession): string {
  return authUserId || id;
}

let current: PushBinding | undefined;

/** Whoever has waited asks this again: the person may have signed out meanwhile. */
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
