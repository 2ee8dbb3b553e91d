/*
 * Reads the support statistics for one period and source, and keeps the previous figures on
 * display while another selection loads.
 */
import { keepPreviousData } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type SupportPeriod, supportStatsSchema } from './supportStats';
import type { TenantSupportFilter } from './tickets';

/** Ticket counts by status, for all sources or one. */
export function useTenantSupportStats(period: SupportPeriod, sourceType: TenantSupportFilter['sourceType'] = 'ALL') {
  const query = { ...period, sourceType: sourceType === 'ALL' ? undefined : sourceType };
  // Period and source are both part of the key, so each selection is cached separately; ALL stays
  // in the key although the request omits it.
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant-support', 'stats', ...Object.values(period), sourceType],
    read: (tenant) => http({ path: '/api/tenant/support/stats', query, ...call(tenant), answer: supportStatsSchema }),
    placeholderData: keepPreviousData,
  });
}
