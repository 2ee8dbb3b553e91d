/*
 * Serves tickets to customers and drivers, who open and answer them, and to support agents, who
 * decide on them. The customer and driver routes share their handlers and differ in the role check
 * that they pass in. readableTicket hands out the record in the world itself, so what changeTicket
 * writes is at once visible to the other readers. Files travel separately: keepFile stores them
 * first and returns an address, which a later ticket or note then lists among its attachments.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { DAMASCUS } from '../accounts/places.ts';
import { TENANT } from '../accounts/tenant.ts';
import { pointOf } from '../checkout/addresses.ts';
import { quarterOf, storeAddress } from '../driver/missions.ts';
import { positionOf } from '../driver/rides.ts';
import { isWithDriver, type Order } from '../orders/orders.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readDocument } from '../server/uploads.ts';
import { customerOf, driverOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import {
  changeTicket,
  isOwnTicket,
  latestFirst,
  mayRead,
  newTicket,
  reporterOf,
  type Ticket,
  ticketPriorities,
  ticketStatuses,
} from './tickets.ts';

export const text = (longest: number) => z.string().trim().min(1).max(longest);
const file = z.strictObject({ name: text(255), url: z.string().startsWith('/api/documents/'), type: z.string() });
export const noteFiles = z.array(file).max(10);

const newTicketBody = z.strictObject({
  subject: text(200),
  description: text(10_000),
  priority: z.enum(ticketPriorities).optional(),
  category: z.string().optional(),
  attachments: noteFiles.optional(),
});

/**
 * The note is required here, so a customer or driver can't answer with files alone. There is no
 * status either: changeTicket works it out.
 */
const answerBody = z.strictObject({
  expectedUpdatedAt: z.iso.datetime(),
  updateNote: text(5_000),
  noteAttachments: noteFiles.optional(),
});

/**
 * The note becomes optional because a resolution text can take its place. The route checks which
 * of the two the chosen status needs.
 */
const caseBody = answerBody.extend({
  status: z.enum(ticketStatuses),
  updateNote: text(5_000).optional(),
  resolutionNotes: text(10_000).optional(),
});

/**
 * Tickets of customers and drivers, and of the platform's support agents. Stores and operators have routes of their
 * own.
 */
export const support = new Hono<SandboxEnv>()
  .get('/api/customer/support/tickets', (c) => c.json(ownTickets(c, customerOf)))
  .get('/api/driver/support/tickets', (c) => c.json(ownTickets(c, driverOf)))
  .get('/api/customer/support/tickets/:id', (c) => c.json(ownTicket(c, customerOf)))
  .get('/api/driver/support/tickets/:id', (c) => c.json(ownTicket(c, driverOf)))
  .post('/api/customer/support/tickets', (c) => writeTicket(c, customerOf))
  .post('/api/driver/support/tickets', (c) => writeTicket(c, driverOf))
  .patch('/api/customer/support/tickets/:id', (c) => answerTicket(c, customerOf))
  .patch('/api/driver/support/tickets/:id', (c) => answerTicket(c, driverOf))

  .get('/api/support/tickets', (c) => {
    const account = agentOf(c);
    // For an agent, mayRead leaves out the tickets of stores that have not been escalated.
    return c.json(latestFirst(c.var.world.support.tickets.filter((ticket) => mayRead(account, ticket))));
  })
  .get('/api/support/tickets/:id', (c) => {
    agentOf(c);
    return c.json(readableTicket(c));
  })
  .patch('/api/support/tickets/:id', async (c) => {
    const account = agentOf(c);
    const ticket = readableTicket(c);
    const { expectedUpdatedAt, ...change } = await readBody(c, caseBody);
    // Each status needs its own kind of text. RESOLVED with only an updateNote is refused, and so
    // is WAITING_CUSTOMER with only resolutionNotes.
    if (change.status === 'RESOLVED' && !change.resolutionNotes) refuse(422, 'Say how it was resolved.');
    if (change.status !== 'RESOLVED' && !change.updateNote) refuse(422, 'Write a note.');
    assertCurrent(ticket, expectedUpdatedAt);
    changeTicket(ticket, account, change, c.var.world.clock);
    return c.json(ticket);
  })
  .get('/api/support/tickets/:id/geography', (c) => {
    const { relatedOrderId } = readableTicket(c);
    // A ticket without an order has null here, which matches no order. geographyOf then answers
    // with null for all three places instead of failing.
    const order = c.var.world.orders.find(({ id }) => id === relatedOrderId);
    return c.json(geographyOf(order, c.var.world, viewerOf(c)));
  })

  .post('/api/customer/support/uploads', async (c) => {
    customerOf(c);
    const { url, name, type } = await keepFile(c);
    return c.json({ url, name, mime: type });
  })
  .post('/api/support/uploads', async (c) => {
    const { url, name, fields } = await keepFile(c);
    // resourceId comes from the form's text fields, which readFile accepts only when they stand
    // before the file.
    const ticket = c.var.world.support.tickets.find(({ id }) => id === fields.resourceId);
    if (fields.resourceType !== 'TICKET' || !ticket) return refuse(422, 'Say for which ticket it is.');
    if (!mayRead(caller(c).account, ticket)) refuse(403, 'This is the ticket of somebody else.');
    // The document's id is the last part of its address: /api/documents/abc gives abc.
    return c.json({ success: true, documentId: url.split('/').at(-1), url, fileName: name });
  });

