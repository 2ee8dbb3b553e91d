export { MerchantTrackingScreen as default } from '@/merchant/tracking/MerchantTrackingScreen';
