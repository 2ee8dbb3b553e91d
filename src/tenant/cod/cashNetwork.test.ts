/*
 * Checks the rules of the cash network without any screen: how typed values and forms become
 * request bodies, how custody is summed, and how answers of the server are read. Plain functions
 * are tested with tables of examples. The other tests call `operator()` for a sandbox of their
 * own, and many spoil its raw overview before parsing it, to see what is dropped, what is replaced
 * and what fails. One test makes random moves and checks the sums before each.
 */
import { apiErrorForStatus } from '@/core/apiError';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { plain } from '@/testing/plain';
import { type Json, person } from '../../../sandbox/server/inTests';
import { createRandom } from '../../../sandbox/server/random';
import { createSandbox } from '../../../sandbox/server/sandbox';
import {
  type CashPoint,
  type CustodyOrder,
  canReceiveBatch,
  handoverTokenFromInput,
  overviewSchema,
} from './cashNetwork';
import { codErrorCopy } from './codNetwork.copy';
import { codReportText, custodyAgeMinutes, custodyHolders, filterBatches, isDayRange } from './custody';
import { pointBody, pointFormOf } from './editors/pointForm';
import { decimalToSafeMinor, typedCoordinate } from './editors/typedValues';

// A comma is a decimal sign here: "12,5" is 12.5 and gives 1250. Read that way, "25,000" would be
// 25 instead of twenty-five thousand, so it is refused. `toBe` treats NaN as equal to NaN.
test.each([
  ['12,5', 1250],
  ['١٢٫٥', 1250],
  ['۰٫۰۷', 7],
  ['25000', 2_500_000],
  // The form in which the app itself shows twenty-five thousand.
  ['25,000', Number.NaN],
  ['-5', Number.NaN],
  ['', Number.NaN],
])('"%s" in cash is %d hundredths', (typed, minor) => expect(decimalToSafeMinor(typed)).toBe(minor));

// Null and NaN differ: an empty field means that the point has no coordinate, while NaN marks text
// that cannot be read, such as a whole pair pasted into one field.
test.each([
  ['33.5138', 33.5138],
  ['٣٣٫٥', 33.5],
  ['-36.2', -36.2],
  ['', null],
  ['33.5, 36.2', Number.NaN],
])('"%s" on the map is %p', (typed, place) => expect(typedCoordinate(typed)).toBe(place));

/**
 * One text for each day. An empty one means closed, and the Arabic comma separates two shifts.
 */
const hours = { sun: '', mon: '', tue: '', wed: '', thu: '', fri: '', sat: '08:00-12:00، 14:00-20:00' };
test.each([
  ['a new office', {}, { openingHours: { sat: [['08:00', '20:00']] } }],
  [
    'two shifts, and closed on the other days',
    hours,
    {
      openingHours: {
        fri: [],
        sat: [
          ['08:00', '12:00'],
          ['14:00', '20:00'],
        ],
      },
    },
  ],
  ['one that never closes', { alwaysOpen: true }, { openingHours: {} }],
  [
    'a cashier',
    { type: 'AUTHORIZED_CASHIER', cashiers: { maya: true, omar: false } },
    { type: 'AUTHORIZED_CASHIER', authorizedCashierIds: ['maya'] },
  ],
  [
    'a cashier who was an office with unreadable hours',
    { type: 'AUTHORIZED_CASHIER', cashiers: { maya: true, omar: false }, sat: 'morning' },
    { type: 'AUTHORIZED_CASHIER' },
  ],
  ['a cashier without a person', { type: 'AUTHORIZED_CASHIER' }, undefined],
  ['half a place', { latitude: '33.5' }, undefined],
  ['a shift that ends before it begins', { sat: '20:00-08:00' }, undefined],
] as const)('a cash point: %s', (_, changes, expected) => {
  // The name is filled in so that a refused form fails for the reason its row gives. Undefined
  // means that the form cannot be sent.
  const body = pointBody({ ...pointFormOf(), name: 'Office', ...changes } as ReturnType<typeof pointFormOf>);
  if (expected) expect(body).toMatchObject(expected);
  else expect(body).toBeUndefined();
});

