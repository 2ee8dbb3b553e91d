import { queryOptions } from '@tanstack/react-query';
import { hasStatus } from '@/core/apiError';
import type { MobileSession } from '@/core/session/record';

export type StoreCategory = { id: string; name: string };

/**
 * Who reads the categories of a store, as one text: its customers, and the merchant whose own store it is. Null for
 * everybody else.
 */
export function storeCategoriesObserver(
  session: MobileSession | null | undefined,
  storeId: string | undefined,
): string | null {
  if (!session?.id || !storeId || session.accountStatus !== 'ACTIVE') return null;
  const { authUserId, id, role, tenantId = null } = session;
  const mayRead = role === 'customer' || (role === 'merchant' && storeId === session.storeId);
  return mayRead ? JSON.stringify([role, authUserId || id, id, tenantId, storeId]) : null;
}

type StoreCategoriesScope = {
  observer: string | null;
  tenantId?: string;
  storeId?: string;
  enabled: boolean;
  /** Moves whenever what was read before may no longer be shown. */
  epoch: number;
};

function storeCategoriesQueryKey({ observer, tenantId, storeId, epoch }: StoreCategoriesScope) {
  return ['products', tenantId || 'unscoped', storeId || 'no-store', 'categories', observer, epoch] as const;
}

/** A merchant writes on top of the list that was read last, so nothing of it is kept for later. */
export function storeCategoriesQueryOptions(scope: StoreCategoriesScope, fetch: () => Promise<StoreCategory[]>) {
  const enabled = Boolean(scope.enabled && scope.observer && scope.storeId);
  const requireActive = (signal: AbortSignal) => {
    if (!enabled || signal.aborted) throw new Error('Catalog observer is inactive');
  };
  return queryOptions({
    queryKey: storeCategoriesQueryKey(scope),
    enabled,
    staleTime: 0,
    gcTime: 0,
    refetchOnMount: 'always',
    retry: (failures, error) => enabled && failures < 1 && !isRefusal(error),
    async queryFn({ signal }) {
      requireActive(signal);
      const categories = await fetch();
      requireActive(signal);
      return categories;
    },
  });
}

function isRefusal(error: Error): boolean {
  return hasStatus(error, 401, 403, 404);
}
