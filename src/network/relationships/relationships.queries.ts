/*
 * Gives screens the relationship overview and the commands that change it. Every command becomes a
 * `Change`, which one shared `useCommand` plan sends, follows with a new read of the overview, and
 * judges by that overview. The outcome is thus decided by what the server now lists, not only by
 * the answer to the command. Reads, commands and the conflict error all use one query key.
 */
import { beforeSending } from '@/core/apiError';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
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

/**
 * The query, `shownBy` and `ChangedMeanwhileError` must name the same key, or a command would work
 * on another cache entry than the one on screen.
 */
const RELATIONSHIPS = ['merchant-relationships'];

export function useRelationships(role: RelationshipRole, refetchInterval?: number) {
  return useSessionQuery({ role, key: RELATIONSHIPS, read: getRelationships, refetchInterval });
}

/**
 * What differs between the commands. `record` names the thing being changed, `intent` what is
 * wanted of it, and `isDone` tells from a fresh overview whether that has come about.
 */
type Change = {
  record: string;
  intent: unknown;
  send: (session: MobileSession) => Promise<void>;
  isDone: (now: RelationshipOverview) => boolean;
};

export function useRelationshipCommands(role: RelationshipRole) {
  const { mutateAsync: change } = useCommand<Change, RelationshipOverview | undefined>({
    role,
    shownBy: RELATIONSHIPS,
    endsWithRead: true,
    plan: (session, { record, intent, send, isDone }, shown) => ({
      record,
      intent,
      before: shown,
      // The server answers with no overview, so the one from before the command is handed back.
      // The new one comes from `read`.
      send: async (before) => {
        await send(session);
        return before;
      },
      read: () => getRelationships(session),
      // `before` is undefined if no overview had been read yet, and that must not count as done.
      isDone: (now) => now !== undefined && isDone(now),
    }),
  });

  return {
    request: (tenantIds: string[]) =>
      change({
        record: 'relationship requests',
        intent: tenantIds,
        send: (merchant) => requestRelationships(merchant, tenantIds),
        // Done when each chosen tenant has either a pending request or a link, whatever the link's
        // status. With tenants A and B, a pending request for A and a link to B are enough. An old
        // rejected request for A would not be.
        isDone: ({ requests, relationships }) =>
          tenantIds.every((tenantId) => {
            const isPending = requests.some((one) => one.tenantId === tenantId && one.status === 'PENDING');
            return isPending || relationships.some((link) => link.tenantId === tenantId);
          }),
      }),

    changeStatus: (link: TenantRelationship, status: LinkStatus) =>
      change({
        record: `relationship ${link.id}`,
        intent: status,
        send: (tenant) => changeLinkStatus(tenant, link, status),
        // Both id and status must match, so a link that is gone from the overview does not count
        // as changed.
        isDone: ({ relationships }) => relationships.some((one) => one.id === link.id && one.status === status),
      }),

    review: (requestId: string, decision: RequestDecision) =>
      change({
        record: `relationship request ${requestId}`,
        intent: decision,
        send: async (tenant) => {
          // If a colleague has approved the request with another markup, the overview after this command would look as
          // if this decision had been saved.
          const overview = await beforeSending(getRelationships(tenant));
          // A request missing from the overview gives undefined here and is refused like one
          // already decided. The error takes the fresh overview along with its key.
          if (overview.requests.find(({ id }) => id === requestId)?.status !== 'PENDING') {
            throw new ChangedMeanwhileError([RELATIONSHIPS, overview]);
          }
          await reviewRequest(tenant, requestId, decision);
        },
        // An approval is known by its status alone, because the overview does not tell the markup.
        // That is why `send` insists on PENDING first. A rejection must also show the same reason:
        // one by a colleague with other words is not this decision.
        isDone: ({ requests }) => {
          const request = requests.find(({ id }) => id === requestId);
          if (request?.status !== decision.decision) return false;
          return decision.decision === 'APPROVED' || sameText(request.rejectionReason, decision.reason);
        },
      }),
  };
}
