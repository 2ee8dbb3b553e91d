import { skipToken, useQueryClient } from '@tanstack/react-query';
import { readTwice } from '@/core/runCommand';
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
  return useCommand<string, PayoutStatement | undefined>({
    role: 'driver',
    plan: (driver, statementId) => ({
      record: `payout ${statementId}`,
      intent: 'confirm',
      before: undefined,
      send: () => driverPay.confirmPayout(driver, statementId),
      read: async () => {
        const statements = await readTwice(() => driverPay.payouts(driver));
        cache.setQueryData(payouts, statements);
        return statements.find(({ id }) => id === statementId);
      },
      isDone: (statement) => statement?.status === 'PAID_CONFIRMED',
    }),
    show: (_cache, confirmed) =>
      cache.setQueryData<PayoutStatement[]>(payouts, (statements) =>
        statements?.map((known) => (known.id === confirmed?.id ? confirmed : known)),
      ),
    changes: (_, driver) => driverScope(driver),
  });
}
