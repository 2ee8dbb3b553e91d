import { usePathname, useSegments } from 'expo-router';
import { useEffect, useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { supportsNativeNotifications } from '@/platform/push';
import { useI18n } from '@/ui/language/I18nProvider';
import { openPermissionGate, type PermissionGate } from './permissionGate';

/** Asks users who can receive push messages for the permission. Draws nothing itself. */
export function MobilePushPermissionGate() {
  const { user, isAuthenticated } = useAuth();
  const { language } = useI18n();
  const pathname = usePathname();
  const [area = '(auth)'] = useSegments() as string[];
  const gate = useRef<PermissionGate>(undefined);
  const mayGetMessages = user?.accountStatus === 'ACTIVE' && !user.applicationOnly && supportsNativeNotifications();
  const owner = mayGetMessages ? mobileSessionOwner(user) : null;

  // Depends on the user and not on the session object, which changes with each renewal: closing the gate would leave
  // its open dialog without effect.
  useEffect(() => {
    const session = signedInSession();
    if (!owner || !session) return;
    const opened = openPermissionGate(session, language);
    gate.current = opened;
    return () => {
      opened.close();
      gate.current = undefined;
    };
  }, [owner, language]);

  // During the sign-in, the dialog would disappear with the next change of screen.
  const hasArrived = isAuthenticated && area !== '(auth)';
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new gate has its first pass here, too.
  useEffect(() => {
    if (hasArrived) void gate.current?.pass();
  }, [hasArrived, owner, language]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the change of the path itself is what counts.
  useEffect(() => gate.current?.onRouteChange(), [pathname]);

  return null;
}
