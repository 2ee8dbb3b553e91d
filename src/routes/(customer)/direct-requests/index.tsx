export { CustomerDirectRequestsScreen as default } from '@/direct-requests/customer/CustomerDirectRequestsScreen';
