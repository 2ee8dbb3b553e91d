/** @jest-environment node */
import { TENANT } from '../accounts/tenant.ts';
import { deliveredAt, deliveryDay, type Order, shares } from '../orders/orders.ts';
import { openCollection } from '../payments/payments.ts';
import { DAY, timeText } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createRandom } from '../server/random.ts';
import { createSandbox } from '../server/sandbox.ts';
import { settlementOf, statementsOf, sumOf, walletPayout } from './statements.ts';

/**
 * The tests share this one generator, so what an order gets depends on the draws made before it. A
 * draw added to vary shifts the later ones, in other tests too.
 */
const random = createRandom('months');

/**
 * Gives some orders a markup, a tax, free delivery, a store's own rate or a store's own driver, which few orders of the
 * sandbox have.
 */
function vary(order: Order): void {
  // The markup comes in whole hundreds, a draw of 37 giving 3700, while the tax below can be any
  // amount and so brings uneven sums into the shares.
  if (random.chance(0.3)) order.markupMinor = random.between(1, 500) * 100;
  if (random.chance(0.3)) order.storePercent = random.between(70, 95);
  if (random.chance(0.3)) order.taxMinor = random.between(1, 99_999);
  if (random.chance(0.3)) {
    // Both fields get the full delivery fee, so the whole discount is for delivery: a fee of 1500
    // gives 1500 in each. The tests below read the two fields separately.
    Object.assign(order, { discountMinor: order.deliveryFeeMinor, deliveryDiscountMinor: order.deliveryFeeMinor });
  }
  // An order without a driver stops at the first condition and makes no draw. Otherwise the
  // order's present driver becomes the only own delivery on it.
  if (order.driverId && random.chance(0.3)) {
    const mode = random.pick(['MERCHANT_MANAGED', 'DIRECT_TO_DRIVER'] as const);
    order.ownDeliveries = [{ driverId: order.driverId, membershipId: 'any', mode, assignedAt: '' }];
  }
}

type Send = Awaited<ReturnType<typeof person>>;

/** The caller's earnings from each order of a period, read page by page from the account. */
async function earnedBy(send: Send, from: string, to: string): Promise<Map<string, number>> {
  const rows: Json[] = [];
  // hasNext starts as true so that the first page is read before the account can say whether there
  // are more.
  for (let page = 1, hasNext = true; hasNext; page += 1) {
    const { body } = await send(`GET /api/finance/v2/overview?from=${from}&to=${to}&take=50&page=${page}`);
    for (const { amountMinor, journals } of body.financialV2.transactions) {
      // Credits add and debits subtract, and the entries of a transaction must add up to its
      // amount: a credit of 10000 and a debit of 1500 belong to 8500. Each test that reads
      // earnings through this function checks that as well.
      const signed = ({ direction, amountMinor: part }: Json) => Number(part) * (direction === 'DEBIT' ? -1 : 1);
      const parts = journals.flatMap(({ entries }: Json) => entries.map(signed));
      expect(parts.reduce((sum: number, part: number) => sum + part, 0)).toBe(Number(amountMinor));
    }
    rows.push(...body.financialV2.transactions);
    hasNext = body.financialV2.pageInfo.hasNext;
  }
  // The map holds one amount for each order. A second transaction for the same order would replace
  // the first instead of adding to it.
  return new Map(rows.map(({ orderId, amountMinor }) => [orderId, Number(amountMinor)]));
}

test('the shares of store, driver and operator add up to what customers have paid before tax in any month', async () => {
  const sandbox = createSandbox();
  const { orders, clock } = sandbox.world;
  orders.forEach(vary);
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');

  // These are four windows of 30 days, not calendar months. Each ends at a random day within the
  // last 30, so they may overlap and reach back some 60 days.
  for (let month = 0; month < 4; month += 1) {
    const end = clock.now() - random.between(0, 30) * DAY;
    const [from, to] = [timeText(end - 30 * DAY), timeText(end)];
    // The expected orders are chosen with the same bounds as the account is asked for, both
    // inclusive, so that an order at the edge falls on the same side in both.
    const delivered = orders.filter((order) => {
      const time = deliveredAt(order);
      return order.tenantId === TENANT.id && time !== null && time >= from && time <= to;
    });
    const toStore = await earnedBy(merchant, from, to);
    const toDriver = await earnedBy(driver, from, to);
    const toOperator = await earnedBy(operator, from, to);
    // The merchant and the driver see only their own orders, so the shares of other stores and
    // drivers come from the order itself. The operator has to have every order: a missing one
    // gives NaN, which spoils the sum and fails the test.
    const got = (order: Order) =>
      (toStore.get(order.id) ?? shares(order).store) +
      (toDriver.get(order.id) ?? shares(order).driver) +
      (toOperator.get(order.id) ?? Number.NaN);
    // Without this, two empty accounts would pass, because every share of store and driver would
    // come from the fallback.
    expect(Math.min(toStore.size, toDriver.size)).toBeGreaterThan(0);
    // Tax belongs to none of the three. For an order of 11000 with a tax of 1000, the shares have
    // to make 10000.
    expect(sumOf(delivered, got)).toBe(sumOf(delivered, (order) => shares(order).total - (order.taxMinor ?? 0)));
  }
});

