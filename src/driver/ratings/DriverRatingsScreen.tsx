/*
 * Shows the driver's published customer ratings by handing this screen's own texts, the state of
 * the ratings query, the language and the theme to the shared `RatingsListScreen`.
 */
import { RatingsListScreen } from '@/catalogue/ratings/RatingsListScreen';
import { ratingsReadState } from '@/catalogue/ratings/ratingsQuery';
import { useDriverRatings } from '@/catalogue/reviews.queries';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * Each key is spread into `RatingsListScreen` as a prop, so renaming one here changes which prop
 * the list receives.
 */
const copy = copyByLanguage({
  title: { ar: 'تقييماتي', en: 'My ratings' },
  subtitle: {
    ar: 'آراء العملاء المنشورة بعد عمليات التوصيل المكتملة.',
    en: 'Published customer feedback from completed deliveries.',
  },
  emptyTitle: { ar: 'لا توجد تقييمات بعد', en: 'No ratings yet' },
  emptyBody: {
    ar: 'ستظهر تقييمات العملاء هنا بعد إتمام عمليات التوصيل.',
    en: 'Customer ratings will appear here after completed deliveries.',
  },
});

export function DriverRatingsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const ratings = useDriverRatings();
  // The read state is spread after the texts, so it would win over a text of the same name.
  return (
    <RatingsListScreen
      {...copy[language]}
      {...ratingsReadState(ratings)}
      language={language}
      theme={theme}
      driver
      commerce
    />
  );
}
