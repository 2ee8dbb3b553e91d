import { FinancialTransactionScreen } from '@/finance/FinancialTransactionScreen';

export default function DriverFinancialTransaction() {
  return <FinancialTransactionScreen role="driver" />;
}
