/*
 * Checks how a driver statement goes from typed text to the request that is sent, and how server
 * answers are read on the way. Form text passes through termsOf and adjustmentOf, and requestOf
 * joins what they return. The schemas turn raw objects into the payouts that the overlap,
 * counting, search and naming functions take, so the tests parse their fixtures first. The tests
 * share one starting form and spread it into copies, so they do not depend on their order. In the
 * tables, undefined stands for input that must be refused.
 */
import { marketDay } from '@/core/marketDay';
import { pounds } from '@/testing/amounts';
import { plain } from '@/testing/plain';
import {
  countPayouts,
  driverPayoutSchema,
  driverPayoutsSchema,
  payoutPreviewSchema,
  payoutReference,
  searchPayouts,
  tellDriversApart,
} from './driverPayouts';
import {
  adjustmentOf,
  correctedDue,
  emptyStatementForm,
  isStatementOf,
  noCorrection,
  overlappingStatements,
  requestOf,
  termsOf,
  upToToday,
  withDriver,
} from './newStatement';

/**
 * At 22:00 UTC on 30 November it is already 1 December in the market, so this form starts and ends
 * on 2026-12-01.
 */
const form = { ...emptyStatementForm(marketDay('2026-11-30T22:00:00Z')), driverId: 'd1' };

test('a statement begins with the month that it is in the market', () => {
  expect([form.from, form.to]).toEqual(['2026-12-01', '2026-12-01']);
});

// In order: the same month only moves its end, a form without a driver jumps to the new month, a
// begun one closes on the last day of its own month, and a kept period does not move at all.
test.each([
  ['usual', '2026-12-29', {}, ['2026-12-01', '2026-12-29']],
  ['usual', '2027-01-02', { driverId: '' }, ['2027-01-01', '2027-01-02']],
  ['begun', '2027-01-02', {}, ['2026-12-01', '2026-12-31']],
  ['typed', '2027-01-02', { isPeriodKept: true }, ['2026-12-01', '2026-12-28']],
])('the %s period that a form had on 28 December, on %s', (_, today, typed, [from, to]) => {
  // The row is spread last, so that an empty driverId in it can take the chosen driver away again.
  const usual = { ...emptyStatementForm('2026-12-28'), driverId: 'd1', ...typed };
  expect(upToToday(usual, today)).toMatchObject({ from, to });
});

// An empty field counts as no correction. Arabic and Persian digits, the Arabic decimal sign and
// the typographic minus are read, but a comma for thousands is refused rather than guessed at.
test.each([
  ['', 0],
  ['٥٠٠٠٠', 50_000],
  ['-12.5', -12.5],
  ['\u2212 ۱۲٫۵', -12.5],
  ['1,000', undefined],
  ['12x', undefined],
])('the correction "%s" is %s pounds', (manualAdjustment, expected) => {
  const adjustment = adjustmentOf({ manualAdjustment });
  expect(adjustment).toEqual(expected === undefined ? undefined : pounds(expected));
  const preview = { totalOrders: 1, due: pounds(100), lines: [] };
  // With -12.5 the sum is 10,000 - 1,250 = 8,750 minor units, or 87.50 pounds. An unreadable
  // correction leaves no amount due, instead of the uncorrected one.
  expect(correctedDue(preview, adjustment)).toEqual(expected === undefined ? undefined : pounds(100 + expected));
});

// Amounts arrive in minor units: 150,000.5 is rounded to 150,001, which is 1500.01 pounds. A
// missing amount is 0, unlike one that is present but unreadable.
test.each([
  [undefined, 0],
  [null, 0],
  [150_000.5, 1500.01],
  ['150000', 1500],
  ['1,500', undefined],
])(
  'an amount due of %j in a preview is %s pounds, and nothing is issued over one that cannot be read',
  (cents, due) => {
    const lines = [{ storeNameSnapshot: 'Yasmin', ordersCount: 2, driverEarningsTotalCents: cents }];
    // For '1,500' the refinement on the amount due fails the whole parse, so data is undefined and
    // the line's earnings are gone with it.
    const { data } = payoutPreviewSchema.safeParse({ totalOrders: 2, totalDueCents: cents, lines });
    expect([data?.due, data?.lines[0]?.earned]).toEqual(
      due === undefined ? [undefined, undefined] : [pounds(due), pounds(due)],
    );
  },
);

