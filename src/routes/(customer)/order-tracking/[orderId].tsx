export { OrderTrackingScreen as default } from '@/customer/orders/tracking/OrderTrackingScreen';
