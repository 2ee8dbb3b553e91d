import { usePathname, useSegments } from 'expo-router';
import { useEffect, useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { supportsNativeNotifications } from '@/platform/push';
import { useI18n } from '@/ui/language/I18nProvider';
import { openPermissionGate, type PermissionGate } from './permissionGate';

/** Draws nothing. Sees to it that whoever may get messages is asked whether they want them. */
export function MobilePushPermissionGate() {
  const { user, isAuthenticated } = useAuth();
  const { language } = useI18n();
  const pathname = usePathname();
  const [area = '(auth)'] = useSegments() as string[];
  const gate = useRef<PermissionGate>(undefined);
  const mayGetMessages = user?.accountStatus === 'ACTIVE' && !user.applicationOnly && supportsNativeNotifications();
  const owner = mayGetMessages ? mobileSessionOwner(user) : null;

  // Not with every new record of the same person: the dialog on view belongs to this gate.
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

  // On the way in, the question would go again with the screen of the sign-in.
  const hasArrived = isAuthenticated && area !== '(auth)';
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new gate has its first pass here, too.
  useEffect(() => {
    if (hasArrived) void gate.current?.pass();
  }, [hasArrived, owner, language]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the change of the path itself is what counts.
  useEffect(() => gate.current?.onRouteChange(), [pathname]);

  return null;
}
