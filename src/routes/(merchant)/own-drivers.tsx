export { OwnDriversScreen as default } from '@/merchant/ownDrivers/OwnDriversScreen';
