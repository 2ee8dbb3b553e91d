/*
 * Pins the rules of the order list and of the order history without rendering a screen or reading
 * from a server. `order` passes a few raw fields through the normalizer that also builds the rows
 * of the list, so the functions under test get complete rows. Most tests are tables in which one
 * row stands for one rule or edge case. Clock times written without a zone are local, as are the
 * day limits they are compared with.
 */
import { timelineFor } from './orderHistory';
import {
  isWithinDateRange,
  linkedPeriod,
  matchesTenantOrderFilter,
  periodParameters,
  resolveDateRange,
  searchTenantOrders,
  tenantOrderFigures,
} from './orderList';
import { normalizeTenantOrderListRow } from './tenantOrders';

/**
 * The given fields are spread after the default id, so that a case can set its own, as the search
 * test does.
 */
const order = (fields: object) => normalizeTenantOrderListRow({ id: 'order-1', ...fields });

// Runs even if an expectation has failed, so that the frozen clock of one test never reaches the
// next.
afterEach(() => jest.useRealTimers());

// A name from the chips is compared by the phase of the status, while other filters are compared
// in capitals with the status itself, so "picked_up" finds PICKED_UP. An empty status counts as
// UNKNOWN. "constructor" is a key that plain objects inherit: it has to be treated as the name of
// a status, which no order here has.
test.each([
  ['PREPARING', 'new', true],
  ['ACCEPTED', 'assigned', true],
  ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'inProgress', true],
  ['MISSED', 'cancelled', true],
  ['READY', 'new', false],
  ['PICKED_UP', 'picked_up', true],
  ['ON_THE_WAY', 'PICKED_UP', false],
  ['', 'all', true],
  ['', 'UNKNOWN', true],
  ['', 'constructor', false],
])('an order that is "%s" is found under "%s": %s', (status, filter, isFound) => {
  expect(matchesTenantOrderFilter(status, filter)).toBe(isFound);
});

// A custom range runs from the first to the last millisecond of its days. A day that is empty or
// cannot be read leaves its side open. Reversed days find nothing: 11 00:00 passes the start, but
// lies after the end at 10 23:59:59.999.
test.each([
  ['2025-01-10', '2025-01-10', ['10 00:00', '10 23:59']],
  // The digits of an Arabic and of a Persian keyboard.
  ['٢٠٢٥-٠١-١٠', '۲۰۲۵-۰۱-۱۰', ['10 00:00', '10 23:59']],
  ['2025-01-10', '', ['10 00:00', '10 23:59', '11 00:00']],
  ['the tenth', '2025-01-10', ['09 23:59', '10 00:00', '10 23:59']],
  ['2025-01-11', '2025-01-10', []],
])('from "%s" to "%s" are the orders of these times', (from, to, expected) => {
  const range = resolveDateRange('custom', from, to);
  const times = ['09 23:59', '10 00:00', '10 23:59', '11 00:00'];
  // "10 00:00" becomes the local time 2025-01-10T00:00:00 and then the same instant in UTC, so the
  // expected times do not depend on the time zone of the machine.
  const isInside = (time: string) =>
    isWithinDateRange(new Date(`2025-01-${time.replace(' ', 'T')}:00`).toISOString(), range);
  expect(times.filter(isInside)).toEqual(expected);
});

// The parameters have to keep the exact instants, not just the days, or the list would show other
// orders than those that were counted. A period without an end has to stay open.
test.each([
  [{ start: new Date('2025-01-10T10:20:30Z') }],
  [{ start: new Date('2025-01-10T10:20:30Z'), end: new Date('2025-01-12T20:59:00Z') }],
])('a link to the orders of %j opens exactly these', (period) => {
  expect(linkedPeriod(periodParameters(period))).toEqual(period);
});

