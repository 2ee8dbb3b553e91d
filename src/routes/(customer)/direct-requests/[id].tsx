export { CustomerDirectRequestDetailScreen as default } from '@/direct-requests/customer/CustomerDirectRequestDetailScreen';
