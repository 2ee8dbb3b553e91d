import { call } from '@/core/call';
import { http } from '@/core/http';
import { useSessionQuery } from '../useSessionQuery';
import { type ActivityReportPeriod, activityReportSchema } from './activityReport';

export function useTenantReports(range: ActivityReportPeriod = '30d') {
  return useSessionQuery({
    key: ['tenant', 'reports', range],
    read: (tenant) =>
      http({ path: '/api/tenant/reports', query: { range }, ...call(tenant), answer: activityReportSchema }),
  });
}
