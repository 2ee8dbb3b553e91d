import { Stack } from 'expo-router';
import { Fragment, useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { AuthRouteGuard } from '../access/AuthRouteGuard';
import { activePortalSession, canAccessPayoutReturn, isApplicantSession, roleForRoute } from '../access/routeAccess';

/**
 * The root navigator, with the screens that are open to the current session. For all others, the route guard decides
 * where the user goes.
 */
export function RootLayoutNav() {
  const { user, sessionVerification } = useAuth();
  const owner = useLastOwner();
  const mayStart = !user || activePortalSession(user);
  const elsewhere = isApplicantSession(user, sessionVerification) ? '/(auth)/pending' : '/(auth)/role-select';
  // A workspace also stays mounted while the server checks the session again. The route guard covers it then, and
  // nothing that the user has typed is lost.
  const isOpenTo = (role: MobileRole) => activePortalSession(user) && user.role === role;

  return (
    <AuthRouteGuard>
      <Stack
        screenOptions={{ headerShown: false, animation: 'fade' }}
        screenLayout={({ route, children }) => (
          <Fragment key={roleForRoute([route.name]) && owner}>{children}</Fragment>
        )}
      >
        {/* A link to "/" also has to open a screen for an account that is under review or suspended. */}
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

/**
 * The owner of the workspaces, used as their key, so that the next user finds nothing of the last one. It keeps its
 * value while a user is being signed out, so that the workspace is not mounted anew before it closes.
 */
function useLastOwner(): string | null {
  const current = mobileSessionOwner(useAuth().user);
  const [owner, setOwner] = useState(current);
  if (current && current !== owner) setOwner(current);
  return current ?? owner;
}
