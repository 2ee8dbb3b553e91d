export { OrderRevisionScreen as default } from '@/customer/orders/revision/OrderRevisionScreen';
