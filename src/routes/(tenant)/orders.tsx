export { TenantOrdersScreen as default } from '@/tenant/orders/TenantOrdersScreen';
