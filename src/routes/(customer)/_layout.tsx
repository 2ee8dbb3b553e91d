export { CustomerLayout as default } from '@/customer/CustomerLayout';
