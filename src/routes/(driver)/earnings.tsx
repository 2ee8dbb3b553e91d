export { EarningsScreen as default } from '@/driver/pay/EarningsScreen';
