export { MerchantOrdersScreen as default } from '@/merchant/orders/MerchantOrdersScreen';
