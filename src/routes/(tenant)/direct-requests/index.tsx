export { TenantDirectRequestsScreen as default } from '@/direct-requests/tenant/TenantDirectRequestsScreen';
