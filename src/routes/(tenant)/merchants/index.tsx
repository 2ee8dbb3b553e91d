export { TenantMerchantsScreen as default } from '@/tenant/partners/TenantMerchantsScreen';
