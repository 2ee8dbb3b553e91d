import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, viewerOf } from '../server/viewer.ts';
import { orderRecord } from './orderRecord.ts';
import { advance, isUndecided, newestFirst, type Order, statusOf, storeDecision } from './orders.ts';

const transitionBody = z.looseObject({ status: z.enum(['ACCEPTED', 'REJECTED', 'PREPARING', 'READY']) });

/** Each step with the one that must come before it. Accepting and rejecting need an order that waits for the store. */
const before: Partial<Record<OrderStatus, OrderStatus>> = { PREPARING: 'ACCEPTED', READY: 'PREPARING' };

export const merchantOrders = new Hono<SandboxEnv>()
  .get('/api/orders', (c) => {
    const store = merchantStoreOf(c);
    if (c.req.query('merchantId') !== store.id) refuse(403, 'These are the orders of another store.');
    const orders = c.var.world.orders.filter(({ storeId }) => storeId === store.id);
    return c.json(newestFirst(orders).map((order) => orderRecord(order, c.var.world, viewerOf(c))));
  })

  .get('/api/merchant/orders/:id', (c) => c.json(orderRecord(storeOrder(c), c.var.world, viewerOf(c))))

  .post('/api/orders/:id/transition', async (c) => {
    const order = storeOrder(c);
    const { status } = await readBody(c, transitionBody);

    // The same step twice is one step: the answer to the first may have been lost.
    if (statusOf(order) !== status) {
      if (storeDecision(order).state === 'TIMEOUT')
        refuse(409, 'The time to decide is over.', 'STORE_DECISION_TIMEOUT');
      const ready = before[status] ? statusOf(order) === before[status] : isUndecided(order);
      if (!ready) refuse(409, `An order cannot go from ${statusOf(order)} to ${status}.`, 'ORDER_STATUS_CONFLICT');
      advance(order, status, 'MERCHANT');
    }
    return c.json({ success: true, order: orderRecord(order, c.var.world, viewerOf(c)) });
  });

function storeOrder(c: Context<SandboxEnv>): Order {
  const store = merchantStoreOf(c);
  const order = c.var.world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
  return order.storeId === store.id ? order : refuse(403, 'This is the order of another store.');
}
