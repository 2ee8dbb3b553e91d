import { z } from 'zod';
import { listOf } from '@/core/listOf';
import { serverNow } from '@/core/serverClock';

const membershipSchema = z.object({
  id: z.string(),
  /** Goes back to the server unchanged. */
  revision: z.unknown().optional(),
  status: z.string(),
  merchantName: z.string(),
  address: z.string().nullish(),
  /** Who pays the driver: the platform directly, or the store. */
  mode: z.string().nullish(),
  acceptedAt: z.string().nullish(),
  expiresAt: z.string().nullish(),
});

/** A store's invitation to a driver, and what became of it. */
export type DriverStoreMembership = z.infer<typeof membershipSchema>;

export const membershipPageSchema = z.object({
  memberships: listOf(membershipSchema),
  nextCursor: z.string().nullish(),
});

export type DriverStoreMembershipPage = z.infer<typeof membershipPageSchema>;

export type InvitationAnswer = 'accept' | 'decline';

export function canRespondToStoreInvitation(
  { status, expiresAt }: Pick<DriverStoreMembership, 'status' | 'expiresAt'>,
  now = serverNow(),
): boolean {
  return status === 'INVITED' && Date.parse(expiresAt ?? '') > now;
}

export const membershipTabs = ['invited', 'active', 'history'] as const;
export type MembershipTab = (typeof membershipTabs)[number];

export function membershipTab({ status }: Pick<DriverStoreMembership, 'status'>): MembershipTab {
  if (status === 'INVITED') return 'invited';
  return status === 'ACTIVE' ? 'active' : 'history';
}
