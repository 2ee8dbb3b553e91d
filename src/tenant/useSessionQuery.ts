import { type keepPreviousData, skipToken, useQuery } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';

type SessionQueryOptions<Answer> = {
  /** Begins with what a command makes stale, such as ["tenant", "orders"]. */
  key: readonly string[];
  read: (tenant: MobileSession) => Promise<Answer>;
  /** An id that the read cannot do without. */
  needs?: string;
  /** Nothing is read before this holds. */
  enabled?: boolean;
  staleTime?: number;
  /** For pages: the last one stays on view until the next has come. */
  placeholderData?: typeof keepPreviousData;
  refetchInterval?: number;
};

/** What the signed-in operator's staff read: always their own, in the language of the screen. */
export function useSessionQuery<Answer>({ key, read, needs, enabled = true, ...options }: SessionQueryOptions<Answer>) {
  const { user } = useAuth();
  const { language } = useI18n();
  const isReady = user?.role === 'tenant' && needs !== '' && enabled;
  return useQuery({
    queryKey: [...key, 'session', user?.id, user?.tenantId, language],
    queryFn: isReady ? () => read({ ...user, locale: language }) : skipToken,
    ...options,
  });
}
