import { useAuth } from '@/core/auth/AuthProvider';
import { useI18n } from '@/ui/language/I18nProvider';

/** Who looks at the customer's screens. Their requests ask for the language of the screen. */
export function useCustomer() {
  const { user: session } = useAuth();
  const { language } = useI18n();
  const user = session && { ...session, locale: language };
  return {
    user,
    /** Nobody for the other roles: they have no marketplace to look at. */
    customer: user?.role === 'customer' ? user : null,
    language,
    /** How cache keys say whose record it is. */
    scope: [user?.tenantId ?? 'tenant', user?.id ?? 'anon'],
    zoneId: user?.zoneId,
  };
}
