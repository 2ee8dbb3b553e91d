export { TenantSystemScreen as default } from '@/tenant/settings/TenantSystemScreen';
