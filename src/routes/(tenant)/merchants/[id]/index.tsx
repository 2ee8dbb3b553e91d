export { TenantMerchantScreen as default } from '@/tenant/partners/TenantMerchantScreen';
