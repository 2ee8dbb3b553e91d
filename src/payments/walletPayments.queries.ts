import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

export const WALLET_FRESH_MS = 15_000;

/** The platform's wallet for a screen that shows little of it. Its code is loaded only when there is something to ask. */
export function useWalletPayments(isAsked: boolean) {
  return useSessionQuery({
    // Whoever does not ask stays away from the answer of the others: it could not be read again beside them.
    key: isAsked ? qk.finance.wallet() : ['no-wallet'],
    read: async (session) => (await import('./gateway.api')).readCentralGateway(session),
    enabled: isAsked,
    staleTime: WALLET_FRESH_MS,
    refetchInterval: untilFirstAnswer,
  });
}
