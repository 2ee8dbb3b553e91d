export { TenantDispatchScreen as default } from '@/tenant/dispatch/TenantDispatchScreen';
