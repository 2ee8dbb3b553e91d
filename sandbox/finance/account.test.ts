/** @jest-environment node */
import { TENANT } from '../accounts/tenant.ts';
import { deliveredAt, type Order, shares } from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createRandom } from '../server/random.ts';
import { createSandbox } from '../server/sandbox.ts';
import { sumOf } from './statements.ts';

const random = createRandom('months');

/** What few orders of the sandbox have, any order may have. */
function vary(order: Order): void {
  if (random.chance(0.3)) order.markupMinor = random.between(1, 500) * 100;
  if (random.chance(0.3)) order.storePercent = random.between(70, 95);
  if (random.chance(0.3)) order.taxMinor = random.between(1, 99_999);
  if (order.driverId && random.chance(0.3)) {
    const mode = random.pick(['MERCHANT_MANAGED', 'DIRECT_TO_DRIVER'] as const);
    order.ownDeliveries = [{ driverId: order.driverId, membershipId: 'any', mode, assignedAt: '' }];
  }
}

type Send = Awaited<ReturnType<typeof person>>;

/** What each order of the period has brought whoever asks, by the pages of their account. */
async function earnedBy(send: Send, from: string, to: string): Promise<Map<string, number>> {
  const rows: Json[] = [];
  for (let page = 1, hasNext = true; hasNext; page += 1) {
    const { body } = await send(`GET /api/finance/v2/overview?from=${from}&to=${to}&take=50&page=${page}`);
    for (const { amountMinor, journals } of body.financialV2.transactions) {
      const signed = ({ direction, amountMinor: part }: Json) => Number(part) * (direction === 'DEBIT' ? -1 : 1);
      const parts = journals.flatMap(({ entries }: Json) => entries.map(signed));
      expect(parts.reduce((sum: number, part: number) => sum + part, 0)).toBe(Number(amountMinor));
    }
    rows.push(...body.financialV2.transactions);
    hasNext = body.financialV2.pageInfo.hasNext;
  }
  return new Map(rows.map(({ orderId, amountMinor }) => [orderId, Number(amountMinor)]));
}

test('what customers have paid in any month is what store, driver and operator have got', async () => {
  const sandbox = createSandbox();
  const { orders, clock } = sandbox.world;
  orders.forEach(vary);
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');

  for (let month = 0; month < 4; month += 1) {
    const end = clock.now() - random.between(0, 30) * DAY;
    const [from, to] = [timeText(end - 30 * DAY), timeText(end)];
    const delivered = orders.filter((order) => {
      const time = deliveredAt(order);
      return order.tenantId === TENANT.id && time !== null && time >= from && time <= to;
    });
    const toStore = await earnedBy(merchant, from, to);
    const toDriver = await earnedBy(driver, from, to);
    const toOperator = await earnedBy(operator, from, to);
    const got = (order: Order) =>
      (toStore.get(order.id) ?? shares(order).store) +
      (toDriver.get(order.id) ?? shares(order).driver) +
      (toOperator.get(order.id) ?? Number.NaN);
    expect(Math.min(toStore.size, toDriver.size)).toBeGreaterThan(0);
    expect(sumOf(delivered, got)).toBe(sumOf(delivered, (order) => shares(order).total));
  }
});

test('a statement holds what the account says of its orders, for those who are paid and for who pays', async () => {
  const sandbox = createSandbox();
  sandbox.world.orders.forEach(vary);
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const [settlement] = (await merchant('GET /api/merchant/settlements')).body.settlements;
  const [payout] = (await driver('GET /api/driver/payouts')).body;

  for (const [send, { id, periodStart, periodEnd }, own, paid] of [
    [merchant, settlement, 'merchant/settlements', 'tenant/settlements'],
    [driver, payout, 'driver/payouts', 'tenant/driver-payouts'],
  ] as const) {
    const earned = await earnedBy(send, periodStart, periodEnd);
    const sum = [...earned.values()].reduce((total, amount) => total + amount, 0);
    const { statement } = (await send(`GET /api/${own}/${id}`)).body;
    const { body } = await operator(`GET /api/${paid}/${id}`);
    expect(statement.amount * 100).toBeCloseTo(sum, 3);
    expect(body.totalDueCents ?? body.statement.totals.merchantNetAmountCents).toBe(sum);
  }
});
