import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useI18n } from '../language/I18nProvider';

/**
 * The signed-in user, or null if they have none of the given roles. `locale` is the language of the app, so that the
 * server answers in it.
 */
export function useSession(role?: MobileRole | MobileRole[]): MobileSession | null {
  const { user } = useAuth();
  const { language } = useI18n();
  if (!user || (role && ![role].flat().includes(user.role))) return null;
  return { ...user, locale: language };
}
