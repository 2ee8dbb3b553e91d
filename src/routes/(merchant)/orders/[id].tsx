export { MerchantOrderDetailScreen as default } from '@/merchant/orders/MerchantOrderDetailScreen';
