import { skipToken, useQueryClient } from '@tanstack/react-query';
import { driverPay, type PayoutStatement } from '@/finance/statements/driverFinance';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { driverKeys, driverScope, useDriverUser } from './driver.queries';

export function useDriverPayouts() {
  const user = useDriverUser();
  return useRead({
    queryKey: driverKeys(user).payouts,
    queryFn: user ? () => driverPay.payouts(user) : skipToken,
  });
}

/** Confirms that the money of a statement has arrived. */
export function useConfirmDriverPayout() {
  const cache = useQueryClient();
  const { payouts } = driverKeys(useDriverUser());
  return useCommand({
    role: 'driver',
    plan: (driver, statementId: string) =>
      driverPay.confirmPayout(driver, statementId, (statements) => void cache.setQueryData(payouts, statements)),
    show: (_cache, confirmed) => {
      cache.setQueryData<PayoutStatement[]>(payouts, (statements) =>
        statements?.map((known) => (known.id === confirmed?.id ? confirmed : known)),
      );
    },
    changes: (_, driver) => driverScope(driver),
  });
}
