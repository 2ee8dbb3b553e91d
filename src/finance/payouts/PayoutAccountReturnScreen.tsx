import { Redirect } from 'expo-router';
import { useSession } from '@/ui/reads/useSession';

/** Where a payout provider's page leads back to when the phone opens its link like any other. */
export function PayoutAccountReturnScreen() {
  const role = useSession(['driver', 'merchant', 'tenant'])?.role;
  return <Redirect href={role ? `/(${role})/financial-accounts` : '/'} />;
}
