import { foreground } from '@/platform/foreground';
import { ApiError, hasApiErrorCode, hasStatus, safeStatusMessage, UnsentError } from '../apiError';
import { findFormDrafts, forgetFormDrafts } from '../formDraft';
import type { Language } from '../market';
import { resetSessionQueries, resetSessionQueryCache } from '../queryCache';
import { forgetUnansweredCommands } from '../runCommand';
import { sessionChanged, sessionChangedUnsent } from '../session/guard';
import type { MobileRole, MobileSession } from '../session/record';
import {
  advanceMobileSessionRevision,
  mobileSessionOwner,
  noteSignedInSession,
  noteSignIn,
  sameMobileSession,
  subscribeToMobileSessionInvalidation,
} from '../session/revision';
import { type ProfileChanges, sessionCalls } from '../session/sessionCalls';
import {
  clearStoredMobileSession,
  loadStoredMobileSession,
  persistStoredMobileSession,
  unreadable,
} from '../session/storedSession';
import { hasRunOut, renewTokensBy, withLatestToken } from '../session/tokenRenewal';
import { getMobileDeviceId } from './deviceId';
import { type DeviceWork, endShift, tearDownSession } from './deviceWork';

export type SessionVerification = 'checking' | 'verified' | 'anonymous' | 'unverified';

export type AuthSnapshot = {
  /**
   * Stays set while the server checks the session again, and when it does not answer. Only the state "verified" means
   * that the server has confirmed the session.
   */
  user: MobileSession | null;
  isLoading: boolean;
  sessionVerification: SessionVerification;
  /** Role of the stored session, known before the server has confirmed that session. */
  bootstrapRole: MobileRole | null;
  /** Whether the server has ended the last session. False when the user has signed out. */
  hasExpired?: boolean;
};

/**
 * Shortest time between two renewals, in milliseconds. Without it, a 401 that means a missing right would renew the
 * token again and again.
 */
const PAUSE_BETWEEN_RENEWALS = 10_000;

const EDITABLE_FIELDS: readonly string[] = ['name', 'email', 'phone', 'avatarUrl', 'locale'];

/** Resolves to the session as the server now knows it, or to null if it has ended. */
type Renewal = () => Promise<MobileSession | null>;

const busy = () => new Error('An authentication operation is already in progress.');
const ignore = () => undefined;

function notSent(error: unknown, language: Language): Error {
  if (!(error instanceof ApiError) || error.code === 'SESSION_CHANGED') return sessionChangedUnsent();
  const { code, status = code === 'TIMEOUT' ? 408 : 0 } = error;
  return new UnsentError(safeStatusMessage(status, language), code, error.status);
}

export type AuthState = ReturnType<typeof createAuthState>;

