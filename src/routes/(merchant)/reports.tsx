export { MerchantReportsScreen as default } from '@/merchant/reports/MerchantReportsScreen';
