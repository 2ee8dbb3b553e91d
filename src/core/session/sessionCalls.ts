import { StorageError } from '@/platform/storage';
import { ApiError, hasApiErrorCode, hasStatus } from '../apiError';
import { asRecord } from '../coercion';
import { http } from '../http';
import type { Language } from '../market';
import {
  acceptsLoginRole,
  backendRoleForLogin,
  type MobileSession,
  type MobileSessionCredentials,
  mapWhoAmI,
  mobileCredentialsFrom,
} from './record';
import { advanceMobileSessionRevision, getMobileSessionRevision, mobileSessionOwner } from './revision';
import {
  clearPendingMobileSessionRevocation,
  clearStoredMobileSession,
  loadMobileSessionBundle,
  loadMobileSessionCredentials,
  loadPendingMobileSessionRevocation,
  loadStoredMobileSession,
  persistMobileSessionBundle,
  persistStoredMobileSession,
  preserveMobileSessionForPendingRevocation,
  queuePendingMobileSessionRevocation,
  renewMobileSessionBundle,
} from './storedSession';
import { noteRenewedSession } from './tokenRenewal';

type LoginInput = {
  email: string;
  password: string;
  /** The portal through which the person comes in. */
  role: string;
  locale?: Language;
  deviceId?: string;
};

export type ProfileChanges = Partial<Pick<MobileSession, 'name' | 'email' | 'phone' | 'avatarUrl' | 'locale'>>;

/** Passes every answer on as a record. Each caller checks it by itself, since each refuses it in other words. */
const authAnswer = { safeParse: (answer: unknown) => ({ success: true, data: asRecord(answer) }) };
const unverifiedAnswer = () => new ApiError('The server session response could not be verified.', 'UNKNOWN');
const sessionChanged = (message: string) => new ApiError(message, 'SESSION_CHANGED');

/** Revokes a session at the server that was signed out while the server could not be reached. */
async function flushPendingMobileSessionRevocation(): Promise<void> {
  const owed = await loadPendingMobileSessionRevocation();
  if (!owed) return;
  try {
    await http({ method: 'POST', path: '/api/auth/logout', body: { refreshToken: owed.refreshToken } });
  } catch (error) {
    if (!saysTokenIsGone(error)) throw error;
  }
  await clearPendingMobileSessionRevocation(owed.sessionId);
}

/** A token that the server no longer knows needs no revoking; waiting for another answer would lock everybody out. */
function saysTokenIsGone(error: unknown): boolean {
  return hasStatus(error, 400, 401, 403, 404, 410, 422);
}

/** For what the server has confirmed or ended: that holds although a full phone cannot note it. */
function goOnWithoutStorage(failure: unknown): void {
  if (!(failure instanceof StorageError)) throw failure;
}

type Refresh = { key: string; result: Promise<MobileSession> };
let runningRefresh: Refresh | undefined;
/** Stops renewals by background tasks during a sign-out: they would leave tokens at the server that nobody revokes. */
let isSigningOut = false;

/** Renews the tokens. Whoever asks for the same session while a refresh runs gets that refresh's result. */
export async function refreshNativeSession(
  session: MobileSession,
  credentials: MobileSessionCredentials,
): Promise<MobileSession> {
  if (!session.sessionId || session.sessionId !== credentials.sessionId) {
    throw sessionChanged('The native session identity changed unexpectedly.');
  }
  if (isSigningOut) throw sessionChanged('The native session changed during refresh.');
  const key = `${credentials.sessionId}:${credentials.deviceId}`;
  if (runningRefresh) {
    if (runningRefresh.key === key) return runningRefresh.result;
    throw sessionChanged('A different native session refresh is already running.');
  }
  const refresh: Refresh = { key, result: renewTokens(session, credentials) };
  runningRefresh = refresh;
  try {
    return await refresh.result;
  } finally {
    runningRefresh = undefined;
  }
}

/**
 * Resolves when no renewal runs. A restart in the middle of one could lose the new refresh token, and with it the
 * session.
 */
export async function sessionRenewalsOver(): Promise<void> {
  while (runningRefresh) await Promise.allSettled([runningRefresh.result]);
}

/**
 * Asks a second time after a refusal: two renewals may have crossed, and believing the first refusal would sign out.
 */
