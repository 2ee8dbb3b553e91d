/*
 * Runs the tracking screen against a sandbox server whose world the tests change directly. A
 * typical test prepares an order, opens its page with follow, then changes the world or plans a
 * fault, and checks what the screen says and what the server received. Time is moved by hand, so a
 * change on the server shows after the timers were advanced or a button was pressed. Faults and
 * changes that concern the first reads have to be in place before follow, those that come as a
 * surprise to the customer after it.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { newCustomerCheckoutAttempt } from '@/checkout/attempt/attempt';
import { queryClient } from '@/core/queryCache';
import { storage } from '@/platform/storage';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { SupportWorkspace } from '@/tickets/SupportWorkspace';
import { orderRecord } from '../../../../sandbox/orders/orderRecord';
import { type Order, statusOf } from '../../../../sandbox/orders/orders';
import { move } from '../../../../sandbox/orders/steps';
import { gatewayRecord } from '../../../../sandbox/payments/gatewayRecord';
import { openCollection } from '../../../../sandbox/payments/payments';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { OrderTrackingScreen } from './OrderTrackingScreen';

/**
 * Set again before each test, so helpers have to read it when they are called and must not keep it
 * from an earlier test.
 */
let world: World;

/**
 * Finds the POST requests that reached the server, by the end of their path. A request whose
 * answer was lost counts too, which shows whether something was sent twice.
 */
const sent = (end: string) => world.received.filter(({ method, path }) => method === 'POST' && path.endsWith(end));

/** An order of the customer that the store has not decided about yet. */
function newOrder(groupId: string | null = null): Order {
  // The comparison is strict: without an argument it finds an order whose group is null, and never
  // one that belongs to a basket of several stores.
  const order = world.orders.find((one) => one.customerId === 'customer-layla' && one.groupId === groupId);
  if (!order) throw new Error('The market has no such order.');
  // Replaces the whole history, so the order has just been placed by the clock of the world,
  // whatever the sandbox had prepared for it.
  order.steps = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
  return order;
}

/**
 * Signs the customer in before the page is drawn, because its reads belong to an account. The
 * routes made with place stand for pages that matter just as destinations: a test finds their
 * text, such as 'the orders', when a button has led there. The support page is the real one, as a
 * test writes in its form.
 */
async function follow({ id }: Order) {
  await signIn('customer');
  const routes = {
    '(customer)/order-tracking/[orderId]': OrderTrackingScreen,
    '(customer)/order-revision/[orderId]': place('changing the order'),
    '(customer)/central-payment/[collectionId]': place('the payment'),
    '(customer)/orders': place('the orders'),
    '(customer)/customer-support': SupportWorkspace,
  };
  // Route groups such as (customer) are no part of a URL in Expo Router, so the address leaves
  // them out.
  await renderRoutes(routes, { initialUrl: `/order-tracking/${id}` });
  // Some reads start only when the order has arrived, and buttons with `agreesTo` can be pressed after a second in
  // view.
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await settle();
}

