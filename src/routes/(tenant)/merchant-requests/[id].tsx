export { TenantMerchantRequestScreen as default } from '@/tenant/applications/TenantMerchantRequestScreen';