test('a store’s account has its sales, what became of its earnings, and the free delivery that it has paid for', async () => {
  const sandbox = createSandbox();
  sandbox.world.orders.forEach(vary);
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const { summary } = (await merchant('GET /api/merchant/settlements?range=1y')).body;
  // The gross revenue is taken out because the five remaining states split the net earnings, not
  // the sales.
  const { grossRevenueMinor, ...parts } = await balanceOf(merchant);
  expect(grossRevenueMinor).toBe(summary.grossEligibleSalesCents);
  const { availableMinor, heldMinor, inTransferMinor, paidMinor, pendingMinor } = parts;
  expect(availableMinor + heldMinor + inTransferMinor + paidMinor + pendingMinor).toBe(summary.merchantNetAmountCents);

  const { transactions } = (await merchant('GET /api/finance/v2/overview?take=100')).body.financialV2;
  // Each transaction gives its own list, with one amount or none. This keeps the positions, so the
  // comparison below is order by order and not just between totals.
  const deducted = transactions.map(({ journals }: Json) =>
    journals[0].entries.flatMap(({ account, direction, amountMinor }: Json) =>
      account.code === 'FREE_DELIVERY' && direction === 'DEBIT' ? Number(amountMinor) : [],
    ),
  );
  const paidFor = transactions.map(({ orderId }: Json) => {
    const { deliveryDiscountMinor } = sandbox.world.orders.find(({ id }) => id === orderId) ?? {};
    return deliveryDiscountMinor ? [deliveryDiscountMinor] : [];
  });
  // If no order had free delivery, both sides would be lists of empty lists and the comparison
  // would prove nothing.
  expect(paidFor.flat().length).toBeGreaterThan(0);
  expect(deducted).toEqual(paidFor);
});

test('what nobody has paid is still unpaid when the next week and the next month begin', async () => {
  const sandbox = createSandbox();
  const { clock } = sandbox.world;
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const statements = async () =>
    new Map<string, string>(
      (await merchant('GET /api/merchant/settlements?range=1y')).body.settlements.map(({ id, status }: Json) => [
        id,
        status,
      ]),
    );
  const invoices = async () => (await operator('GET /api/tenant/billing/invoices')).body;
  // Both are read before the clock moves, as the later answers are compared with them. The
  // invoices come newest first, which the destructuring relies on.
  const [before, [newest, second, ...older]] = [await statements(), await invoices()];
  expect([newest.status, second.status]).toEqual(['ISSUED', 'OVERDUE']);
  expect(new Set(older.map(({ status }: Json) => status))).toEqual(new Set(['PAID_CONFIRMED_BY_SUPERADMIN']));
  // An invoice falls due at the moment the next one is created, which is why the second is overdue
  // while the newest is merely issued.
  expect(second.dueDate).toBe(newest.createdAt);

  const { period } = newest;
  // Goes on week by week until a new period heads the list. The invoice that was newest then moves
  // to second place and turns overdue, which makes two unpaid ones behind the new one.
  while ((await invoices())[0].period === period) clock.moveBy(7 * DAY);
  expect((await invoices()).slice(0, 3).map(({ status }: Json) => status)).toEqual(['ISSUED', 'OVERDUE', 'OVERDUE']);
  clock.moveBy(100 * DAY);
  expect((await invoices()).find(({ id }: Json) => id === second.id)?.status).toBe('OVERDUE');
  const after = await statements();
  // Only the statements known at the start are compared. Those that have come since are left out,
  // and the old ones must have kept their status through more than 100 days.
  expect([...before.keys()].map((id) => after.get(id))).toEqual([...before.values()]);
});

