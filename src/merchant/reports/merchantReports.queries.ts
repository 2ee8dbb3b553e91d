/*
 * Gives screens the two reports as cached queries for the signed-in merchant.
 */
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { ReportPeriod } from './merchantReports';
import { getDriverActivityReport, getPerformanceReport } from './merchantReports.api';

export function useMerchantDriverActivityReports(period: ReportPeriod) {
  // The period is part of the key, so each period is cached by itself. Refreshing everything under
  // the shared income prefix reaches both reports.
  return useSessionQuery({
    role: 'merchant',
    key: [...qk.merchant.income(), 'driver-activity', period],
    read: (merchant) => getDriverActivityReport(merchant, period),
  });
}

export function useMerchantPerformanceReport(period: ReportPeriod) {
  return useSessionQuery({
    role: 'merchant',
    key: [...qk.merchant.income(), 'performance', period],
    read: (merchant) => getPerformanceReport(merchant, period),
  });
}
