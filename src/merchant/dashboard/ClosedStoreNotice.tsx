import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { LinkNotice } from '@/ui/widgets/LinkNotice';
import { useStoreProfile } from '../profile/profile.queries';
import { SaleObstacleNotice } from '../profile/SaleObstacleNotice';
import { dashboardCopy } from './dashboard.copy';

/**
 * Why no orders arrive: the store is closed, as every new store is, or something else keeps customers from ordering. A
 * press opens the screen where that can be changed. `isBrief` leaves room for what stands below.
 */
export function ClosedStoreNotice({ isBrief = false }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { warning } = useStatusColors();
  const store = useStoreProfile();
  const copy = dashboardCopy[language];
  return (
    <>
      <SaleObstacleNotice />
      {store.data?.isOpen === false && (
        <LinkNotice
          icon="pause-circle-outline"
          title={isBrief ? copy.closedBriefly : copy.closed}
          theme={theme}
          color={warning}
          onPress={() => openScreen({ pathname: '/(merchant)/profile', params: { workspace: 'store' } })}
        />
      )}
    </>
  );
}
