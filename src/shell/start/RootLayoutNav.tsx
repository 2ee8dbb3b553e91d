import { Stack } from 'expo-router';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole } from '@/core/session/record';
import { AuthRouteGuard } from '../access/AuthRouteGuard';
import { activePortalSession, canAccessRole, isApplicantSession } from '../access/routeAccess';

/** The root navigator. A closed entry offers none of its screens; the route guard decides where a person goes then. */
export function RootLayoutNav() {
  const { user, sessionVerification } = useAuth();
  const mayStart = !user || (sessionVerification === 'verified' && activePortalSession(user));
  const elsewhere = isApplicantSession(user, sessionVerification) ? '/(auth)/pending' : '/(auth)/role-select';
  const isOpenTo = (role: MobileRole) => canAccessRole(user, sessionVerification, role);

  return (
    <AuthRouteGuard>
      <Stack screenOptions={{ headerShown: false, animation: 'fade' }}>
        {/* A link home must lead somewhere also for an account under review or suspended. */}
        <Stack.Protected guard={mayStart} redirectTo={elsewhere}>
          <Stack.Screen name="index" />
        </Stack.Protected>
        <Stack.Screen name="(auth)" />
        <Stack.Protected guard={isOpenTo('customer')}>
          <Stack.Screen name="(customer)" />
        </Stack.Protected>
        <Stack.Protected guard={isOpenTo('driver')}>
          <Stack.Screen name="(driver)" />
        </Stack.Protected>
        <Stack.Protected guard={isOpenTo('merchant')}>
          <Stack.Screen name="(merchant)" />
        </Stack.Protected>
        <Stack.Protected guard={isOpenTo('support')}>
          <Stack.Screen name="support" />
        </Stack.Protected>
        <Stack.Protected guard={isOpenTo('tenant')}>
          <Stack.Screen name="(tenant)" />
        </Stack.Protected>
        <Stack.Protected guard={isOpenTo('superadmin')}>
          <Stack.Screen name="superadmin" />
        </Stack.Protected>
        <Stack.Screen name="legal" />
        <Stack.Screen name="+not-found" />
      </Stack>
    </AuthRouteGuard>
  );
}
