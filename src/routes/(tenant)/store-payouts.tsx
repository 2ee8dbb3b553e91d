export { TenantSettlementsScreen as default } from '@/tenant/finance/TenantSettlementsScreen';
