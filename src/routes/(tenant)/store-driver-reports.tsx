export { StoreDriverReports as default } from '@/tenant/ownDrivers/StoreDriverReports';
