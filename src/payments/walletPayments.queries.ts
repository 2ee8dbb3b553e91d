import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

export const WALLET_FRESH_MS = 15_000;

/**
 * The platform's wallet for screens that show little of it. While `isAsked` is false, nothing is read and its code is
 * not loaded.
 */
export function useWalletPayments(isAsked: boolean) {
  return useSessionQuery({
    // A disabled reader gets a key of its own: under the shared key it would also keep the other readers from reading
    // again.
    key: isAsked ? qk.finance.wallet() : ['no-wallet'],
    read: async (session) => (await import('./gateway.api')).readCentralGateway(session),
    enabled: isAsked,
    staleTime: WALLET_FRESH_MS,
    refetchInterval: untilFirstAnswer,
  });
}
