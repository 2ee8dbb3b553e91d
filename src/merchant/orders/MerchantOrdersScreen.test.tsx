/*
 * Drives the merchant's order inbox through rendered routes against a sandbox server whose state,
 * `world`, the tests read and change directly. A typical test puts orders into the world, opens
 * the screen, presses buttons by their label, and then compares what is on view with the steps
 * recorded on the same order objects. Time is simulated: the helpers advance the fake timers, and
 * `pass` moves the sandbox clock as well, so polls and countdowns run without real waiting. Orders
 * have to be in place before the screen is opened if its first read is to find them; whatever is
 * changed later arrives with a poll or a step.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { router, Tabs } from 'expo-router';
import { Dimensions, Text } from 'react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { MerchantOrdersScreen } from './MerchantOrdersScreen';
import { useMerchantOrders } from './merchantOrders.queries';

const STORE = 'store-yasmin';
/**
 * Read once while the module loads, before a test has resized anything, so that the size can be
 * put back after each test.
 */
const phone = Dimensions.get('window');
/**
 * Replaced before each test. The helpers look it up when they are called, so they work inside
 * tests but not at module level.
 */
let world: World;

/** Replaces the store's orders in the sandbox: one new order per argument, placed that many seconds ago. */
function haveOrders(...ages: number[]): Order[] {
  // The first of these orders is the template for the new ones, so the store must have at least
  // one order when this is called.
  const own = world.orders.filter(({ storeId }) => storeId === STORE);
  // The ids follow the arguments, not the ages: `haveOrders(10, 60)` makes `order-0`, ten seconds
  // old, and `order-1`, a minute old. The cards show them as #ER-0 and #ER-1. The tests pass the
  // smallest age first, so a lower number is a newer order.
  const orders = ages.map((seconds, index): Order => {
    // Ages are counted back from the sandbox clock, the one that `pass` moves, so the time left to
    // accept an order can be worked out exactly.
    const at = new Date(world.clock.now() - seconds * 1000).toISOString();
    const steps: Order['steps'] = [{ status: 'PENDING_STORE_CONFIRMATION', at, by: 'CUSTOMER' }];
    // Without the deep clone, the new orders would share their lines, and a test that changes the
    // quantity in one order would change it in all of them.
    return { ...structuredClone(own[0] as Order), id: `order-${index}`, paymentMethod: 'COD', groupId: null, steps };
  });
  // The array is new, but it holds the very objects that are returned. Tests rely on this: they
  // take an order out by identity, push it back later, edit its lines, and read its steps after
  // the server has handled a request.
  world.orders = [...world.orders.filter(({ storeId }) => storeId !== STORE), ...orders];
  return orders;
}

/**
 * Signs in before rendering, then settles so that the first read is on view when a test goes on.
 * `others` adds or replaces routes, such as a tab layout with a dashboard. The url can choose the
 * queue.
 */
async function open(initialUrl = '/orders', others = {}) {
  await signIn('merchant');
  await renderRoutes(
    { '(merchant)/orders': MerchantOrdersScreen, '(merchant)/orders/[id]': place('details'), ...others },
    { initialUrl },
  );
  await settle();
}

/** Buttons of cards, by their label. Each label also names the order. */
const buttons = (name: string) => screen.queryAllByRole('button', { name: new RegExp(`^${name}( \\u2066#|$)`) });
/** Lets a second pass: the buttons of a card are blocked until it has been in place that long. */
const look = () => act(() => jest.advanceTimersByTimeAsync(1_000));
/**
 * Waits first and looks the button up afterwards, so it finds what is on view after the wait.
 * `which` counts from the top among buttons of the same name. It does not wait for the server's
 * answer: callers settle when they need it. Tests about taps that come too early, or about cards
 * that have not moved, call `fireEvent.press` directly to skip the wait.
 */
async function press(name: string, which = 0) {
  await look();
  const button = buttons(name)[which];
  if (!button) throw new Error(`There is no "${name}".`);
  await fireEvent.press(button);
}
/**
 * The sandbox clock moves before the timers, so a request sent while the timers advance already
 * meets the later time. Five seconds are enough for one poll.
 */
