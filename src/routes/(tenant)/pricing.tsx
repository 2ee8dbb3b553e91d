export { TenantPricingScreen as default } from '@/tenant/pricing/TenantPricingScreen';
