export { DriverMissionDetailsScreen as default } from '@/driver/missions/details/DriverMissionDetailsScreen';
