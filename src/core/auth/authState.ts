import { foreground } from '@/platform/foreground';
import { ApiError, hasApiErrorCode, safeStatusMessage, UnsentError } from '../apiError';
import { forgetFormDrafts } from '../formDraft';
import type { Language } from '../market';
import { resetSessionQueries, resetSessionQueryCache } from '../queryCache';
import { sessionChanged, sessionChangedUnsent } from '../session/guard';
import type { MobileRole, MobileSession } from '../session/record';
import {
  advanceMobileSessionRevision,
  mobileSessionOwner,
  noteSignedInSession,
  sameMobileSession,
  subscribeToMobileSessionInvalidation,
} from '../session/revision';
import { type ProfileChanges, sessionCalls } from '../session/sessionCalls';
import {
  clearStoredMobileSession,
  loadStoredMobileSession,
  persistStoredMobileSession,
} from '../session/storedSession';
import { hasRunOut, renewTokensBy, withLatestToken } from '../session/tokenRenewal';
import { forgetUnsettled } from '../settle';
import { getMobileDeviceId } from './deviceId';
import { type DeviceWork, tearDownSession } from './deviceWork';

export type SessionVerification = 'checking' | 'verified' | 'anonymous' | 'unverified';

export type AuthSnapshot = {
  /**
   * Kept while the session is checked again, also when no answer comes. Only "verified" means that the server confirmed
   * it.
   */
  user: MobileSession | null;
  isLoading: boolean;
  sessionVerification: SessionVerification;
  /** The stored session's role, known before the server has confirmed it. */
  bootstrapRole: MobileRole | null;
  /** The server has ended the last session. Whoever signs out by themselves need not be told. */
  hasExpired?: boolean;
};

/** Shortest time between two renewals. A 401 for a missing right would otherwise renew the token again and again. */
const PAUSE_BETWEEN_RENEWALS = 10_000;

const EDITABLE_FIELDS: readonly string[] = ['name', 'email', 'phone', 'avatarUrl', 'locale'];

const busy = () => new Error('An authentication operation is already in progress.');
const ignore = () => undefined;

function notSent(error: unknown, language: Language): Error {
  if (!(error instanceof ApiError) || error.code === 'SESSION_CHANGED') return sessionChangedUnsent();
  const { code, status = code === 'TIMEOUT' ? 408 : 0 } = error;
  return new UnsentError(safeStatusMessage(status, language), code, error.status);
}

export type AuthState = ReturnType<typeof createAuthState>;

/**
 * Holds the one signed-in session. Sign-in, verification and sign-out exclude each other; a sign-out always runs, and
 * whatever it overtakes finds the generation moved and drops its result.
 */
