export { DriverPublicReviewsScreen as default } from '@/catalogue/ratings/DriverPublicReviewsScreen';
