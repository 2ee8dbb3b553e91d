import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { AppState } from 'react-native';
import { storeOrderNumber } from '@/business/orders/order';
import { queryClient } from '@/core/queryCache';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { SupportWorkspace } from '@/tickets/SupportWorkspace';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { Permissions } from '../../../../phone/native/permissions';
import { offer } from '../../../../sandbox/driver/missions';
import { take } from '../../../../sandbox/driver/rides';
import { type Order, statusOf } from '../../../../sandbox/orders/orders';
import { move } from '../../../../sandbox/orders/steps';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { DriverMissionDetailsScreen } from './DriverMissionDetailsScreen';

jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/location', () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module);

jest.mock('../../location/notificationPermission', () => ({
  ensureDriverNotificationPermission: async () => true,
  getDriverNotificationPermissionSnapshot: async () => ({ granted: true, canAskAgain: true }),
}));

const hiddenRoutes = ['missions/[id]', 'missions/index', 'delivery-proof', 'driver-support'];

/** Mounts the screens in tabs, where a screen stays mounted when another opens over it. */
const Tabs = () => (
  <WorkspaceTabs
    tabs={[{ route: 'index', title: 'Home', icon: 'home' }]}
    hiddenRoutes={hiddenRoutes}
    barHeight={70}
    spaceBelow={8}
  />
);

let world: World;

/** One basket of two stores, and the order that the operator has given to the driver. */
const basket = () => world.orders.filter(({ groupId }) => groupId === 'group-rula');
const given = () => found(({ driverId, steps }) => driverId === 'driver-yousef' && steps.at(-1)?.by === 'OPERATOR');

function found(concerns: (order: Order) => boolean): Order {
  const order = world.orders.find(concerns);
  if (!order) throw new Error('The market has no such order.');
  return order;
}

function takeOn(orders: Order[]) {
  const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
  if (driver) take(world, orders, driver);
}

async function open({ id }: Order) {
  await signIn('driver');
  const screens = {
    '(driver)/_layout': Tabs,
    '(driver)/index': place('home'),
    '(driver)/missions/[id]': DriverMissionDetailsScreen,
    '(driver)/missions/index': place('missions'),
    '(driver)/delivery-proof': place('proof'),
    '(driver)/driver-support': SupportWorkspace,
  };
  await renderRoutes(screens, { initialUrl: `/missions/${id}` });
}

const buttons = (name: string | RegExp) => screen.queryAllByRole('button', { name });
/** The button at the very end, which stays in view while the page scrolls. */
const lastButton = (which = -1) => buttons(/./).at(which)?.props.accessibilityLabel;

async function press(name: string | RegExp, which = 0) {
  // A step takes a press only after it has been in view for a moment.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  const button = buttons(name)[which];
  if (!button) throw new Error(`There is no button "${name}".`);
  await fireEvent.press(button);
  await settle();
}

async function readAgain() {
  await act(() => queryClient.invalidateQueries());
  await settle();
}

const sent = (end: string) => world.received.filter(({ path, method }) => method === 'POST' && path.endsWith(end));

beforeEach(() => {
  ({ world } = connectSandbox());
  AppState.currentState = 'active';
  backgroundPhone.reset();
});
afterEach(() => queryClient.clear());

test('two stores are collected in turn, then both orders set out and are handed over', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  takeOn([first, second]);
  await open(first);
  expect(buttons(/^Start delivery/)).toEqual([]);
  // At the counter, each store finds the order by the number on its own card.
  for (const { id } of [first, second]) expect(screen.getByText(new RegExp(storeOrderNumber(id)))).toBeTruthy();
  await press('Confirm pickup · Ghouta Greens');
  await press(/^Confirm pickup/);
  expect([first, second].map(statusOf)).toEqual(['PICKED_UP', 'PICKED_UP']);

  await press(/^Start delivery/);
  await press(/^Start delivery/);
  expect([first, second].map(statusOf)).toEqual(['ON_THE_WAY', 'ON_THE_WAY']);
  expect(buttons(/^Confirm delivery/)).toHaveLength(2);
  await press(/^Confirm delivery/);
  expect(screen.getByText('proof')).toBeTruthy();
});

