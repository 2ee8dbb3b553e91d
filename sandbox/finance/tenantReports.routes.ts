/*
 * Builds an operator's reports: sales over a period, the sharing of delivery fees, and a log of
 * driver payouts. The general report selects orders by creation time and takes its bounds from
 * scopeOf, while operationsOf selects by delivery time and counts back from now by a preset. The
 * JSON and PDF forms of the fee report both come from operationsOf, so their figures agree. The
 * log is derived from the payouts at each request and not recorded separately.
 */
import { type Context, Hono } from 'hono';
import { createdAt, deliveredAt, isOver, type Order, shares } from '../orders/orders.ts';
import { DAY, dayText, localTime, MARKET_AHEAD, timeText } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { payoutsOf } from './driverPayouts.routes.ts';
import { scopeOf } from './merchantSettlements.routes.ts';
import { statementsOf, sumOf } from './statements.ts';
import { invoicesOf } from './tenantBilling.routes.ts';
import { deliveredFor, deliveryFeesOf } from './tenantFinance.routes.ts';

export const tenantReports = new Hono<SandboxEnv>()
  .get('/api/tenant/reports', (c) => {
    const tenantId = tenantIdOf(c, 'view:reports');
    const { from, to } = scopeOf(c);
    const { world } = c.var;
    // Kept apart from the orders of the period because activeOrders counts unfinished orders of
    // any age.
    const own = world.orders.filter((order) => order.tenantId === tenantId);
    const orders = own.filter((order) => createdAt(order) >= from && createdAt(order) <= to);
    const stores = world.stores.map(({ id, name }) => {
      const sold = orders.filter(({ storeId }) => storeId === id);
      return { id, name: name[viewerOf(c).language], orders: sold.length, value: revenueOf(sold) };
    });
    // A customer without an id counts by phone number, so three such orders from one number make
    // one customer. Stores without orders in the period drop out of the breakdown, and the others
    // are sorted by revenue, highest first.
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

  .get('/api/tenant/reports/operational-analytics', (c) => c.json(operationsOf(c)))
  .get('/api/tenant/reports/pdf', (c) => {
    const { range, finance } = operationsOf(c);
    // The keys of overview serve as labels, in the order in which operationsOf builds them, so
    // renaming or moving one changes the PDF too.
    const amounts = Object.entries(finance.overview).map(([name, pounds]) => `${name}   ${pounds} SYP`);
    const lines = [`From ${localTime(range.from)} to ${localTime(range.to)}`, ...amounts];
    return c.body(onePagePdf('Finance report', lines), 200, { 'content-type': 'application/pdf' });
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
        // Only the driver can confirm a statement. All earlier changes come from the operator.
        ...(settled.includes(payout)
          ? { actorRole: 'DRIVER', actor: payout.driverName }
          : { actorRole: 'TENANT_ADMIN', actor: payout.tenantName }),
        timestamp: statementsOf(world, payout.driverId, true).find(({ id }) => id === payout.id)?.stageAt,
        status: payout.status,
        severity: payout.status === 'WAITING_APPROVAL' ? 'HIGH' : 'LOW',
        totalOrders: payout.orderDetails.length,
        totalDueCents: payout.totalDueCents,
        currency: payout.currency,
      })),
    });
  });

const presets: Record<string, number> = { last_7d: 7, last_30d: 30, last_3m: 91, last_1y: 365 };

