import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { loadsOf, navigationOf } from '../driver/missions.ts';
import { orderRecord } from '../orders/orderRecord.ts';
import { type Order, statusOf } from '../orders/orders.ts';
import { type Reader, stepTaken } from '../orders/steps.ts';
import { DAY, HOUR, timeText } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, driverOf, merchantStoreOf, tenantIdOf, viewerOf } from '../server/viewer.ts';
import { type Words, words } from '../server/words.ts';

const PAGE = 100;

const device = z.looseObject({ token: z.string().min(1) });

export const notifications = new Hono<SandboxEnv>()
  .post('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { deviceTokens } = c.var.world;
    const { token } = await readBody(c, device);
    const owner = deviceTokens.get(token) ?? account.id;
    if (owner !== account.id) refuse(409, 'Another account uses this device.', 'DEVICE_TOKEN_OWNERSHIP_CONFLICT');
    deviceTokens.set(token, account.id);
    return c.json({ success: true });
  })
  .patch('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { token } = await readBody(c, device);
    const isOwn = c.var.world.deviceTokens.get(token) === account.id;
    return isOwn ? c.json({ success: true }) : refuse(404, 'This device is not known.', 'DEVICE_TOKEN_NOT_FOUND');
  })
  .delete('/api/notifications/device-tokens', async (c) => {
    const { account } = caller(c);
    const { deviceTokens } = c.var.world;
    const { token } = await readBody(c, device);
    if (deviceTokens.get(token) === account.id) deviceTokens.delete(token);
    return c.json({ success: true });
  })

  .get('/api/:reader/notifications', (c) => {
    const [createdAt = '', id = ''] = c.req.query('before')?.split('~') ?? [];
    const inbox = inboxOf(c);
    const start = createdAt ? inbox.findIndex((one) => one.id === id && one.createdAt === createdAt) + 1 : 0;
    return c.json(inbox.slice(start, start + PAGE));
  })
  .get('/api/:reader/notifications/unread-count', (c) =>
    c.json({ count: inboxOf(c).filter(({ readAt }) => readAt === null).length }),
  )
  .get('/api/:reader/notifications/:id', (c) => c.json(findNotification(c)))
  .get('/api/:reader/notifications/:id/context', (c) => {
    const { world } = c.var;
    const { missionId } = findNotification(c).data;
    const load = loadsOf(world.orders).find(({ id }) => id === missionId);
    if (!load) return refuse(404, 'The message is about no mission.');
    const navigation = navigationOf(load, world, viewerOf(c).language);
    return c.json({ mission: { ...orderRecord(load.orders[0], world, viewerOf(c)), navigation } });
  })
  .post('/api/:reader/notifications/read-all', (c) => {
    const unread = inboxOf(c).filter(({ readAt }) => readAt === null);
    const readAt = c.var.world.clock.text();
    for (const { id } of unread) c.var.world.readNotifications.set(id, readAt);
    return c.json({ success: true, count: unread.length, readAt });
  })
  .post('/api/:reader/notifications/:id/read', (c) => {
    const notification = findNotification(c);
    const readAt = notification.readAt ?? c.var.world.clock.text();
    c.var.world.readNotifications.set(notification.id, readAt);
    return c.json({ success: true, id: notification.id, readAt });
  });

function findNotification(c: Context<SandboxEnv>) {
  const notification = inboxOf(c).find(({ id }) => id === c.req.param('id'));
  return notification ?? refuse(404, 'There is no such notification.');
}

type Message = { id: string; tenantId: string; type: string; title: Words; body: Words; at: string; data: Data };
type Data = { orderId?: string; missionId?: string; status?: string };

/** What a person has been told in the last weeks, newest first. What is older than a day has been read. */
function inboxOf(c: Context<SandboxEnv>) {
  const { reader, concerns } = readerOf(c);
  const { orders, readNotifications, clock } = c.var.world;
  const { language } = viewerOf(c);
  const now = clock.now();
  const messages = orders.filter(concerns).flatMap((order) => messagesAbout(order, reader));
  if (reader === 'driver') messages.push(...offersTo(driverOf(c).id, orders));
  return messages
    .filter(({ at }) => now - Date.parse(at) < 21 * DAY)
    .sort((one, other) => other.at.localeCompare(one.at))
    .map(({ at, title, body, ...message }) => ({
      ...message,
      title: title[language],
      body: body[language],
      createdAt: at,
      readAt:
        readNotifications.get(message.id) ?? (now - Date.parse(at) > DAY ? timeText(Date.parse(at) + HOUR) : null),
      recipientType: reader.toUpperCase(),
    }));
}

/** Messages are read off the orders, so an inbox never lags behind them. */
function messagesAbout(order: Order, reader: Reader): Message[] {
  return order.steps.flatMap(({ status, at }, index) => {
    const title = stepTaken(order, index)?.tells[reader];
    if (!title) return [];
    return {
      id: `${reader}-${order.id}-${index}`,
      tenantId: order.tenantId,
      type: `ORDER_${status}`,
      title,
      body: words(`الطلب رقم ${order.number}`, `Order ${order.number}`),
      at,
      data: { orderId: order.id, status: statusOf(order) },
    };
  });
}

function offersTo(driverId: string, orders: Order[]): Message[] {
  return loadsOf(orders.filter(({ mission }) => mission?.offeredTo.includes(driverId))).map(
    ({ id, offeredAt, orders: [first, ...others] }) => ({
      id: `driver-${id}`,
      tenantId: first.tenantId,
      type: 'MISSION_OFFERED',
      title: words('مهمة توصيل متاحة لك', 'A delivery is offered to you'),
      body: words(`عدد المتاجر: ${others.length + 1}`, `Stores to collect from: ${others.length + 1}`),
      at: offeredAt,
      data: { missionId: id },
    }),
  );
}

function readerOf(c: Context<SandboxEnv>): { reader: Reader; concerns: (order: Order) => boolean } {
  switch (c.req.param('reader')) {
    case 'customer': {
      const { id } = customerOf(c);
      return { reader: 'customer', concerns: ({ customerId }) => customerId === id };
    }
    case 'merchant': {
      const { id } = merchantStoreOf(c);
      return { reader: 'merchant', concerns: ({ storeId }) => storeId === id };
    }
    case 'driver': {
      const { id } = driverOf(c);
      return { reader: 'driver', concerns: ({ driverId }) => driverId === id };
    }
    case 'tenant': {
      const id = tenantIdOf(c);
      return { reader: 'tenant', concerns: ({ tenantId }) => tenantId === id };
    }
    default:
      caller(c);
      return refuse(404, 'There is no such inbox.');
  }
}
