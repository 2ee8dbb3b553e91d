export { TenantAuditScreen as default } from '@/tenant/audit/TenantAuditScreen';
