import type { keepPreviousData, Query, QueryClient, QueryKey } from '@tanstack/react-query';
import { eachOnce } from '@/core/listOf';
import { requireUser } from '@/core/session/guard';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useRead } from './useRead';
import { useSession } from './useSession';

type SessionQueryOptions<Answer, Shown> = {
  /** Role that may read this. For other users, nothing is read. Without a role, every signed-in user may. */
  role?: MobileRole;
  /** Query key. It begins with the part that commands invalidate, such as ["tenant", "orders"]. */
  key: QueryKey;
  read: (session: MobileSession) => Promise<Answer>;
  /** Picks what the screen needs from the answer. */
  select?: (answer: Answer) => Shown;
  /** An id that `read` needs. While it is empty, nothing is read. */
  needs?: string;
  enabled?: boolean;
  staleTime?: number | 'static';
  /** Reads again when the user returns to the app, for users whose session has no token to renew. */
  refetchOnWindowFocus?: 'always';
  /** For paged lists: keeps the last page visible until the next one has loaded. */
  placeholderData?: typeof keepPreviousData;
  refetchInterval?: number | ((query: Pick<Query, 'state'>) => number | false);
  /** For lists with buttons in their rows: `keepPlaces`. */
  structuralSharing?: (before: unknown, now: unknown) => unknown;
};

/**
 * Query for the signed-in user. Each user and language has a cache entry of its own, so nobody sees another user's
 * data.
 */
export function useSessionQuery<Answer, Shown = Answer>({
  role,
  key,
  read,
  needs,
  enabled = true,
  ...options
}: SessionQueryOptions<Answer, Shown>) {
  const session = useSession(role);
  const isReady = session !== null && needs !== '' && enabled;
  return useRead({
    queryKey: [...sessionKey(key), ...ownerOf(session)],
    // Not `skipToken`: another part of the app may read the same record, and its next read would call it.
    queryFn: async () => read(requireUser(session)),
    enabled: isReady,
    ...options,
  });
}

/**
 * What an answer depends on, apart from the request: who asks, for which operator, store and area, in which language.
 */
const ownerOf = (session: MobileSession | null) => [
  session?.id,
  session?.tenantId,
  session?.storeId,
  session?.zoneId,
  session?.locale,
];

/**
 * Key under which `useSessionQuery` caches its answers. The added word keeps it from matching longer keys that begin
 * alike.
 */
export const sessionKey = (key: QueryKey) => [...key, 'session'];

/** Puts a new record first in its lists, and on its own page, as the read after its creation may be lost. */
export async function showNewRecord<Entry extends { id: string }>(
  cache: QueryClient,
  session: MobileSession,
  created: Entry,
  { lists, page }: { lists: QueryKey; page: QueryKey },
): Promise<void> {
  // A read that is under way may have been answered before the record was there.
  await cache.cancelQueries({ queryKey: lists });
  cache.setQueriesData<Entry[]>({ queryKey: lists }, (known) => known && eachOnce([created, ...known]));
  cache.setQueryData([...sessionKey(page), ...ownerOf(session)], created);
}
