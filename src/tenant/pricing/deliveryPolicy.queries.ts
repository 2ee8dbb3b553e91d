import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useSessionQuery } from '../useSessionQuery';
import type { DeliveryPolicyRecord } from './deliveryPolicy';
import { getDeliveryPolicy, type NewPolicyVersion, type PolicyPlace, saveDeliveryPolicy } from './deliveryPolicy.api';
import { deliveryPolicyDiff } from './deliveryPolicyDraft';

const POLICY = ['tenant', 'delivery-policy'];

/** Nothing is read before the record is chosen that the policy is for. */
export function useDeliveryPolicy({ scope, scopeId }: PolicyPlace) {
  return useSessionQuery({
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

type PolicyWish = Omit<NewPolicyVersion, 'effectiveFrom'> & { effectiveFrom: string | null };

/**
 * Ends when the policies have been read again. After a refusal they are left as they were read: a form that follows them
 * would lose what stands in it.
 */
export function useSaveDeliveryPolicy() {
  const { user } = useAuth();
  const cache = useQueryClient();
  return useMutation({
    /** Without a moment the version applies from now on. */
    mutationFn: async ({ effectiveFrom, ...wish }: PolicyWish) => {
      const session = requireUser(user);
      const version = { ...wish, effectiveFrom: effectiveFrom ?? new Date(serverNow()).toISOString() };
      await settle<DeliveryPolicyRecord | undefined>({
        record: `delivery policy ${version.scope} ${version.scopeId}`,
        wish: { ...wish, effectiveFrom },
        before: undefined,
        // Whatever was read since: the version that the person has seen is the one to replace.
        send: async () => {
          await saveDeliveryPolicy(session, version);
          return undefined;
        },
        read: () => getDeliveryPolicy(session, version),
        isDone: (now) => now !== undefined && holds(now, version),
      });
    },
    onSuccess: () => cache.invalidateQueries({ queryKey: POLICY }),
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
