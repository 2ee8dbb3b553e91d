/*
 * Opens the shared financial centre with the role fixed to merchant.
 */
import { FinancialCenterScreen } from '@/finance/landing/FinancialCenterScreen';

export default function MerchantFinancialAccounts() {
  return <FinancialCenterScreen role="merchant" />;
}