/** Waits before the press until the dialog takes it, and after it until the dialog has gone. */
async function pressInDialog(name: string) {
  // These waits use the fake timers. A press without the first one could come before the dialog
  // takes it, and a check without the second could still find the dialog on the screen.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press(name);
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

// Must run before the helpers, since newOrder and the others work on the world that is set here.
beforeEach(() => {
  ({ world } = connectSandbox());
});

// The server carries the cancellation out, but the phone never hears so. The screen has to find
// out how the order stands and must not send the request a second time.
test('a cancellation whose answer is lost is done once, and said', async () => {
  const order = newOrder();
  await follow(order);
  // A second or so has passed since the order was placed, so the pattern takes 14:58 as well as
  // 15:00.
  expect(screen.getByRole('timer')).toHaveTextContent(/^1[45]:\d\d$/);

  planFault(world, { path: `/api/customer/orders/${order.id}/cancel`, kind: 'dropAnswer' });
  await press('Cancel order');
  expect(screen.getAllByText('Cancelled').length).toBeGreaterThan(0);
  expect(screen.queryByRole('button', { name: 'Cancel order' })).toBeNull();
  expect(sent('/cancel')).toHaveLength(1);
});

// The screen still shows the order as undecided when the button is pressed, because the move
// happens on the server alone. The refusal has to bring the new status onto the screen and take
// the button away.
test('an order that the store accepts meanwhile is not cancelled, and the screen says how it stands', async () => {
  const order = newOrder();
  await follow(order);
  // Comes after follow on purpose. Before it, the page would open with an accepted order, and the
  // refusal would not be tested.
  move(world, order, 'ACCEPTED', 'MERCHANT');
  await press('Cancel order');
  expect(screen.getByText('This order can no longer be cancelled. Its page shows how it stands.')).toBeTruthy();
  expect(screen.getAllByText('Accepted by the merchant').length).toBeGreaterThan(0);
  expect(screen.queryByRole('button', { name: 'Cancel order' })).toBeNull();
  expect(statusOf(order)).toBe('ACCEPTED');
});

// The message of the server is expected word for word, in place of a general text about orders
// that can no longer be cancelled.
test('a cancellation that is refused for a reason of its own says which', async () => {
  const order = newOrder();
  await follow(order);
  const body = { code: 'PAYMENT_UNDER_REVIEW', message: 'Your payment is being checked. Cancel in a few minutes.' };
  planFault(world, { path: `/api/customer/orders/${order.id}/cancel`, kind: 'refuse', status: 409, body });
  await press('Cancel order');
  expect(screen.getByText(body.message)).toBeTruthy();
});

test('what is on view stays when the order cannot be read again', async () => {
  const order = newOrder();
  await follow(order);
  // The fault covers two requests and is then used up, so Refresh ends in an error while the later
  // Retry gets through.
  planFault(world, { path: `/api/customer/orders/${order.id}`, kind: 'drop', next: 2 });
  await press('Refresh order');
  expect(screen.getByText('Unable to connect. Check your connection and try again.')).toBeTruthy();
  expect(screen.getByText('Timeline')).toBeTruthy();
  await press('Retry');
  expect(screen.queryByText('Unable to connect. Check your connection and try again.')).toBeNull();
});

// The order comes from a basket with a group, which is what makes the notice and its link appear.
test('one order of a basket with several stores says so, and leads to the others', async () => {
  await follow(newOrder('group-layla'));
  expect(screen.getByText(/^Each store in your basket has an order of its own/)).toBeTruthy();
  await press('View all orders');
  expect(screen.getByText('the orders')).toBeTruthy();
});

/** An order that waits for its payment by wallet, with that payment. */
function unpaidOrder() {
  // The order and the payment that are returned are the sandbox's own objects. Tests set fields on
  // them, such as reportedAt or status, to play what happens on the server, and the screen learns
  // of it with its next read.
  const order = newOrder();
  order.paymentMethod = 'SHAM_CASH';
  const request = { idempotencyKey: 'sent', requestBinding: 'sent', bought: [] };
  const payment = openCollection(world, { customerId: order.customerId, mode: 'FULL_SHAM_CASH', ...request }, [order]);
  world.payments.wallet.answer = 'SLEEPS';
  return { order, payment };
}

// Goes through three states on one open page: waiting for money, transfer reported, and expired
// after the report. No button is pressed in between, so the changes have to arrive by the repeated
// reads.
test('an unpaid order leads to its payment until a transfer is reported, and says afterwards not to pay again', async () => {
  const { order, payment } = unpaidOrder();
  await follow(order);
  expect(screen.getByText(/^Pay by /)).toBeTruthy();
  expect(screen.queryByText('Expected')).toBeNull();
  payment.reportedAt = world.clock.text();
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.queryByRole('button', { name: 'Pay or report the transfer' })).toBeNull();

  // The server no longer knows of the report here, as reportedAt is null again. The screen has
  // seen it before and must still say so, which is more exact than the general sentence for money
  // that may have been sent.
  Object.assign(payment, { reportedAt: null, status: 'EXPIRED' });
  order.steps.push({ status: 'EXPIRED', at: world.clock.text(), by: 'SYSTEM' });
  await act(() => jest.advanceTimersByTimeAsync(6000));
  // Above the map, and not below all that was ordered.
  const [first] = screen.getAllByText(/^(You reported a transfer for this payment|Delivery location)/);
  // Matches come in the order of the tree. If the map stood above the notice, the first match
  // would be 'Delivery location'.
  expect(first).toHaveTextContent(/^You reported/);
  expect(screen.queryByText(/^If you have already sent the money/)).toBeNull();
});

