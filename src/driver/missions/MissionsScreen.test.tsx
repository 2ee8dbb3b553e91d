/*
 * Tests the mission list, and in part the details page, against a sandbox server whose `world` the
 * tests read and change directly. A test usually prepares an offer with `haveOffer`, renders the
 * routes with `open`, and then works through `press`, `choose` and `pass`. Faults and held
 * requests imitate bad lines and refusals. Results are checked on the screen as well as in the
 * world, where orders are live objects that show what the server has done. Preparation has to come
 * before `open` unless a change during use is the point.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { money, sumOf } from '@/core/money';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { formatMoney } from '@/ui/money/formatMoney';
import type { Driver } from '../../../sandbox/accounts/people';
import { offer, openMissions } from '../../../sandbox/driver/missions';
import { giveBack, take } from '../../../sandbox/driver/rides';
import type { Order } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { cashDueOf } from '../../../sandbox/payments/payments';
import { DAY, timeText } from '../../../sandbox/server/clock';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { DriverMissionDetailsScreen } from './details/DriverMissionDetailsScreen';
import { DriverMissionsScreen } from './MissionsScreen';

/**
 * In seconds, as `pass` takes them. The tests expect the list to have been read again after this
 * time.
 */
const POLL = 15;
/**
 * Replaced before each test, so neither orders nor faults carry over.
 */
let world: World;

const DRIVER = 'driver-yousef';
const HANDED_OVER = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';

/** Leaves a single driver online, who is offered one mission of so many stores. */
function haveOffer(stores: number): Order[] {
  // Nobody else is online, so no other driver competes for the offer.
  for (const driver of world.drivers) driver.isOnline = driver.id === DRIVER;
  for (const driver of world.drivers) driver.position = { lat: 33.5138, lng: 36.2765 };
  // Collected before anything is removed. The filters below compare by identity, so these have to
  // be the order objects of the world and not copies.
  const ready = openMissions(world).flatMap(({ orders }) => orders);
  const offered = ready.slice(0, stores);
  // Drops the driver's other orders, because a mission he already has would change which tab opens
  // and what he can accept.
  world.orders = world.orders.filter((order) => offered.includes(order) || order.driverId !== DRIVER);
  // Drops the other open orders as well, so the offered mission is the only one on offer.
  world.orders = world.orders.filter((order) => offered.includes(order) || !ready.includes(order));
  offer(world, offered);
  return offered;
}

/**
 * By default the details page is a placeholder that shows "details", which is enough to prove that
 * the app went there. Tests about the page itself pass the real screen.
 */
async function open(details = place('details')) {
  await signIn('driver');
  await renderRoutes(
    { '(driver)/missions/index': DriverMissionsScreen, '(driver)/missions/[id]': details },
    { initialUrl: '/missions' },
  );
  await settle();
}

type Element = ReturnType<typeof screen.getByRole>;
/**
 * `at` accepts a negative index, so -1 gives the last match. `getAllByRole` throws when nothing
 * matches.
 */
const nth = (role: 'radio' | 'button', index: number, name?: string) =>
  screen.getAllByRole(role, { name }).at(index) as Element;
/** The last button of this name: an open sheet or dialog repeats those of the card below it. */
const button = (name: string) => nth('button', -1, name);
/**
 * The name contains the count, so finding "Available, 31" also proves that there are 31 entries.
 */
const tab = (name: string) => screen.getByRole('tab', { name });
/** Lets a second pass: an offer has to be in view that long before it can be answered. */
const look = () => act(() => jest.advanceTimersByTimeAsync(1000));
/**
 * Waits before the press because an offer that has just appeared cannot be answered yet, and
 * settles afterwards so that the checks see the result.
 */
const press = async (name: string) => {
  await look();
  await fireEvent.press(button(name));
  await settle();
};
/**
 * Radio 0 stands for all stores, 1 for the first store and 2 for the second.
 */
const choose = async (index: number) => {
  await look();
  await fireEvent.press(nth('radio', index));
};
/**
 * Moves the clock of the sandbox and the timers of the app by the same time. Moving one alone
 * would let server times and polling drift apart.
 */
const pass = async (seconds: number) => {
  world.clock.moveBy(seconds * 1000);
  await act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
  await settle();
};
/**
 * The commands the server has received that answer an offer. Other requests, such as reads of the
 * list, are left out by method or path.
 */
