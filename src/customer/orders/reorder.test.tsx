/*
 * Exercises `useCustomerReorder` through two small buttons, inside rendered routes that talk to a
 * sandbox server. The setup picks a past order, gives its customer an empty basket, signs in and
 * renders; `world`, `cart` and `past` are replaced for the next test. Tests then damage the
 * sandbox or hold back an answer, press a button, and compare the sandbox's own basket with the
 * order. Since `cart` and `past` are live objects of that sandbox, a change to them is a change on
 * the server, which the app sees only with its next read.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Pressable, Text } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Product, Store } from '../../../sandbox/catalogue/stores';
import { addLine, type Cart } from '../../../sandbox/checkout/carts';
import type { Order } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { useOrders } from './orders.queries';
import { useCustomerReorder } from './reorder';

let world: World;
/**
 * The same object that is registered in `world.carts`, so assertions read the server's basket and
 * not the app's cached copy.
 */
let cart: Cart;
let past: { order: Order; store: Store; products: Product[] };

function PreviousOrder() {
  const order = useOrders().data?.find(({ id }) => id === past.order.id);
  const { reorder, pending } = useCustomerReorder();
  if (!order) return null;
  // Does not wait for the result. The second button calls this twice within one event, before a
  // render could disable anything, so only the lock inside the hook can stop the second run.
  const press = () => void reorder(order);
  return (
    <>
      <Pressable role="button" disabled={pending} onPress={press}>
        <Text>Reorder</Text>
      </Pressable>
      <Pressable role="button" onPress={() => [press, press].map((again) => again())}>
        <Text>Reorder, pressed twice</Text>
      </Pressable>
    </>
  );
}

/** An order with chosen extras, whose store is open and still has everything. */
function findPastOrder() {
  for (const order of world.orders.filter(({ customerId }) => customerId === 'customer-layla')) {
    const store = world.stores.find(({ id, isOpen }) => isOpen && id === order.storeId);
    const products = order.lines.flatMap(({ productId }) => store?.products.find(({ id }) => id === productId) ?? []);
    // `some` is false for an empty list, so an order whose products are all gone is passed over.
    // The tests about extras need at least one product with options.
    const isOffered = products.every(({ isActive }) => isActive) && products.some(({ extras }) => extras.options);
    if (store && isOffered) return { order, store, products };
  }
  throw new Error('The customer has no order that can be repeated.');
}

/**
 * Compares products and quantities in the order of the lines. Sizes and extras are left out, so a
 * test about those has to look at `selections` itself.
 */
const inBasket = () => cart.lines.map(({ productId, quantity }) => [productId, quantity]);
const inOrder = () => past.order.lines.map(({ productId, quantity }) => [productId, quantity]);

