export { CheckoutScreen as default } from '@/checkout/review/CheckoutScreen';
