export { TenantFinanceReportScreen as default } from '@/tenant/reports/TenantFinanceReportScreen';
