import { skipToken } from '@tanstack/react-query';
import { qk } from '@/core/queryKeys';
import { useRead } from '@/ui/reads/useRead';
import { useMerchant } from '../useMerchant';
import type { ReportPeriod } from './merchantReports';
import { getDriverActivityReport, getPerformanceReport } from './merchantReports.api';

export function useMerchantDriverActivityReports(period: ReportPeriod) {
  const { merchant, scope } = useMerchant();
  return useRead({
    queryKey: [...qk.merchant.income(), 'driver-activity', ...scope, period],
    queryFn: merchant ? () => getDriverActivityReport(merchant, period) : skipToken,
  });
}

export function useMerchantPerformanceReport(period: ReportPeriod) {
  const { merchant, scope } = useMerchant();
  return useRead({
    queryKey: [...qk.merchant.income(), 'performance', ...scope, period],
    queryFn: merchant ? () => getPerformanceReport(merchant, period) : skipToken,
  });
}
