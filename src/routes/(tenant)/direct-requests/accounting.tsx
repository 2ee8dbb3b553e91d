export { TenantDirectRequestAccountingScreen as default } from '@/direct-requests/tenant/TenantDirectRequestAccountingScreen';
