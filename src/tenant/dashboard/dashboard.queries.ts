import { useTenantFinance } from '@/finance/statements/roleFinance.queries';
import { useNotificationUnreadCount } from '@/notifications/notifications.queries';
import { useTenantApplications } from '../applications/applications.queries';
import { useTenantOrders } from '../orders/tenantOrders.queries';
import { useTenantCustomers, useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import { useTenantProfile } from '../settings/organisation.queries';
import { useTenantSupportStats } from '../support/supportStats.queries';
import { type DashboardRange, supportPeriodOf } from './ranges';

export type DashboardReads = ReturnType<typeof useDashboardReads>;

/**
 * What the dashboard shows until somebody reads it again. Only the tickets are counted by the server for the range.
 * The drivers are read all the time, by the figures that show them.
 */
export function useDashboardReads(range: DashboardRange) {
  return {
    orders: useTenantOrders(),
    finance: useTenantFinance(),
    organisation: useTenantProfile(),
    merchants: useTenantMerchants(),
    drivers: useTenantDrivers(),
    customers: useTenantCustomers(),
    merchantRequests: useTenantApplications('MERCHANT_APPLICATION'),
    driverRequests: useTenantApplications('DRIVER_APPLICATION'),
    support: useTenantSupportStats(supportPeriodOf(range)),
    unread: useNotificationUnreadCount('tenant'),
  };
}
