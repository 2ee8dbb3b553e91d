import { skipToken } from '@tanstack/react-query';
import { getCustomerOrderLiveLocation } from '@/business/orders/customerOrders.api';
import { sanitizeCustomerLocation } from '@/business/orders/liveLocation';
import { hasApiErrorCode } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { useRead } from '@/ui/reads/useRead';

const CUSTOMER_LOCATION_POLL_MS = 10_000;
const JUDGE_AGAIN_MS = 1_000;

type CustomerLocationScope = {
  orderId: string;
  /** The driver whose position is expected. Null while the order has none. */
  driverId: string | null;
  /** Changes when the order is assigned again. */
  assignmentId: string | undefined;
};

/** The driver's current position. A failed read keeps the last one, which disappears by itself when it is too old. */
export function useCustomerLiveLocation(scope: CustomerLocationScope, enabled: boolean) {
  const { user } = useAuth();
  const mayAsk = enabled && user?.role === 'customer' && user.accountStatus === 'ACTIVE' && scope.orderId !== '';
  const now = useClock(serverNow, mayAsk ? JUDGE_AGAIN_MS : null);

  const { data, isError, isFetching, refetch } = useRead({
    // The key holds the driver and the assignment, so that a former driver's position is never shown for the present
    // one.
    queryKey: ['customer-order-live-location', scope],
    queryFn: mayAsk ? () => getCustomerOrderLiveLocation(user, scope.orderId) : skipToken,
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
