export { CustomerHomeScreen as default } from '@/customer/home/CustomerHomeScreen';
