import { skipToken, useMutation, useQueryClient } from '@tanstack/react-query';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/guard';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadInPages } from '@/ui/reads/useRead';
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
import { type RoadPreview, roadAnswer, type Simulation, simulatedPrice } from './deliveryPolicyPreview';

const POLICY = ['tenant', 'delivery-policy'];

/** The policy of a place. Nothing is read until the place is chosen. */
export function useDeliveryPolicy({ scope, scopeId }: PolicyPlace) {
  return useSessionQuery({
    role: 'tenant',
    key: [...POLICY, scope, scopeId ?? ''],
    read: (session) => getDeliveryPolicy(session, { scope, scopeId }),
    needs: scope === 'TENANT' ? undefined : (scopeId ?? ''),
  });
}

/** Returns a function that reads all policies on view again. */
export function useRefreshDeliveryPolicies() {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: POLICY });
}

/**
 * The current time, one second early. The server's clock is known only to the second, and a version that starts in the
 * future would not be in force yet.
 */
const now = () => new Date(serverNow() - 1000).toISOString();

/** A version to save. `effectiveFrom` is null if it takes effect at once. */
type PolicyVersionInput = Omit<NewPolicyVersion, 'effectiveFrom'> & { effectiveFrom: string | null };

/**
 * Saves a new version of a policy. After a refusal the cached policy stays as it is: the form builds on it, and would
 * lose values that were typed.
 */
export function useSaveDeliveryPolicy() {
  return useCommand<PolicyVersionInput, DeliveryPolicyRecord | undefined>({
    role: 'tenant',
    plan: (session, { effectiveFrom, ...intent }) => {
      const version = { ...intent, effectiveFrom: effectiveFrom ?? now() };
      return {
        record: `delivery policy ${version.scope} ${version.scopeId}`,
        intent: { ...intent, effectiveFrom },
        before: undefined,
        // Replaces the version that the user has seen, even if a newer one has been read since: the server then
        // refuses.
        send: async () => {
          await saveDeliveryPolicy(session, version);
          // The version is saved, even if the policy cannot be read again.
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

/**
 * Whether this version has been saved. A colleague may have saved the same values, but not with the same start time.
 */
function holds({ history }: DeliveryPolicyRecord, { expectedVersion, policy, effectiveFrom }: NewPolicyVersion) {
  return history.some(
    (saved) =>
      saved.version > expectedVersion &&
      Date.parse(saved.effectiveFrom) === Date.parse(effectiveFrom) &&
      deliveryPolicyDiff(saved.policy, policy).length === 0,
  );
}

/** The versions before those that came with the policy, read a page at a time on request. */
export function useOlderVersions(
  { scope, scopeId }: PolicyPlace,
  { latestVersion, nextBeforeVersion }: DeliveryPolicyRecord,
) {
  const tenant = useSession('tenant');
  const first = nextBeforeVersion ?? undefined;
  return useReadInPages({
    // A new version shifts all pages, so the latest version is part of the key.
    queryKey: ['tenant', 'delivery-policy-history', scope, scopeId, latestVersion, first, tenant?.id, tenant?.locale],
    queryFn: tenant ? ({ pageParam }) => getDeliveryPolicy(tenant, { scope, scopeId }, pageParam) : skipToken,
    initialPageParam: first,
    getNextPageParam: (page) => page.nextBeforeVersion,
    enabled: false,
  });
}

/** The price for these inputs, read again whenever they change. */
export function usePriceSimulation(wanted: Simulation | undefined) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'delivery-price', JSON.stringify(wanted)],
    read: async (session) => wanted && previewDeliveryPolicy(session, wanted, simulatedPrice),
    enabled: wanted !== undefined,
    // The inputs hold the whole policy, so their price stays the same.
    staleTime: 'static',
  });
}

export function useRoadPreview() {
  const tenant = useSession('tenant');
  return useMutation({
    mutationFn: async (wanted: RoadPreview) => {
      const { quote } = await previewDeliveryPolicy(requireUser(tenant), wanted, roadAnswer);
      if (!quote) throw new Error('INVALID_ROUTE_QUOTE');
      return quote;
    },
  });
}
