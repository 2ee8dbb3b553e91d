import { Redirect } from 'expo-router';
import { useSession } from '@/ui/reads/useSession';

/** Target of the link with which a payout provider's page returns to the app. It leads on to the financial account. */
export function PayoutAccountReturnScreen() {
  const role = useSession(['driver', 'merchant', 'tenant'])?.role;
  return <Redirect href={role ? `/(${role})/financial-accounts` : '/'} />;
}
