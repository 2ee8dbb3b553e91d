import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';

/**
 * The signed-in merchant, or null for other roles, and `scope`: the part of cache keys that keeps stores and users
 * apart.
 */
export function useMerchant() {
  const merchant = useSession('merchant');
  const { language } = useI18n();
  return {
    merchant,
    language,
    scope: [merchant?.tenantId ?? 'unscoped', merchant?.storeId ?? 'no-store', merchant?.id ?? 'anon', language],
  };
}
