/*
 * Lets an approved store open, read, change and delete its tickets to the tenant that it works
 * for. merchantStoreOf runs first on every route, and the routes for a single ticket reach it
 * through ownTicket. Changing and deleting also need the version that the app last saw, so an app
 * with an old copy gets a refusal instead of overwriting newer data.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, workspaceTenantId } from '../server/viewer.ts';
import { assertCurrent, readableTicket } from './support.routes.ts';
import { changeTicket, isOwnTicket, latestFirst, newTicket, type Ticket, ticketPriorities } from './tickets.ts';

export const text = (longest: number) => z.string().trim().min(1).max(longest);
export const noteFiles = z
  .array(z.strictObject({ name: text(255), url: z.string().startsWith('/api/documents/'), type: z.string() }))
  .max(10);

const texts = {
  subject: text(200),
  description: text(10_000),
  relatedOrderId: text(191).optional(),
};

const newTicketBody = z.strictObject({
  ...texts,
  category: z.enum(['CATALOG', 'ORDER', 'BILLING', 'STORE', 'TECHNICAL']),
  priority: z.enum(ticketPriorities),
});

/**
 * Subject and description are required in every change, since the route writes all three texts
 * back to the ticket and not just the edited one.
 */
const updateBody = z.strictObject({
  ...texts,
  expectedUpdatedAt: z.iso.datetime(),
  updateNote: text(5_000).optional(),
  noteAttachments: noteFiles.optional(),
});

/** Tickets of stores to their operator. */
export const merchantSupport = new Hono<SandboxEnv>()
  .get('/api/merchant/support/tickets', (c) => {
    merchantStoreOf(c);
    const { account } = caller(c);
    return c.json(latestFirst(c.var.world.support.tickets.filter((ticket) => isOwnTicket(account, ticket))));
  })
  .get('/api/merchant/support/tickets/:id', (c) => c.json(ownTicket(c)))
  .post('/api/merchant/support/tickets', async (c) => {
    const { id } = merchantStoreOf(c);
    const tenantId = workspaceTenantId(c);
    const { world } = c.var;
    const body = await readBody(c, newTicketBody);
    // The body is spread last and would win over the fields before it. The strict schema prevents
    // that, because it refuses keys such as tenantId or status.
    const ticket = newTicket({ tenantId, sourceType: 'MERCHANT', sourceRefId: id, ...body }, world.clock.text());
    world.support.tickets.push(ticket);
    return c.json(ticket);
  })
  .patch('/api/merchant/support/tickets/:id', async (c) => {
    const ticket = ownTicket(c);
    const { expectedUpdatedAt, subject, description, relatedOrderId, ...answer } = await readBody(c, updateBody);
    assertCurrent(ticket, expectedUpdatedAt);
    // All checks come before Object.assign, because ticket is the record in the world itself and a
    // refusal after the first write would leave it half changed.
    if (!['NEW', 'UNDER_REVIEW'].includes(ticket.status)) refuse(422, 'Nobody has asked for more.');
    // The app leaves out an order that the store has taken off the ticket.
    Object.assign(ticket, { subject, description, relatedOrderId });
    changeTicket(ticket, caller(c).account, answer, c.var.world.clock);
    return c.json(ticket);
  })
  .delete('/api/merchant/support/tickets/:id', (c) => {
    const ticket = ownTicket(c);
    removeNewTicket(c, ticket);
    return c.json({ ok: true, id: ticket.id });
  });

/**
 * The role check alone doesn't tell whose ticket it is. For a store's account, mayRead inside
 * readableTicket compares the reporter.
 */
function ownTicket(c: Context<SandboxEnv>): Ticket {
  merchantStoreOf(c);
  return readableTicket(c);
}

/** A ticket can be deleted while it is new. */
export function removeNewTicket(c: Context<SandboxEnv>, ticket: Ticket): void {
  const { support } = c.var.world;
  assertCurrent(ticket, c.req.query('expectedUpdatedAt') ?? '');
  if (ticket.status !== 'NEW') refuse(422, 'Somebody is working on the ticket.');
  // Compares by identity, so the ticket must be the object from the world's list and not a copy.
  support.tickets = support.tickets.filter((other) => other !== ticket);
}
