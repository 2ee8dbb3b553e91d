import type { AccountRole } from '../accounts/financialCenter.copy';
import { DriverLanding } from './DriverLanding';
import { MerchantLanding } from './MerchantLanding';
import { TenantLanding } from './TenantLanding';

const landings = { driver: DriverLanding, merchant: MerchantLanding, tenant: TenantLanding };

/** The financial account of a driver, a store or an operator. */
export function FinancialCenterScreen({ role }: { role: AccountRole }) {
  const Landing = landings[role];
  return <Landing />;
}
