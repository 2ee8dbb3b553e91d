export { TenantDevicesScreen as default } from '@/tenant/devices/TenantDevicesScreen';
