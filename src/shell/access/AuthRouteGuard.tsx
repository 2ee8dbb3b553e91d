import { useGlobalSearchParams, useRootNavigationState, useRouter, useSegments } from 'expo-router';
import { lazy, type PropsWithChildren, Suspense, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { safeStatusMessage } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsBehindLaunchCover } from '@/ui/launch/launchCover';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { AccessCover } from './AccessCover';
import { activePortalSession, authGateCopy, isApplicantSession, roleForRoute, routeAccess } from './routeAccess';
import { nextMove, type RouteMemory, rememberRoute } from './routeMemory';
import { SignInBanner } from './SignInBanner';

const MerchantDeviceRuntime = lazy(async () => {
  const { MerchantDeviceRuntime } = await import('../devices/MerchantDeviceRuntime');
  return { default: MerchantDeviceRuntime };
});

/**
 * Wraps the navigator: covers it while the session may not see the current route, and moves the user to a route that is
 * open to them.
 */
export function AuthRouteGuard({ children }: PropsWithChildren) {
  const { user, sessionVerification: verification, hasExpired, refreshProfile, logout } = useAuth();
  const { language } = useI18n();
  const router = useRouter();
  const segments: readonly string[] = useSegments();
  const params = useGlobalSearchParams();
  const isReady = useRootNavigationState()?.key !== undefined;

  const memory = useRef<RouteMemory>({});
  const decision = routeAccess(segments, user, verification);
  const isInWorkspace = roleForRoute(segments) !== null;
  const copy = authGateCopy(language);
  const isStarting = useIsBehindLaunchCover();
  const isSettled = user ? activePortalSession(user) : verification === 'anonymous';

  // This runs after every render, so that the memory knows each route the user has seen. It stands before the effect
  // below, which reads the memory.
  useEffect(() => {
    memory.current = rememberRoute(memory.current, { segments, params, user, verification });
  });

  useEffect(() => {
    if (!isReady) return;
    const move = nextMove(memory.current, decision, { user, verification, isInWorkspace });
    memory.current = move.memory;
    if (move.target) router.replace(move.target);
  }, [isReady, decision, user, verification, isInWorkspace, router]);

  // Errors are ignored here: the new verification state decides what the guard shows next.
  const verifyAgain = () => refreshProfile().then(ignore, ignore);
  const signInAgain = () => logout().catch(ignore);

  const covered = decision !== 'allow';
  /**
   * Text that explains to the user why they see the signed-out screens, or undefined if they have signed out
   * themselves.
   */
  function reason(): string | undefined {
    if (verification === 'unverified') return copy.title;
    if (hasExpired) return safeStatusMessage(401, language);
    const isHeldBack = user && !activePortalSession(user) && !isApplicantSession(user, verification);
    return isHeldBack ? copy.denied : undefined;
  }
  const bannerReason = segments[0] === '(auth)' && !covered && reason();
  const cover = covered && (
    <AccessCover decision={decision} copy={copy} onVerify={verifyAgain} onSignIn={signInAgain} />
  );
  return (
    <View style={styles.fill}>
      {isSettled && !isStarting && (
        <Suspense>
          <MerchantDeviceRuntime />
        </Suspense>
      )}
      {bannerReason && (
        <SignInBanner reason={bannerReason} copy={copy} onVerify={verification === 'unverified' && verifyAgain} />
      )}
      {/* Without its view, Android would take all screens out of the window and back at each change. */}
      <View aria-hidden={covered} collapsable={false} style={styles.fill}>
        {children}
      </View>
      {/* The workspace stays mounted below and may have a sheet open, which only another modal can cover. */}
      {cover && user && isInWorkspace ? (
        <ModalLayer visible language={language} onRequestClose={ignore}>
          {cover}
        </ModalLayer>
      ) : (
        cover
      )}
    </View>
  );
}

const ignore = () => undefined;

const styles = StyleSheet.create({
  fill: { flex: 1 },
});
