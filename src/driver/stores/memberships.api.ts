/*
 * Reads the driver's store memberships page by page and posts the answer to an invitation, all on
 * one path and in the name of the given session.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  type DriverStoreMembership,
  type DriverStoreMembershipPage,
  type InvitationAnswer,
  membershipPageSchema,
} from './memberships';

const path = '/api/driver/merchant-invitations';

/** One page of the driver's invitations and stores. The first page has an empty cursor. */
export async function getMembershipPage(driver: MobileSession, cursor: string): Promise<DriverStoreMembershipPage> {
  return http({ path, query: cursor ? { cursor } : {}, ...call(driver), answer: membershipPageSchema });
}

/**
 * Looks through the pages in order, one request each, and stops at the first match. A null,
 * missing or empty cursor ends the search with `undefined`.
 */
export async function findMembership(driver: MobileSession, id: string): Promise<DriverStoreMembership | undefined> {
  let cursor: string | null | undefined = '';
  do {
    const page: DriverStoreMembershipPage = await getMembershipPage(driver, cursor);
    const found = page.memberships.find((membership) => membership.id === id);
    if (found) return found;
    cursor = page.nextCursor;
  } while (cursor);
  return undefined;
}

/**
 * Sends back the `revision` that came with the invitation, which ties the answer to the terms that
 * were read.
 */
export async function answerInvitation(
  driver: MobileSession,
  { id, revision }: DriverStoreMembership,
  action: InvitationAnswer,
): Promise<void> {
  await http({ method: 'POST', path, ...call(driver), body: { id, revision, action } });
}
