import type { MobileSession } from './record';

// Counts how often the signed-in user has changed. Work for a session notes the count when it starts, and drops its
// result when the count has changed by then. A new token for the same user does not count: an order that the server has
// placed meanwhile would be reported as failed.
let revision = 0;

export function getMobileSessionRevision(): number {
  return revision;
}

export function advanceMobileSessionRevision(): void {
  revision += 1;
}

let signedIn: MobileSession | null = null;

let isExpired = false;

export function noteSignedInSession(session: MobileSession | null, hasExpired = false): void {
  signedIn = session;
  isExpired = hasExpired;
}

let signInTime = 0;

export function noteSignIn(): void {
  signInTime = Date.now();
}

/** When the user has signed in. 0 if that was before the app was started. */
export function signedInAt(): number {
  return signInTime;
}

/** Whether no user is signed in because the server has ended the last session, not because the user has signed out. */
export function hasSessionExpired(): boolean {
  return isExpired;
}

/** The current session. Work that takes a while may still hold an older one, from before its token was renewed. */
export function signedInSession(): MobileSession | null {
  return signedIn;
}

/**
 * Identifies the user and session as one text. Cache keys contain it, and the push registration reads the account from
 * it, so the order of its seven elements must not change.
 */
export function mobileSessionOwner(session: MobileSession): string;
export function mobileSessionOwner(session: MobileSession | null | undefined): string | null;
export function mobileSessionOwner(session: MobileSession | null | undefined): string | null {
  if (!session) return null;
  const { authUserId, id, role, tenantId = '', storeId = '', driverId = '', sessionId = '' } = session;
  return JSON.stringify([authUserId || id, id, role, tenantId, storeId, driverId, sessionId]);
}

export function sameMobileSession(a: MobileSession | null | undefined, b: MobileSession | null | undefined): boolean {
  if (!a || !b || mobileSessionOwner(a) !== mobileSessionOwner(b)) return false;
  return a.accessToken || b.accessToken ? a.accessToken === b.accessToken : a.kxSession === b.kxSession;
}

type InvalidationListener = (session: MobileSession) => void;

const invalidationListeners = new Set<InvalidationListener>();

export function subscribeToMobileSessionInvalidation(listener: InvalidationListener): () => void {
  invalidationListeners.add(listener);
  return () => void invalidationListeners.delete(listener);
}

/** Reports that the server has refused the session itself, not only one request. */
export function invalidateMobileSession(session: MobileSession): void {
  for (const listener of [...invalidationListeners]) listener(session);
}
