/*
 * Shows the public ratings of the driver named in the route by passing the query's state and the
 * translated texts to the shared list screen.
 */
import { useLocalSearchParams } from 'expo-router';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { usePublicDriverRatings } from '../reviews.queries';
import { firstParam } from '../storefront/storefront';
import { RatingsListScreen } from './RatingsListScreen';
import { driverReviewsCopy } from './ratings.copy';
import { ratingsReadState } from './ratingsQuery';

export function DriverPublicReviewsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const driverId = firstParam(useLocalSearchParams<{ driverId?: string | string[] }>().driverId);
  const ratings = usePublicDriverRatings(driverId);
  // The subtitle is set after these texts are spread, so the driver's name replaces the standard
  // one; a missing or empty name keeps it.
  const text = driverReviewsCopy[language];
  return (
    <RatingsListScreen
      {...text}
      {...ratingsReadState(ratings)}
      subtitle={ratings.data?.driver?.name || text.subtitle}
      language={language}
      theme={theme}
    />
  );
}
