/*
 * Takes a statement from closed week to confirmed payment: the payer prepares it, reports
 * transfers against it or plans them, and the recipient answers each report. Both sides start from
 * `callerStatements`, which picks the statements by the caller's role, and `payableStatements`
 * adds the right to manage finance. Changes are written to what `settlementOf` returns for a
 * statement, while the answers are built from the statement itself. The checks stand directly
 * before the changes and rely on `refuse` ending the request.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type {
  ManualSettlementStatementAnswer,
  ManualStatementPageAnswer,
  SettlementKind,
} from '../../src/finance/manualSettlements/manualSettlements.ts';
import { permissionsOf } from '../accounts/rights.ts';
import { maskedDestination, usableAccountsOf } from '../payments/receivingAccounts.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readDocument } from '../server/uploads.ts';
import { driverOf, tenantIdOf, urlOf, viewerOf } from '../server/viewer.ts';
import { statementsOfStore } from './merchantSettlements.routes.ts';
import {
  answer,
  type Plan,
  type Statement,
  settlementOf,
  statementsFrom,
  statementsOf,
  type Transfer,
  unreported,
} from './statements.ts';

const PAGE = 20;

/**
 * Whole minor units without sign or leading zero: "5" passes, "0" and "05" do not. Later code can
 * therefore take the amount as positive.
 */
const amountMinor = z.string().regex(/^[1-9][0-9]{0,17}$/);
/**
 * The minimum of 8 counts the trimmed text, so spaces cannot fill it up, but the text is passed on
 * untrimmed. The receipts route trims it before storing.
 */
const reason = z
  .string()
  .max(500)
  .refine((text) => text.trim().length >= 8);
const idempotencyKey = z.string().min(16);
const method = z.enum(['SHAM_CASH', 'BANK_TRANSFER', 'CASH_HANDOVER']);
const currency = z.literal('SYP');

/**
 * The tuple admits exactly one allocation, so one transfer always belongs to one statement. The
 * receiving account may be null, which only a cash handover gets through with.
 */
const report = z.strictObject({
  allocations: z.tuple([z.strictObject({ statementId: z.string(), amountMinor })]),
  currency,
  method,
  receivingAccountId: z.string().nullable(),
  idempotencyKey,
  paymentReference: z.string().trim().min(1).max(200),
  proofReference: z.string().optional(),
  occurredAt: z.iso.datetime().optional(),
  handoverLocation: z.string().max(300).optional(),
});
const decision = z.strictObject({
  reportId: z.string(),
  action: z.enum(['CONFIRM', 'REJECT', 'DISPUTE']),
  reason,
  actualCurrency: currency,
  actualTotalMinor: z.string(),
  receivingAccountId: z.string().nullable(),
  idempotencyKey,
});
const planChange = z.discriminatedUnion('action', [
  z.strictObject({
    action: z.literal('CREATE'),
    sourceKind: z.enum(['MERCHANT', 'DRIVER']),
    statementId: z.string(),
    currency,
    method,
    frequency: z.enum(['ON_DEMAND', 'DAILY', 'WEEKLY']),
    amountMinor,
    reason,
    scheduledAt: z.iso.datetime(),
    idempotencyKey,
  }),
  z.strictObject({ action: z.literal('CANCEL'), scheduleId: z.string(), reason, idempotencyKey }),
]);

const answers = { CONFIRM: 'RECIPIENT_CONFIRMED', REJECT: 'RECIPIENT_REJECTED', DISPUTE: 'DISPUTED' } as const;

/**
 * The family in the path is the only thing that tells store payments from driver payments.
 * `kindOf` reads it, so each route below serves both.
 */
const FAMILY = '/api/finance/v2/:family{manual-settlements|manual-driver-settlements}';

/**
 * Routes for payments that operators make to stores and drivers outside the platform, and that the recipients confirm.
 */