const pass = async (seconds: number) => {
  world.clock.moveBy(seconds * 1000);
  await act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
  await settle();
};
/**
 * The figure is part of the label of the queue's button, so finding that label once proves the
 * total. It counts orders in the queue, which may differ from the cards in the list.
 */
const waits = (count: number) => expect(buttons(`New, ${count}`)).toHaveLength(1);

beforeEach(() => {
  ({ world } = connectSandbox());
});
// The window size is global to the module, so without this a tablet test would change the layout
// for the tests after it.
afterEach(() => act(async () => Dimensions.set({ window: phone, screen: phone })));

test('a new order is on view within one poll, and goes through the store to the counter', async () => {
  const [order] = haveOrders(60);
  if (!order) throw new Error('The store has no order.');
  // Taken out before opening, so that the first read finds an empty queue and the order can arrive
  // later.
  world.orders = world.orders.filter((one) => one !== order);
  await open();
  expect(screen.getByText('No active orders in this queue.')).toBeTruthy();

  world.orders.push(order);
  await pass(5);
  waits(1);
  // Each pair is a step and the queue where the order must be found next. Starting the preparation
  // leaves it in the same queue. As the labels carry totals, a wrong count fails the press.
  for (const [step, queue] of [
    ['Accept', 'Preparing, 1'],
    ['Start preparation', 'Preparing, 1'],
    ['Ready for pickup', 'Ready, 1'],
  ] as const) {
    await press(step);
    await settle();
    await press(queue);
  }
  expect(screen.getByText('Waiting for driver')).toBeTruthy();
  expect(order.steps.map(({ status }) => status)).toEqual([
    'PENDING_STORE_CONFIRMATION',
    'ACCEPTED',
    'PREPARING',
    'READY',
  ]);
});

test.each([
  { kind: 'refuse', status: 403, message: 'You do not have access to this action.', isTaken: false },
  { kind: 'refuse', status: 409, message: /^The order has changed meanwhile/, isTaken: false },
  { kind: 'refuse', status: 422, message: /^The order has changed meanwhile/, isTaken: false },
  {
    kind: 'refuse',
    status: 409,
    body: { code: 'INVALID_TRANSITION', message: 'No way.' },
    message: /^The order has changed/,
    isTaken: false,
  },
  {
    kind: 'refuse',
    status: 422,
    body: { error: 'Bad Request', message: 'Your trial has ended.' },
    message: 'Your trial has ended.',
    isTaken: false,
  },
  { kind: 'drop', message: /^Not confirmed/, isTaken: false },
  { kind: 'dropAnswer', message: null, isTaken: true },
] as const)('an accept that meets "$kind" is told as what it is', async ({ message, isTaken, ...fault }) => {
  // `isTaken` says whether the server has carried out the step. With "dropAnswer" it has, although
  // the app gets no answer, so the order must leave the queue without a message.
  const [order] = haveOrders(60);
  await open();
  // Planned after opening, and for POST alone, so the reads go through and just the accept meets
  // the fault.
  planFault(world, { path: '/api/orders', method: 'POST', ...fault });
  await press('Accept');
  await settle();

  if (message) expect(screen.getByText(message)).toBeTruthy();
  else expect(buttons('OK')).toHaveLength(0);
  waits(isTaken ? 0 : 1);
  expect(order && statusOf(order)).toBe(isTaken ? 'ACCEPTED' : 'PENDING_STORE_CONFIRMATION');
  // One request in each case, also when it or its answer is lost: the step must not be sent a
  // second time by itself.
  expect(world.received.filter(({ method, path }) => method === 'POST' && path.endsWith('/transition'))).toHaveLength(
    1,
  );
});

test('an accept is on view at once, and no poll in between takes it back', async () => {
  haveOrders(60, 120);
  await open();
  const letGo = holdBack(world, '/api/orders', 'POST');
  await press('Accept');
  // Advancing by nothing lets pending updates run but gives no poll time to start, so the total of
  // 1 comes from the press itself.
  await act(() => jest.advanceTimersByTimeAsync(0));
  waits(1);
  // The accept is still held back, so a poll now reads both orders as unconfirmed. The total must
  // stay at 1 all the same.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  waits(1);
  letGo();
  await settle();
  waits(1);
});