// An emptied number means 0, but a word refuses all the terms. So does a day that the calendar
// lacks, and an end before the form's start of 1 December.
test.each([
  [{ salaryAmount: '٥٠٠٠٠٠' }, { overrides: { salaryAmount: 500_000 } }],
  [{ salaryAmount: '' }, { overrides: { salaryAmount: 0 } }],
  [{ commissionValue: 'much' }, undefined],
  [{ from: '2026-11-31' }, undefined],
  [{ from: '٢٠٢٦-١١-٣٠' }, { from: '2026-11-30' }],
  [{ to: '2026-11-01' }, undefined],
])('terms with %j', (changed, expected) => {
  const terms = termsOf({ ...form, ...changed });
  if (expected) expect(terms).toMatchObject(expected);
  else expect(terms).toBeUndefined();
});

// The form covers 1 December only. The first statement contains that day, and the second ended the
// day before. The salary plays no part in the comparison, so both values name the same statement.
test.each(['0', '500000'])('with a salary of %s, statements for the same days are named', (salaryAmount) => {
  const payouts = [
    { id: 'same days', driverId: 'd1', periodStart: '2026-12-01', periodEnd: '2026-12-07' },
    { id: 'earlier', driverId: 'd1', periodStart: '2026-11-24', periodEnd: '2026-11-30' },
    { id: 'of another driver', driverId: 'd2', periodStart: '2026-12-01', periodEnd: '2026-12-07' },
  ].map((payout) => driverPayoutSchema.parse(payout));
  const terms = termsOf({ ...form, salaryAmount });
  expect(terms && overlappingStatements(payouts, terms).map(({ id }) => id)).toEqual(['same days']);
});

// A day matches by its first ten characters or by its day in the market. The UTC end, 23:59:59Z,
// is already 1 January in the market and matches by its text; 21:00Z on 30 November matches as 1
// December in the market. A missing day matches neither way.
test.each([
  ['days', '2026-12-01', '2026-12-31', true],
  ['moments in UTC', '2026-12-01T00:00:00Z', '2026-12-31T23:59:59Z', true],
  ['moments in Damascus', '2026-11-30T21:00:00Z', '2026-12-31T20:59:59Z', true],
  ['days of another month', '2026-11-01', '2026-11-30', false],
  ['nothing', undefined, undefined, false],
])('a statement is known again by %s', (_, periodStart, periodEnd, isIt) => {
  const terms = termsOf({ ...form, to: '2026-12-31' });
  const payout = driverPayoutSchema.parse({ id: 'p1', driverId: 'd1', periodStart, periodEnd });
  expect(terms && isStatementOf(requestOf(terms, noCorrection, pounds(0), 'DRAFT'))(payout)).toBe(isIt);
});

// The file has no employment type, so the form's CONTRACTOR stays. It has no commission value
// either, so the 70 of the pay policy is taken, while an explicit false for the commission is
// kept.
test('a driver brings the terms on file, and a correction goes out with its reason', () => {
  const { drivers } = driverPayoutsSchema.parse({
    drivers: [{ id: 'd2', commissionEnabled: false, salaryAmount: 900, payPolicy: { value: 70 } }],
    payouts: [],
  });
  const [driver] = drivers;
  if (!driver) throw new Error('The driver cannot be read.');
  const chosen = withDriver(form, driver);
  const terms = termsOf(chosen);
  expect(terms?.overrides).toMatchObject({
    employmentType: 'CONTRACTOR',
    salaryAmount: 900,
    commissionEnabled: false,
    commissionValue: 70,
  });
  if (!terms) throw new Error('The terms cannot be read.');
  // The reason is trimmed, and -5 pounds go out as -500 minor units. A zero correction sends an
  // empty list, not an entry of 0.
  const request = requestOf(terms, { ...noCorrection, adjustmentReason: ' Fuel ' }, pounds(-5), 'DRAFT');
  expect(request.adjustments).toEqual([{ amountCents: -500, reason: 'Fuel' }]);
  expect(requestOf(terms, noCorrection, pounds(0), 'DRAFT').adjustments).toEqual([]);
});

