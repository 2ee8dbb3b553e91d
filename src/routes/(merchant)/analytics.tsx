export { MerchantAnalyticsScreen as default } from '@/merchant/reports/MerchantAnalyticsScreen';
