import { type InfiniteData, skipToken, useInfiniteQuery } from '@tanstack/react-query';
import { useCommand } from '@/ui/commands/useCommand';
import { useDriverUser } from '../driver.queries';
import type { DriverStoreMembership, DriverStoreMembershipPage, InvitationAnswer } from './memberships';
import { answerInvitation, findMembership, getMembershipPage } from './memberships.api';

const MEMBERSHIPS = ['driver-store-memberships'];

export function useStoreMemberships() {
  const driver = useDriverUser();
  return useInfiniteQuery({
    queryKey: [...MEMBERSHIPS, driver?.id, driver?.tenantId],
    queryFn: driver ? ({ pageParam }) => getMembershipPage(driver, pageParam) : skipToken,
    initialPageParam: '',
    getNextPageParam: ({ nextCursor }) => nextCursor || undefined,
    select: ({ pages }) => pages.flatMap(({ memberships }) => memberships),
  });
}

type Response = { invitation: DriverStoreMembership; action: InvitationAnswer };

/** Accepts or declines a store's invitation. */
export function useRespondToInvitation() {
  return useCommand<Response, DriverStoreMembership | undefined>({
    role: 'driver',
    plan: (driver, { invitation, action }) => {
      const wanted = action === 'accept' ? 'ACTIVE' : 'DECLINED';
      return {
        record: `invitation ${invitation.id}`,
        intent: action,
        before: invitation,
        send: async (before = invitation) => {
          await answerInvitation(driver, before, action);
          return { ...before, status: wanted };
        },
        read: () => findMembership(driver, invitation.id),
        isDone: (now) => now?.status === wanted,
      };
    },
    show: (cache, membership) =>
      membership &&
      cache.setQueriesData<InfiniteData<DriverStoreMembershipPage>>(
        { queryKey: MEMBERSHIPS },
        (list) => list && { ...list, pages: list.pages.map((page) => withMembership(page, membership)) },
      ),
    changes: () => [MEMBERSHIPS],
  });
}

function withMembership(page: DriverStoreMembershipPage, changed: DriverStoreMembership): DriverStoreMembershipPage {
  return { ...page, memberships: page.memberships.map((known) => (known.id === changed.id ? changed : known)) };
}
