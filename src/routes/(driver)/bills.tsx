export { DriverBillsScreen as default } from '@/driver/pay/DriverBillsScreen';