async function press(name: string): Promise<void> {
  await fireEvent.press(screen.getByText(name));
  // A dialog takes this long to fade out.
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

beforeEach(async () => {
  ({ world } = connectSandbox());
  // Needs the new `world`, and has to run before rendering: `PreviousOrder` looks for this order's
  // id.
  past = findPastOrder();
  cart = { id: 'cart', updatedAt: null, lines: [] };
  world.carts.set('customer-layla', cart);
  await signIn('customer', { locale: 'en' });
  // The button screen stands at `/`. Names in parentheses are route groups and no part of the
  // address, so `/offers` opens `(customer)/offers`.
  const screens = {
    index: PreviousOrder,
    '(customer)/cart': place('the cart'),
    '(customer)/offers': place('the offers'),
  };
  await renderRoutes(screens, { initialUrl: '/' });
  await settle();
});

test('two quick presses fill the basket once and open it', async () => {
  await press('Reorder, pressed twice');
  expect(inBasket()).toEqual(inOrder());
  expect(screen.getByText('the cart')).toBeTruthy();
  // Counts requests as well, because the basket alone would not show a second request that the
  // server had turned down.
  expect(world.received.filter(({ path }) => path.endsWith('/reorder'))).toHaveLength(1);
});

/** Some servers do not say in one text what was chosen with a dish. */
async function loseFingerprints() {
  const { fetch } = globalThis;
  globalThis.fetch = async (...request) => {
    // Calls the `fetch` that was installed before, then renames the key in the raw text, so
    // fingerprints vanish at any depth. Each answer must hold JSON, or the parsing throws. A
    // response built by hand has an empty `url`, and the property is therefore defined again with
    // the original one.
    const answer = await fetch(...request);
    const body = (await answer.text()).replaceAll('"selectionFingerprint"', '"unknown"');
    return Object.defineProperty(Response.json(JSON.parse(body), { status: answer.status }), 'url', {
      value: answer.url,
    });
  };
  // The orders were already read with fingerprints during the setup. Without this second read, the
  // screen would go on using them.
  await act(() => queryClient.invalidateQueries());
  await settle();
}

/** The order lists a free piece, which is not in the basket. */
async function addGift() {
  // `slice` makes a copy, so the loop ends after one line although it pushes to the list it came
  // from. Lines A, B become A, B and a free A.
  for (const line of past.order.lines.slice(0, 1)) past.order.lines.push({ ...line, unitMinor: 0 });
  past.order.updatedAt = world.clock.version(past.order.updatedAt);
  await act(() => queryClient.invalidateQueries());
  await settle();
}

test.each([
  ['', async () => {}],
  [' on a server without fingerprints', loseFingerprints],
  [', also without its gift', addGift],
])('a basket that still holds the order is opened as it is%s', async (_, arrange) => {
  // Fills the basket before `arrange` runs, so the gift is added to the order only. `holdsOrder`
  // must then ignore the free piece to find the order complete.
  for (const line of past.order.lines) addLine(cart, past.order.storeId, line, world.clock);
  const before = inBasket();
  await arrange();
  await press('Reorder');
  expect(inBasket()).toEqual(before);
  expect(screen.getByText('the cart')).toBeTruthy();
});

test('the same dishes without their extras do not count as the order, also on a server without fingerprints', async () => {
  const plain = past.order.lines.map((line) => ({ ...line, selections: [] }));
  for (const line of plain) addLine(cart, past.order.storeId, line, world.clock);
  await loseFingerprints();
  await press('Reorder');
  // The plain lines have no selections and add nothing to this list. It equals that of the order
  // only if the refill took place, and took place once.
  expect(cart.lines.flatMap(({ selections }) => selections)).toEqual(
    past.order.lines.flatMap(({ selections }) => selections),
  );
});

test('an order whose products are not in the list fills the basket once, although the answer is lost', async () => {
  const { id, storeId } = past.order;
  // The order is listed without its lines, which makes `prepare` read its details before it
  // compares it with the basket.
  const body = [{ id, storeId, status: 'DELIVERED' }];
  planFault(world, { path: '/api/customer/orders', method: 'GET', kind: 'refuse', status: 200, body });
  await act(() => queryClient.invalidateQueries());
  await settle();
  // The server carries out the request and only its answer is lost. The basket must end up with
  // the order once, not twice.
  planFault(world, { path: '/api/customer/orders', method: 'POST', kind: 'dropAnswer' });
  await press('Reorder');
  expect(screen.getByText('the cart')).toBeTruthy();
  expect(inBasket()).toEqual(inOrder());
});

test('a customer who has gone on to another screen meanwhile stays there', async () => {
  const letGo = holdBack(world, `/api/customer/orders/${past.order.id}/reorder`);
  await press('Reorder');
  await act(async () => router.push('/offers'));
  // Still empty, which shows that the customer left while the request was being held back.
  expect(inBasket()).toEqual([]);
  letGo();
  await settle();
  expect(inBasket()).toEqual(inOrder());
  expect(screen.getByText('the offers')).toBeTruthy();
});

/** Puts products of another store into the basket. */
function fillBasket() {
  const other = world.orders.find(({ storeId }) => storeId !== past.store.id);
  // Without such an order there are no lines to loop over, so the empty store id is not used.
  for (const line of other?.lines ?? []) addLine(cart, other?.storeId ?? '', line, world.clock);
}

test('a customer who has left the screen is not asked about the basket, which stays as it is', async () => {
  fillBasket();
  const before = inBasket();
  // Holds back the read of the basket, so the customer is gone before the hook learns that another
  // store's products are in it. It then shows a toast in place of the question.
  const letGo = holdBack(world, '/api/customer/cart', 'GET');
  await press('Reorder');
  await act(async () => router.push('/offers'));
  letGo();
  await settle();
  expect(screen.queryByText('Replace your current cart?')).toBeNull();
  expect(screen.getByText(/your basket is as it was/)).toBeTruthy();
  expect(inBasket()).toEqual(before);
});

test('the products of another store are replaced only when the customer says so', async () => {
  fillBasket();
  const before = inBasket();
  await press('Reorder');
  expect(screen.getByText('Replace your current cart?')).toBeTruthy();
  // The dialog joins the store's name with an order reference in one text, so a part of the text
  // has to match.
  expect(screen.getByText(new RegExp(past.store.name.en))).toBeTruthy();
  await press('Cancel');
  expect(inBasket()).toEqual(before);

  // Cancelling must also release the lock on presses, or this second attempt would do nothing.
  await press('Reorder');
  await press('Continue');
  expect(inBasket()).toEqual(inOrder());
  expect(screen.getByText('the cart')).toBeTruthy();
});

const goWrong = (path: string, kind: 'drop' | 'refuse', status?: number) => planFault(world, { path, kind, status });

const notSent = 'This was not sent, and nothing has changed. Try again.';

// Each case gives the expected title, a description and a function that does the damage. They are
// functions because `past` and `world` are not set yet when the table is built.
test.each([
  ['Store closed', 'the store is closed', () => Object.assign(past.store, { isOpen: false })],
  [
    'Store closed',
    'the store is missing in the lists',
    () => planFault(world, { path: '/api/customer/stores', kind: 'refuse', status: 200, body: [], next: 2 }),
  ],
  [
    'Store closed',
    'the page of the store is gone',
    () => goWrong(`/api/customer/merchants/${past.store.id}/products`, 'refuse', 404),
  ],
  [
    'This store cannot accept orders from your current area yet.',
    'the store is open and does not deliver to the address',
    () => {
      const outOfRangeReason = "This store can't accept orders from your current area.";
      // The store is open, so it passes the check for closed stores and reaches
      // `storefrontNotice`. The expected title is worded differently from this reason, so the
      // server's text is not what is looked for.
      const body = [{ id: past.store.id, name: 'Store', isOpen: true, canOrder: false, outOfRangeReason }];
      planFault(world, { path: '/api/customer/stores', kind: 'refuse', status: 200, body });
    },
  ],
  ['Unable to reorder', 'a product is sold out', () => Object.assign(past.products[0] ?? {}, { isActive: false })],
  [notSent, 'the basket cannot be read', () => goWrong('/api/customer/cart', 'drop')],
  [notSent, 'the store cannot be read', () => goWrong('/api/customer/stores', 'drop')],
  [
    'Unable to update cart',
    'the basket has changed meanwhile',
    () => goWrong(`/api/customer/orders/${past.order.id}/reorder`, 'refuse', 409),
  ],
])('"%s" when %s, and the next press works', async (title, _, breakIt) => {
  breakIt();
  await press('Reorder');
  expect(await screen.findByText(title)).toBeTruthy();
  expect(inBasket()).toEqual([]);

  // Undoes the damage done to the objects. The planned faults need no undoing, as the first press
  // has used them up.
  past.store.isOpen = true;
  for (const product of past.products) product.isActive = true;
  await press('OK');
  await press('Reorder');
  expect(inBasket()).toEqual(inOrder());
});

test('an order is repeated although the menu lists no sizes and extras', async () => {
  // Only ids are left. A product that says nothing about its availability must still count as
  // offered.
  const products = past.products.map(({ id }) => ({ id }));
  const path = `/api/customer/merchants/${past.store.id}/products`;
  planFault(world, { path, kind: 'refuse', status: 200, body: products });
  await press('Reorder');
  expect(inBasket()).toEqual(inOrder());
});

test('the server says that an extra has run out, and the order is not repeated without it', async () => {
  // The products stay active, so the hook's own check lets the order pass and the refusal has to
  // come from the server.
  for (const product of past.products) product.extras = { ...product.extras, options: [] };
  await press('Reorder');
  expect(screen.getByText('Something you chose has run out.')).toBeTruthy();
  expect(inBasket()).toEqual([]);
});
