export { TenantDriverRequestsScreen as default } from '@/tenant/applications/TenantApplicationsScreen';
