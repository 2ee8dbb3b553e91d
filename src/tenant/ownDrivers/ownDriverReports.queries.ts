/*
 * Reads the stores and the report page by page through one shared hook, which differs only in the
 * name, scope and request it is given.
 */
import { skipToken } from '@tanstack/react-query';
import type { MobileSession } from '@/core/session/record';
import { useReadInPages } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import { getOwnDriverReport, getOwnDriverStores, type ReportScope, type StoreScope } from './ownDriverReports.api';

export function useOwnDriverStores(scope: StoreScope) {
  return usePages('store-drivers', scope, getOwnDriverStores);
}

export function useOwnDriverReport(scope: ReportScope) {
  return usePages('store-driver-reports', scope, getOwnDriverReport);
}

/** A list that is read page by page. */
function usePages<Scope, Page extends { nextCursor?: string }>(
  name: string,
  scope: Scope,
  read: (tenant: MobileSession, scope: Scope, cursor: string) => Promise<Page>,
) {
  // Without a session skipToken keeps the query from running. The session's id, tenant and locale
  // are in the key, so cached pages aren't shown to another account or in another language.
  const tenant = useSession('tenant');
  return useReadInPages({
    queryKey: ['tenant', name, scope, tenant?.id, tenant?.tenantId, tenant?.locale],
    queryFn: tenant ? ({ pageParam }) => read(tenant, scope, pageParam) : skipToken,
    initialPageParam: '',
    // An undefined nextCursor tells the query that no page follows.
    getNextPageParam: ({ nextCursor }) => nextCursor,
  });
}
