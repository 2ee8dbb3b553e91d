/*
 * Renders the shared statement details as a driver, passing only the role.
 */
import { StatementDetails } from '@/finance/statements/StatementDetails';

export default function DriverStatementDetails() {
  return <StatementDetails role="driver" />;
}
