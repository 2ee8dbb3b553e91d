import { skipToken, useQuery } from '@tanstack/react-query';
import { useMerchant } from '../useMerchant';
import type { ReportPeriod } from './merchantReports';
import { getDriverActivityReport, getPerformanceReport } from './merchantReports.api';

/** Reports are never shown from the cache. They are read each time a screen opens and after the network returns. */
const merchantReportFreshness = {
  gcTime: 0,
  refetchOnMount: 'always',
  refetchOnReconnect: 'always',
} as const;

export function useMerchantDriverActivityReports(period: ReportPeriod) {
  const { merchant, scope } = useMerchant();
  return useQuery({
    queryKey: ['merchant', 'driver-activity', ...scope, period],
    queryFn: merchant ? () => getDriverActivityReport(merchant, period) : skipToken,
    ...merchantReportFreshness,
  });
}

export function useMerchantPerformanceReport(period: ReportPeriod) {
  const { merchant, scope } = useMerchant();
  return useQuery({
    queryKey: ['merchant', 'performance', ...scope, period],
    queryFn: merchant ? () => getPerformanceReport(merchant, period) : skipToken,
    ...merchantReportFreshness,
  });
}
