/*
 * Shows a merchant the delivered orders and the settlement statements of the store, and lets the
 * merchant confirm that a statement's money has arrived. Statements are derived from the world at
 * each request and narrowed to the operator whose workspace is open; the routes for a single one
 * find it in that same list. Confirming is the only step here that changes the world. The period
 * comes from scopeOf, which the merchant reports use too, and settlementRecord turns a statement
 * into the form that the client reads.
 */
import { type Context, Hono } from 'hono';
import type {
  SettlementAnswer,
  SettlementOrderPayload,
  SettlementRange,
  SettlementStatementPayload,
} from '../../src/finance/statements/settlementAnswer.ts';
import { ordersOfStore } from '../orders/merchantOrders.routes.ts';
import { createdAt, deliveredAt, latestDeliveryFirst, type Order, shares } from '../orders/orders.ts';
import { DAY, dayText, localTime, MINUTE, timeText } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, workspaceTenantId } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { confirmAll, type Statement, type StatementStage, statementsOf, sumOf } from './statements.ts';

/**
 * The longer ranges are whole weeks and not calendar months: 91 days are 13 weeks and 182 days are
 * 26. `custom` has no length, so scopeOf handles it before it looks here.
 */
const ranges: [SettlementRange, length: number][] = [
  ['24h', DAY],
  ['48h', 2 * DAY],
  ['7d', 7 * DAY],
  ['30d', 30 * DAY],
  ['3m', 91 * DAY],
  ['6m', 182 * DAY],
  ['9m', 273 * DAY],
  ['1y', 365 * DAY],
];

/**
 * A running week and one that waits for payment look the same to the client, since both become
 * OPEN. PAID still needs the store's confirmation.
 */
const statuses: Record<StatementStage, SettlementStatementPayload['status']> = {
  OPEN: 'OPEN',
  ISSUED: 'OPEN',
  PAID: 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM',
  CONFIRMED: 'CONFIRMED_RECEIVED_BY_STORE',
};

export const merchantSettlements = new Hono<SandboxEnv>()
  .get('/api/merchant/settlements', (c) => {
    const { world } = c.var;
    const scope = scopeOf(c);
    // The summary and the rows both come from this list, so the summary equals the sum of the
    // rows.
    const delivered = latestDeliveryFirst(ordersOfStore(c)).filter((order) => {
      const time = deliveredAt(order);
      return time !== null && time >= scope.from && time <= scope.to;
    });
    // A statement is included whole as soon as it overlaps the period. With `7d` on a Wednesday,
    // last week's statement is listed next to this week's, so the statements can add up to more
    // than the summary.
    return c.json({
      generatedAt: world.clock.text(),
      scope,
      summary: {
        currencyCode: 'SYP',
        deliveredOrdersCount: delivered.length,
        grossEligibleSalesCents: sumOf(delivered, (order) => shares(order).sales),
        tenantShareAmountCents: sumOf(delivered, (order) => shares(order).tenantFromStore),
        merchantNetAmountCents: sumOf(delivered, (order) => shares(order).store),
      },
      orders: delivered.map((order) => orderRow(order, world)),
      settlements: statementsOfStore(c)
        .filter(({ start, end }) => end >= scope.from && start <= scope.to)
        .map(settlementRecord),
    } satisfies SettlementAnswer);
  })
  .get('/api/merchant/settlements/pdf', (c) => {
    const { from, to } = scopeOf(c);
    const channel = c.req.query('channel');
    // `channel` is optional. COD keeps cash orders, and any other value keeps all orders that are
    // not cash. Shares are in minor units, so 1250000 is printed as 12500.00.
    const lines = ordersOfStore(c)
      .filter((order) => {
        const time = deliveredAt(order);
        const isWanted = !channel || (channel === 'COD') === (order.paymentMethod === 'COD');
        return isWanted && time !== null && time >= from && time <= to;
      })
      .map((order) => `${localTime(deliveredAt(order))}   ${order.id}   ${(shares(order).store / 100).toFixed(2)} SYP`);
    const title = `Settlements ${dayText(Date.parse(from))} - ${dayText(Date.parse(to))}`;
    return c.body(onePagePdf(title, lines), 200, { 'content-type': 'application/pdf' });
  })
  .get('/api/merchant/settlements/:id', (c) => {
    const statement = ownStatement(c);
    return c.json({ statement: statementDetail(statement) });
  })
  .post('/api/merchant/settlements/:id/confirm', (c) => {
    const statement = ownStatement(c);
    // Confirming twice succeeds and changes nothing the second time. A statement that is OPEN or
    // ISSUED is refused with 409, so confirmAll only runs on one whose whole amount is reported as
    // sent.
    if (statement.stage !== 'CONFIRMED') {
      if (statement.stage !== 'PAID') refuse(409, 'The statement has not been paid yet.', 'STATEMENT_STATUS_CONFLICT');
      confirmAll(c.var.world, statement);
    }
    return c.json({ success: true });
  });

