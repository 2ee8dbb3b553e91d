/*
 * Shows the shared transaction screen as a driver; no id is passed.
 */
import { FinancialTransactionMobileScreen } from '@/finance/FinancialTransactionMobileScreen';

export default function DriverFinancialTransaction() {
  return <FinancialTransactionMobileScreen role="driver" />;
}
