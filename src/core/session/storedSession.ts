import { oneAtATime } from '@/platform/oneAtATime';
import { secureStorage } from '@/platform/secureStorage';
import { StorageError, storage } from '@/platform/storage';
import { isRecord, type JsonRecord, parseStored } from '../coercion';
import { isDate, MOBILE_ROLES, type MobileSession, type MobileSessionCredentials } from './record';

type MobileSessionBundle = { session: MobileSession; credentials: MobileSessionCredentials };

/** A session that has ended on this device, but whose refresh token the server has not revoked yet. */
type PendingSessionRevocation = Pick<MobileSessionCredentials, 'sessionId' | 'refreshToken'>;

const BUNDLE = 'nolto.sy.real_platform_session_bundle';
const SINGLE_SESSION = 'nolto.sy.real_platform_session';
const REVOCATION = 'nolto.sy.pending_mobile_session_revocation';
const LEGACY_SESSION = '@nolto_sy_real_platform_session';
const SIGNED_OUT = '@nolto_sy_mobile_session_cleared';
const BUNDLE_KEPT = '@nolto_sy_pending_revocation_from_bundle';

// A sign-in, a renewal and a sign-out each take several steps; the queue keeps those steps from interleaving.
const inTurn = oneAtATime();

/**
 * Renewed tokens that could not be written because the phone is full. The server no longer accepts the stored ones, so
 * these are used until the next successful write.
 */
let unwritten: MobileSessionBundle | undefined;

/** What the phone can no longer decrypt must not keep anybody from signing in. */
export const unreadable = () => null;

/** Removes something that is no longer used. A failure is ignored, because nothing reads it. */
const tidyUp = (removal: Promise<void>) => removal.catch(() => undefined);

export function loadStoredMobileSession(): Promise<MobileSession | null> {
  return inTurn(async () => {
    if (await isSet(SIGNED_OUT)) return null;
    const bundle = await readBundle();
    if (bundle) {
      await tidyUp(secureStorage.remove(SINGLE_SESSION));
      await tidyUp(storage.remove(LEGACY_SESSION));
      return bundle.session;
    }
    const single = await secureStorage.read(SINGLE_SESSION);
    if (single !== null) {
      await tidyUp(storage.remove(LEGACY_SESSION));
      const session = parse(single, isStoredSession);
      if (!session) await tidyUp(secureStorage.remove(SINGLE_SESSION));
      return session;
    }
    return adoptLegacySession();
  });
}

/** Moves a session that an earlier version of the app has kept in unencrypted storage. */
async function adoptLegacySession(): Promise<MobileSession | null> {
  const session = parse(await storage.read(LEGACY_SESSION), isStoredSession);
  if (session) await secureStorage.write(SINGLE_SESSION, JSON.stringify(session));
  await storage.remove(LEGACY_SESSION);
  return session;
}

/**
 * Stores a session. If the session has a token and the device holds the matching refresh credentials, they stay beside
 * it.
 */
export function persistStoredMobileSession(session: MobileSession): Promise<void> {
  return inTurn(async () => {
    const bundle = session.accessToken ? await readBundle() : null;
    if (bundle && bundle.credentials.sessionId === session.sessionId) return writeBundle(session, bundle.credentials);
    // The new session is written before the old one is removed: on a full phone, the write may fail.
    await secureStorage.write(SINGLE_SESSION, JSON.stringify(session));
    await removeBundle();
    await leaveSignedOutState();
  });
}

export function persistMobileSessionBundle(
  session: MobileSession,
  credentials: MobileSessionCredentials,
): Promise<void> {
  return inTurn(() => writeBundle(session, credentials));
}

/**
 * Replaces the tokens by renewed ones. Resolves to false if the user has signed out or changed meanwhile. If the phone
 * cannot write them, they are kept in memory.
 */
export function renewMobileSessionBundle(
  previousSessionId: string,
  session: MobileSession,
  credentials: MobileSessionCredentials,
): Promise<boolean> {
  return inTurn(async () => {
    const stored = await loadBundleUnlessSignedOut();
    if (stored?.credentials.sessionId !== previousSessionId) return false;
    try {
      await writeBundle(session, credentials);
    } catch (failure) {
      if (!(failure instanceof StorageError)) throw failure;
      unwritten = { session, credentials };
    }
    return true;
  });
}

async function writeBundle(session: MobileSession, credentials: MobileSessionCredentials): Promise<void> {
  if (!session.accessToken || session.sessionId !== credentials.sessionId) {
    throw new Error('Native mobile session identity mismatch.');
  }
  await secureStorage.write(BUNDLE, JSON.stringify({ session, credentials } satisfies MobileSessionBundle));
  await secureStorage.remove(SINGLE_SESSION);
  await leaveSignedOutState();
  unwritten = undefined;
}

async function removeBundle(): Promise<void> {
  unwritten = undefined;
  await secureStorage.remove(BUNDLE);
}

export function loadMobileSessionBundle(): Promise<MobileSessionBundle | null> {
  return inTurn(loadBundleUnlessSignedOut);
}

