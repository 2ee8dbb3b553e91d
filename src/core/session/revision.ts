import type { MobileSession } from './record';

// Counts how often the signed-in person has changed. Work for a session notes the count when it starts and drops its
// result when the count has moved: the person has signed out, or works for somebody else. A new token for the same person
// does not count, or an order that the server has placed meanwhile would be reported as failed.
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

/** Whether nobody is signed in because the server has ended the last session, and not the person. */
export function hasSessionExpired(): boolean {
  return isExpired;
}

/** The session in force now. Work that takes a while may still hold the one from before a renewal. */
export function signedInSession(): MobileSession | null {
  return signedIn;
}

/**
 * Who a session belongs to, as one text. Cache keys carry it and the push registration reads the account back out of
 * it, so the order of its seven elements is fixed.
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

/** Reports that the server has refused the session itself, not only one call. */
export function invalidateMobileSession(session: MobileSession): void {
  for (const listener of [...invalidationListeners]) listener(session);
}
