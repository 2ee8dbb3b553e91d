import { useAuth } from '@/core/auth/AuthProvider';
import { useI18n } from '@/ui/language/I18nProvider';

/** Who looks at the merchant's screens. Their requests ask for the language of the screen. */
export function useMerchant() {
  const { user } = useAuth();
  const { language } = useI18n();
  return {
    /** Nobody for the other roles: they have no store. */
    merchant: user?.role === 'merchant' ? { ...user, locale: language } : null,
    language,
    /** How cache keys say whose record it is. */
    scope: [user?.tenantId ?? 'unscoped', user?.storeId ?? 'no-store', user?.id ?? 'anon', language],
  };
}
