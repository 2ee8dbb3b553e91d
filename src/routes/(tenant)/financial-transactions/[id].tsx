import { FinancialTransactionScreen } from '@/finance/FinancialTransactionScreen';

export default function TenantFinancialTransaction() {
  return <FinancialTransactionScreen role="tenant" />;
}
