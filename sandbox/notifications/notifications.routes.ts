import { type Context, Hono } from 'hono';
import { type Order, statusOf } from '../orders/orders.ts';
import { type Reader, stepTaken } from '../orders/steps.ts';
import { DAY, HOUR, timeText } from '../server/clock.ts';
import { caller, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, driverOf, merchantStoreOf, tenantIdOf, viewerOf } from '../server/viewer.ts';

const PAGE = 100;

export const notifications = new Hono<SandboxEnv>()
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

/**
 * What a person has been told in the last weeks, newest first. What is older than a day has been read. An inbox is read
 * off the orders, so it never lags behind them.
 */
function inboxOf(c: Context<SandboxEnv>) {
  const { reader, concerns } = readerOf(c);
  const { orders, readNotifications, clock } = c.var.world;
  const { language } = viewerOf(c);
  const now = clock.now();
  return orders
    .filter(concerns)
    .flatMap((order) =>
      order.steps.flatMap(({ status, at }, index) => {
        const title = stepTaken(order, index)?.tells[reader];
        const time = Date.parse(at);
        if (!title || now - time > 21 * DAY) return [];
        const id = `${reader}-${order.id}-${index}`;
        return {
          id,
          tenantId: order.tenantId,
          type: `ORDER_${status}`,
          title: title[language],
          body: language === 'ar' ? `الطلب رقم ${order.number}` : `Order ${order.number}`,
          createdAt: at,
          readAt: readNotifications.get(id) ?? (now - time > DAY ? timeText(time + HOUR) : null),
          recipientType: reader.toUpperCase(),
          data: { orderId: order.id, status: statusOf(order) },
        };
      }),
    )
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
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