test('the offer to be followed is at hand until the handover, and takes no press that was meant for another button', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  expect(buttons('Start location sharing')).toHaveLength(1);
  expect(buttons('Start location sharing')[0]).toBeDisabled();
  await press('Confirm pickup');
  await press(/^Start delivery/);
  expect(lastButton()).toMatch(/^Confirm delivery/);
  expect(lastButton(-2)).toBe('Start location sharing');
  expect(buttons('Start location sharing')[0]).toBeEnabled();
});

test('with the steps of three stores at the end of the page, the offer to be followed stands above them', async () => {
  const orders = world.orders.filter((order) => statusOf(order) === 'READY').slice(0, 3);
  offer(world, orders);
  takeOn(orders);
  for (const order of orders) move(world, order, 'PICKED_UP', 'DRIVER');
  await open(orders[0] as Order);
  expect(buttons('Start location sharing')).toHaveLength(1);
  expect(lastButton(-3)).toMatch(/^Start delivery/);
  expect(lastButton(-4)).toMatch(/Contact support$/);
});

test('once the phone has refused it, sharing is offered only beside the reason', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  expect(lastButton()).toBe('Start location sharing');
  Object.assign(backgroundPhone.phone, { permissions: new Permissions(), reply: 'refuse' });
  await press('Start location sharing');
  await press('Continue');
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.getByText('Location permission was denied')).toBeTruthy();
  expect(buttons('Start location sharing')).toHaveLength(1);
  expect(lastButton()).toMatch(/Contact support$/);
});

test('whoever stands at the door reads the note of the customer beside the address, and finds support', async () => {
  const order = given();
  order.notes = 'The bell is broken';
  takeOn([order]);
  await open(order);
  await press('Confirm pickup');
  expect(screen.getAllByText(order.notes)).toHaveLength(1);
  expect(screen.getByText(order.notes).parent).toBe(screen.getByText('Customer delivery').parent);

  await press('A problem with this delivery? Contact support');
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue(`Help with order ${order.id.slice(-8)}`);
});

test('a step whose answer was lost is not taken twice, nor called a change by somebody else', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  const path = `/api/driver/orders/${order.id}`;
  planFault(world, { path: `${path}/picked-up`, kind: 'dropAnswer' });
  // The read before the step succeeds, and those after it are lost.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
  planFault(world, { path, method: 'GET', kind: 'drop', next: 4 });
  await press('Confirm pickup');
  expect(await screen.findByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');
  await press('Confirm pickup');
  expect(screen.queryByText(/^This mission changed/)).toBeNull();
  expect(buttons(/^Start delivery/)).toHaveLength(1);
  expect(sent('/picked-up')).toHaveLength(1);
});

test('on a bad line, the look before a step is repeated once', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  planFault(world, { path: `/api/driver/orders/${order.id}`, method: 'GET', kind: 'drop' });
  await press('Confirm pickup');
  expect(statusOf(order)).toBe('PICKED_UP');
});

test('a step that the server refuses is not put down to the connection alone', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  planFault(world, { path: `/api/driver/orders/${order.id}/picked-up`, kind: 'refuse', status: 422 });
  await press('Confirm pickup');
  expect(screen.getByText(/^Unable to update the mission/)).toBeTruthy();
});

test('a store that cancels on the way is left out, with its cash', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  for (const order of [first, second]) order.paymentMethod = 'COD';
  takeOn([first, second]);
  await open(first);
  expect(screen.getAllByText(/^Cash to collect ·/)).toHaveLength(2);

  move(world, second, 'CANCELLED', 'MERCHANT');
  // The driver's screen still shows the order.
  await press(/^Confirm pickup/, 1);
  expect(screen.getByText(/^This mission changed/)).toBeTruthy();
  expect(sent('/picked-up')).toEqual([]);
  expect(screen.getAllByText(/^Cash to collect ·/)).toHaveLength(1);
  expect(statusOf(second)).toBe('CANCELLED');
});

test('a driver who carries a mission is not sent for another one', async () => {
  takeOn(basket());
  await open(given());
  await press('Accept mission');
  expect(screen.getByText(/^You already have an active mission/)).toBeTruthy();
  expect(sent('/accept')).toEqual([]);
});

