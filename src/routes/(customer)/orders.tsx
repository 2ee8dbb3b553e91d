export { OrdersScreen as default } from '@/customer/orders/list/OrdersScreen';
