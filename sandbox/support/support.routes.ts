import { Hono } from 'hono';
import { scopeOf } from '../finance/merchantSettlements.routes.ts';
import { isLost } from '../orders/orders.ts';
import { DAY, HOUR } from '../server/clock.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';

type Stage = 'new' | 'underReview' | 'inProgress' | 'resolved';

export const support = new Hono<SandboxEnv>().get('/api/tenant/support/stats', (c) => {
  const tenantId = tenantIdOf(c, 'manage:tickets');
  const { from, to } = scopeOf(c);
  const { sourceType = 'CUSTOMER' } = c.req.query();
  const tickets = ticketsOf(c.var.world, tenantId).filter(
    ({ at }) => sourceType === 'CUSTOMER' && at >= from && at <= to,
  );
  const countOf = (stage: Stage) => tickets.filter((ticket) => ticket.stage === stage).length;
  return c.json({
    incoming: {
      total: tickets.length,
      new: countOf('new'),
      underReview: countOf('underReview'),
      inProgress: countOf('inProgress'),
      resolved: countOf('resolved'),
    },
    // Nothing has been too much for this operator yet.
    escalation: { total: 0, new: 0, underReview: 0, inProgress: 0, resolved: 0 },
  });
});

/** Customers whose order came to nothing ask why, and the operator answers within three days. */
function ticketsOf({ orders, clock }: World, tenantId: string): { at: string; stage: Stage }[] {
  return orders
    .filter((order) => order.tenantId === tenantId && isLost(order))
    .map(({ steps, updatedAt }) => {
      const at = steps.at(-1)?.at ?? updatedAt;
      const age = clock.now() - Date.parse(at);
      const stage = age < 5 * HOUR ? 'new' : age < DAY ? 'underReview' : age < 3 * DAY ? 'inProgress' : 'resolved';
      return { at, stage };
    });
}
