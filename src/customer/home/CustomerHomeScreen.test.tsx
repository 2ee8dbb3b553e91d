/*
 * Tests the customer's home as a whole, rendered with a few routes around it and connected to a
 * sandbox server. A test prepares the server's answers first, through `answerWith`, `planFault` or
 * `world` itself, because `open` signs in and lets the screen do its first reads. After that,
 * `press` and `pass` drive buttons and the clock, and the checks look at texts and accessibility
 * labels. Time moves only through timers advanced by the test, so polls and repeated reads happen
 * when `pass` says so.
 */
import { act, cleanup, fireEvent, screen } from '@testing-library/react-native';
import { router, useLocalSearchParams } from 'expo-router';
import { Text } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { NotificationCenter } from '@/notifications/NotificationCenter';
import { storage } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { openCollection } from '../../../sandbox/payments/payments';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerHomeScreen } from './CustomerHomeScreen';

/**
 * Assigned anew before each test. `answerWith` looks it up when called, so it works on the world
 * of the running test.
 */
let world: World;

beforeEach(async () => {
  ({ world } = connectSandbox());
  // A dismissed question for an address is remembered in storage. Without the removal, "Later" in
  // one test would silence the question in those that follow.
  await storage.remove('nolto.customer.address-prompt-dismissed:customer-rima');
});

/**
 * Shows the search that the route received. The default applies only if `q` is absaltogether, so
 * "explore everything" proves that no search was passed on.
 */
function Explore() {
  const { q = 'everything' } = useLocalSearchParams<{ q?: string }>();
  return <Text>{`explore ${q}`}</Text>;
}

/**
 * The real centre and not a placeholder, as the test of the badges presses a button in it.
 */
const NotificationCentre = () => <NotificationCenter role="customer" />;

/**
 * Signs in before rendering, so the home starts with a customer. Faults for the first reads must
 * be planned before this call.
 */
async function open(account = 'customer') {
  await signIn('customer', { account });
  const screens = {
    '(customer)/index': CustomerHomeScreen,
    '(customer)/explore': Explore,
    '(customer)/notifications': NotificationCentre,
    '(customer)/delivery-address': place('delivery address'),
  };
  await renderRoutes(screens, { initialUrl: '/' });
  // A button ignores a second press within a second, even one of the next test.
  await pass(1000);
}

/**
 * Takes the first match, since the home can show the same button twice. `getAllByRole` throws if
 * there is none, so a wrong name fails the test and isn't skipped by the condition.
 */
async function press(name: string | RegExp) {
  const [button] = screen.getAllByRole('button', { name });
  if (button) await fireEvent.press(button);
  await settle();
}

/**
 * Advancing inside `act` lets React apply the updates that timers cause; `settle` then waits for
 * what they set off.
 */
async function pass(milliseconds: number) {
  await act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await settle();
}

/** Answers the next two reads of a path with this body: the home reads the stores in two lists. */
const answerWith = (path: string, body: unknown) =>
  planFault(world, { path: `/api/customer/${path}`, kind: 'refuse', status: 200, next: 2, body });

test('a search leads to explore with what was typed, without the blanks around it', async () => {
  await open();
  const field = screen.getByLabelText('Search stores or categories...');
  await fireEvent.changeText(field, ' lemon  tea ');
  await fireEvent(field, 'submitEditing');
  await settle();
  expect(screen.getByText('explore lemon  tea')).toBeTruthy();
});

// A name given as a string must match the whole label, so "Notifications" is a bell without a
// number, while the pattern demands one. The second row thus checks that a refused request doesn't
// clear the badges.
test.each([
  ['are read', undefined, 'Notifications'],
  ['stay unread when the server refuses', 503, /^Notifications, \d+$/],
])('the badges follow the notification centre: they %s', async (_, refusal, bell) => {
  await open();
  await press(/^Notifications, \d+$/);
  // Planned just before the press that sends the request, and only in the row with a status.
  if (refusal) planFault(world, { path: '/api/customer/notifications/read-all', kind: 'refuse', status: refusal });
  await press('Mark all as read');
  await act(() => router.back());
  await settle();
  // The home has two bells, and both must tell the same.
  expect(screen.getAllByRole('button', { name: bell })).toHaveLength(2);
});

const PROMPT = 'Add a delivery address';

