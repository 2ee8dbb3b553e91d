export { TenantDriversScreen as default } from '@/tenant/partners/TenantDriversScreen';
