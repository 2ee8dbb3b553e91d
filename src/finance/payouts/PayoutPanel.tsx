import { PayoutMethodsCard } from './PayoutMethodsCard';
import { PayoutsCard } from './PayoutsCard';
import type { PayoutsOfAccount } from './payouts';

/** For whoever can be paid out automatically. For all others there is nothing to see. */
export function PayoutPanel({ account }: { account: PayoutsOfAccount }) {
  if (!account.providerAccount?.eligible) return null;
  return (
    <>
      <PayoutMethodsCard account={account} />
      <PayoutsCard account={account} />
    </>
  );
}