test('a statement’s amount matches the account of its recipient, and is the same for the operator', async () => {
  const sandbox = createSandbox();
  sandbox.world.orders.forEach(vary);
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const [settlement] = (await merchant('GET /api/merchant/settlements')).body.settlements;
  const [payout] = (await driver('GET /api/driver/payouts')).body;

  // Each row has the recipient, one of their statements, and the paths under which the recipient
  // and the operator read it. The same checks then serve a store and a driver.
  for (const [send, { id, periodStart, periodEnd }, own, paid] of [
    [merchant, settlement, 'merchant/settlements', 'tenant/settlements'],
    [driver, payout, 'driver/payouts', 'tenant/driver-payouts'],
  ] as const) {
    // The period comes from the statement itself, so the account is summed over exactly the days
    // that the statement covers.
    const earned = await earnedBy(send, periodStart, periodEnd);
    const sum = [...earned.values()].reduce((total, amount) => total + amount, 0);
    const { statement } = (await send(`GET /api/${own}/${id}`)).body;
    const { body } = await operator(`GET /api/${paid}/${id}`);
    // The recipient's amount is in major units, and multiplying may leave a tiny error: 19.99
    // times 100 is 1998.9999999999998. The operator's figure below is in whole minor units and is
    // compared exactly.
    expect(statement.amount * 100).toBeCloseTo(sum, 3);
    // The operator's two answers carry the sum in different fields, so the statement's totals are
    // read where totalDueCents is absent.
    expect(body.totalDueCents ?? body.statement.totals.merchantNetAmountCents).toBe(sum);
  }
});

test('a driver’s next payday is the one that the operator has planned, and none once it has passed', async () => {
  const sandbox = createSandbox();
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const planned = async () => {
    const { payouts } = (await driver('GET /api/finance/v2/overview')).body.financialV2;
    return payouts.filter(({ status }: Json) => status === 'SCHEDULED');
  };
  const week = statementsOf(sandbox.world, 'driver-yousef').find(({ stage }) => stage === 'ISSUED');
  const [next, ...others] = await planned();
  // The payout has to agree with the issued statement in both amount and time. The amount is text
  // in the answer and a number in the statement.
  expect(next).toMatchObject({ amountMinor: String(week?.due), scheduledAt: week?.plans[0]?.scheduledAt });
  expect(others).toEqual([]);

  // The wallet has sent a part of it, which the operator no longer pays.
  if (week) settlementOf(sandbox.world, week).transfers.push(walletPayout(week, 1_000_00, sandbox.world.clock.text()));
  // The plan stays but shrinks by what was sent: a planned 450000 would become 350000.
  expect(await planned()).toMatchObject([{ amountMinor: String(Number(next.amountMinor) - 1_000_00) }]);

  // The clock stops exactly at the planned time, so a payday already counts as passed at that
  // instant and not only after it.
  sandbox.world.clock.moveBy(Date.parse(next.scheduledAt) - sandbox.world.clock.now());
  expect(await planned()).toEqual([]);
});

test('a payday that the operator cancels is none for the driver either', async () => {
  const sandbox = createSandbox();
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const planned = async () => {
    const { payouts } = (await driver('GET /api/finance/v2/overview')).body.financialV2;
    return payouts.find(({ status }: Json) => status === 'SCHEDULED');
  };
  // The id that the driver sees on the planned payout is the one by which the operator cancels the
  // plan.
  const { id: scheduleId } = await planned();
  const cancellation = { action: 'CANCEL', scheduleId, reason: 'يُدفع لاحقًا', idempotencyKey: 'plan-cancel:000001' };
  await operator('POST /api/finance/v2/manual-settlement-schedules', cancellation);
  expect(await planned()).toBeUndefined();
});