const sent = () =>
  world.received.filter(({ method, path }) => method === 'POST' && /missions|accept|reject/.test(path));

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('of several stores the driver takes one, and the choice outlasts a poll', async () => {
  const [first, second] = haveOffer(2);
  await open();
  await press('Accept Order');
  // With several stores the first press just opens the sheet, so nothing may have been sent yet.
  expect(sent()).toHaveLength(0);

  await choose(2);
  await pass(POLL);
  expect(nth('radio', 2)).toBeChecked();
  // Holds the command on its way until `letGo` is called, so that the button can be pressed a
  // second time while it reads "Accepting…". Just one command may arrive.
  const letGo = holdBack(world, '/api/driver/missions', 'POST');
  await press('Accept Order');
  await press('Accepting…');
  letGo();
  await settle();

  expect(screen.getByText('details')).toBeTruthy();
  expect(sent()).toHaveLength(1);
  // The world shows that the first store's order is still free and that the second belongs to the
  // driver.
  expect([first?.driverId, second?.driverId]).toEqual([null, DRIVER]);
});

test('newer offers push an open one far down the list, and it stays open with its choice', async () => {
  const [order] = haveOffer(2);
  await open();
  await press('Accept Order');
  await choose(2);
  // Each newer offer is a copy with an id of its own, put in front, so the open card moves down by
  // 30 places.
  for (let number = 0; number < 30; number += 1) {
    const newer = { ...(order as Order), id: `newer-${number}` };
    world.orders.unshift(newer);
    offer(world, [newer]);
  }
  await pass(POLL);
  // 30 new offers and the first one make 31. The first counts once although it covers two stores.
  expect(tab('Available, 31')).toBeTruthy();
  expect(nth('radio', 2)).toBeChecked();
});

test('a choice does not carry over to the next offer of the same mission', async () => {
  const orders = haveOffer(2);
  await open();
  await press('Accept Order');
  await choose(1);
  // Same mission, later offer time. Both orders get the same object, as they belong to one offer.
  const again = { ...orders[0]?.mission, offeredAt: world.clock.text() } as NonNullable<Order['mission']>;
  for (const order of orders) order.mission = again;
  await pass(POLL);
  // After the new offer the choice is back at all stores.
  expect(nth('radio', 0)).toBeChecked();
});

test.each([0, 3])('the order of %i days ago that a driver accepts is the only mission then', async (days) => {
  const [order] = haveOffer(1) as [Order];
  // Moves the whole history of the order back, so 3 days subtract three times `DAY` from each step
  // and 0 days leave the times as they are.
  for (const step of order.steps) step.at = timeText(Date.parse(step.at) - days * DAY);
  await open();
  await press('Accept Order');
  expect(screen.getByText('details')).toBeTruthy();
  expect(order.driverId).toBe(DRIVER);

  await act(async () => router.back());
  expect(screen.getByRole('heading', { name: 'Active Mission' })).toBeTruthy();
  expect(tab('Available, 0')).toBeTruthy();
  // No tab was pressed, so the screen chose this one by itself because the driver is on a mission
  // now.
  expect(tab('Collecting, 1')).toBeSelected();
  await press('Continue Mission');
  expect(screen.getByText('details')).toBeTruthy();

  await act(async () => router.back());
  // The driver takes the order as far as the handover. Only the confirmation by the customer below
  // makes it count as completed.
  for (const status of ['PICKED_UP', 'ON_THE_WAY', HANDED_OVER] as const) move(world, order, status, 'DRIVER');
  move(world, order, 'DELIVERED', 'CUSTOMER');
  await pass(POLL);
  expect(tab('Completed, 1')).toBeTruthy();
});

test('an accepted mission is on view as soon as its page opens, also on a slow line', async () => {
  haveOffer(1);
  await open(DriverMissionDetailsScreen);
  // The command itself reads the mission. The next reads take long.
  planFault(world, { path: '/api/driver/orders', kind: 'slow', delayMs: 0 });
  // The function that would release the reads is not kept, so they stay held to the end of the
  // test. What the page shows cannot come from them.
  holdBack(world, '/api/driver/orders', 'GET');
  await press('Accept Order');
  expect(button('Confirm pickup')).toBeTruthy();
});

