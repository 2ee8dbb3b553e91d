export { TenantStoreDriversScreen as default } from '@/tenant/ownDrivers/TenantStoreDriversScreen';
