export { TenantLiveMapScreen as default } from '@/tenant/live/TenantLiveMapScreen';
