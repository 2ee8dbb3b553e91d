import { QueryClientProvider } from '@tanstack/react-query';
import { lazy, type PropsWithChildren, Suspense, useEffect } from 'react';
import { AuthProvider, useAuth } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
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

/** Papers that another app was to read may have been left on the phone when this one was closed. */
function removeOldFiles(): void {
  whenIdle()
    .then(() => import('@/platform/sharing'))
    .then(({ removeSharedFiles }) => removeSharedFiles())
    // The next start tries again.
    .catch(() => undefined);
}

/** The place where the parts of the app meet. Each of them may use every provider outside it, and the current route. */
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

/** The sign-in state lies below the interface and knows no provider of it, so it gets the language from here. */
function SessionProvider({ children }: PropsWithChildren) {
  const { language, isHydrated } = useI18n();
  return (
    <AuthProvider language={language} isLanguageLoaded={isHydrated} deviceWork={deviceWork}>
      {children}
    </AuthProvider>
  );
}

/** On a slow line the answers take longest, so the requests do not wait for the home to be drawn. */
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

/** Nobody is asked before there is somebody to get messages, so its code can wait until then. */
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
