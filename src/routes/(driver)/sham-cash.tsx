/*
 * Uses the recipient variant of the screen, with the driver role.
 */
import { RecipientShamCashScreen } from '@/payments/workspace/ShamCashScreen';

export default function DriverShamCash() {
  return <RecipientShamCashScreen role="driver" />;
}
