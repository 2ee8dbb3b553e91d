/*
 * Gathers the reads behind the dashboard into one object, which workloadOf turns into counts and
 * alertsOf into alerts. Its type is derived from the hook, so a read added there reaches both
 * without a second declaration.
 */
import { useTenantFinance } from '@/finance/statements/roleFinance.queries';
import { useNotificationUnreadCount } from '@/notifications/notifications.queries';
import { useTenantApplications } from '../applications/applications.queries';
import { useTenantOrders } from '../orders/tenantOrders.queries';
import { HARDLY_CHANGES, useTenantCustomers, useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import { useTenantPricingSettings } from '../pricing/pricingSettings.queries';
import { useTenantProfile } from '../settings/organisation.queries';
import { useTenantSupportStats } from '../support/supportStats.queries';
import { currentPeriods } from './ranges';

export type DashboardReads = ReturnType<typeof useDashboardReads>;

/** The data of the dashboard, apart from the drivers, whose figures read them by themselves. */
export function useDashboardReads() {
  // Each read keeps its own data and error, so one that fails leaves the others usable. The ticket
  // period is the constant that also names the period in the support alert.
  return {
    orders: useTenantOrders(),
    finance: useTenantFinance(),
    organisation: useTenantProfile(HARDLY_CHANGES),
    merchants: useTenantMerchants(),
    drivers: useTenantDrivers(HARDLY_CHANGES),
    customers: useTenantCustomers(HARDLY_CHANGES),
    merchantRequests: useTenantApplications('MERCHANT_APPLICATION'),
    driverRequests: useTenantApplications('DRIVER_APPLICATION'),
    pricing: useTenantPricingSettings(HARDLY_CHANGES),
    support: useTenantSupportStats({ range: currentPeriods.tickets }),
    unread: useNotificationUnreadCount('tenant'),
  };
}