/** Delivery fees of a period, and how they are shared, in total and for each store. */
function operationsOf(c: Context<SandboxEnv>) {
  const tenantId = tenantIdOf(c, 'view:reports');
  const { world } = c.var;
  const { language } = viewerOf(c);
  // The preset is required, for the PDF as well: a request without one ends in 422.
  const days = presets[c.req.query('preset') ?? ''] ?? refuse(422, 'There is no such period.');
  // The period counts back from this moment and not from midnight, so last_7d covers exactly 7
  // times 24 hours.
  const [from, to] = [timeText(world.clock.now() - days * DAY), world.clock.text()];
  const orders = deliveredFor(world, tenantId).filter((order) => (deliveredAt(order) ?? '') >= from);
  // Only stores with a delivery in the period get a group, so the size of this map is the number
  // of active stores.
  const byStore = Map.groupBy(orders, ({ storeId }) => storeId);
  const all = feesOf(orders);
  return {
    range: { from, to },
    kpis: {
      deliveredOrdersCount: orders.length,
      merchantsActiveInRange: byStore.size,
      driversActiveInRange: new Set(orders.map(({ driverId }) => driverId)).size,
    },
    finance: {
      overview: {
        deliveryFeesTotal: all.deliveryFeesCents / 100,
        platformRevenueTotal: all.platformFeesCents / 100,
        driverPayoutsTotal: all.driverEarningsCents / 100,
        tenantNetTotal: all.tenantNetCents / 100,
      },
      merchants: {
        items: [...byStore].map(([id, delivered]) => ({
          id,
          name: world.stores.find((store) => store.id === id)?.name[language],
          ordersCount: delivered.length,
          ...feesOf(delivered),
        })),
      },
    },
  };
}

/** Delivery fees and how they are shared. The platform takes no part. */
function feesOf(orders: Order[]) {
  const deliveryFeesCents = deliveryFeesOf(orders);
  const driverEarningsCents = sumOf(orders, (order) => shares(order).driver);
  // Of 10000 hundredths in fees with 7000 for the drivers, 3000 remain, which the overview shows
  // as 30. The salaries and corrections from extraPayOf are not deducted here, unlike in the
  // netIncome of the income route.
  const tenantNetCents = deliveryFeesCents - driverEarningsCents;
  return { deliveryFeesCents, platformFeesCents: 0, driverEarningsCents, tenantNetCents };
}

function invoicesByStatus(world: World, tenantId: string, from: string) {
  // createdAt is the time of issue, the start of the month after the billed one. The invoice for
  // April therefore counts if the period starts no later than 1 May, 00:00 UTC.
  const issued = invoicesOf(world, tenantId).filter(({ createdAt: time }) => time >= from);
  return [...Map.groupBy(issued, ({ status }) => status)].map(([status, invoices]) => ({
    id: status,
    name: status,
    color: status.startsWith('PAID') ? '#10B981' : '#F59E0B',
    value: invoices.length,
    amount: invoices.reduce((sum, { totalAmount }) => sum + totalAmount, 0),
  }));
}

function revenueOf(orders: Order[]): number {
  // Orders that are not delivered add nothing, so a store can show several orders with a value of
  // 0.
  const delivered = orders.filter((order) => deliveredAt(order) !== null);
  return sumOf(delivered, (order) => shares(order).total) / 100;
}

/** Revenue by day for periods of up to 32 days, by week for longer ones. */
function timeSeries(orders: Order[], from: number, to: number) {
  const length = to - from > 32 * DAY ? 7 * DAY : DAY;
  // Moves the time ahead to the market's clock, cuts it to midnight and moves it back, so that the
  // steps begin at midnight in the market and not in UTC. If the market were 3 hours ahead, 22:00
  // UTC on 1 May would be 01:00 on 2 May there, and firstDay would be 21:00 UTC on 1 May.
  const firstDay = Math.floor((from + MARKET_AHEAD) / DAY) * DAY - MARKET_AHEAD;
  // Rounding up adds a step for a part of a day or week at the end: 7.5 days give 8 daily steps.
  // Steps without orders stay in the series with a revenue of 0.
  return Array.from({ length: Math.ceil((to - firstDay) / length) }, (_, index) => {
    const start = firstDay + index * length;
    const then = orders.filter((order) => {
      const time = Date.parse(createdAt(order));
      // The end is exclusive, so an order placed exactly at midnight counts in the new step and
      // not in both.
      return time >= start && time < start + length;
    });
    return { label: dayText(start).slice(5), revenue: revenueOf(then) };
  });
}
