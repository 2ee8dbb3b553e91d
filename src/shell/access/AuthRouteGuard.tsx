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
import { nextMove, type RouteMemory, remember } from './routeMemory';
import { SignInBanner } from './SignInBanner';

const MerchantDeviceRuntime = lazy(async () => {
  const { MerchantDeviceRuntime } = await import('../devices/MerchantDeviceRuntime');
  return { default: MerchantDeviceRuntime };
});

/** Wraps the navigator: covers it while its route is closed to the session, and moves the person where they belong. */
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

  // Every picture that a person is shown counts, so this runs after each one, and before the move below reads it.
  useEffect(() => {
    memory.current = remember(memory.current, { segments, params, user, verification });
  });

  useEffect(() => {
    if (!isReady) return;
    const move = nextMove(memory.current, decision, { user, verification, isInWorkspace });
    memory.current = move.memory;
    if (move.target) router.replace(move.target);
  }, [isReady, decision, user, verification, isInWorkspace, router]);

  // Both report their outcome through the state of the session, which decides what shows next.
  const verifyAgain = () => refreshProfile().then(ignore, ignore);
  const signInAgain = () => logout().catch(ignore);

  const covered = decision !== 'allow';
  /** Why somebody finds themselves among the signed-out screens. */
  function reason(): string | undefined {
    if (verification === 'unverified') return copy.title;
    if (hasExpired) return safeStatusMessage(401, language);
    const isHeldBack = user && !activePortalSession(user) && !isApplicantSession(user, verification);
    return isHeldBack ? copy.denied : undefined;
  }
  const told = segments[0] === '(auth)' && !covered && reason();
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
      {told && <SignInBanner reason={told} copy={copy} onVerify={verification === 'unverified' && verifyAgain} />}
      <View aria-hidden={covered} style={styles.fill}>
        {children}
      </View>
      {/* A workspace that waits below may have a sheet open, which only another modal covers. */}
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
