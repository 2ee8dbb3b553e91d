/*
 * Runs the whole inbox against a sandbox server, from the list and its filters to the sheet and
 * the screen behind it. A test usually shapes the orders in `world`, opens the inbox with `open`,
 * and then presses buttons or moves the clock. Failures are planned with `planFault`, before or
 * after `open` depending on which request should meet them. Many tests also count the requests
 * that the server has received, as reading too often is a fault that the screen doesn't show.
 */
import { focusManager } from '@tanstack/react-query';
import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { type AuthContextValue, useAuth } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { getMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { useMerchantWorkspaceIdentity } from '@/network/workspace/merchantWorkspace.queries';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import { NotificationCenter } from './NotificationCenter';

let world: World;
/**
 * Taken from the rendered screen, so it has a value only after `open`.
 */
let auth: AuthContextValue;

// Each test changes `world` directly, so the sandbox is connected anew before each one.
beforeEach(() => {
  ({ world } = connectSandbox());
});

/** Gives the customer Layla `count` orders, with two notifications each: accepted by the store, and on the way. */
function haveOrders(count: number): void {
  // Serves as a template: the copies below keep its customer, store and operator, and differ only
  // in id and steps.
  const order = world.orders.find(({ customerId }) => customerId === 'customer-layla');
  if (!order) throw new Error('Layla has ordered nothing.');
  // Orders lie ten minutes apart and their steps one minute. The steps of order 0 run from 10 to 7
  // minutes ago and those of order 1 from 20 to 17, so the orders never overlap and `ORD-0` is the
  // newest.
  const at = (index: number, minutes: number) =>
    new Date(world.clock.now() - index * 600_000 + minutes * 60_000 - 600_000).toISOString();
  // These would bring notifications of their own, and the tests count on exactly two for each
  // order.
  world.offers = [];
  world.directRequests = [];
  world.support.tickets = [];
  // The number at the end of a notification id is the index of its step: `customer-ORD-0-1` tells
  // of `ACCEPTED` and `customer-ORD-0-3` of `ON_THE_WAY`.
  world.orders = Array.from({ length: count }, (_, index) => ({
    ...order,
    id: `ORD-${index}`,
    steps: [
      { status: 'PENDING_STORE_CONFIRMATION', at: at(index, 0), by: 'CUSTOMER' },
      { status: 'ACCEPTED', at: at(index, 1), by: 'MERCHANT' },
      { status: 'PICKED_UP', at: at(index, 2), by: 'DRIVER' },
      { status: 'ON_THE_WAY', at: at(index, 3), by: 'DRIVER' },
    ],
  }));
}

/**
 * Signs in before rendering, so that the screen starts with the session of the role. `link` may
 * name a notification, as a push message does.
 */
async function open({ role = 'customer' as 'customer' | 'merchant' | 'tenant', link = '/notifications' } = {}) {
  await signIn(role);
  await renderRoutes(
    {
      // The route lies in the group of the role, and the screens to which "View order" leads are
      // mere places with a text to look for.
      [`(${role})/notifications`]: () => {
        // Assigned at every render, so a test calls the functions of the latest context.
        auth = useAuth();
        useMerchantWorkspaceIdentity();
        return <NotificationCenter role={role} />;
      },
      '(customer)/order-tracking/[orderId]': place('tracking'),
      '(merchant)/orders/[id]': place('order of the store'),
    },
    { initialUrl: link },
  );
  await settle();
}

/**
 * The comma and the order number occur in the label of a card but not in those of the filters or
 * of "Show more". As a function, it looks at the screen anew on each call.
 */
const cards = () => screen.queryAllByRole('button', { name: /, Order ORD-/ });
/**
 * Compares the whole path, so reading a single notification is not counted as a read of the list.
 */
const asked = (request: string) => world.received.filter(({ method, path }) => `${method} ${path}` === request).length;

// 60 orders make 120 notifications, of which the first page of the server brings 100. The count of
// a customer is taken from what is loaded, so it says 100 until the second page is there.
test('a long inbox is read to its end, ten by ten', async () => {
  haveOrders(60);
  await open();
  expect(screen.getByText('100 unread')).toBeOnTheScreen();
  expect(cards()).toHaveLength(10);
  // Ten presses. The first nine only uncover loaded rows, up to 100, and the tenth also fetches
  // the second page. One more press below uncovers rows 111 to 120.
  for (let group = 2; group <= 11; group += 1) await press('Show more');
  expect(screen.getByText('120 unread')).toBeOnTheScreen();
  await press('Show more');
  expect(screen.queryByRole('button', { name: 'Show more' })).toBeNull();

  // New notifications are on the first page, so a poll does not read the other pages.
  const reads = asked('GET /api/customer/notifications');
  const status = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
  // One more step for an existing order makes one more notification, hence 121.
  world.orders[0]?.steps.push({ status, at: world.clock.text(), by: 'DRIVER' });
  // Half a minute is the time between two polls.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  expect(screen.getByText('121 unread')).toBeOnTheScreen();
  // Two pages are loaded, so reading all of them again would have added two.
  expect(asked('GET /api/customer/notifications')).toBe(reads + 1);
});

test('a return to the app, which brings a new token, has the inbox read once more, not twice', async () => {
  await open();
  const reads = asked('GET /api/customer/notifications');
  // Both the regained focus and the refreshed profile can cause a read. The focus has to be lost
  // first, as setting it to the value it already has would tell nobody.
  await act(async () => {
    for (const isFocused of [false, true]) focusManager.setFocused(isFocused);
    await auth.refreshProfile();
  });
  await settle();
  expect(asked('GET /api/customer/notifications')).toBe(reads + 1);
});

test('a message that comes while the inbox is on view is there after half a minute', async () => {
  haveOrders(2);
  await open();
  const status = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';
  // Added on the server alone. Nothing on the screen is touched, so only the poll can bring it.
  world.orders[0]?.steps.push({ status, at: world.clock.text(), by: 'DRIVER' });
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  expect(screen.getByText('Has your order arrived?')).toBeOnTheScreen();
});

test('whoever opens a notification has read it, finds its order and gets there', async () => {
  haveOrders(1);
  await open();
  // The start of the label shows that the card was still unread before the press.
  await press(/^Unread, Order, Your order is on the way/);
  // One of the two notifications of the order is left. The marking takes a request, so the text is
  // waited for.
  expect(await screen.findByText('1 unread')).toBeOnTheScreen();
  for (const text of ['Read', 'ORD-0', 'Status history']) expect(screen.getAllByText(text)).not.toHaveLength(0);
  // Exactly one request: opening must not mark the same notification twice.
  expect(asked('POST /api/customer/notifications/customer-ORD-0-3/read')).toBe(1);

  await press('View order');
  expect(screen.getByText('tracking')).toBeOnTheScreen();
});

// A refusal is final for the user, so the sheet gives a reason in place of a button. The same role
// gets another text for 403 than for 404.
test.each([
  ['customer', 403, /Your order is on the way/, '/api/customer/orders', /^Related details are currently unavailable/],
  ['tenant', 404, /طارق عيسى/, '/api/tenant/driver-applications', /^Related details are currently unavailable/],
  ['tenant', 403, /طارق عيسى/, '/api/tenant/driver-applications', /^You have no permission.*Whoever manages your/],
] as const)(
  'a %s whom the server refuses the record with %i reads why, and is not asked to try again',
  async (...row) => {
    const [role, status, message, path, why] = row;
    haveOrders(1);
    await open({ role });
    // Planned only after the inbox is open, so the refusal meets the read that the press causes.
    // It also covers repeated reads, so that a second try can't hide the first answer.
    planFault(world, { path, kind: 'refuse', status, next: 9 });
    await press(message);
    expect(await screen.findByText(why)).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
  },
);

test('a message of the phone opens its notification, also a second time', async () => {
  haveOrders(1);
  const link = '/notifications?notificationId=customer-ORD-0-1';
  await open({ link });
  expect(screen.getByText('ORD-0')).toBeOnTheScreen();
  // Closing also takes `notificationId` out of the route. Otherwise the same link below would
  // change nothing, and the sheet would stay closed.
  await press('Close');
  expect(screen.queryByText('ORD-0')).toBeNull();

  // The inbox is still mounted here, so this covers a message tapped while the app is on this
  // screen.
  await act(async () => router.navigate(link));
  await settle();
  expect(screen.getByText('ORD-0')).toBeOnTheScreen();
});

test('a message of the phone opens a notification that the server has only in the list', async () => {
  haveOrders(1);
  // Only the read of the single notification fails. The sheet must then use the entry that the
  // list has.
  planFault(world, { path: '/api/customer/notifications/customer-ORD-0-1', kind: 'refuse', status: 404 });
  await open({ link: '/notifications?notificationId=customer-ORD-0-1' });
  expect(screen.getByText('ORD-0')).toBeOnTheScreen();
});

// The ids are numbers in the answers but text in the route: `17` and `'17'` have to be taken as
// the same notification, and the order id `7` has to end up in a route as well.
test('a message of a server that numbers its records is read, and leads to its order', async () => {
  const at = world.clock.text();
  const about = { type: 'ORDER', title: 'Ready', body: '', createdAt: at, recipientType: 'CUSTOMER', tenantId: 3 };
  const answer = (path: string, body: object) =>
    planFault(world, { path: `/api/customer/${path}`, kind: 'refuse', status: 200, body });
  answer('notifications/17/read', { success: true, id: 17, readAt: at });
  answer('orders/7', { id: 7 });
  await open();
  // Notification 17 is not in the list, so the sheet depends on this answer alone.
  answer('notifications/17', { ...about, id: 17, data: { orderId: 7 } });
  await act(async () => router.navigate('/notifications?notificationId=17'));
  await settle();
  // The filter, and the state of the notification.
  expect(screen.getAllByText('Read')).toHaveLength(2);
  await press('View order');
  expect(screen.getByText('tracking')).toBeOnTheScreen();
});

// Title and body are null in the answer. The words "Notification" and "Notification details are
// unavailable" take their place, both in the card and in the sheet.
test('a message without a text stands among the others, and can be opened', async () => {
  const about = { type: 'GENERAL', createdAt: world.clock.text(), recipientType: 'CUSTOMER' };
  const silent = { ...about, id: 'silent', title: null, body: null };
  const answer = (path: string, body: object) =>
    planFault(world, { path: `/api/customer/notifications${path}`, kind: 'refuse', status: 200, body, next: 9 });
  answer('/silent', silent);
  answer('', [silent, { ...about, id: 'spoken', title: 'Eid hours', body: 'We open at noon.' }]);
  await open();
  // One incomplete entry must not keep its neighbours from being shown.
  expect(screen.getByText('Eid hours')).toBeOnTheScreen();
  await press(/^Unread, Update, Notification, Notification details are unavailable/);
  expect(screen.getByRole('heading', { name: 'Notification' })).toBeOnTheScreen();
});

test('what could not be marked as read says so, and can be marked again', async () => {
  haveOrders(1);
  const read = '/api/customer/notifications/customer-ORD-0-3/read';
  // Two drops use up the first request and its automatic retry, so the failure reaches the screen.
  planFault(world, { path: read, kind: 'drop', next: 2 });
  await open();
  await press(/Your order is on the way/);
  // The request is retried once by itself.
  const notice = 'The read state has not been updated yet.';
  expect(await screen.findByText(notice, {}, { timeout: 5_000 })).toBeOnTheScreen();
  // The notification stays readable although marking it has failed.
  expect(screen.getByText('ORD-0')).toBeOnTheScreen();

  await press('Mark as read');
  await waitFor(() => expect(screen.queryByText(notice)).toBeNull());
  // Two dropped requests and the one that the button has sent.
  expect(asked(`POST ${read}`)).toBe(3);
});

test('all are marked as read, also when the answer is lost', async () => {
  haveOrders(3);
  await open();
  // The server does mark them, and only its answer gets lost. The app has to find out the true
  // state instead of telling of a failure.
  planFault(world, { path: '/api/customer/notifications/read-all', kind: 'dropAnswer' });
  await press('Mark all as read');
  expect(await screen.findByText('0 unread')).toBeOnTheScreen();
  expect(screen.queryByText(/^Unable/)).toBeNull();

  await press('Unread');
  // This is the text for a filter without a match. An inbox that holds nothing at all has another
  // one.
  expect(screen.getByText('No notifications in this filter.')).toBeOnTheScreen();
});

/**
 * Reads again what the screen uses, as pulling down does. The promise is dropped on purpose: the
 * reads are held back at that moment, so waiting for them here would never end.
 */
const pullDown = async () => act(async () => void queryClient.refetchQueries());

// After 10 groups the 100 rows of the first page are shown, so one more press asks the server for
// the second. After 12 groups all 120 are shown and both pages are loaded.
test.each([
  ['asks for more', 10, () => press('Show more')],
  ['pulls the list down', 12, pullDown],
])('all are marked as read, also when somebody %s before the list shows it', async (_, groups, ask) => {
  haveOrders(60);
  await open();
  for (let group = 2; group <= groups; group += 1) await press('Show more');
  // Holds back the reads of the list but not the request that marks all. The second read thus
  // starts while the list still has the old state, and must not bring that state back.
  const letGo = holdBack(world, '/api/customer/notifications', 'GET');
  await press('Mark all as read');
  await ask();
  letGo();
  expect(await screen.findByText('0 unread')).toBeOnTheScreen();
});

// Reads are not retried by themselves, so the two drops meet the first try and the first "Retry".
test('older ones that cannot be read at the second try either are still missing below the last row', async () => {
  haveOrders(60);
  await open();
  for (let group = 2; group <= 10; group += 1) await press('Show more');
  planFault(world, { path: '/api/customer/notifications', kind: 'drop', next: 2 });
  await press('Show more');
  await press('Retry');
  // The notice has to survive the second failure, as rows would otherwise seem to end at 100.
  expect(screen.getByRole('button', { name: 'Retry' })).toBeOnTheScreen();
  // Nothing is dropped any more, so the remaining 20 arrive.
  await press('Retry');
  expect(screen.getByText('120 unread')).toBeOnTheScreen();
});

test('whoever has not been told anything yet does not look for it behind a filter', async () => {
  haveOrders(0);
  await open();
  expect(screen.getByText('No notifications yet.')).toBeOnTheScreen();
});

test('a failed read is never told as an empty inbox', async () => {
  // One drop is enough, as a read of the list isn't repeated by itself.
  planFault(world, { path: '/api/customer/notifications', kind: 'drop' });
  await open();
  expect(screen.getByText('Unable to update notifications. Please retry.')).toBeOnTheScreen();
  // Covers both texts for an empty list, as each starts with these words.
  expect(screen.queryByText(/^No notifications/)).toBeNull();
  await press('Retry');
  expect(cards()).toHaveLength(10);
});

// The order belongs to an operator with whom the store has no active relationship at first, so the
// app can't switch to that operator's workspace.
test('a store gets to an order of its other operator only once it works for that one', async () => {
  haveOrders(1);
  // The copied orders still have the store and operator of the customer's order.
  for (const order of world.orders) Object.assign(order, { storeId: 'store-yasmin', tenantId: 'tenant-homs' });
  await open({ role: 'merchant' });
  await press(/New order/);
  await press('View order');
  expect(await screen.findByText(/^Unable to open this notification’s workspace/)).toBeOnTheScreen();

  world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
  // The switch takes place on the server but its answer is lost. The app still has to notice that
  // it now works for the other operator.
  planFault(world, { path: '/api/merchant/tenant-relationships/workspace', kind: 'dropAnswer' });
  await press('View order');
  expect(await screen.findByText('order of the store')).toBeOnTheScreen();
  // Shows that the session itself was switched, and not only the screen.
  expect(world.sessions.at(-1)?.tenantId).toBe('tenant-homs');
});

test('a store finds what it was writing again after an order of the operator for whom it works already', async () => {
  // Read before anything is rendered. A switch of workspace would raise it, and with it drop what
  // the store was writing.
  const revision = getMerchantWorkspaceRevision();
  haveOrders(1);
  // The operator is the one of the current session, so opening the order needs no switch.
  const own = { id: 'ORD-OWN', storeId: 'store-yasmin', tenantId: 'tenant-damascus' };
  for (const order of world.orders) Object.assign(order, own);
  await open({ role: 'merchant' });
  await press(/New order/);
  await press('View order');
  expect(screen.getByText('order of the store')).toBeOnTheScreen();
  expect(getMerchantWorkspaceRevision()).toBe(revision);
});