async function renewTokens(session: MobileSession, credentials: MobileSessionCredentials): Promise<MobileSession> {
  try {
    return await requestRefresh(session, credentials);
  } catch (error) {
    if (!hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN')) throw error;
    return requestRefresh(session, credentials);
  }
}

async function requestRefresh(session: MobileSession, known: MobileSessionCredentials): Promise<MobileSession> {
  // Another caller may have renewed the session since these were read, and a refresh token works only once.
  const credentials = await loadMobileSessionCredentials();
  if (credentials?.sessionId !== known.sessionId) throw sessionChanged('The native session changed during refresh.');
  const { refreshToken, deviceId } = credentials;
  const answer = await http({
    method: 'POST',
    path: '/api/auth/refresh',
    body: { refreshToken, deviceId },
    answer: authAnswer,
  });
  if (answer.success !== true || answer.authenticated !== true) throw unverifiedAnswer();
  const renewed = mapWhoAmI({ ...answer, session: answer.payload }, session);
  const newCredentials = mobileCredentialsFrom(answer, deviceId);
  if (renewed.sessionId !== newCredentials.sessionId) {
    throw sessionChanged('The native session identity changed unexpectedly.');
  }
  if (!(await renewMobileSessionBundle(credentials.sessionId, renewed, newCredentials))) {
    throw sessionChanged('The native session changed during refresh.');
  }
  if (mobileSessionOwner(renewed) !== mobileSessionOwner(session)) advanceMobileSessionRevision();
  noteRenewedSession(renewed);
  return renewed;
}

/** Restores the stored session and has the server confirm it. */
async function getSession(): Promise<MobileSession | null> {
  const revision = getMobileSessionRevision();
  const bundle = await loadMobileSessionBundle();
  const stored = bundle?.session ?? (await loadStoredMobileSession());
  if (!stored) return null;
  await flushPendingMobileSessionRevocation().catch(goOnWithoutStorage);

  const byToken = bundle && !isApplicantType(stored);
  try {
    return await (byToken ? refreshNativeSession(stored, bundle.credentials) : confirmByCookie(stored, !bundle));
  } catch (error) {
    const isGone = hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', ...(byToken ? [] : ['NOT_FOUND' as const]));
    if (!isGone) throw error;
    // A late refusal of the previous person's session must not delete the one stored since.
    if (revision !== getMobileSessionRevision()) throw sessionChanged('The native session changed during refresh.');
    await clearStoredMobileSession().catch(goOnWithoutStorage);
    return null;
  }
}

/** Applicants, and accounts still under review, have no token to renew. */
function isApplicantType({ applicationOnly, role, accountStatus }: MobileSession): boolean {
  const isReviewedRole = role === 'tenant' || role === 'merchant' || role === 'driver';
  return applicationOnly || (isReviewedRole && (accountStatus === 'PENDING' || accountStatus === 'REJECTED'));
}

async function confirmByCookie(stored: MobileSession, withSession: boolean): Promise<MobileSession> {
  const answer = await http({
    method: 'POST',
    path: '/api/auth/refresh',
    session: withSession ? stored : undefined,
    answer: authAnswer,
  });
  if (answer.success !== true) throw unverifiedAnswer();
  const session = mapWhoAmI(answer.payload, stored);
  await persistStoredMobileSession(session).catch(goOnWithoutStorage);
  return session;
}

async function login({ email, password, role, locale = 'ar', deviceId }: LoginInput): Promise<MobileSession> {
  await flushPendingMobileSessionRevocation();
  const body = { email, password, role: backendRoleForLogin(role), locale, deviceId };
  const answer = await http({ method: 'POST', path: '/api/auth/login', body, answer: authAnswer });
  const session = mapWhoAmI(deviceId ? answer : { ...answer, accessToken: null });
  if (!session.id) throw new Error('Unable to restore authenticated session after login.');
  if (!acceptsLoginRole(role, session.role)) throw new Error('This account is not allowed to sign in to this portal.');
  if (!session.accessToken && !session.kxSession) throw cannotPersist();
  if (deviceId && !session.applicationOnly) {
    await persistMobileSessionBundle(session, mobileCredentialsFrom(answer, deviceId));
  } else {
    await persistStoredMobileSession(session);
  }
  return session;
}

const cannotPersist = () => new Error('Unable to persist authenticated session for mobile runtime.');

/**
 * Signs the device out whatever the server says. A refresh token that the server has not revoked stays on the device
 * as owed, and goes out before anybody signs in again.
 */
async function logout(): Promise<void> {
  isSigningOut = true;
  try {
    if (runningRefresh) await Promise.allSettled([runningRefresh.result]);
    await endStoredSession();
  } finally {
    isSigningOut = false;
  }
}

async function endStoredSession(): Promise<void> {
  const bundle = await loadMobileSessionBundle().catch(() => null);
  const session = bundle?.session ?? (await loadStoredMobileSession().catch(() => null));
  const credentials = bundle?.credentials;
  const recorded = !credentials || (await succeeds(queuePendingMobileSessionRevocation(credentials)));

  let revoked = false;
  try {
    const body = credentials && { refreshToken: credentials.refreshToken };
    await http({ method: 'POST', path: '/api/auth/logout', session, body });
    revoked = true;
    if (credentials) await clearPendingMobileSessionRevocation(credentials.sessionId).catch(goOnWithoutStorage);
  } catch (error) {
    // The session had already ended, or the answer came only when somebody else was signing in. What the server may not
    // have done stays owed.
    if (!hasApiErrorCode(error, 'UNAUTHORIZED', 'SESSION_CHANGED')) throw error;
  } finally {
    if (!recorded && !revoked) await succeeds(preserveMobileSessionForPendingRevocation());
    // What a full phone cannot remove is of no use to anybody once the server has revoked it.
    await clearStoredMobileSession().catch((failure) => {
      if (!revoked) throw failure;
    });
  }
}

async function succeeds(operation: Promise<void>): Promise<boolean> {
  return operation.then(
    () => true,
    () => false,
  );
}

async function updateProfile(changes: ProfileChanges): Promise<MobileSession> {
  const answer = await http({ method: 'PATCH', path: '/api/profile', body: changes, answer: authAnswer });
  const session = mapWhoAmI(answer, await loadStoredMobileSession());
  if (!session.kxSession) throw cannotPersist();
  await persistStoredMobileSession(session).catch(goOnWithoutStorage);
  return session;
}

/** People sign up through the registration screens, not through a session call. */
async function signup(): Promise<never> {
  throw new Error('Real signup flow is not wired yet for the current platform backend.');
}

export const sessionCalls = { getSession, login, signup, logout, updateProfile };
