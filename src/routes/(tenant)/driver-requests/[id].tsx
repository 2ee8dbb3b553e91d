export { TenantDriverRequestScreen as default } from '@/tenant/applications/TenantDriverRequestScreen';
