import { useIsFocused } from 'expo-router';
import { z } from 'zod';
import { hasApiErrorCode } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { qk } from '@/core/queryKeys';
import { serverNow } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { useClock } from '@/core/useClock';
import { useIsForeground } from '@/platform/useIsForeground';
import { useRead } from '@/ui/reads/useRead';
import {
  sanitizeTenantLocationPayload,
  type TenantLiveGridSnapshot,
  tenantLocationObserver,
  visibleTenantLocationPayload,
} from './liveGrid';

const TENANT_LOCATION_POLL_MS = 5_000;
const JUDGE_AGAIN_MS = 1_000;

/**
 * The operator's drivers, polled while the screen is in view. After a lost answer, the last positions stay until they
 * are too old.
 */
export function useTenantLiveGrid(enabled = true) {
  const { user } = useAuth();
  const isFocused = useIsFocused();
  const isForeground = useIsForeground();
  const observer = tenantLocationObserver(user);
  const isWatching = enabled && isFocused && isForeground && observer !== null;
  const now = useClock(serverNow, isWatching ? JUDGE_AGAIN_MS : null);

  const { data, error, isError, errorUpdateCount, refetch } = useRead({
    queryKey: [...qk.tenant.liveGrid(), observer],
    queryFn: () => readLiveGrid(user),
    enabled: isWatching,
    gcTime: 0,
    retry: (failures, error) => failures < 1 && !hasApiErrorCode(error, 'UNAUTHORIZED', 'FORBIDDEN', 'NOT_FOUND'),
    retryDelay: JUDGE_AGAIN_MS,
    // Positions are hidden after ten seconds, so the next read must not wait longer after a slow one.
    staleTime: 0,
    refetchInterval: TENANT_LOCATION_POLL_MS,
  });
  return {
    data: isWatching ? visibleTenantLocationPayload(data, now) : undefined,
    error,
    isError,
    // Positions that became too old while the screen was hidden are no failure: new ones are being read.
    errorUpdateCount: data && !isError ? 0 : errorUpdateCount,
    refetch,
  };
}

/**
 * Some servers number the operators, write counts as text, or null where there are no drivers. The rest is checked
 * afterwards.
 */
const liveGridAnswer = z.looseObject({
  tenantId: z.string(),
  drivers: z.array(z.unknown()),
  metrics: z.record(z.string(), z.number()),
});

async function readLiveGrid(user: MobileSession | null): Promise<TenantLiveGridSnapshot> {
  const requestedAt = serverNow();
  const answer = await http({ path: '/api/tenant/live-grid', ...(user && call(user)), answer: liveGridAnswer });
  const snapshot = { payload: sanitizeTenantLocationPayload(answer, user?.tenantId), requestedAt };
  if (!visibleTenantLocationPayload(snapshot, serverNow())) throw new Error('The live grid came too late.');
  return snapshot;
}
