import type { AccountRole } from '../accounts/account.copy';
import { DriverLanding } from './DriverLanding';
import { MerchantLanding } from './MerchantLanding';
import { TenantLanding } from './TenantLanding';

const landings = { driver: DriverLanding, merchant: MerchantLanding, tenant: TenantLanding };

/** The financial account as its role opens it. */
export function FinancialCenterScreen({ role }: { role: AccountRole }) {
  const Landing = landings[role];
  return <Landing />;
}
