export { DriverStatementsScreen as default } from '@/driver/pay/DriverStatementsScreen';
