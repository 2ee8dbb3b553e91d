import type { Language } from '@/core/market';
import { isForbidden } from '@/ui/reads/ReadView';
import {
  type TenantApplicationList,
  tenantApplicationBadge,
  tenantApplicationListState,
} from '../applications/applications';
import { supportBacklog } from '../support/supportStats';
import { tenantMobileCopy } from '../tenantMobile.copy';
import type { dashboardFigures } from './dashboard';
import { dashboardCopy } from './dashboard.copy';
import type { DashboardReads } from './dashboard.queries';
import { currentPeriodNames } from './ranges';

export type Workload = ReturnType<typeof workloadOf>;

/**
 * How many records there are in each area, and how many of them wait for an action. Undefined where they have not been
 * read.
 */
export function workloadOf(
  reads: DashboardReads,
  current: ReturnType<typeof dashboardFigures> | undefined,
  language: Language,
) {
  return {
    active: current?.active,
    waiting: current?.waiting,
    merchants: reads.merchants.data?.merchants.length,
    drivers: reads.drivers.data?.drivers.length,
    customers: reads.customers.data?.customers.length,
    support: reads.support.data && supportBacklog(reads.support.data),
    unread: reads.unread.data,
    merchantRequests: applicationsOf(reads.merchantRequests, language),
    driverRequests: applicationsOf(reads.driverRequests, language),
  };
}

type ApplicationsRead = { isError: boolean; error: unknown; data: TenantApplicationList | undefined };

function applicationsOf(read: ApplicationsRead, language: Language) {
  // Applications are the task of other staff members, so this is no failure.
  if (isForbidden(read)) return { badge: '-', count: 0, note: dashboardCopy[language].openAll };
  const state = tenantApplicationListState(read);
  const { loading, error } = tenantMobileCopy(language).common;
  const note = { ready: dashboardCopy[language].openAll, loading, error }[state.status];
  return { badge: tenantApplicationBadge(state), count: state.pendingCount, note };
}

/** The count is null when it could not be read. Without one, the alert is about a setting. */
type DashboardAlert = { title: string; note?: string; count?: number | null; route: string };

/**
 * What needs the staff's attention. A count that could not be read is listed, too: it does not mean that there is
 * nothing.
 */
export function alertsOf(workload: Workload, reads: DashboardReads, language: Language): DashboardAlert[] {
  const copy = dashboardCopy[language];
  const { error } = tenantMobileCopy(language).common;
  const periods = currentPeriodNames(language);
  const { unread, waiting, support, merchantRequests, driverRequests } = workload;
  const known = (count: number | undefined, read: { isError: boolean; error: unknown }) => {
    const isUnknown = count === undefined && read.isError && !isForbidden(read);
    return isUnknown ? { count: null, note: error } : { count: count ?? 0 };
  };
  const isClosed = reads.pricing.data?.enabled === false;
  const alerts: DashboardAlert[] = [
    { title: copy.unreadNotifications, route: '/(tenant)/notifications', ...known(unread, reads.unread) },
    { title: copy.dispatchQueue, route: '/(tenant)/dispatch', note: periods.orders, ...known(waiting, reads.orders) },
    {
      title: copy.supportBacklog,
      route: '/(tenant)/tenant-support',
      note: periods.tickets,
      ...known(support, reads.support),
    },
    { title: copy.merchantRequests, route: '/(tenant)/merchant-requests', ...merchantRequests },
    { title: copy.driverRequests, route: '/(tenant)/driver-requests', ...driverRequests },
  ];
  const closed = { title: copy.closed, note: copy.setPrices, route: '/(tenant)/pricing' };
  return [...(isClosed ? [closed] : []), ...alerts.filter(({ count }) => count !== 0)];
}
