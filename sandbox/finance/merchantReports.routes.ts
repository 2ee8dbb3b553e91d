/*
 * Answers a merchant's two reports on the store behind the request: how its orders did over a
 * period, and what each driver delivered for it. Both take the asked period from scopeOf and
 * compare its time texts with the times of the orders. Performance selects orders by creation time
 * and driver activity by delivery time, so an order can be in one report and missing from the
 * other. Nothing is stored here: even the reports on past weeks are computed from the orders at
 * each request. Sums come from sumOf over shares and leave as text in minor units.
 */
import { type Context, Hono } from 'hono';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import { ordersOfStore } from '../orders/merchantOrders.routes.ts';
import {
  createdAt,
  deliveredAt,
  isHandedOver,
  isLost,
  isOver,
  type Order,
  shares,
  statusOf,
} from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, workspaceTenantId } from '../server/viewer.ts';
import { scopeOf } from './merchantSettlements.routes.ts';
import { FIRST_SATURDAY, sumOf, WEEK } from './statements.ts';

/** Names of order statuses that differ in these reports. */
const reported: Partial<Record<OrderStatus, OrderStatus>> = {
  NEW_ORDER: 'CREATED',
  COMPLETED: 'DELIVERED',
  MISSED: 'EXPIRED',
};

export const merchantReports = new Hono<SandboxEnv>()
  .get('/api/merchant/reports/performance', (c) => {
    const { products, id: merchantId } = merchantStoreOf(c);
    const { range, from, to } = scopeOf(c);
    // Both ends of the period count. An order created before it but delivered within it is missing
    // from every figure below.
    const orders = ordersOfStore(c).filter((order) => createdAt(order) >= from && createdAt(order) <= to);
    const delivered = orders.filter(isHandedOver);
    // Compares the status before `reported` renames it, so pass names such as NEW_ORDER here and
    // not CREATED.
    const countOf = (...statuses: OrderStatus[]) => orders.filter((order) => statuses.includes(statusOf(order))).length;
    // An order that is handed over but not yet over counts as delivered and not as in progress.
    // Without orders, `currencies` is empty; with orders of which none is delivered, it has one
    // record with zeros.
    return c.json({
      merchantId,
      range,
      periodStart: from,
      generatedAt: c.var.world.clock.text(),
      totals: {
        totalOrders: orders.length,
        deliveredOrders: delivered.length,
        rejectedOrders: countOf('REJECTED'),
        cancelledOrders: countOf('CANCELLED'),
        inProgressOrders: orders.filter((order) => !isOver(order) && !isHandedOver(order)).length,
      },
      inventory: { total: products.length, active: products.filter(({ isActive }) => isActive).length },
      currencies: orders.length === 0 ? [] : [currencyRecord(orders, delivered, from, to)],
      orders: orders.map((order) => ({
        id: order.id,
        status: reported[statusOf(order)] ?? statusOf(order),
        createdAt: createdAt(order),
        deliveredAt: deliveredAt(order) ?? undefined,
        eventAt: order.steps.at(-1)?.at,
        currencyCode: 'SYP',
        grossMinor: String(shares(order).total),
        subtotalMinor: String(shares(order).goods),
        deliveryFeeMinor: String(order.deliveryFeeMinor),
        storeReceivableMinor: String(isLost(order) ? 0 : shares(order).store),
        operatorFeesMinor: String(isLost(order) ? 0 : shares(order).tenantFromStore),
      })),
    });
  })

  .get('/api/merchant/reports/driver-activity', (c) => {
    const { range, from, to } = scopeOf(c);
    // Read once, so that the live report, the choice of past weeks and `readAt` agree on the time.
    const now = c.var.world.clock.text();
    // Only `live` follows the range in the query. The past weeks are the same for every range.
    return c.json({
      live: driverActivity(c, { range, from, to, generatedAt: now }),
      reports: archivedWeeks(now).map((week) => driverActivity(c, week)),
      invalidHistoryCount: 0,
      omittedHistoryCount: 0,
      readAt: now,
    });
  });

/**
 * Both `from` and `to` belong to the period. `generatedAt` becomes part of the report's id, so a
 * past week keeps its id from one request to the next, while the live report's id follows the
 * clock.
 */
type ReportTime = { range: string; from: string; to: string; generatedAt: string };

const KEPT_WEEKS = 4;

/** Periods of the weekly reports that the server keeps, newest first. */
function archivedWeeks(now: string): ReportTime[] {
  // The number of the running week, whose start is the end of the newest finished one. If it is
  // 2900, index 0 gives week 2899 and index 3 gives week 2896.
  const thisWeek = Math.floor((Date.parse(now) - FIRST_SATURDAY) / WEEK);
  return Array.from({ length: KEPT_WEEKS }, (_, index) => {
    const end = FIRST_SATURDAY + (thisWeek - index) * WEEK;
    // The period stops a millisecond before the next week starts. As driverActivity includes both
    // ends, a delivery exactly on the boundary would otherwise be in two reports.
    return { range: '7d', from: timeText(end - WEEK), to: timeText(end - 1), generatedAt: timeText(end) };
  });
}

