/** @jest-environment node */
import { centralGatewayAnswer } from '../../src/payments/centralGateway.ts';
import { deliveredAt, shares } from '../orders/orders.ts';
import { openCollection } from '../payments/payments.ts';
import { DAY, dayText, HOUR } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createRandom, type Random } from '../server/random.ts';
import { createSandbox } from '../server/sandbox.ts';
import type { World } from '../server/world.ts';
import { sumOf } from './statements.ts';

/**
 * The superadmin's view of the wallet: what customers have paid in, and what is paid out. The
 * overview below is read by several people, each for their own balances.
 */
const CONSOLE = '/api/superadmin/finance/v2/sham-cash';
const ACCOUNT = '/api/finance/v2/overview';

/**
 * A new key for each request, so that no step is taken for a repetition of an earlier one.
 */
const idempotencyKey = () => `in-a-test:${crypto.randomUUID()}`;
/**
 * The routes give amounts as text or as numbers. Without Number, adding a text would join the
 * digits.
 */
const total = (amounts: (string | number)[]) => amounts.reduce<number>((sum, amount) => sum + Number(amount), 0);

/**
 * Leaves one store and one driver in the market. Customers pay them in cash, by wallet, or the goods by wallet and the
 * delivery in cash.
 */
function mixPayments(world: World, random: Random): void {
  // Matches the longest period of a statement that operatorMakesStatement asks for. An order
  // without a delivery time parses to NaN, fails the comparison and is dropped too.
  const since = world.clock.now() - 25 * DAY;
  world.orders = world.orders.filter(
    (order) => order.storeId === 'store-yasmin' && Date.parse(deliveredAt(order) ?? '') > since,
  );
  for (const order of world.orders) {
    Object.assign(order, { driverId: 'driver-yousef', paymentMethod: random.pick(['COD', 'SHAM_CASH']) });
    // Cash orders are done here, as are about half of the wallet orders, which stay paid by wallet
    // in full. The rest get a collection for the goods alone, with the delivery left to cash.
    if (order.paymentMethod === 'COD' || random.chance(0.5)) continue;
    const request = { customerId: order.customerId, idempotencyKey: '', requestBinding: '', bought: [] };
    const paid = openCollection(world, { ...request, mode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' }, [order]);
    // The collection counts as paid at once, without a customer who pays and a check of the
    // payment.
    Object.assign(paid, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  }
}

// Every letter is a seed for a run of its own, 13 in all. A failure can be repeated by its letter,
// as long as the order of the calls to `random` stays the same.
test.each([...'abcdefghijklX'])('whoever pays whom, all together get what customers have paid (%s)', async (seed) => {
  const random = createRandom(seed);
  // A seed leads to the same steps on every day of the week.
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-11-05T12:00:00Z'));
  const sandbox = createSandbox();
  const { world } = sandbox;
  mixPayments(world, random);
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  // Store and driver use routes of the same shape, so the steps below can treat them alike.
  const recipients = [
    { send: await person(sandbox, 'merchant', 'MERCHANT'), path: '/api/finance/v2/manual-settlements' },
    { send: await person(sandbox, 'driver', 'DRIVER'), path: '/api/finance/v2/manual-driver-settlements' },
  ];
  // Parsing with the app's own schema makes the test fail as well when the answer no longer fits
  // the client.
  const readWallet = async () => centralGatewayAnswer.parse((await superadmin(`GET ${CONSOLE}`)).body);

  /** Each recipient answers all transfers that are not answered yet. */
  async function recipientsAnswer() {
    for (const { send, path } of recipients) {
      for (const { id } of (await send(`GET ${path}`)).body.statements) {
        const { transfers }: { transfers: Json[] } = (await send(`GET ${path}/${id}`)).body;
        // The list holds reports and answers together, and an answer names its report in
        // `reportId`. With the reports A and B and an answer to A, only B is waiting.
        const answered = transfers.map(({ reportId }) => reportId);
        const waiting = transfers.filter((one) => !one.reportId && !answered.includes(one.id));
        for (const { id: reportId, totalTransferMinor: actualTotalMinor, receivingAccountId } of waiting) {
          // CONFIRM is listed twice, so about half of the transfers are confirmed and a quarter
          // each are rejected or disputed.
          const action = random.pick(['CONFIRM', 'CONFIRM', 'REJECT', 'DISPUTE']);
          const receipt = { actualTotalMinor, actualCurrency: 'SYP', receivingAccountId, reason: 'As I see it' };
          const body = { reportId, action, ...receipt, idempotencyKey: idempotencyKey() };
          expect((await send(`POST ${path}/receipts`, body)).status).toBe(200);
        }
      }
    }
  }

  const statements = '/api/tenant/driver-payouts';
  // Each turn picks one of these with equal chance. A step that finds nothing to do returns early,
  // and the sums are checked all the same.
  const steps = [
    /** The driver gets a bonus, or a deduction that may be more than the earnings. */
    async function operatorMakesStatement() {
      // There is no salary, so the driver's pay is a percentage of commission plus the adjustment.
      const terms = { employmentType: 'CONTRACTOR', salaryAmount: 0, salaryPeriod: 'MONTHLY', commissionEnabled: true };
      const made = await operator(`POST ${statements}`, {
        driverId: 'driver-yousef',
        periodStart: dayText(world.clock.now() - random.between(1, 25) * DAY),
        periodEnd: dayText(world.clock.now()),
        notes: '',
        status: 'ISSUED',
        adjustments: [{ amountCents: random.pick([50_000_00, -20_000_00, -900_000_00]), reason: 'Phone' }],
        overrides: { ...terms, commissionType: 'PERCENT', commissionValue: random.between(60, 100) },
      });
      expect(made.status).toBe(201);
    },
    async function operatorEndsStatement() {
      const { payouts }: { payouts: Json[] } = (await operator(`GET ${statements}`)).body;
      const issued = payouts.find(({ status }) => status === 'ISSUED');
      if (!issued) return;
      const { id, updatedAt: expectedUpdatedAt } = issued;
      const payment = { operation: 'MARK_PAID', id, paymentMethod: 'BANK_TRANSFER', paymentReference: 'R' };
      // About three in ten statements are marked as paid and the others deleted. The response is
      // not checked here; the sums after the step are what counts.
      if (random.chance(0.3)) await operator(`PATCH ${statements}`, payment);
      else await operator(`DELETE ${statements}/${id}`, { expectedUpdatedAt });
    },
    async function operatorPays() {
      const { path } = random.pick(recipients);
      const { id: statementId } = random.pick<Json>((await operator(`GET ${path}`)).body.statements);
      await operator(`POST ${path}/prepare`, { statementId });
      // Read after preparing, so that it reflects all earlier transfers. It can be zero or less
      // when everything is reported or a deduction exceeds the earnings, and then there is nothing
      // to pay.
      const open = Number((await operator(`GET ${path}/${statementId}`)).body.position.unreportedMinor);
      if (open <= 0) return;
      // Half of the payments cover all that is open. The others are partial, so a statement can
      // collect several transfers.
      const amountMinor = String(random.chance(0.5) ? open : random.between(1, open));
      const transfer = { method: 'CASH_HANDOVER', receivingAccountId: null, paymentReference: 'R', currency: 'SYP' };
      const body = { allocations: [{ statementId, amountMinor }], ...transfer, idempotencyKey: idempotencyKey() };
      expect((await operator(`POST ${path}/transfers`, body)).status).toBe(201);
    },
    async function walletPays() {
      const waiting = (await readWallet()).payouts.filter(({ status }) => status === 'AWAITING_APPROVAL');
      if (waiting.length === 0) return;
      const body = { action: 'APPROVE_PAYOUT', payoutId: random.pick(waiting).id, idempotencyKey: idempotencyKey() };
      expect((await superadmin(`POST ${CONSOLE}`, body)).status).toBe(200);
    },
    recipientsAnswer,
    async function timePasses() {
      // Two days can carry the clock into a new week, which turns the running statement into one
      // that has to be paid.
      world.clock.moveBy(random.pick([HOUR, 2 * DAY]));
    },
  ];

  // What somebody has earned, whether paid yet or not. A payment moves money from one part to the
  // other and leaves this sum alone.
  const earnedBy = async (send: typeof operator) => {
    const [balance] = (await send(`GET ${ACCOUNT}`)).body.financialV2.balances;
    return total([balance.paidMinor, balance.outstandingMinor]);
  };
  // Everything is checked after every step and not just at the end, so a failure points at the
  // step that caused it.
  for (let count = 0; count < 30; count += 1) {
    const step = random.pick(steps);
    await step();

    const { collections, payouts } = await readWallet();
    // Payouts that failed or were voided have moved no money, so they must not count as spent.
    const valid = payouts.filter(({ status }) => !['FAILED', 'VOIDED'].includes(status));
    const fromWallet = total(valid.map(({ amountMinor }) => amountMinor)) + (await earnedBy(operator));
    const intoWallet = total(collections.map(({ amountMinor }) => amountMinor));
    // The platform may never owe and send more than customers paid in by wallet.
    expect(fromWallet).toBeLessThanOrEqual(intoWallet);
    // Until the recipient has answered, nobody knows to whom the platform owes what the operator has paid in its place.
    if (step === recipientsAnswer) expect(fromWallet).toBe(intoWallet);
    expect(payouts.map(({ amountMinor }) => amountMinor)).not.toContain('0');

    const { netIncome } = (await operator('GET /api/tenant/income')).body.summary;
    // Store, driver and operator together must have earned exactly what customers paid, cash
    // included. Income is in whole pounds, hence the factor of 100, and rounding removes the
    // traces of fractions.
    const earned = total([...(await Promise.all(recipients.map(({ send }) => earnedBy(send)))), netIncome * 100]);
    expect(Math.round(earned)).toBe(sumOf(world.orders, (order) => shares(order).total));
    const [{ grossRevenueMinor }] = (await operator(`GET ${ACCOUNT}`)).body.financialV2.balances;
    // The operator's account and the income page are computed by separate routes and have to
    // agree.
    expect(Number(grossRevenueMinor)).toBe(Math.round(netIncome * 100));
  }
});
