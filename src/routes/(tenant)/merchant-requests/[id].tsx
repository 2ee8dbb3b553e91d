export { TenantMerchantRequestDetailScreen as default } from '@/tenant/applications/TenantMerchantRequestDetailScreen';
