/*
 * Runs the mission details screen against an in-memory sandbox server and checks what a driver
 * sees and what the server receives. A test usually picks orders from `world`, gives them to the
 * driver with `takeOn`, mounts the app with `open`, and then presses buttons or changes `world`
 * behind the screen's back. Changes made in `world` reach the screen only with its next read,
 * which `readAgain` forces. Planned faults and held answers imitate bad lines and refusals.
 * `world`, the query cache and the fake phone are shared by the tests and are renewed around each
 * one.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { AppState, Linking } from 'react-native';
import { storeOrderNumber } from '@/business/orders/order';
import { queryClient } from '@/core/queryCache';
import { deviceLocation } from '@/platform/location';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { SupportWorkspace } from '@/tickets/SupportWorkspace';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { Permissions } from '../../../../phone/native/permissions';
import { pointOf } from '../../../../sandbox/checkout/addresses';
import { quarterOf } from '../../../../sandbox/driver/missions';
import { take } from '../../../../sandbox/driver/rides';
import { type Order, statusOf } from '../../../../sandbox/orders/orders';
import { move } from '../../../../sandbox/orders/steps';
import { cashDueOf } from '../../../../sandbox/payments/payments';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { DriverMissionDetailsScreen } from './DriverMissionDetailsScreen';

// Jest lifts these mocks above the imports, so the factory loads the fake phone itself instead of
// using the imported name. Both location modules get the same object, and one change to
// `backgroundPhone.phone` reaches them both.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/location', () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module);

// Notifications count as allowed throughout, so the sharing tests depend on the location
// permission alone.
jest.mock('../../location/notificationPermission', () => ({
  ensureDriverNotificationPermission: async () => true,
  getDriverNotificationPermissionSnapshot: async () => ({ granted: true, canAskAgain: true }),
}));

/**
 * These screens have no tab of their own but still need to be known to the tabs. The names have to
 * match the routes that `open` mounts.
 */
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

/**
 * Replaced before each test, so the helpers below must read it when they are called and not while
 * the module loads.
 */
let world: World;

/** One basket of two stores, and the order that the operator has given to the driver. */
const basket = () => world.orders.filter(({ groupId }) => groupId === 'group-rula');
/**
 * Matches on the last step, so the order drops out as soon as somebody else takes a step. The
 * tests therefore keep the result in a variable before they move it.
 */
const given = () => found(({ driverId, steps }) => driverId === 'driver-yousef' && steps.at(-1)?.by === 'OPERATOR');

/**
 * Throws when the sandbox data no longer holds a fitting order, which is easier to trace than a
 * failed expectation further on.
 */
function found(concerns: (order: Order) => boolean): Order {
  const order = world.orders.find(concerns);
  if (!order) throw new Error('The market has no such order.');
  return order;
}

/**
 * Hands over the orders directly in the sandbox and not through the app, so no accept request
 * turns up in `sent`.
 */
function takeOn(orders: Order[]) {
  const driver = world.drivers.find(({ id }) => id === 'driver-yousef');
  if (driver) take(world, orders, driver);
}

/**
 * Signs in before mounting and starts at the link of the mission. The `place` screens show only
 * their name, so finding the text `proof` or `missions` tells where the driver has ended up.
 */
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
const nameOf = ({ props }: ReturnType<typeof buttons>[number]): string => props.accessibilityLabel;
/** The button at the very end, which stays in view while the page scrolls. */
const lastButton = () => buttons(/./).map(nameOf).at(-1);
/**
 * The first entry is skipped by the tests, which start at index 1, where the next destination
 * stands.
 */
const headings = () => screen.getAllByRole('heading').map(({ children }) => children.join(''));

/**
 * Presses one button and waits for what follows. A pattern may fit several buttons: the first is
 * taken by default, and `which = -1` takes the last.
 */
async function press(name: string | RegExp, which = 0) {
  // A step takes a press only after it has been in view for a moment.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // Looked up only after the second has passed, since the page may have rendered again in the
  // meantime.
  const button = buttons(name).at(which);
  if (!button) throw new Error(`There is no button "${name}".`);
  await fireEvent.press(button);
  await settle();
}

