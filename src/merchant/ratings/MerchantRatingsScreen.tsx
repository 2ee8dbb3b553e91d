/*
 * Shows the published ratings of the merchant's store by giving the shared ratings list this
 * store's texts, the state of its read and the merchant theme.
 */
import { RatingsListScreen } from '@/catalogue/ratings/RatingsListScreen';
import { ratingsReadState } from '@/catalogue/ratings/ratingsQuery';
import { useMerchantRatings } from '@/catalogue/reviews.queries';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';

const copy = copyByLanguage({
  title: { ar: 'تقييمات المتجر', en: 'Store ratings' },
  subtitle: { ar: 'آراء العملاء المنشورة عن هذا المتجر.', en: 'Published customer feedback for this store.' },
  emptyTitle: { ar: 'لا توجد تقييمات بعد', en: 'No ratings yet' },
  emptyBody: {
    ar: 'ستظهر تقييمات العملاء هنا بعد إتمام الطلبات.',
    en: 'Customer ratings will appear here after completed orders.',
  },
});

export function MerchantRatingsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const ratings = useMerchantRatings();
  // The texts are spread as props, so the keys of `copy` have to match the prop names of the list.
  // The read state comes later and would win over a text with the same key.
  return (
    <RatingsListScreen {...copy[language]} {...ratingsReadState(ratings)} language={language} theme={theme} commerce />
  );
}
