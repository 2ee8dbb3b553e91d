import { mapMissionFeed } from '@/business/drivers/drivers.api';
import { mapOrder } from '@/business/orders/order';
import { driverOrderFilters, driverOrderStage, driverWorkspace, missionCardModel } from './missionModel';

const stop = (status: string, more = {}) => ({
  id: `order-${status}`,
  name: `Store ${status}`,
  status,
  accepted: true,
  codAmountMinor: null,
  currency: 'SYP',
  ...more,
});
const mission = (stops: object[], status = 'ASSIGNED') => ({
  id: 'o1',
  status,
  navigation: { missionId: 'm1', stops },
});
const offered = (id: string, expiresAt: string) => ({
  id,
  status: 'READY',
  offer: { missionId: `m-${id}`, expiresAt },
});

test.each<[string, object[], object]>([
  ['no stops', [], { count: 0, nextIsCustomer: false, nextName: null, accepted: false, active: true }],
  ['only cancelled stops', [stop('CANCELLED')], { count: 0, nextIsCustomer: false, accepted: false, active: true }],
  [
    'one of two stores collected',
    [stop('PICKED_UP'), stop('ASSIGNED')],
    { count: 2, completed: 1, remaining: 1, nextName: 'Store ASSIGNED', nextIsCustomer: false, accepted: true },
  ],
  ['everything collected', [stop('PICKED_UP'), stop('ON_THE_WAY')], { remaining: 0, nextIsCustomer: true }],
  ['everything delivered', [stop('DELIVERED'), stop('COMPLETED')], { active: false, accepted: true }],
])('a mission with %s', (_, stops, expected) => {
  expect(missionCardModel(mapOrder(mission(stops)))).toMatchObject(expected);
});

test('cash is added up exactly for each currency, and not for a store that has cancelled', () => {
  const cash = (codAmountMinor: string | null, currency = 'SYP', status = 'ASSIGNED') =>
    stop(status, { codAmountMinor, currency });
  const stops = [
    cash('9007199254740993'),
    cash('70', 'USD'),
    cash('25'),
    cash('12.5'),
    cash(null),
    cash('500', 'SYP', 'CANCELLED'),
  ];
  expect(missionCardModel(mapOrder(mission(stops))).cod).toEqual([
    { currency: 'SYP', minor: '9007199254741018' },
    { currency: 'USD', minor: '70' },
  ]);
});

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

test('a driver with a mission is offered nothing, one without sees the offers that still hold', () => {
  const soon = new Date(Date.now() + 60_000).toISOString();
  const past = new Date(Date.now() - 1000).toISOString();
  const given = { id: 'given', status: 'ASSIGNED' };
  const feed = {
    availableOffers: [offered('late', past), offered('undated', '?'), offered('open', soon), { id: 'bare' }],
    assignedOrders: [given, { id: 'done', status: 'COMPLETED', driverAcceptedAt: soon }],
  };
  const ids = (orders: { id: string }[]) => orders.map(({ id }) => id);

  const free = driverWorkspace(mapMissionFeed(feed));
  expect([free.busy, ids(free.available)]).toEqual([false, ['given', 'open']]);

  const carried = { id: 'carried', status: 'ASSIGNED', driverAcceptedAt: soon };
  const busy = mapMissionFeed({ ...feed, assignedOrders: [given, carried] });
  expect(driverWorkspace(busy).busy).toBe(true);
  expect(driverOrderFilters(busy)).toMatchObject({ available: [], active: [{ id: 'carried' }] });

  // An empty list of missions is an answer: the orders beside it are no work of his.
  expect(driverWorkspace(mapMissionFeed({ deliveryMissions: [], assignedOrders: [carried] })).active).toEqual([]);
});
