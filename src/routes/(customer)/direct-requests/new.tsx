export { CustomerDirectRequestNewScreen as default } from '@/direct-requests/customer/CustomerDirectRequestNewScreen';