test('a point that is open past midnight keeps its hours when something else is saved', async () => {
  const { read } = await operator();
  const [office] = (await read()).cashPoints;
  // The form refuses a shift that ends before it begins, as the table above shows, but a saved
  // point may have one.
  const atNight: [string, string][] = [['18:00', '02:00']];
  const form = pointFormOf({ ...office, openingHours: { thu: atNight, fri: atNight } } as CashPoint);
  // The second argument is the form as it was opened. Hours that equal it are left out of the
  // body, so the night shift is not checked again.
  expect(pointBody({ ...form, notes: 'Ring twice' }, form)).not.toHaveProperty('openingHours');
  // Once one day differs, the hours are sent together, and the untouched Thursday goes along as it
  // was saved.
  expect(pointBody({ ...form, fri: '18:00-23:00' }, form)).toMatchObject({
    openingHours: { thu: atNight, fri: [['18:00', '23:00']] },
  });
});

test('a scanned code counts for its own batch alone', () => {
  // It has 33 characters. With fewer than 24, the code would not parse and would give undefined
  // even for its own batch.
  const token = 'a-token-of-twenty-four-characters';
  const code = JSON.stringify({ type: 'NOLTO_COD_REMITTANCE', batchId: 'b1', token });
  expect(handoverTokenFromInput(code, 'b1')).toBe(token);
  expect(handoverTokenFromInput(code, 'b2')).toBeUndefined();
  // Text that does not begin with a brace counts as typed and is only trimmed, whatever the batch.
  expect(handoverTokenFromInput(' typed ', 'b1')).toBe('typed');
});

// An empty end is open, and both ends belong to the range, so a single day is one. Months and days
// need two digits.
test.each([
  ['', '', true],
  ['2026-03-01', '2026-03-01', true],
  ['2026-03-02', '2026-03-01', false],
  ['2026-3-1', '', false],
])('from "%s" to "%s" is a range of days: %s', (from, to, isRange) => expect(isDayRange(from, to)).toBe(isRange));

// The code may stand under `code` or `error`. An unknown one falls back to the sentence for its
// status, and details that are bare text are not searched for a code.
test.each([
  [403, { code: 'COD_RECEIVER_NOT_AUTHORIZED_FOR_CASH_POINT' }, /^You do not have access/],
  [403, { code: 'COD_REMITTANCE_HANDOVER_AUTH_INVALID' }, /^The handover PIN or token is invalid/],
  [409, { code: 'COD_DRIVER_ALREADY_HAS_OPEN_BATCH' }, /^This driver already has an open batch/],
  [422, { error: 'COD_DIRECT_DEPOSIT_REFERENCE_REQUIRED' }, /^Enter the bank or wallet deposit reference/],
  [409, { code: 'SOMETHING_ELSE' }, /^The data changed/],
  [422, 'COD_CASH_POINT_CLOSED', /^Unable to complete the request/],
])('a refusal with %i and %j is explained', (status, details, sentence) =>
  expect(codErrorCopy('en')(apiErrorForStatus(status, 'en', details))).toMatch(sentence),
);

test('pounds and dollars of one driver are two sums, exact beyond what a number holds', () => {
  const order = (currency: string, minor: bigint) =>
    ({ holderType: 'DRIVER', holderId: 'd1', currencyCode: currency, held: { minor, currency } }) as CustodyOrder;
  // The first amount is 2^53 + 1, which a number would round to …992. The order with 0n is not
  // counted, so the dollars come from one order.
  const orders = [order('SYP', 9_007_199_254_740_993n), order('USD', 1250n), order('SYP', 1n), order('USD', 0n)];
  expect(custodyHolders(orders)).toMatchObject([
    { held: { minor: 9_007_199_254_740_994n, currency: 'SYP' }, orders: 2 },
    { held: { minor: 1250n, currency: 'USD' }, orders: 1 },
  ]);
});

async function operator() {
  const sandbox = createSandbox();
  const send = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  // Each read goes through the schema, so an answer that breaks its shape fails the test at once.
  const read = async () => overviewSchema.parse((await send('GET /api/tenant/cod/overview')).body);
  return { ...sandbox, send, read };
}

