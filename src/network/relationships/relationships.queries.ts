import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { mobileSessionOwner } from '@/core/session/revision';
import { settle } from '@/core/settle';
import { useI18n } from '@/ui/language/I18nProvider';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import type { RelationshipOverview, TenantRelationship } from './relationships';
import {
  changeLinkStatus,
  getRelationships,
  type LinkStatus,
  type RequestDecision,
  requestRelationships,
  reviewRequest,
} from './relationships.api';

export type RelationshipRole = 'merchant' | 'tenant';

function useReader(role: RelationshipRole) {
  const { user } = useAuth();
  const { language } = useI18n();
  return {
    reader: user?.role === role ? { ...user, locale: language } : null,
    queryKey: ['merchant-relationships', mobileSessionOwner(user), role, language],
  };
}

/** Read again each time its screen comes to the front: the other side may have answered. */
export function useRelationships(role: RelationshipRole) {
  const { reader, queryKey } = useReader(role);
  const query = useQuery({ queryKey, queryFn: reader ? () => getRelationships(reader) : skipToken });
  useReadOnFocus(query.refetch);
  return query;
}

type Change = {
  record: string;
  wish: unknown;
  send: (session: MobileSession) => Promise<void>;
  isDone: (now: RelationshipOverview) => boolean;
};

/** Each is carried out once, and what is on view is read again, whatever has come of it. */
export function useRelationshipCommands(role: RelationshipRole) {
  const { reader, queryKey } = useReader(role);
  const cache = useQueryClient();

  async function change({ record, wish, send, isDone }: Change): Promise<void> {
    const session = requireUser(reader);
    try {
      await settle<RelationshipOverview | undefined>({
        record,
        wish,
        before: cache.getQueryData(queryKey),
        send: async (before) => {
          await send(session);
          return before;
        },
        read: async () => {
          const now = await getRelationships(session);
          cache.setQueryData(queryKey, now);
          return now;
        },
        isDone: (now) => now !== undefined && isDone(now),
      });
    } finally {
      await cache.invalidateQueries({ queryKey });
    }
  }

  return {
    request: (tenantIds: string[]) =>
      change({
        record: 'relationship requests',
        wish: tenantIds,
        send: (merchant) => requestRelationships(merchant, tenantIds),
        isDone: ({ requests, relationships }) =>
          tenantIds.every((tenantId) => {
            const isPending = requests.some((one) => one.tenantId === tenantId && one.status === 'PENDING');
            return isPending || relationships.some((link) => link.tenantId === tenantId);
          }),
      }),

    changeStatus: (link: TenantRelationship, status: LinkStatus) =>
      change({
        record: `relationship ${link.id}`,
        wish: status,
        send: (tenant) => changeLinkStatus(tenant, link, status),
        isDone: ({ relationships }) => relationships.some((one) => one.id === link.id && one.status === status),
      }),

    review: (requestId: string, decision: RequestDecision) =>
      change({
        record: `relationship request ${requestId}`,
        wish: decision,
        send: (tenant) => reviewRequest(tenant, requestId, decision),
        isDone: ({ requests }) => {
          const request = requests.find(({ id }) => id === requestId);
          if (request?.status !== decision.decision) return false;
          return decision.decision === 'APPROVED' || request.rejectionReason === decision.reason;
        },
      }),
  };
}
