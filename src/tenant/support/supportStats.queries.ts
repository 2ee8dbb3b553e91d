import { keepPreviousData } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type SupportPeriod, supportStatsSchema } from './supportStats';
import type { TenantSupportFilter } from './tickets';

/** Tickets of everybody, or of one kind of people, counted by how far they have come. */
export function useTenantSupportStats(period: SupportPeriod, sourceType: TenantSupportFilter['sourceType'] = 'ALL') {
  const query = { ...period, sourceType: sourceType === 'ALL' ? undefined : sourceType };
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant-support', 'stats', ...Object.values(period), sourceType],
    read: (tenant) => http({ path: '/api/tenant/support/stats', query, ...call(tenant), answer: supportStatsSchema }),
    placeholderData: keepPreviousData,
  });
}