/**
 * A check works by refusing the request. Its result is ignored, which is why customerOf and
 * driverOf fit here although they return different things.
 */
type RoleCheck = (c: Context<SandboxEnv>) => unknown;

function agentOf(c: Context<SandboxEnv>) {
  const { account } = caller(c);
  return account.role === 'SUPPORT' ? account : refuse(403, 'This account may not do that.');
}

function ownTickets(c: Context<SandboxEnv>, check: RoleCheck): Ticket[] {
  check(c);
  const { account } = caller(c);
  return latestFirst(c.var.world.support.tickets.filter((ticket) => isOwnTicket(account, ticket)));
}

/**
 * Finds the ticket named in the path. An unknown id gives 404, a ticket that the account may not
 * read gives 403. The result is the stored object, so callers must finish their checks before they
 * write to it.
 */
export function readableTicket(c: Context<SandboxEnv>): Ticket {
  const { world } = c.var;
  const ticket = world.support.tickets.find(({ id }) => id === c.req.param('id'));
  if (!ticket) return refuse(404, 'There is no such ticket.');
  return mayRead(caller(c).account, ticket) ? ticket : refuse(403, 'This is the ticket of somebody else.');
}

function ownTicket(c: Context<SandboxEnv>, check: RoleCheck): Ticket {
  check(c);
  return readableTicket(c);
}

/**
 * Keeps two people from overwriting each other. If both read version A and the first change makes
 * it B, the second still sends A and gets 409. The texts are compared as they are, so the app must
 * send updatedAt back unchanged, not as another spelling of the same time.
 */
export function assertCurrent({ updatedAt }: Ticket, expected: string): void {
  if (updatedAt !== expected) refuse(409, 'The ticket has changed.');
}

async function writeTicket(c: Context<SandboxEnv>, check: RoleCheck) {
  check(c);
  const { account } = caller(c);
  const { world } = c.var;
  const body = await readBody(c, newTicketBody);
  // reporterOf finds nothing for an account that lacks the id belonging to its role, and a ticket
  // without a reporter could not be matched to its owner later.
  const reporter = reporterOf(account) ?? refuse(403, 'This account writes no tickets.');
  // The body comes last, so a priority in it replaces the default of newTicket, and one left out
  // keeps it at medium. An account without a tenant writes to TENANT.
  const ticket = newTicket({ tenantId: account.tenantId ?? TENANT.id, ...reporter, ...body }, world.clock.text());
  world.support.tickets.push(ticket);
  return c.json(ticket);
}

async function answerTicket(c: Context<SandboxEnv>, check: RoleCheck) {
  const ticket = ownTicket(c, check);
  const { expectedUpdatedAt, ...change } = await readBody(c, answerBody);
  // Only CLOSED ends the conversation. An answer to a RESOLVED ticket is let through, and
  // changeTicket sets it back to OPEN.
  if (ticket.status === 'CLOSED') refuse(422, 'The ticket is closed.');
  assertCurrent(ticket, expectedUpdatedAt);
  changeTicket(ticket, caller(c).account, change, c.var.world.clock);
  return c.json(ticket);
}

/** Until a file is part of a ticket, only its uploader can open it. */
export async function keepFile(c: Context<SandboxEnv>) {
  const { account } = caller(c);
  const { file: sent, fields } = await readDocument(c);
  const url = `/api/documents/${crypto.randomUUID()}`;
  const bytes = new Uint8Array(await sent.arrayBuffer());
  // The uploader's account is kept with the bytes, because mayOpen compares it for as long as no
  // ticket lists the address.
  c.var.world.support.uploads.set(url, { accountId: account.id, type: sent.type, bytes });
  return { url, name: sent.name, type: sent.type, fields };
}

/** The destination, store and driver of an order. */
function geographyOf(order: Order | undefined, world: World, { language }: Viewer) {
  if (!order) return { destination: null, merchant: null, driver: null };
  const { address, driverId } = order;
  const store = world.stores.find(({ id }) => id === order.storeId);
  const driver = world.drivers.find(({ id }) => id === driverId);
  // Gives an empty object for an unknown point, so that spreading it adds no coordinates and the
  // rest of the record still goes out.
  const place = (point: { lat: number; lng: number } | null | undefined) =>
    point ? { latitude: point.lat, longitude: point.lng } : {};
  return {
    destination: {
      addressLine: `${address.street} ${address.houseNumber}`,
      locationLine: [address.city, address.region].join('، '),
      addressGeography: address.geography,
      ...place(pointOf(address)),
    },
    merchant: store
      ? {
          name: store.name[language],
          address: storeAddress(order, world, language),
          city: DAMASCUS.name[language],
          ...place(quarterOf(order, world)),
        }
      : null,
    driver: driver ? { name: driver.name, ...(isWithDriver(order) && place(positionOf(driver, world))) } : null,
  };
}
