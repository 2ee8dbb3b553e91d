export { TenantInvoicesScreen as default } from '@/tenant/billing/TenantInvoicesScreen';
