export { TenantSupportScreen as default } from '@/tenant/support/TenantSupportScreen';