test('whatever is handed over and confirmed on random days, every pound is with somebody', async () => {
  const { world, send, read } = await operator();
  const random = createRandom('cash');
  for (let step = 0; step < 25; step += 1) {
    const { custodyOrders, batches, heldByCurrency } = await read();
    for (const { collected, remitted, held } of custodyOrders)
      expect(held.minor + remitted.minor).toBe(collected.minor);
    const holders = custodyHolders(custodyOrders);
    const total = holders.reduce((sum, holder) => sum + holder.held.minor, 0n);
    // `total` adds all holders whatever their currency, so this relies on the sandbox holding cash
    // in one currency only.
    expect(heldByCurrency[0]?.minor).toBe(total);
    for (const { expected, items } of batches) {
      expect(items.reduce((sum, { amount }) => sum + amount.minor, 0n)).toBe(expected.minor);
    }

    const open = batches.find(({ status }) => status === 'AWAITING_RECEIVER');
    // In the other cases a new batch is tried even while one is open. `send` returns a refusal
    // instead of throwing, and a refused request must leave the sums intact, too.
    if (open && random.chance(0.6)) {
      // The overview does not contain the PIN, so it is taken from the sandbox's own records.
      const pin = world.cashNetworks.get('tenant-damascus')?.batches.find(({ id }) => id === open.id)?.pin;
      // Now and then the receiver counts 1000 pounds too little: 2,500,000 hundredths expected
      // become 2,400,000.
      const actualMinor = Number(open.expected.minor) - (random.chance(0.2) ? 1000_00 : 0);
      await send(`POST /api/tenant/cod/remittance-batches/${open.id}/receive`, { actualMinor, pin });
    } else if (holders.length > 0) {
      const body = { driverId: random.pick(holders).id, currencyCode: 'SYP', cashPointId: 'point-office' };
      await send('POST /api/tenant/cod/remittance-batches', body);
    }
    world.clock.moveBy(random.between(1, 60) * 60_000);
  }
});

test('a damaged record hides no other, and sums that lack an order are known to be incomplete', async () => {
  const { send } = await operator();
  const { body }: Json = await send('GET /api/tenant/cod/overview');
  const whole = overviewSchema.parse(body);
  const [order, ...orders] = body.custodyOrders;
  // The damaged point and batch are added in front of the good ones, but the damaged order
  // replaces a good one, so its cash is really missing.
  const shown = overviewSchema.parse({
    ...body,
    cashPoints: [{ ...body.cashPoints[0], type: 'KIOSK' }, ...body.cashPoints],
    batches: [{ ...body.batches[0], expectedMinor: null }, ...body.batches],
    custodyOrders: [{ ...order, heldMinor: 'much' }, ...orders],
  });
  expect(whole).toMatchObject({ isCustodyIncomplete: false, areBatchesIncomplete: false });
  // Everything else equals the undamaged overview. A dropped cash point sets no flag.
  expect(shown).toEqual({
    ...whole,
    custodyOrders: whole.custodyOrders.slice(1),
    isCustodyIncomplete: true,
    areBatchesIncomplete: true,
  });
  // The server's own sums are not read leniently: one entry without an amount fails the whole
  // overview.
  expect(() => overviewSchema.parse({ ...body, heldByCurrency: [{ currencyCode: 'SYP' }] })).toThrow();
});

test('cash of which the server does not say who holds it is counted, too', async () => {
  const { send } = await operator();
  const { body }: Json = await send('GET /api/tenant/cod/overview');
  // Without a `holderType` the schema puts in 'UNKNOWN'. If it rejected the order instead, the
  // cash would drop out of the sums.
  const custodyOrders = body.custodyOrders.map(({ holderType: _, ...order }: Json) => order);
  const { isCustodyIncomplete, custodyOrders: shown } = overviewSchema.parse({ ...body, custodyOrders });
  expect(isCustodyIncomplete).toBe(false);
  expect(custodyHolders(shown)).toContainEqual(expect.objectContaining({ type: 'UNKNOWN' }));
});

test('a cashier may receive a batch that only names its cash point', async () => {
  const { send } = await operator();
  const { body }: Json = await send('GET /api/tenant/cod/overview');
  const name = 'Maya Hariri';
  // The point's id comes from `cashPointId` or else from `cashPoint.id`, and the listed point with
  // that id supplies the cashiers. A batch's own name-only point has none, which would leave only
  // a TENANT_MANAGER able to receive.
  for (const point of [
    { cashPointId: 'point-maya', cashPoint: null },
    { cashPointId: 'point-maya', cashPoint: { name } },
    { cashPointId: null, cashPoint: { id: 'point-maya', name } },
  ]) {
    const named = { ...body.batches[0], status: 'AWAITING_RECEIVER', ...point };
    const [batch] = overviewSchema.parse({ ...body, batches: [named] }).batches;
    // A dispatcher may read but gets no right to receive from the role, so the list of cashiers
    // alone decides. An admin would pass for any point.
    const mayReceive = (id: string) =>
      batch && canReceiveBatch(batch, { id, backendRole: 'TENANT_DISPATCHER' } as MobileSession);
    expect([mayReceive('tenant2'), mayReceive('tenant3')]).toEqual([true, false]);
  }
});

