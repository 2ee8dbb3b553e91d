import { skipToken, useInfiniteQuery, useMutation, useQueryClient } from '@tanstack/react-query';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/guard';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { DeliveryPolicyRecord } from './deliveryPolicy';
import {
  getDeliveryPolicy,
  type NewPolicyVersion,
  type PolicyPlace,
  previewDeliveryPolicy,
  saveDeliveryPolicy,
} from './deliveryPolicy.api';
import { deliveryPolicyDiff } from './deliveryPolicyDraft';
import { type RoadPreview, roadQuote, type Simulation, simulatedPrice } from './deliveryPolicyPreview';

const POLICY = ['tenant', 'delivery-policy'];

/** Nothing is read before the record is chosen that the policy is for. */
export function useDeliveryPolicy({ scope, scopeId }: PolicyPlace) {
  return useSessionQuery({
    role: 'tenant',
    key: [...POLICY, scope, scopeId ?? ''],
    read: (session) => getDeliveryPolicy(session, { scope, scopeId }),
    needs: scope === 'TENANT' ? undefined : (scopeId ?? ''),
  });
}

/** Reads every policy again that is on view. */
export function useRefreshDeliveryPolicies() {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: POLICY });
}

/** The server's clock is known to the second. A version that it takes for a later one would not be in force yet. */
const now = () => new Date(serverNow() - 1000).toISOString();

/** Without a moment the version applies from now on. */
type PolicyWish = Omit<NewPolicyVersion, 'effectiveFrom'> & { effectiveFrom: string | null };

/** After a refusal the policies are left as they were read: a form that follows them would lose what stands in it. */
export function useSaveDeliveryPolicy() {
  return useCommand<PolicyWish, DeliveryPolicyRecord | undefined>({
    role: 'tenant',
    plan: (session, { effectiveFrom, ...intent }) => {
      const version = { ...intent, effectiveFrom: effectiveFrom ?? now() };
      return {
        record: `delivery policy ${version.scope} ${version.scopeId}`,
        intent: { ...intent, effectiveFrom },
        before: undefined,
        // Whatever was read since: the version that the person has seen is the one to replace.
        send: async () => {
          await saveDeliveryPolicy(session, version);
          // It is saved, also when nobody can say how it stands now.
          return getDeliveryPolicy(session, version).catch(() => undefined);
        },
        read: () => getDeliveryPolicy(session, version),
        isDone: (record) => record !== undefined && holds(record, version),
      };
    },
    show: (cache, record, { scope, scopeId }) => {
      if (record) cache.setQueriesData({ queryKey: [...POLICY, scope, scopeId ?? ''] }, record);
      void cache.invalidateQueries({ queryKey: POLICY });
    },
  });
}

/** A colleague may have saved the same policy, but not for the same moment. */
function holds({ history }: DeliveryPolicyRecord, { expectedVersion, policy, effectiveFrom }: NewPolicyVersion) {
  return history.some(
    (saved) =>
      saved.version > expectedVersion &&
      Date.parse(saved.effectiveFrom) === Date.parse(effectiveFrom) &&
      deliveryPolicyDiff(saved.policy, policy).length === 0,
  );
}

/** The versions before those that came with the policy. They are read a page at a time, when somebody asks for them. */
export function useOlderVersions(
  { scope, scopeId }: PolicyPlace,
  { latestVersion, nextBeforeVersion }: DeliveryPolicyRecord,
) {
  const tenant = useSession('tenant');
  const first = nextBeforeVersion ?? undefined;
  return useInfiniteQuery({
    // A new version pushes the others on.
    queryKey: ['tenant', 'delivery-policy-history', scope, scopeId, latestVersion, first, tenant?.id, tenant?.locale],
    queryFn: tenant ? ({ pageParam }) => getDeliveryPolicy(tenant, { scope, scopeId }, pageParam) : skipToken,
    initialPageParam: first,
    getNextPageParam: (page) => page.nextBeforeVersion,
    enabled: false,
  });
}

/** Asks anew whenever something else is wanted. */
export function usePriceSimulation(wanted: Simulation | undefined) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'delivery-price', JSON.stringify(wanted)],
    read: async (session) => wanted && simulatedPrice(await previewDeliveryPolicy(session, wanted)),
    enabled: wanted !== undefined,
  });
}

export function useRoadPreview() {
  const tenant = useSession('tenant');
  return useMutation({
    mutationFn: async (wanted: RoadPreview) => roadQuote(await previewDeliveryPolicy(requireUser(tenant), wanted)),
  });
}
