export { MerchantBillingScreen as default } from '@/merchant/billing/MerchantBillingScreen';
