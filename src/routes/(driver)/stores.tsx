export { DriverStoresScreen as default } from '@/driver/stores/DriverStoresScreen';
