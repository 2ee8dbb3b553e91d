export { TenantDriverProfile as default } from '@/tenant/partners/TenantDriverProfile';
