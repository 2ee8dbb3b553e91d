import { QueryClientProvider } from '@tanstack/react-query';
import { lazy, type PropsWithChildren, Suspense, useEffect, useState } from 'react';
import { AuthProvider, useAuth } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { sessionRenewalsOver } from '@/core/session/sessionCalls';
import { foreground } from '@/platform/foreground';
import { KeyboardProvider } from '@/platform/keyboard';
import { whenIdle } from '@/platform/whenIdle';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider, useI18n } from '@/ui/language/I18nProvider';
import { useIsBehindLaunchCover } from '@/ui/launch/launchCover';
import { ThemePreferenceProvider } from '@/ui/theme/themePreference';
import { CartProvider } from '../access/CartProvider';
import { AppReleaseGate } from '../release/AppReleaseGate';
import { deviceWork } from './deviceWork';
import { ErrorBoundary } from './ErrorBoundary';
import { RootLayoutNav } from './RootLayoutNav';

const MobilePushPermissionGate = lazy(async () => {
  await whenIdle();
  const area = await import('@/notifications/push/MobilePushPermissionGate');
  return { default: area.MobilePushPermissionGate };
});

const CustomerHomeReads = lazy(async () => {
  const home = await import('@/customer/home/homeReads');
  return { default: home.CustomerHomeReads };
});

/** Deletes shared files that were left on the phone because the app was closed before the other app had read them. */
function removeOldFiles(): void {
  whenIdle()
    .then(() => import('@/platform/sharing'))
    .then(({ removeSharedFiles }) => removeSharedFiles())
    // The next start tries again.
    .catch(() => undefined);
}

/**
 * All providers of the app, from the outside in. Each may use those around it, and the current route. The parts of the
 * app that must not import each other are connected here.
 */
export function AppProviders() {
  useEffect(removeOldFiles, []);
  return (
    <ErrorBoundary>
      <QueryClientProvider client={queryClient}>
        <KeyboardProvider>
          <ThemePreferenceProvider>
            <I18nProvider>
              <PremiumDialogProvider>
                <AppReleaseGate>
                  <SessionProvider>
                    <CartProvider>
                      <HomeReads />
                      <RootLayoutNav />
                      <PermissionGate />
                      <LostAnswer />
                    </CartProvider>
                  </SessionProvider>
                </AppReleaseGate>
              </PremiumDialogProvider>
            </I18nProvider>
          </ThemePreferenceProvider>
        </KeyboardProvider>
      </QueryClientProvider>
    </ErrorBoundary>
  );
}

/** Passes the language on to the sign-in state, which must not import the user interface. */
function SessionProvider({ children }: PropsWithChildren) {
  const { language, isHydrated } = useI18n();
  return (
    <AuthProvider language={language} isLanguageLoaded={isHydrated} deviceWork={deviceWork}>
      {children}
    </AuthProvider>
  );
}

/**
 * Sends the requests of the customer's home while the launch cover is still on view, because on a slow network the
 * answers take longest.
 */
function HomeReads() {
  const { user } = useAuth();
  const isStarting = useIsBehindLaunchCover();
  return (
    isStarting &&
    user?.role === 'customer' && (
      <Suspense>
        <CustomerHomeReads />
      </Suspense>
    )
  );
}

/** Asks for permission to show notifications. Its code is only loaded once a user is signed in. */
function PermissionGate() {
  const { user } = useAuth();
  return (
    user && (
      <Suspense>
        <MobilePushPermissionGate />
      </Suspense>
    )
  );
}

/**
 * Starts the app anew when it comes back without the answer of a camera or question that it had opened. The session is
 * checked first: a restart meanwhile could lose its new token, and the user would have to sign in again.
 */
function LostAnswer() {
  const { isLoading } = useAuth();
  const [isMissing] = useState(foreground.isBehindSystemScreen);
  useEffect(() => {
    if (!isMissing || isLoading) return;
    whenIdle()
      .then(() => import('@/platform/images'))
      .then(({ camera }) => camera.restartIfLost(sessionRenewalsOver))
      .catch(() => undefined);
  }, [isMissing, isLoading]);
  return null;
}
