import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import type { PayoutStatement } from '@/business/finance/driverFinance';
import { requireUser } from '@/core/session/oneCommand';
import { driverKeys, invalidateDriverScope, useDriverUser } from './driver.queries';

export function useDriverPayouts() {
  const user = useDriverUser();
  return useQuery({
    queryKey: driverKeys(user).payouts,
    queryFn: user ? () => api().drivers.payouts(user) : skipToken,
  });
}

export function useDriverEarningsLedger() {
  const user = useDriverUser();
  return useQuery({
    queryKey: driverKeys(user).earnings,
    queryFn: user ? () => api().drivers.earnings(user) : skipToken,
  });
}

/** The driver says that the money of a statement has come. */
export function useConfirmDriverPayout() {
  const user = useDriverUser();
  const cache = useQueryClient();
  const { payouts } = driverKeys(user);
  const show = (statements: PayoutStatement[]) => void cache.setQueryData(payouts, statements);
  return useMutation({
    mutationFn: (statementId: string) => api().drivers.confirmPayout(requireUser(user), statementId, show),
    onSuccess: (confirmed) => {
      cache.setQueryData<PayoutStatement[]>(payouts, (statements) =>
        statements?.map((known) => (known.id === confirmed?.id ? confirmed : known)),
      );
    },
    onSettled: () => void invalidateDriverScope(cache, user),
  });
}
