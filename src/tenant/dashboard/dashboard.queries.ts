import { api } from '@/business/adapter';
import { useSessionQuery } from '../useSessionQuery';

export function useTenantFinance() {
  return useSessionQuery({ key: ['tenant', 'finance'], read: (tenant) => api().finance.tenantSummary(tenant) });
}
