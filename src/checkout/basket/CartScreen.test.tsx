/*
 * Drives the basket screen against a sandbox server: the tests put lines straight into the
 * server's cart, open the route and press buttons by their accessible names. What the customer
 * sees is checked on the screen, and what really changed is read from the server's cart and its
 * log of requests. A line added before `open` is part of the first read, while one added later is
 * a change that the phone does not know of. The clock is moved by hand, so the pauses and time
 * limits of the change queue pass only when a test says so.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { addLine, type Cart } from '../../../sandbox/checkout/carts';
import { configure, usualConfiguration } from '../../../sandbox/checkout/lines';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CartScreen } from './CartScreen';

const CART = '/api/customer/cart';

/**
 * The server's world holds this same cart object, so a line put in by `add` is on the server at
 * once, without a request that would show up in `changes`.
 */
let world: World;
let cart: Cart;

/**
 * Adds one piece of the store's first active product with options and returns its English name, to
 * look for on the screen. Further calls for the same store raise the same line: three calls leave
 * one line of quantity 3.
 */
function add(storeId: string) {
  const store = world.stores.find(({ id }) => id === storeId);
  const product = store?.products.find(({ isActive, extras }) => isActive && extras.options);
  if (!store || !product) throw new Error('The store has nothing with choices.');
  addLine(cart, store.id, configure(product, product.priceMinor, 1, usualConfiguration(product)), world.clock);
  return product.name.en;
}

async function open() {
  await signIn('customer', { locale: 'en' });
  const screens = { '(customer)/cart': CartScreen, '(customer)/store/[storeId]': place('the store') };
  await renderRoutes(screens, { initialUrl: '/cart' });
  await pass(500);
}

async function pass(ms: number) {
  await act(() => jest.advanceTimersByTimeAsync(ms));
  await settle();
}

/**
 * The 500 ms are longer than the 300 ms for which the queue waits for more presses, so a single
 * press has been sent when this returns. They are shorter than the 4,500 ms of the undo offer,
 * which is still there to be pressed.
 */
async function press(name: string | RegExp) {
  await fireEvent.press(screen.getByRole('button', { name }));
  await pass(500);
}

/**
 * Only what an undone removal has to restore, so a line that was added again can be compared with
 * the one before.
 */
const held = () => cart.lines.map(({ productId, quantity, selections }) => ({ productId, quantity, selections }));
const changes = () => world.received.filter(({ path, method }) => path.startsWith(CART) && method !== 'GET');

beforeEach(() => {
  ({ world } = connectSandbox());
  cart = { id: 'cart-customer-layla', updatedAt: null, lines: [] };
  world.carts.set('customer-layla', cart);
});

test('a basket that cannot be read is not said to be empty', async () => {
  const name = add('store-yasmin');
  planFault(world, { path: CART, method: 'GET', kind: 'drop', next: 99 });
  await open();
  expect(screen.getByText('We could not load your basket.')).toBeTruthy();
  expect(screen.queryByText('Your basket is empty')).toBeNull();

  // Ends the planned fault, so the read that Retry starts can succeed.
  world.faults.length = 0;
  await press('Retry');
  expect(screen.getByText(name)).toBeTruthy();
});

test('five quick presses are one change', async () => {
  add('store-yasmin');
  await open();
  for (let times = 0; times < 5; times += 1) {
    await fireEvent.press(screen.getByRole('button', { name: /^Increase/ }));
    await act(() => jest.advanceTimersByTimeAsync(150));
  }
  expect(screen.getByText('6')).toBeTruthy();
  // The queue looks every 300 ms whether the wanted quantity has changed. The fifth press comes at
  // 600 ms and is noticed at 900, so the one request leaves at 1,200 ms, within the 1,250 that
  // have passed after this line.
  await pass(500);
  expect(held()).toMatchObject([{ quantity: 6 }]);
  expect(changes()).toHaveLength(1);
});

test('what was taken out comes back as it was, if the customer says so in time', async () => {
  const name = add('store-yasmin');
  await open();
  const before = held();
  // The line holds one piece, so one step down makes it 0, which is sent as a removal.
  await press(/^Decrease/);
  expect(held()).toEqual([]);
  expect(screen.getByText('Your basket is empty')).toBeTruthy();
  expect(screen.getByText(`Removed ${name}`)).toBeTruthy();
  await press('Undo');
  expect(held()).toEqual(before);
  expect(screen.queryByText('Undo')).toBeNull();

  await press(/^Decrease/);
  await pass(4_500);
  expect(screen.queryByText('Undo')).toBeNull();
});

