import { useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { GlobalLaunchScreen, RoleLaunchScreen } from '@/ui/launch/LaunchCovers';
import { homes, readHomeCode } from './homeRoutes';
import { RoleSelectionScreen } from './RoleSelectionScreen';

/** Where everybody lands first, and where they are sent on to their workspace from. */
export function IndexScreen() {
  const { user, isLoading, isAuthenticated, bootstrapRole } = useAuth();
  const router = useRouter();
  const isFocused = useIsFocused();

  useEffect(() => {
    if (bootstrapRole) readHomeCode(bootstrapRole);
  }, [bootstrapRole]);

  useEffect(() => {
    if (!isFocused || isLoading || !isAuthenticated || !user) return;
    router.replace(user.accountStatus === 'PENDING' ? '/(auth)/pending' : homes[user.role]);
  }, [isFocused, isLoading, isAuthenticated, user, router]);

  if (!isLoading && !(isAuthenticated && user)) return <RoleSelectionScreen />;
  const role = user?.role ?? bootstrapRole;
  if (!role || (isLoading && !bootstrapRole)) return <GlobalLaunchScreen />;
  return <RoleLaunchScreen role={role} />;
}
