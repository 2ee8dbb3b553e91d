export { TenantUsersScreen as default } from '@/tenant/team/TenantUsersScreen';