export function createAuthState(deviceWork: DeviceWork = {}) {
  let snapshot: AuthSnapshot = { user: null, isLoading: true, sessionVerification: 'checking', bootstrapRole: null };
  let language: Language | undefined;
  let generation = 0;
  let running: Promise<unknown> | undefined;
  let signingIn: Promise<MobileSession> | undefined;
  let signingOut: Promise<void> | undefined;
  let nextRenewalFrom = 0;
  let renewing: Promise<void> | undefined;
  let transientFailures = 0;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;
  let endPushBinding: () => void = ignore;
  const listeners = new Set<() => void>();

  function publish(change: Partial<AuthSnapshot>): void {
    snapshot = { ...snapshot, ...change };
    noteSignedInSession(snapshot.user, snapshot.hasExpired);
    scheduleRetry();
    for (const listener of [...listeners]) listener();
  }

  function apply(session: MobileSession | null): void {
    const { user } = snapshot;
    const next = session && language ? { ...session, locale: language } : session;
    if (next) transientFailures = 0;
    if (mobileSessionOwner(user) !== mobileSessionOwner(next)) {
      advanceMobileSessionRevision();
      nextRenewalFrom = 0;
      endPushBinding();
      resetSessionQueryCache();
      forgetUnsettled();
      forgetFormDrafts();
    } else if (next && !sameMobileSession(user, next)) {
      resetSessionQueries();
    }
    publish({
      user: next,
      sessionVerification: next ? 'verified' : 'anonymous',
      bootstrapRole: next?.role ?? null,
      hasExpired: false,
    });
  }

  /** The user stays, so that what they were typing is still there once the server has confirmed the session again. */
  function applyFailure(error: unknown): void {
    transientFailures = hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER') ? transientFailures + 1 : 0;
    publish({ sessionVerification: 'unverified' });
  }

  function scheduleRetry(): void {
    clearTimeout(retryTimer);
    if (snapshot.sessionVerification !== 'unverified' || transientFailures === 0) return;
    const delay = Math.min(30_000, 3000 * 2 ** Math.min(transientFailures - 1, 4));
    const setIn = generation;
    retryTimer = setTimeout(() => {
      if (setIn !== generation) return;
      if (isIdle() && foreground.isActive()) refreshProfile().catch(ignore);
      else scheduleRetry();
    }, delay);
  }

  function isIdle(): boolean {
    return !running && !signingOut;
  }

  function track<Result>(operation: Promise<Result>): Promise<Result> {
    running = operation;
    const end = () => {
      if (running === operation) running = undefined;
    };
    operation.then(end, end);
    return operation;
  }

  async function renew(own: number, operation: () => Promise<MobileSession | null>): Promise<MobileSession | null> {
    const session = await operation();
    if (own !== generation) throw sessionChanged();
    const hasExpired = !session && snapshot.bootstrapRole !== null;
    apply(session);
    if (hasExpired) publish({ hasExpired });
    return session;
  }

  async function restore(): Promise<void> {
    const own = generation;
    const isCurrent = () => own === generation;
    let gone: MobileSession | null = null;
    try {
      const stored = await loadStoredMobileSession();
      if (isCurrent()) publish({ bootstrapRole: stored?.role ?? null });
      if (!(await renew(own, () => sessionCalls.getSession()))) gone = stored;
    } catch (error) {
      if (isCurrent()) applyFailure(error);
    }
    if (!isCurrent()) return;
    publish({ isLoading: false });
    // The account was closed or its password changed elsewhere: its notifications must end here too.
    if (gone) await tearDownSession(gone, deviceWork);
  }

  /** For a session that the server still knows: with a token that has run out, the phone's messages would not end. */
  async function tearDownRenewed(session: MobileSession): Promise<void> {
    if (hasRunOut(withLatestToken(session))) await sessionCalls.getSession().catch(ignore);
    await tearDownSession(session, deviceWork);
  }

  async function signIn(operation: () => Promise<MobileSession>, keepsServerSession = false): Promise<MobileSession> {
    if (running && running === signingIn) throw busy();
    const overtaken = running;
    const leaving = signingOut;
    const own = ++generation;
    const requireCurrent = () => {
      if (own !== generation) throw sessionChanged();
    };
    const { user } = snapshot;
    signingIn = track(
      (async () => {
        advanceMobileSessionRevision();
        apply(null);
        resetSessionQueryCache();
        publish({ isLoading: true });
        try {
          await overtaken?.catch(ignore);
          // On a slow network the next person has typed a password before the last one is signed out.
          await leaving?.catch(ignore);
          requireCurrent();
          const previous = user ?? (keepsServerSession ? null : await loadStoredMobileSession());
          if (previous) {
            await tearDownRenewed(previous);
            if (!keepsServerSession) await sessionCalls.logout();
          }
          await clearStoredMobileSession();
          await getMobileDeviceId();
          requireCurrent();
          const session = await operation();
          requireCurrent();
          apply(session);
          return session;
        } finally {
          if (own === generation) publish({ isLoading: false });
        }
      })(),
    );
    return signingIn;
  }

  async function verify(purpose: 'check' | 'renewal' | 'change', operation: () => Promise<MobileSession | null>) {
    if (!isIdle()) throw busy();
    const own = generation;
    const { user, sessionVerification } = snapshot;
    const isRecheck = purpose !== 'change';
    if (purpose === 'check' && (!user || sessionVerification !== 'verified')) {
      publish({ sessionVerification: 'checking' });
    }
    return track(
      (async () => {
        try {
          // After a start without a connection there is no user yet, but a stored session that may turn out to be gone.
          const known = user ?? (isRecheck ? await loadStoredMobileSession() : null);
          const session = await renew(own, operation);
          if (isRecheck && !session && known) await tearDownSession(known, deviceWork);
          return session;
        } catch (error) {
          if (purpose === 'check' && own === generation) applyFailure(error);
          throw error;
        }
      })(),
    );
  }

  function refreshProfile(): Promise<MobileSession | null> {
    return verify('check', () => sessionCalls.getSession());
  }

  /**
   * For a call whose token the server refuses, or would refuse. When nobody answers, that call fails, and the person
   * stays where they are.
   */
  function renewToken(useless: MobileSession): Promise<void> {
    if (mobileSessionOwner(useless) !== mobileSessionOwner(snapshot.user)) return Promise.resolve();
    renewing ??= renewInTurn(useless).finally(() => {
      renewing = undefined;
    });
    return renewing;
  }

  async function renewInTurn({ accessToken }: MobileSession): Promise<void> {
    while (!isIdle()) await Promise.allSettled([running, signingOut]);
    const { user } = snapshot;
    if (!user) throw sessionChangedUnsent();
    const isRenewed = withLatestToken(user).accessToken !== accessToken;
    if (isRenewed || performance.now() < nextRenewalFrom) return;
    const renewed = await verify('renewal', () => sessionCalls.getSession()).catch((error) => {
      throw notSent(error, user.locale);
    });
    if (!renewed) throw sessionChangedUnsent();
    // A new token that already counts as expired means that the clocks disagree: renewing again would not help.
    nextRenewalFrom = hasRunOut(renewed) ? Number.POSITIVE_INFINITY : performance.now() + PAUSE_BETWEEN_RENEWALS;
  }

  /** Reads a change that the server has taken. Waits for a running check instead of being refused because of it. */
  async function refreshProfileInTurn(): Promise<void> {
    while (!isIdle()) await Promise.allSettled([running, signingOut]);
    if (snapshot.user) await refreshProfile();
  }

  async function updateProfile(changes: ProfileChanges): Promise<MobileSession | null> {
    if (Object.keys(changes).some((field) => !EDITABLE_FIELDS.includes(field))) {
      throw new ApiError('Account permissions and approval are controlled by the server.', 'FORBIDDEN', 403);
    }
    return verify('change', () => sessionCalls.updateProfile(changes));
  }

  function logout(): Promise<void> {
    signingOut ??= signOut().finally(() => {
      signingOut = undefined;
    });
    return signingOut;
  }

  async function signOut(): Promise<void> {
    const { user } = snapshot;
    const overtaken = running;
    running = undefined;
    const own = ++generation;
    // From here on the person counts as signed out, although telling the server may take a while.
    advanceMobileSessionRevision();
    endPushBinding();
    apply(null);
    resetSessionQueryCache();
    publish({ isLoading: true });
    await overtaken?.catch(ignore);
    const session = user ?? (await loadStoredMobileSession().catch(() => null));
    // Before the server call, while the session's token still works.
    if (session) await tearDownRenewed(session);
    let isToldToServer = false;
    try {
      await sessionCalls.logout();
      isToldToServer = true;
    } finally {
      try {
        await clearStoredMobileSession().catch((failure) => {
          if (!isToldToServer) throw failure;
        });
      } finally {
        if (own === generation) publish({ isLoading: false });
      }
    }
  }

  /** Whether this is the current session. A background task may have renewed its token without `snapshot` knowing. */
  function isInForce(session: MobileSession): boolean {
    return snapshot.user !== null && sameMobileSession(session, withLatestToken(snapshot.user));
  }

  function onReturn(): void {
    const hasSession = snapshot.user !== null || snapshot.sessionVerification === 'unverified';
    if (hasSession && isIdle()) refreshProfile().catch(ignore);
  }

  return {
    getSnapshot: () => snapshot,

    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },

    /** Restores the stored session and follows the app until the returned function is called. */
    start(): () => void {
      const endInvalidation = subscribeToMobileSessionInvalidation((session) => {
        if (!isInForce(session)) return;
        logout().catch(ignore);
        publish({ hasExpired: true });
      });
      const endForeground = foreground.onReturn(onReturn);
      const endRenewals = renewTokensBy(renewToken);
      void track(restore());
      return () => {
        generation += 1;
        clearTimeout(retryTimer);
        endInvalidation();
        endForeground();
        endRenewals();
      };
    },

    /** The person's language, once it is known: calls state it through the session. */
    setLanguage(next: Language): void {
      language = next;
      const { user } = snapshot;
      if (user && user.locale !== next) publish({ user: { ...user, locale: next } });
    },

    setPushBinding(end: () => void): void {
      endPushBinding = end;
    },

    login: (email: string, password: string, role: string) =>
      signIn(async () =>
        sessionCalls.login({ email, password, role, locale: language, deviceId: await getMobileDeviceId() }),
      ),

    completeRegistration: (session: MobileSession) =>
      signIn(async () => {
        await persistStoredMobileSession(session);
        return session;
      }, true),

    signup: () => signIn(() => sessionCalls.signup()),
    logout,
    refreshProfile,
    refreshProfileInTurn,
    updateProfile,
  };
}
