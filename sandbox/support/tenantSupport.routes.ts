/*
 * Gives a tenant's team a desk for the tickets of its customers, drivers and stores, and for its
 * own requests to the platform. Both kinds are in the same list and are told apart by directionOf,
 * which also decides what a change may contain. Every route first requires the right to manage
 * tickets. Tickets are stored in their plain form and leave through deskRecord, which adds the
 * names for display.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { SupportStatus } from '../../src/business/support/ticket.ts';
import { scopeOf } from '../finance/merchantSettlements.routes.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { noteFiles, removeNewTicket, text } from './merchantSupport.routes.ts';
import { assertCurrent, keepFile, readableTicket } from './support.routes.ts';
import { changeTicket, isOwnTicket, latestFirst, newTicket, type Ticket, ticketStatuses } from './tickets.ts';

const RIGHT = 'manage:tickets';

const requestBody = z.strictObject({ subject: text(200), description: text(10_000) });

/**
 * Unlike in the store's form, both texts may be left out here, since most fields of this body
 * concern tickets that somebody else wrote. Escalation accepts only true, so it can't be taken
 * back through this route.
 */
const changeBody = requestBody.partial().extend({
  expectedUpdatedAt: z.iso.datetime(),
  status: z.enum(ticketStatuses).optional(),
  updateNote: text(5_000).optional(),
  resolutionNotes: text(10_000).optional(),
  noteAttachments: noteFiles.optional(),
  escalateToSuperAdmin: z.literal(true).optional(),
});

/** The operator's incoming tickets, and its requests to the platform. */
export const tenantSupport = new Hono<SandboxEnv>()
  .get('/api/tenant/support/tickets', (c) => {
    const { world } = c.var;
    const { direction } = c.req.query();
    // Without a direction in the query, both kinds are listed.
    const tickets = ticketsInScope(c).filter((ticket) => !direction || directionOf(ticket) === direction);
    return c.json({ tickets: latestFirst(tickets).map((ticket) => deskRecord(ticket, world, viewerOf(c))) });
  })
  .get('/api/tenant/support/stats', (c) => {
    // Uses the same scope as the list, so period and sourceType narrow the counts in the same way.
    const tickets = ticketsInScope(c);
    return c.json({
      incoming: countsOf(tickets.filter((ticket) => directionOf(ticket) === 'INCOMING')),
      escalation: countsOf(tickets.filter((ticket) => directionOf(ticket) === 'ESCALATION')),
    });
  })
  .get('/api/tenant/support/tickets/:id', (c) => answer(c, deskTicket(c)))
  .post('/api/tenant/support/tickets', async (c) => {
    const { world } = c.var;
    const tenantId = tenantIdOf(c, RIGHT);
    const body = await readBody(c, requestBody);
    // The tenant is both the operator in charge and the reporter. With sourceType TENANT,
    // newTicket marks the ticket as escalated from the start.
    const ticket = newTicket({ tenantId, sourceType: 'TENANT', sourceRefId: tenantId, ...body }, world.clock.text());
    world.support.tickets.push(ticket);
    return c.json({ ticket: deskRecord(ticket, world, viewerOf(c)) });
  })
  .patch('/api/tenant/support/tickets/:id', async (c) => {
    const ticket = deskTicket(c);
    const { expectedUpdatedAt, subject, description, ...change } = await readBody(c, changeBody);
    const isRequest = directionOf(ticket) === 'ESCALATION';
    if (isRequest && (change.status || change.resolutionNotes)) refuse(422, 'The platform decides on its requests.');
    // Texts can be edited only in the tenant's own request and only while it is NEW. A new subject
    // for a customer's ticket is refused, and so is one for a request that is already
    // UNDER_REVIEW.
    if ((subject || description) && !(isRequest && ticket.status === 'NEW')) refuse(422, 'Its texts stand.');
    if (change.status === 'RESOLVED' && !change.resolutionNotes) refuse(422, 'Say how it was resolved.');
    assertCurrent(ticket, expectedUpdatedAt);
    // Falls back to the present texts, because Object.assign would otherwise write undefined over
    // a text that the body left out.
    Object.assign(ticket, { subject: subject ?? ticket.subject, description: description ?? ticket.description });
    changeTicket(ticket, caller(c).account, change, c.var.world.clock);
    return answer(c, ticket);
  })
  .delete('/api/tenant/support/tickets/:id', (c) => {
    const ticket = deskTicket(c);
    if (directionOf(ticket) !== 'ESCALATION') refuse(422, 'This is the ticket of somebody else.');
    removeNewTicket(c, ticket);
    return c.json({ ok: true, id: ticket.id });
  })
  .post('/api/tenant/uploads/document', async (c) => {
    const tenantId = tenantIdOf(c, RIGHT);
    const { url, name, fields } = await keepFile(c);
    const isOwn = c.var.world.support.tickets.some(
      (ticket) => ticket.id === fields.resourceId && ticket.tenantId === tenantId,
    );
    if (fields.resourceType !== 'TICKET' || !isOwn) refuse(422, 'Say for which ticket it is.');
    return c.json({ success: true, documentId: url.split('/').at(-1), url, fileName: name });
  });

