export { StoreReviewsScreen as default } from '@/catalogue/storefront/StoreReviewsScreen';
