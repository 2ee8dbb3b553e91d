export { TenantSettingsScreen as default } from '@/tenant/settings/TenantSettingsScreen';
