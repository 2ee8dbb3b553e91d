/*
 * Shows the shared transaction screen as a tenant; no id is passed.
 */
import { FinancialTransactionMobileScreen } from '@/finance/FinancialTransactionMobileScreen';

export default function TenantFinancialTransaction() {
  return <FinancialTransactionMobileScreen role="tenant" />;
}
