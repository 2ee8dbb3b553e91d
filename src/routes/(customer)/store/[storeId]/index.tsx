export { StoreDetailsScreen as default } from '@/catalogue/storefront/StoreDetailsScreen';
