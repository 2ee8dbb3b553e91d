import { useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { needsPassword } from '@/core/session/record';
import { GlobalLaunchScreen, RoleLaunchScreen } from '@/ui/launch/LaunchCovers';
import { homes, readHomeCode } from './homeRoutes';
import { RoleSelectionScreen } from './RoleSelectionScreen';

/** Until then the server has been asked to confirm the session. Reading code any earlier would hold the question up. */
const SERVER_ASKED = 50;

/** Where everybody lands first, and where they are sent on to their workspace from. */
export function IndexScreen() {
  const { user, isLoading, isAuthenticated, bootstrapRole } = useAuth();
  const router = useRouter();
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!bootstrapRole) return;
    const timer = setTimeout(() => readHomeCode(bootstrapRole), SERVER_ASKED);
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
