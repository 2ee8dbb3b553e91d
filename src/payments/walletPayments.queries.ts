import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

/**
 * The platform's wallet for screens that show little of it. While `isAsked` is false, nothing is read and its code is
 * not loaded.
 */
export function useWalletPayments(isAsked: boolean, refetchInterval?: number) {
  return useSessionQuery({
    key: qk.finance.wallet(),
    read: async (session) => (await import('./gateway.api')).readCentralGateway(session),
    enabled: isAsked,
    refetchInterval,
  });
}
