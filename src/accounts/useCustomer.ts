import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';

/** How the cache keys of a customer's records say whose they are. */
export function customerScope(user: MobileSession | null) {
  return [user?.tenantId ?? 'tenant', user?.id ?? 'anon'];
}

/** The signed-in customer and the language of the screen, in which requests ask for their answers. */
export function useCustomer() {
  const user = useSession();
  const { language } = useI18n();
  return {
    user,
    /** Nobody for the other roles: they have no marketplace to look at. */
    customer: user?.role === 'customer' ? user : null,
    language,
    scope: customerScope(user),
  };
}
