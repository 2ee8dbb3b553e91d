export { MerchantPromotionsScreen as default } from '@/merchant/promotions/MerchantPromotionsScreen';
