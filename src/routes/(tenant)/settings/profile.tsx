export { TenantProfileScreen as default } from '@/tenant/profile/TenantProfileScreen';
