export { DriverHomeScreen as default } from '@/driver/home/DriverHomeScreen';
