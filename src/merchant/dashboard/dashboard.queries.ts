import { skipToken, useQuery } from '@tanstack/react-query';
import { call } from '@/core/call';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { useMerchant } from '../useMerchant';
import { dashboardPeriodQuery, type MerchantDashboardPeriod } from './periods';

/** For a tablet at the counter that is never put away, and for a browser, which keeps its session for days. */
const freshness = { refetchInterval: 15 * 60_000, refetchOnWindowFocus: true };

/** Earnings and average order value of a period. The last amounts stay on view while they are read again. */
export function usePeriodFigures(period: MerchantDashboardPeriod) {
  const { merchant, scope } = useMerchant();
  const query = dashboardPeriodQuery(period);
  const summary = useQuery({
    queryKey: ['merchant-dashboard', 'financial-summary', ...scope, query],
    queryFn: merchant
      ? () => http({ path: '/api/merchant/settlements', query, ...call(merchant), answer: anyRecord })
      : skipToken,
    ...freshness,
  });
  const performance = useQuery({
    queryKey: ['merchant-dashboard', 'average-order-value', ...scope, query],
    queryFn: merchant
      ? () => http({ path: '/api/merchant/reports/performance', query, ...call(merchant), answer: anyRecord })
      : skipToken,
    ...freshness,
  });
  return {
    summary: summary.data,
    performance: performance.data,
    hasFailed: summary.isError || performance.isError,
    refetch: () => Promise.all([summary.refetch(), performance.refetch()]),
  };
}