function driverActivity(c: Context<SandboxEnv>, { range, from, to, generatedAt }: ReportTime) {
  const storeId = merchantStoreOf(c).id;
  const tenantId = workspaceTenantId(c);
  // Orders without a driver are left out of the totals too, so that these match the sum of the
  // driver records.
  const delivered = ordersOfStore(c).filter((order) => {
    const time = deliveredAt(order);
    return order.driverId !== null && time !== null && time >= from && time <= to;
  });
  // The filter above has removed orders without a driver, so the fallback only satisfies the type.
  const byDriver = Map.groupBy(delivered, ({ driverId }) => driverId ?? '');
  return {
    id: `driver-activity-${storeId}-${generatedAt}`,
    storeId,
    tenantId,
    range,
    periodStart: from,
    periodEnd: to,
    timezone: 'UTC',
    generatedAt,
    basisTimestampField: 'deliveredAt',
    provenance: 'SERVER_SCOPED_V2',
    totals: {
      driversCount: byDriver.size,
      ordersCount: delivered.length,
      currencyTotals: delivered.length === 0 ? [] : [{ currencyCode: 'SYP', ...amountsOf(delivered) }],
    },
    drivers: [...byDriver].map(([driverId, orders]) => driverRecord(c, driverId, orders)),
  };
}

function currencyRecord(orders: Order[], delivered: Order[], from: string, to: string) {
  // Revenue counts delivered orders only, whereas `ordersCount` has all. The average divides by at
  // least 1, which gives 0 and not NaN when nothing was delivered.
  const gross = sumOf(delivered, (order) => shares(order).total);
  const start = Date.parse(from);
  const days = (Date.parse(to) - start) / DAY;
  // Sets the number of points in the series: 24 up to three days, one a day up to 32 days, else
  // 13. The period of `7d` is a minute longer than seven days, which rounds to 7 points; `3m` gets
  // 13 points of about a week.
  const count = days <= 3 ? 24 : days <= 32 ? Math.round(days) : 13;
  const length = (Date.parse(to) - start) / count;
  return {
    currencyCode: 'SYP',
    ordersCount: orders.length,
    deliveredOrders: delivered.length,
    grossRevenueMinor: String(gross),
    averageOrderValueMinor: String(Math.round(gross / Math.max(1, delivered.length))),
    storeReceivableMinor: String(sumOf(delivered, (order) => shares(order).store)),
    operatorFeesMinor: String(sumOf(delivered, (order) => shares(order).tenantFromStore)),
    series: Array.from({ length: count }, (_, index) => {
      const [startAt, endAt] = [timeText(start + index * length), timeText(start + (index + 1) * length)];
      // The end is excluded, so an order on the boundary between two points counts once. Points go
      // by creation time, as the period itself does.
      const then = delivered.filter((order) => createdAt(order) >= startAt && createdAt(order) < endAt);
      return {
        startAt,
        endAt,
        deliveredOrders: then.length,
        grossRevenueMinor: String(sumOf(then, (order) => shares(order).total)),
        storeReceivableMinor: String(sumOf(then, (order) => shares(order).store)),
      };
    }),
  };
}

/**
 * Used for the report's totals and for each driver, so the drivers' amounts add up to the totals.
 */
function amountsOf(orders: Order[]) {
  return {
    ordersTotalMinor: String(sumOf(orders, (order) => shares(order).total)),
    deliveryFeeMinor: String(sumOf(orders, (order) => order.deliveryFeeMinor)),
    netToStoreMinor: String(sumOf(orders, (order) => shares(order).store)),
  };
}

function driverRecord(c: Context<SandboxEnv>, driverId: string, orders: Order[]) {
  // If the driver is no longer in the world, the snapshot's fields are undefined and drop out of
  // the JSON, but the orders are still reported.
  const driver = c.var.world.drivers.find(({ id }) => id === driverId);
  return {
    driverKey: driverId,
    driverId,
    currencyCode: 'SYP',
    driverSnapshot: { name: driver?.name, phone: driver?.phone, vehicleType: driver?.vehicle },
    completedOrdersCount: orders.length,
    ...amountsOf(orders),
    lastDeliveredAt: orders.map(deliveredAt).sort().at(-1),
    orders: orders.map((order) => ({
      orderId: order.id,
      deliveredAt: deliveredAt(order),
      status: 'DELIVERED',
      currencyCode: 'SYP',
      subtotalMinor: String(shares(order).goods),
      deliveryFeeMinor: String(order.deliveryFeeMinor),
      totalMinor: String(shares(order).total),
      netMinor: String(shares(order).store),
      paymentMethod: order.paymentMethod,
    })),
  };
}
