import { useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole } from '@/core/session/record';
import { GlobalLaunchScreen, RoleLaunchScreen } from '@/ui/launch/LaunchCovers';
import { RoleSelectionScreen } from './RoleSelectionScreen';

const homes = {
  customer: '/(customer)',
  driver: '/(driver)',
  merchant: '/(merchant)',
  tenant: '/(tenant)',
  support: '/support',
  superadmin: '/superadmin',
} as const satisfies Record<MobileRole, string>;

/** Where everybody lands first, and where they are sent on to their workspace from. */
export function IndexScreen() {
  const { user, isLoading, isAuthenticated, bootstrapRole } = useAuth();
  const router = useRouter();
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!isFocused || isLoading || !isAuthenticated || !user) return;
    router.replace(user.accountStatus === 'PENDING' ? '/(auth)/pending' : homes[user.role]);
  }, [isFocused, isLoading, isAuthenticated, user, router]);

  if (!isLoading && !(isAuthenticated && user)) return <RoleSelectionScreen />;
  const role = user?.role ?? bootstrapRole;
  if (!role || (isLoading && !bootstrapRole)) return <GlobalLaunchScreen />;
  return <RoleLaunchScreen role={role} />;
}
