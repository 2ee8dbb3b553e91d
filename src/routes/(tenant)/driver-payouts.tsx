export { TenantDriverPayoutsScreen as default } from '@/tenant/driverPay/TenantDriverPayoutsScreen';
