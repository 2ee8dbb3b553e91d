import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';

/** How the cache keys of a customer's records say whose they are. */
export function customerScope(user: MobileSession | null) {
  return [user?.tenantId ?? 'tenant', user?.id ?? 'anon'];
}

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
    scope: customerScope(user),
    zoneId: user?.zoneId,
  };
}