// Unlike in the test before, the payment has expired before the page opens and no report was ever
// seen, so the general sentence is the right one.
test('whoever comes back an hour later reads not to pay again', async () => {
  const { order, payment } = unpaidOrder();
  payment.status = 'EXPIRED';
  order.steps.push({ status: 'EXPIRED', at: world.clock.text(), by: 'SYSTEM' });
  await follow(order);
  expect(screen.getByText(/^If you have already sent the money, do not pay again/)).toBeTruthy();
  expect(screen.queryByText(/^Pay by /)).toBeNull();
  // Several buttons have this name. The first stands in the upper part of the page and leads to
  // the payment, while the one in the payment card opens a route that follow does not set up.
  await fireEvent.press(screen.getAllByRole('button', { name: 'View payment' })[0] ?? fail());
  await settle();
  expect(screen.getByText('the payment')).toBeTruthy();
});

test('a customer who has sent the money reads where to cancel before the order can be cancelled', async () => {
  const { order, payment } = unpaidOrder();
  payment.reportedAt = world.clock.text();
  // Holds the answer back until letGo is called. This keeps the page in the moment when the order
  // is known and the money is not, in which the button has to be disabled.
  const letGo = holdBack(world, '/api/finance/v2/sham-cash', 'GET');
  await follow(order);
  expect(screen.getByRole('button', { name: 'Cancel order' })).toBeDisabled();
  letGo();
  await settle();
  expect(screen.getByText(/^Your transfer for this order is on its way/)).toBeTruthy();
  // The order is not urgent, so its actions are drawn below the payment card. The last button of
  // this name is therefore theirs.
  await fireEvent.press(screen.getAllByRole('button', { name: 'View payment' }).at(-1) ?? fail());
  await settle();
  expect(screen.getByText('the payment')).toBeTruthy();
});

// The report comes after the page has read the payment. Pressing the button therefore has to read
// it again first, and the cancellation must not go through on the old knowledge.
test('a transfer that was reported on another phone a moment ago is shown before the order is cancelled', async () => {
  const { order, payment } = unpaidOrder();
  await follow(order);
  payment.reportedAt = world.clock.text();
  await press('Cancel order');
  expect(screen.getByText('This has changed meanwhile. Look at it, then try again.')).toBeTruthy();
  expect(screen.getByText(/^Your transfer for this order is on its way/)).toBeTruthy();
  expect(statusOf(order)).not.toBe('CANCELLED');
});

// Follows a partial payment through the cancellation to the refund. The notice has to outlive the
// order, because the money is still with the market, and has to end when it has been given back.
test('money that arrives a little short is told by itself, and still after the order was cancelled', async () => {
  const { order, payment } = unpaidOrder();
  await follow(order);
  const reportedAt = world.clock.text();
  // Both times are the same, so the report and the finding that too little came belong to one
  // moment. The text then names a time by which the rest can be sent.
  Object.assign(payment, { status: 'PARTIALLY_PAID', reportedAt, shortReportedAt: reportedAt });
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(
    screen.getByText(
      /^Money has arrived for this payment\. To get it back, request a refund .* If a part is missing, that page says/,
    ),
  ).toBeTruthy();
  expect(screen.getByText(/^Too little money .* send it by \d+:\d\d/)).toBeTruthy();
  await press('Cancel order');
  expect(statusOf(order)).toBe('CANCELLED');
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(screen.getByText(/^Money has arrived for this payment and has not been refunded/)).toBeTruthy();

  // The refund is as large as the whole electronic part, so nothing is left to come back and no
  // sentence about money may remain.
  payment.orders[0]?.refunds.push({ amountMinor: payment.orders[0].electronicMinor, at: reportedAt, why: 'lost' });
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(screen.queryByText(/^(Money has arrived|If you have already sent)/)).toBeNull();
});