/** Answers the question that a pickup asks in a mission with several stores. */
async function confirmPickup() {
  // A plain string has to match the whole label, so this finds the button of the dialog and not
  // `Confirm pickup · Ghouta Greens` on the page.
  await press('Confirm pickup');
  // Only once the dialog is gone is the next step in view.
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

/**
 * Marks all cached reads as stale, which makes those in use load again, and waits until the screen
 * has taken in the answers.
 */
async function readAgain() {
  await act(() => queryClient.invalidateQueries());
  await settle();
}

/**
 * Looks at what arrived at the server and not at what was pressed. A request whose answer got lost
 * on the way back counts too.
 */
const sent = (end: string) => world.received.filter(({ path, method }) => method === 'POST' && path.endsWith(end));

// The app state and the fake phone live outside the sandbox, so they need a reset of their own.
// Without it, a phone that refuses its position would carry over into the next test.
beforeEach(() => {
  ({ world } = connectSandbox());
  AppState.currentState = 'active';
  backgroundPhone.reset();
});
// The cache is one object for the whole module, and a mission left in it could be shown in the
// next test before any read.
afterEach(() => queryClient.clear());

test('two stores are collected in turn, then both orders set out and are handed over', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  takeOn([first, second]);
  await open(first);
  expect(buttons(/^Start delivery/)).toEqual([]);
  // At the counter, each store finds the order by the number on its own card.
  for (const { id } of [first, second]) expect(screen.getByText(new RegExp(storeOrderNumber(id)))).toBeTruthy();
  // The next store leads, then comes the customer, and the list of pickups follows.
  expect(headings().slice(1, 4)).toEqual(['Ghouta Greens', first.customerName, 'Pickup stops']);
  expect(lastButton()).toBe('Confirm pickup · Ghouta Greens');
  await press('Confirm pickup · Ghouta Greens');
  await confirmPickup();
  // The collected store gives up its place at the top to the second one and now appears under the
  // pickup stops.
  expect(headings().slice(1, 5)).toEqual(['Shifa Pharmacy', first.customerName, 'Pickup stops', 'Ghouta Greens']);

  // A second press in the same place meets the next store.
  await press(/^Confirm pickup/);
  expect(screen.getByRole('heading', { name: 'Confirm pickup · Shifa Pharmacy' })).toBeTruthy();
  // The press has only opened the question. The second order stays `ASSIGNED` until that is
  // answered.
  expect([first, second].map(statusOf)).toEqual(['PICKED_UP', 'ASSIGNED']);
  await confirmPickup();
  expect(headings()[1]).toBe('Next destination · Customer delivery');
  expect([first, second].map(statusOf)).toEqual(['PICKED_UP', 'PICKED_UP']);

  // The end of the page has room for one step, and both orders set out before one is handed over.
  await press('Start delivery · Ghouta Greens');
  expect(lastButton()).toBe('Start delivery · Shifa Pharmacy');
  await press(/^Start delivery/);
  expect([first, second].map(statusOf)).toEqual(['ON_THE_WAY', 'ON_THE_WAY']);
  // With both orders on the way, each has its own button, and the driver may hand them over in
  // either order.
  expect(buttons(/^Confirm delivery/)).toHaveLength(2);
  await press(/^Confirm delivery/);
  expect(screen.getByText('proof')).toBeTruthy();
});

test('at the door, the order of another store joins the mission, and the first one can still be handed over', async () => {
  const [first, late] = basket();
  if (!first || !late) throw new Error('The basket is incomplete.');
  takeOn([first, late]);
  // Moved step by step in the sandbox, so the first order is already on the way while the late one
  // still waits at its store.
  for (const step of ['PICKED_UP', 'ON_THE_WAY'] as const) move(world, first, step, 'DRIVER');
  await open(first);
  // The pickup of the late order takes the end of the page, yet the delivery of the first must
  // stay within reach higher up.
  expect(lastButton()).toBe('Confirm pickup · Shifa Pharmacy');
  await press('Confirm delivery · Ghouta Greens');
  expect(screen.getByText('proof')).toBeTruthy();
});

test('a store that the operator adds holds nobody up who has not accepted it', async () => {
  const [first, added] = basket();
  if (!first || !added) throw new Error('The basket is incomplete.');
  takeOn([first, added]);
  // `take` accepts both orders, so the acceptance is removed again to leave the second one
  // assigned but not accepted.
  added.driverAcceptedAt = null;
  move(world, first, 'PICKED_UP', 'DRIVER');
  await open(first);
  expect(lastButton()).toBe('Accept mission');
  await press('Start delivery · Ghouta Greens');
  expect(statusOf(first)).toBe('ON_THE_WAY');
});

