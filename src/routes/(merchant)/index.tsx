export { MerchantDashboardScreen as default } from '@/merchant/dashboard/MerchantDashboardScreen';