// Each row has the end of the test's name, what changes on the payment once the page is open, the
// text to expect, and how many 'View payment' buttons are left after the cancellation.
test.each([
  ['is on its way', {}, /^Your transfer is on its way\. It pays for orders at several stores/, 1],
  ['was too little', { status: 'PARTIALLY_PAID' }, /^Only a part of the money/, 2],
  ['was not found', { reportedAt: null }, /^You reported a transfer for this payment/, 2],
] as const)('money for two stores that %s is told, and no way to cancel both', async (_, change, text, links) => {
  const { order, payment } = unpaidOrder();
  const other = world.orders.find(({ id, customerId }) => customerId === order.customerId && id !== order.id);
  if (!other) throw new Error('The customer has no other order.');
  // The other order gets an array of its own, so the cancellation of the first order adds no step
  // to it.
  other.steps = [...order.steps];
  // From here on one payment covers two orders, the second with 200 in whole units, as the amount
  // is in hundredths.
  payment.orders.push({ order: other, electronicMinor: 200_00, cashMinor: 0, refunds: [] });
  payment.reportedAt = world.clock.text();
  // Of the three rows, the one with a status is about too little money, so it alone gets the time
  // of that finding. The others keep null.
  payment.shortReportedAt = 'status' in change ? payment.reportedAt : null;
  await follow(order);
  // Comes after follow, so the page has seen the reported transfer first. For the last row this
  // matters: reportedAt becomes null, and the text still speaks of the report.
  Object.assign(payment, change);
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(screen.getByText(text)).toBeTruthy();
  // A transfer for this order alone would stop the cancellation while it is on its way. With two
  // orders on the payment it goes through, and the text about the money has to stay.
  await press('Cancel order');
  expect(statusOf(order)).toBe('CANCELLED');
  await act(() => jest.advanceTimersByTimeAsync(7000));
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByRole('button', { name: 'View payment' })).toHaveLength(links);
});

// The button is pressed while the read of the payment is still open. The cancellation has to wait
// for that read, which then shows the transfer and stops it.
test('an order that is cancelled before its payment was read is cancelled only if no money was sent', async () => {
  const { order, payment } = unpaidOrder();
  payment.reportedAt = world.clock.text();
  const letGo = holdBack(world, `/api/customer/checkout/central/${payment.id}`, 'GET');
  await follow(order);
  await fireEvent.press(screen.getByRole('button', { name: 'Cancel order' }));
  letGo();
  await settle();
  expect(screen.getByText(/^Your transfer for this order is on its way/)).toBeTruthy();
  expect(statusOf(order)).not.toBe('CANCELLED');
});

// The counterpart of the test above: a read that fails, and not one that is merely slow, must not
// keep the customer from cancelling.
test('an order can be cancelled while its payment cannot be read', async () => {
  const { order, payment } = unpaidOrder();
  // With 99 requests to drop, the payment stays unreadable for the whole test, however often it is
  // tried.
  planFault(world, { path: `/api/customer/checkout/central/${payment.id}`, kind: 'drop', next: 99 });
  await follow(order);
  await press('Cancel order');
  expect(statusOf(order)).toBe('CANCELLED');
});

/** Orders of one basket that no store has accepted yet. The first one has been refused. */
function groupWithRefusal() {
  const order = newOrder('group-layla');
  const [missed, running] = world.orders.filter(({ groupId }) => groupId === 'group-layla');
  if (!missed || !running) throw new Error('The group has too few orders.');
  // The sandbox has two orders in this group for sure, and the tests need a third, so that one
  // store can still drop out while another goes on. The copy needs an id of its own, since orders
  // are found by it.
  const third = structuredClone(running);
  Object.assign(third, { id: 'order-third' });
  world.orders.push(third);
  // Each order gets its own copy of the steps. With a shared array, the refusal of the first order
  // would stand in the history of all three.
  for (const one of [missed, running, third]) one.steps = structuredClone(order.steps);
  move(world, missed, 'REJECTED', 'MERCHANT');
  return { missed, running, third };
}

// The customer agrees to go on with two stores, and then one of them refuses. The first Confirm
// must send nothing, because it was given for two stores and there is one now. The second is given
// for what is left and is sent once.
test('a customer who agreed to other stores than there are now is asked again', async () => {
  const { running, third } = groupWithRefusal();
  await follow(running);

  await press('Continue without uncovered stores');
  // Happens while the dialog is open, so what it shows is out of date by the time it is confirmed.
  move(world, third, 'REJECTED', 'MERCHANT');
  await pressInDialog('Confirm');
  expect(sent('/decision')).toHaveLength(0);

  await pressInDialog('Confirm');
  expect(sent('/decision')).toHaveLength(1);
  expect(screen.queryByText('Store coverage needs your decision')).toBeNull();
  expect(statusOf(running)).toBe('PENDING_STORE_CONFIRMATION');
});

