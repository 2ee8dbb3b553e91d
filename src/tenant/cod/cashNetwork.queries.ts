import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { beforeSending, isAnswerMissing, UnsentError } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  awaitsCode,
  type BatchBody,
  type CreatedBatch,
  type PointBody,
  type PointChange,
  type PolicyBody,
  policyBodyOf,
  type ReceiptBody,
} from './cashNetwork';
import {
  changePoint,
  createBatch,
  createPoint,
  findCashiers,
  getCodOverview,
  receiveBatch,
  savePolicy,
} from './cashNetwork.api';

const NETWORK = ['tenant', 'cod-network'];

export function useCodNetwork() {
  return useSessionQuery({ role: 'tenant', key: NETWORK, read: getCodOverview });
}

export function useCashiers(search: string, page: number) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'cod-cashiers', search, String(page)],
    read: (tenant) => findCashiers(tenant, search, page),
  });
}

/**
 * Lives in memory alone, outside the screen: until somebody drops it or signs out, also while the screens are taken down
 * because nobody could check the session.
 */
function useKept<Value>(name: string) {
  const session = useSession('tenant');
  const cache = useQueryClient();
  const queryKey = ['tenant', name, session?.id, session?.tenantId];
  const { data } = useQuery<Value | null>({
    queryKey,
    queryFn: skipToken,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
  });
  return { value: data ?? null, keep: (value: Value | null) => void cache.setQueryData(queryKey, value) };
}

/** A batch that was just created, with the code that nobody can ask for again. */
export const useCreatedBatch = () => useKept<CreatedBatch>('cod-created-batch');

/** Nobody knows whether the last change was made. Until the network has been read, another could do it twice. */
export const useUnconfirmedChange = () => useKept<Unconfirmed>('cod-unconfirmed');

/** Whose cash was to be handed over, if none of it was before: the code of such a batch is lost with its answer. */
type Unconfirmed = { driverId?: string };

export type CodChange =
  /** What one person changes. The rest stays as others have set it meanwhile. */
  | { kind: 'policy'; changes: Partial<PolicyBody> }
  | { kind: 'point-create'; body: PointBody }
  | { kind: 'point-edit'; id: string; body: PointChange }
  | { kind: 'batch-create'; body: BatchBody }
  | { kind: 'receive'; id: string; body: ReceiptBody };

/** One change of the network at a time. */
export function useChangeCodNetwork() {
  const created = useCreatedBatch();
  const unconfirmed = useUnconfirmedChange();
  const { data: network } = useCodNetwork();
  const { mutateAsync, reset, isPending } = useCommand<CodChange, void>({
    role: 'tenant',
    lock: () => 'cod-network',
    plan: async (tenant, change) => {
      if (unconfirmed.value) throw new UnsentError('Refresh before retrying.', 'UNKNOWN');
      try {
        switch (change.kind) {
          case 'policy': {
            const { policy } = await beforeSending(getCodOverview(tenant));
            return await savePolicy(tenant, { ...policyBodyOf(policy), ...change.changes });
          }
          case 'point-create':
            return await createPoint(tenant, change.body);
          case 'point-edit':
            return await changePoint(tenant, change.id, change.body);
          case 'receive':
            return await receiveBatch(tenant, change.id, change.body);
          case 'batch-create':
            created.keep(await createBatch(tenant, change.body));
        }
      } catch (error) {
        if (isAnswerMissing(error)) {
          const driverId = change.kind === 'batch-create' ? change.body.driverId : undefined;
          unconfirmed.keep({ driverId: network && awaitsCode(network, driverId) ? undefined : driverId });
        }
        throw error;
      }
    },
    changes: () => [NETWORK, qk.finance.account()],
  });
  // A receipt holds the handover code, which is nobody's business afterwards.
  return { isPending, change: (change: CodChange) => mutateAsync(change).finally(reset) };
}
