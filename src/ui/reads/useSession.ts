import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useI18n } from '../language/I18nProvider';

/**
 * Who is signed in, if it is somebody with this role, or one of these. Without a role it may be anybody. What is asked of
 * the server for them is worded in the language of the screen.
 */
export function useSession(role?: MobileRole | MobileRole[]): MobileSession | null {
  const { user } = useAuth();
  const { language } = useI18n();
  if (!user || (role && ![role].flat().includes(user.role))) return null;
  return { ...user, locale: language };
}
