import { useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { needsPassword } from '@/core/session/record';
import { GlobalLaunchScreen, RoleLaunchScreen } from '@/ui/launch/LaunchCovers';
import { homes, preloadHome } from './homeRoutes';
import { RoleSelectionScreen } from './RoleSelectionScreen';

/**
 * Milliseconds before the home's code is loaded. Loading it earlier would delay the request that confirms the session.
 */
const PRELOAD_DELAY = 50;

/**
 * The screen at "/": sends a signed-in user on to the home of their workspace, and shows role selection to everyone
 * else.
 */
export function IndexScreen() {
  const { user, isLoading, isAuthenticated, bootstrapRole } = useAuth();
  const router = useRouter();
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!bootstrapRole) return;
    const timer = setTimeout(() => preloadHome(bootstrapRole), PRELOAD_DELAY);
    return () => clearTimeout(timer);
  }, [bootstrapRole]);

  useEffect(() => {
    if (!isFocused || isLoading || !isAuthenticated || !user || needsPassword(user)) return;
    router.replace(user.accountStatus === 'PENDING' ? '/(auth)/pending' : homes[user.role]);
  }, [isFocused, isLoading, isAuthenticated, user, router]);

  if (!isLoading && !(isAuthenticated && user)) return <RoleSelectionScreen />;
  const role = user?.role ?? bootstrapRole;
  if (!role || (isLoading && !bootstrapRole)) return <GlobalLaunchScreen />;
  return <RoleLaunchScreen role={role} />;
}
