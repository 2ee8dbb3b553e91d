export { MerchantRatingsScreen as default } from '@/merchant/ratings/MerchantRatingsScreen';
