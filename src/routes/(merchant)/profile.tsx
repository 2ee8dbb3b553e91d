export { MerchantProfileScreen as default } from '@/merchant/profile/MerchantProfileScreen';
