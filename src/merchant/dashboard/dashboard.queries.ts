import { call } from '@/core/call';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { hasFailed } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { dashboardPeriodQuery, type MerchantDashboardPeriod } from './periods';

/**
 * The server adds up weeks for these figures. They change with deliveries, after which `useMerchantOrders` has them read
 * again, so a visit need not. Tablets at the counter stay on the home all day.
 */
const freshness = { staleTime: 5 * 60_000, refetchInterval: 15 * 60_000 };

/** Earnings and average order value of a period. The last amounts stay on view while they are read again. */
export function usePeriodFigures(period: MerchantDashboardPeriod) {
  const query = dashboardPeriodQuery(period);
  const summary = useSessionQuery({
    role: 'merchant',
    key: [...qk.merchant.income(), 'period', query],
    read: (merchant) => http({ path: '/api/merchant/settlements', query, ...call(merchant), answer: anyRecord }),
    ...freshness,
  });
  const performance = useSessionQuery({
    role: 'merchant',
    key: [...qk.merchant.income(), 'average-order-value', query],
    read: (merchant) =>
      http({ path: '/api/merchant/reports/performance', query, ...call(merchant), answer: anyRecord }),
    ...freshness,
  });
  return {
    summary: summary.data,
    performance: performance.data,
    hasFailed: [summary, performance].some((read) => read.isError || hasFailed(read)),
    refetch: () => Promise.all([summary.refetch(), performance.refetch()]),
  };
}