test('the address and the cash stay in a dead spot, and go with the mission', async () => {
  const order = given();
  await open(order);
  const path = `/api/driver/orders/${order.id}`;
  planFault(world, { path, kind: 'drop', next: 2 });
  await readAgain();
  expect(screen.getByText('Current data could not be loaded')).toBeTruthy();
  expect(screen.getAllByText(order.customerName)).toBeTruthy();

  order.driverId = 'driver-omar';
  await press('Refresh mission');
  expect(screen.getByText(/no longer assigned to you/)).toBeTruthy();
  expect(screen.queryByText(order.customerName)).toBeNull();
  await press('Missions');
  expect(screen.getByText('missions')).toBeTruthy();
});

test('of two stores, one cancels and then its order is taken from the driver, who goes on with the other', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  takeOn([first, second]);
  await open(first);
  move(world, first, 'CANCELLED', 'MERCHANT');
  await readAgain();
  expect(screen.queryByRole('alert')).toBeNull();

  first.driverId = null;
  await readAgain();
  await press(/^Confirm pickup/);
  expect(statusOf(second)).toBe('PICKED_UP');
  expect(buttons(/^Start delivery/)).toHaveLength(1);
});

test('a mission opened for the first time in a dead spot shows what the list knows of it', async () => {
  const order = given();
  planFault(world, { path: `/api/driver/orders/${order.id}`, method: 'GET', kind: 'drop', next: 9 });
  await open(order);
  expect(screen.getAllByText(order.customerName)).toBeTruthy();
  expect(buttons('Start Navigation')).toHaveLength(2);
});

test('a mission that is done leads back to the list, unless the driver is somewhere else by then', async () => {
  const [order, other] = basket();
  if (!order || !other) throw new Error('The basket is incomplete.');
  takeOn([order, other]);
  await open(order);
  await act(async () => router.push(`/delivery-proof?orderId=${order.id}`));
  const steps = ['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'] as const;
  for (const one of [order, other]) {
    for (const step of steps) move(world, one, step, 'DRIVER');
    move(world, one, 'DELIVERED', 'CUSTOMER');
  }
  await readAgain();
  expect(screen.getByText('proof')).toBeTruthy();
  await act(async () => router.back());
  await settle();
  expect(screen.getByText('missions')).toBeTruthy();
});

test('a mission that is cancelled says so where the driver is', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  move(world, order, 'CANCELLED', 'MERCHANT');
  await readAgain();
  expect(screen.getByText(/^This order was cancelled/)).toBeTruthy();
  expect(screen.getAllByText(order.customerName)).toBeTruthy();
});

test.each([
  ['without a route', undefined],
  ['with an empty route', { missionId: 'm1', stops: [], destination: { coordinate: null } }],
])('an order %s names its store and address, and has its steps at the end of the page', async (_, navigation) => {
  const order = given();
  const places = { merchantName: 'Napoli', merchantAddress: 'Abed Street', deliveryAddress: 'Hamra Street' };
  const withoutRoute = { id: order.id, status: 'ASSIGNED', total: 9, customerName: 'Hiba', ...places, navigation };
  planFault(world, {
    path: `/api/driver/orders/${order.id}`,
    method: 'GET',
    kind: 'refuse',
    status: 200,
    body: withoutRoute,
  });
  await open(order);
  for (const place of Object.values(places)) expect(screen.getByText(place)).toBeTruthy();
  expect(buttons('Reject')).toHaveLength(1);
  const answer = holdBack(world, `/api/driver/orders/${order.id}/accept`);
  await press('Accept');
  await press('Accept');
  answer();
  await settle();
  expect(sent('/accept')).toHaveLength(1);
  expect(order.driverAcceptedAt).not.toBeNull();
});

test('an order that was handed back shows no buttons while it is read again', async () => {
  const order = given();
  const path = `/api/driver/orders/${order.id}`;
  const body = { id: order.id, status: 'ASSIGNED', total: 9, customerName: 'Hiba' };
  planFault(world, { path, method: 'GET', kind: 'refuse', status: 200, body });
  await open(order);
  const answer = holdBack(world, path, 'GET');
  await press('Reject');
  expect(screen.getAllByText('Rejected')).toBeTruthy();
  expect(buttons('Accept')).toEqual([]);
  answer();
  await settle();
  expect(screen.getByText(/no longer assigned to you/)).toBeTruthy();
});
