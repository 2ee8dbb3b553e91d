import { Stack } from 'expo-router';
import { Fragment, useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { AuthRouteGuard } from '../access/AuthRouteGuard';
import { activePortalSession, canAccessPayoutReturn, isApplicantSession, roleForRoute } from '../access/routeAccess';

/** The root navigator. A closed entry offers none of its screens; the route guard decides where a person goes then. */
export function RootLayoutNav() {
  const { user, sessionVerification } = useAuth();
  const owner = useLastOwner();
  const mayStart = !user || activePortalSession(user);
  const elsewhere = isApplicantSession(user, sessionVerification) ? '/(auth)/pending' : '/(auth)/role-select';
  // Also while the server is asked again: the guard covers the workspace then, and nothing in it is lost.
  const isOpenTo = (role: MobileRole) => activePortalSession(user) && user.role === role;

  return (
    <AuthRouteGuard>
      <Stack
        screenOptions={{ headerShown: false, animation: 'fade' }}
        screenLayout={({ route, children }) => (
          <Fragment key={roleForRoute([route.name]) && owner}>{children}</Fragment>
        )}
      >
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
        <Stack.Protected guard={canAccessPayoutReturn(user, sessionVerification)}>
          <Stack.Screen name="finance/payout-return" />
        </Stack.Protected>
        <Stack.Screen name="legal" />
        <Stack.Screen name="device-locked" />
        <Stack.Screen name="device-update-required" />
        <Stack.Protected guard={!user || isOpenTo('merchant')}>
          <Stack.Screen name="device-setup" />
        </Stack.Protected>
        <Stack.Screen name="+not-found" />
      </Stack>
    </AuthRouteGuard>
  );
}

/** A workspace is a new one for every person, and stays that of the last one while it closes. */
function useLastOwner(): string | null {
  const current = mobileSessionOwner(useAuth().user);
  const [owner, setOwner] = useState(current);
  if (current && current !== owner) setOwner(current);
  return current ?? owner;
}
