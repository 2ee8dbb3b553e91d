/*
 * Lets a driver page through the invitations from stores and accept or decline them. Both routes
 * work on the shared world.memberships list and match by the account's email address, because an
 * invitation has no driver id until it is accepted. An answer changes the membership in place, and
 * once it is ACTIVE, noteOwnDriver can find it for the store's orders.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { DriverStoreMembership } from '../../src/driver/stores/memberships.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { driverOf, viewerOf } from '../server/viewer.ts';
import { modeOf } from './memberships.ts';
import { storeAddress } from './missions.ts';

const PAGE_SIZE = 5;
const answer = z.object({ id: z.string(), revision: z.number(), action: z.enum(['accept', 'decline']) });

/** The stores that have invited the signed-in driver. */
export const driverMemberships = new Hono<SandboxEnv>()
  .get('/api/driver/merchant-invitations', (c) => {
    driverOf(c);
    const { email } = caller(c).account;
    const { world } = c.var;
    const { language } = viewerOf(c);
    const own = world.memberships.filter((membership) => membership.email === email);
    // The cursor is an offset into the driver's own memberships. With seven of them, the first
    // page returns the cursor "5", and the second holds the last two and returns null.
    const start = Number(c.req.query('cursor') ?? 0);
    const end = start + PAGE_SIZE;
    return c.json({
      memberships: own.slice(start, end).map((membership) => {
        const { id, storeId, revision, status, acceptedAt, expiresAt } = membership;
        const store = world.stores.find((one) => one.id === storeId);
        return {
          id,
          revision,
          status,
          acceptedAt,
          expiresAt,
          mode: modeOf(membership, store),
          merchantName: store?.name[language] ?? '',
          address: storeAddress({ storeId }, world, language),
        };
      }) satisfies DriverStoreMembership[],
      nextCursor: end < own.length ? String(end) : null,
    });
  })
  .post('/api/driver/merchant-invitations', async (c) => {
    const driver = driverOf(c);
    const { clock, memberships } = c.var.world;
    const { id, revision, action } = await readBody(c, answer);
    const invitation = memberships.find((membership) => membership.id === id);
    if (!invitation) return refuse(404, 'There is no such invitation.');
    if (invitation.email !== caller(c).account.email) refuse(403, 'This invitation is for another driver.');
    // The status alone is not enough, because an invitation can be past its date and still be
    // INVITED.
    const isOpen = invitation.status === 'INVITED' && Date.parse(invitation.expiresAt ?? '') > clock.now();
    // A store that invites again raises the revision, so an answer to the earlier terms ends here
    // instead of accepting terms the driver has not seen.
    if (!isOpen || invitation.revision !== revision) refuse(409, 'The invitation has changed.');
    const isAccepted = action === 'accept';
    // Raising the revision makes a second answer with the old number fail. Declining adds neither
    // a driver id nor an acceptance time, since spreading false adds nothing.
    Object.assign(invitation, {
      status: isAccepted ? 'ACTIVE' : 'DECLINED',
      revision: revision + 1,
      ...(isAccepted && { driverId: driver.id, acceptedAt: clock.text() }),
    });
    return c.json({ success: true });
  });
