/*
 * Lets an operator preview, create, pay, annotate, print and delete statements for its drivers.
 * Preview and creation both go through payOf, which picks the orders still free in a period and
 * copies them with the chosen rate. Creation then records the order ids in the shared world and,
 * for an issued statement, writes the rate to the stored orders. Later requests find a statement
 * through ownStatements, which starts from the drivers of the caller's own tenant. Editing the
 * notes or deleting needs the updatedAt value that the client last read, so a GET has to come
 * first.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { Driver } from '../accounts/people.ts';
import { payoutRecord } from '../driver/earnings.routes.ts';
import { type DriverRate, deliveredAt, type Order, shares, USUAL_RATE } from '../orders/orders.ts';
import { localTime } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import { momentOf } from './merchantSettlements.routes.ts';
import {
  type Extra,
  isPayout,
  type Statement,
  type StatementNote,
  settlementOf,
  statementsOf,
  sumOf,
  type Transfer,
  unreported,
} from './statements.ts';

/**
 * The salary is in whole currency units, while the amounts on statements are in hundredths; payOf
 * converts it.
 */
const payTerms = z.object({
  employmentType: z.enum(['CONTRACTOR', 'EMPLOYED']),
  salaryAmount: z.number().nonnegative(),
  salaryPeriod: z.string(),
  commissionEnabled: z.boolean(),
  commissionType: z.enum(['PERCENT', 'FIXED']),
  commissionValue: z.number().nonnegative(),
});
const previewBody = z.object({ driverId: z.string(), from: z.iso.date(), to: z.iso.date(), overrides: payTerms });
/**
 * Takes at most one adjustment. Its amount has no lower bound, so a negative number makes a
 * deduction.
 */
const newStatement = z.object({
  driverId: z.string(),
  periodStart: z.iso.date(),
  periodEnd: z.iso.date(),
  notes: z.string(),
  status: z.enum(['DRAFT', 'ISSUED']),
  adjustments: z.array(z.object({ amountCents: z.int(), reason: z.string().min(1) })).max(1),
  overrides: payTerms,
});
const payment = z.object({
  operation: z.literal('MARK_PAID'),
  id: z.string(),
  paymentMethod: z.literal('BANK_TRANSFER'),
  paymentReference: z.string().trim().min(1),
});
const version = z.object({ expectedUpdatedAt: z.string() });

