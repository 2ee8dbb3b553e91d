/*
 * Reads the operator's activity report for one range, cached under that range, and has the answer
 * parsed by activityReportSchema before a screen gets it.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type ActivityReportPeriod, activityReportSchema } from './activityReport';

export function useTenantReports(range: ActivityReportPeriod = '30d') {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'reports', range],
    read: (tenant) =>
      http({ path: '/api/tenant/reports', query: { range }, ...call(tenant), answer: activityReportSchema }),
  });
}
