/*
 * Drives the checkout review from the customer's side: the basket, address and review screens are
 * rendered inside the tab workspace and talk to a sandbox server whose state the tests hold in
 * `world`. A test fills the server's basket, opens a route as a signed-in customer, presses
 * buttons by name, and checks the texts, the route, the sandbox's orders and payments or the
 * requests it received. Trouble is staged by planning faults, holding answers back, moving clocks
 * or changing `world` behind the app's back. The query cache and the stored attempt belong to the
 * app, so a change in `world` shows only after something makes the app read again. Faults have to
 * be planned before the press or the reading that is meant to meet them.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { changeCachedOrder, customerOrdersKey } from '@/business/orders/customerOrderCache';
import { listCustomerOrders } from '@/business/orders/customerOrders.api';
import { queryClient, resetSessionQueries } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { signedInSession } from '@/core/session/revision';
import { storage } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { findAddress } from '../../../sandbox/checkout/addresses.routes';
import { addLine } from '../../../sandbox/checkout/carts';
import { configure, usualConfiguration } from '../../../sandbox/checkout/lines';
import { catchUp } from '../../../sandbox/orders/catchUp';
import { move } from '../../../sandbox/orders/steps';
import { collectionAnswer } from '../../../sandbox/payments/collectionRecord';
import { type Collection, openCollection } from '../../../sandbox/payments/payments';
import { endUnpaid, restartOrder } from '../../../sandbox/payments/wallet';
import { MINUTE, timeText } from '../../../sandbox/server/clock';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerDeliveryAddressScreen } from '../address/CustomerDeliveryAddressScreen';
import type { CustomerSavedLocation } from '../addresses';
import { CartScreen } from '../basket/CartScreen';
import { CheckoutScreen } from './CheckoutScreen';

const CONFIRM = '/api/customer/checkout/confirm';
const QUOTE = '/api/customer/checkout/quote';
const BY_WALLET = '/checkout?paymentMethod=SHAM_CASH';
const PLACE = 'Place cash-on-delivery order';
const NOT_NOW = 'This order cannot be placed now';
const NOT_COMING = 'Your previous order will not be delivered.';
/**
 * The storage key of the customer's checkout attempt. The tests remove it for a clean start, write
 * rubbish to it, and read the followed `orderId` back from it, so it has to match the key that the
 * app uses for this signed-in customer.
 */
const RECORD = 'nolto:checkout-attempt:v1:["customer-layla",null]';

let world: World;

/**
 * Adds one portion of the store's first active product, in its usual configuration, to the basket
 * on the server, and returns the store so that a test can close it or raise its prices. The app
 * hears nothing of this by itself: a call after `open` therefore stands for a change made on
 * another phone. Calls with different stores fill one basket from both.
 */
function fillBasket(storeId = 'store-yasmin') {
  const store = world.stores.find(({ id }) => id === storeId);
  const product = store?.products.find(({ isActive }) => isActive);
  const cart = world.carts.get('customer-layla') ?? { id: 'cart-customer-layla', updatedAt: null, lines: [] };
  // A sandbox without this store, or with nothing active in it, fails here by name instead of as a
  // missing button much later.
  if (!store || !product) throw new Error('The store has nothing to sell.');
  addLine(cart, store.id, configure(product, product.priceMinor, 1, usualConfiguration(product)), world.clock);
  world.carts.set('customer-layla', cart);
  return store;
}

/**
 * Only the home is a tab. The hidden routes have to keep in step with the screens that `open`
 * registers.
 */
const Workspace = () => (
  <WorkspaceTabs
    tabs={[{ route: 'index', title: 'Home', icon: 'home' }]}
    hiddenRoutes={[
      'cart',
      'checkout',
      'delivery-address',
      'orders',
      'order-tracking/[orderId]',
      'central-payment/[collectionId]',
    ]}
    barHeight={70}
    spaceBelow={8}
  />
);

/**
 * Signs in before rendering, so that the screens mount with a session, and in English, because the
 * tests look for English words. The basket, the review and the address are real screens; the rest
 * are placeholders whose short texts tell where the app has navigated to. Since those read
 * nothing, a test has to supply by hand what the real page would have read.
 */
async function open(path = '/checkout') {
  await signIn('customer', { locale: 'en' });
  const screens = {
    '(customer)/_layout': Workspace,
    '(customer)/index': place('the home'),
    '(customer)/cart': CartScreen,
    '(customer)/checkout': CheckoutScreen,
    '(customer)/delivery-address': CustomerDeliveryAddressScreen,
    '(customer)/orders': place('the orders'),
    '(customer)/order-tracking/[orderId]': place('the way of the order'),
    '(customer)/central-payment/[collectionId]': place('the payment'),
  };
  await renderRoutes(screens, { initialUrl: path });
  await answers();
}

/** One read leads to the next: the price is asked for when the address is known. */
async function answers() {
  // Either text means that another answer may still come: one while something is loaded, the other
  // while something is sent.
  const isWaiting = () => screen.queryByLabelText('Loading...') || screen.queryByText('Processing...');
  // The first turn runs unconditionally, as a request that is about to start may not show its
  // waiting text yet. The limit of 20 turns lets this return while a test holds an answer back, so
  // a return does not prove that everything has arrived.
  for (let turn = 0; turn < 20 && (turn === 0 || isWaiting()); turn += 1) await settle();
  // A dialog takes a moment to come and to go, and the price below it to be read then.
  for (const moment of [500, 1100]) {
    // These two steps move the fake clock by 1600 ms in every call. A test that counts seconds has
    // to reckon with that.
    await act(() => jest.advanceTimersByTimeAsync(moment));
    await settle();
  }
}

async function goTo(path: string) {
  // Pushes instead of replacing, so that `router.back()` later leads to the screen that was open
  // before.
  await act(async () => router.push(path));
  await answers();
}

/**
 * Throws when there is no such button, or more than one. That makes it an assertion of its own,
 * and the reason why absence is checked with `queryByRole` instead.
 */
const button = (name: string) => screen.getByRole('button', { name });

/**
 * Waits for the consequences as well. Where a test has to act while a request is still out, it
 * fires the press itself and leaves out this waiting.
 */