// "Later" is an answer that is kept. "Enter manually" only leads to the form, and as no address is
// saved there, the question returns.
test.each([
  ['Later', false],
  ['Enter manually', true],
])('a customer without an address is asked for one; after "%s" asked again: %s', async (answer, again) => {
  await open('customer-new');
  expect(screen.getByText(PROMPT)).toBeTruthy();
  await press(answer);
  await pass(1000);
  // Unmounts the app so that the second `open` mounts it anew. `beforeEach` doesn't run in
  // between, so a dismissal in storage is still there.
  await cleanup();
  await open('customer-new');
  expect(Boolean(screen.queryByText(PROMPT))).toBe(again);
});

// Both bodies arrive with status 200, so the read itself succeeds. The pill already invites to add
// an address, but the question that interrupts the customer needs a clear statement that there is
// none.
test.each([
  ['does not say whether there is an address', { success: true }],
  ['reports a failure', { success: false, hasValidAddress: false }],
])('there is no question for an address when the server %s', async (_, location) => {
  answerWith('location', location);
  await open('customer-new');
  expect(screen.getByRole('button', { name: 'Delivery address: Add your delivery address' })).toBeTruthy();
  expect(screen.queryByText(PROMPT)).toBeNull();
});

test('the question for an address does not interrupt typing or another screen', async () => {
  // Dropping the reads of the location keeps the app from knowing that the address is missing, so
  // the question cannot appear before the field has the focus.
  planFault(world, { path: '/api/customer/location', kind: 'drop', next: 99 });
  await open('customer-new');
  const field = screen.getByLabelText('Search stores or categories...');
  await fireEvent(field, 'focus');
  // Empties the list in place, so whoever holds the same array sees the faults gone. The 31
  // seconds that follow give the location time to be read again; the label of the pill proves that
  // the answer came while the field had the focus.
  world.faults.length = 0;
  await pass(31_000);
  expect(screen.getByRole('button', { name: 'Delivery address: Add your delivery address' })).toBeTruthy();
  expect(screen.queryByText(PROMPT)).toBeNull();
  expect(screen.queryByText('No stores are available right now')).toBeNull();

  // The search opens another screen before the field loses the focus. From then on typing no
  // longer holds the question back, only the other screen does.
  await fireEvent(field, 'submitEditing');
  await fireEvent(field, 'blur');
  await settle();
  expect(screen.getByText('explore everything')).toBeTruthy();
  expect(screen.queryByText(PROMPT)).toBeNull();

  // Back on the home, with no typing under way, the question that was held back appears.
  await act(() => router.back());
  await settle();
  expect(screen.getByText(PROMPT)).toBeTruthy();
});

/**
 * `facts` is spread last, so it can override the defaults, as the closed store does with `isOpen`.
 */
const store = (id: string, facts: object = {}) => ({ id, name: `Store ${id}`, isOpen: true, canOrder: true, ...facts });

test('a store with an odd record is shown like the others', async () => {
  // One oddity for each store: a currency written as a symbol, a rating without reviews and with a
  // blank category label, open but not taking orders, and closed.
  answerWith('stores', [
    store('a', { deliveryFee: 4000, deliveryRate: { type: 'FIXED', currency: 'ل.س' } }),
    store('b', { rating: 4, reviewCount: 0, storeCategoryId: 'cafe', storeCategoryLabel: ' ' }),
    store('c', { isOpen: true, canOrder: false }),
    store('d', { isOpen: false, canOrder: false }),
  ]);
  await open();
  expect(screen.getAllByText(/^\u20664,000/)).toHaveLength(2);
  expect(screen.getAllByText('4.0')).toHaveLength(2);
  // The blank label gives way to a name found through the category's id. The text can also occur
  // outside the two lists, so the number is only a lower bound.
  expect(screen.getAllByText('Coffee').length).toBeGreaterThan(1);
  // Open without `canOrder` reads "Unavailable"; not open reads "Closed", although that store
  // cannot take orders either.
  expect(screen.getAllByRole('button', { name: 'Store c, Unavailable' })).toHaveLength(2);
  expect(screen.getAllByRole('button', { name: 'Store d, Closed' })).toHaveLength(2);
});

