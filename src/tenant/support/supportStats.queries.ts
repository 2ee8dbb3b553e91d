import { keepPreviousData } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '../useSessionQuery';
import { type SupportPeriod, supportStatsSchema } from './supportStats';

/** Tickets of everybody, counted by how far they have come. */
export function useTenantSupportStats(period: SupportPeriod) {
  return useSessionQuery({
    key: ['tenant-support', 'stats', ...Object.values(period)],
    read: (tenant) =>
      http({ path: '/api/tenant/support/stats', query: period, ...call(tenant), answer: supportStatsSchema }),
    placeholderData: keepPreviousData,
  });
}
