export { TenantCustomersScreen as default } from '@/tenant/partners/TenantCustomersScreen';
