export { CustomerOffersScreen as default } from '@/customer/offers/CustomerOffersScreen';
