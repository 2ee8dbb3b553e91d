export { TenantDashboardScreen as default } from '@/tenant/dashboard/TenantDashboardScreen';