test.each([
  ['all stores', 0],
  ['the second store', 2],
])('an accepted offer of %s is the driver’s mission although nothing can be read after it', async (_, scope) => {
  const orders = haveOffer(2) as [Order, Order];
  // Cash on delivery, so that there is an amount to compare on the page.
  for (const order of orders) order.paymentMethod = 'COD';
  await open(DriverMissionDetailsScreen);
  // With scope 2 just the second order is accepted, which is index 1 here, because radio 0 is
  // taken by all stores.
  const accepted = scope === 0 ? orders : [orders[1]];
  const cashOf = (some: Order[]) =>
    formatMoney(sumOf(some.map((order) => money(BigInt(cashDueOf(order, world)), 'SYP'))), 'en');
  // Computed from the world before the accept, so the amount on the page is compared with what the
  // sandbox says is due.
  const due = cashOf(accepted);
  await press('Accept Order');
  await choose(scope);
  // Planned after the choice, so the list and the sheet were still loaded normally. From here on
  // the reads of orders are dropped.
  planFault(world, { path: '/api/driver/orders', kind: 'drop', next: 99 });
  await press('Accept Order');
  // Expects both to be the driver's for all stores, and `[false, true]` for the second store
  // alone.
  expect(orders.map(({ driverId }) => driverId === DRIVER)).toEqual([scope === 0, true]);
  expect(screen.getAllByText(due).length).toBeGreaterThan(0);
  // The id and the cash of the first order, searched as parts of longer texts. Both must be there
  // when all stores were accepted, and neither when the first store was left out.
  const ofFirst = [orders[0].id, cashOf([orders[0]])].map((text) => screen.queryByText(text, { exact: false }));
  expect(ofFirst.map((text) => text !== null)).toEqual([scope === 0, scope === 0]);
  expect(screen.getByRole('button', { name: 'Start location sharing' })).toBeTruthy();

  await act(async () => router.back());
  expect(tab('Collecting, 1')).toBeSelected();
  expect(screen.getByText(due)).toBeTruthy();
  // Reads "2 pickup stops" or "1 pickup stop", so the count on the card follows the accepted part.
  expect(screen.getByText(`${accepted.length} pickup stop${scope === 0 ? 's' : ''}`)).toBeTruthy();

  // Lets reads through again, as the cancellation can reach the app only by a poll.
  world.faults.splice(0);
  for (const order of accepted) move(world, order, 'CANCELLED', 'MERCHANT');
  await pass(POLL);
  expect(tab('Collecting, 0')).toBeTruthy();
});

test('an order that was taken from the driver is his again as soon as he accepts it, also on a line that hangs then', async () => {
  const [order] = haveOffer(1) as [Order];
  move(world, order, 'ASSIGNED', 'OPERATOR');
  order.driverId = DRIVER;
  await open(DriverMissionDetailsScreen);
  // The page is opened while the order is still his, so the app has seen him own it before he
  // loses it.
  await act(async () => router.push(`/missions/${order.id}`));
  await settle();
  giveBack(world, order, 'SYSTEM');
  await pass(POLL);
  expect(screen.getByText(/^This mission changed or is no longer assigned to you/)).toBeTruthy();
  await press('Missions');

  // From here no read of orders is answered, and the page has to show the accepted mission without
  // one.
  holdBack(world, '/api/driver/orders', 'GET');
  await press('Accept Order');
  expect(order.driverId).toBe(DRIVER);
  // Two seconds are well short of a poll, so the page may not depend on the next one.
  await pass(2);
  expect(button('Confirm pickup')).toBeTruthy();
});

test('a mission that the server does not find right after it was accepted is not called gone', async () => {
  const [order] = haveOffer(1) as [Order];
  await open(DriverMissionDetailsScreen);
  // The 404 is planned for the path of this one order, which is what the details page is about.
  planFault(world, { path: `/api/driver/orders/${order.id}`, kind: 'refuse', status: 404, next: 99 });
  await press('Accept Order');
  await pass(3);
  expect(button('Confirm pickup')).toBeTruthy();
  // With the fault gone the order can be read again. The page must not have switched to the notice
  // of a changed mission in between.
  world.faults.splice(0);
  await pass(1);
  expect(screen.queryByText(/^This mission changed/)).toBeNull();
  expect(button('Confirm pickup')).toBeTruthy();
});

// The conflict is recognized by `code`, or by `error` when `code` is a general one. In the last
// row the text that the server sent in `error` is shown as it is.
test.each([
  [{ code: 'DRIVER_ASSIGNMENT_CONFLICT' }, /^You already have an active mission/],
  [{ code: 'CONFLICT', error: 'DRIVER_ASSIGNMENT_CONFLICT' }, /^You already have an active mission/],
  [{ code: 'MISSION_UNAVAILABLE' }, /^Order availability changed/],
  [{ code: 'DRIVER_OFFLINE', error: 'Go online to take missions.' }, 'Go online to take missions.'],
])('an accept refused with %j is told, and the offer can be tried again', async (body, message) => {
  haveOffer(1);
  await open();
  planFault(world, { path: '/api/driver/missions', method: 'POST', kind: 'refuse', status: 409, body });
  await press('Accept Order');
  expect(screen.getByText('Unable to accept order')).toBeTruthy();
  expect(screen.getByText(message)).toBeTruthy();
  await press('OK');
  // After the refusal the offer can be pressed again, so a failed answer does not leave the card
  // busy.
  expect(button('Accept Order')).toBeEnabled();
});

