export { DriverRatingsScreen as default } from '@/driver/ratings/DriverRatingsScreen';