test('a range that reaches back from now takes in the order that comes next', () => {
  jest.useFakeTimers({ now: new Date('2025-05-31T10:00:00') });
  expect(resolveDateRange('24h', '', '')).toEqual({ start: new Date('2025-05-30T10:00:00') });
  // Three months before May 31 would be February 31. February 2025 has 28 days, so the date rolls
  // over by three, to March 3.
  expect(resolveDateRange('3m', '', '')).toEqual({ start: new Date('2025-03-03T10:00:00') });
  expect(resolveDateRange('all', '', '')).toEqual({});
  // An order without a readable creation time is in no range, not even in one that is open on both
  // sides.
  expect(isWithinDateRange('', {})).toBe(false);
});

test.each([
  ['ord-', true],
  [' ياسمين ', true],
  ['yasmin', true],
  ['دمشق 1010', true],
  // The order's number on the screens of its store, its customer and its driver, and in payments.
  ['#7A91C45F3A', true],
  ['#91C45F3A', true],
  ['91c45f3a', true],
  ['#c45f3a', true],
  ['#45f3a', true],
  ['#b7c1...91c45f3a', true],
  ['b7c1d2e3', true],
  ['b7c1...81c45f3a', false],
  ['NL-28D9BB6B', true],
  ['dlv-c3fb546a', true],
  ['SY-10234', true],
  ['0933', false],
])('the search for "%s" finds the order: %s', (search, isFound) => {
  // The phone number is there to show that it is not searched: "0933" must find nothing. The city
  // and the postal code are separate fields, yet one search may combine them.
  const named = { merchantName: 'Yasmin', customer: { name: 'ياسمين', phone: '0933 000 111' } };
  const orders = [
    order({
      ...named,
      id: 'b7c1d2e3-4000-4000-8000-077a91c45f3a',
      orderNumber: 'SY-10234',
      addressCity: 'دمشق',
      addressZip: '1010',
    }),
  ];
  expect(searchTenantOrders(orders, search)).toHaveLength(isFound ? 1 : 0);
});

test('the figures count orders', () => {
  const onItsWay = { status: 'ON_THE_WAY', driverId: 'driver-1', createdAt: '2025-01-10T10:00:00Z' };
  const orders = [
    order({ ...onItsWay, assignedAt: '2025-01-10T10:05:00Z', pickedUpAt: '2025-01-10T10:20:00Z' }),
    order({ status: 'DELIVERED', driverId: 'driver-1' }),
    // A completed order counts as delivered, too.
    order({ status: 'COMPLETED', driverId: 'driver-1' }),
    order({ status: 'ready' }),
  ];
  // One order may count in several figures: the one on its way is active, assigned and a live
  // mission. Finished orders still count as assigned, because only the driver's id matters there,
  // and "ready" is active without a driver.
  expect(tenantOrderFigures(orders)).toEqual({ active: 2, assigned: 3, delivered: 2, liveMissions: 1 });
});

test('the history of an order begins with what happened last, and leaves out what has no time', () => {
  const history = timelineFor(
    order({
      status: 'PICKED_UP',
      createdAt: '2025-01-10T10:00:00Z',
      pickedUpAt: '2025-01-10T10:20:00Z',
      driverId: 'driver-1',
      driverSnapshot: { name: 'Omar' },
      updatedAt: '2025-01-10T10:05:00Z',
      customerId: 'customer-1',
      customer: { name: 'customer-1' },
    }),
    'en',
  );
  // There is no `assignedAt`, so the assignment takes the time of `updatedAt`, 10:05, and falls
  // between the creation and the pickup. Each entry shows the order's present status, not the one
  // it had at that moment.
  expect(history.map(({ title, status }) => `${title}: ${status}`)).toEqual([
    'Order picked up: PICKED_UP',
    'Driver assigned: PICKED_UP',
    'Order created: PICKED_UP',
  ]);
  // The customer's name is just the customer's id here, so a general word replaces it.
  expect(history[1]).toMatchObject({ description: 'Omar', customerName: 'Recipient' });
});
