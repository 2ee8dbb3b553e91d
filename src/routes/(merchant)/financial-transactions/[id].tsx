import { FinancialTransactionScreen } from '@/finance/FinancialTransactionScreen';

export default function MerchantFinancialTransaction() {
  return <FinancialTransactionScreen role="merchant" />;
}
