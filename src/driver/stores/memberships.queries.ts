/*
 * Connects the membership requests to the query cache: one hook reads the list in pages, the other
 * answers an invitation and writes the outcome into the cached pages.
 */
import { type InfiniteData, skipToken, useQueryClient } from '@tanstack/react-query';
import { useCommand } from '@/ui/commands/useCommand';
import { useReadInPages } from '@/ui/reads/useRead';
import { useDriverUser } from '../driver.queries';
import type { DriverStoreMembership, DriverStoreMembershipPage, InvitationAnswer } from './memberships';
import { answerInvitation, findMembership, getMembershipPage } from './memberships.api';

/**
 * The lists add the driver and tenant to this key. Used alone it is a prefix that matches them
 * all.
 */
const MEMBERSHIPS = ['driver-store-memberships'];

export function useStoreMemberships() {
  const driver = useDriverUser();
  return useReadInPages({
    queryKey: [...MEMBERSHIPS, driver?.id, driver?.tenantId],
    queryFn: driver ? ({ pageParam }) => getMembershipPage(driver, pageParam) : skipToken,
    initialPageParam: '',
    // An empty cursor counts as the end, too. Passed on, it would ask for the first page again.
    getNextPageParam: ({ nextCursor }) => nextCursor || undefined,
    select: ({ pages }) => pages.flatMap(({ memberships }) => memberships),
  });
}

type Response = { invitation: DriverStoreMembership; action: InvitationAnswer };

/** Accepts or declines a store's invitation, on the terms that it had in `invitation`. */
export function useRespondToInvitation() {
  const cache = useQueryClient();
  // Replaces the row in each cached page that has it and passes the membership on. A membership
  // that is in no page is not added.
  function display(membership: DriverStoreMembership | undefined) {
    if (!membership) return undefined;
    cache.setQueriesData<InfiniteData<DriverStoreMembershipPage>>(
      { queryKey: MEMBERSHIPS },
      (list) => list && { ...list, pages: list.pages.map((page) => withMembership(page, membership)) },
    );
    return membership;
  }

  return useCommand<Response, DriverStoreMembership | undefined>({
    role: 'driver',
    // The goal is a status: accepting is done once the membership reads ACTIVE, and declining once
    // it reads DECLINED, whichever attempt brought that about.
    plan: (driver, { invitation, action }) => {
      const wanted = action === 'accept' ? 'ACTIVE' : 'DECLINED';
      return {
        record: `invitation ${invitation.id}`,
        intent: action,
        before: invitation,
        // The server's answer has no membership in it, so the new one is the invitation with the
        // wanted status. Its other fields, `revision` and `acceptedAt` included, stay as they
        // were.
        send: async () => {
          await answerInvitation(driver, invitation, action);
          return display({ ...invitation, status: wanted });
        },
        read: async () => display(await findMembership(driver, invitation.id)),
        isDone: (now) => now?.status === wanted,
      };
    },
    changes: () => [MEMBERSHIPS],
  });
}

function withMembership(page: DriverStoreMembershipPage, changed: DriverStoreMembership): DriverStoreMembershipPage {
  return { ...page, memberships: page.memberships.map((known) => (known.id === changed.id ? changed : known)) };
}
