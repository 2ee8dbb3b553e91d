/*
 * Lists and shows the orders of the store that `merchantStoreOf` finds for a request, and lets
 * that store move them on. The handlers pick orders from `world.orders` and turn them into answers
 * with `orderRecord`. A transition first goes through `move`, which decides whether the store may
 * make it.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import { orderRecord, timelineOf } from './orderRecord.ts';
import { newestFirst, type Order } from './orders.ts';
import { move } from './steps.ts';

/**
 * Checks only the word itself. `READY` for an order that is still undecided passes here, and
 * `move` refuses it with 409, because a store reaches `READY` only from `PREPARING`.
 */
const transitionBody = z.looseObject({ status: z.enum(['ACCEPTED', 'REJECTED', 'PREPARING', 'READY']) });

export const merchantOrders = new Hono<SandboxEnv>()
  .get('/api/orders', (c) => {
    const store = merchantStoreOf(c);
    // A request without `merchantId` is refused too.
    if (c.req.query('merchantId') !== store.id) refuse(403, 'These are the orders of another store.');
    return c.json(ordersOfStore(c).map((order) => orderRecord(order, c.var.world, viewerOf(c))));
  })

  .get('/api/merchant/orders/:id', (c) => {
    const order = storeOrder(c);
    return c.json({ ...orderRecord(order, c.var.world, viewerOf(c)), timeline: timelineOf(order) });
  })

  .post('/api/orders/:id/transition', async (c) => {
    const order = storeOrder(c);
    const { status } = await readBody(c, transitionBody);
    // Changes the order in place, so the record built afterwards shows the new status.
    move(c.var.world, order, status, 'MERCHANT');
    return c.json({ success: true, order: orderRecord(order, c.var.world, viewerOf(c)) });
  });

/** The store's orders, newest first. A store with several operators sees the orders of one of them at a time. */
export function ordersOfStore(c: Context<SandboxEnv>): Order[] {
  const store = merchantStoreOf(c);
  const tenantId = workspaceTenantId(c);
  return newestFirst(c.var.world.orders.filter((order) => order.storeId === store.id && order.tenantId === tenantId));
}

function storeOrder(c: Context<SandboxEnv>): Order {
  const store = merchantStoreOf(c);
  const order = c.var.world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
  return order.storeId === store.id ? order : refuse(403, 'This is the order of another store.');
}
