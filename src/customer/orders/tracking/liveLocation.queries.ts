import { skipToken, useQuery } from '@tanstack/react-query';
import { getCustomerOrderLiveLocation } from '@/business/orders/customerOrders.api';
import { sanitizeCustomerLocation } from '@/business/orders/liveLocation';
import { hasApiErrorCode } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';

const CUSTOMER_LOCATION_POLL_MS = 10_000;
const JUDGE_AGAIN_MS = 1_000;

type Scope = {
  orderId: string;
  /** Whom the customer waits for: nobody yet when it is null. */
  driverId: string | null;
  /** Changes when the order is given to a driver anew. */
  assignmentId: string | undefined;
};

/**
 * Where the driver is now. A lost answer takes nothing away; a position that has grown old goes without waiting for the
 * next one.
 */
export function useCustomerLiveLocation(scope: Scope, enabled: boolean) {
  const { user } = useAuth();
  const mayAsk = enabled && user?.role === 'customer' && user.accountStatus === 'ACTIVE' && scope.orderId !== '';
  const now = useClock(serverNow, mayAsk ? JUDGE_AGAIN_MS : null);

  const { data, isError, isFetching, refetch } = useQuery({
    // Each driver has an entry of its own, so that nobody is shown where another one is.
    queryKey: ['customer-order-live-location', scope],
    queryFn: mayAsk ? () => getCustomerOrderLiveLocation(user, scope.orderId) : skipToken,
    staleTime: 0,
    gcTime: 0,
    retry: (failures, error) => failures < 1 && !hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', 'NOT_FOUND'),
    refetchInterval: ({ state }) => {
      if (!state.data) return CUSTOMER_LOCATION_POLL_MS;
      const { trackingState, pollAfterMs } = sanitizeCustomerLocation(state.data, scope, serverNow());
      const pause = pollAfterMs ?? CUSTOMER_LOCATION_POLL_MS;
      return trackingState !== 'ENDED' && pause > 0 && pause;
    },
  });
  return {
    live: mayAsk && data ? sanitizeCustomerLocation(data, scope, now) : undefined,
    isError: mayAsk && isError,
    isFetching,
    refetch,
  };
}
