import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';

/** Who looks at the merchant's screens, and how cache keys say whose record it is. Nobody for the other roles. */
export function useMerchant() {
  const merchant = useSession('merchant');
  const { language } = useI18n();
  return {
    merchant,
    language,
    scope: [merchant?.tenantId ?? 'unscoped', merchant?.storeId ?? 'no-store', merchant?.id ?? 'anon', language],
  };
}
