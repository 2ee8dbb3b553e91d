import type { Language } from '../../src/core/market.ts';
import type { TenantPermission } from '../../src/tenant/team/roles.ts';
import type { RegisteredAddress } from './registeredAddress.routes.ts';

/** Password of every account that exists from the start. */
export const PASSWORD = 'devid-demo-2026';

export type BackendRole =
  | 'CUSTOMER'
  | 'MERCHANT'
  | 'DRIVER'
  | 'SUPPORT'
  | 'SUPERADMIN'
  | 'TENANT_ADMIN'
  | 'TENANT_MANAGER'
  | 'TENANT_DISPATCHER'
  | 'TENANT_FINANCE';

type ReviewStatus = 'PENDING' | 'APPROVED' | 'REJECTED';

export type Account = {
  id: string;
  role: BackendRole;
  email: string;
  name: string;
  phone: string;
  locale: Language;
  isActive: boolean;
  approvalStatus: ReviewStatus;
  /** The account's own password, where it is not `PASSWORD`. */
  password?: string;
  /** Set while the account exists only as an application, which has not been approved. */
  isApplicant?: boolean;
  customerId?: string;
  driverId?: string;
  merchantId?: string;
  tenantId?: string;
  avatarUrl?: string;
  /** Time of the last change; undefined before the first one. */
  updatedAt?: string;
  address?: RegisteredAddress;
  /** Rights of a member of an operator's team, where they differ from those of the role. */
  permissions?: TenantPermission[];
  /** Set for a superadmin who can see everything but change nothing. */
  isObserver?: true;
};

const TENANT = 'tenant-damascus';

/** The first account of a role is the one that `npm run demo` shows. */
const table: (Pick<Account, 'id' | 'role' | 'name'> & Partial<Account>)[] = [
  { id: 'customer', role: 'CUSTOMER', name: 'ليلى حداد', customerId: 'customer-layla' },
  { id: 'merchant', role: 'MERCHANT', name: 'سامر الخطيب', merchantId: 'store-yasmin', tenantId: TENANT },
  { id: 'driver', role: 'DRIVER', name: 'يوسف درويش', driverId: 'driver-yousef', tenantId: TENANT },
  { id: 'tenant', role: 'TENANT_ADMIN', name: 'رنا العلي', tenantId: TENANT },
  { id: 'support', role: 'SUPPORT', name: 'هالة منصور' },
  { id: 'superadmin', role: 'SUPERADMIN', name: 'كريم نصار' },

  { id: 'customer2', role: 'CUSTOMER', name: 'Adam Saleh', locale: 'en', customerId: 'customer-adam' },
  {
    id: 'merchant2',
    role: 'MERCHANT',
    name: 'Nour Kassab',
    locale: 'en',
    merchantId: 'store-qasioun',
    tenantId: TENANT,
  },
  { id: 'driver2', role: 'DRIVER', name: 'Omar Jaber', locale: 'en', driverId: 'driver-omar', tenantId: TENANT },
  { id: 'tenant2', role: 'TENANT_DISPATCHER', name: 'Maya Hariri', locale: 'en', tenantId: TENANT },

  // Another operator, who has no store and no order yet.
  { id: 'tenant-homs', role: 'TENANT_ADMIN', name: 'جورج سلوم', tenantId: 'tenant-homs' },

  { id: 'merchant-applicant', role: 'MERCHANT', name: 'فادي شاهين', ...applicantFields('PENDING') },
  { id: 'driver-applicant', role: 'DRIVER', name: 'طارق عيسى', ...applicantFields('PENDING') },
  { id: 'merchant-rejected', role: 'MERCHANT', name: 'سلمى بركات', ...applicantFields('REJECTED') },
  { id: 'driver-rejected', role: 'DRIVER', name: 'باسل حمود', ...applicantFields('REJECTED') },
  { id: 'merchant-pending', role: 'MERCHANT', name: 'ندى قباني', merchantId: 'store-new', approvalStatus: 'PENDING' },
  { id: 'customer-suspended', role: 'CUSTOMER', name: 'زياد مراد', customerId: 'customer-ziad', isActive: false },
  // Has no address and no order yet.
  { id: 'customer-new', role: 'CUSTOMER', name: 'ريما يوسف', customerId: 'customer-rima' },

  // A second superadmin, because a hold can only be released by someone other than the one who set it.
  { id: 'superadmin2', role: 'SUPERADMIN', name: 'Salma Deeb', locale: 'en' },
  { id: 'superadmin-observer', role: 'SUPERADMIN', name: 'وائل حيدر', isObserver: true },
];

function applicantFields(approvalStatus: ReviewStatus): Partial<Account> {
  return { isActive: false, approvalStatus, isApplicant: true };
}

export function createAccounts(): Account[] {
  return table.map((entry, index) => ({
    email: `${entry.id}@devid.example`,
    phone: `+963944000${String(index + 1).padStart(3, '0')}`,
    locale: 'ar',
    isActive: true,
    approvalStatus: 'APPROVED',
    ...entry,
  }));
}
