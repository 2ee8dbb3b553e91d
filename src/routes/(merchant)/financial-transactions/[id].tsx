/*
 * Shows the shared transaction screen as a merchant; no id is passed.
 */
import { FinancialTransactionMobileScreen } from '@/finance/FinancialTransactionMobileScreen';

export default function MerchantFinancialTransaction() {
  return <FinancialTransactionMobileScreen role="merchant" />;
}
