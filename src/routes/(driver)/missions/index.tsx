export { DriverMissionsScreen as default } from '@/driver/missions/MissionsScreen';
