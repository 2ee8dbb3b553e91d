/*
 * Holds the Arabic and English texts of the ratings pages, in a shared table and one for the
 * reviews of a driver. Both are indexed by language first and then by text, as in
 * `ratingsCopy[language].failed`.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/** Texts that all pages of ratings share. */
export const ratingsCopy = copyByLanguage({
  failed: { ar: 'تعذر تحميل التقييمات', en: 'Unable to load the ratings' },
  reviews: { ar: 'تقييم', en: 'reviews' },
  loadMore: { ar: 'عرض المزيد', en: 'Load more' },
  noneWithStars: {
    ar: 'لا توجد بين التقييمات المعروضة تقييمات بهذا العدد من النجوم',
    en: 'None of the ratings shown has this number of stars',
  },
  all: { ar: 'الكل', en: 'All' },
  newest: { ar: 'الأحدث', en: 'Newest' },
  oldest: { ar: 'الأقدم', en: 'Oldest' },
  customerReviews: { ar: 'آراء العملاء', en: 'Customer reviews' },
  driverSummary: { ar: 'تجربة العملاء معك', en: 'Your customer feedback' },
  viewAll: { ar: 'عرض كل التقييمات', en: 'View all reviews' },
});

/**
 * The empty texts here are for a driver without any loaded reviews. When only the star filter
 * leaves nothing, the list shows `noneWithStars` from the shared table instead.
 */
export const driverReviewsCopy = copyByLanguage({
  title: { ar: 'تقييمات السائق', en: 'Driver reviews' },
  subtitle: { ar: 'آراء العملاء المنشورة.', en: 'Published customer feedback.' },
  emptyTitle: { ar: 'لا توجد تقييمات بعد', en: 'No ratings yet' },
  emptyBody: {
    ar: 'ستظهر تقييمات العملاء هنا بعد عمليات التوصيل المكتملة.',
    en: 'Customer ratings will appear here after completed deliveries.',
  },
});