test('a question about the stores is over with its answer, also when nothing can be read after it', async () => {
  const { running } = groupWithRefusal();
  await follow(running);
  await press('Continue without uncovered stores');
  const group = { path: '/api/customer/order-groups/group-layla', method: 'GET' };
  // The first read comes before the decision is sent.
  planFault(world, { ...group, kind: 'slow', delayMs: 0 });
  // Has to be planned after the slow fault, which takes the first read. The other way round, the
  // read before the decision would be lost and the decision might not be sent. With all later
  // reads lost, the question can end by the answer to the decision alone.
  planFault(world, { ...group, kind: 'drop', next: 99 });
  await pressInDialog('Confirm');
  expect(sent('/decision')).toHaveLength(1);
  expect(screen.queryByRole('button', { name: 'Continue without uncovered stores' })).toBeNull();
});

test('a basket is cancelled on the screen, too, when the dialog closes', async () => {
  const { running } = groupWithRefusal();
  await follow(running);
  await press('Cancel entire order group');
  // No method is given, so the reads of the order are held as well. The server has cancelled the
  // order by then, and the dialog has to stay open until the page knows it.
  const letGo = holdBack(world, `/api/customer/orders/${running.id}`);
  await pressInDialog('Confirm');
  expect(statusOf(running)).toBe('CANCELLED');
  expect(screen.getByText('Confirm order decision')).toBeTruthy();
  letGo();
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.queryByText('Confirm order decision')).toBeNull();
  expect(screen.queryByRole('button', { name: 'Cancel order' })).toBeNull();
});

// The other phone decides to go on with the basket at one of two moments. Before the answer is
// sent, the change is noticed by reading and nothing goes out. While it is on its way, one
// decision is sent, and its outcome has to be told although the read after it fails.
test.each([
  ['before her answer is sent', false],
  ['while her answer is on its way, with the read after it lost,', true],
])('whoever cancels a basket that goes on by another phone %s hears that it was not cancelled', async (_, isSent) => {
  const { missed, running } = groupWithRefusal();
  await follow(running);
  await press('Cancel entire order group');
  const path = '/api/customer/order-groups/group-layla';
  // Holds the decision on its way in the second case. In the first there is nothing to hold, and
  // letGo does nothing.
  const letGo = isSent ? holdBack(world, `${path}/decision`) : () => undefined;
  if (!isSent) missed.isGivenUp = true;
  await pressInDialog('Confirm');
  // Changes nothing in the first case, where it was set before the press. In the second it falls
  // between the sending and the answer.
  missed.isGivenUp = true;
  if (isSent) planFault(world, { path, method: 'GET', kind: 'drop' });
  letGo();
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(sent('/decision')).toHaveLength(isSent ? 1 : 0);
  expect(screen.getByText('This has changed meanwhile. Look at it, then try again.')).toBeTruthy();
  expect(screen.queryByText('Store coverage needs your decision')).toBeNull();
  expect(statusOf(running)).toBe('PENDING_STORE_CONFIRMATION');
});

