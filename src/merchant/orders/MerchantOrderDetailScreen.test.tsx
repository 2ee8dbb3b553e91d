/*
 * Checks the order screen of the store in two ways. The first tests sign in, render the real
 * screen on its route against a sandbox server and compare what is on view with the state of that
 * server. The later ones call the functions for money, timeline, reasons and order numbers
 * directly with a small fixed order. Time moves only when a test advances the fake timers, which
 * is how blocked buttons and repeated reads are observed.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { mapOrder } from '@/business/orders/order';
import { pounds } from '@/testing/amounts';
import { plain } from '@/testing/plain';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { MerchantSupportScreen } from '../support/MerchantSupportScreen';
import { MerchantOrderDetailScreen } from './MerchantOrderDetailScreen';
import { actionReason } from './merchantOrderDetail.copy';
import { merchantNet, moneyRows, shortOrderReference, timelineRows } from './orderDetail';

/**
 * Replaced before each test, so an order that one test moves on does not reach the next. The
 * helpers read it when they are called, not when they are defined.
 */
let world: World;

/**
 * Signing in comes before rendering, so that the screen starts out with a merchant session. The
 * support screen is registered too, because asking the operator leads there.
 */
async function open(id: string) {
  await signIn('merchant');
  await renderRoutes(
    { '(merchant)/orders/[id]': MerchantOrderDetailScreen, '(merchant)/merchant-support': MerchantSupportScreen },
    { initialUrl: `/orders/${id}` },
  );
  await settle();
}

/**
 * Returns the sandbox's own object, not a copy. A test can thus read the new status from it after
 * a press, or change it as the server would. A missing order throws here instead of failing later
 * as an unclear lookup.
 */
function orderOf(concerns: (order: Order) => boolean): Order {
  const order = world.orders.find((one) => one.storeId === 'store-yasmin' && concerns(one));
  if (!order) throw new Error('The store has no such order.');
  return order;
}

/**
 * A query gives null instead of throwing, so this serves for absent buttons as well as for present
 * ones.
 */
const button = (name: string) => screen.queryByRole('button', { name });

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('an order is accepted where it is read, and then prepared', async () => {
  const order = orderOf((one) => statusOf(one) === 'PENDING_STORE_CONFIRMATION');
  await open(order.id);
  expect(screen.getByText(order.customerName)).toBeTruthy();
  expect(screen.getByRole('timer')).toHaveTextContent(/^\d\d:\d\d$/);

  // One second is enough for a button that blocks after a change to take presses again.
  const look = () => act(() => jest.advanceTimersByTimeAsync(1_000));
  await look();
  await press('Accept');
  expect(statusOf(order)).toBe('ACCEPTED');
  expect(screen.queryByRole('timer')).toBeNull();
  expect(button('Reject')).toBeNull();
  // A double press accepts the order, but does not start the preparation.
  expect(button('Start preparation')).toBeDisabled();
  await look();
  expect(button('Start preparation')).toBeEnabled();
});

// The two orders are accepted and in preparation, since the screen offers the question only from
// acceptance until pickup.
test('a store that cannot prepare an order asks its operator about it, and loses no ticket that it is writing', async () => {
  const ask = 'Is something wrong? Ask your operator';
  const order = orderOf((one) => statusOf(one) === 'ACCEPTED');
  await open(order.id);
  await press(ask);
  expect(screen.getByLabelText(/^Related order/)).toHaveDisplayValue(order.id);
  expect(screen.getByRole('radio', { name: 'Order' })).toBeChecked();
  await fireEvent.changeText(screen.getByLabelText('Subject'), 'The oven is broken');

  const other = orderOf((one) => statusOf(one) === 'PREPARING');
  // The second order opens on top of the running app. Rendering anew would not show whether the
  // draft survives navigation.
  await act(async () => router.push(`/orders/${other.id}`));
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await press(ask);
  // The typed subject stays, while the related order follows the order asked about last.
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue('The oven is broken');
  expect(screen.getByLabelText(/^Related order/)).toHaveDisplayValue(other.id);
});

test('a delivered order shows what was settled for it', async () => {
  const order = orderOf((one) => statusOf(one) === 'DELIVERED');
  // Planned before the screen opens, because opening it is what sends the request for settlements.
  planFault(world, { path: '/api/merchant/settlements', kind: 'slow', delayMs: 0 });
  await open(order.id);
  expect(screen.getByText('The order is already in delivery or completed.')).toBeTruthy();
  // This looks at the requests that reached the sandbox, not at an amount on the screen.
  expect(world.received.some(({ path }) => path === '/api/merchant/settlements')).toBe(true);
});

