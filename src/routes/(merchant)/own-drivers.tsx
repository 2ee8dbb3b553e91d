export { StoreDriversScreen as default } from '@/merchant/ownDrivers/StoreDriversScreen';
