export { TenantLayout as default } from '@/tenant/TenantLayout';
