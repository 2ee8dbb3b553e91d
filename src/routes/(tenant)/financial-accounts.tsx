/*
 * Opens the shared financial centre with the role fixed to tenant.
 */
import { FinancialCenterScreen } from '@/finance/landing/FinancialCenterScreen';

export default function TenantFinancialAccounts() {
  return <FinancialCenterScreen role="tenant" />;
}