/** The period that the query asks for. */
export function scopeOf(c: Context<SandboxEnv>): SettlementAnswer['scope'] {
  // Without a range in the query, the period is the last 30 days.
  const { range: asked = '30d', from = '', to = '' } = c.req.query();
  if (asked === 'custom') {
    // Dates alone cover whole days in the market. From 2026-03-01 to 2026-03-01 runs from 21:00
    // UTC on 28 February to a millisecond before 21:00 UTC on 1 March. An unreadable date becomes
    // NaN, which fails the comparison and leads to 422, as does a start after the end.
    const [start, end] = [momentOf(from, '00:00:00.000'), momentOf(to, '23:59:59.999')];
    return start <= end ? { range: asked, from: timeText(start), to: timeText(end) } : refuse(422, 'Give from and to.');
  }
  const [range, length] = ranges.find(([name]) => name === asked) ?? refuse(422, `There is no range ${asked}.`);
  const now = c.var.world.clock.now();
  // The period ends a minute from now, so that it includes orders that are delivered while the answer is on its way.
  return { range, from: timeText(now - length), to: timeText(now + MINUTE) };
}

/** Reads a time. A date alone is a day in the market's time zone, at the given time of day. */
export function momentOf(text: string, time: string): number {
  // A text with a time of day is parsed as it stands, so `time` has no effect on it and it should
  // carry its own offset.
  return Date.parse(/^\d{4}-\d{2}-\d{2}$/.test(text) ? `${text}T${time}+03:00` : text);
}

/**
 * Expects a delivered order, as the status is fixed. `deliveryFeeAppliedCents` holds the
 * operator's part from the store, not the fee that the customer pays for delivery.
 */
function orderRow(order: Order, { drivers }: World): SettlementOrderPayload {
  const { sales, tenantFromStore, store } = shares(order);
  const isCash = order.paymentMethod === 'COD';
  return {
    id: order.id,
    orderNumber: order.id,
    status: 'DELIVERED',
    paymentMethod: order.paymentMethod,
    paymentChannel: isCash ? 'CASH' : 'ONLINE',
    driverName: drivers.find(({ id }) => id === order.driverId)?.name ?? '-',
    createdAt: createdAt(order),
    deliveredAt: deliveredAt(order) ?? '',
    currencyCode: 'SYP',
    merchantOrderBasisCents: sales,
    deliveryFeeAppliedCents: tenantFromStore,
    payoutToStoreCents: store,
    ...(isCash && { cashCollectedBySnapshot: 'DRIVER' }),
  };
}

/**
 * Works for every statement, whichever its stage. `stageAt` serves as the time of the last change,
 * and also as the time of confirmation once the stage is CONFIRMED. `dueAt` is three days after
 * the end: a week that closes on Friday night is due on Monday night.
 */
export function settlementRecord({ id, start, end, orders, stage, stageAt }: Statement): SettlementStatementPayload {
  const cash = orders.filter(({ paymentMethod }) => paymentMethod === 'COD');
  // Whatever is not cash counts as online, so the two counts add up to `ordersCount`, and the two
  // sales sums to the whole.
  const online = orders.filter((order) => !cash.includes(order));
  const sales = (order: Order) => shares(order).sales;
  return {
    id,
    periodStart: start,
    periodEnd: end,
    dueAt: timeText(Date.parse(end) + 3 * DAY),
    createdAt: start,
    updatedAt: stageAt,
    currencyCode: 'SYP',
    status: statuses[stage],
    ...(stage === 'CONFIRMED' && { storeConfirmedAt: stageAt }),
    totals: {
      ordersCount: orders.length,
      grossEligibleSalesCents: sumOf(orders, sales),
      tenantShareAmountCents: sumOf(orders, (order) => shares(order).tenantFromStore),
      merchantDeliveryFeeEntitlementCents: sumOf(orders, (order) => shares(order).deliveryForStore),
      merchantNetAmountCents: sumOf(orders, (order) => shares(order).store),
      onlineGrossEligibleSalesCents: sumOf(online, sales),
      codGrossEligibleSalesCents: sumOf(cash, sales),
      onlineOrdersCount: online.length,
      codOrdersCount: cash.length,
    },
  };
}

/** A statement as the route for a single one answers it. */
export function statementDetail(statement: Statement) {
  // `amount` repeats the store's net amount in whole pounds, while the totals stay in minor units:
  // 1250000 becomes 12500.
  const record = settlementRecord(statement);
  return { ...record, currency: 'SYP', amount: record.totals.merchantNetAmountCents / 100 };
}

/** The store's statements with the operator whose workspace is open. */
export function statementsOfStore(c: Context<SandboxEnv>): Statement[] {
  const tenantId = workspaceTenantId(c);
  // A store has separate statements for each operator that its orders belong to, and the others
  // are dropped here. Drafts are not asked for.
  return statementsOf(c.var.world, merchantStoreOf(c).id).filter((statement) => statement.tenantId === tenantId);
}

/**
 * Looks only among the statements that the merchant can list, so an id from another store or
 * another operator ends in a refusal. Callers need no check of their own, as refuse does not
 * return.
 */
function ownStatement(c: Context<SandboxEnv>): Statement {
  const id = c.req.param('id') ?? '';
  const statement = statementsOfStore(c).find((candidate) => candidate.id === id);
  if (statement) return statement;
  const isOfAnother = c.var.world.stores.some((other) => id.startsWith(`${other.id}-`));
  return isOfAnother
    ? refuse(403, 'This is the statement of another store.')
    : refuse(404, 'There is no such statement.');
}
