import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { z } from 'zod';
import type { areaPageSchema } from '@/accounts/geography/areas';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type AreaCommand, settledAreaCommand } from './areaCommands';
import { getCoverage, getHistory } from './areas.api';

const COVERAGE = ['tenant', 'geo'];

/** Where the operator delivers. */
export function useTenantGeo() {
  return useSessionQuery({ role: 'tenant', key: COVERAGE, read: getCoverage });
}

export function useGeographyHistory(page: number) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'geography-history', String(page)],
    read: (session) => getHistory(session, page),
  });
}

/** One change at a time. It runs until the lists show what has become of it; `onSaved` is told as soon as it is done. */
export function useAreaCommand(onSaved: () => void) {
  const { user } = useAuth();
  const cache = useQueryClient();
  return useMutation({
    mutationFn: async (command: AreaCommand) => {
      const session = requireUser(user);
      const { read, ...settled } = settledAreaCommand(session, command, knownAreas(cache));
      await settle({
        ...settled,
        // Whoever has to look whether it was done sees the lists as they are now, too.
        read: () => {
          void cache.invalidateQueries({ queryKey: qk.tenant.areas() });
          return read();
        },
      });
    },
    onSuccess: async () => {
      onSaved();
      for (const queryKey of [qk.tenant.recordOptions(), qk.tenant.recordNames()]) {
        void cache.invalidateQueries({ queryKey });
      }
      await cache.invalidateQueries({ queryKey: qk.tenant.areas() });
      void cache.invalidateQueries({ queryKey: COVERAGE });
    },
  });
}

function knownAreas(cache: QueryClient) {
  const pages = cache.getQueriesData<z.infer<typeof areaPageSchema>>({ queryKey: qk.tenant.areas() });
  return pages.flatMap(([, page]) => page?.items ?? []);
}
