/*
 * Puts one auth state object behind a React context. The provider creates it, starts it in an
 * effect, follows its snapshot through `useSyncExternalStore` and passes snapshot and actions on
 * to `useAuth`. Two hooks connect the optional device work: one reports each route change, the
 * other ties notifications to an admitted user and gives the auth state the function that ends
 * them. The effects run in the order in which they are written, so moving one changes what the
 * session start can rely on.
 */
import { useGlobalSearchParams, useSegments } from 'expo-router';
import { createContext, type ReactNode, useContext, useEffect, useState, useSyncExternalStore } from 'react';
import type { Language } from '../market';
import { readAgainAfterMessage } from '../queryCache';
import type { MobileRole } from '../session/record';
import { type AuthSnapshot, type AuthState, createAuthState } from './authState';
import type { DeviceWork } from './deviceWork';

export type AuthContextValue = AuthSnapshot & {
  /** Whether a user is signed in and the server has confirmed the session. */
  isAuthenticated: boolean;
} & Pick<
    AuthState,
    'login' | 'signup' | 'completeRegistration' | 'logout' | 'updateProfile' | 'refreshProfile' | 'refreshProfileInTurn'
  >;

const AuthContext = createContext<AuthContextValue | null>(null);

export function useAuth(): AuthContextValue {
  const value = useContext(AuthContext);
  if (!value) throw new Error('useAuth must be used within AuthProvider');
  return value;
}

type Props = {
  language: Language;
  isLanguageLoaded: boolean;
  deviceWork?: DeviceWork;
  children: ReactNode;
};

const noDeviceWork: DeviceWork = {};

export function AuthProvider({ language, isLanguageLoaded, deviceWork = noDeviceWork, children }: Props) {
  // The initializer runs for the first render only. A `deviceWork` passed in later reaches the two
  // hooks below, but not this auth state.
  const [auth] = useState(() => createAuthState(deviceWork));
  const snapshot = useSyncExternalStore(auth.subscribe, auth.getSnapshot);

  // This effect has to stand before `start`, so that the restored session already has the user's language.
  useEffect(() => {
    if (isLanguageLoaded) auth.setLanguage(language);
  }, [auth, isLanguageLoaded, language]);
  // `start` returns the function that stops it, which React calls when the provider goes away.
  useEffect(() => auth.start(), [auth]);
  useRouteFeed(deviceWork);
  // An undefined language holds the subscription back until the user's language is loaded.
  usePushBinding(auth, snapshot, isLanguageLoaded ? language : undefined, deviceWork);

  const { login, signup, completeRegistration, logout, updateProfile, refreshProfile, refreshProfileInTurn } = auth;
  // A user alone is not enough for `isAuthenticated`: after a renewal without an answer, the
  // snapshot keeps the user but is 'unverified'.
  const value: AuthContextValue = {
    ...snapshot,
    isAuthenticated: snapshot.user !== null && snapshot.sessionVerification === 'verified',
    login,
    signup,
    completeRegistration,
    logout,
    updateProfile,
    refreshProfile,
    refreshProfileInTurn,
  };
  return <AuthContext value={value}>{children}</AuthContext>;
}

function useRouteFeed({ observeMobilePushRoute }: DeviceWork): void {
  const segments = useSegments();
  const parameters = useGlobalSearchParams<Record<string, string | string[]>>();
  useEffect(() => {
    observeMobilePushRoute?.(segments, parameters);
  }, [observeMobilePushRoute, segments, parameters]);
}

const SLOW_CONFIRMATION = 2000;

/** Subscribes to notifications while the user may use their workspace. */
function usePushBinding(
  auth: AuthState,
  { user, sessionVerification, bootstrapRole }: AuthSnapshot,
  language: Language | undefined,
  { expectMobilePush, subscribeToMobilePush, subscribeToMobileNotificationRefresh }: DeviceWork,
): void {
  const [area = ''] = useSegments() as string[];
  // Stricter than `isAuthenticated`: a confirmed user whose account is not active, or who has only
  // applied, gets no subscription.
  const isAdmitted = sessionVerification === 'verified' && user?.accountStatus === 'ACTIVE' && !user.applicationOnly;

  const isExpected = bootstrapRole !== null && !isAdmitted;

  // Loading the code for notifications takes time, so it starts only if the server has not confirmed the session within
  // two seconds.
  useEffect(() => {
    if (!isExpected) return;
    const timer = setTimeout(() => expectMobilePush?.(), SLOW_CONFIRMATION);
    // Admission within the two seconds turns `isExpected` false, and this clean-up cancels the
    // timer.
    return () => clearTimeout(timer);
  }, [isExpected, expectMobilePush]);

  useEffect(() => {
    if (!user || !language || !isAdmitted) return;
    const endPush = subscribeToMobilePush?.(user, language, isOwnArea(area, user.role));
    const endRefresh = subscribeToMobileNotificationRefresh?.(user, readAgainAfterMessage);
    const end = () => {
      endPush?.();
      endRefresh?.();
    };
    // React and the auth state hold the same function, so a sign-out need not wait for a render.
    // Both may call it, so ending twice has to be harmless.
    auth.setPushBinding(end);
    return end;
  }, [auth, user, language, isAdmitted, area, subscribeToMobilePush, subscribeToMobileNotificationRefresh]);
}

function isOwnArea(area: string, role: MobileRole): boolean {
  // For the role 'driver', the segments "(driver)", "driver" and "finance" count as its own; for
  // 'customer', "finance" does not.
  const hasFinanceArea = role === 'tenant' || role === 'merchant' || role === 'driver';
  return area === `(${role})` || area === role || (area === 'finance' && hasFinanceArea);
}
