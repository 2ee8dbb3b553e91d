export { TenantStoreDrivers as default } from '@/tenant/ownDrivers/TenantStoreDrivers';
