export { TenantCustomerScreen as default } from '@/tenant/partners/TenantCustomerScreen';
