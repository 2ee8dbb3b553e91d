export { TenantMerchantRequestsScreen as default } from '@/tenant/applications/TenantApplicationsScreen';
