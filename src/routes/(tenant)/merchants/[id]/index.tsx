export { TenantMerchantDetailScreen as default } from '@/tenant/partners/TenantMerchantDetailScreen';
