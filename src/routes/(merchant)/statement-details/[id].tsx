/*
 * Renders the shared statement details as a merchant, passing only the role.
 */
import { StatementDetails } from '@/finance/statements/StatementDetails';

export default function MerchantStatementDetails() {
  return <StatementDetails role="merchant" />;
}
