/*
 * Lists a store's published ratings, with the store taken from the route and the ratings from the
 * same query hook that feeds the preview on the store's page.
 */
import { useLocalSearchParams } from 'expo-router';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { RatingsListScreen } from '../ratings/RatingsListScreen';
import { ratingsReadState } from '../ratings/ratingsQuery';
import { usePublicMerchantRatings } from '../reviews.queries';
import { firstParam } from './storefront';

/**
 * The keys are spread as props into RatingsListScreen, so they must keep the names of its props.
 */
const copy = copyByLanguage({
  title: { ar: 'تقييمات المتجر', en: 'Store reviews' },
  subtitle: {
    ar: 'تقييمات منشورة من عملاء NOLTO Devid.',
    en: 'Published feedback from NOLTO Devid customers.',
  },
  emptyTitle: { ar: 'لا توجد تقييمات بعد', en: 'No ratings yet' },
  emptyBody: {
    ar: 'ستظهر تقييمات العملاء هنا بعد إتمام الطلبات.',
    en: 'Customer ratings will appear here after completed orders.',
  },
});

export function StoreReviewsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  // A parameter given twice yields its first value, a missing one an empty string.
  const storeId = firstParam(useLocalSearchParams<{ storeId?: string | string[] }>().storeId);
  const ratings = usePublicMerchantRatings(storeId);
  return <RatingsListScreen {...copy[language]} {...ratingsReadState(ratings)} language={language} theme={theme} />;
}
