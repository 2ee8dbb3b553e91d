export { TenantCustomerDetailScreen as default } from '@/tenant/partners/TenantCustomerDetailScreen';
