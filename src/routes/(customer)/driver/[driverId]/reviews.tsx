import { DriverPublicReviewsScreen } from '@/catalogue/ratings/DriverPublicReviewsScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(DriverPublicReviewsScreen);
