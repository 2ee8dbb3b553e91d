import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openGoogleNavigation } from '../navigation';
import { driverNavigationCopy } from '../navigation.copy';
import type { PlacedStop } from './mapStops';

/** Hands the way to a place over to the phone's maps. */
export function useNavigate() {
  const copy = driverNavigationCopy(useI18n().language);
  return async ({ coordinate }: PlacedStop): Promise<void> => {
    if (!(await openGoogleNavigation(coordinate))) premiumAlert(copy.navigate, copy.unavailable);
  };
}
