/*
 * Lets customers rate the stores and the driver of a finished order, and lists ratings to drivers,
 * merchants and customers. A submission goes into the world's reviews, the same list that the
 * pages and their summaries are computed from on each request, so it shows at once. Both review
 * routes for an order find the stores concerned through its basket, while the ratings already
 * given are looked up under that one order.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { ownOrder } from '../orders/customerOrders.routes.ts';
import { isLost, type Order, statusOf } from '../orders/orders.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, driverOf, merchantStoreOf, viewerOf } from '../server/viewer.ts';
import { type Review, summarise } from './reviews.ts';

const submission = z.strictObject({
  targetType: z.enum(['DRIVER', 'MERCHANT']),
  targetId: z.string(),
  rating: z.int().min(1).max(5),
  comment: z.string().trim().min(1).max(1000).optional(),
});

export const reviews = new Hono<SandboxEnv>()
  .get('/api/customer/orders/:id/review', (c) => {
    const order = ownOrder(c);
    const parts = ordersOfBasket(c, order);
    const { stores } = c.var.world;
    const given = c.var.world.reviews.filter(({ orderId }) => orderId === order.id);
    return c.json({
      eligible: isFinished(order),
      stores: stores
        .filter(({ id }) => parts.some(({ storeId }) => storeId === id))
        .map(({ id, name }) => ({ id, name: name[viewerOf(c).language] })),
      driver: order.driverId ? { id: order.driverId } : null,
      reviews: given.map(({ targetType, targetId, rating, comment }) => ({
        targetType,
        targetId,
        rating,
        comment: comment ?? undefined,
      })),
    });
  })
  .post('/api/customer/orders/:id/review', async (c) => {
    const order = ownOrder(c);
    const { comment = null, ...body } = await readBody(c, submission);
    const { world } = c.var;
    if (!isFinished(order)) refuse(409, 'The order has not been delivered.', 'REVIEW_NOT_ELIGIBLE');
    // A null driver id does no harm here, because the submitted target is always a string and
    // cannot match it.
    const concerned = [...ordersOfBasket(c, order).map(({ storeId }) => storeId), order.driverId];
    if (!concerned.includes(body.targetId)) refuse(422, 'They had no part in this order.');
    // One rating per order and target: the same store can be rated again after another order.
    const isRated = world.reviews.some(({ orderId, targetId }) => orderId === order.id && targetId === body.targetId);
    if (isRated) refuse(409, 'You have rated them already.', 'REVIEW_EXISTS');
    world.reviews.unshift({
      id: `review-${crypto.randomUUID()}`,
      ...body,
      comment,
      orderId: order.id,
      orderReference: order.id,
      reviewerName: customerOf(c).name.split(' ')[0] ?? '',
      createdAt: c.var.world.clock.text(),
    });
    return c.json({ success: true });
  })

  .get('/api/driver/ratings', (c) => c.json(ratingsPage(c, driverOf(c).id)))
  .get('/api/merchant/ratings', (c) => c.json(ratingsPage(c, merchantStoreOf(c).id)))
  .get('/api/customer/merchants/:id/reviews', (c) => {
    customerOf(c);
    return c.json(ratingsPage(c, c.req.param('id')));
  })
  .get('/api/customer/drivers/:id/reviews', (c) => {
    customerOf(c);
    const driver =
      c.var.world.drivers.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such driver.');
    return c.json({ driver: { name: driver.name }, ...ratingsPage(c, driver.id) });
  });

function isFinished(order: Order): boolean {
  return ['DELIVERED', 'COMPLETED'].includes(statusOf(order));
}

/** The orders that were placed and delivered together with this one. */
function ordersOfBasket(c: Context<SandboxEnv>, order: Order): Order[] {
  const { groupId } = order;
  // Lost orders of a basket are left out, so a store whose only part was lost is neither offered
  // for rating nor accepted.
  return groupId ? c.var.world.orders.filter((other) => other.groupId === groupId && !isLost(other)) : [order];
}

function ratingsPage(c: Context<SandboxEnv>, target: string) {
  const found = c.var.world.reviews.filter(({ targetId }) => targetId === target);
  // Text that is no number gives NaN and falls back to 1, as 0 does, and negative pages are raised
  // to 1.
  const page = Math.max(1, Number(c.req.query('page')) || 1);
  const pageSize = Number(c.req.query('pageSize')) || 20;
  // Compares times as text, so all reviews must store them in one format whose text order is their
  // time order.
  const newest = found.toSorted((one, other) => other.createdAt.localeCompare(one.createdAt));
  // The summary counts all reviews of the target, not just this page. With 45 reviews and a page
  // size of 20, page 2 holds the 21st to 40th and has more (40 < 45), while page 3 holds the last
  // five.
  return {
    summary: summarise(found),
    reviews: newest.slice((page - 1) * pageSize, page * pageSize).map(reviewRecord),
    pagination: { page, hasMore: page * pageSize < found.length },
  };
}

function reviewRecord({ id, rating, reviewerName, comment, createdAt, orderReference }: Review) {
  return {
    id,
    rating,
    reviewerName,
    comment: comment ?? undefined,
    createdAt,
    orderReference: orderReference ?? undefined,
  };
}