test('what arrives waits above the list, what leaves keeps its place, and neither stops a press', async () => {
  const [newer, first, second] = haveOrders(10, 60, 120);
  if (!newer || !first || !second) throw new Error('The store has no orders.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open();
  await look();
  world.orders.push(newer);
  move(world, first, 'CANCELLED', 'CUSTOMER');
  await pass(5);
  // Two orders are waiting, the one on view and the one that has just come. The two cards checked
  // below are others: the cancelled order, still in its place, and the one beneath it.
  waits(2);
  expect(screen.getAllByText('Cancelled')).toBeTruthy();
  expect(buttons('Open details')).toHaveLength(2);

  // The only card with buttons has not moved, so its button works at once.
  await fireEvent.press(buttons('Accept')[0] as Parameters<typeof fireEvent.press>[0]);
  await settle();
  // The newer order is still unconfirmed, which shows that the press reached the card on view and
  // not an order that had slipped in above it.
  expect([newer, second].map(statusOf)).toEqual(['PENDING_STORE_CONFIRMATION', 'ACCEPTED']);

  // No button is left that could be pressed by mistake, so the new order appears by itself.
  expect(buttons('New: 1')).toHaveLength(0);
  expect(screen.queryByText('Cancelled')).toBeNull();
  await press('Accept');
  await settle();
  expect(statusOf(newer)).toBe('ACCEPTED');
});

test('orders that have arrived come into the list when they are let in, the newest first', async () => {
  const [newer] = haveOrders(10, 60);
  if (!newer) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open();
  await look();
  world.orders.push(newer);
  await pass(5);
  expect(buttons('Accept')).toHaveLength(1);
  // The colon marks the button above the list, which lets arrivals in. "New, 2" with a comma would
  // be the button of the queue.
  await press('New: 1');
  await settle();
  expect(buttons('Accept')).toHaveLength(2);
  expect(buttons('Accept')[0]).toHaveAccessibleName(/#ER-0/);
});

// "New, 1" is the queue that is already open. Choosing it again also brings the list up to date,
// because `openQueue` asks the inbox for its latest state whichever queue is chosen.
test.each(['Update list', 'New, 1'])('"%s" takes the orders out that a colleague has dealt with', async (control) => {
  const [first] = haveOrders(60, 120);
  if (!first) throw new Error('The store has no order.');
  await open();
  await look();
  expect(buttons('Update list')).toHaveLength(0);
  move(world, first, 'ACCEPTED', 'MERCHANT');
  await pass(5);
  expect(buttons('Open details')).toHaveLength(2);
  await press(control);
  await settle();
  expect(buttons('Open details')).toHaveLength(1);
  expect(buttons('Update list')).toHaveLength(0);
});

test("neither a second tap nor a colleague's step marks food as ready that is still to be cooked", async () => {
  const [order] = haveOrders(60);
  if (!order) throw new Error('The store has no order.');
  move(world, order, 'ACCEPTED', 'MERCHANT');
  await open('/orders?queue=preparing');
  await look();
  move(world, order, 'PREPARING', 'MERCHANT');
  // With the second spent in `look`, this makes the five of a poll, so the new button has only
  // just appeared when it is pressed. With `pass(5)` it might already have been there for a second
  // and would react.
  await pass(4);
  // Pressed without a wait, like a finger that was aiming at "Start preparation" when the
  // colleague's step changed the button.
  await fireEvent.press(buttons('Ready for pickup')[0] as Parameters<typeof fireEvent.press>[0]);
  await settle();
  expect(statusOf(order)).toBe('PREPARING');
  await press('Ready for pickup');
  await settle();
  expect(statusOf(order)).toBe('READY');
});

test('in the next queue, too, an order keeps its place when a colleague moves it on or it is cancelled', async () => {
  const [first, second, third] = haveOrders(60, 120, 180);
  if (!first || !second || !third) throw new Error('The store has no orders.');
  await open();
  for (const step of ['Accept', 'Start preparation']) {
    // The loop variable just counts. Each press takes the topmost button of that name, and a card
    // that has been dealt with no longer has it, so three presses reach three orders.
    for (const _order of [first, second, third]) {
      await press(step);
      await settle();
    }
    await press('Preparing, 3');
  }
  await look();
  move(world, first, 'READY', 'MERCHANT');
  move(world, second, 'CANCELLED', 'SYSTEM');
  await pass(5);
  expect(buttons('Open details')).toHaveLength(3);
  expect(screen.getAllByText('Cancelled')).toBeTruthy();
  // Three cards are on view, but the first two are finished or cancelled, so the button belongs to
  // the third.
  expect(buttons('Ready for pickup')).toHaveLength(1);
  await press('Ready for pickup');
  await settle();
  expect([first, second, third].map(statusOf)).toEqual(['READY', 'CANCELLED', 'READY']);
});

test('an order that its customer has changed says so, and is only accepted as it was on view', async () => {
  const [order] = haveOrders(60);
  const [line] = order?.lines ?? [];
  if (!order || !line) throw new Error('The store has no order.');
  line.quantity = 3;
  await open();
  // Changed on the server with no poll in between: the second that `press` waits is too short for
  // one. The merchant therefore accepts 3 while the server has 4, and the step must fail.
  line.quantity = 4;
  await press('Accept');
  await settle();
  expect(statusOf(order)).toBe('PENDING_STORE_CONFIRMATION');
  expect(screen.getByText(/^The contents of this order have changed meanwhile/)).toBeTruthy();
  await press('OK');
  expect(screen.getByText(/^4 × .*instead of 3/)).toBeTruthy();
  line.quantity = 5;
  // The comparison stays with the 3 that was first on view, not with the 4 in between. Now that 5
  // is on view, the accept matches what the server has and goes through.
  await pass(5);
  expect(screen.getByText(/^5 × .*instead of 3/)).toBeTruthy();
  await press('Accept');
  await settle();
  expect(statusOf(order)).toBe('ACCEPTED');
});

test('an accept on a slow line holds up no other order, and is sent once', async () => {
  const orders = haveOrders(60, 120);
  await open();
  // Just the first order's request is held. The second press finds the other order on top, as the
  // first has already left the queue on the screen.
  const letGo = holdBack(world, '/api/orders/order-0', 'POST');
  await press('Accept');
  await press('Accept');
  await settle();
  expect(orders.map(statusOf)).toEqual(['PENDING_STORE_CONFIRMATION', 'ACCEPTED']);
  await press('Preparing, 2');
  await look();
  // Both orders are in this queue on the screen, but the server has yet to confirm the first, so
  // its next step stays blocked until the answer comes.
  expect(buttons('Start preparation')[0]).toBeDisabled();
  expect(buttons('Start preparation')[1]).toBeEnabled();
  letGo();
  await settle();
  expect(orders.map(statusOf)).toEqual(['ACCEPTED', 'ACCEPTED']);
  expect(buttons('Start preparation')).toHaveLength(2);
});

test('a second tap after half a second does not accept the next order, which has moved up under the finger', async () => {
  const orders = haveOrders(60, 120);
  await open();
  await press('Accept');
  // 800 ms is less than the second for which buttons stay blocked after their card has moved, so
  // the tap that follows must do nothing.
  await act(() => jest.advanceTimersByTimeAsync(800));
  await fireEvent.press(buttons('Accept')[0] as Parameters<typeof fireEvent.press>[0]);
  await settle();
  expect(orders.map(statusOf)).toEqual(['ACCEPTED', 'PENDING_STORE_CONFIRMATION']);
});

test('when the time is over, nothing can be decided any more, and the order is missed', async () => {
  // The order is 860 seconds old, which leaves 40 of the 900 seconds for accepting it.
  haveOrders(15 * 60 - 40);
  await open();
  expect(screen.getByRole('timer')).toHaveTextContent('00:40');
  await pass(3);
  expect(screen.getByRole('timer')).toHaveTextContent('00:37');

  // No method is given, so reads fail as well, and 99 is far more than the polls that fit into 38
  // seconds. The screen has to notice the end by its own countdown: 3 + 38 = 41 seconds, one more
  // than were left.
  planFault(world, { path: '/api/orders', kind: 'drop', next: 99 });
  await pass(38);
  expect(screen.getByRole('timer')).toHaveTextContent('00:00');
  expect(screen.getByText('Finalizing the expired acceptance window...')).toBeTruthy();
  expect([...buttons('Accept'), ...buttons('Reject')]).toHaveLength(0);

  // With the fault gone, the next poll brings the server's own verdict, and the order turns up
  // among the failed ones.
  world.faults = [];
  await pass(5);
  await press('Failed, 1');
  expect(screen.getByText('Missed order')).toBeTruthy();
});

test('the notice that the list is outdated stays in view after scrolling down', async () => {
  haveOrders(60, 120);
  await open();
  const contentOffset = { x: 0, y: 900 };
  const contentSize = { width: 390, height: 2000 };
  // The event is fired at a button and travels up to the nearest ancestor that handles scrolling,
  // so the test needs no handle on the list. The offset of 900 lies within the 1200 that can be
  // scrolled (2000 - 800).
  await fireEvent.scroll(buttons('Accept')[0] as Parameters<typeof fireEvent.scroll>[0], {
    nativeEvent: { contentOffset, contentSize, layoutMeasurement: { width: 390, height: 800 } },
  });
  planFault(world, { path: '/api/orders', kind: 'drop', next: 99 });
  await pass(5);
  expect(screen.getByText('Unable to load merchant orders.')).toBeTruthy();
});

test('who comes from the dashboard sees what was asked for, until another queue is chosen', async () => {
  const [, ready] = haveOrders(60, 120);
  if (ready) for (const status of ['ACCEPTED', 'PREPARING', 'READY'] as const) move(world, ready, status, 'MERCHANT');
  await open('/orders?queue=ready&askedAt=1');
  expect(screen.getByText('Waiting for driver')).toBeTruthy();
  await press('New, 1');
  // Queue and `askedAt` are the same as in the link that opened the screen, so this counts as
  // answered and the queue chosen by hand stays.
  await act(async () => router.setParams({ queue: 'ready' }));
  expect(buttons('Accept')).toHaveLength(1);
  await fireEvent.changeText(screen.getByPlaceholderText(/^Search/), 'nobody');
  expect(buttons('Accept')).toHaveLength(0);
  // The new `askedAt` makes it a new request: its queue is opened and the search is cleared, which
  // brings the card back.
  await act(async () => router.setParams({ queue: 'new', askedAt: 2 }));
  expect(buttons('Accept')).toHaveLength(1);
  // An unknown queue is noted as answered but changes neither queue nor search.
  await act(async () => router.setParams({ queue: 'somewhere' }));
  expect(buttons('Accept')).toHaveLength(1);
});

test('a card shows the note and as many dishes as leave "Accept" in view, and all of them while they are cooked', async () => {
  const [order] = haveOrders(60);
  const [line] = order?.lines ?? [];
  if (!order || !line) throw new Error('The store has no order.');
  order.notes = 'no sesame, allergy';
  order.lines = Array.from({ length: 12 }, (_, index) => ({ ...line, id: `line-${index}` }));
  const resize = (width: number, height: number) =>
    act(async () => Dimensions.set({ window: { ...phone, width, height }, screen: phone }));
  await resize(390, 844);
  await open();
  // Matches lines such as "2 × ...", with or without symbols in front, and so counts the dishes a
  // card really shows.
  const dishes = () => screen.getAllByText(/^\W*\d+ × /);
  expect(screen.getByText(/no sesame, allergy/)).toBeTruthy();
  expect(screen.getByText('Items: 12')).toBeTruthy();
  expect(dishes()).toHaveLength(7);
  // The lower window leaves room for 2 of the 12 dishes, so the card must say that 10 more exist.
  await resize(360, 740);
  expect(dishes()).toHaveLength(2);
  expect(screen.getByText('More: 10')).toBeTruthy();
  await press('Accept');
  await settle();
  await press('Preparing, 1');
  expect(dishes()).toHaveLength(12);
});

test('a search that was left in the field hides no new order', async () => {
  const [newer] = haveOrders(10, 60);
  if (!newer) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open();
  await look();
  const search = () => screen.getByPlaceholderText(/^Search/);
  await fireEvent.changeText(search(), '#ER-1');
  expect(buttons('Accept')).toHaveLength(1);
  expect(buttons('New: 1')).toHaveLength(0);
  world.orders.push(newer);
  await pass(5);
  // Matches neither order, so both are hidden, now by the search and then by the other queue.
  // Still the button says 1: #ER-1 was in the list before and is known, #ER-0 has not been there
  // yet.
  await fireEvent.changeText(search(), '#ER-11');
  await press('Ready, 0');
  expect(buttons('New: 1')).toHaveLength(1);
  await press('New: 1');
  await settle();
  expect(search()).toHaveDisplayValue('');
  expect(buttons('Accept')).toHaveLength(2);
  expect(buttons('New: 1')).toHaveLength(0);
});

test('a new order is told while another queue is on view, apart from what comes into that one', async () => {
  const [newer, cooked, seen] = haveOrders(10, 60, 70);
  if (!newer || !cooked || !seen) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  move(world, cooked, 'ACCEPTED', 'MERCHANT');
  await open();
  await press('Preparing, 1');
  await look();
  expect(buttons('New: 1')).toHaveLength(0);
  // This order comes into the open queue in the same poll as the new one comes into "New". The
  // button must say 1 and not 2, as it leads to "New", where just one of them is.
  move(world, seen, 'ACCEPTED', 'MERCHANT');
  world.orders.push(newer);
  await pass(5);
  await press('New: 1');
  await settle();
  expect(buttons('Accept')).toHaveLength(1);
  await press('Preparing, 2');
  expect(buttons('Start preparation')).toHaveLength(2);
});

/** Reads the orders while the inbox is out of view. */
const Dashboard = () => <Text>{`Orders: ${useMerchantOrders().data?.length}`}</Text>;
/**
 * Tabs keep the orders screen mounted while the dashboard is in front, so its state survives the
 * way there and back. The dashboard reads the same query, so new data keeps coming in meanwhile.
 */
const Layout = () => (
  <Tabs>
    <Tabs.Screen name="index" />
    <Tabs.Screen name="orders" />
  </Tabs>
);

test('a new order that was only on view in the figures of the dashboard is told in another queue, too', async () => {
  const [newer] = haveOrders(10, 60);
  if (!newer) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open('/orders', { '(merchant)/_layout': Layout, '(merchant)/index': Dashboard });
  await look();
  await act(async () => router.navigate('/'));
  world.orders.push(newer);
  await pass(5);
  // The new order is in the shared data by now, but no card has shown it. Being loaded must not
  // count as being seen.
  expect(screen.getByText('Orders: 2')).toBeTruthy();
  await act(async () => router.navigate('/orders?queue=preparing'));
  expect(buttons('New: 1')).toHaveLength(1);
});

test('a return shows what has come meanwhile, from the top if it is new, and what is read after it waits', async () => {
  const [latest, newer, first] = haveOrders(5, 10, 60, 120);
  if (!latest || !newer || !first) throw new Error('The store has no orders.');
  world.orders = world.orders.filter((one) => one !== latest && one !== newer);
  await open('/orders', { '(merchant)/_layout': Layout, '(merchant)/index': Dashboard });
  await look();
  const search = () => screen.getByPlaceholderText(/^Search/);
  const before = search();
  await act(async () => router.navigate('/'));
  move(world, first, 'ACCEPTED', 'MERCHANT');
  await pass(5);
  await act(async () => router.navigate('/orders'));
  expect(buttons('Accept')).toHaveLength(1);
  // The same field instance means that the list was not mounted anew: an order that merely left is
  // no reason to lose the scroll position.
  expect(search()).toBe(before);

  await act(async () => router.navigate('/'));
  world.orders.push(newer);
  await pass(5);
  await act(async () => router.navigate('/orders'));
  expect(buttons('Accept')).toHaveLength(2);
  // A list that is drawn anew starts at its top.
  expect(search()).not.toBe(before);

  world.orders.push(latest);
  // Reads the orders at once, without a poll. The screen is back in view, so the order this brings
  // must wait above the list instead of joining it.
  await act(() => readAgainAfterMessage(false));
  await settle();
  expect(buttons('Accept')).toHaveLength(2);
  expect(buttons('New: 1')).toHaveLength(1);
});

test('a list starts at its top when all its orders have gone and others have come', async () => {
  const [newer, older] = haveOrders(0, 60);
  if (!newer || !older) throw new Error('The store has no orders.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open();
  const search = screen.getByPlaceholderText(/^Search/);
  move(world, older, 'MISSED', 'SYSTEM');
  world.orders.push(newer);
  await pass(5);
  expect(buttons('Accept')).toHaveLength(1);
  // A different field instance shows that the list was mounted anew. Nothing was pressed: with no
  // open order left on view, the new one may come in by itself.
  expect(screen.getByPlaceholderText(/^Search/)).not.toBe(search);
});

test('until the pickup, an order that a driver has accepted is called ready', async () => {
  const [order] = haveOrders(60);
  if (!order) throw new Error('The store has no order.');
  // Pushed straight into the steps instead of going through `move`, so the states in between can
  // be left out.
  order.steps.push({ status: 'ASSIGNED', at: world.clock.text(), by: 'DRIVER' });
  await open('/orders?queue=transit');
  expect(screen.getAllByText('Waiting for driver')).toHaveLength(1);
  expect(screen.queryByText('In transit')).toBeNull();
  order.steps.push({ status: 'PICKED_UP', at: world.clock.text(), by: 'DRIVER' });
  await pass(5);
  expect(screen.queryByText('Waiting for driver')).toBeNull();
  expect(screen.getByText('In transit')).toBeTruthy();
});

test('an empty queue leads to the new orders, also to those that were on view', async () => {
  haveOrders(60, 120);
  await open();
  await press('Ready, 0');
  // Both orders have been in the list, so they do not count as arrivals. This button comes from
  // the empty queue, which offers the other queues with their totals.
  await press('New: 2');
  expect(buttons('Accept')).toHaveLength(2);
});

test('an empty list says where the orders may be', async () => {
  const [order] = haveOrders(60);
  if (order) move(world, order, 'ACCEPTED', 'MERCHANT');
  const store = world.stores.find(({ id }) => id === STORE);
  if (store) store.isOpen = false;
  await open();
  expect(screen.getByText(/^Your store is closed/)).toBeTruthy();
  await fireEvent.changeText(screen.getByPlaceholderText(/^Search/), '#ER-0');
  await press('Preparing: 1');
  expect(buttons('Start preparation')).toHaveLength(1);
});

/**
 * The default size shows the preview beside the list; 1024 by 600 gives two columns without it.
 */
const turnIntoTablet = (width = 1280, height = 800) =>
  act(async () => Dimensions.set({ window: { ...phone, width, height }, screen: phone }));
/** The numbers of the orders whose cards have this button, sorted, as a list may draw its rows in another sequence. */
const ordersWith = (name: string) =>
  buttons(name)
    .map((button) => /#ER-(\d)/.exec(button.props.accessibilityLabel)?.[1])
    .sort();

// The rows are 0 and 1, then 2 and 3, then 4 alone. A row leaves when both of its orders have been
// decided here, so accepting 0 moves nothing and rejecting 1 takes both out.
test('in two columns, a decided order keeps its place until its neighbour has been decided, too', async () => {
  await turnIntoTablet(1024, 600);
  const orders = haveOrders(60, 120, 180, 240, 300);
  await open();
  await press('Accept');
  await settle();
  expect(ordersWith('Open details')).toEqual(['0', '1', '2', '3', '4']);
  // It has not moved, so it can be decided at once.
  await fireEvent.press(buttons('Reject')[0] as Parameters<typeof fireEvent.press>[0]);
  await settle();
  expect(orders.map(statusOf).slice(0, 3)).toEqual(['ACCEPTED', 'REJECTED', 'PENDING_STORE_CONFIRMATION']);
  expect(ordersWith('Open details')).toEqual(['2', '3', '4']);
  // Some servers no longer list what was rejected.
  world.orders = world.orders.filter((order) => order !== orders[1]);
  await pass(5);
  expect(ordersWith('Open details')).toEqual(['2', '3', '4']);

  // An order whose row has gone comes back to its place when the server refuses the step.
  const refused = Promise.withResolvers<void>();
  const path = '/api/orders/order-2/transition';
  planFault(world, { path, kind: 'refuse', status: 403, until: refused.promise });
  await press('Accept');
  await press('Accept');
  expect(ordersWith('Open details')).toEqual(['4']);
  refused.resolve();
  await settle();
  await press('OK');
  expect(ordersWith('Open details')).toEqual(['2', '3', '4']);
  // Order 3 was accepted and returns just to fill its place beside 2, without buttons.
  expect(ordersWith('Accept')).toEqual(['2', '4']);
  expect(buttons('Update list')).toHaveLength(0);

  // Nothing moves by itself when a colleague decides the neighbour.
  move(world, orders[2] as Order, 'ACCEPTED', 'MERCHANT');
  await pass(5);
  expect(ordersWith('Open details')).toEqual(['2', '3', '4']);
  await press('Update list');
  await press('Accept');
  await settle();
  expect(screen.getByText('No active orders in this queue.')).toBeTruthy();
});

test('in two columns, a kitchen still reads that an order was cancelled once the one beside it is ready', async () => {
  await turnIntoTablet(1024, 600);
  const orders = haveOrders(60, 120, 180);
  for (const order of orders) move(world, order, 'ACCEPTED', 'MERCHANT');
  await open('/orders?queue=preparing');
  move(world, orders[0] as Order, 'CANCELLED', 'SYSTEM');
  await pass(5);
  await press('Start preparation');
  // The cancelled order 0 has no buttons, so both steps reach order 1. Afterwards nothing in that
  // row is open, yet it stays: the kitchen did not cancel order 0 itself and must get to read it.
  await settle();
  await press('Ready for pickup');
  await settle();
  expect(ordersWith('Open details')).toEqual(['0', '1', '2']);
  expect(screen.getAllByText('Cancelled')).toBeTruthy();
  expect(buttons('Update list')).toHaveLength(1);
});

/**
 * Searches within the preview, as the cards in the list show order numbers too. It throws when
 * there is no preview.
 */
const preview = () => within(screen.getByTestId('order-preview')).getByRole('heading');

test('a large window shows an order beside the list, and the next one when it is accepted', async () => {
  await turnIntoTablet();
  haveOrders(60, 120, 180);
  await open();
  expect(preview()).toHaveTextContent(/#ER-0/);
  await fireEvent.press(screen.getAllByText(/^Items/)[1] as Parameters<typeof fireEvent.press>[0]);
  expect(preview()).toHaveTextContent(/#ER-1/);
  await press('Accept', 1);
  await settle();
  expect(preview()).toHaveTextContent(/#ER-0/);
  await press('Open details');
  expect(screen.getByText('details')).toBeTruthy();
});

test('the order beside the list stays when a newer one comes', async () => {
  await turnIntoTablet();
  const [newer] = haveOrders(60, 120);
  if (!newer) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open();
  expect(preview()).toHaveTextContent(/#ER-1/);
  world.orders.push(newer);
  await pass(5);
  waits(2);
  // The preview keeps to the order, not to the top of the list, where #ER-0 now belongs.
  expect(preview()).toHaveTextContent(/#ER-1/);
});

test('the order beside the list stays when a newer one has come while the list was out of view', async () => {
  await turnIntoTablet();
  const [newer] = haveOrders(60, 120, 180);
  if (!newer) throw new Error('The store has no order.');
  world.orders = world.orders.filter((one) => one !== newer);
  await open('/orders', { '(merchant)/_layout': Layout, '(merchant)/index': Dashboard });
  await fireEvent.press(screen.getAllByText(/^Items/)[1] as Parameters<typeof fireEvent.press>[0]);
  expect(preview()).toHaveTextContent(/#ER-2/);
  await act(async () => router.navigate('/'));
  world.orders.push(newer);
  await pass(5);
  await act(async () => router.navigate('/orders'));
  expect(buttons('Accept')).toHaveLength(3);
  // The second card was chosen. Had the place been kept instead of the order, #ER-1 would be on
  // view now, as the new order has pushed each card down by one.
  expect(preview()).toHaveTextContent(/#ER-2/);
});
