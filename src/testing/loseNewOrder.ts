import { planFault } from '../../sandbox/server/faults';
import type { World } from '../../sandbox/server/world';

/**
 * The server creates the next order that an operator enters, but its answer is lost, and so is the read of the orders
 * that follows.
 */
export function loseNewOrder(world: World): void {
  // The products are read before the order is sent. Their path is below the path of the orders, so they would use up the
  // lost read if they had no fault of their own.
  planFault(world, { path: '/api/tenant/orders/catalog', kind: 'slow', delayMs: 0 });
  planFault(world, { path: '/api/tenant/orders', method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: '/api/tenant/orders', method: 'GET', kind: 'drop' });
}
