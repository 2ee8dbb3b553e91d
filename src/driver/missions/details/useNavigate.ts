import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openGoogleNavigation } from '../navigation';
import { driverNavigationCopy } from '../navigation.copy';
import type { PlacedStop } from './mapStops';

/** Opens the way to a place in the phone's maps, and tells the driver when that fails. */
export function useNavigate() {
  const copy = driverNavigationCopy(useI18n().language);
  return async ({ coordinate }: PlacedStop): Promise<void> => {
    if (!(await openGoogleNavigation(coordinate))) premiumAlert(copy.navigate, copy.unavailable);
  };
}
