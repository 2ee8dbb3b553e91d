/*
 * Serves the inboxes over HTTP and keeps the phones registered for them. The path names a kind of
 * reader, readerOf turns it and the caller into a Person, and inboxOf derives that person's
 * messages in the caller's language, with a read time on each. Single messages are looked up in
 * that same inbox, so the id of somebody else's message gives 404. Read marks are kept by message
 * id alone, so accounts that share an inbox share its marks too.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { missionsOf, navigationOf, offerOf } from '../driver/missions.ts';
import { orderRecord } from '../orders/orderRecord.ts';
import { DAY, HOUR, timeText } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, driverOf, merchantStoreOf, tenantIdOf, viewerOf } from '../server/viewer.ts';
import { messagesTo, type Person, personOf } from './messages.ts';
import { registerDevice } from './pushes.routes.ts';

const PAGE = 100;

const device = z.looseObject({ token: z.string().min(1) });
const registration = device.extend({ locale: z.enum(['ar', 'en']) });

/**
 * Hono tries routes in the order of registration, so `unread-count` has to stand before `:id`,
 * which would take it for a message id.
 */
export const notifications = new Hono<SandboxEnv>()
  .post('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { token, locale } = await readBody(c, registration);
    // An unknown token counts as the caller's own. The same account may register a token again,
    // for instance to change the language.
    const owner = c.var.world.devices.get(token)?.accountId ?? account.id;
    if (owner !== account.id) refuse(409, 'Another account uses this device.', 'DEVICE_TOKEN_OWNERSHIP_CONFLICT');
    registerDevice(c.var.world, token, { account, language: locale });
    return c.json({ success: true });
  })
  .patch('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { token } = await readBody(c, device);
    // Changes nothing: the answer tells a phone whether it is still registered for this account.
    const isOwn = c.var.world.devices.get(token)?.accountId === account.id;
    return isOwn ? c.json({ success: true }) : refuse(404, 'This device is not known.', 'DEVICE_TOKEN_NOT_FOUND');
  })
  .delete('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { devices } = c.var.world;
    const { token } = await readBody(c, device);
    if (devices.get(token)?.accountId !== account.id) {
      refuse(404, 'This device is not known.', 'DEVICE_TOKEN_NOT_FOUND');
    }
    devices.delete(token);
    return c.json({ success: true });
  })

  .get('/api/:reader/notifications', (c) => {
    const [createdAt = '', id = ''] = c.req.query('before')?.split('~') ?? [];
    const inbox = inboxOf(c);
    // The cursor names the last message already seen. If that is at index 99, the next page starts
    // at 100. A message that is no longer in the inbox gives -1 + 1 = 0, the first page.
    const start = createdAt ? inbox.findIndex((one) => one.id === id && one.createdAt === createdAt) + 1 : 0;
    return c.json(inbox.slice(start, start + PAGE));
  })
  .get('/api/:reader/notifications/unread-count', (c) =>
    c.json({ count: inboxOf(c).filter(({ readAt }) => readAt === null).length }),
  )
  .get('/api/:reader/notifications/:id', (c) => c.json(findNotification(c)))
  .get('/api/:reader/notifications/:id/context', (c) => {
    const { missionId, promotionId } = findNotification(c).data;
    return c.json(promotionId ? { promotion: promotionOf(c, promotionId) } : { mission: missionOf(c, missionId) });
  })
  .post('/api/:reader/notifications/read-all', (c) => {
    const unread = inboxOf(c).filter(({ readAt }) => readAt === null);
    const readAt = c.var.world.clock.text();
    for (const { id } of unread) c.var.world.readNotifications.set(id, readAt);
    return c.json({ success: true, count: unread.length, readAt });
  })
  .post('/api/:reader/notifications/:id/read', (c) => {
    const notification = findNotification(c);
    // A second reading keeps the first time. For a message that counts as read by its age, the
    // worked-out time is stored.
    const readAt = notification.readAt ?? c.var.world.clock.text();
    c.var.world.readNotifications.set(notification.id, readAt);
    return c.json({ success: true, id: notification.id, readAt });
  });

function missionOf(c: Context<SandboxEnv>, missionId: string | undefined) {
  const { world } = c.var;
  const viewer = viewerOf(c);
  const mission = missionsOf(world.orders).find(({ id }) => id === missionId);
  if (!mission) return refuse(404, 'The message is about no mission.');
  const navigation = navigationOf(mission, world, viewer.language);
  // The first order stands for the whole mission in the record; stops, count and expiry are those
  // of the mission.
  return {
    ...orderRecord(mission.orders[0], world, viewer),
    merchantNames: navigation.stops.map(({ name }) => name).join(viewer.language === 'ar' ? '، ' : ', '),
    orderCount: mission.orders.length,
    expiresAt: offerOf(mission, world.clock.now()).expiresAt,
    navigation,
  };
}

function promotionOf(c: Context<SandboxEnv>, promotionId: string) {
  const { offers, stores } = c.var.world;
  const { language } = viewerOf(c);
  // The lines below rely on refuse not returning.
  const offer = offers.find(({ id }) => id === promotionId) ?? refuse(404, 'There is no such offer.');
  return {
    id: offer.id,
    merchantName: stores.find(({ id }) => id === offer.storeId)?.name[language],
    currency: 'SYP',
    ...offer.benefit,
    minSubtotalMinor: offer.minSubtotalMinor,
    startAt: offer.startsAt,
    endAt: offer.endsAt,
  };
}

function findNotification(c: Context<SandboxEnv>) {
  const notification = inboxOf(c).find(({ id }) => id === c.req.param('id'));
  return notification ?? refuse(404, 'There is no such notification.');
}

/** The caller's inbox. Messages older than a day count as read. */
function inboxOf(c: Context<SandboxEnv>) {
  const { world } = c.var;
  const { language } = viewerOf(c);
  const now = world.clock.now();
  const person = readerOf(c);
  if (!person) return [];
  // A stored mark wins. Without one, a message from 30 hours ago counts as read one hour after it
  // was written, while one from 20 hours ago has null and is unread.
  return messagesTo(person, world).map(({ at, title, body, ...message }) => ({
    ...message,
    title: title[language],
    body: body[language],
    createdAt: at,
    readAt:
      world.readNotifications.get(message.id) ?? (now - Date.parse(at) > DAY ? timeText(Date.parse(at) + HOUR) : null),
    recipientType: person.reader.toUpperCase(),
  }));
}

/** Recipient whose inbox is asked for. Undefined for the superadmin, who gets no messages here. */
function readerOf(c: Context<SandboxEnv>): Person | undefined {
  switch (c.req.param('reader')) {
    case 'customer':
      return { reader: 'customer', id: customerOf(c).id };
    case 'merchant':
      return { reader: 'merchant', id: merchantStoreOf(c).id };
    case 'driver':
      return { reader: 'driver', id: driverOf(c).id };
    case 'tenant':
      return { reader: 'tenant', id: tenantIdOf(c) };
    default:
      // Lets in a path that spells the caller's own role, such as `support` for SUPPORT. Any other
      // name gets 404, so nobody reaches the inbox of another role this way.
      if (c.req.param('reader')?.toUpperCase() === caller(c).account.role) return personOf(caller(c).account);
      return refuse(404, 'There is no such inbox.');
  }
}
