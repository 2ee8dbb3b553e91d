/*
 * Shows drivers what they have earned and lets them confirm that a payout has arrived. Everything
 * is derived from statementsOf for the signed-in driver: the payout routes turn whole statements
 * into records through payoutRecord, and the earnings route lists single deliveries. Payouts leave
 * out open statements, while earnings include their deliveries as unpaid. Confirming is the one
 * route here that changes state, through confirmAll.
 */
import { Hono } from 'hono';
import type { PayoutStatus } from '../../src/finance/statements/financeStatus.ts';
import { confirmAll, type Statement, type StatementStage, statementsOf } from '../finance/statements.ts';
import { deliveredAt, type Order, ownDeliveryOf, shares, USUAL_RATE } from '../orders/orders.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { driverOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';

/**
 * The stage PAID does not map to a paid status, because for the driver the payout is complete only
 * at CONFIRMED. The Record type makes a new stage a type error until it has an entry here.
 */
const statuses: Record<StatementStage, PayoutStatus | 'DRAFT'> = {
  // Only the operator sees an open statement.
  OPEN: 'DRAFT',
  ISSUED: 'ISSUED',
  // The operator has paid, and the driver still has to confirm the receipt.
  PAID: 'WAITING_APPROVAL',
  CONFIRMED: 'PAID_CONFIRMED',
};

export const driverEarnings = new Hono<SandboxEnv>()
  .get('/api/driver/payouts', (c) => {
    const issued = statementsOf(c.var.world, driverOf(c).id).filter(({ stage }) => stage !== 'OPEN');
    return c.json(issued.map((statement) => payoutRecord(statement, c.var.world, viewerOf(c))));
  })
  .get('/api/driver/payouts/:id', (c) => {
    const statement = findStatement(c.var.world, driverOf(c).id, c.req.param('id'));
    const record = payoutRecord(statement, c.var.world, viewerOf(c));
    // The detail view adds the total in pounds next to the minor units: 1,200,000 becomes 12,000.
    return c.json({ statement: { ...record, amount: record.totalDueCents / 100 } });
  })
  .patch('/api/driver/payouts/:id/confirm-received', (c) => {
    const { world } = c.var;
    const statement = findStatement(world, driverOf(c).id, c.req.param('id'));
    // A repeated confirmation skips this block and gets the record as it stands. Since
    // findStatement never returns an open statement, ISSUED is the one stage that ends in the 409.
    if (statement.stage !== 'CONFIRMED') {
      if (statement.stage !== 'PAID') refuse(409, 'The statement has not been paid yet.', 'STATEMENT_STATUS_CONFLICT');
      confirmAll(world, statement);
    }
    // The statement is looked up again so that the answer is built from the state after
    // confirmAll, not from the object read before it.
    return c.json(payoutRecord(findStatement(world, statement.party, statement.id), world, viewerOf(c)));
  })

  .get('/api/driver/earnings', (c) => {
    const { world } = c.var;
    // No stage is filtered out here. A delivery counts as UNPAID until its statement is CONFIRMED,
    // even while the statement is at PAID and waits for the driver.
    const earnings = statementsOf(world, driverOf(c).id).flatMap((statement) =>
      paidDeliveries(statement).map((order) => ({
        id: `earning-${order.id}`,
        orderId: order.id,
        orderNumber: order.id,
        statementId: statement.id,
        statementNumber: numberOf(statement),
        createdAt: deliveredAt(order),
        amount: shares(order).driver / 100,
        currency: 'SYP',
        paidStatus: statement.stage === 'CONFIRMED' ? 'PAID' : 'UNPAID',
        paymentChannel: channelOf(order),
        tenantId: order.tenantId,
        tenantName: operatorName(order, world, viewerOf(c)),
        storeName: storeName(order, world, viewerOf(c)),
      })),
    );
    return c.json(earnings);
  });

