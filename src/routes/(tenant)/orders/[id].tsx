export { TenantOrderDetailScreen as default } from '@/tenant/orderDetail/TenantOrderDetailScreen';