test('a partial payment reduces the debt on both sides once the recipient has confirmed it, not before', async () => {
  const sandbox = createSandbox();
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const path = '/api/finance/v2/manual-settlements';
  const { statements } = (await operator(`GET ${path}`)).body;
  const { id: statementId } = statements.find((one: Json) => one.merchantId === 'store-yasmin');
  const balance = async (send: Send) => (await send('GET /api/finance/v2/overview')).body.financialV2.balances[0];
  // The same debt is read from both ends: what the operator owes to stores, and what this store
  // has yet to receive.
  const debts = async () => [
    Number((await balance(operator)).merchantPayablesMinor),
    Number((await balance(merchant)).totalReceivablesMinor),
  ];
  const before = await debts();
  const transfer = {
    allocations: [{ statementId, amountMinor: '12345' }],
    currency: 'SYP',
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    paymentReference: 'R-1',
    idempotencyKey: 'report:0123456789',
  };
  // A transfer is refused until the statement has been prepared. The same request succeeds after
  // the next step.
  expect((await operator(`POST ${path}/transfers`, transfer)).body.code).toBe('SETTLEMENT_NOT_PREPARED');
  await operator(`POST ${path}/prepare`, { statementId });
  // The request is sent twice with the same idempotency key. Both calls answer 201, but the store
  // later finds a single transfer.
  for (const _ of [1, 2]) expect((await operator(`POST ${path}/transfers`, transfer)).status).toBe(201);
  // A reported transfer does not touch either debt until the store confirms it.
  expect(await debts()).toEqual(before);

  const { transfers } = (await merchant(`GET ${path}/${statementId}`)).body;
  expect(transfers).toHaveLength(1);
  const receipt = {
    reportId: transfers[0].id,
    action: 'CONFIRM',
    reason: 'Counted twice',
    actualCurrency: 'SYP',
    actualTotalMinor: '12345',
    receivingAccountId: null,
    idempotencyKey: 'receipt:0123456789',
  };
  // The operator, who reported the transfer, may not confirm it. The refused attempt leaves the
  // receipt open, so the store can send the very same body next.
  expect((await operator(`POST ${path}/receipts`, receipt)).status).toBe(403);
  expect((await merchant(`POST ${path}/receipts`, receipt)).status).toBe(200);
  // Both debts fall by the confirmed 12345, once, although the transfer was sent twice.
  expect(await debts()).toEqual(before.map((debt) => debt - 12345));
});

test('earnings from wallet orders are paid out once, and only the amount due at the door counts as cash', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const ended = world.orders.filter((order) => order.storeId === 'store-yasmin' && deliveredAt(order));
  ended.forEach(vary);
  // The choice comes after vary, which may add a discount. An order without one is needed because
  // the cash held is expected to equal the full delivery fee.
  const [order] = ended.filter((one) => one.paymentMethod === 'SHAM_CASH' && !one.discountMinor).slice(-1) as [Order];
  const request = { customerId: order.customerId, idempotencyKey: '', requestBinding: '', bought: [] };
  const paid = openCollection(world, { ...request, mode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' }, [order]);
  // The payment is marked as verified directly in the world, without going through a route.
  Object.assign(paid, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });

  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const { custodyOrders } = (await operator('GET /api/tenant/cod/overview')).body;
  const held = custodyOrders.find(({ orderId }: Json) => orderId === order.id);
  // The products were paid by wallet, so the driver holds just the delivery fee and not the
  // order's total.
  expect(held.heldMinor).toBe(String(order.deliveryFeeMinor));

  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const { payouts } = (await merchant('GET /api/finance/v2/sham-cash')).body;
  const sent = payouts.reduce((sum: number, { amountMinor }: Json) => sum + Number(amountMinor), 0);
  const earned = await earnedBy(merchant, '', '\uffff');
  // Cash orders count as zero, and so does an order missing from the account. A wallet order paid
  // out twice would make the sum sent larger than the sum earned.
  expect(sent).toBe(sumOf(ended, ({ id, paymentMethod }) => (paymentMethod === 'COD' ? 0 : (earned.get(id) ?? 0))));
});

/**
 * Reads the first balance and turns each field whose name ends in Minor into a number, so '1200'
 * becomes 1200 and fields such as the currency are dropped. A new amount in the account joins the
 * result by itself, which the last test relies on to find all of them zero.
 */
async function balanceOf(send: Send) {
  const [balance] = (await send('GET /api/finance/v2/overview')).body.financialV2.balances;
  const amounts = Object.entries(balance).filter(([name]) => name.endsWith('Minor'));
  return Object.fromEntries(amounts.map(([name, minor]) => [name, Number(minor)])) as Json;
}

test('a requested payout holds nothing that the operator has paid by hand meanwhile', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const { availableMinor } = await balanceOf(merchant);
  const request = { currencyCode: 'SYP', amountMinor: String(availableMinor) };
  expect((await merchant('POST /api/finance/v2/payouts', request)).status).toBe(201);
  // The request takes the whole available amount, which moves to held without any loss.
  expect(await balanceOf(merchant)).toMatchObject({ availableMinor: 0, heldMinor: availableMinor });

  const issued = statementsOf(world, 'store-yasmin').filter(({ stage }) => stage === 'ISSUED');
  // Every issued statement is paid in full straight in the world, so nothing is left for the
  // requested payout to hold.
  for (const statement of issued) {
    const handover = { method: 'CASH_HANDOVER', receivingAccountId: null, reference: 'R', createdAt: '' } as const;
    settlementOf(world, statement).transfers.push({ ...handover, id: 'all', amountMinor: statement.due });
  }
  expect(await balanceOf(merchant)).toMatchObject({ availableMinor: 0, heldMinor: 0 });
});

