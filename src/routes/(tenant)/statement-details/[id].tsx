/*
 * Renders the shared statement details as a tenant, passing only the role.
 */
import { StatementDetails } from '@/finance/statements/StatementDetails';

export default function TenantStatementDetails() {
  return <StatementDetails role="tenant" />;
}