/**
 * Holds the session of the signed-in user. Only one sign-in, check or sign-out runs at a time. A sign-out interrupts
 * the others: it increases `generation`, and work that finds another generation drops its result.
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
      forgetUnansweredCommands();
      forgetFormDrafts(mobileSessionOwner(next));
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

  /**
   * Notes that the session could not be checked. The user stays set, so that nothing they have typed is lost when the
   * server confirms the session later.
   */
  function applyFailure(error: unknown): void {
    const isTransient = hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SERVER') || hasStatus(error, 404, 429);
    transientFailures = isTransient ? transientFailures + 1 : 0;
    publish({ sessionVerification: 'unverified' });
  }

  function scheduleRetry(): void {
    clearTimeout(retryTimer);
    if (snapshot.sessionVerification !== 'unverified' || transientFailures === 0) return;
    const delay = Math.min(30_000, 3000 * 2 ** Math.min(transientFailures - 1, 4));
    retryTimer = setTimeout(() => {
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

  /** `known` is the session that the server is asked about. */
  async function renew(own: number, known: MobileSession | null, operation: Renewal): Promise<MobileSession | null> {
    const session = await operation();
    if (own !== generation) throw sessionChanged();
    const hasExpired = !session && snapshot.bootstrapRole !== null;
    apply(session);
    if (hasExpired) publish({ hasExpired });
    // Stops what the device does for a session that the server has ended, such as getting its notifications. Nobody but
    // the next sign-in waits for that: it may have to wait itself for a request that waits for the running check.
    if (!session && known) void leaveBy(tearDownSession(known, deviceWork));
    return session;
  }

  async function restore(): Promise<void> {
    const own = generation;
    const isCurrent = () => own === generation;
    try {
      const [stored] = await Promise.all([loadStoredMobileSession(), findFormDrafts()]);
      if (isCurrent()) publish({ bootstrapRole: stored?.role ?? null });
      await renew(own, stored, () => sessionCalls.getSession());
    } catch (error) {
      if (isCurrent()) applyFailure(error);
    }
    if (isCurrent()) publish({ isLoading: false });
  }

  function leaveBy(work: Promise<void>): Promise<void> {
    signingOut = work.finally(() => {
      signingOut = undefined;
    });
    return signingOut;
  }

  /**
   * Ends the session's work on the device. An expired token is renewed first, because the server would refuse to stop
   * the notifications.
   */
  async function tearDownRenewed(session: MobileSession, isLeaving = false): Promise<void> {
    if (hasRunOut(withLatestToken(session))) await sessionCalls.getSession(isLeaving).catch(ignore);
    if (isLeaving) {
      // Recorded anew, as a renewal may have replaced the refresh token that has to be revoked.
      await sessionCalls.oweRevocation().catch(ignore);
      await endShift(session, deviceWork);
    }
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
          // On a slow network, the next user may sign in before the sign-out of the last one has finished.
          await leaving?.catch(ignore);
          requireCurrent();
          const previous = user ?? (keepsServerSession ? null : await loadStoredMobileSession().catch(unreadable));
          if (previous) {
            await tearDownRenewed(previous);
            if (!keepsServerSession) await sessionCalls.logout();
          }
          await clearStoredMobileSession();
          await getMobileDeviceId();
          requireCurrent();
          const session = await operation();
          requireCurrent();
          noteSignIn();
          apply(session);
          return session;
        } finally {
          if (own === generation) publish({ isLoading: false });
        }
      })(),
    );
    return signingIn;
  }

  async function verify(operation: Renewal, isCheck = false): Promise<MobileSession | null> {
    if (!isIdle()) throw busy();
    const own = generation;
    const { user, sessionVerification } = snapshot;
    if (isCheck && (!user || sessionVerification !== 'verified')) publish({ sessionVerification: 'checking' });
    return track(
      (async () => {
        try {
          // After a start without a network no user is set, but there may be a stored session that the server has ended
          // meanwhile.
          const known = user ?? (await loadStoredMobileSession());
          return await renew(own, known, operation);
        } catch (error) {
          if (isCheck && own === generation) applyFailure(error);
          throw error;
        }
      })(),
    );
  }

  function refreshProfile(): Promise<MobileSession | null> {
    return verify(() => sessionCalls.getSession(), true);
  }

  /**
   * Renews the token for a request that the server has refused or would refuse. If the server does not answer, only
   * that request fails, and the user stays signed in.
   */
  function renewToken(useless: MobileSession): Promise<void> {
    if (mobileSessionOwner(useless) !== mobileSessionOwner(snapshot.user)) return Promise.resolve();
    renewing ??= renewInTurn(useless).finally(() => {
      renewing = undefined;
    });
    return renewing;
  }

  async function renewInTurn({ accessToken }: MobileSession): Promise<void> {
    // Without a user, a sign-in or sign-out is running. That must not be waited for, as it may wait for this request.
    while (running && snapshot.user) await Promise.allSettled([running]);
    const { user } = snapshot;
    if (!user) throw sessionChangedUnsent();
    const isRenewed = withLatestToken(user).accessToken !== accessToken;
    if (isRenewed || performance.now() < nextRenewalFrom) return;
    const renewed = await verify(() => sessionCalls.getSession()).catch((error) => {
      throw notSent(error, user.locale);
    });
    if (!renewed) throw sessionChangedUnsent();
    nextRenewalFrom = performance.now() + PAUSE_BETWEEN_RENEWALS;
  }

  /** Reads the profile again after a change. Waits for a running check, where `refreshProfile` would throw. */
  async function refreshProfileInTurn(): Promise<void> {
    while (!isIdle()) await Promise.allSettled([running, signingOut]);
    if (snapshot.user) await refreshProfile();
  }

  async function updateProfile(changes: ProfileChanges): Promise<MobileSession | null> {
    if (Object.keys(changes).some((field) => !EDITABLE_FIELDS.includes(field))) {
      throw new ApiError('Account permissions and approval are controlled by the server.', 'FORBIDDEN', 403);
    }
    return verify(() => sessionCalls.updateProfile(changes));
  }

  function logout(): Promise<void> {
    return signingOut ?? leaveBy(signOut());
  }

  async function signOut(): Promise<void> {
    const { user } = snapshot;
    const overtaken = running;
    running = undefined;
    const own = ++generation;
    // The user counts as signed out at once, although telling the server may take a while.
    advanceMobileSessionRevision();
    apply(null);
    resetSessionQueryCache();
    forgetFormDrafts();
    publish({ isLoading: true });
    // After a start without a network, no user is set. The next step removes an applicant's session.
    const session = user ?? (await loadStoredMobileSession().catch(() => null));
    // On a slow line the rest takes a while. Whoever closes the app meanwhile must not be signed in at the next start.
    await sessionCalls.oweRevocation().catch(ignore);
    await overtaken?.catch(ignore);
    // This needs the session's token, so it has to happen before the server ends the session.
    if (session) await tearDownRenewed(session, true);
    try {
      await sessionCalls.logout();
    } finally {
      await clearStoredMobileSession().catch(ignore);
      if (own === generation) publish({ isLoading: false });
    }
  }

  /** Whether this is the current session. A background task may have renewed its token without updating `snapshot`. */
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

    /**
     * Restores the stored session, and checks it again whenever the app returns to the foreground. Returns a function
     * that stops this.
     */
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

    /** Sets the user's language, which requests take from the session. */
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