test('a cash point of which the server knows little is listed, and can be changed', async () => {
  const { send } = await operator();
  const { body }: Json = await send('GET /api/tenant/cod/overview');
  const point = { ...body.cashPoints[0], priority: null, openNow: null, authorizedCashierIds: null };
  const [listed] = overviewSchema.parse({ ...body, cashPoints: [point] }).cashPoints;
  // Undefined means not known, which is not the same as closed.
  expect(listed?.openNow).toBeUndefined();
  expect(pointBody(pointFormOf(listed))).toMatchObject({ name: point.name, authorizedCashierIds: [] });
});

test('a batch is found by its driver’s name, and a wrong code does not hand over the cash', async () => {
  const { send, read } = await operator();
  const driverId = custodyHolders((await read()).custodyOrders)[0]?.id ?? '';
  const order = { driverId, currencyCode: 'SYP', cashPointId: 'point-office' };
  const created: Json = (await send('POST /api/tenant/cod/remittance-batches', order)).body;
  expect((await send('POST /api/tenant/cod/remittance-batches', order)).body).toMatchObject({
    code: 'COD_DRIVER_ALREADY_HAS_OPEN_BATCH',
  });
  // The wrong PIN has the right form and differs from the real one even if that happens to be
  // 111111.
  const wrong = { actualMinor: 1, pin: created.handoverPin === '111111' ? '222222' : '111111' };
  const receipt = `POST /api/tenant/cod/remittance-batches/${created.batch.id}/receive`;
  expect((await send(receipt, wrong)).body).toMatchObject({ code: 'COD_REMITTANCE_HANDOVER_AUTH_INVALID' });

  const { batches } = await read();
  // A batch holds only the driver's id, so the filter is given a function that finds the name. The
  // search ignores case and outer spaces. The status also shows that the batch still waits after
  // the wrong PIN.
  const found = filterBatches(
    batches,
    { search: ' aLi ', currency: '', status: 'AWAITING_RECEIVER', from: '', to: '' },
    (id) => (id === driverId ? 'Ali Hasan' : id),
  );
  expect(found.map(({ id }) => id)).toEqual([created.batch.id]);
});

test('a report for a messenger goes by the days of the market, and an Arabic one keeps its order', async () => {
  const { read } = await operator();
  const overview = await read();
  // In the market, the next day has begun.
  const batches = overview.batches.slice(0, 1).map((batch) => ({ ...batch, createdAt: '2026-03-01T21:30:00Z' }));
  const found = (day: string, search = '') =>
    filterBatches(batches, { search, currency: '', status: '', from: day, to: day }, (id) => id).length;
  // 21:30 UTC on 1 March is 00:30 on 2 March in the market, so only the second day finds the
  // batch.
  expect([found('2026-03-01'), found('2026-03-02')]).toEqual([0, 1]);
  const lastLine = (language: Language) =>
    codReportText(overview, batches, language, '2026-03-02T08:00:00Z').split('\n').at(-1) ?? '';
  expect(plain(lastLine('en'))).toMatch(/^BATCH-\d+ \| SYP \| Closed \|.*\| 2026-03-02 00:30$/);
  // Latin letters outside of direction marks would turn the fields around them.
  expect(lastLine('ar').replace(/\u2066[^\u2069]*\u2069/g, '')).not.toMatch(/[A-Za-z0-9]/);
  // The id is copied with its direction marks, and the search has to find the batch all the same.
  const [copiedId] = lastLine('ar').split(' | ');
  expect(found('2026-03-02', copiedId)).toBe(1);
});

test('cash whose time of collection is unknown has no age', () => {
  const order = { collectedAt: '2026-03-01T10:00:00Z' } as Parameters<typeof custodyAgeMinutes>[0];
  const now = Date.parse('2026-03-01T10:01:59Z');
  // 119 seconds are one full minute, because the age is rounded down.
  expect(custodyAgeMinutes(order, now)).toBe(1);
  expect(custodyAgeMinutes({ ...order, collectedAt: undefined }, now)).toBeUndefined();
});
