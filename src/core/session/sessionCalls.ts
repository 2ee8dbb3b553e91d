import { StorageError } from '@/platform/storage';
import { ApiError, hasApiErrorCode, hasStatus, isConflict } from '../apiError';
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
import { noteNewToken } from './tokenRenewal';

type LoginInput = {
  email: string;
  password: string;
  /** The portal through which the user signs in. */
  role: string;
  locale?: Language;
  deviceId?: string;
};

export type ProfileChanges = Partial<Pick<MobileSession, 'name' | 'email' | 'phone' | 'avatarUrl' | 'locale'>>;

/** Accepts every answer as a record. Each caller checks it itself, because the error texts differ. */
const authAnswer = { safeParse: (answer: unknown) => ({ success: true, data: asRecord(answer) }) };
const unverifiedAnswer = () => new ApiError('The server session response could not be verified.', 'UNKNOWN');
const sessionChanged = (message: string) => new ApiError(message, 'SESSION_CHANGED');

/** Revokes the refresh token of an earlier session, if the server could not be reached when the user signed out. */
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

/**
 * Whether the server no longer knows the token, so that nothing is left to revoke. Retrying would fail for ever and
 * block every sign-in.
 */
function saysTokenIsGone(error: unknown): boolean {
  return hasStatus(error, 400, 401, 403, 404, 409, 410, 422);
}

/**
 * Ignores a storage error, for changes that the server has already made: they apply although a full phone cannot store
 * them.
 */
function goOnWithoutStorage(failure: unknown): void {
  if (!(failure instanceof StorageError)) throw failure;
}

type Refresh = { key: string; result: Promise<MobileSession> };
let runningRefresh: Refresh | undefined;
/** Blocks renewals by background tasks during a sign-out: the new refresh token would never be revoked. */
let isSigningOut = false;

/** Renews the tokens. Calls for the same session share a renewal that is already running. */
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
 * Resolves when no renewal is running. Restarting the app during one could lose the new refresh token, and the session
 * with it.
 */
export async function sessionRenewalsOver(): Promise<void> {
  while (runningRefresh) await Promise.allSettled([runningRefresh.result]);
}

/**
 * Renews the tokens, and tries a second time after a refusal: another renewal may have replaced the refresh token just
 * before, and giving up would sign the user out.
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
  // Reads the credentials again: another caller may have renewed them meanwhile, and a refresh token works only once.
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
  // A store that has switched to another operator is still the same user, and keeps what it has typed and is sending.
  if (renewed.role === 'merchant') renewed.tenantId = session.tenantId ?? renewed.tenantId;
  const newCredentials = mobileCredentialsFrom(answer, deviceId);
  if (renewed.sessionId !== newCredentials.sessionId) {
    throw sessionChanged('The native session identity changed unexpectedly.');
  }
  if (!(await renewMobileSessionBundle(credentials.sessionId, renewed, newCredentials))) {
    throw sessionChanged('The native session changed during refresh.');
  }
  if (mobileSessionOwner(renewed) !== mobileSessionOwner(session)) advanceMobileSessionRevision();
  noteNewToken(renewed);
  return renewed;
}

/**
 * Restores the stored session after the server has confirmed it. Null when there is none or the server has ended it. A
 * session that is leaving is recorded to be revoked, but is still needed for its last requests.
 */
async function getSession(isLeaving = false): Promise<MobileSession | null> {
  const revision = getMobileSessionRevision();
  const bundle = await loadMobileSessionBundle();
  const stored = bundle?.session ?? (await loadStoredMobileSession());
  if (!stored) return null;
  if (!isLeaving) await flushPendingMobileSessionRevocation().catch(goOnWithoutStorage);

  const byToken = bundle && !isApplicantType(stored);
  try {
    return await (byToken ? refreshNativeSession(stored, bundle.credentials) : confirmByCookie(stored, !bundle));
  } catch (error) {
    const isGone = hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', ...(byToken ? [] : ['NOT_FOUND' as const]));
    if (!isGone) throw error;
    // The user has changed meanwhile: this refusal must not delete the session of the next user.
    if (revision !== getMobileSessionRevision()) throw sessionChanged('The native session changed during refresh.');
    await clearStoredMobileSession().catch(goOnWithoutStorage);
    return null;
  }
}

/** Whether the session belongs to an applicant or an account under review. These have no token to renew. */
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
  if (!acceptsLoginRole(role, session.role)) {
    throw new ApiError('This account is not allowed to sign in to this portal.', 'FORBIDDEN', 403);
  }
  if (!session.accessToken && !session.kxSession) throw cannotPersist();
  if (deviceId && !session.applicationOnly) {
    await persistMobileSessionBundle(session, mobileCredentialsFrom(answer, deviceId));
  } else {
    await persistStoredMobileSession(session);
  }
  noteNewToken(session);
  return session;
}

const cannotPersist = () => new Error('Unable to persist authenticated session for mobile runtime.');

/**
 * Records that the stored session is to be revoked. The next start does so before it uses the session. That of an
 * applicant has no token to revoke, and is removed.
 */
async function oweRevocation(): Promise<void> {
  const credentials = await loadMobileSessionCredentials();
  await (credentials ? queuePendingMobileSessionRevocation(credentials) : clearStoredMobileSession());
}

/**
 * Signs the user out on this device, whatever the server answers. A refresh token that could not be revoked is stored,
 * and is revoked before the next sign-in.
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
    // Either the session had already ended, or another user has begun to sign in before the answer came. The token
    // stays stored to be revoked later.
    if (!hasApiErrorCode(error, 'UNAUTHORIZED', 'SESSION_CHANGED') && !isConflict(error)) throw error;
  } finally {
    if (!recorded && !revoked) await succeeds(preserveMobileSessionForPendingRevocation());
    // A full phone may fail to remove the session. That does no harm once the server has revoked it.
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

/** Not supported: users sign up through the registration screens. */
async function signup(): Promise<never> {
  throw new Error('Real signup flow is not wired yet for the current platform backend.');
}

export const sessionCalls = { getSession, login, signup, oweRevocation, logout, updateProfile };
