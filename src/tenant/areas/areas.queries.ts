/*
 * Serves the tenant role with its coverage, a paged history of geography changes and a command
 * that edits areas. The command is planned against the areas already in the query cache, and its
 * result is written back into those same cached lists, so both steps depend on the key prefix from
 * qk.tenant.areas().
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { z } from 'zod';
import type { Area, areaPageSchema } from '@/accounts/geography/areas';
import { PLACES_FRESH_MS } from '@/accounts/geography/geography.queries';
import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type AreaCommand, planAreaCommand } from './areaCommands';
import { getCoverage, getHistory } from './areas.api';

const COVERAGE = ['tenant', 'geo'];

/** The operator's assigned coverage. */
export function useTenantGeo(enabled = true) {
  return useSessionQuery({ role: 'tenant', key: COVERAGE, read: getCoverage, enabled, staleTime: PLACES_FRESH_MS });
}

/**
 * The page number is part of the key, so each page has its own cache entry.
 */
export function useGeographyHistory(page: number) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'geography-history', String(page)],
    read: (session) => getHistory(session, page),
  });
}

export function useAreaCommand() {
  const cache = useQueryClient();
  return useCommand<AreaCommand, Area[]>({
    role: 'tenant',
    plan: (session, command) => planAreaCommand(session, command, knownAreas(cache)),
    // Updates the area in all cached lists at once, so that no list offers actions for its old state.
    show: (_cache, areas, command) => {
      if (command.kind === 'create') return;
      // An empty result leaves `changed` undefined, and the row is dropped: [a, b] with a command
      // on b and the result [] becomes [a].
      const [changed] = areas;
      cache.setQueriesData<AreaPage>(
        { queryKey: qk.tenant.areas() },
        (page) =>
          page && {
            ...page,
            items: page.items.flatMap((area) => (area.id !== command.area.id ? area : (changed ?? []))),
          },
      );
    },
    changes: () => [qk.tenant.areas(), qk.tenant.recordOptions(), qk.tenant.recordNames(), COVERAGE],
  });
}

type AreaPage = z.infer<typeof areaPageSchema>;

/**
 * An area held by several cached lists occurs several times here, and queries without data add
 * nothing.
 */
function knownAreas(cache: QueryClient) {
  const pages = cache.getQueriesData<AreaPage>({ queryKey: qk.tenant.areas() });
  return pages.flatMap(([, page]) => page?.items ?? []);
}
