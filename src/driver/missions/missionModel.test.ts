/*
 * Checks how the driver's missions are read from the server's answer, shown, and changed after a
 * command. Small builders make raw answers, which mapOrder or missionFeed.parse turns into orders
 * before the functions of missionModel and missionChanges see them, so the expectations also cover
 * that mapping. Tests of cards, cash and stages work on a single order. Those of the workspace,
 * tabs and commands work on a whole feed, where duplicates, routes and the one mission at a time
 * matter. Each test builds its own data.
 */
import { missionFeed } from '@/business/drivers/drivers.api';
import { mapOrder, type Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { testSession } from '@/testing/testSession';
import { pickupCount } from './missionCard.copy';
import { feedWithAccepted, feedWithoutOffer, feedWithStep } from './missionChanges';
import {
  cashToCollect,
  driverOrderFilters,
  driverOrderStage,
  driverWorkspace,
  isPaidByWallet,
  missionCardModel,
  missionStatus,
  orderInFeed,
  orderToAnswer,
  orderToOpen,
  withoutExpiredOffers,
} from './missionModel';

/**
 * The id comes from the status, so two stops of the same status share an id unless `more` gives
 * another. By default a stop is accepted and, with an amount of null, has nothing to collect.
 */
const stop = (status: string, more = {}) => ({
  id: `order-${status}`,
  name: `Store ${status}`,
  status,
  accepted: true,
  codAmountMinor: null,
  currency: 'SYP',
  ...more,
});
/**
 * The order's own id, o1, is not among its stops unless a test gives it to one. That lets tests
 * tell what is taken from the order from what is taken from its route.
 */
const mission = (stops: object[], status = 'ASSIGNED') => ({
  id: 'o1',
  status,
  navigation: { missionId: 'm1', stops },
});
/**
 * An offer without a route, whose mission has a key of its own (m-open for open), so that offers
 * with different ids are not merged into one.
 */
const offered = (id: string, expiresAt: string) => ({
  id,
  status: 'READY',
  offer: { missionId: `m-${id}`, orderIds: [id], expiresAt },
});

// Each row names just the fields it is about, since toMatchObject ignores the rest. With no active
// stop, nothing is left to deliver, so the next destination is null and not the customer. The
// empty route is still active because the status then comes from the order, ASSIGNED, while the
// cancelled one takes CANCELLED from its stop.
test.each<[string, object[], object]>([
  ['no stops', [], { count: 0, nextIsCustomer: false, nextName: null, accepted: false, active: true }],
  ['only cancelled stops', [stop('CANCELLED')], { count: 0, nextIsCustomer: false, accepted: false, active: false }],
  [
    'one of two stores collected',
    [stop('PICKED_UP'), stop('ASSIGNED')],
    { count: 2, completed: 1, remaining: 1, nextName: 'Store ASSIGNED', nextIsCustomer: false, accepted: true },
  ],
  ['everything collected', [stop('PICKED_UP'), stop('ON_THE_WAY')], { remaining: 0, nextIsCustomer: true }],
  ['everything delivered', [stop('DELIVERED'), stop('COMPLETED')], { active: false, nextIsCustomer: false }],
])('a mission with %s', (_, stops, expected) => {
  // The spaces around the name check that the card trims it.
  const card = missionCardModel(mapOrder({ ...mission(stops), customerName: ' Hiba ' }));
  expect(card).toMatchObject({ ...expected, customer: 'Hiba' });
});

/**
 * The driver is done with such an order, so it has no cash left to collect and does not make the
 * driver busy, yet it stays in the tab of what is picked up until the customer confirms.
 */
const HANDED_OVER = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
/**
 * Leaving out the currency overwrites the SYP of `stop` with undefined. The amount then takes the
 * currency of the order, as the row in USD shows, or SYP where the order names none either.
 */
const cash = (codAmountMinor: unknown, currency?: string, status = 'ASSIGNED') =>
  stop(status, { codAmountMinor, currency });
/**
 * Without a route, the cash comes from the total of the order and the way it is paid, not from
 * stops.
 */
const byCash = { id: 'o1', status: 'ON_THE_WAY', paymentMethod: 'COD', totalCents: 900 };

// An empty text means that nothing is due, which is not the same as unknown. The first row adds
// 9007199254740993 and 25 to 9007199254741018: the first amount is 2^53 + 1, which a number cannot
// hold, so the sum is right only with bigint. A single unreadable amount makes the whole sum
// unknown, rather than too low.
test.each<[string, object, string]>([
  [
    'exactly for each currency',
    mission([cash('9007199254740993'), cash('70', 'USD'), cash('25')]),
    '9007199254741018 SYP, 70 USD',
  ],
  ['not for what is paid', mission([cash(null), cash('0')]), ''],
  [
    'without the stores that are paid, of which the server says nothing',
    mission([cash(undefined), cash('25')]),
    '25 SYP',
  ],
  [
    'as unknown, when the server says nothing of an order that is paid in cash',
    { ...mission([stop('ASSIGNED', { id: 'o1', codAmountMinor: undefined })]), paymentMethod: 'COD' },
    'unknown',
  ],
  ['not for a store that has cancelled', mission([cash('500', 'SYP', 'CANCELLED'), cash('25')]), '25 SYP'],
  ['not for what is handed over', mission([cash('500', 'SYP', HANDED_OVER), cash('25')]), '25 SYP'],
  ['in the currency of the order, where a stop names none', { ...mission([cash('25')]), currency: 'USD' }, '25 USD'],
  ['as unknown, when one of the amounts cannot be read', mission([cash('12.5'), cash('25')]), 'unknown'],
  ['from an order without a route', byCash, '900 SYP'],
  ['from an order with an empty route', { ...mission([]), ...byCash }, '900 SYP'],
  [
    'as unknown, when it is one of several offered without a route',
    { ...byCash, paymentStatus: 'PAID', offer: { missionId: 'm1', orderIds: ['o1', 'o2'] } },
    'unknown',
  ],
  ...['PAID', 'CAPTURED', 'HELD', 'AUTHORIZED'].map((paymentStatus): [string, object, string] => [
    `not from one by card that is ${paymentStatus}`,
    { ...byCash, paymentMethod: 'CARD', paymentStatus },
    '',
  ]),
  ['as unknown, when the card has not paid', { ...byCash, paymentMethod: 'CARD', paymentStatus: 'PENDING' }, 'unknown'],
  ['from an order in cash, whatever is reserved', { ...byCash, paymentStatus: 'HELD' }, '900 SYP'],
  ['as paid by wallet', { ...byCash, paymentMethod: 'SHAM_CASH', paymentStatus: 'PAID' }, 'paid by wallet'],
  ['as unknown, when the wallet has not paid', { ...byCash, paymentMethod: 'SHAM_CASH' }, 'unknown'],
  ['not from one that is handed over', { ...byCash, status: HANDED_OVER }, ''],
  ['not from one that is cancelled', { ...byCash, status: 'CANCELLED' }, ''],
  [
    'as unknown, when the order does not say how it is paid',
    { ...byCash, paymentMethod: undefined, paymentStatus: 'HELD' },
    'unknown',
  ],
])('cash is counted %s', (_, payload, expected) => {
  const order = mapOrder(payload);
  const amounts = cashToCollect(order)?.map(({ minor, currency }) => `${minor} ${currency}`);
  // An empty list joins to an empty text, which ?? keeps. The wallet is asked about only when the
  // cash is undefined.
  expect(amounts?.join(', ') ?? (isPaidByWallet(order) ? 'paid by wallet' : 'unknown')).toBe(expected);
});

test('a mission stands where its slowest store does, and opens by one that has not cancelled', () => {
  // The order itself is cancelled, but two of its stores are not. PICKED_UP comes before
  // ON_THE_WAY in ORDER_STATUSES, so it is the status of the mission. As o1 is not among the
  // stops, the mission opens by the first active one.
  const order = mapOrder(mission([stop('CANCELLED'), stop('ON_THE_WAY'), stop('PICKED_UP')], 'CANCELLED'));
  expect([missionStatus(order), orderToOpen(order)]).toEqual(['PICKED_UP', 'order-ON_THE_WAY']);
  // With no active stop left, the status is that of the first stop, and not the ASSIGNED of the
  // order.
  expect(missionStatus(mapOrder(mission([stop('CANCELLED')])))).toBe('CANCELLED');
  // The phone knows the mission by this order, also where the route begins with another one.
  expect(orderToOpen(mapOrder(mission([stop('ASSIGNED'), stop('READY', { id: 'o1' })])))).toBe('o1');
});

// With a route, the slowest active store decides: DELIVERED beside ON_THE_WAY is still pickedUp. A
// stage of "other" becomes active as long as a store is left to visit, so NEW_ORDER without a
// route stays "other", as does a route whose stores have all cancelled.
test.each<[string, object, string]>([
  ['ready, without a route', { status: 'READY' }, 'active'],
  ['not yet accepted by the store', { status: 'NEW_ORDER' }, 'other'],
  ['handed over', { status: 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION' }, 'pickedUp'],
  ['half delivered', mission([stop('DELIVERED'), stop('ON_THE_WAY')]), 'pickedUp'],
  ['half collected', mission([stop('PICKED_UP'), stop('CREATED')]), 'active'],
  ['delivered but for a cancelled store', mission([stop('COMPLETED'), stop('CANCELLED')]), 'completed'],
  ['cancelled by every store', mission([stop('CANCELLED')], 'READY'), 'other'],
])('the stage of an order %s', (_, order, stage) => {
  expect(driverOrderStage(mapOrder(order))).toBe(stage);
});

test('a driver with a mission sees only orders that the operator has assigned, one without also the valid offers', () => {
  const soon = new Date(Date.now() + 60_000).toISOString();
  const past = new Date(Date.now() - 1000).toISOString();
  const given = { id: 'given', status: 'ASSIGNED' };
  // Of the four offers, just "open" is valid: "late" has ended, "?" gives NaN, which is not later
  // than any time, and "bare" has no offer at all. Of the assigned orders, just "given" waits for
  // an answer, because that takes the status ASSIGNED, and the finished ones do not make the
  // driver busy.
  const feed = {
    availableOffers: [offered('late', past), offered('undated', '?'), offered('open', soon), { id: 'bare' }],
    assignedOrders: [
      given,
      { id: 'done', status: 'COMPLETED', driverAcceptedAt: soon },
      { id: 'accepted and cancelled', status: 'CANCELLED', driverAcceptedAt: soon },
      { id: 'cancelled', status: 'CANCELLED' },
    ],
  };
  const ids = (orders: { id: string }[]) => orders.map(({ id }) => id);
  // Expired offers are removed here because driverWorkspace does not look at the time itself.
  const read = (answer: object) => withoutExpiredOffers(missionFeed.parse(answer));

  const free = driverWorkspace(read(feed));
  expect([free.busy, ids(free.available)]).toEqual([false, ['given', 'open']]);

  const carried = { id: 'carried', status: 'ASSIGNED', driverAcceptedAt: soon };
  // One accepted, unfinished mission hides the open offer, but not the order that the operator has
  // assigned.
  const busy = read({ ...feed, assignedOrders: [given, carried] });
  expect(driverWorkspace(busy).busy).toBe(true);
  expect(driverOrderFilters(busy)).toMatchObject({ available: [{ id: 'given' }], active: [{ id: 'carried' }] });

  // After the handover it is the customer's turn.
  const handedOver = { ...carried, status: HANDED_OVER };
  const freeAgain = read({ ...feed, assignedOrders: [given, handedOver] });
  expect(driverWorkspace(freeAgain)).toMatchObject({ busy: false, available: [{ id: 'given' }, { id: 'open' }] });
  expect(driverOrderFilters(freeAgain).pickedUp).toMatchObject([{ id: 'carried' }]);

  const onTheWay = { ...carried, id: 'on the way', status: 'ON_THE_WAY' };
  // The handed over order is listed first in the feed, so the expected order can only come from
  // the sorting.
  const both = read({ assignedOrders: [handedOver, onTheWay] });
  expect(ids(driverOrderFilters(both).pickedUp)).toEqual(['on the way', 'carried']);

  // An empty list of missions is an answer: the assigned orders beside it are not the driver's work.
  expect(driverWorkspace(missionFeed.parse({ deliveryMissions: [], assignedOrders: [carried] })).active).toEqual([]);
});

// A server may list the driver's work under either name, and the missions are read from
// deliveryMissions whenever it is there, so a step has to change both lists.
test.each(['assignedOrders', 'deliveryMissions'])('a step is on view at once among %s, for its order alone', (list) => {
  const stores = ['first', 'second'].map((id) => stop('ASSIGNED', { id, accepted: false }));
  const orders = ['alone', 'other'].map((id) => ({ id, status: 'ASSIGNED' }));
  const feed = missionFeed.parse({ [list]: [{ ...mission(stores), id: 'first' }, ...orders] });
  // Each call starts from the same feed, as feedWithStep returns a copy, so the steps do not add
  // up.
  const after = (orderId: string, status: OrderStatus) => {
    const { available, active, pickedUp } = driverOrderFilters(feedWithStep(feed, orderId, status));
    return [available, active, pickedUp].map((missions) => missions.map(({ id }) => id).join(' '));
  };
  expect(after('alone', 'ASSIGNED')).toEqual(['first other', 'alone', '']);
  // The order is carried in both cases, but PICKED_UP moves it from the collecting tab to the next
  // one.
  expect(after('alone', 'PICKED_UP')).toEqual(['first other', '', 'alone']);
  // The step is for a stop, not for the entry that lists it. One accepted stop makes the whole
  // mission accepted, and it is still shown under the id of its entry, first.
  expect(after('second', 'ASSIGNED')).toEqual(['alone other', 'first', '']);
});

test('an answer takes away what waited for it, but not what the driver has accepted or still has to answer', () => {
  // Answering this mission must also remove the separate entry "second", which is the order of its
  // stop.
  const waiting = { ...mission([stop('ASSIGNED', { id: 'second', accepted: false })]), id: 'waiting' };
  const own = { id: 'own', status: 'ASSIGNED', driverConfirmed: true };
  const orders = [waiting, own, ...['second', 'other'].map((id) => ({ id, status: 'ASSIGNED' }))];
  const availableOffers = [offered('declined', ''), offered('open', '')];
  const feed = missionFeed.parse({ assignedOrders: orders, deliveryMissions: orders, availableOffers });
  const answered = [...feed.assignedOrders.slice(0, 2), ...feed.availableOffers.slice(0, 1)];
  // Three answers follow one another: "waiting" takes "second" with it, "own" stays because it is
  // accepted, and "declined" removes the offer with the same mission id. The first two have no
  // offer, so they leave the offers alone.
  const left = answered.reduce(feedWithoutOffer, feed);
  const ids = [left.assignedOrders, left.deliveryMissions, left.availableOffers].map((all) => all?.map(({ id }) => id));
  expect(ids).toEqual([['own', 'other'], ['own', 'other'], ['open']]);
});

test('each order that is opened without a connection has the route of its own mission', () => {
  const missions = ['a', 'b'].map((name) => {
    const stops = [1, 2].map((number) => stop('ASSIGNED', { id: `${name}${number}` }));
    return { id: `${name}1`, status: 'ASSIGNED', navigation: { missionId: name, stops } };
  });
  // These entries have no route. For a1 the mission itself is found, while a2 is found as an
  // assigned order and borrows the route of the mission that has it as a stop.
  const assignedOrders = ['a1', 'a2', 'b1', 'b2'].map((id) => ({ id, status: 'ASSIGNED' }));
  const feed = missionFeed.parse({ deliveryMissions: missions, assignedOrders });
  const found = assignedOrders.map(({ id }) => orderInFeed(feed, id));
  expect(found.map((order) => `${order?.id} ${order?.navigation?.missionId}`)).toEqual([
    'a1 a',
    'a2 a',
    'b1 b',
    'b2 b',
  ]);
});

// Once accepted, the mission no longer has its offer, so nothing in it tells that it was one of
// several. The total and the store must therefore be dropped on acceptance, or 900 would be shown
// as the cash for o1 and o2 together, or for o2 alone.
test.each([
  ['is that of its only order', ['o1'], 900n],
  ['is unknown, when it comes with others', ['o1', 'o2'], undefined],
  ['is unknown, when only another one was chosen', ['o2'], undefined],
])('the cash of an accepted offer without a route %s, and so is its store', (_, orderIds, minor) => {
  const offer = { missionId: 'm1', orderIds };
  const feed = missionFeed.parse({ availableOffers: [{ ...byCash, merchantName: 'Napoli', offer }] });
  const [order] = feed.availableOffers as [Order];
  const { active } = driverWorkspace(feedWithAccepted(feed, order, orderIds[0] ?? '', testSession()));
  expect(active.map((mission) => cashToCollect(mission)?.[0]?.minor)).toEqual([minor]);
  // Where the cash is undefined, `minor &&` expects the store's name to be undefined too.
  expect(active).toMatchObject([{ status: 'ASSIGNED', offer: undefined, merchantName: minor && 'Napoli' }]);
});

test('each mission is listed once, and waits for an answer as soon as one of its orders does', () => {
  const route = [
    stop('CANCELLED', { accepted: false }),
    stop('PREPARING', { accepted: false }),
    stop('ASSIGNED', { accepted: false }),
  ];
  // The entry and the delivered order share the mission m1 and the id o1, but not their active
  // stops, so both are kept. The copy with the id o2 has the same stops and is dropped. The answer
  // goes to the store that is ASSIGNED, past the cancelled one and the one still preparing.
  const entry = mission(route, 'CANCELLED');
  const delivered = mission([stop('COMPLETED')]);
  const feed = missionFeed.parse({ assignedOrders: [delivered, entry, { ...entry, id: 'o2' }] });
  const { available } = driverWorkspace(feed);
  expect(available.map(orderToAnswer)).toEqual(['order-ASSIGNED']);
});

test('without a route, each order is a mission, but an offer is one for all its orders', () => {
  // A mission id without stops does not group orders: each then counts by its own id. An offer
  // counts by its mission id, with or without stops.
  const navigation = { missionId: 'm1', stops: [] };
  const offer = { missionId: 'm1', orderIds: ['o1', 'o2'] };
  const orders = ['o1', 'o2'].map((id) => ({ id, status: 'ASSIGNED', driverConfirmed: true, navigation }));
  expect(driverOrderFilters(missionFeed.parse({ deliveryMissions: orders })).active).toHaveLength(2);
  const availableOffers = ['o1', 'o2'].map((id) => ({ id, status: 'READY', offer }));
  expect(driverWorkspace(missionFeed.parse({ availableOffers })).available).toHaveLength(1);
});

test('of an offer, the store that another driver has taken is left out, with its cash', () => {
  const taken = stop('ASSIGNED', { id: 'o1', codAmountMinor: '500' });
  const left = stop('READY', { id: 'o2', accepted: false, codAmountMinor: '25' });
  // Neither driverWorkspace nor the card compares stops with orderIds, so the parsing has to leave
  // out the others. If o1 were kept, the card would be accepted, with a count of 2 and 525 in
  // cash.
  const cardOf = (stops: object[], ...orderIds: string[]) => {
    const offer = { missionId: 'm1', orderIds };
    const feed = missionFeed.parse({ availableOffers: [{ ...mission(stops), offer }] });
    const [order] = driverWorkspace(feed).available;
    return order && { ...missionCardModel(order), cash: cashToCollect(order) };
  };
  expect(cardOf([taken, left], 'o2')).toMatchObject({ accepted: false, count: 1, cash: [{ minor: 25n }] });
  // One of its own stores cannot be read, so nobody knows the cash.
  expect(cardOf([taken, left, {}], 'o2', 'o3')).toMatchObject({ accepted: false, cash: undefined });
});

// Arabic has a form for one and another for two, both without the numeral, then a plural for 3 to
// 10, and the singular again from 11. The four counts cover one of each.
test.each([
  [1, '1 pickup stop', 'نقطة استلام واحدة'],
  [2, '2 pickup stops', 'نقطتا استلام'],
  [3, '3 pickup stops', '3 نقاط استلام'],
  [11, '11 pickup stops', '11 نقطة استلام'],
])('a mission with %d of them has "%s" and "%s"', (count, english, arabic) => {
  expect([pickupCount.en(count), pickupCount.ar(count)]).toEqual([english, arabic]);
});