/** Routes with which an operator makes statements for its drivers and pays them. */
export const driverPayouts = new Hono<SandboxEnv>()
  .get('/api/tenant/driver-payouts', (c) => c.json({ drivers: driversOf(c).map(termsOf), payouts: payoutsOf(c) }))
  .post('/api/tenant/driver-payouts/generate', async (c) => {
    // The result is not needed here; the call is made for its permission check. The lookups
    // further down ask merely for view:billing, which is weaker than what this route demands.
    tenantIdOf(c, 'manage:finance');
    const { driverId, from, to, overrides } = await readBody(c, previewBody);
    // Stores nothing. The orders are copies that carry the proposed rate, so the totals follow the
    // overrides while the real orders keep theirs.
    const { orders, extras } = payOf(c, driverId, [from, to], overrides);
    return c.json({
      totalOrders: orders.length,
      totalDueCents: earnedWith(orders) + extras.reduce((sum, { amountMinor }) => sum + amountMinor, 0),
      lines: linesOf(orders, c),
    });
  })
  .post('/api/tenant/driver-payouts', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:finance');
    const { driverId, periodStart, periodEnd, status, notes, ...wanted } = await readBody(c, newStatement);
    const { orders, extras, rate } = payOf(c, driverId, [periodStart, periodEnd], wanted.overrides);
    // Corrections join the salary as extras of the statement. They change what is due without
    // touching the earnings of a single order.
    const corrections = wanted.adjustments.map(
      ({ amountCents, reason }): Extra => ({ kind: 'CORRECTION', amountMinor: amountCents, reason }),
    );
    const { world } = c.var;
    const id = `${driverId}-pay-${crypto.randomUUID().slice(0, 8)}`;
    const orderIds = orders.map((order) => order.id);
    const createdAt = world.clock.text();
    // Keeps the ids of the orders and the rate, not the copies from payOf. A draft can thus hold
    // its own rate while the stored orders remain as they were.
    world.madeStatements.push({
      id,
      tenantId,
      driverId,
      start: periodStart,
      end: periodEnd,
      orderIds,
      createdAt,
      extras: [...extras, ...corrections],
      isDraft: status === 'DRAFT',
      rate,
    });
    // The note gets the same time as the statement, so the first version that a client reads
    // starts from the creation time.
    world.statementNotes.set(id, { notes, at: createdAt });
    // Looks the orders up in the world again, because payOf returned copies and a rate set on
    // those would be lost. For a draft the list is empty and no rate changes.
    const issued = status === 'ISSUED' ? world.orders.filter((order) => orderIds.includes(order.id)) : [];
    for (const order of issued) order.driverRate = rate;
    return c.json({ id }, 201);
  })
  .patch('/api/tenant/driver-payouts', async (c) => {
    tenantIdOf(c, 'manage:finance');
    const { id, paymentReference } = await readBody(c, payment);
    const statement = findStatement(c, id);
    // Drafts, and statements whose payment is reported or confirmed, stop here, so repeating the
    // request does not add a second transfer.
    if (statement.stage !== 'ISSUED') refuse(409, 'The statement is not to be paid.', 'STATEMENT_STATUS_CONFLICT');
    const settlement = settlementOf(c.var.world, statement);
    // The driver finds only prepared statements, and may have to say that nothing has come.
    settlement.isPrepared = true;
    // Pays the whole rest in one transfer. The null receiving account is what recordOf later uses
    // to tell it from a part paid by hand. The number in the id counts on from the existing
    // transfers, so the first one ends in 1.
    settlement.transfers.push({
      id: `${id}-transfer-${settlement.transfers.length + 1}`,
      amountMinor: unreported(statement),
      method: 'BANK_TRANSFER',
      receivingAccountId: null,
      reference: paymentReference,
      createdAt: c.var.world.clock.text(),
    });
    // Finds the statement anew by its id, so that the answer includes the transfer just added.
    return c.json(detailOf(c, id));
  })

  .get('/api/tenant/driver-payouts/:id', (c) => c.json(detailOf(c, c.req.param('id'))))
  .get('/api/tenant/driver-payouts/:id/pdf', (c) => {
    const { statementNumber, periodStart, periodEnd, totalDueCents, lines } = detailOf(c, c.req.param('id'));
    // Amounts are kept in hundredths: 12345 is printed as 123.45 SYP.
    const rows = lines.map(({ ordersCount, driverEarningsTotalCents: cents }) => `${ordersCount}   ${cents / 100} SYP`);
    const text = [
      `From ${localTime(periodStart)} to ${localTime(periodEnd)}`,
      ...rows,
      `Due ${totalDueCents / 100} SYP`,
    ];
    return c.body(onePagePdf(statementNumber, text), 200, { 'content-type': 'application/pdf' });
  })
  .patch('/api/tenant/driver-payouts/:id', async (c) => {
    const { notes, expectedUpdatedAt } = await readBody(c, version.extend({ notes: z.string() }));
    const statement = findChangeable(c, expectedUpdatedAt);
    // Notes can still change while a payment awaits the driver's answer; a confirmed payment
    // closes them.
    if (statement.stage === 'CONFIRMED') refuse(409, 'The driver has been paid.', 'STATEMENT_STATUS_CONFLICT');
    saveNote(c, statement, { notes });
    return c.json(detailOf(c, statement.id));
  })
  .delete('/api/tenant/driver-payouts/:id', async (c) => {
    const { world } = c.var;
    const { expectedUpdatedAt } = await readBody(c, version);
    const statement = findChangeable(c, expectedUpdatedAt);
    const { id, orders, confirmed, reported, transfers } = statement;
    // A disputed payout takes a while to come back. Until then, its orders cannot be paid on another statement.
    const comesBack = transfers.some((one) => isPayout(one) && one.answer?.eventType === 'DISPUTED');
    // Money that is confirmed or merely reported blocks the deletion, as does a disputed payout,
    // which counts in neither sum.
    if (confirmed + reported > 0 || comesBack) refuse(409, 'It has been paid.', 'STATEMENT_STATUS_CONFLICT');
    const { terms } = findDriver(c, statement.party);
    // Puts back the rate agreed with the driver, since issuing may have replaced it with the rate
    // of this statement. Without a rule of the driver's own, the field becomes undefined.
    for (const order of orders) order.driverRate = terms?.payoutRule;
    // Has an effect for statements made by hand. A weekly one is not in this list, and the
    // isTakenBack mark below is what records its deletion.
    world.madeStatements = world.madeStatements.filter((made) => made.id !== id);
    // The orders of a deleted weekly statement can go on a new one, so nothing can be paid for this one any more.
    settlementOf(world, statement).isPrepared = false;
    saveNote(c, statement, { isTakenBack: true });
    return c.json({ success: true });
  });

