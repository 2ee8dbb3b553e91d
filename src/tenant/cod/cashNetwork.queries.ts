import { skipToken, useQueryClient } from '@tanstack/react-query';
import { beforeSending, isAnswerMissing, UnsentError } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  awaitsCode,
  type BatchBody,
  type CodPolicy,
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
 * A value that is kept in memory until it is dropped or the user signs out. It outlasts the screen, which is taken down
 * while the session cannot be checked.
 */
function useInMemoryValue<Value>(name: string) {
  const session = useSession('tenant');
  const cache = useQueryClient();
  const queryKey = ['tenant', name, session?.id, session?.tenantId];
  const { data } = useRead<Value | null>({
    queryKey,
    queryFn: skipToken,
    gcTime: Number.POSITIVE_INFINITY,
  });
  return { value: data ?? null, keep: (value: Value | null) => void cache.setQueryData(queryKey, value) };
}

/** The batch that was just created, with its handover code, which the server tells only once. */
export const useCreatedBatch = () => useInMemoryValue<CreatedBatch>('cod-created-batch');

/** The last change, if its answer was lost. Until the network has been read again, another change could repeat it. */
export const useUnconfirmedChange = () => useInMemoryValue<Unconfirmed>('cod-unconfirmed');

/** `driverId` is set when a new batch for this driver may exist whose handover code was lost with the answer. */
type Unconfirmed = { driverId?: string };

export type CodChange =
  /** Only what the user has changed in the policy on view. The rest stays as colleagues have set it meanwhile. */
  | { kind: 'policy'; shown: CodPolicy; changes: Partial<PolicyBody> }
  | { kind: 'point-create'; body: PointBody }
  | { kind: 'point-edit'; id: string; body: PointChange }
  | { kind: 'batch-create'; body: BatchBody }
  | { kind: 'receive'; id: string; body: ReceiptBody };

/** Sends changes of the network, one at a time. */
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
            const overview = await beforeSending(getCodOverview(tenant));
            const [now, shown] = [policyBodyOf(overview.policy), policyBodyOf(change.shown)];
            // The policy has no versions, so the server would let the user replace what a colleague has just saved.
            const isReplaced = (name: string) =>
              JSON.stringify({ ...now }[name]) !== JSON.stringify({ ...shown }[name]);
            if (Object.keys(change.changes).some(isReplaced)) throw new ChangedMeanwhileError([NETWORK, overview]);
            return await savePolicy(tenant, { ...now, ...change.changes });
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
    endsWithRead: NETWORK,
  });
  // The command's state holds the handover code of a receipt, so it is cleared after use.
  return { isPending, change: (change: CodChange) => mutateAsync(change).finally(reset) };
}
