export { MerchantSupportScreen as default } from '@/merchant/support/MerchantSupportScreen';
