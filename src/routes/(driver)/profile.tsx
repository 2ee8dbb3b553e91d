export { DriverProfileScreen as default } from '@/driver/profile/DriverProfileScreen';
