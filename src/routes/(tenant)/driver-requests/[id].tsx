export { TenantDriverRequestDetailScreen as default } from '@/tenant/applications/TenantDriverRequestDetailScreen';
