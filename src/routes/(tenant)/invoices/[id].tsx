export { TenantInvoiceDetailScreen as default } from '@/tenant/billing/TenantInvoiceDetailScreen';