const directionOf = ({ sourceType }: Ticket) => (sourceType === 'TENANT' ? 'ESCALATION' : 'INCOMING');

function ticketsInScope(c: Context<SandboxEnv>): Ticket[] {
  const tenantId = tenantIdOf(c, RIGHT);
  const { from, to } = scopeOf(c);
  const { sourceType = 'ALL' } = c.req.query();
  // Times are compared as text, which needs from and to in the same format as createdAt. Both ends
  // belong to the period.
  return c.var.world.support.tickets.filter(
    (ticket) =>
      ticket.tenantId === tenantId &&
      (sourceType === 'ALL' || ticket.sourceType === sourceType) &&
      ticket.createdAt >= from &&
      ticket.createdAt <= to,
  );
}

function countsOf(tickets: Ticket[]) {
  // The four groups cover the nine values of ticketStatuses without overlap, so they add up to the
  // total. One OPEN, two WAITING_INTERNAL and one CLOSED ticket give total 4, new 1, inProgress 2
  // and resolved 1. A new status has to be added to one group.
  const countOf = (...statuses: SupportStatus[]) => tickets.filter(({ status }) => statuses.includes(status)).length;
  return {
    total: tickets.length,
    new: countOf('NEW', 'OPEN'),
    underReview: countOf('UNDER_REVIEW'),
    inProgress: countOf('IN_PROGRESS', 'WAITING_CUSTOMER', 'WAITING_THIRD_PARTY', 'WAITING_INTERNAL'),
    resolved: countOf('RESOLVED', 'CLOSED'),
  };
}

/**
 * Both calls are needed: mayRead only compares the tenant and knows nothing of the member's
 * rights.
 */
function deskTicket(c: Context<SandboxEnv>): Ticket {
  tenantIdOf(c, RIGHT);
  return readableTicket(c);
}

const answer = (c: Context<SandboxEnv>, ticket: Ticket) => c.json(deskRecord(ticket, c.var.world, viewerOf(c)));

/** Adds the names of the reporter and the store to a ticket. */
function deskRecord(ticket: Ticket, { accounts, orders, stores }: World, { language }: Viewer) {
  // The attachments are taken out of the record because the answer carries them under the name
  // noteAttachments.
  const { sourceRefId, attachments, ...record } = ticket;
  const reporter = accounts.find((account) => isOwnTicket(account, ticket));
  // A customer may have orders but no account. The name then comes from an order, while email and
  // phone stay undefined.
  const customer = orders.find(({ customerId }) => customerId === sourceRefId);
  const store = stores.find(({ id }) => id === sourceRefId);
  return {
    ...record,
    sourceRefId,
    direction: directionOf(ticket),
    noteAttachments: attachments,
    sourceDisplay: { name: reporter?.name ?? customer?.customerName, email: reporter?.email, phone: reporter?.phone },
    storeDisplay: store ? { id: store.id, name: store.name[language] } : null,
  };
}