test('an accept whose answer is lost has not failed: the mission is there as soon as the list can be read', async () => {
  const [order] = haveOffer(1);
  await open();
  // The server carries out the accept and just its answer is lost, as the check of `driverId`
  // below shows.
  planFault(world, { path: '/api/driver/missions', method: 'POST', kind: 'dropAnswer' });
  // The reads that could clear up the outcome fail too, so the app can say only that the accept is
  // not confirmed.
  planFault(world, { path: '/api/driver/orders', kind: 'drop', next: 2 });
  await press('Accept Order');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');
  await pass(POLL);
  expect(order?.driverId).toBe(DRIVER);
  expect(tab('Collecting, 1')).toBeTruthy();
});

test('an offer that another driver has taken is off the list as soon as its refusal is told', async () => {
  const [order] = haveOffer(1);
  await open();
  // Changed after the list was loaded, so the card still shows the offer when it is pressed.
  move(world, order as Order, 'ASSIGNED', 'OPERATOR');
  // The command itself reads the list after the refusal. The next read takes long.
  planFault(world, { path: '/api/driver/orders', kind: 'slow', delayMs: 0 });
  holdBack(world, '/api/driver/orders', 'GET');
  await press('Accept Order');
  expect(screen.getByText('Unable to accept order')).toBeTruthy();
  // This caption belongs to a mission card, so its absence means that the card has gone from the
  // list.
  expect(screen.queryByText('Delivery address')).toBeNull();
});

test('a declined offer goes from the list to the declined ones, and is somebody else’s then', async () => {
  const [order] = haveOffer(1);
  await open();
  // The first press asks for confirmation. "Keep offer" leaves the dialog without telling the
  // server, so no driver is noted as having declined.
  await press('Decline');
  await press('Keep offer');
  expect(order?.rejectedDriverIds).toEqual([]);
  await press('Decline');
  // The second press hits the button of the dialog, because `button` takes the last one of that
  // name.
  await press('Decline');
  expect(order?.rejectedDriverIds).toEqual([DRIVER]);
  expect(screen.getByText('No orders in this list right now.')).toBeTruthy();
  // Pressed directly, since `press` looks for buttons and this has the role of a tab.
  await fireEvent.press(tab('Declined, 1'));
  expect(screen.getByText('Offer declined')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Accept Order' })).toBeNull();
});

test('on the way with one mission, the driver can hand back another that the operator assigns', async () => {
  const [carried, given] = haveOffer(2) as [Order, Order];
  // Offered one by one, so that they are two missions and not one mission of two stores.
  for (const order of [carried, given]) offer(world, [order]);
  take(world, [carried], world.drivers.find(({ id }) => id === DRIVER) as Driver);
  move(world, given, 'ASSIGNED', 'OPERATOR');
  given.driverId = DRIVER;
  await open();
  await fireEvent.press(tab('Available, 1'));
  // With a mission under way the driver cannot accept another, but he must still be able to
  // decline it, which the next two presses do.
  expect(button('Accept Order')).toBeDisabled();
  await press('Decline');
  await press('Decline');
  expect([carried.driverId, given.driverId]).toEqual([DRIVER, null]);
});

test('an assigned mission is accepted by the order that is left when the first one is cancelled', async () => {
  const orders = haveOffer(2);
  for (const order of orders) {
    move(world, order, 'ASSIGNED', 'OPERATOR');
    order.driverId = DRIVER;
  }
  const [lost, left] = orders as [Order, Order];
  // The order that was cancelled is the first of the mission, so an accept that simply took the
  // first order would fail here.
  move(world, lost, 'CANCELLED', 'MERCHANT');
  await open();
  await press('Accept Order');
  expect([lost, left].map(({ driverAcceptedAt }) => driverAcceptedAt !== null)).toEqual([false, true]);
});

test('an offer can be accepted although the list could not be read again; a refusal takes it away', async () => {
  haveOffer(1);
  await open();
  planFault(world, { path: '/api/driver/orders', kind: 'drop', next: 99 });
  // Each `pass` settles before the next begins, so reads that follow a failed one get their turn.
  // Together this is 21 seconds.
  await pass(POLL);
  await pass(1);
  await pass(5);
  expect(screen.getByText('Unable to load orders')).toBeTruthy();
  expect(screen.getByText('Delivery address')).toBeTruthy();
  expect(button('Accept Order')).toBeEnabled();
  world.faults = [];
  await press('Retry');
  expect(screen.queryByText('Unable to load orders')).toBeNull();

  // Unlike a dropped read, which leaves the known offers in place, a 403 is an answer of the
  // server, and the offers have to disappear.
  planFault(world, { path: '/api/driver/orders', kind: 'refuse', status: 403, next: 99 });
  await pass(POLL);
  expect(screen.queryByText('Delivery address')).toBeNull();
});
