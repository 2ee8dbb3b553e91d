import { StoreReviewsScreen } from '@/catalogue/storefront/StoreReviewsScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(StoreReviewsScreen);
