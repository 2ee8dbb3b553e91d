/*
 * Requests one page of stores or of report rows for the signed-in tenant, and hands http the
 * schema for the answer. Both requests send scope and cursor as query parameters and leave out
 * those without a value.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { SettlementMode } from '@/network/ownDrivers/storeDriver';
import { ownDriverReportPageSchema, ownDriverStorePageSchema } from './ownDriverReports';

/** The store to report on; all stores without an id. */
export type StoreScope = { merchantId?: string };

export function getOwnDriverStores(tenant: MobileSession, scope: StoreScope, cursor: string) {
  return http({
    path: '/api/tenant/own-drivers',
    query: withoutEmptyValues({ ...scope, cursor }),
    ...call(tenant),
    answer: ownDriverStorePageSchema,
  });
}

export type ReportScope = StoreScope & {
  mode?: SettlementMode;
  /** Range for the time at which orders were assigned. */
  from?: string;
  to?: string;
};

export function getOwnDriverReport(tenant: MobileSession, scope: ReportScope, cursor: string) {
  return http({
    path: '/api/own-driver-reports',
    query: withoutEmptyValues({ ...scope, cursor }),
    ...call(tenant),
    answer: ownDriverReportPageSchema,
  });
}

function withoutEmptyValues(query: Record<string, string | undefined>): Record<string, string> {
  // Drops undefined and '' alike, so the empty cursor of a first page isn't sent: { merchantId:
  // undefined, mode: 'DIRECT_TO_DRIVER', cursor: '' } becomes { mode: 'DIRECT_TO_DRIVER' }.
  return Object.fromEntries(Object.entries(query).flatMap(([name, value]) => (value ? [[name, value]] : [])));
}