test('a basket that was changed on another phone is shown as it is, with a word about it', async () => {
  add('store-yasmin');
  await open();
  // The server now holds 3 while the phone still shows 1. The press asks for 2, is refused, and
  // the basket is read again, so 3 is shown and not 2 or 4.
  add('store-yasmin');
  add('store-yasmin');
  await press(/^Increase/);
  expect(screen.getByText(/^The basket changed/)).toBeTruthy();
  expect(held()).toMatchObject([{ quantity: 3 }]);
  expect(screen.getByText('3')).toBeTruthy();
  await press('OK');
  await press(/^Increase/);
  expect(held()).toMatchObject([{ quantity: 4 }]);
});

test('a basket whose store has closed says so two steps before it would be ordered', async () => {
  add('store-yasmin');
  for (const store of world.stores) store.isOpen = false;
  await open();
  expect(screen.getByText(/: The store is closed now\.$/)).toBeTruthy();
});

test('a basket for which the server gives no price says why, and leaves the way on open', async () => {
  add('store-yasmin');
  const body = { code: 'OUT_OF_STOCK', error: 'The kebab has just run out.' };
  await open();
  expect(screen.queryByText('This order cannot be placed now')).toBeNull();
  planFault(world, { path: '/api/customer/checkout/quote', kind: 'refuse', status: 422, next: 9, body });
  await press(/^Increase/);
  expect(screen.getByText('The kebab has just run out.')).toBeTruthy();
  expect(screen.queryByText(/^Remaining amounts are calculated/)).toBeNull();
  // An obstacle does not block the way on. Only a basket without lines disables this button.
  expect(screen.getByRole('button', { name: /^Continue to delivery/ })).toBeEnabled();
});

test('what stood in the way is no longer named once it has been taken out, however slow the line', async () => {
  add('store-yasmin');
  add('store-nawfara');
  for (const store of world.stores) store.isOpen = store.id === 'store-yasmin';
  await open();
  expect(screen.getByText(/: The store is closed now\.$/)).toBeTruthy();
  // With the new quote held back, the phone has only the old one, which still names the closed
  // store. The obstacle has to go because that quote no longer matches the lines, not because a
  // better one has come.
  const letGo = holdBack(world, '/api/customer/checkout/quote');
  // The last of these buttons belongs to the line that was added second, whose store is closed.
  await fireEvent.press(screen.getAllByRole('button', { name: /^Decrease/ }).at(-1) ?? fail());
  await pass(500);
  expect(held()).toHaveLength(1);
  expect(screen.queryByText(/: The store is closed now\.$/)).toBeNull();
  letGo();
  await pass(500);
  expect(screen.queryByText('This order cannot be placed now')).toBeNull();
});

const OUT_OF_REACH = { available: false, unavailableReason: 'OUT_OF_DELIVERY_RANGE' };

test.each([
  ['completes only with the address', { checkoutAvailable: true }, false],
  ['completes only with the address, as the order', { checkoutAvailable: false, reason: 'ADDRESS_REQUIRED' }, false],
  ['cannot complete for her address', { checkoutAvailable: false, deliveryAddress: { id: 'layla-home' } }, true],
  ['cannot complete for a dish that does not go there', { checkoutAvailable: false, items: [OUT_OF_REACH] }, true],
])('whether the basket leads to the address, for a price that the server %s', async (_, answer, isBlamed) => {
  add('store-yasmin');
  const body = { pricing: { subtotal: 500, pricingComplete: false }, ...answer };
  // With status 200 the planned body arrives as an ordinary answer, so the screen has to judge its
  // content and not an error.
  planFault(world, { path: '/api/customer/checkout/quote', kind: 'refuse', status: 200, next: 9, body });
  await open();
  expect(screen.queryByRole('button', { name: 'Edit delivery address' }) !== null).toBe(isBlamed);
  expect(screen.queryByText(/^Remaining amounts are calculated/) !== null).toBe(!isBlamed);
  for (const obstacle of ['This order cannot be placed now', /Not available now/]) {
    expect(screen.queryByText(obstacle)).toBeNull();
  }
});