test('a driver who carries one of several orders has its number for the counter, and not that of another one', async () => {
  const [other, own] = basket();
  if (!other || !own) throw new Error('The basket is incomplete.');
  // The driver's own order stands second, and the reference of the mission names the other one. A
  // screen that took the first stop or the reference would show the wrong number.
  const stops = [
    { id: other.id, status: 'READY' },
    { id: own.id, status: 'ASSIGNED', accepted: true },
  ];
  const body = { id: own.id, navigation: { missionId: 'm1', orderReference: other.id, stops } };
  // A planned refusal with status 200 answers with exactly the given body, which lets a test put a
  // handmade mission before the screen.
  planFault(world, { path: `/api/driver/orders/${own.id}`, kind: 'refuse', status: 200, body });
  await open(own);
  expect(screen.getByText(new RegExp(storeOrderNumber(own.id)))).toBeTruthy();
  expect(screen.queryByText(other.id)).toBeNull();
});

test('on a slow line, the question before a pickup closes at once, and only its own button shows that it is sent', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  takeOn([first, second]);
  await open(first);
  // The answer is kept back until `letGo` is called, so the checks in between see the screen while
  // the step is still being sent.
  const letGo = holdBack(world, `/api/driver/orders/${first.id}`);
  await press('Confirm pickup · Ghouta Greens');
  await confirmPickup();
  expect(buttons('Confirm pickup')).toEqual([]);
  // Turned into an object by label below, so the check does not depend on the order of the
  // buttons.
  const states = () => buttons(/^Confirm pickup · /).map((button) => [nameOf(button), button.props.accessibilityState]);
  // Both buttons are locked while a step is on its way, but only the one that was pressed is busy.
  expect(Object.fromEntries(states())).toMatchObject({
    'Confirm pickup · Ghouta Greens': { busy: true, disabled: true },
    'Confirm pickup · Shifa Pharmacy': { busy: false, disabled: true },
  });
  letGo();
  await settle();
  expect([first, second].map(statusOf)).toEqual(['PICKED_UP', 'ASSIGNED']);
});

test('the offer to be followed stands below the next stop, and the end of the page belongs to the steps', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  const below = () => buttons(/^Start (Navigation|location sharing)$/).map(nameOf);
  // The offer to share follows the route button of the next stop directly, before the route button
  // of the stop after it.
  expect(below()).toEqual(['Start Navigation', 'Start location sharing', 'Start Navigation']);
  expect(lastButton()).toBe('Confirm pickup');
  await press('Confirm pickup');
  expect(below()).toEqual(['Start Navigation', 'Start location sharing', 'Start Navigation']);
  expect(lastButton()).toMatch(/^Start delivery/);
});

// Each row gives the state of the phone, the reason that must be shown and the settings page that
// helps: that of the app for a missing permission, that of the device for location switched off.
test.each([
  ['refuses his position', { permissions: new Permissions() }, 'Location permission was denied', 'ofApp'],
  [
    'gives it only to the open app',
    { permissions: new Permissions(['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION']) },
    /allow location all the time/,
    'ofApp',
  ],
  ['has switched location off', { isSwitchedOn: false }, 'Location services are disabled on this device', 'ofDevice'],
] as const)(
  'a driver whose phone %s is told at the press, with the way to the settings',
  async (_, state, reason, place) => {
    const order = given();
    takeOn([order]);
    // Changes the shared fake phone in place. The reset in `beforeEach` undoes this for the next
    // row.
    Object.assign(backgroundPhone.phone, state, { reply: 'refuse' });
    // New mocks for each row, so the single call expected below cannot come from an earlier one.
    // Both are replaced, and the wrong page would leave the expected one without a call.
    const settings = { ofApp: jest.fn(), ofDevice: jest.fn() };
    Object.assign(deviceLocation, { settings });
    await open(order);
    await press('Start location sharing');
    await press('Continue');
    expect(await screen.findAllByText(reason)).toBeTruthy();
    expect(buttons('Cancel')).not.toEqual([]);
    await press('Open settings', -1);
    expect(settings[place]).toHaveBeenCalledTimes(1);
    // After a refusal the offer below the next stop is withdrawn, and exactly one button to start
    // sharing may remain on the page.
    expect(buttons('Start location sharing')).toHaveLength(1);
  },
);