test('an order that is delivered while it is on view shows its proof', async () => {
  const order = orderOf((one) => statusOf(one) === 'ON_THE_WAY');
  await open(order.id);
  expect(screen.queryByText('Proof of delivery')).toBeNull();
  // The photo is in place before the status moves, so no read can find the order delivered without
  // it.
  order.photoUrl = '/media/product/photo.png';
  move(world, order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
  // Nothing is pressed or pulled here: within five seconds the screen has to read the order again
  // by itself.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await settle();
  expect(screen.getByText('Proof of delivery')).toBeTruthy();
});

test('an order that the store does not have is said to be missing, in the language of the app', async () => {
  await open('somewhere-else');
  expect(screen.getByText('Order not found')).toBeTruthy();
  expect(button('Retry')).toBeTruthy();
});

/**
 * The amounts do not add up on purpose of the checks below: 10 + 3 is 13, yet the total is 11, so
 * a summed total would show. `assignedAt` is no date, which tests the fallback to raw text.
 */
const order = mapOrder({
  id: 'o1',
  status: 'ON_THE_WAY',
  currency: 'SYP',
  subtotal: 10,
  deliveryFee: 3,
  total: 11,
  createdAt: '2026-05-01T10:00:00Z',
  merchantAcceptedAt: '2026-05-01T10:01:00Z',
  assignedAt: 'soon',
});
// Each source has its own amount, so the result tells which one was used: 8 from the settlement, 9
// from the 900 cents of payout, 10 from the subtotal. A settlement goes before the payout, and a
// payout of null means unknown, not zero.
test.each([
  ['what was settled', { payoutToStoreCents: 900 }, 8, 8],
  ['what the server has announced', { payoutToStoreCents: 900 }, undefined, 9],
  ['the price of the goods, where the payout is not known yet', { payoutToStoreCents: null }, undefined, 10],
])('the store gets %s', (_, changes, merchantNetSettled, amount) => {
  const known = mapOrder({ ...changes, subtotal: 10 });
  const settled = merchantNetSettled === undefined ? undefined : { merchantNet: pounds(merchantNetSettled) };
  expect(merchantNet(known, settled)).toEqual(pounds(amount));
});

// Without a breakdown the subtotal stands first. With one, items, discount and tax take its place:
// the discount of 2 is given as positive and shown as −2, and a tax of 0 keeps its row.
test('the price is broken down as far as the server does so', () => {
  const rowsOf = (one: typeof order) => moneyRows(one, 'en').map(({ label, value }) => `${label}: ${plain(value)}`);
  expect(rowsOf(order)).toEqual(['Subtotal: 10 SYP', 'Delivery fee: 3 SYP', 'Customer total: 11 SYP']);
  const customerPriceBreakdown = { itemsSubtotal: pounds(8), discount: pounds(2), tax: pounds(0) };
  expect(rowsOf({ ...order, customerPriceBreakdown }).slice(0, 3)).toEqual([
    'Customer items before discount: 8 SYP',
    'Promotion discount: −2 SYP',
    'Tax: 0 SYP',
  ]);
});

// A rejected order loses the "Store accepted" row although its `merchantAcceptedAt` is still set,
// so the status counts as well as the time.
test('the timeline tells what has happened, and leaves out what has not', () => {
  const labels = (one: typeof order) => timelineRows(one, 'en').map(({ label }) => label);
  expect(labels(order)).toEqual(['Order created', 'Store accepted', 'Assigned at', 'Last updated']);
  expect(timelineRows(order, 'en')[2]?.value).toBe('soon');
  expect(labels({ ...order, status: 'REJECTED' })).toEqual(['Order created', 'Assigned at', 'Last updated']);
});

// Null means that no reason is shown, as for an accepted order, which still has a next step.
test.each([
  ['ACCEPTED', null],
  ['READY', 'This order is already ready for dispatch.'],
  ['MISSED', 'Rejected or cancelled orders cannot be updated from merchant mobile.'],
  ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'This order has no safe merchant action right now.'],
])('an order that is %s gives this reason for having no buttons: %s', (status, reason) => {
  expect(actionReason(status, 'en')).toBe(reason);
});

// Sixteen characters stay whole. Twenty are cut to the first four and the last eight, so
// `0123456789abcdefghij` keeps `0123` and `cdefghij`.
test('a long order number is shown by both its ends', () => {
  expect(['0123456789abcdef', '0123456789abcdefghij'].map((id) => plain(shortOrderReference(id)))).toEqual([
    '#0123456789abcdef',
    '#0123...cdefghij',
  ]);
});
