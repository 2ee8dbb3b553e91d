export { TenantDriverScreen as default } from '@/tenant/partners/TenantDriverScreen';