test('whoever stands at the door reads the note of the customer beside the address, and finds support', async () => {
  const order = given();
  // Set before the screen opens, so the first read already brings the note.
  order.notes = 'The bell is broken';
  takeOn([order]);
  await open(order);
  await press('Confirm pickup');
  expect(screen.getAllByText(order.notes)).toHaveLength(1);
  // The same parent means that the note stands in the block of the customer and not elsewhere on
  // the page.
  expect(screen.getByText(order.notes).parent).toBe(screen.getAllByText(order.customerName)[0]?.parent);

  await press('A problem with this delivery? Contact support');
  // The subject carries the last eight characters of the order id, the same part that the screen
  // passes to `useOrderHelp`.
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue(`Help with order ${order.id.slice(-8)}`);
});

test('a step whose answer was lost is not taken twice, nor called a change by somebody else', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  const path = `/api/driver/orders/${order.id}`;
  // The sandbox carries out the pickup but its answer never arrives, so the phone cannot know
  // whether the step counted.
  planFault(world, { path: `${path}/picked-up`, kind: 'dropAnswer' });
  // The read before the step succeeds, and those after it are lost.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
  // Faults are used up in the order in which they were planned. The delay of 0 ms above takes the
  // first read and lets it pass, so these four losses begin with the second.
  planFault(world, { path, method: 'GET', kind: 'drop', next: 4 });
  await press('Confirm pickup');
  expect(await screen.findByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');
  await press('Confirm pickup');
  expect(screen.queryByText(/^This mission changed/)).toBeNull();
  expect(buttons(/^Start delivery/)).toHaveLength(1);
  // The second press reads first, finds the order already picked up and sends nothing more.
  expect(sent('/picked-up')).toHaveLength(1);
});

test('on a bad line, the look before a step is repeated once', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  // Without `next`, the fault hits a single read, so the repeated one gets through and the step
  // goes ahead.
  planFault(world, { path: `/api/driver/orders/${order.id}`, method: 'GET', kind: 'drop' });
  await press('Confirm pickup');
  expect(statusOf(order)).toBe('PICKED_UP');
});

test('a step that the server refuses is not put down to the connection alone', async () => {
  const order = given();
  takeOn([order]);
  await open(order);
  // A 422 is an answer from the server, so the connection worked and cannot be the only
  // explanation given.
  planFault(world, { path: `/api/driver/orders/${order.id}/picked-up`, kind: 'refuse', status: 422 });
  await press('Confirm pickup');
  expect(screen.getByText(/^Unable to update the mission/)).toBeTruthy();
});

test('a store that cancels on the way is left out, with its cash', async () => {
  const [first, second] = basket();
  if (!first || !second) throw new Error('The basket is incomplete.');
  // The payment method comes first because the cash due is worked out from the order further down.
  for (const order of [first, second]) order.paymentMethod = 'COD';
  takeOn([first, second]);
  await open(first);
  // The sandbox counts in hundredths: 125000 becomes 1250 and is looked for as `1,250`.
  const cash = [first, second].map((order) => (cashDueOf(order, world) / 100).toLocaleString('en'));
  for (const amount of cash) expect(screen.getByText(new RegExp(amount))).toBeTruthy();

  // No read follows this, so the press below starts from an outdated screen.
  move(world, second, 'CANCELLED', 'MERCHANT');
  // The driver's screen still shows the order.
  await press('Confirm pickup · Shifa Pharmacy');
  await confirmPickup();
  expect(screen.getByText(/^This mission changed/)).toBeTruthy();
  // The read before the step discovers the cancellation, so no pickup is sent, not even for the
  // store that remains.
  expect(sent('/picked-up')).toEqual([]);
  // Each amount stood on the page once before. Now that of the first store appears twice and that
  // of the cancelled store nowhere.
  expect(cash.map((amount) => screen.queryAllByText(new RegExp(amount)).length)).toEqual([2, 0]);
  expect(statusOf(second)).toBe('CANCELLED');
});

test('a driver who carries a mission is not sent for another one', async () => {
  takeOn(basket());
  await open(given());
  await press('Accept mission');
  expect(screen.getByText(/^You already have an active mission/)).toBeTruthy();
  // The app itself holds the driver back here, as it knows of the mission under way. The next test
  // covers the case in which only the server knows.
  expect(sent('/accept')).toEqual([]);
});

