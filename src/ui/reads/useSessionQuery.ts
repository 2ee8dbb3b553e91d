import { type keepPreviousData, type Query, skipToken, useQuery } from '@tanstack/react-query';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useSession } from './useSession';

type SessionQueryOptions<Answer, Shown> = {
  /** Whose screens show it. For everybody else nothing is read. Without a role it is for all. */
  role?: MobileRole;
  /** Begins with what a command makes stale, such as ["tenant", "orders"]. */
  key: readonly string[];
  read: (session: MobileSession) => Promise<Answer>;
  /** What the screen takes of the answer, where that is not all of it. */
  select?: (answer: Answer) => Shown;
  /** An id that the read cannot do without. */
  needs?: string;
  /** Nothing is read before this holds. */
  enabled?: boolean;
  staleTime?: number;
  /** For what others change while the person looks at another app. */
  refetchOnWindowFocus?: 'always';
  /** For pages: the last one stays on view until the next has come. */
  placeholderData?: typeof keepPreviousData;
  refetchInterval?: number | ((query: Pick<Query, 'state'>) => number | false);
};

/** What a signed-in person reads: always their own, in the language of the screen. */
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
  return useQuery({
    queryKey: [...sessionKey(key), session?.id, session?.tenantId, session?.locale],
    queryFn: isReady ? () => read(session) : skipToken,
    ...options,
  });
}

/** Where the answers to one read are kept, and no other reads whose key begins alike. */
export const sessionKey = (key: readonly string[]) => [...key, 'session'];
