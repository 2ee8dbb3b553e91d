import { type Query, skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { call } from '@/core/call';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { untilFirstAnswer } from '@/core/queryCache';
import { currentMerchantReport } from '../reports/merchantReports';
import { useMerchant } from '../useMerchant';
import { dashboardPeriodQuery, type MerchantDashboardPeriod } from './periods';

/**
 * The figures are refreshed when the user returns to the app, which phones keep open for days, and every 15 minutes on
 * a tablet that is never put away. After a failed read the next try follows within half a minute.
 */
const freshness = {
  staleTime: 5 * 60_000,
  refetchInterval: (query: Pick<Query, 'state'>) => untilFirstAnswer(query) || 15 * 60_000,
  refetchOnWindowFocus: true,
  refetchOnReconnect: true,
};

/**
 * Earnings and average order value of a period. They are undefined while they are read again and after a failure, so
 * that outdated amounts are never shown as current.
 */
export function usePeriodFigures(period: MerchantDashboardPeriod) {
  const { merchant, scope } = useMerchant();
  const cache = useQueryClient();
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
  useFocusEffect(
    useCallback(() => {
      const old = { queryKey: ['merchant-dashboard'], type: 'active', stale: true } as const;
      void cache.refetchQueries(old, { cancelRefetch: false });
    }, [cache]),
  );
  return {
    summary: currentMerchantReport(summary),
    performance: currentMerchantReport(performance),
    hasFailed: summary.isError || performance.isError,
    refetch: () => Promise.all([summary.refetch(), performance.refetch()]),
  };
}
