import { keepPreviousData } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type SupportPeriod, supportStatsSchema } from './supportStats';

/** Tickets of everybody, counted by how far they have come. */
export function useTenantSupportStats(period: SupportPeriod) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant-support', 'stats', ...Object.values(period)],
    read: (tenant) =>
      http({ path: '/api/tenant/support/stats', query: period, ...call(tenant), answer: supportStatsSchema }),
    placeholderData: keepPreviousData,
  });
}