async function press(name: string) {
  await fireEvent.press(button(name));
  await answers();
}

/**
 * Puts an empty list into the cache as if the orders had just been read and none was there. The
 * placeholder for the orders page never reads them, so the moment of this call decides when the
 * app believes that the list has arrived.
 */
const readOrders = async () => void queryClient.setQueryData(qk.orders.list('unscoped', 'customer-layla'), []);
/**
 * Tests compare the length of this list before and after, as the customer may have orders from the
 * start.
 */
const ordersOfLayla = () => world.orders.filter(({ customerId }) => customerId === 'customer-layla');

beforeEach(async () => {
  ({ world } = connectSandbox());
  // An attempt left in storage by the test before would let the review open on an old order
  // instead of on the basket.
  await storage.remove(RECORD);
});

test('the review shows what goes to the driver with the address, also when only the address book has it', async () => {
  fillBasket();
  const home = world.addresses.find(({ id }) => id === 'layla-home');
  Object.assign(home ?? {}, { addressLine2: 'Blue door', deliveryInstructions: 'Bring it to my neighbour' });
  await open();
  for (const text of ['Blue door', 'Bring it to my neighbour']) expect(screen.getByText(text)).toBeTruthy();

  // The cached answer serves as the pattern for a false one: the same place, but with both texts
  // set to null. What the review shows afterwards can then only come from the address book, where
  // the same fields have just been given new words.
  const location = queryClient.getQueryData<CustomerSavedLocation>([...qk.customer.location(), 'customer-layla']);
  const address = { ...location?.address, extraDetails: null, notes: null };
  const body = { ...location, address, addressUpdatedAt: 'changed' };
  Object.assign(home ?? {}, { addressLine2: 'Green door', deliveryInstructions: 'No peanuts' });
  // A refusal with status 200 is simply a successful answer with a body of the test's choosing. A
  // high `next` is used wherever the planned answer has to outlast several readings.
  planFault(world, { path: '/api/customer/location', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
  await act(() => queryClient.invalidateQueries());
  await answers();
  for (const text of ['Green door', 'No peanuts']) expect(screen.getByText(text)).toBeTruthy();
  // The refreshed address has brought up a dialog, which has to be closed before the order can be
  // placed.
  await press('OK');
  await press(PLACE);
  // The driver has to get what was on the screen, so the order must carry the address book's texts
  // and not the nulls of the location answer.
  expect(ordersOfLayla().at(-1)).toMatchObject({ notes: 'No peanuts', address: { addressLine2: 'Green door' } });
});

test('two sizes of one dish can be told apart in the basket and in the review, whose menu is read once', async () => {
  const store = fillBasket('store-hatab');
  const dish = store.products.find(({ isActive, extras }) => isActive && extras.variants) ?? fail();
  const cart = world.carts.get('customer-layla') ?? fail();
  // The line from `fillBasket` was only needed to have a basket at all. It gives way to one small
  // and one large portion of the same dish, which differ in nothing but their variant.
  cart.lines = [];
  for (const variantId of ['small', 'large']) {
    const choices = { ...usualConfiguration(dish), variantId };
    addLine(cart, store.id, configure(dish, dish.priceMinor, 1, choices), world.clock);
  }
  await open('/cart');
  for (const size of [/Small/, /Large/]) expect(screen.getByText(size)).toBeTruthy();
  await goTo('/checkout');
  for (const size of [/Small/, /Large/]) expect(screen.getByText(size)).toBeTruthy();
  // Both screens need the menu to name the sizes. A single request proves that the review used
  // what the basket had already read.
  expect(world.received.filter(({ path }) => path.endsWith('/products'))).toHaveLength(1);
});

// Once an answer has been lost, the order may exist, and even a plain refusal of the next attempt
// does not disprove that. Both rows therefore have to go through the same steps before a new order
// is offered.
test.each([
  ['is lost', { kind: 'drop' }],
  ['refuses the order', { kind: 'refuse', status: 422, body: { code: 'OUT_OF_STOCK' } }],
] as const)('after a lost answer, the next one %s: looking at the orders leads to a new one', async (_, fault) => {
  fillBasket();
  await open();
  const before = ordersOfLayla().length;
  planFault(world, { path: CONFIRM, kind: 'drop' });
  // Planned after the first fault and for two requests, so that the attempts that follow the lost
  // one also end without a confirmed order.
  planFault(world, { path: CONFIRM, next: 2, ...fault });
  await press(PLACE);
  await press('OK');
  expect(screen.getByText('Confirmation not received')).toBeTruthy();
  expect(screen.getByText(/Delivery address: .*أوتوستراد المزة 14/)).toBeTruthy();
  // A second order could be a duplicate as long as the first is uncertain, so the usual button
  // stays closed and only checking or looking is offered.
  expect(button(PLACE)).toBeDisabled();
  await press('Check it, and place it if it is missing');
  await press('OK');

  // A list of orders that could not be read does not show that the order is missing.
  await press('View orders');
  await act(async () => router.back());
  expect(screen.queryByText('It is not there, order again')).toBeNull();
  await press('View orders');
  // Now the list arrives while the customer is looking at it, and the order is not in it. That is
  // the proof that the first visit lacked.
  await act(readOrders);
  await act(async () => router.back());
  await answers();
  // A second look in vain takes nothing away.
  await press('View orders');
  await act(async () => router.back());
  await answers();
  await press('It is not there, order again');
  expect(screen.getByText('Order again?')).toBeTruthy();
  // The same words stand on the review and on the button of the dialog above it. The last match is
  // taken as the dialog's; the earlier one would only ask the question again.
  await fireEvent.press(screen.getAllByText('It is not there, order again').at(-1) ?? fail());
  await answers();
  // Agreeing to order again only clears the uncertain attempt. Nothing is placed until the press
  // after that, which adds exactly one order.
  expect(ordersOfLayla()).toHaveLength(before);
  await press(PLACE);
  expect(screen.getByText('the way of the order')).toBeTruthy();
  expect(ordersOfLayla()).toHaveLength(before + 1);
});

test('a basket for which the server gives no price says why, and leads back to the basket', async () => {
  fillBasket();
  const body = { code: 'OUT_OF_STOCK', error: 'The kebab has just run out.' };
  // Refused from the first reading on, so there is no price that the review could fall back on,
  // and the notice takes its place.
  planFault(world, { path: QUOTE, kind: 'refuse', status: 422, next: 9, body });
  await open();
  expect(screen.getByText(NOT_NOW)).toBeTruthy();
  expect(screen.getByText('The kebab has just run out.')).toBeTruthy();
  expect(button('Edit basket')).toBeEnabled();
});

test('a dish that runs out during the review is named, and nothing is ordered until it is back', async () => {
  fillBasket();
  await open();
  const body = { code: 'OUT_OF_STOCK', error: 'The kebab has just run out.' };
  planFault(world, { path: QUOTE, kind: 'refuse', status: 422, body });
  // Makes the app read again what it has on screen. Here a price was already known, so the review
  // stays and only its button closes. The refusal is planned once, which is why a single "Retry"
  // then gets a real price.
  resetSessionQueries();
  await answers();
  expect(screen.getByText('The kebab has just run out.')).toBeTruthy();
  expect(button('Edit basket')).toBeEnabled();
  expect(button(PLACE)).toBeDisabled();
  await press('Retry');
  expect(button(PLACE)).toBeEnabled();
});

// Four shapes in which a server may wrap the same refusal. The last comes with status 200, so the
// status alone must not be taken for success. In each case the readable sentence has to be found,
// never the bare code.
test.each([
  ['with a code', 422, { code: 'STORE_CLOSED', error: 'The store has just closed.' }],
  ['with a code in place of the words', 422, { error: 'STORE_CLOSED', message: 'The store has just closed.' }],
  ['in words', 422, { error: { code: 422, message: 'The store has just closed.' } }],
  ['with a status of success', 200, { success: false, message: 'The store has just closed.' }],
])('the customer hears why the server has refused the order %s, and can order again', async (_, status, body) => {
  fillBasket();
  await open();
  planFault(world, { path: CONFIRM, kind: 'refuse', status, next: 2, body });
  await press(PLACE);
  expect(screen.getByText('The store has just closed.')).toBeTruthy();
  await press('OK');
  // Unlike a lost answer, such a refusal settles that no order was made, so there is nothing to
  // recover and the button opens again.
  expect(button(PLACE)).toBeEnabled();
});

// These two statuses do not settle whether an earlier attempt got through. The server's reason is
// shown together with the warning, and the attempt is kept as unconfirmed instead of being dropped
// as it is after a 422.
test.each([403, 409])('an order that is refused with %i says why, and may still exist', async (status) => {
  fillBasket();
  await open();
  const body = { code: 'CUSTOMER_SUSPENDED', error: 'Your account is on hold.' };
  planFault(world, { path: CONFIRM, kind: 'refuse', status, next: 2, body });
  await press(PLACE);
  expect(screen.getByText(/^Your account is on hold\.\s+Your order may already have been created/)).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Confirmation not received')).toBeTruthy();
});

/**
 * Returns the order unchanged, as only the write to the cached orders matters: it touches the list
 * without reading it from the server, and so must not count as a look.
 */
const cancelAnother = () => changeCachedOrder(queryClient, signedInSession() ?? fail(), 'order-1', (order) => order);

/**
 * The first confirmation reaches the server and only its answer is lost, so the order may have
 * been made after the customer looked. The empty list that she saw before is worth nothing from
 * then on.
 */
async function checkInVain() {
  planFault(world, { path: CONFIRM, kind: 'dropAnswer' });
  planFault(world, { path: CONFIRM, kind: 'drop', next: 9 });
  await press('Check it, and place it if it is missing');
  await press('OK');
}

/**
 * Keeps the repeated confirmation under way during the whole visit to the orders. An empty list
 * read meanwhile proves nothing, since the order could still be made a moment later.
 */
async function checkWhileTheyLook() {
  const letGo = holdBack(world, CONFIRM);
  // Taken right after `holdBack`, as the entry for the held request. It relies on the earlier
  // faults being used up, so that this one stands first.
  const [fault] = world.faults;
  await fireEvent.press(button('Check it, and place it if it is missing'));
  await fireEvent.press(button('View orders'));
  await act(() => jest.advanceTimersByTimeAsync(500));
  await act(readOrders);
  await act(async () => router.back());
  // Turned into a drop before it is let go, so that the held confirmation ends without an answer
  // and the attempt stays uncertain.
  Object.assign(fault ?? fail(), { kind: 'drop' });
  await act(async () => letGo());
}

// The first function of a row runs while the orders are open, the second after the return. Only a
// list that was read during the visit, with no confirmation sent during or after it, may lead to
// the offer; each row breaks one part of that.
test.each([
  ['another order was cancelled while the list could not be read', cancelAnother, async () => {}],
  ['the list arrived only after they had left it', async () => {}, readOrders],
  ['the confirmation was sent again after they had looked', readOrders, checkInVain],
  ['they looked while the confirmation was sent again', async () => {}, checkWhileTheyLook],
])('nobody is offered to order again when %s', async (_, atTheOrders, afterwards) => {
  fillBasket();
  await open();
  planFault(world, { path: CONFIRM, kind: 'drop', next: 2 });
  await press(PLACE);
  await press('OK');
  // An empty list is in the cache before the visit begins. It must not pass for a look at the
  // orders in any of the rows.
  await act(readOrders);
  await answers();
  await press('View orders');
  await act(atTheOrders);
  await act(async () => router.back());
  await answers();
  await act(afterwards);
  await answers();
  // Shows that the attempt is still open on the screen; without this, the missing offer could also
  // mean that the whole notice had gone.
  expect(button('View orders')).toBeTruthy();
  expect(screen.queryByText('It is not there, order again')).toBeNull();
});

test('a list of orders that was asked for before the order was made does not offer to order again', async () => {
  fillBasket();
  await open();
  const letGo = holdBack(world, '/api/customer/orders');
  const session = signedInSession() ?? fail();
  const queryKey = customerOrdersKey(session);
  // Sent before the order is placed and held until the customer is on the orders page. The list
  // then arrives at the right moment, but was asked for too early to show whether the order
  // exists.
  void queryClient.prefetchQuery({ queryKey, queryFn: () => listCustomerOrders(session) });
  // The server makes the order and the app does not hear of it; the second attempt gets lost
  // altogether. The offer to order again would lead to a duplicate here.
  planFault(world, { path: CONFIRM, kind: 'dropAnswer' });
  planFault(world, { path: CONFIRM, kind: 'drop' });
  await press(PLACE);
  await press('OK');
  await press('View orders');
  await act(async () => letGo());
  await answers();
  await act(async () => router.back());
  await answers();
  expect(button('View orders')).toBeTruthy();
  expect(screen.queryByText('It is not there, order again')).toBeNull();
});

test.each([
  ['has been placed', true, 'Order confirmed'],
  ['was refused', false, 'The order was not placed. You can place it now.'],
])('a person who has gone on hears that an order %s', async (_, isOpen, words) => {
  const store = fillBasket();
  await open('/');
  await goTo('/checkout');
  // Holds the confirmation while the customer goes home. The store is opened or closed before it
  // is let go, which decides whether the order is placed or refused.
  const letGo = holdBack(world, CONFIRM);
  await fireEvent.press(button(PLACE));
  await goTo('/');
  store.isOpen = isOpen;
  letGo();
  await answers();
  expect(screen.getByText(words)).toBeTruthy();
  // The news comes to the customer where she is; the usual step to the order's own page must not
  // be taken any more.
  expect(screen).toHavePathname('/');
});

test('a store that has closed says so, and nothing can be ordered', async () => {
  const store = fillBasket();
  store.isOpen = false;
  await open();
  expect(screen.getByText(/: The store is closed now\.$/)).toBeTruthy();
  expect(button(PLACE)).toBeDisabled();
});

test('while the wallet takes no payments, the review leads to the other ways to pay', async () => {
  fillBasket();
  world.gateway.isStopped = true;
  await open(BY_WALLET);
  expect(screen.getByText(/pay in cash on delivery/)).toBeTruthy();
  expect(button('Choose payment method')).toBeEnabled();
  // The basket is not the obstacle here, so the way out is another payment method and not a change
  // of the basket.
  expect(screen.queryByRole('button', { name: 'Edit basket' })).toBeNull();
});

test('a record that cannot be read pauses ordering instead of being written over', async () => {
  fillBasket();
  // The text cannot be read as an attempt, so it might stand for an order that is already made.
  // Ordering has to wait until the record can be read or is gone; "Retry" then looks at the
  // storage again.
  await storage.write(RECORD, 'broken');
  await open();
  expect(screen.getByText('Checkout recovery unavailable')).toBeTruthy();
  expect(button(PLACE)).toBeDisabled();
  await storage.remove(RECORD);
  await press('Retry');
  expect(button(PLACE)).toBeEnabled();
});

test('an order that was placed is no news above the next basket', async () => {
  fillBasket();
  await open();
  await press(PLACE);
  expect(screen.getByText('the way of the order')).toBeTruthy();
  await goTo('/checkout');
  expect(screen.getByText('Order confirmed')).toBeTruthy();
  // The news of the last order is welcome above an empty review, but would seem to speak of the
  // new products once there are some.
  fillBasket();
  await act(() => queryClient.invalidateQueries());
  await answers();
  expect(screen.queryByText('Order confirmed')).toBeNull();
  expect(button(PLACE)).toBeEnabled();
});

test('the basket is empty once its order is placed, also when it cannot be read again', async () => {
  fillBasket();
  await open();
  // From here on the app cannot learn from the server that the basket is empty. It has to empty
  // its own copy when the order is confirmed.
  planFault(world, { path: '/api/customer/cart', kind: 'drop', next: 99 });
  await press(PLACE);
  await goTo('/cart');
  expect(screen.getByText('Your basket is empty')).toBeTruthy();
});

test('whoever finds her last order again keeps the basket that she has filled since', async () => {
  fillBasket();
  await open();
  planFault(world, { path: CONFIRM, kind: 'dropAnswer' });
  planFault(world, { path: CONFIRM, kind: 'drop' });
  await press(PLACE);
  await press('OK');
  // The lost order was made from the first basket, and these products came after it. When the
  // check finds that order, the app must not empty the basket as it does after an ordinary
  // confirmation.
  fillBasket();
  await act(() => queryClient.invalidateQueries());
  await answers();
  // With every reading of the basket failing, a wrongly emptied copy would stay empty and be
  // noticed below.
  planFault(world, { path: '/api/customer/cart', kind: 'drop', next: 99 });
  await press('Check it, and place it if it is missing');
  expect(screen.getByText('the way of the order')).toBeTruthy();
  await goTo('/checkout');
  expect(button(PLACE)).toBeTruthy();
  expect(screen.queryByText('Your basket is empty')).toBeNull();
});

test('a store that closes while the order is read is named as the reason', async () => {
  const store = fillBasket();
  await open();
  store.isOpen = false;
  await press(PLACE);
  // The reason may stand in the dialog and on the review at once, so one or more matches are
  // accepted.
  expect(screen.getAllByText(/: The store is closed now\.$/).length).toBeGreaterThan(0);
  expect(screen.queryByText(/quote changed/)).toBeNull();
});

test('a price that rises by itself is announced once, and only a press after that agrees to it', async () => {
  const store = fillBasket();
  await open();
  const before = ordersOfLayla().length;
  // The first rise reaches the app by a reading of the price, and is announced without any order.
  // The second is known to the server alone when the button is pressed: its refusal is shown once,
  // the new price read after it adds no second dialog, and the next press places the one order.
  for (const product of store.products) product.priceMinor += 10_000_00;
  await act(() => queryClient.invalidateQueries({ queryKey: qk.customer.quote() }));
  await answers();
  expect(screen.getByText(/^The delivery quote changed or expired.+\s+Total now: \W*[\d,]+/)).toBeTruthy();
  expect(ordersOfLayla()).toHaveLength(before);
  await press('OK');

  // The server notices the new price before the app does, and only its refusal is shown.
  for (const product of store.products) product.priceMinor += 10_000_00;
  await press(PLACE);
  expect(screen.getAllByText(/^The delivery quote changed or expired/)).toHaveLength(1);
  await press('OK');
  expect(screen.queryByText(/^The delivery quote changed or expired/)).toBeNull();
  await press(PLACE);
  expect(ordersOfLayla()).toHaveLength(before + 1);
});

test('what has been reviewed can be ordered while it is read again, and when that fails', async () => {
  fillBasket();
  await open();
  const before = ordersOfLayla().length;
  const letGo = holdBack(world, QUOTE);
  // One reading is held back and one is lost. In both cases the price that the customer has
  // already reviewed still stands, so neither the button nor the review may give way to the notice
  // for a missing price.
  planFault(world, { path: QUOTE, kind: 'drop' });
  // As after a look at another app.
  resetSessionQueries();
  await settle();
  expect(button(PLACE)).toBeEnabled();
  letGo();
  await answers();
  resetSessionQueries();
  await answers();
  expect(screen.queryByText(NOT_NOW)).toBeNull();
  await press(PLACE);
  expect(ordersOfLayla()).toHaveLength(before + 1);
});

test('whoever came to the review on a dead line can order after one press of "Retry"', async () => {
  fillBasket();
  await open();
  // Price and basket each fail once. A single "Retry" has to read both again; if it renewed only
  // one, the button would stay closed.
  for (const path of [QUOTE, '/api/customer/cart']) planFault(world, { path, kind: 'drop' });
  await goTo(BY_WALLET);
  await press('Retry');
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test('whoever comes back to the review after the wallet offer has run out reads of no failure', async () => {
  fillBasket();
  await open(BY_WALLET);
  const letGo = holdBack(world, QUOTE);
  // The app's clock and the sandbox's are moved by the same hour, so that both sides agree that
  // the offer has run out.
  jest.setSystemTime(Date.now() + 60 * MINUTE);
  world.clock.moveBy(60 * MINUTE);
  resetSessionQueries();
  await settle();
  expect(screen.queryByText(NOT_NOW)).toBeNull();
  // An offer that has run out is no longer good to order by, unlike the price in the test of a
  // slow reading. The button closes until the new one arrives, but without a word of failure.
  expect(button('Review Sham Cash payment')).toBeDisabled();
  letGo();
  await answers();
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test('without a token for its price, a basket is only ordered once it has been read again', async () => {
  fillBasket();
  const { fetch } = globalThis;
  // Stands between the app and the sandbox, and removes the token and the route from each price. A
  // `Response` made by hand has an empty `url`, so the address of the real answer is put on it for
  // code that reads it.
  globalThis.fetch = async (input, init) => {
    const answer = await fetch(input, init);
    if (!answer.url.endsWith(QUOTE)) return answer;
    const { deliveryQuoteToken, deliveryRouteQuote, ...quote } = await answer.json();
    return Object.defineProperty(Response.json(quote), 'url', { value: answer.url });
  };
  await open();
  expect(button(PLACE)).toBeEnabled();
  fillBasket();
  // The basket has grown on the server, and the reading that would tell is held. Without a token,
  // nothing ties the press to the reviewed price, so no confirmation may be sent until the reading
  // is back and the change has been shown.
  const letGo = holdBack(world, '/api/customer');
  resetSessionQueries();
  await settle();
  await fireEvent.press(button(PLACE));
  await settle();
  expect(world.received.filter(({ path }) => path === CONFIRM)).toEqual([]);
  letGo();
  await answers();
  expect(screen.getByText(/^The basket has changed/)).toBeTruthy();
});

test('a basket that grows on another phone is announced before it can be ordered', async () => {
  fillBasket();
  await open();
  fillBasket();
  await act(() => queryClient.invalidateQueries({ queryKey: qk.customer.quote() }));
  await answers();
  expect(screen.getByText(/^The basket has changed/)).toBeTruthy();
});

test('an address that is changed on another phone is announced before anything is ordered to it', async () => {
  fillBasket();
  await open();
  // Changes the choice in the sandbox only, so the app meets an address that nobody chose on this
  // phone and has to announce it.
  world.chosenAddresses.set('customer-layla', findAddress(world, 'customer-layla', 'layla-work'));
  await act(() => queryClient.invalidateQueries({ queryKey: qk.customer.location() }));
  await answers();
  expect(screen.getByText(/^The delivery address has changed/)).toBeTruthy();
});

const ADDRESS = '/api/customer/location';
const WORK = /شارع الحمرا/;

/** Chooses another saved address on the way from the review, and comes back without waiting for anything. */
async function chooseWork() {
  await fireEvent.press(screen.getByLabelText('Change: Delivery address'));
  await answers();
  await fireEvent.press(screen.getByRole('radio', { name: WORK }));
  // Waits only briefly before going back, so that the review is met again while the choice or the
  // reading after it is still held.
  await settle();
  await act(async () => router.back());
  await answers();
}

test.each([
  ['her choice is on its way', 'POST'],
  ['the address is read again', 'GET'],
])('nothing is ordered to the address that the customer has just replaced, while %s', async (_, method) => {
  fillBasket();
  await open();
  const letGo = holdBack(world, ADDRESS, method);
  await chooseWork();
  // While the POST is held, the server has not accepted the choice and the review does not show it
  // yet. While the GET is held, the choice is accepted and shown already. The button stays closed
  // in both cases until the address is settled.
  expect(screen.queryByText(WORK) !== null).toBe(method === 'GET');
  expect(button(PLACE)).toBeDisabled();
  letGo();
  await answers();
  // The customer made this change herself, so it is no news to her, in contrast to a change on
  // another phone.
  expect(screen.queryByText(/^The delivery address has changed/)).toBeNull();
  await press(PLACE);
  expect(ordersOfLayla().at(-1)?.address).toMatchObject({ id: 'layla-work' });
});

test('on a slow line, the address is read beside the price, and holds nothing up in the middle of the review', async () => {
  fillBasket();
  await open('/');
  const letGo = holdBack(world, ADDRESS, 'GET');
  await goTo('/delivery-address');
  letGo();
  await settle();
  await goTo('/checkout');
  expect(button(PLACE)).toBeEnabled();
  // Forgets the requests of the way here, so that the half minute that follows counts alone. A
  // reading of the address in that time would close the button in the middle of the review.
  world.received.length = 0;
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(world.received.filter(({ path }) => path === ADDRESS)).toEqual([]);
});

test('a customer whose address cannot be read again orders to the one that she has chosen', async () => {
  fillBasket();
  await open();
  // Only the reading fails; the choice itself still gets through by POST. Its success has to be
  // enough to order to the new address.
  planFault(world, { path: ADDRESS, method: 'GET', kind: 'drop', next: 99 });
  await chooseWork();
  await press(PLACE);
  expect(ordersOfLayla().at(-1)?.address).toMatchObject({ id: 'layla-work' });
});

/**
 * Takes a basket to an open wallet payment and returns the sandbox's own object, not a copy. Tests
 * change its fields to play the wallet or another phone, and the app sees that at its next
 * reading. It fills the basket itself, so anything added before comes on top.
 */
async function openPayment() {
  fillBasket();
  await open(BY_WALLET);
  await press('Review Sham Cash payment');
  const [payment] = world.payments.collections;
  if (!payment) throw new Error('There is no payment.');
  return payment;
}

test('a payment by wallet is called off elsewhere, and the basket can be ordered again', async () => {
  const payment = await openPayment();
  expect(screen.queryByRole('button', { name: 'Review Sham Cash payment' })).toBeNull();
  endUnpaid(payment, world, 'CANCELLED');
  await press('Refresh payment status');
  expect(screen.getByText('Cancelled')).toBeTruthy();
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test('a customer who has cancelled the payment on its own page can order as soon as she is back', async () => {
  const payment = await openPayment();
  await press('View payment');
  endUnpaid(payment, world, 'CANCELLED');
  // The payment's page is a placeholder and reads nothing. This stands for the reading that would
  // have told the app of the cancellation; on the review, no further press may be needed.
  await act(() => queryClient.refetchQueries({ queryKey: qk.finance.payment() }));
  await act(async () => router.back());
  await answers();
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test('a customer whose payment was cancelled after the transfer is warned before paying for the basket again', async () => {
  const payment = await openPayment();
  payment.reportedAt = world.clock.text();
  // The app has to see the report once before the server takes it back. The warning at the end can
  // then rest only on what the app remembers, as the last answer speaks of no transfer.
  await press('Refresh payment status');
  // The wallet has not found the money.
  payment.reportedAt = null;
  endUnpaid(payment, world, 'CANCELLED');
  await press('Refresh payment status');
  expect(screen.getByText(/^You reported a transfer for this payment.* do not pay again/)).toBeTruthy();
});

test('a payment that runs out after a transfer stays until the customer has decided', async () => {
  const payment = await openPayment();
  payment.reportedAt = world.clock.text();
  endUnpaid(payment, world, 'EXPIRED');
  await press('Refresh payment status');
  // Gives any reading that repeats itself the time to clear the payment away. With a transfer
  // reported, only the customer may do that.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  await answers();
  expect(screen.getByText('Payment time expired')).toBeTruthy();
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
  expect(button('Review payment again')).toBeEnabled();

  await press('Give up this payment and order anew');
  await fireEvent.press(screen.getAllByText('Give up this payment and order anew').at(-1) ?? fail());
  await answers();
  expect(button('Review Sham Cash payment')).toBeEnabled();
  // Giving up makes no new payment; that takes a press of the button that has just come back.
  expect(world.payments.collections).toHaveLength(1);
});

test('a customer with the next basket reviews that one, although the last payment has arrived meanwhile', async () => {
  const payment = await openPayment();
  await goTo('/');
  payment.reportedAt = world.clock.text();
  // A minute after the report, the sandbox counts the money as found, which the status below
  // confirms. The app finds this out by itself while the next basket is on the screen.
  world.clock.moveBy(60_000);
  fillBasket();
  await goTo('/checkout');
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await answers();
  expect(payment.status).toBe('VERIFIED_PAID');
  // The confirmation would lead to the order if the customer were waiting for it. With new
  // products below, it only appears as news above them.
  expect(screen).toHavePathname('/checkout');
  expect(screen.getByText('Order confirmed')).toBeTruthy();
  expect(screen.getByText(/^The products below .* have not been ordered yet\.$/)).toBeTruthy();

  await press('View order');
  // Once all orders of the payment are refused, "Order confirmed" would be untrue and has to
  // vanish on the return.
  for (const { order } of payment.orders) move(world, order, 'REJECTED', 'MERCHANT');
  await act(async () => router.back());
  await answers();
  expect(screen.queryByText('Order confirmed')).toBeNull();
  await press(PLACE);
  expect(screen.getByText('the way of the order')).toBeTruthy();
  expect(ordersOfLayla().filter(({ paymentMethod }) => paymentMethod === 'SHAM_CASH').length).toBeGreaterThan(0);
});

test('a customer who leaves while a payment is confirmed is not pulled to its order', async () => {
  const payment = await openPayment();
  payment.reportedAt = world.clock.text();
  world.clock.moveBy(60_000);
  // The payment is already confirmed, but the app is still waiting for the basket when the
  // customer leaves. The step to the order must be decided by where she is after that wait, not by
  // where she was before it.
  const letGo = holdBack(world, '/api/customer/cart');
  await fireEvent.press(button('Refresh payment status'));
  await settle();
  expect(payment.status).toBe('VERIFIED_PAID');
  await act(async () => router.push('/orders'));
  letGo();
  await answers();
  expect(screen).toHavePathname('/orders');
  expect(screen.getByText('Order confirmed')).toBeTruthy();
});

const OPEN = /^This Sham Cash payment is still open\. You can order something else once it is confirmed or cancelled/;
const GIVE_UP = 'Give up this payment and order anew';

/** Opens one payment for the orders of two stores. */
async function openPaymentForTwo() {
  // `openPayment` adds a product of the usual store, so the one payment covers two orders.
  fillBasket('store-furn');
  return openPayment();
}

const CANCEL_PAYMENT = 'Request cancellation / refund review';
const CASH_INSTEAD = /want to pay in cash, cancel this payment\./;

test('whoever comes back to an open payment reads what it is for, and how to order something else', async () => {
  const payment = await openPaymentForTwo();
  fillBasket();
  await act(() => queryClient.invalidateQueries());
  await answers();
  // She has only just opened the payment and has not left the review, so she needs no explanation
  // yet. It appears when she comes back from elsewhere.
  expect(screen.queryByText(OPEN)).toBeNull();

  await goTo('/');
  await goTo('/checkout');
  expect(screen.queryByRole('button', { name: PLACE })).toBeNull();
  expect(screen.getByText(OPEN)).toBeTruthy();
  // The comma between the names proves that both stores are listed. After the first order is
  // cancelled, the pattern further down allows no comma, so just one name may be left.
  expect(screen.getByText(/^Order from: .+, .+ Delivery address: .*أوتوستراد المزة 14/)).toBeTruthy();
  expect(screen.getByText(CASH_INSTEAD)).toBeTruthy();
  expect(button(CANCEL_PAYMENT)).toBeEnabled();
  // With a transfer reported, money may be on its way. The advice to cancel and pay in cash, and
  // the button for it, have to go.
  payment.reportedAt = world.clock.text();
  await press('Refresh payment status');
  expect(screen.queryByText(CASH_INSTEAD)).toBeNull();
  expect(screen.queryByRole('button', { name: CANCEL_PAYMENT })).toBeNull();

  const [first] = payment.orders;
  if (first) move(world, first.order, 'CANCELLED', 'CUSTOMER');
  endUnpaid(payment, world, 'EXPIRED');
  await press('Refresh payment status');
  expect(screen.queryByText(OPEN)).toBeNull();
  expect(screen.getByText(/^To order something else, give up/)).toBeTruthy();
  expect(screen.getByText(/^Order from: [^,]+ Delivery address/)).toBeTruthy();
  await press('View payment');
  expect(screen.getByText('the payment')).toBeTruthy();
});

test('whoever would rather pay in cash cancels her open payment where she reads of it, and orders again', async () => {
  const payment = await openPayment();
  await goTo('/');
  fillBasket();
  await goTo('/checkout');
  await press(CANCEL_PAYMENT);
  await fireEvent.changeText(screen.getByLabelText(/^Reason/), 'I would rather pay in cash');
  await press('Submit cancellation request');
  // The cancellation is made from the review itself and has to reach the server, not just the
  // screen, before the same basket is ordered for cash.
  expect(payment.status).toBe('CANCELLED');
  expect(screen.getByText('Cancelled')).toBeTruthy();
  await press(PLACE);
  expect(screen.getByText('the way of the order')).toBeTruthy();
});

test('a payment that ran out is over once another phone has renewed and paid it for the store that is left', async () => {
  const payment = await openPaymentForTwo();
  const [cancelled, left] = payment.orders.map(({ order }) => order);
  if (!cancelled || !left) throw new Error('There are not two orders.');
  move(world, cancelled, 'CANCELLED', 'CUSTOMER');
  endUnpaid(payment, world, 'EXPIRED');
  restartOrder(left, 'CREATED', world);
  // The renewal is a new payment for the remaining order, linked to the old one by its id. The app
  // still follows the old payment, and has to get from there to the order that was paid, which the
  // stored record shows.
  openCollection(world, payment, [left], payment.id).reportedAt = world.clock.text();
  world.clock.moveBy(10_000);
  await press('Refresh payment status');
  expect(screen.getByText('Order confirmed')).toBeTruthy();
  expect(JSON.parse((await storage.read(RECORD)) ?? '')).toMatchObject({ orderId: left.id });
});

test.each([
  ['the only store', 1, false],
  ['one of two stores', 2, true],
])('after %s has refused a paid order, the customer can order again', async (_, count, goesOn) => {
  const payment = await (count === 1 ? openPayment() : openPaymentForTwo());
  await goTo('/');
  payment.reportedAt = world.clock.text();
  world.clock.moveBy(10_000);
  // Lets the sandbox handle what is due, so that the payment is confirmed before the store refuses
  // its order. Without it, the refusal would meet an order that is not paid yet.
  catchUp(world);
  const [refused, other] = payment.orders.map(({ order }) => order);
  if (refused) move(world, refused, 'REJECTED', 'MERCHANT');
  fillBasket();

  // While the basket cannot be read, the app knows that the payment is confirmed but leaves the
  // attempt unfinished: neither the explanation of an open payment nor the button to order
  // appears. Once the faults are cleared, the next refresh completes it.
  planFault(world, { path: '/api/customer/cart', kind: 'drop', next: 99 });
  await goTo('/checkout');
  await press('Refresh payment status');
  expect(screen.getAllByText('Payment confirmed')).toBeTruthy();
  expect(screen.queryByText(OPEN)).toBeNull();
  expect(screen.queryByRole('button', { name: PLACE })).toBeNull();
  world.faults.length = 0;
  await press('Refresh payment status');
  // With two stores, the other order goes on and is good news. With one, nothing will come, so the
  // customer gets a dialog to close and the record keeps `orderId` null.
  expect(screen.queryByText('Order confirmed') !== null).toBe(goesOn);
  expect(screen.queryByText(NOT_COMING) !== null).toBe(!goesOn);
  if (!goesOn) await press('OK');
  expect(button(PLACE)).toBeEnabled();
  expect(JSON.parse((await storage.read(RECORD)) ?? '')).toMatchObject({ orderId: other?.id ?? null });
});

const DO_NOT_PAY_AGAIN = /^If you have already sent the money, do not pay again/;

/** Lets the server give these answers about a payment and its only order, which it tells apart from one another. */
function tellOfPayment(payment: Collection, changes: object, fields: object) {
  // Starts from the sandbox's real answer, so that only the named fields are false. `fields` go to
  // the order within the payment and to the order's own path alike; `orders` stands last in the
  // merged collection, so `changes` cannot replace it.
  const answer = collectionAnswer(payment, world, { language: 'en', origin: 'https://server.example' });
  const orders = answer.collection?.orders.map((order) => ({ ...order, ...fields }));
  const id = orders?.[0]?.orderId;
  const say = (path: string, body: object) => planFault(world, { path, kind: 'refuse', status: 200, next: 99, body });
  const collection = { ...answer.collection, verifiedAt: world.clock.text(), ...changes, orders };
  say(`/api/customer/checkout/central/${payment.id}`, { ...answer, collection });
  say(`/api/customer/orders/${id}`, { id, ...fields });
}

// Each row gives the status of the payment, the fields of its order and the words expected. The
// two can disagree, for example a payment that is partly paid for an order that is cancelled, and
// the state of the order must then be enough to free the basket.
test.each([
  [
    'is paid, but its store let the time run out',
    'VERIFIED_PAID',
    { status: 'PENDING_STORE_CONFIRMATION', paymentStatus: 'PAID', storeDecisionState: 'TIMEOUT' },
    NOT_COMING,
  ],
  [
    'is cancelled, but its payment still waits for a part of the money',
    'PARTIALLY_PAID',
    { status: 'CANCELLED', paymentStatus: 'CANCELED' },
    'Cancelled',
  ],
  [
    'is cancelled, as its payment ran out',
    'EXPIRED',
    { status: 'CANCELLED', paymentStatus: 'CANCELED' },
    DO_NOT_PAY_AGAIN,
  ],
  [
    'is cancelled with its payment, as its store let the time run out',
    'CANCELLED',
    { status: 'CANCELLED', paymentStatus: 'CANCELED', storeDecisionState: 'TIMEOUT' },
    DO_NOT_PAY_AGAIN,
  ],
])('an order %s: the customer reads that, and can order again', async (_, status, fields, told) => {
  tellOfPayment(await openPayment(), { status }, fields);
  await press('Refresh payment status');
  expect(screen.getByText(told)).toBeTruthy();
  // A plain cancellation is told on the review and needs no answer. The other two messages come in
  // a dialog, which has to be closed before the button is looked for.
  if (told === 'Cancelled') expect(screen.queryByText(DO_NOT_PAY_AGAIN)).toBeNull();
  else await press('OK');
  expect(screen.queryByText('Order confirmed')).toBeNull();
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test('a paid order that the server cannot show does not hold the customer back', async () => {
  const payment = await openPayment();
  const id = payment.orders[0]?.order.id;
  // Planned before `tellOfPayment`, which plans an answer for the same path, so that the failure
  // is met first. The payment's own answer already names the order, and that has to suffice to
  // finish the attempt.
  planFault(world, { path: `/api/customer/orders/${id}`, kind: 'refuse', status: 500, next: 99 });
  tellOfPayment(payment, { status: 'VERIFIED_PAID' }, { status: 'PREPARING', paymentStatus: 'PAID' });
  await press('Refresh payment status');
  expect(JSON.parse((await storage.read(RECORD)) ?? '')).toMatchObject({ orderId: id });
});

test('a customer whose dinner has come can give up the payment that still waits for a part of its money', async () => {
  const payment = await openPayment();
  const order = { status: 'DELIVERED', paymentStatus: 'PARTIALLY_PAID' };
  tellOfPayment(payment, { status: 'PARTIALLY_PAID' }, order);
  await press('Refresh payment status');
  expect(screen.queryByRole('button', { name: GIVE_UP })).toBeNull();
  // The earlier answers would last for many more requests and hide the new ones. The only
  // difference afterwards is that the payment's time is up, and this is what makes giving up
  // possible.
  world.faults.length = 0;
  tellOfPayment(payment, { status: 'PARTIALLY_PAID', expiresAt: world.clock.text() }, order);
  await press('Refresh payment status');
  await press(GIVE_UP);
  await fireEvent.press(screen.getAllByText(GIVE_UP).at(-1) ?? fail());
  await answers();
  expect(button('Review Sham Cash payment')).toBeEnabled();
});

test.each([
  ['DISPUTED', 0, true],
  ['AWAITING_PROVIDER_CONFIRMATION', 0, false],
  ['CREATED', 0, false],
  ['CREATED', 31, true],
])('whether only giving up is left of a payment that is %s after %i minutes: %s', async (status, minutes, isLeft) => {
  const payment = await openPayment();
  // Moves the end of the payment back by the minutes of the row. With 0, a `CREATED` payment still
  // has its full time and can be paid; with 31, its end lies in the past and only giving up is
  // left. A `DISPUTED` one offers that even with time to spare.
  Object.assign(payment, { status, expiresAt: timeText(Date.parse(payment.expiresAt) - minutes * MINUTE) });
  await press('Refresh payment status');
  expect(screen.queryByRole('button', { name: GIVE_UP }) !== null).toBe(isLeft);
});

// Separates an answer that the payment is gone or unusable from a failure that says nothing about
// it. A lost line, a 503 or an HTML page with a 404 may pass, so giving up is not offered for
// them.
test.each([
  ['gone', { kind: 'refuse', status: 404 }, true],
  [
    'gone, with a status of success',
    { kind: 'refuse', status: 200, body: { success: false, error: 'Unknown.' } },
    true,
  ],
  ['damaged', { kind: 'refuse', status: 200, body: { success: true } }, true],
  ['out of reach', { kind: 'drop' }, false],
  ['kept by a server in trouble', { kind: 'refuse', status: 503 }, false],
  ['kept by a server that its proxy cannot find', { kind: 'html', status: 404 }, false],
] as const)('a payment that is %s: whether it can be given up', async (_, fault, canBeGivenUp) => {
  const payment = await openPayment();
  await goTo('/');
  // Without this, the review could go on showing the payment from the cache and would not depend
  // on the failed readings.
  await act(async () => queryClient.removeQueries({ queryKey: qk.finance.payment() }));
  const order = `/api/customer/orders/${payment.orders[0]?.order.id}`;
  // The order fails in the same way as its payment, so that the app cannot learn the outcome from
  // the order instead.
  for (const path of [`/api/customer/checkout/central/${payment.id}`, order]) {
    planFault(world, { path, next: 99, ...fault });
  }
  await goTo('/checkout');
  expect(screen.getByText(/^This payment is unavailable/)).toBeTruthy();
  expect(screen.queryByRole('button', { name: GIVE_UP }) !== null).toBe(canBeGivenUp);
  if (!canBeGivenUp) return;
  await press(GIVE_UP);
  // A missing payment does not prove that its order is gone, so the customer has to confirm once
  // more, knowing that.
  expect(screen.getByText(/^Its order may still arrive/)).toBeTruthy();
  await fireEvent.press(screen.getAllByText(GIVE_UP).at(-1) ?? fail());
  await answers();
  expect(button(PLACE)).toBeEnabled();
});