/**
 * Every lookup of drivers and statements here starts with this function, so it sets both the least
 * permission and the limit to one tenant.
 */
function driversOf(c: Context<SandboxEnv>) {
  const tenantId = tenantIdOf(c, 'view:billing');
  return c.var.world.drivers.filter((driver) => driver.tenantId === tenantId);
}

/**
 * An unknown id and a driver of another tenant get the same refusal.
 */
function findDriver(c: Context<SandboxEnv>, driverId: string): Driver {
  return driversOf(c).find(({ id }) => id === driverId) ?? refuse(403, 'This driver works for another operator.');
}

function termsOf({ id, name, terms }: Driver) {
  // A driver without terms is shown as a contractor at the usual rate. The salary below is a fixed
  // 0, so a salary enters a statement through the overrides of a request.
  const { employmentType = 'CONTRACTOR', payoutRule = USUAL_RATE } = terms ?? {};
  return {
    id,
    name,
    employmentType,
    salaryAmount: 0,
    salaryPeriod: 'MONTHLY',
    commissionEnabled: true,
    commissionType: payoutRule.type,
    commissionValue: payoutRule.value,
  };
}

/**
 * Orders of a period that are on no other statement, at the rate that the operator has chosen, and the salary of an
 * employed driver.
 */
function payOf(c: Context<SandboxEnv>, driverId: string, days: [string, string], terms: z.infer<typeof payTerms>) {
  const driver = findDriver(c, driverId);
  // Both days count in full, up to the last millisecond of the second one. A period with the same
  // first and last day therefore covers that whole day.
  const [from, to] = [momentOf(days[0], '00:00:00.000'), momentOf(days[1], '23:59:59.999')];
  if (from > to) refuse(422, 'The period ends before it begins.');
  const { commissionEnabled, commissionType: type, commissionValue: value, salaryAmount } = terms;
  // Switching commission off gives a fixed rate of 0, so the orders are still listed and settled
  // but earn the driver nothing.
  const rate: DriverRate = commissionEnabled ? { type, value } : { type: 'FIXED', value: 0 };
  // Free orders are those on an open statement without extras, the same kind that ownStatements
  // leaves out. Orders on a draft or an issued statement are not found here, which prevents paying
  // them twice.
  const orders = statementsOf(c.var.world, driver.id, true)
    .filter(({ stage, extras }) => stage === 'OPEN' && !extras)
    .flatMap((open) => open.orders)
    .filter((order) => {
      // Without a delivery time, Date.parse gives NaN. Both comparisons are then false and the
      // order is left out.
      const time = Date.parse(deliveredAt(order) ?? '');
      return time >= from && time <= to;
    })
    .map((order): Order => ({ ...order, driverRate: rate }));
  // Rounds to whole hundredths: a salary of 1250.5 becomes 125050.
  const salary: Extra = { kind: 'SALARY', amountMinor: Math.round(salaryAmount * 100), reason: 'Salary' };
  return { orders, rate, extras: terms.employmentType === 'EMPLOYED' && salaryAmount > 0 ? [salary] : [] };
}

function saveNote(c: Context<SandboxEnv>, statement: Statement, note: Partial<StatementNote>): void {
  const { statementNotes, clock } = c.var.world;
  const known = statementNotes.get(statement.id) ?? { notes: '' };
  // Merges into the known note, so setting isTakenBack keeps the text. The new time is derived
  // from the current version, which must be read before the entry is replaced.
  statementNotes.set(statement.id, { ...known, ...note, at: clock.version(versionOf(statement, c)) });
}