test('a read that fails at first is not taken for an empty answer, and is done again by itself', async () => {
  const paths = ['cart', 'stores', 'orders', 'location', 'categories', 'notifications'];
  // Two dropped reads for each path: for the basket the first is met on opening and the second by
  // the press on Retry, so its failure must still be shown after the press.
  for (const path of paths) planFault(world, { path: `/api/customer/${path}`, kind: 'drop', next: 2 });
  await open();
  expect(screen.getByText('Unable to load your basket')).toBeTruthy();
  expect(screen.getAllByText('Unable to load stores')).toHaveLength(2);
  expect(screen.getAllByText('Unable to load your orders')).toHaveLength(2);
  expect(screen.getByText('Unable to load categories')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Delivery address: Unable to load' })).toBeTruthy();

  await press('Unable to load your basket Retry');
  expect(screen.getByText('Unable to load your basket')).toBeTruthy();
  // Long enough for the failed reads to be repeated without a press. Afterwards the basket is
  // truly known to be empty, which must not be claimed before.
  await pass(61_000);
  expect(screen.queryByText(/^Unable to load/)).toBeNull();
  expect(screen.getByText('Your cart is empty')).toBeTruthy();
});

/**
 * Three items, of which a card for repeating an order names two: the text "2× Bread · 2× Cheese"
 * must end before the olives.
 */
const order = (id: string, status: string, createdAt: string) => ({
  id: `order-${id}`,
  status,
  createdAt,
  merchantName: `Store ${id}`,
  items: ['Bread', 'Cheese', 'Olives'].map((name) => ({ name, quantity: 2 })),
});

test('each basket under way is tracked above the offers, first the one at the door, but only the latest delivery to confirm, and the last three finished orders can be repeated', async () => {
  const delivered = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
  // Of the deliveries to confirm, b and c are the latest and form one group, so one card names
  // Store b, and the older a gets none. Orders 7 and 8 share a group too and appear as Store 7. Of
  // the finished orders, 6, 4 and 1 remain, newest first; 5 comes last because its date cannot be
  // read, and drops out as the fourth.
  answerWith('orders', [
    order('a', delivered, '2026-01-07T10:00:00Z'),
    { ...order('b', delivered, '2026-01-08T10:00:00Z'), orderGroupId: 'delivered' },
    { ...order('c', delivered, '2026-01-08T10:00:00Z'), orderGroupId: 'delivered' },
    order('1', 'DELIVERED', '2026-01-01T10:00:00Z'),
    { ...order('2', 'PREPARING', '2026-01-02T10:00:00Z'), expectedDeliveryAt: '2026-01-02T10:45:00Z' },
    { ...order('3', 'ON_THE_WAY', '2026-01-09T10:00:00Z'), paymentMethod: 'COD', totalMinor: 500_000 },
    { ...order('7', 'READY', '2026-01-02T10:00:00Z'), orderGroupId: 'basket' },
    { ...order('8', 'ACCEPTED', '2026-01-02T10:00:00Z'), orderGroupId: 'basket' },
    order('4', 'CANCELLED', '2026-01-04T10:00:00Z'),
    order('5', 'EXPIRED', 'some day'),
    order('6', 'REJECTED', '2026-01-06T10:00:00Z'),
  ]);
  await open();
  // "All offers" is included in the pattern to check the place of the cards: it must come after
  // all of them.
  const cards = screen.getAllByRole('button', { name: /^(Track your order|All offers)/ });
  expect(cards.map(({ props }) => props.accessibilityLabel)).toEqual([
    expect.stringMatching(/^Track your order: On the way, Store 3, To pay in cash at the door: .5,000\sSYP/),
    'Track your order: Awaiting your confirmation, Store b',
    'Track your order: Preparing, Store 2',
    'Track your order: Ready, waiting for a driver, Store 7',
    'All offers',
  ]);
  // Only the minutes are compared, since the hour depends on the time zone of the machine.
  expect(cards[2]).toHaveTextContent(/Store 2 - Expected \d+:45/);
  // A tracking card without a time also shows the bare name of its store, so only the last three
  // matches belong to the finished orders.
  const stores = screen.getAllByText(/^Store \d$/).map(({ props }) => props.children);
  expect(stores.slice(-3)).toEqual(['Store 6', 'Store 4', 'Store 1']);
  expect(screen.getAllByText('2× Bread · 2× Cheese')).toHaveLength(3);
});

test('an order names its payment deadline only while money is awaited, and not when it should arrive', async () => {
  const unpaid = world.orders.find(({ customerId }) => customerId === 'customer-layla');
  if (!unpaid) throw new Error('The customer has no order.');
  // Leaves a single order in the world, so each text about a deadline can only come from this one.
  world.orders = [unpaid];
  Object.assign(unpaid, {
    paymentMethod: 'SHAM_CASH',
    steps: [{ status: 'CREATED', at: world.clock.text(), by: 'CUSTOMER' }],
  });
  const request = { customerId: 'customer-layla', idempotencyKey: 'key', requestBinding: 'binding', bought: [] };
  const payment = openCollection(world, { ...request, mode: 'FULL_SHAM_CASH' }, [unpaid]);
  await open();
  expect(screen.getByText(/ - Payment deadline \d+:\d\d/)).toBeTruthy();
  // The customer has reported her transfer: the money is no longer awaited from her, so the
  // deadline goes and the state of the payment is shown.
  payment.reportedAt = world.clock.text();
  // Has the queries read again at once, without waiting for the next poll.
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(screen.getByText('Awaiting payment confirmation')).toBeTruthy();
  expect(screen.queryByText(/Payment deadline|Expected/)).toBeNull();

  // The server drops the report of a transfer that the wallet does not find. The phone still knows of it.
  payment.reportedAt = null;
  // Puts the payment's id into the cache where the phone keeps its reported transfers. That entry
  // alone must keep the deadline hidden now that `reportedAt` is null on the server.
  queryClient.setQueryData(['reported-transfers'], [payment.id]);
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(screen.queryByText(/Payment deadline/)).toBeNull();

  // Too little has arrived, and the order still times out.
  const at = world.clock.text();
  // `reportedAt` is set again, but `shortReportedAt` holds the same moment, so the report doesn't
  // cover the missing rest and the deadline comes back.
  Object.assign(payment, { status: 'PARTIALLY_PAID', reportedAt: at, shortReportedAt: at });
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(screen.getByText(/ - Payment deadline/)).toBeTruthy();

  // The rest is found before the customer says that she has sent it.
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: at });
  // Nothing is invalidated this time: the regular reads have to notice the payment within 5
  // seconds.
  await pass(5000);
  expect(screen.queryByText(/Payment deadline/)).toBeNull();
});

