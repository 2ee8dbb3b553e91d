export { TenantDirectRequestDetailScreen as default } from '@/direct-requests/tenant/TenantDirectRequestDetailScreen';
