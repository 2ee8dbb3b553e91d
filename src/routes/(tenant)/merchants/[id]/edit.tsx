export { TenantMerchantEditScreen as default } from '@/tenant/partners/TenantMerchantEditScreen';
