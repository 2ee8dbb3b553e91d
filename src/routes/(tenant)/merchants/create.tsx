export { TenantMerchantCreateScreen as default } from '@/tenant/partners/TenantMerchantCreateScreen';