export function loadMobileSessionCredentials(): Promise<MobileSessionCredentials | null> {
  return inTurn(async () => (await loadBundleUnlessSignedOut())?.credentials ?? null);
}

export function queuePendingMobileSessionRevocation({
  sessionId,
  refreshToken,
}: MobileSessionCredentials): Promise<void> {
  return inTurn(async () => {
    await secureStorage.write(REVOCATION, JSON.stringify({ sessionId, refreshToken }));
    await storage.remove(BUNDLE_KEPT);
  });
}

export function loadPendingMobileSessionRevocation(): Promise<PendingSessionRevocation | null> {
  return inTurn(async () => {
    const recorded = await readOrDiscard(REVOCATION, isRevocation).catch(unreadable);
    if (recorded) return { sessionId: recorded.sessionId, refreshToken: recorded.refreshToken };
    if (!(await isSet(BUNDLE_KEPT))) return null;
    const bundle = await readBundle().catch(unreadable);
    if (!bundle) {
      await storage.remove(BUNDLE_KEPT);
      return null;
    }
    return { sessionId: bundle.credentials.sessionId, refreshToken: bundle.credentials.refreshToken };
  });
}

export function clearPendingMobileSessionRevocation(sessionId: string): Promise<void> {
  return inTurn(async () => {
    const recorded = parse(await secureStorage.read(REVOCATION), isRevocation);
    if (!recorded || recorded.sessionId === sessionId) await secureStorage.remove(REVOCATION);
    if (!(await isSet(BUNDLE_KEPT))) return;
    const bundle = await readBundle();
    if (bundle && bundle.credentials.sessionId !== sessionId) return;
    await removeBundle();
    await storage.remove(BUNDLE_KEPT);
  });
}

/**
 * Marks the session as signed out but keeps its credentials: they hold the only copy of a refresh token that must still
 * be revoked.
 */
export function preserveMobileSessionForPendingRevocation(): Promise<void> {
  return inTurn(async () => {
    await storage.write(BUNDLE_KEPT, '1');
    await storage.write(SIGNED_OUT, '1');
    await secureStorage.remove(SINGLE_SESSION);
    await storage.remove(LEGACY_SESSION);
  });
}

export function clearStoredMobileSession(): Promise<void> {
  return inTurn(async () => {
    const bundleKept = await isSet(BUNDLE_KEPT);
    // All steps run even if one fails: the mark that the user has signed out must be set although the secure storage is
    // broken.
    const steps = await Promise.allSettled([
      storage.write(SIGNED_OUT, '1'),
      secureStorage.remove(SINGLE_SESSION),
      bundleKept ? undefined : removeBundle(),
      storage.remove(LEGACY_SESSION),
    ]);
    const failed = steps.find((step) => step.status === 'rejected');
    if (failed) throw failed.reason;
  });
}

async function loadBundleUnlessSignedOut(): Promise<MobileSessionBundle | null> {
  return (await isSet(SIGNED_OUT)) ? null : readBundle();
}

async function leaveSignedOutState(): Promise<void> {
  await storage.remove(LEGACY_SESSION);
  await storage.remove(SIGNED_OUT);
}

async function isSet(key: string): Promise<boolean> {
  return Boolean(await storage.read(key));
}

async function readBundle(): Promise<MobileSessionBundle | null> {
  return unwritten ?? readOrDiscard(BUNDLE, isBundle);
}

async function readOrDiscard<Value>(key: string, isValid: (value: unknown) => value is Value): Promise<Value | null> {
  const stored = await secureStorage.read(key);
  const value = parse(stored, isValid);
  if (stored !== null && !value) await tidyUp(secureStorage.remove(key));
  return value;
}

function parse<Value>(stored: string | null, isValid: (value: unknown) => value is Value): Value | null {
  const value = parseStored(stored);
  return isValid(value) ? value : null;
}

function hasTexts(value: JsonRecord, ...names: string[]): boolean {
  return names.every((name) => typeof value[name] === 'string' && value[name].trim() !== '');
}

function isStoredSession(value: unknown): value is MobileSession {
  return isRecord(value) && hasTexts(value, 'id') && MOBILE_ROLES.some((role) => role === value.role);
}

function isCredentials(value: unknown): value is MobileSessionCredentials {
  if (!isRecord(value) || !hasTexts(value, 'sessionId', 'refreshToken', 'deviceId')) return false;
  return typeof value.refreshTokenExpiresAt === 'string' && isDate(value.refreshTokenExpiresAt);
}

function isBundle(value: unknown): value is MobileSessionBundle {
  if (!isRecord(value) || !isStoredSession(value.session) || !isCredentials(value.credentials)) return false;
  return Boolean(value.session.accessToken) && value.session.sessionId === value.credentials.sessionId;
}

function isRevocation(value: unknown): value is PendingSessionRevocation {
  return isRecord(value) && hasTexts(value, 'sessionId', 'refreshToken');
}
