/*
 * Checks the labelled facts and the status history with sample answers instead of a server.
 * `factsOf` joins each label and value into one line, so a test compares content and order at
 * once, and a field that should stay hidden shows up as an extra line. The history is tested
 * separately, with lists in both orders.
 */
import { plain } from '@/testing/plain';
import { notificationResourceFields, notificationTimeline } from './relatedFacts';

const factsOf = (answer: unknown, key: string, language: 'ar' | 'en' = 'en') =>
  notificationResourceFields(answer, key, language).map(({ label, value }) => `${label}: ${plain(value)}`);

test('an order is told by what people look for', () => {
  // Three fields must leave no line: the blank `customerName`, `merchantNames`, which is read for
  // missions only, and `dueAt`, which is no date. `totalCents` counts hundredths, so 4,500,000
  // becomes 45,000.
  const order = {
    orderNumber: 'NL-7',
    status: 'ready',
    merchant: { name: 'Bakery' },
    customerName: ' ',
    merchantNames: 'Only of missions',
    totalCents: 4_500_000,
    currency: 'SYP',
    dueAt: 'soon',
  };
  expect(factsOf({ order }, 'order')).toEqual([
    'Reference: NL-7',
    'Status: Ready',
    'Merchant: Bakery',
    'Amount: 45,000 SYP',
  ]);
  // The empty `order` makes the outer object the record, and the null currency falls back to the
  // default one.
  expect(factsOf({ ...order, order: {}, currency: null }, 'order', 'ar')).toEqual([
    'المرجع: NL-7',
    'الحالة: جاهز',
    'المتجر: Bakery',
    'المبلغ: 45,000 ل.س',
  ]);
});

test('an order that the driver has collected is not said to have reached the customer', () => {
  const status = (role: 'customer' | 'merchant') =>
    notificationResourceFields({ status: 'PICKED_UP' }, 'order', 'ar', role)[0]?.value;
  expect([status('customer'), status('merchant')]).toEqual(['استلمه السائق', 'تم الاستلام']);
});

test('a driver reads that a payment waits for nobody else', () => {
  const status = (role: 'driver' | 'tenant') =>
    notificationResourceFields({ status: 'WAITING_APPROVAL' }, 'statement', 'en', role)[0]?.value;
  expect([status('driver'), status('tenant')]).toEqual(['Waiting for your confirmation', 'Awaiting approval']);
});

test('a ticket has the reference that support and operators read out', () => {
  // The reference is derived from `id`; the `ticketNumber` 17 must not appear.
  expect(factsOf({ id: 'a', ticketNumber: '17' }, 'ticket')).toEqual(['Reference: NL-E40C292C']);
});

test('only a mission is an offer that expires', () => {
  const record = { expiresAt: '2026-05-01T10:00:00.000Z', orderCount: 2 };
  expect(factsOf(record, 'mission')).toEqual([
    'Number of orders: 2',
    expect.stringMatching(/^Offer expires: 1 May 2026/),
  ]);
  expect(factsOf(record, 'collection')).toEqual([]);
});

test('a period consists of whole days of the market', () => {
  // 21:00 UTC on 17 December is already 18 December in the market, while a plain day stays as it
  // is.
  const statement = { periodStart: '2026-12-17T21:00:00.000Z', periodEnd: '2026-12-25' };
  expect(factsOf({ statement }, 'statement')).toEqual(['Period starts: 18 Dec 2026', 'Period ends: 25 Dec 2026']);
});

test.each([
  [{ type: 'PERCENT', percentOff: 15 }, '15% off'],
  [{ type: 'FIXED', amountOffMinor: '500000.00', currency: 'SYP' }, '5,000 SYP off'],
  [{ type: 'BOGO', buyQty: 2, getQty: 1 }, 'Buy 2 Get 1 Free'],
  [{ type: 'PERCENT', percentOff: 140 }, undefined],
  [{ type: 'FIXED', amountOffMinor: 500, currency: 'pounds' }, undefined],
])('the offer %j says "%s"', (promotion, text) => {
  const offer = factsOf({ promotion }, 'promotion').find((fact) => fact.startsWith('Offer: '));
  // For an undefined `text`, this expects that no offer line was found at all.
  expect(offer).toBe(text && `Offer: ${text}`);
});

test('a history ends with the latest state, whichever way round it came', () => {
  const at = (minute: number) => `2026-05-01T10:${String(minute).padStart(2, '0')}:00.000Z`;
  const history = Array.from({ length: 15 }, (_, index) => ({ toStatus: 'preparing', createdAt: at(59 - index) }));
  // `history` comes newest first. The unknown status has to go before the cut to 12: cutting first
  // would keep it and leave only 11 labelled steps.
  const steps = notificationTimeline({ history: [{ status: 'UNHEARD_OF', at: at(59) }, ...history] }, 'en');
  expect(steps).toHaveLength(12);
  expect(steps.at(-1)).toEqual({ label: 'Preparing', at: at(59) });
  expect(notificationTimeline({ order: { timeline: [{ status: 'READY', at: 'today' }] } }, 'en')).toEqual([]);
});
