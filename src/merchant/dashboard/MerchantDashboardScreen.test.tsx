import { act, screen } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Text } from 'react-native';
import { markAllNotificationsRead } from '@/notifications/notifications.api';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { MerchantDashboardScreen } from './MerchantDashboardScreen';

/**
 * Replaced before each test, so orders and stores can be changed freely without reaching the next
 * one.
 */
let world: World;

/**
 * Prints the `queue` parameter, which proves that a tile passed on its own queue and not merely
 * that the orders screen opened.
 */
function Inbox() {
  return <Text>{`inbox ${useLocalSearchParams<{ queue: string }>().queue}`}</Text>;
}

function Profile() {
  return <Text>{`profile ${useLocalSearchParams<{ workspace: string }>().workspace}`}</Text>;
}

function Catalogue() {
  return <Text>catalogue</Text>;
}

/**
 * Signs in, renders the dashboard with its neighbours and waits for the first reads. The session
 * is returned for tests that call the API directly, past the screen.
 */
async function open() {
  const session = await signIn('merchant');
  await renderRoutes(
    {
      '(merchant)/index': MerchantDashboardScreen,
      '(merchant)/orders': Inbox,
      '(merchant)/profile': Profile,
      '(merchant)/store': Catalogue,
    },
    { initialUrl: '/' },
  );
  await settle();
  return session;
}

/** How often an amount is shown. Amounts are surrounded by invisible direction marks. */
const shows = (text: string) => screen.queryAllByText(new RegExp(`^\\p{Cf}*${text}\\p{Cf}*$`, 'u')).length;

/**
 * Answers a path with a chosen body. The kind is `refuse`, but status 200 makes it an ordinary
 * successful reply.
 */
const answerWith = (path: string, body: unknown) =>
  planFault(world, { path: `/api/merchant/${path}`, kind: 'refuse', status: 200, body });

beforeEach(() => {
  ({ world } = connectSandbox());
});

// A dash and a zero mean different things here: the dash says that the number is unknown, the zero
// that there are no orders. The empty-list text may therefore appear just in the second case.
test('orders that could not be read are not counted as none', async () => {
  planFault(world, { path: '/api/orders', kind: 'drop' });
  await open();
  expect(screen.getByRole('button', { name: 'New: —' })).toBeTruthy();
  expect(screen.queryByText('No data is available right now.')).toBeNull();
  expect(screen.getByText('Unable to load merchant orders.')).toBeTruthy();

  world.orders = [];
  // Nobody presses retry. The orders have to be read again by themselves within 5 seconds.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await settle();
  expect(screen.getByRole('button', { name: 'New: 0' })).toBeTruthy();
  expect(screen.getByText('No data is available right now.')).toBeTruthy();
});

test('a number leads to the orders that it counts', async () => {
  await open();
  await press(/^Preparing: \d+$/);
  expect(screen.getByText('inbox preparing')).toBeTruthy();
});

test('a bag that a driver is coming for is not called ready where no ready one is counted', async () => {
  const order = world.orders.find(({ storeId }) => storeId === 'store-yasmin');
  if (!order) throw new Error('The store has no order.');
  // The last step decides the status. Once a driver is assigned, the order is no longer counted as
  // ready, so its row must not say so either.
  order.steps.push({ status: 'ASSIGNED', at: world.clock.text(), by: 'DRIVER' });
  world.orders = [order];
  await open();
  expect(screen.getByRole('button', { name: 'Ready: 0' })).toBeTruthy();
  expect(screen.getByText('Waiting for driver')).toBeTruthy();
});

test('the owner of a closed store is told so, and is led to the switch', async () => {
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('There is no such store.');
  store.isOpen = false;
  await open();
  await press(/^Your store is closed/);
  expect(screen.getByText('profile store')).toBeTruthy();
});

// The number is how many of the store's two products are on sale.
test.each([
  ['nothing on sale is led to its catalogue', 0],
  ['a product on sale waits for orders in peace', 1],
])('a new store with %s', async (_, onSale) => {
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!store) throw new Error('There is no such store.');
  world.orders = [];
  // With `onSale` 0 both products become inactive; with 1 the first stays active, since 0 < 1, and
  // the second does not.
  store.products = store.products.slice(0, 2).map((product, index) => ({ ...product, isActive: index < onSale }));
  await open();
  const notice = /^Customers have nothing to order from you yet/;
  // Ends the case here when something is on sale, as there is no notice to press.
  if (onSale > 0) return expect(screen.queryByText(notice)).toBeNull();
  await press(notice);
  expect(screen.getByText('catalogue')).toBeTruthy();
});

test('the bell tells of what is new until it has been read, wherever that was', async () => {
  const session = await open();
  expect(screen.getByRole('button', { name: /^Notifications, \d+$/ })).toBeTruthy();
  // Goes straight to the API, as another device would, so the screen has to find out by its own
  // next read.
  await markAllNotificationsRead(session);
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  expect(screen.queryByRole('button', { name: /^Notifications, / })).toBeNull();
});

