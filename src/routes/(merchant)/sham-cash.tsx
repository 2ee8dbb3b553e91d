/*
 * Uses the recipient variant of the screen, with the merchant role.
 */
import { RecipientShamCashScreen } from '@/payments/workspace/ShamCashScreen';

export default function MerchantShamCash() {
  return <RecipientShamCashScreen role="merchant" />;
}
