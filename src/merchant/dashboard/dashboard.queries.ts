import { skipToken, useQuery } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { currentMerchantReport } from '../reports/merchantReports';
import { useMerchant } from '../useMerchant';
import { merchantDashboardSummary } from './dashboard';
import { dashboardPeriodQuery, type MerchantDashboardPeriod } from './periods';

/** The money of a period. While a figure is being read again it is not known, and neither after that has failed. */
export function usePeriodFigures(period: MerchantDashboardPeriod) {
  const { merchant, scope } = useMerchant();
  const query = dashboardPeriodQuery(period);
  const summary = useQuery({
    queryKey: ['merchant-dashboard', 'financial-summary', ...scope, query],
    queryFn: merchant ? () => http({ path: '/api/merchant/settlements', query, ...call(merchant) }) : skipToken,
    refetchOnReconnect: true,
  });
  const performance = useQuery({
    queryKey: ['merchant-dashboard', 'average-order-value', ...scope, query],
    queryFn: merchant ? () => http({ path: '/api/merchant/reports/performance', query, ...call(merchant) }) : skipToken,
    refetchOnReconnect: true,
  });
  return {
    summary: merchantDashboardSummary(currentMerchantReport(summary)),
    performance: currentMerchantReport(performance),
    hasFailed: summary.isError || performance.isError,
    refetch: () => Promise.all([summary.refetch(), performance.refetch()]),
  };
}
