/*
 * Opens the shared financial centre with the role fixed to driver.
 */
import { FinancialCenterScreen } from '@/finance/landing/FinancialCenterScreen';

export default function DriverFinancialAccounts() {
  return <FinancialCenterScreen role="driver" />;
}