// Null is read as unknown, not as false; otherwise choosing this driver would switch the
// commission off unnoticed.
test('a driver of whose commission the server says nothing keeps it', () => {
  const { drivers } = driverPayoutsSchema.parse({ drivers: [{ id: 'd2', commissionEnabled: null }], payouts: [] });
  expect(drivers.map((driver) => withDriver(form, driver).commissionEnabled)).toEqual([true]);
});

// Statement 3 is issued but has no amount, so it adds nothing. Statement 4 waits for approval, so
// its 5 is counted under waiting and stays out of the sum.
test('the amount due is a sum for each currency, and leaves out a statement without an amount', () => {
  const payouts = [
    { id: '1', status: 'ISSUED', totalDueCents: 150_000, currency: 'SYP', driverName: 'Ali' },
    { id: '2', status: 'ISSUED', totalDueCents: 30_000, currency: 'USD' },
    { id: '3', status: 'ISSUED' },
    { id: '4', status: 'AWAITING_DRIVER_APPROVAL', totalDueCents: 5 },
  ].map((payout) => driverPayoutSchema.parse(payout));
  const counts = countPayouts(payouts);
  expect(counts).toMatchObject({ due: [pounds(1500), { minor: 30_000n, currency: 'USD' }], waiting: 1, settled: 0 });
  expect(countPayouts([]).due).toEqual([pounds(0)]);
  // Case and outer spaces do not matter, part of a status code is enough, and a blank search keeps
  // the whole list.
  const found = (search: string) => searchPayouts(payouts, search).map(({ id }) => id);
  expect([found(' ALI '), found('awaiting_driver'), found(' ')]).toEqual([['1'], ['4'], ['1', '2', '3', '4']]);
  // This statement has no number, so its reference is made from its id and must still be found as
  // displayed.
  const [first] = payouts;
  expect(first && found(payoutReference(first))).toEqual(['1']);
});

// The contacts come from the payouts. d1 has none and falls back to its id, d2 has a phone of its
// own, and d3 and d4 share a phone, so the email is added. Omar's name is unique and stays bare.
test('drivers of the same name are told apart wherever they are named, by what only one of them has', () => {
  const { drivers, payouts } = driverPayoutsSchema.parse({
    drivers: ['d1', 'd2', 'd3', 'd4'].map((id) => ({ id, name: 'Ali' })).concat({ id: 'd5', name: 'Omar' }),
    payouts: [
      { id: 'p2', driverId: 'd2', driverName: 'Ali', driverPhone: '+963944000002' },
      { id: 'p3', driverId: 'd3', driverPhone: '+963944000003', driverEmail: 'three@devid.example' },
      { id: 'p4', driverId: 'd4', driverPhone: '+963944000003', driverEmail: 'four@devid.example' },
    ],
  });
  const named = tellDriversApart({ drivers, payouts });
  expect(named.drivers.map(({ name = '' }) => plain(name))).toEqual([
    'Ali · d1',
    'Ali · +963944000002',
    'Ali · +963944000003 · three@devid.example',
    'Ali · +963944000003 · four@devid.example',
    'Omar',
  ]);
  expect(plain(named.payouts[0]?.driverName ?? '')).toBe('Ali · +963944000002');
});
