export { TenantReportsScreen as default } from '@/tenant/reports/TenantReportsScreen';
