/*
 * Uses the recipient variant of the screen, with the tenant role.
 */
import { RecipientShamCashScreen } from '@/payments/workspace/ShamCashScreen';

export default function TenantShamCash() {
  return <RecipientShamCashScreen role="tenant" />;
}
