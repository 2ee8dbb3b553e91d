export { CentralPaymentDetailsScreen as default } from '@/payments/central/CentralPaymentDetailsScreen';
