export { CustomerShamCashScreen as default } from '@/payments/workspace/ShamCashScreen';