/**
 * Amounts are in hundredths: 120_000 is 1,200 SYP, 10_050 is 100.50 and is shown as 101, and
 * '109950.00' is 1,099.50 and is shown as 1,100.
 */
const summary = {
  currencyCode: 'SYP',
  grossEligibleSalesCents: 120_000,
  tenantShareAmountCents: 10_050,
  // Databases write large numbers as text.
  merchantNetAmountCents: '109950.00',
};

test('one figure that could not be read takes no other with it, and comes with the next try', async () => {
  answerWith('settlements', { summary });
  planFault(world, { path: '/api/merchant/reports/performance', kind: 'drop' });
  await open();
  // Gross, tenant share and net come from the settlements and are all there. The single dash is
  // the average, whose request was dropped.
  expect([shows('1,200 SYP'), shows('101 SYP'), shows('1,100 SYP'), shows('-')]).toEqual([1, 1, 1, 1]);

  // Retry reads the settlements too, so they need a planned answer again; otherwise the sandbox
  // would reply with figures of its own.
  answerWith('settlements', { summary });
  const currencies = [
    { currencyCode: 'USD', averageOrderValueMinor: '9900' },
    { currencyCode: 'SYP', averageOrderValueMinor: '35000' },
  ];
  // The USD entry stands first on purpose. The average must be picked by currency: 35000 gives 350
  // SYP, not the 9900 of the other entry.
  answerWith('reports/performance', { currencies });
  await press('Some period totals could not load · Retry');
  expect([shows('1,100 SYP'), shows('350 SYP'), shows('-')]).toEqual([1, 1, 0]);
});

test('a day on which nothing ordered has been delivered yet has no average', async () => {
  answerWith('settlements', { summary });
  // The server sends an average of 0 for zero delivered orders. That is no real average, so a dash
  // is expected in its place.
  const currencies = [{ currencyCode: 'SYP', deliveredOrders: '0', averageOrderValueMinor: '0' }];
  answerWith('reports/performance', { currencies });
  await open();
  expect([shows('1,100 SYP'), shows('0 SYP'), shows('-')]).toEqual([1, 0, 1]);
});

// Each case spoils the net amount alone and leaves the rest of the summary as it was.
test.each([
  ['an amount below zero', { merchantNetAmountCents: -500 }],
  ['half a piaster', { merchantNetAmountCents: 10.5 }],
  ['a text', { merchantNetAmountCents: '1,099' }],
  ['nothing', { merchantNetAmountCents: null }],
])('%s is shown as missing, never as 0', async (_, change) => {
  answerWith('settlements', { summary: { ...summary, ...change } });
  answerWith('reports/performance', {});
  await open();
  // The two dashes are the net amount and the average, because the performance report is empty
  // here. Gross still shows 1,200 SYP.
  expect([shows('1,200 SYP'), shows('0 SYP'), shows('-')]).toEqual([1, 0, 2]);
});

test('the earnings know a delivery that happens while they are on view, and stay when they cannot be read', async () => {
  const order = world.orders.find((one) => one.storeId === 'store-yasmin' && statusOf(one) === 'ON_THE_WAY');
  if (!order) throw new Error('The store has no such order.');
  answerWith('settlements', { summary });
  await open();
  const poll = async () => {
    await act(() => jest.advanceTimersByTimeAsync(5_000));
    await settle();
  };
  // Planned after `open`, so it hits the read that the delivery sets off and not the first one.
  // The old 1,100 SYP must then stay on view together with the retry line.
  planFault(world, { path: '/api/merchant/settlements', kind: 'drop' });
  move(world, order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
  await poll();
  expect(shows('1,100 SYP')).toBe(1);
  expect(screen.getByText('Some period totals could not load · Retry')).toBeTruthy();

  answerWith('settlements', { summary: { ...summary, merchantNetAmountCents: 250_000 } });
  // The second change of status causes another read, which succeeds: 250_000 replaces the old
  // amount with 2,500 SYP and the retry line goes.
  move(world, order, 'DELIVERED', 'CUSTOMER');
  await poll();
  expect([shows('1,100 SYP'), shows('2,500 SYP')]).toEqual([0, 1]);
  expect(screen.queryByText('Some period totals could not load · Retry')).toBeNull();
});

test('a tablet that stays on the dashboard all day shows the money of now, also after a lost request', async () => {
  answerWith('settlements', { summary });
  // Without orders no delivery can set off a read, as it does in the test above. What remains is
  // the passing of time.
  world.orders = [];
  await open();
  planFault(world, { path: '/api/merchant/settlements', kind: 'drop' });
  // The test counts on planned faults being used up in order: the first later read is dropped, the
  // one after it brings 2,500 SYP. Sixteen minutes must be enough for both.
  answerWith('settlements', { summary: { ...summary, merchantNetAmountCents: 250_000 } });
  await act(() => jest.advanceTimersByTimeAsync(16 * 60_000));
  await settle();
  expect([shows('1,100 SYP'), shows('2,500 SYP')]).toEqual([0, 1]);
});