/** The deliveries that the driver is paid for, latest first. Some stores pay their drivers themselves. */
export function paidDeliveries({ orders }: Statement): Order[] {
  // The filter creates a new array, so reversing it leaves the statement's own order untouched.
  // Orders without an own delivery have no mode and are kept.
  return orders.filter((order) => ownDeliveryOf(order)?.mode !== 'MERCHANT_MANAGED').reverse();
}

/**
 * The statement's number. All screens show the same one, so that the driver and the operator can name it to each other.
 */
const numberOf = ({ id }: Pick<Statement, 'id'>) => id.toUpperCase().replace(/^DRIVER/, 'STMT');

/**
 * Unlike paidDeliveries, this lists every order of the statement, including those that the store
 * pays for itself. The rule label tells the driver which ones they are.
 */
export function payoutRecord(statement: Statement, world: World, viewer: Viewer) {
  const { id, tenantId, start, end, orders, due, stage, stageAt } = statement;
  return {
    id,
    statementNumber: numberOf({ id }),
    tenantId,
    tenantName: operatorName(statement, world, viewer),
    periodStart: start,
    periodEnd: end,
    totalDueCents: due,
    currency: 'SYP',
    status: statuses[stage],
    paidAt: stage === 'PAID' || stage === 'CONFIRMED' ? stageAt : null,
    orderDetails: orders.map((order) => ({
      orderId: order.id,
      orderNumber: order.id,
      storeId: order.storeId,
      storeName: storeName(order, world, viewer),
      deliveredAtISO: deliveredAt(order),
      paymentChannel: channelOf(order),
      orderValueCents: shares(order).total,
      deliveryBasisCents: order.deliveryFeeMinor,
      driverPayoutCents: shares(order).driver,
      driverRuleLabel: ruleOf(order)[viewer.language],
    })),
  };
}

/**
 * The order of the checks matters: the agreement with a store's own driver comes before any rate.
 * Only without one does the order's driverRate apply, or else USUAL_RATE. A PERCENT rate of 80
 * reads "80% of the delivery fee".
 */
function ruleOf(order: Order): Words {
  const own = ownDeliveryOf(order)?.mode;
  if (own === 'MERCHANT_MANAGED') return words('يدفع المتجر الأجر مباشرة', 'Paid by the store');
  if (own) return words('كامل رسوم التوصيل', 'The whole delivery fee');
  const { type, value } = order.driverRate ?? USUAL_RATE;
  return type === 'PERCENT'
    ? words(`${value}% من رسوم التوصيل`, `${value}% of the delivery fee`)
    : words('أجر ثابت للتوصيلة', 'A fixed amount for each delivery');
}

/**
 * Every method other than COD counts as ONLINE, including one that is added later.
 */
function channelOf({ paymentMethod }: Order): string {
  return paymentMethod === 'COD' ? 'CASH' : 'ONLINE';
}

function operatorName({ tenantId }: { tenantId: string }, { tenants }: World, { language }: Viewer): string {
  return tenants.find(({ id }) => id === tenantId)?.name[language] ?? '';
}

/**
 * An unknown store gives undefined, so the field is missing from the JSON, whereas operatorName
 * falls back to an empty text.
 */
function storeName({ storeId }: Order, { stores }: World, { language }: Viewer): string | undefined {
  return stores.find(({ id }) => id === storeId)?.name[language];
}

/**
 * Searches the given driver's statements only, and returns one only when it is past OPEN, so
 * callers can build a record without checking the stage. In other cases it refuses and does not
 * return.
 */
function findStatement(world: World, driverId: string, id: string): Statement {
  const statement = statementsOf(world, driverId).find((candidate) => candidate.id === id);
  if (statement && statement.stage !== 'OPEN') return statement;
  const isOfAnother = world.drivers.some((other) => id.startsWith(`${other.id}-`));
  return isOfAnother
    ? refuse(403, 'This is the statement of another driver.')
    : refuse(404, 'There is no such statement.');
}
