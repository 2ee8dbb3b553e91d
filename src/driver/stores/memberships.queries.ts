import { skipToken, useInfiniteQuery, useMutation } from '@tanstack/react-query';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useDriverUser } from '../driver.queries';
import type { DriverStoreMembership, InvitationAnswer } from './memberships';
import { answerInvitation, findMembership, getMembershipPage } from './memberships.api';

const FRESH_MS = 15_000;

export function useStoreMemberships() {
  const driver = useDriverUser();
  return useInfiniteQuery({
    queryKey: ['driver-store-memberships', driver?.id, driver?.tenantId],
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
        read: () => findMembership(session, invitation.id),
        isDone: (now) => now?.status === wanted,
      });
    },
  });
}
