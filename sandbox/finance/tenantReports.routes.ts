import { Hono } from 'hono';
import { createdAt, deliveredAt, isOver, type Order, shares } from '../orders/orders.ts';
import { DAY } from '../server/clock.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { scopeOf } from './merchantSettlements.routes.ts';
import { statementsOf, sumOf } from './statements.ts';
import { invoicesOf } from './tenantBilling.routes.ts';
import { payoutsOf } from './tenantFinance.routes.ts';

export const tenantReports = new Hono<SandboxEnv>()
  .get('/api/tenant/reports', (c) => {
    const tenantId = tenantIdOf(c, 'view:reports');
    const { from, to } = scopeOf(c);
    const { world } = c.var;
    const own = world.orders.filter((order) => order.tenantId === tenantId);
    const orders = own.filter((order) => createdAt(order) >= from && createdAt(order) <= to);
    const stores = world.stores.map(({ id, name }) => {
      const sold = orders.filter(({ storeId }) => storeId === id);
      return { id, name: name[viewerOf(c).language], orders: sold.length, value: revenueOf(sold) };
    });
    return c.json({
      kpis: {
        totalRevenue: revenueOf(orders),
        totalOrders: orders.length,
        activeOrders: own.filter((order) => !isOver(order)).length,
        totalCustomers: new Set(orders.map(({ customerId, customerPhone }) => customerId || customerPhone)).size,
      },
      charts: {
        timeSeries: timeSeries(orders, Date.parse(from), Date.parse(to)),
        invoiceStatusBreakdown: invoicesByStatus(world, tenantId, from),
        merchantBreakdown: stores.filter((store) => store.orders > 0).sort((one, other) => other.value - one.value),
      },
    });
  })

  .get('/api/tenant/audit', (c) => {
    const { world } = c.var;
    const payouts = payoutsOf(c);
    const settled = payouts.filter(({ status }) => status === 'PAID_CONFIRMED');
    return c.json({
      summary: { totalRecords: payouts.length, settledRecords: settled.length },
      records: payouts.map((payout) => ({
        id: payout.id,
        statementNumber: payout.statementNumber,
        driverName: payout.driverName,
        // A statement is confirmed by its driver; all before is done by the operator.
        ...(settled.includes(payout)
          ? { actorRole: 'DRIVER', actor: payout.driverName }
          : { actorRole: 'TENANT_ADMIN', actor: payout.tenantName }),
        timestamp: statementsOf(world, payout.driverId).find(({ id }) => id === payout.id)?.stageAt,
        status: payout.status,
        severity: payout.status === 'WAITING_APPROVAL' ? 'HIGH' : 'LOW',
        totalOrders: payout.orderDetails.length,
        totalDueCents: payout.totalDueCents,
        currency: payout.currency,
      })),
    });
  });

function invoicesByStatus(world: World, tenantId: string, from: string) {
  const issued = invoicesOf(world, tenantId).filter(({ createdAt: time }) => time >= from);
  return [...Map.groupBy(issued, ({ status }) => status)].map(([status, invoices]) => ({
    ...{ id: status, name: status, color: status.startsWith('PAID') ? '#10B981' : '#F59E0B' },
    value: invoices.length,
    amount: invoices.reduce((sum, { totalAmount }) => sum + totalAmount, 0),
  }));
}

function revenueOf(orders: Order[]): number {
  const delivered = orders.filter((order) => deliveredAt(order) !== null);
  return sumOf(delivered, (order) => shares(order).total) / 100;
}

/** By day for a month at most, else by week. */
function timeSeries(orders: Order[], from: number, to: number) {
  const length = to - from > 32 * DAY ? 7 * DAY : DAY;
  return Array.from({ length: Math.ceil((to - from) / length) }, (_, index) => {
    const start = from + index * length;
    const then = orders.filter((order) => {
      const time = Date.parse(createdAt(order));
      return time >= start && time < start + length;
    });
    return { label: new Date(start).toISOString().slice(5, 10), revenue: revenueOf(then) };
  });
}
