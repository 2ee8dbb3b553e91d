export { StoreDriverReportsScreen as default } from '@/tenant/ownDrivers/StoreDriverReportsScreen';
