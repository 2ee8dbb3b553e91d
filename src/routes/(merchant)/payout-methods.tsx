/*
 * Opens the payout destination screen with the role fixed to merchant.
 */
import { PayoutDestinationMobileScreen } from '@/finance/payouts/PayoutDestinationMobileScreen';

export default function PayoutMethods() {
  return <PayoutDestinationMobileScreen role="merchant" />;
}
