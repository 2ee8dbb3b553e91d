import { PayoutMethodsCard } from './PayoutMethodsCard';
import { PayoutsCard } from './PayoutsCard';
import type { PayoutsOfAccount } from './payouts';

/** Payout destinations and requests, for users who can be paid automatically. Others see nothing. */
export function PayoutPanel({ account }: { account: PayoutsOfAccount }) {
  if (!account.providerAccount?.eligible) return null;
  return (
    <>
      <PayoutMethodsCard account={account} />
      <PayoutsCard account={account} />
    </>
  );
}
