import { type InfiniteData, skipToken, useInfiniteQuery, useMutation, useQueryClient } from '@tanstack/react-query';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useDriverUser } from '../driver.queries';
import type { DriverStoreMembership, DriverStoreMembershipPage, InvitationAnswer } from './memberships';
import { answerInvitation, findMembership, getMembershipPage } from './memberships.api';

const MEMBERSHIPS = ['driver-store-memberships'];
const FRESH_MS = 15_000;

export function useStoreMemberships() {
  const driver = useDriverUser();
  return useInfiniteQuery({
    queryKey: [...MEMBERSHIPS, driver?.id, driver?.tenantId],
    queryFn: driver ? ({ pageParam }) => getMembershipPage(driver, pageParam) : skipToken,
    initialPageParam: '',
    getNextPageParam: ({ nextCursor }) => nextCursor || undefined,
    select: ({ pages }) => pages.flatMap(({ memberships }) => memberships),
    staleTime: FRESH_MS,
  });
}

type Response = { invitation: DriverStoreMembership; action: InvitationAnswer };

/** The screen reads its list again, between closing what is open over it and saying what became of the answer. */
export function useRespondToInvitation() {
  const driver = useDriverUser();
  const cache = useQueryClient();

  const show = (membership: DriverStoreMembership) =>
    cache.setQueriesData<InfiniteData<DriverStoreMembershipPage>>(
      { queryKey: MEMBERSHIPS },
      (list) => list && { ...list, pages: list.pages.map((page) => withMembership(page, membership)) },
    );

  return useMutation({
    mutationFn: async ({ invitation, action }: Response) => {
      const session = requireUser(driver);
      const wanted = action === 'accept' ? 'ACTIVE' : 'DECLINED';
      await settle<DriverStoreMembership | undefined>({
        record: `invitation ${invitation.id}`,
        wish: action,
        before: invitation,
        send: async (before = invitation) => {
          await answerInvitation(session, before, action);
          return { ...before, status: wanted };
        },
        read: async () => {
          const now = await findMembership(session, invitation.id);
          if (now) show(now);
          return now;
        },
        isDone: (now) => now?.status === wanted,
      });
    },
  });
}

function withMembership(page: DriverStoreMembershipPage, changed: DriverStoreMembership): DriverStoreMembershipPage {
  return { ...page, memberships: page.memberships.map((known) => (known.id === changed.id ? changed : known)) };
}