// 500,000 minor units are 5,000 SYP. Counting both copies would ask for 10,000 at the door.
test('an order that the server lists twice is paid for once', async () => {
  const cash = { ...order('1', 'PREPARING', '2026-01-01T10:00:00Z'), paymentMethod: 'COD', totalMinor: 500_000 };
  answerWith('orders', [cash, cash]);
  await open();
  expect(screen.getByRole('button', { name: /^Track your order: Preparing/ })).toHaveTextContent(/5,000\sSYP/);
});

test('an order stays on view while it cannot be read; one lost answer is no news, several are', async () => {
  // Drops as many reads as it waits for polls of 5 seconds, so no fault is left over for the step
  // that follows.
  const polls = async (count: number) => {
    planFault(world, { path: '/api/customer/orders', kind: 'drop', next: count });
    for (let poll = 0; poll < count; poll += 1) await pass(5000);
  };
  await open();
  // One failure comes about 5 seconds after the last answer, below the limit of 15. The next poll
  // succeeds and starts the count anew; after that, the fourth failure in a row is some 20 seconds
  // old and shows the notice, with the order still beside it.
  await polls(1);
  expect(screen.queryByText('Unable to load your orders')).toBeNull();
  await pass(5000);
  await polls(4);
  expect(screen.getByText('Unable to load your orders')).toBeTruthy();
  expect(screen.getByRole('button', { name: /^Track your order: / })).toBeTruthy();
});

test.each([
  ['its sum', ['bread', 'cheese'], /3,000\sSYP/],
  ['no sum while the price of a line is open', ['bread'], /Calculated in order review/],
])('the basket shows %s', async (_, priced, total) => {
  const preview = { basis: 'PRODUCTS_BEFORE_ORDER_DISCOUNTS', currency: 'SYP', quantity: 1, unitPriceMinor: 150_000 };
  // Two lines of one piece each, hence the 2 in the label in both rows. A line outside `priced`
  // gets null for its preview, and a single one is enough to withhold the sum of 150,000 + 150,000
  // minor units, or 3,000 SYP.
  const items = ['bread', 'cheese'].map((id) => ({
    id,
    productId: id,
    merchantId: 'elsewhere',
    quantity: 1,
    customerPreview: priced.includes(id) ? { ...preview, lineTotalMinor: 150_000 } : null,
  }));
  answerWith('cart', { items, merchandisePricing: { status: 'PREVIEW' } });
  await open();
  expect(screen.getByRole('button', { name: 'Active basket, 2' })).toHaveTextContent(total);
});
