import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { LinkNotice } from '@/ui/widgets/LinkNotice';
import { useStoreProfile } from '../profile/profile.queries';
import { dashboardCopy } from './dashboard.copy';

/**
 * Notice that no orders arrive because the store is closed, as every new store is. A press opens the screen with the
 * switch.
 */
export function ClosedStoreNotice() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { warning } = useStatusColors();
  const store = useStoreProfile();
  if (store.data?.isOpen !== false) return null;
  return (
    <LinkNotice
      icon="pause-circle-outline"
      title={dashboardCopy[language].closed}
      theme={theme}
      color={warning}
      onPress={() => openScreen({ pathname: '/(merchant)/profile', params: { workspace: 'store' } })}
    />
  );
}