test('an operator can withdraw only money paid by wallet, and the debts match those on other screens', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const own = await balanceOf(operator);
  const delivered = world.orders.filter((order) => order.tenantId === TENANT.id && deliveredAt(order));
  const byWallet = delivered.filter(({ paymentMethod }) => paymentMethod === 'SHAM_CASH');
  // These are the wallet earnings that have not yet reached the operator, whether free, held for a
  // request or on their way.
  const left = own.availableMinor + own.heldMinor + own.inTransferMinor;
  // Only wallet orders count here, while the gross revenue below covers cash orders too.
  expect(left + own.paidMinor).toBe(sumOf(byWallet, (order) => shares(order).tenant));
  expect(own.outstandingMinor).toBe(left);
  expect(own.grossRevenueMinor).toBe(sumOf(delivered, (order) => shares(order).tenant));
  const invoices: Json[] = (await operator('GET /api/tenant/billing/invoices')).body;
  const open = invoices.filter(({ status }) => ['ISSUED', 'OVERDUE'].includes(status));
  expect(own.amountDueMinor).toBe(open.reduce((sum, { totalAmountCents }) => sum + totalAmountCents, 0));
  expect(own.totalReceivablesMinor - own.totalPayablesMinor).toBe(own.netFinancialPositionMinor);
  // The operator's position is what is still to come less the open invoices: 9000 left and 2500
  // due give 6500.
  expect(own.netFinancialPositionMinor).toBe(left - own.amountDueMinor);

  const { custodyOrders } = (await operator('GET /api/tenant/cod/overview')).body;
  const carried = custodyOrders.filter(({ driverId }: Json) => driverId === 'driver-yousef');
  const { amountDueMinor } = await balanceOf(await person(sandbox, 'driver', 'DRIVER'));
  // Two zeros would match as well, so the driver must really owe something before the sums are
  // compared.
  expect(amountDueMinor).toBeGreaterThan(0);
  expect(amountDueMinor).toBe(carried.reduce((sum: number, { heldMinor }: Json) => sum + Number(heldMinor), 0));
});

test('the delivery revenue on the invoices is that of the finance report', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const path = '/api/tenant/billing/invoices';
  const invoices: Json[] = (await operator(`GET ${path}`)).body;
  const months = invoices.map(({ period }) => period);
  // The report covers a year, which may reach beyond the invoiced months. Orders outside them are
  // removed, as they would count in the report alone. The first seven characters of a day are its
  // year and month.
  world.orders = world.orders.filter((order) => months.includes(deliveryDay(order).slice(0, 7)));
  world.orders.forEach(vary);
  // The details are requested after the orders have been varied, so they and the report are worked
  // out from the same changed orders.
  const details = await Promise.all(invoices.map(({ id }) => operator(`GET ${path}/${id}`)));
  const rows: Json[] = details.flatMap(({ body }) => body.detailModel.merchantRows);
  const { finance } = (await operator('GET /api/tenant/reports/operational-analytics?preset=last_1y')).body;
  expect(finance.overview.deliveryFeesTotal).toBeGreaterThan(0);
  expect(rows.reduce((sum, { tenantDeliveryRevenue }) => sum + tenantDeliveryRevenue, 0)).toBe(
    finance.overview.deliveryFeesTotal,
  );
});

test('in the workspace of a second operator, a store sees none of the money of the first', async () => {
  const sandbox = createSandbox();
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const lists = async () => [
    (await merchant('GET /api/finance/v2/overview')).body.financialV2.transactions,
    (await merchant('GET /api/merchant/settlements?range=1y')).body.settlements,
    (await merchant('GET /api/finance/v2/manual-settlements')).body.statements,
    (await merchant('GET /api/finance/v2/sham-cash')).body.payouts,
    (await merchant('GET /api/merchant/own-drivers')).body.drivers.flatMap(
      (one: Json) => one.statistics.directEarnings,
    ),
  ];
  // Keeps the lists that are empty and expects none of them. This shows that the store has
  // something in each list before the workspace changes.
  expect((await lists()).filter(({ length }) => length === 0)).toEqual([]);
  // The sessions stay signed in and only their operator changes, so any difference in the answers
  // comes from the workspace.
  for (const session of sandbox.world.sessions) session.tenantId = 'tenant-homs';
  expect((await lists()).flat()).toEqual([]);
  // The set must hold zero and nothing else, so one amount left over from the first operator would
  // fail, whichever field it is in.
  expect(new Set(Object.values(await balanceOf(merchant)))).toEqual(new Set([0]));
});
