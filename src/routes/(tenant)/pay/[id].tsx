export { TenantPayDetailScreen as default } from '@/tenant/billing/TenantPayDetailScreen';