export const manualSettlements = new Hono<SandboxEnv>()
  .get(FAMILY, (c) => {
    const { isPayer, statements } = callerStatements(c, kindOf(c));
    // Recipients see a statement only once it is prepared. The payer also sees closed ones that
    // are not, because those are the ones to prepare.
    const shown = statements.filter(({ isPrepared, stage }) => isPrepared || (isPayer && stage !== 'OPEN'));
    // The cursor is an offset, and a missing or unreadable one starts at 0. With 45 statements the
    // answers carry the cursors 20 and 40, then none, since 60 is past the end.
    const from = Number(c.req.query('cursor')) || 0;
    return c.json({
      statements: shown.slice(from, from + PAGE).map((statement) => ({
        id: statement.id,
        status: statusOf(statement),
        currency: 'SYP',
        recipient: { type: kindOf(c) },
        position: positionOf(statement),
        ...(kindOf(c) === 'MERCHANT' && { merchantId: statement.party }),
      })),
      nextCursor: from + PAGE < shown.length ? String(from + PAGE) : undefined,
    } satisfies ManualStatementPageAnswer);
  })
  .get(`${FAMILY}/:id`, (c) => {
    const { canReport, statements } = callerStatements(c, kindOf(c));
    return c.json(detailOf(c, prepared(find(statements, c.req.param('id'))), canReport));
  })

  .post(`${FAMILY}/prepare`, async (c) => {
    const { statementId } = await readBody(c, z.object({ statementId: z.string() }));
    const statement = find(payableStatements(c, kindOf(c)), statementId);
    if (statement.stage === 'OPEN') refuse(409, 'The week of this statement is not over yet.');
    settlementOf(c.var.world, statement).isPrepared = true;
    return c.json({ success: true });
  })
  .post(`${FAMILY}/transfers`, async (c) => {
    const { world } = c.var;
    const { allocations, receivingAccountId, paymentReference, ...body } = await readBody(c, report);
    const [{ statementId, amountMinor }] = allocations;
    const statement = prepared(find(payableStatements(c, kindOf(c)), statementId));
    const account = usableAccountsOf(world, statement.party).find(({ id }) => id === receivingAccountId);
    // Without a matching account `account?.method` is undefined and differs from the method, so
    // this also refuses unknown ids. A cash handover skips the check, which is why `account` may
    // still be missing below.
    if (body.method !== 'CASH_HANDOVER' && (account?.method !== body.method || account.currency !== body.currency)) {
      refuse(422, 'Choose a verified account.');
    }
    // The limit is what has not been reported yet, rather than what is unconfirmed, so that
    // reports still waiting for an answer are not paid twice.
    if (Number(amountMinor) > unreported(statement)) refuse(422, 'This is more than the statement leaves open.');
    const { transfers, plans } = settlementOf(world, statement);
    // The id counts the transfers there are, so it stays unique only as long as none is ever
    // removed from the list.
    transfers.push({
      id: `${statement.id}-transfer-${transfers.length + 1}`,
      amountMinor: Number(amountMinor),
      method: body.method,
      receivingAccountId,
      receivingAddress: account?.details.receivingAddress,
      reference: paymentReference,
      occurredAt: body.occurredAt,
      handoverLocation: body.handoverLocation,
      proofReference: body.proofReference,
      createdAt: world.clock.text(),
    });
    // Any reported transfer closes the plans that are still scheduled, even if it covers just a
    // part of the statement. Cancelled plans keep their status.
    for (const plan of plans) if (plan.status === 'SCHEDULED') plan.status = 'CLOSED';
    return c.json({ success: true }, 201);
  })
  .post(`${FAMILY}/receipts`, async (c) => {
    const { isPayer, statements } = callerStatements(c, kindOf(c));
    const body = await readBody(c, decision);
    // The search covers only the caller's own statements, so a report on someone else's gets the
    // same 403 as an unknown one.
    const statement = statements.find(({ transfers }) => transfers.some(({ id }) => id === body.reportId));
    if (isPayer || !statement) return refuse(403, 'Only who gets the money can say that it has come.');
    const transfer =
      settlementOf(c.var.world, statement).transfers.find(({ id }) => id === body.reportId) ??
      refuse(404, 'There is no such report.');
    if (transfer.answer) refuse(409, 'This report has been answered already.');
    // The amount must match for a rejection or dispute too, since an answer always refers to the
    // whole report. For cash reported without an account, the next check expects null again.
    if (Number(body.actualTotalMinor) !== transfer.amountMinor) refuse(422, 'Another amount was reported.');
    if (body.receivingAccountId !== transfer.receivingAccountId) refuse(422, 'It was sent to another account.');
    answer(transfer, answers[body.action], c.var.world.clock.text(), body.reason.trim());
    return c.json({ success: true });
  })

  .post(`${FAMILY}/:id/proof`, async (c) => {
    // Called only for its refusals: nobody can store a file without the right to pay this
    // statement. The result is not needed.
    find(payableStatements(c, kindOf(c)), c.req.param('id'));
    const { file } = await readDocument(c);
    const proofReference = `/media/upload/${crypto.randomUUID()}`;
    // The file is kept under its reference alone. It becomes part of a transfer when the payer
    // sends that reference along with the report.
    c.var.world.files.set(proofReference, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
    return c.json({ proofReference }, 201);
  })
  .get(`${FAMILY}/:id/proof`, (c) => {
    const { transfers } = find(callerStatements(c, kindOf(c)).statements, c.req.param('id'));
    const proof = transfers.find(({ id }) => id === c.req.query('evidenceId'))?.proofReference;
    return c.json({ url: urlOf(proof ?? refuse(404, 'There is no such proof.'), viewerOf(c)) });
  })

  .post('/api/finance/v2/manual-settlement-schedules', async (c) => {
    const { world } = c.var;
    const body = await readBody(c, planChange);
    if (body.action === 'CANCEL') {
      const isMeant = ({ id }: Plan) => id === body.scheduleId;
      // A cancellation does not say whether the plan is for a store or a driver, so both kinds are
      // searched.
      const statements = [...payableStatements(c, 'MERCHANT'), ...payableStatements(c, 'DRIVER')];
      const statement = statements.find(({ plans }) => plans.some(isMeant));
      const plan = statement && settlementOf(world, statement).plans.find(isMeant);
      if (!plan) return refuse(404, 'There is no such plan.');
      if (plan.status !== 'SCHEDULED') refuse(409, 'This plan is closed already.');
      plan.status = 'CANCELLED';
      return c.json({ success: true });
    }
    const statement = prepared(find(payableStatements(c, body.sourceKind), body.statementId));
    if (Number(body.amountMinor) > unreported(statement)) refuse(422, 'This is more than the statement leaves open.');
    // The times are compared as text, which relies on both having the same ISO form. A time equal
    // to now is refused as well.
    if (body.scheduledAt <= world.clock.text()) refuse(422, 'This time has passed.');
    // Takes out the fields that only serve to find the statement or describe the request. What
    // remains is method, frequency, reason, time and the amount, which is replaced by a number
    // below.
    const { action: _, sourceKind: __, statementId: ___, currency: ____, idempotencyKey: _____, ...plan } = body;
    settlementOf(world, statement).plans.push({
      ...plan,
      id: `plan-${crypto.randomUUID()}`,
      amountMinor: Number(body.amountMinor),
      status: 'SCHEDULED',
    });
    return c.json({ success: true }, 201);
  });

const kindOf = (c: Context<SandboxEnv>): SettlementKind =>
  c.req.param('family') === 'manual-driver-settlements' ? 'DRIVER' : 'MERCHANT';

/** The statements that the caller pays (`isPayer`) or is paid with, newest first. */
function callerStatements(c: Context<SandboxEnv>, kind: SettlementKind) {
  const { world } = c.var;
  const { account } = caller(c);
  // Every role without this prefix counts as a recipient, who can never report or prepare,
  // whatever other rights the account has.
  if (!account.role.startsWith('TENANT_')) {
    const statements = kind === 'MERCHANT' ? statementsOfStore(c) : statementsOf(world, driverOf(c).id);
    return { isPayer: false, canReport: false, statements };
  }
  const tenantId = tenantIdOf(c, 'view:billing');
  const statements = statementsFrom(world, tenantId, kind === 'MERCHANT' ? 'stores' : 'drivers');
  // Seeing the statements takes `view:billing`, but changing them needs `manage:finance`. An
  // operator's account with only the first is still the payer, and so cannot answer reports
  // either.
  return {
    isPayer: true,
    canReport: permissionsOf(account).includes('manage:finance'),
    statements: statements.sort((one, other) => other.start.localeCompare(one.start)),
  };
}

function payableStatements(c: Context<SandboxEnv>, kind: SettlementKind): Statement[] {
  const { canReport, statements } = callerStatements(c, kind);
  return canReport ? statements : refuse(403, 'This account may not do that.');
}

function find(statements: Statement[], id: string | undefined): Statement {
  return statements.find((statement) => statement.id === id) ?? refuse(404, 'There is no such statement.');
}

function prepared(statement: Statement): Statement {
  return statement.isPrepared ? statement : refuse(409, 'Prepare this statement first.', 'SETTLEMENT_NOT_PREPARED');
}

/**
 * Only confirmed money counts. With 500 due, 200 confirmed is PARTIALLY_PAID and 500 is PAID,
 * while a report without an answer leaves the statement PENDING.
 */
function statusOf({ due, confirmed }: Statement): string {
  if (confirmed === 0) return 'PENDING';
  return confirmed < due ? 'PARTIALLY_PAID' : 'PAID';
}

/**
 * Reported money does not lower the outstanding amount until it is confirmed: 1000 due, 400
 * confirmed and 300 reported leave 600 outstanding.
 */
function positionOf(statement: Statement) {
  const { due, confirmed, reported } = statement;
  return {
    entitlementMinor: String(due),
    recipientConfirmedMinor: String(confirmed),
    pendingReportedMinor: String(reported),
    outstandingMinor: String(due - confirmed),
    unreportedMinor: String(unreported(statement)),
  };
}

function detailOf(c: Context<SandboxEnv>, statement: Statement, canReport: boolean): ManualSettlementStatementAnswer {
  const { id, party, due, transfers, plans, orders } = statement;
  const isStore = c.var.world.stores.some((store) => store.id === party);
  return {
    currency: 'SYP',
    sender: { type: 'TENANT' },
    recipient: { type: isStore ? 'MERCHANT' : 'DRIVER' },
    position: positionOf(statement),
    postedMinor: String(due),
    canReport,
    accounts: usableAccountsOf(c.var.world, party).map((account) => ({
      id: account.id,
      displayName: account.displayName,
      currency: account.currency,
      ...account.details,
      provider: account.method === 'SHAM_CASH' ? 'sham_cash_manual' : 'bank_transfer_manual',
      maskedDestination: maskedDestination(account),
    })),
    transfers: transfers.flatMap((transfer) => eventsOf(transfer, id)).reverse(),
    schedules: plans.map((plan) => ({ ...plan, amountMinor: String(plan.amountMinor), currency: 'SYP' })),
    orders: orders.map((order) => ({
      orderId: order.id,
      snapshotId: `snapshot-${order.id}`,
      transactionId: `transaction-${order.id}`,
    })),
  };
}

/**
 * An answered transfer becomes two events, report first. `detailOf` reverses the whole list, so
 * the newest transfer leads and each answer stands before its report.
 */
function eventsOf({ answer, ...transfer }: Transfer, statementId: string) {
  const { amountMinor, receivingAddress, ...shown } = transfer;
  const report = {
    ...shown,
    eventType: 'PAYER_REPORTED',
    amountMinor: String(amountMinor),
    totalTransferMinor: String(amountMinor),
    statementIds: [statementId],
    ...(receivingAddress && { receivingSnapshot: { receivingAddress } }),
  };
  // The answer repeats the report without its proof and payment time, which belong to the payer.
  // The fields of `answer` are spread later and win over those of the report, and `reportId` links
  // the two.
  const { proofReference: _, occurredAt: __, ...same } = report;
  return answer ? [report, { ...same, ...answer, id: `${transfer.id}-answer`, reportId: transfer.id }] : [report];
}