/**
 * The version is the later of the last stage change and the last note, compared as text. Without a
 * note the empty string sorts first and stageAt wins.
 */
const versionOf = ({ id, stageAt }: Statement, c: Context<SandboxEnv>) =>
  [stageAt, c.var.world.statementNotes.get(id)?.at ?? ''].toSorted().at(-1) ?? stageAt;

const earnedWith = (orders: Order[]) => sumOf(orders, (order) => shares(order).driver);

function linesOf(orders: Order[], c: Context<SandboxEnv>) {
  const { language } = viewerOf(c);
  // One line for each store, in the order in which the stores first appear. A store that is not
  // found gets an empty name.
  return [...Map.groupBy(orders, ({ storeId }) => storeId)].map(([storeId, delivered]) => ({
    storeNameSnapshot: c.var.world.stores.find(({ id }) => id === storeId)?.name[language] ?? '',
    ordersCount: delivered.length,
    driverEarningsTotalCents: earnedWith(delivered),
  }));
}

/** Statements of all drivers of the operator, without the one for the current week. */
function ownStatements(c: Context<SandboxEnv>) {
  return driversOf(c).flatMap((driver) =>
    statementsOf(c.var.world, driver.id, true)
      .filter(({ stage, extras }) => stage !== 'OPEN' || extras)
      .map((statement) => ({ driver, statement })),
  );
}

type OwnStatement = ReturnType<typeof ownStatements>[number];

function recordOf({ driver, statement }: OwnStatement, c: Context<SandboxEnv>) {
  const { id, orders, transfers, stage } = statement;
  const notes = c.var.world.statementNotes.get(id)?.notes ?? '';
  // While something is left to pay, only a payment of the whole rest counts, and not the parts that were paid by hand.
  const isOfRest = ({ method, receivingAccountId }: Transfer) => method === 'BANK_TRANSFER' && !receivingAccountId;
  // Once the statement has left ISSUED, the last transfer of whatever kind supplies the reference.
  // Without a match the reference is empty.
  const latest = transfers.findLast((transfer) => stage !== 'ISSUED' || isOfRest(transfer));
  const account = c.var.world.accounts.find(({ driverId }) => driverId === driver.id);
  return {
    ...payoutRecord(statement, c.var.world, viewerOf(c)),
    driverId: driver.id,
    driverName: driver.name,
    driverPhone: driver.phone,
    driverEmail: account?.email ?? '',
    totalOrders: orders.length,
    notes,
    updatedAt: versionOf(statement, c),
    tenantPaymentRef: latest?.reference ?? '',
  };
}

/** The drivers' statements as the server answers them, newest first. */
export function payoutsOf(c: Context<SandboxEnv>) {
  // Compares the end dates with the sides swapped, which puts the latest first.
  return ownStatements(c)
    .sort((one, other) => other.statement.end.localeCompare(one.statement.end))
    .map((own) => recordOf(own, c));
}

function findOwn(c: Context<SandboxEnv>, id: string): OwnStatement {
  return ownStatements(c).find(({ statement }) => statement.id === id) ?? refuse(404, 'There is no such statement.');
}

const findStatement = (c: Context<SandboxEnv>, id: string): Statement => findOwn(c, id).statement;

/**
 * Guards changes against stale data: permission first, then the lookup, then the version. The text
 * must equal the current version exactly, so a client that read before another change gets a 409
 * and has to load again.
 */
function findChangeable(c: Context<SandboxEnv>, expectedUpdatedAt: string): Statement {
  tenantIdOf(c, 'manage:finance');
  const statement = findStatement(c, c.req.param('id') ?? '');
  return versionOf(statement, c) === expectedUpdatedAt ? statement : refuse(409, 'The statement has changed.');
}

function detailOf(c: Context<SandboxEnv>, id: string) {
  const own = findOwn(c, id);
  return { ...recordOf(own, c), lines: linesOf(own.statement.orders, c) };
}