// Follows a payment in two parts, goods by wallet and delivery in cash, from paid to refunded. The
// amount that comes back must not count the cash, nor what was refunded earlier.
test('goods paid by wallet leave the delivery to be paid at the door, and only they come back', async () => {
  const order = newOrder();
  order.paymentMethod = 'SHAM_CASH';
  // Amounts are in hundredths, so this fee is shown as 7,000. Without a discount on the delivery,
  // the same 7,000 is due at the door.
  Object.assign(order, { deliveryFeeMinor: 7_000_00, deliveryDiscountMinor: 0 });
  const bought = { customerId: order.customerId, bought: [], idempotencyKey: 'key', requestBinding: 'binding' };
  const payment = openCollection(world, { ...bought, mode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' }, [order]);
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  await follow(order);
  expect(screen.queryByText('Payment completed')).toBeNull();
  expect(screen.getByText('To pay in cash at the door')).toBeTruthy();
  // Once as the delivery fee, once as the cash to pay.
  expect(screen.getAllByText(/7,000/)).toHaveLength(2);

  // A part came back earlier, when she took something out of the order.
  const [part] = payment.orders;
  // Leaves exactly 1,234 to come back. Had the wallet paid 50,000, the earlier refund would be
  // 48,766.
  part?.refunds.push({ amountMinor: part.electronicMinor - 1_234_00, at: order.updatedAt, why: 'changed' });
  // The server writes the refund of the rest down later, after one that failed.
  const customer = world.accounts.find(({ customerId }) => customerId === order.customerId);
  if (!customer) throw new Error('The customer has no account.');
  // Taken before the cancellation, so it knows the earlier refund and not the one that is about to
  // begin.
  const record = gatewayRecord(customer, world, { language: 'en', origin: 'https://market.example' });
  const failed = record.refunds.map((refund) => ({ ...refund, id: 'failed', status: 'FAILED' }));
  const body = { ...record, refunds: [...record.refunds, ...failed] };
  // This kind of fault answers with a status and body of the test's choice. With status 200 the
  // page takes the old record for a proper answer, and may not show an amount from it.
  planFault(world, { path: '/api/finance/v2/sham-cash', kind: 'refuse', status: 200, body, next: 99 });
  // Longer than the first wait of 10 seconds below and shorter than both together, so the refund
  // is first seen in progress with its amount and then completed.
  world.payments.wallet.answersAfterSeconds = 15;
  await press('Cancel order');
  expect(screen.queryByText('To pay in cash at the door')).toBeNull();
  expect(screen.getAllByText('Refund in progress')).toBeTruthy();
  expect(screen.queryByText('Refund amount')).toBeNull();

  // Takes the planned answer away. The next read gets the record as it now is, with the refund of
  // the rest.
  world.faults.length = 0;
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(await screen.findByText('Refund amount')).toBeTruthy();
  expect(screen.getByText(/1,234 SYP/)).toBeTruthy();

  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(screen.getByText('Refund completed')).toBeTruthy();
  expect(screen.queryByText(/1,234 SYP/)).toBeNull();
});

// The order has been delivered, so the refund may be for a part of it. Until the server has named
// the sum, the page may say that a refund is in progress but not how much.
test('of an order that has arrived, no refund is promised before the server says how much', async () => {
  const order = newOrder();
  order.paymentMethod = 'SHAM_CASH';
  const bought = { customerId: order.customerId, bought: [], idempotencyKey: 'key', requestBinding: 'binding' };
  const payment = openCollection(world, { ...bought, mode: 'FULL_SHAM_CASH' }, [order]);
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  order.steps.push({ status: 'DELIVERED', at: world.clock.text(), by: 'SYSTEM' });
  const record = orderRecord(order, world, { language: 'en', origin: 'https://market.example' });
  const path = `/api/customer/orders/${order.id}`;
  const body = { ...record, paymentStatus: 'REFUND_PENDING' };
  planFault(world, { path, method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
  // The tracking would tell of the order as the sandbox has it. While it is dropped, the planned
  // record alone says how the order stands.
  planFault(world, { path: `${path}/tracking`, kind: 'drop', next: 9 });
  await follow(order);
  expect(screen.getAllByText('Refund in progress')).toBeTruthy();
  expect(screen.queryByText('Refund amount')).toBeNull();
});

// Amounts are in hundredths: 1_000_00 has to show as -1,000 and 7_00 as 7.
test('the sums of an order come to its total, also with a discount and a tax', async () => {
  const order = newOrder();
  Object.assign(order, { discountMinor: 1_000_00, deliveryDiscountMinor: 0, taxMinor: 7_00 });
  await follow(order);
  expect(screen.getByText(/-1,000 SYP/)).toBeTruthy();
  // The character before the 7 may be neither a digit nor a comma, so that 17 or 1,007 does not
  // pass for the tax.
  expect(screen.getByText(/[^\d,]7 SYP/)).toBeTruthy();
});

// Reads of the order fail in both rows. They differ in whether the stored checkout attempt names
// this order or an earlier one, and just the first may say that it was placed.
test.each([
  ['the order that was placed last', true],
  ['another order', false],
])('that it was placed is said of %s while it cannot be read', async (_, isLast) => {
  const order = newOrder();
  const owner = { userId: order.customerId, tenantId: null };
  const versions = { cartId: 'x', cartUpdatedAt: 'x', quoteFingerprint: 'x', deliveryAddressFingerprint: 'x' };
  const request = { methodId: 'COD' as const, idempotencyKey: 'customer-checkout', deliveryAddress: {} };
  const attempt = newCustomerCheckoutAttempt({ owner, request, ...versions });
  // Laid over the new attempt, this turns it into one that has ended with an order.
  const outcome = { state: 'confirmed', orderId: isLast ? order.id : 'order-before' };
  // The end of the key is the user and the tenant of the owner above. If they differ, the page
  // does not find the attempt.
  const record = 'nolto:checkout-attempt:v1:["customer-layla",null]';
  await storage.write(record, JSON.stringify({ ...attempt, ...outcome }));
  planFault(world, { path: `/api/customer/orders/${order.id}`, kind: 'drop', next: 4 });
  await follow(order);
  expect(screen.getByText(/^Unable to connect/)).toBeTruthy();
  expect(screen.queryAllByText('Order placed')).toHaveLength(isLast ? 1 : 0);
  // Ends the faults that are left, so that Retry reads the order. The sentence that it was placed
  // has to give way to the page itself.
  world.faults.length = 0;
  await press('Retry');
  expect(screen.queryByText('Order placed')).toBeNull();
});

// The order itself can still be read. Its new status has to be enough for the button, or a
// customer could not confirm the receipt while the tracking is down.
test('a handover shows while only the tracking goes unanswered', async () => {
  const order = newOrder();
  await follow(order);
  planFault(world, { path: `/api/customer/orders/${order.id}/tracking`, kind: 'drop', next: 20 });
  order.steps.push({
    status: 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION',
    at: world.clock.text(),
    by: 'DRIVER',
  });
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.getByRole('button', { name: 'Confirm receipt' })).toBeTruthy();
});

/**
 * Has to match the label of the button exactly, as both tests below look for it by name.
 */
const help = 'Not received, or something wrong? Contact support';

// The steps are added to the one that newOrder has written. What counts is whether the order was
// ever accepted and not how it stands now: one that was accepted and then cancelled still leads to
// the support, one that was refused at once does not.
test.each([
  [['PENDING_STORE_CONFIRMATION'], 0],
  [['REJECTED'], 0],
  [['ACCEPTED'], 1],
  [['ACCEPTED', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'], 1],
  [['ACCEPTED', 'DELIVERED'], 1],
  [['ACCEPTED', 'CANCELLED'], 1],
] as const)('after %j, an order leads to the support: %i', async (statuses, buttons) => {
  const order = newOrder();
  for (const status of statuses) order.steps.push({ status, at: world.clock.text(), by: 'SYSTEM' });
  await follow(order);
  expect(screen.queryAllByRole('button', { name: help })).toHaveLength(buttons);
});

// The form is opened twice. The first time it proposes a subject, the second time it must keep
// what the customer has typed and not propose again.
test('a question to the support names the order, and one that was begun is kept', async () => {
  const order = newOrder();
  order.steps.push({ status: 'ACCEPTED', at: world.clock.text(), by: 'MERCHANT' });
  await follow(order);
  const ask = async () => {
    await act(() => jest.advanceTimersByTimeAsync(1000));
    await press(help);
    return screen.getByLabelText('Subject');
  };
  // The subject has the last eight characters of the id: 'order-third' would give 'er-third'.
  expect(await ask()).toHaveDisplayValue(`Help with order ${order.id.slice(-8)}`);

  await fireEvent.changeText(screen.getByLabelText('Subject'), 'My address');
  await act(() => router.back());
  expect(await ask()).toHaveDisplayValue('My address');
});

test('a lost answer about the other stores asks for no decision', async () => {
  const order = newOrder('group-layla');
  await follow(order);
  // Planned after follow, so the page has read the group once. A later read that is lost may
  // neither raise the question nor replace the page's knowledge by a warning.
  planFault(world, { path: '/api/customer/order-groups/group-layla', kind: 'drop', next: 20 });
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(screen.queryByText('Store coverage needs your decision')).toBeNull();
  expect(screen.queryByText(/^Could not check/)).toBeNull();
});

test('while the phone cannot say whether the order belongs to a group, that is said and can be tried again', async () => {
  // Kept before the spy takes its place. Calling storage.read inside the mock would call the mock
  // again without end.
  const { read } = storage;
  // Fails for the keys of the order groups alone. Other keys are read as usual, or what else the
  // page needs from the device would fail with them.
  const broken = jest.spyOn(storage, 'read').mockImplementation(async (key) => {
    if (key.startsWith('@nolto_sy_order_groups')) throw new Error('The device is busy.');
    return read(key);
  });
  await follow(newOrder());
  expect(screen.getByText(/^Could not check whether this order waits/)).toBeTruthy();
  expect(screen.queryByText('Store coverage needs your decision')).toBeNull();
  // Puts the real read back before the button is pressed, so that the second try can succeed.
  broken.mockRestore();
  await press('Refresh status');
  expect(screen.queryByText(/^Could not check/)).toBeNull();
});

// The cache is shared by all tests of the file. Orders have the same ids from test to test, so an
// answer that is left over could be shown in the next one.
afterEach(() => {
  queryClient.clear();
});