test.each([
  ['with a route', 'Accept mission'],
  ['without a route', 'Accept'],
])('a driver whose last delivery is not confirmed yet reads why he cannot accept an order %s', async (_, accept) => {
  const order = given();
  const path = `/api/driver/orders/${order.id}`;
  // This is the code that `acceptRefusal` searches for in the details of a refusal.
  const body = { code: 'DRIVER_ASSIGNMENT_CONFLICT' };
  planFault(world, { path: `${path}/accept`, kind: 'refuse', status: 409, body });
  // An order without navigation gets the simpler `Accept` button. The nine planned answers keep
  // later reads from bringing the route back.
  if (accept === 'Accept') {
    const bare = { id: order.id, status: 'ASSIGNED' };
    planFault(world, { path, kind: 'refuse', status: 200, body: bare, next: 9 });
  }
  await open(order);
  await press(accept);
  expect(screen.getByText(/^You already have an active mission/)).toBeTruthy();
});

test('the address and the cash stay in a dead spot, and go with the mission', async () => {
  const order = given();
  await open(order);
  const path = `/api/driver/orders/${order.id}`;
  // Both losses are used up by the time the notice appears, so the refresh further down reaches
  // the server again.
  planFault(world, { path, kind: 'drop', next: 2 });
  await readAgain();
  expect(screen.getByText('Current data could not be loaded')).toBeTruthy();
  expect(screen.getAllByText(order.customerName)).toBeTruthy();

  // Given to another driver, the order must vanish along with its cached address, unlike after a
  // lost connection.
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
  // While one store goes on, the cancellation of the other is no alarm for the whole mission.
  expect(screen.queryByRole('alert')).toBeNull();

  // Now the order of the link itself is gone. `useRestOfMission` moves the screen to the second
  // one, which is why the press below collects there.
  first.driverId = null;
  await readAgain();
  await press(/^Confirm pickup/);
  expect(statusOf(second)).toBe('PICKED_UP');
  expect(buttons(/^Start delivery/)).toHaveLength(1);
});

test('a mission opened for the first time in a dead spot shows what the list knows of it', async () => {
  const order = given();
  // Only the path of this one order is cut off. The list of missions has another path and still
  // loads, and its data fills the screen.
  planFault(world, { path: `/api/driver/orders/${order.id}`, method: 'GET', kind: 'drop', next: 9 });
  await open(order);
  expect(screen.getAllByText(order.customerName)).toBeTruthy();
  expect(buttons('Start Navigation')).toHaveLength(2);
  const maps = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  // The index from `entries` chooses the button: 0 leads to the store and 1 to the address of the
  // customer.
  for (const [stop, place] of [quarterOf(order, world), pointOf(order.address)].entries()) {
    await press('Start Navigation', stop);
    expect(maps).toHaveBeenLastCalledWith(`google.navigation:q=${place?.lat},${place?.lng}&mode=d`);
  }
  expect(screen.queryByText(/^Maps could not be opened/)).toBeNull();
});

test('a mission that is done leads back to the list, unless the driver is somewhere else by then', async () => {
  const [order, other] = basket();
  if (!order || !other) throw new Error('The basket is incomplete.');
  takeOn([order, other]);
  await open(order);
  // The proof opens over the mission, whose screen stays mounted in the tabs and keeps receiving
  // data.
  await act(async () => router.push(`/delivery-proof?orderId=${order.id}`));
  // Listed in the order in which they must be taken, since each order is moved through them one
  // after the other.
  const steps = ['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'] as const;
  for (const one of [order, other]) {
    for (const step of steps) move(world, one, step, 'DRIVER');
    move(world, one, 'DELIVERED', 'CUSTOMER');
  }
  await readAgain();
  // The mission is over by now, but a screen in the background must not pull the driver away from
  // the proof. It leaves only once it is in front again.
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
  // Unlike a finished mission, a cancelled one does not lead back to the list, and its data stays
  // in view beside the notice.
  expect(screen.getAllByText(order.customerName)).toBeTruthy();
});

// An empty route must be treated like a missing one, or the store and the address would appear
// nowhere.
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
  // The first answer is still held back, so this press falls into the running request and must not
  // send a second one.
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
  // The planned body was used by the first read, so this holds the read that follows the
  // rejection. In that gap the old data would still allow an `Accept`.
  const answer = holdBack(world, path, 'GET');
  await press('Reject');
  expect(screen.getAllByText('Rejected')).toBeTruthy();
  expect(buttons('Accept')).toEqual([]);
  answer();
  await settle();
  expect(screen.getByText(/no longer assigned to you/)).toBeTruthy();
});
