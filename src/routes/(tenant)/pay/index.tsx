export { TenantPayScreen as default } from '@/tenant/billing/TenantPayScreen';
