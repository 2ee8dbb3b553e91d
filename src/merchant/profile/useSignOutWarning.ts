import { useI18n } from '@/ui/language/I18nProvider';
import { menuCopy } from './profile.copy';
import { useStoreProfile } from './profile.queries';

/** What comes of signing out while the store is open. Undefined once it is closed, as the usual question says enough. */
export function useSignOutWarning(): string | undefined {
  const { language } = useI18n();
  const { data: store } = useStoreProfile();
  return store?.isOpen === false ? undefined : menuCopy[language].signOutWarning;
}
