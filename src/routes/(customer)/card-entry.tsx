export { CardEntryScreen as default } from '@/checkout/payment/CardEntryScreen';
