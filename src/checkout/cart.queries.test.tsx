/*
 * Mounts the basket hooks in an otherwise empty screen and runs them against a sandbox server
 * whose state the tests read and alter directly. Each render publishes the hooks through `basket`;
 * `run` starts changes on it and collects how they ended. Most tests then compare two sides:
 * `shown`, which is what the screen got from the cache, and `held`, which is what the server has.
 * Planned faults and held answers create the lost, late and malformed replies between the two. The
 * sandbox is connected anew before each test, so helpers look up products and orders when they are
 * called.
 */
import { act } from '@testing-library/react-native';
import { customerScope } from '@/accounts/useCustomer';
import { useAuth } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { isRefusal } from '@/ui/commands/commandFailure';
import { addLine } from '../../sandbox/checkout/carts';
import { configure } from '../../sandbox/checkout/lines';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import { createRandom } from '../../sandbox/server/random';
import type { Sandbox } from '../../sandbox/server/sandbox';
import {
  useAddCustomerCartItem,
  useClearCustomerCart,
  useCustomerBackendCart,
  useRemoveCustomerCartItem,
  useReorderCustomerCart,
  useUpdateCustomerCartItem,
} from './cart.queries';

let sandbox: Sandbox;
/**
 * Replaced at each render, so tests read `basket` again inside each callback. A copy taken before
 * a change would still hold the old data.
 */
let basket: ReturnType<typeof useBasket>;

/**
 * The `mutateAsync` forms return promises that reject on failure, which is what lets `run` report
 * an error as a result.
 */
function useBasket() {
  const { data, isError, refetch } = useCustomerBackendCart();
  return {
    auth: useAuth(),
    cart: { data, isError, refetch },
    add: useAddCustomerCartItem().mutateAsync,
    update: useUpdateCustomerCartItem().mutateAsync,
    remove: useRemoveCustomerCartItem().mutateAsync,
    clear: useClearCustomerCart().mutateAsync,
    reorder: useReorderCustomerCart().mutateAsync,
  };
}

/**
 * The assignment during render is the whole purpose: it carries hook results out to the tests.
 */
function BasketScreen() {
  basket = useBasket();
  return null;
}

/** What each change ended with: its basket, or its failure. */
async function run(...changes: (() => Promise<unknown>)[]): Promise<unknown[]> {
  // All changes are started in the same tick, in the order given, so two arguments mean two
  // overlapping presses. `allSettled` keeps one failure from hiding the other's result, and the
  // results keep the order of the arguments.
  let results: unknown[] = [];
  await act(async () => {
    const settled = await Promise.allSettled(changes.map((change) => change()));
    results = settled.map((result) => (result.status === 'fulfilled' ? result.value : result.reason));
  });
  await settle();
  return results;
}

/**
 * Gives pairs of product and amount, or undefined as long as no basket has been read.
 */
const shown = () => basket.cart.data?.items.map(({ productId, qty }) => [productId, qty]);
/**
 * The same pairs from the server's side, so that both can be compared directly. It is undefined
 * while the server has no basket for the customer.
 */
const held = () =>
  sandbox.world.carts.get('customer-layla')?.lines.map(({ productId, quantity }) => [productId, quantity]);

/** Products without choices, all of one store. */
function products() {
  // The first match is taken, so repeated calls within a test give the same two products. They
  // need no extras because they are added without any choices.
  const store = sandbox.world.stores.find(({ isOpen }) => isOpen);
  const plain = store?.products.filter(({ isActive, extras }) => isActive && Object.keys(extras).length === 0) ?? [];
  const [one, other] = plain;
  if (!store || !one || !other) throw new Error('The market has no store with two plain products.');
  return { store, one, other };
}

/** Adds a product on another device of the same customer. */
function changeElsewhere(product = products().other): void {
  // Writes into the server's state without a request, so the cached basket and its version fall
  // behind. Without an existing basket nothing happens, so tests add a line first. A product that
  // is already there gains one piece, such as 3 becoming 4.
  const cart = sandbox.world.carts.get('customer-layla');
  if (cart) addLine(cart, products().store.id, configure(product, 100, 1, {}), sandbox.world.clock);
}

/** The server does what it is asked at once, but its answers to one method wait until they are released. */
function holdAnswers(method: string) {
  // `arrived` tells the test that the server has answered, and `release` lets the answer through.
  // Once released, later answers to that method pass without waiting.
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  const { promise: arrived, resolve: arrive } = Promise.withResolvers<void>();
  const { fetch } = globalThis;
  globalThis.fetch = async (...request) => {
    const answer = await fetch(...request);
    if (request[1]?.method !== method) return answer;
    // Has to come before the wait: a test that releases only after `arrived` would otherwise hang.
    arrive();
    await released;
    return answer;
  };
  return { arrived, release };
}

beforeEach(async () => {
  sandbox = connectSandbox();
  // Emptied before the screen is mounted, so that its first read finds no lines. Signing in also
  // comes first, since the basket is read only for a customer.
  sandbox.world.carts.clear();
  await signIn('customer', { locale: 'en' });
  await renderRoutes({ index: BasketScreen }, { initialUrl: '/' });
  await settle();
});

test('the basket follows each change, and so does all that was computed from it', async () => {
  const { one, other } = products();
  const scope = customerScope(basket.auth.user);
  // The last part of each key stands beyond the scope, because the command removes and invalidates
  // by the beginning of the key.
  const intent = ['customer-payment-intent', ...scope, 'quote'];
  const quote = ['customer-checkout-quote', ...scope, 'COD'];
  const refused = ['customer-checkout-quote', ...scope, 'SHAM_CASH'];
  expect(shown()).toEqual([]);

  await run(() => basket.add({ productId: one.id, quantity: 2 }));
  await run(() => basket.add({ productId: other.id }));
  expect(shown()).toEqual([
    [one.id, 2],
    [other.id, 1],
  ]);

  // No screen observes these three entries, so they are inactive. That matters for the refused
  // quote: only inactive ones are removed, while the usable quote stays and is merely marked as
  // out of date.
  queryClient.setQueryData(intent, {});
  queryClient.setQueryData(quote, { checkoutAvailable: true });
  queryClient.setQueryData(refused, { checkoutAvailable: false, reason: 'A dish has run out.' });
  const [first, second] = basket.cart.data?.items ?? [];
  await run(() => basket.update({ itemId: first?.id ?? '', quantity: 5 }));
  expect(queryClient.getQueryData(intent)).toBeUndefined();
  expect(queryClient.getQueryState(quote)?.isInvalidated).toBe(true);
  expect(queryClient.getQueryData(refused)).toBeUndefined();

  await run(() => basket.remove(second?.id ?? ''));
  expect(shown()).toEqual([[one.id, 5]]);
  await run(() => basket.clear());
  expect(shown()).toEqual([]);
});

// Both presses start before either answer is in, so the second is decided on a basket that the
// first one is about to change.
test('two quick changes both count', async () => {
  const { one, other } = products();
  const results = await run(
    () => basket.add({ productId: one.id }),
    () => basket.add({ productId: other.id }),
  );
  expect(results).toMatchObject([{ supported: true }, { supported: true }]);
  expect(shown()).toEqual(held());
  expect(shown()).toEqual([
    [one.id, 1],
    [other.id, 1],
  ]);
});

test('lines stay where they are when the server lists the changed one last, and a new one stands below', async () => {
  const { store, one, other } = products();
  const third = store.products.find(
    ({ id, isActive, extras }) => isActive && ![one.id, other.id].includes(id) && Object.keys(extras).length === 0,
  );
  await run(() => basket.add({ productId: one.id }));
  await run(() => basket.add({ productId: other.id }));
  // Only the server's order is turned round. `firstLine` still finds the first product, because it
  // reads the cached basket.
  sandbox.world.carts.get('customer-layla')?.lines.reverse();
  await run(() => basket.update({ itemId: firstLine(), quantity: 2 }));
  expect(shown()).toEqual([
    [one.id, 2],
    [other.id, 1],
  ]);

  if (third) changeElsewhere(third);
  // Turned round again before the read, so the expected order can come only from what was shown
  // before, with the unknown line put last.
  sandbox.world.carts.get('customer-layla')?.lines.reverse();
  await run(() => basket.cart.refetch());
  expect(shown()).toEqual([
    [one.id, 2],
    [other.id, 1],
    [third?.id, 1],
  ]);
});

test('a change goes together with what was changed elsewhere, unless that was the same line', async () => {
  const { one, other } = products();
  await run(() => basket.add({ productId: one.id }));
  // The line to be changed still holds 1 both in the cached and in the newer basket, so
  // `stillHolds` allows the change despite the newer version.
  changeElsewhere(other);
  const itemId = basket.cart.data?.items[0]?.id ?? '';
  await run(() => basket.update({ itemId, quantity: 3 }));
  expect(held()).toEqual([
    [one.id, 3],
    [other.id, 1],
  ]);

  // Now the same line goes from 3 to 4 behind the customer's back. The decision was made about 3,
  // so it ends in a conflict, and the screen shows 4. The next press is decided about 4 and goes
  // through.
  changeElsewhere(one);
  expect(await run(() => basket.update({ itemId, quantity: 2 }))).toMatchObject([{ status: 409 }]);
  expect(shown()).toEqual([
    [one.id, 4],
    [other.id, 1],
  ]);
  await run(() => basket.update({ itemId, quantity: 2 }));
  expect(held()).toContainEqual([one.id, 2]);
});

test('a conflict stays a conflict when the basket cannot be read again', async () => {
  await run(() => basket.add({ productId: products().one.id }));
  changeElsewhere();
  // Emptying has no `stillHolds`, so the change elsewhere is a conflict. The fault hits the read
  // that follows; its network error must not replace the 409. It covers one read, so the next one
  // can bring the basket up to date.
  planFault(sandbox.world, { path: '/api/customer/cart', method: 'GET', kind: 'drop', next: 1 });
  expect(await run(() => basket.clear())).toMatchObject([{ status: 409 }]);
  expect(shown()).toEqual(held());
});

/** An order of the customer whose store is open. */
function pastOrder() {
  const order = sandbox.world.orders.find(
    ({ customerId, storeId }) =>
      customerId === 'customer-layla' && sandbox.world.stores.some(({ id, isOpen }) => id === storeId && isOpen),
  );
  if (!order) throw new Error('The customer has no order that can be repeated.');
  return order;
}

/** `gifts` are listed with the order, and do not come into the basket. */
function reorder(gifts: { productId: string }[] = []) {
  // The version is taken at the moment of the press. Gifts are used only to judge whether the
  // order came in; the request itself carries just the order and the version.
  const { id, lines } = pastOrder();
  const expectedCartUpdatedAt = basket.cart.data?.updatedAt ?? null;
  return basket.reorder({ orderId: id, items: [...lines, ...gifts], expectedCartUpdatedAt });
}

/**
 * Looked up at each press. While reads fail the cached basket stays, so a repeated press names the
 * same line and has the same intent.
 */
const firstLine = () => basket.cart.data?.items[0]?.id ?? '';
const linesOf = ({ lines }: ReturnType<typeof pastOrder>) =>
  lines.map(({ productId, quantity }) => [productId, quantity]);

/**
 * Name, method, press and the expected lines for the first product. The last two are functions
 * because the table is built before any sandbox exists.
 */
type Change = [string, string, () => Promise<unknown>, (id: string) => unknown];
// The server makes the change, but its answer is lost and reads fail, so two presses end in a
// network error. The third can read the basket and finds the change made. For the added product
// that is 1 + 2 = 3; sending it again would give 5.
test.each<Change>([
  ['an added product', 'POST', () => basket.add({ productId: products().one.id, quantity: 2 }), (id) => [[id, 3]]],
  ['a quantity', 'PATCH', () => basket.update({ itemId: firstLine(), quantity: 4 }), (id) => [[id, 4]]],
  ['a removed line', 'DELETE', () => basket.remove(firstLine()), () => []],
  ['an emptied basket', 'DELETE', () => basket.clear(), () => []],
  ['a repeated order', 'POST', () => reorder(), () => linesOf(pastOrder())],
  ['a repeated order with a gift', 'POST', () => reorder([{ productId: 'gift' }]), () => linesOf(pastOrder())],
])('%s counts once, although neither its answer nor the look after it came back', async (_, method, change, after) => {
  const { faults, received } = sandbox.world;
  await run(() => basket.add({ productId: products().one.id }));
  // Marks where the setup ends, since its own addition is a POST too.
  const before = received.length;
  planFault(sandbox.world, { path: '/api/customer', method, kind: 'dropAnswer' });
  planFault(sandbox.world, { path: '/api/customer/cart', method: 'GET', kind: 'drop', next: 99 });
  expect(await run(change)).toMatchObject([{ code: 'NETWORK' }]);
  expect(await run(change)).toMatchObject([{ code: 'NETWORK' }]);

  // Empties the server's own list in place, which ends the reads that would still have failed.
  faults.length = 0;
  expect(await run(change)).toMatchObject([{ supported: true }]);
  expect(received.slice(before).filter((request) => request.method === method)).toHaveLength(1);
  expect(held()).toEqual(after(products().one.id));
  expect(shown()).toEqual(held());
});

test('the basket is shown as it is once the network is back, without a press', async () => {
  const { id } = products().one;
  planFault(sandbox.world, { path: '/api/customer/cart', method: 'POST', kind: 'dropAnswer' });
  planFault(sandbox.world, { path: '/api/customer/cart', method: 'GET', kind: 'drop', next: 99 });
  await run(() => basket.add({ productId: id }));
  // Time is simulated, so this runs the waits between attempts while reads still fail. The server
  // already holds the line, but the screen cannot know it yet.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  // The last failure has to arrive before the wait for the next try begins.
  await settle();
  expect(shown()).toEqual([]);

  sandbox.world.faults.length = 0;
  await act(() => jest.advanceTimersByTimeAsync(31_000));
  await settle();
  expect(shown()).toEqual([[id, 1]]);
});

test('a change that never arrived is made by the next press', async () => {
  // The basket is already cached and needs no read first, so the addition itself meets this fault
  // and does not reach the server.
  planFault(sandbox.world, { path: '/api/customer/cart', kind: 'drop' });
  const { id } = products().one;
  expect(await run(() => basket.add({ productId: id }))).toMatchObject([{ code: 'NETWORK' }]);
  expect(held()).toEqual([]);
  await run(() => basket.add({ productId: id }));
  expect(shown()).toEqual([[id, 1]]);
});

test('an older answer that arrives late does not bring the old basket back', async () => {
  const late = holdAnswers('GET');
  // Not awaited, because it cannot finish before the release. Settling lets the server answer with
  // the empty basket before the addition is made.
  const reading = basket.cart.refetch();
  await settle();
  await run(() => basket.add({ productId: products().one.id }));
  late.release();
  await run(() => reading);
  expect(shown()).toEqual([[products().one.id, 1]]);
});

// Renewing the session of the same customer must not count as a change of session, which would
// reject the addition.
test('a change during the renewal of the session counts', async () => {
  const results = await run(
    () => basket.auth.refreshProfile(),
    () => basket.add({ productId: products().one.id }),
  );
  expect(results).toMatchObject([{ role: 'customer' }, { supported: true }]);
  expect(shown()).toEqual([[products().one.id, 1]]);
});

test('who signs out meanwhile leaves no basket behind', async () => {
  const answer = holdAnswers('POST');
  const leave = async () => {
    // By now the server has made the change. Signing out begins before the answer is released, so
    // the answer meets a session that is ending. Awaiting the sign-out first could hang, as a POST
    // of its own would be held too.
    await answer.arrived;
    const leaving = basket.auth.logout();
    answer.release();
    await leaving;
  };
  const results = await run(() => basket.add({ productId: products().one.id }), leave);
  expect(results).toMatchObject([{ code: 'SESSION_CHANGED' }, undefined]);
  // An entry may remain in the cache as long as it has no data.
  expect(queryClient.getQueriesData({ queryKey: ['customer-cart'] }).filter(([, data]) => data)).toEqual([]);
});

// An unknown line makes the command read the basket again. It is still not there, so there is no
// line version to send, and the change fails before any PATCH goes out.
test('a line that the basket does not hold is not changed', async () => {
  const before = sandbox.world.received.filter(({ method }) => method === 'PATCH').length;
  expect(await run(() => basket.update({ itemId: 'gone', quantity: 2 }))).toMatchObject([
    { message: 'expectedUpdatedAt is required before changing the cart.' },
  ]);
  expect(sandbox.world.received.filter(({ method }) => method === 'PATCH')).toHaveLength(before);
});

// A 404 becomes data with `supported: false`, not an error of the read.
test('a server without baskets is no failure', async () => {
  planFault(sandbox.world, { path: '/api/customer/cart', kind: 'refuse', status: 404 });
  await run(() => basket.cart.refetch());
  expect(basket.cart.data).toMatchObject({ supported: false });
});

// An empty answer counts as a basket without lines or version. Adding still works, since it
// accepts a missing version where changing a line does not.
test.each([200, 204])('a customer whose basket is answered with nothing and status %i can fill it', async (status) => {
  planFault(sandbox.world, { path: '/api/customer/cart', kind: 'refuse', status, body: null });
  await run(() => basket.cart.refetch());
  expect(basket.cart).toMatchObject({ isError: false, data: { supported: true, items: [] } });
  const { id } = products().one;
  await run(() => basket.add({ productId: id }));
  expect(shown()).toEqual([[id, 1]]);
});

test('a change that is answered with no more than a word does not empty the basket', async () => {
  const { one, other } = products();
  await run(() => basket.add({ productId: one.id }));
  // Puts the server ahead of the cache. Taking the word for a basket would show no lines, and
  // keeping the cached one would miss this product, so only a new read can match.
  changeElsewhere(other);
  planFault(sandbox.world, {
    path: '/api/customer/cart',
    method: 'POST',
    kind: 'refuse',
    status: 200,
    body: { message: 'Done' },
  });
  await run(() => basket.add({ productId: other.id }));
  expect(shown()).toEqual(held());
});

test('a page in place of the basket does not empty it', async () => {
  const { one } = products();
  await run(() => basket.add({ productId: one.id }));
  // The status reports success, so only the content can reveal that this is no basket. The read
  // fails and the earlier data stays.
  planFault(sandbox.world, { path: '/api/customer/cart', kind: 'html', status: 200 });
  await run(() => basket.cart.refetch());
  expect(basket.cart.isError).toBe(true);
  expect(shown()).toEqual([[one.id, 1]]);
});

test('90 additions on a bad network while the session is renewed: none is lost, doubled or wrongly called refused', async () => {
  const { faults } = sandbox.world;
  // The named seed gives the same sequence in each run, so a failure can be repeated.
  const random = createRandom('a bad day');
  const goWrong = () =>
    random.pick([
      () => planFault(sandbox.world, { path: '/api', kind: 'drop' }),
      () => planFault(sandbox.world, { path: '/api', kind: 'dropAnswer', next: random.between(1, 3) }),
      () => planFault(sandbox.world, { path: '/api/customer/cart', kind: 'html', status: 502 }),
      () => planFault(sandbox.world, { path: '/api/customer/cart', kind: 'refuse', status: 401 }),
      () => planFault(sandbox.world, { path: '/api/auth/refresh', kind: 'drop' }),
    ])();
  const { id: productId } = products().one;
  // Only one product is added, so the first line holds the whole count, and a basket without lines
  // counts as 0.
  const inBasket = () => Number(held()?.[0]?.[1] ?? 0);
  const onView = () => Number(shown()?.[0]?.[1] ?? 0);

  for (let wanted = 1; wanted <= 90; wanted += 1) {
    // Presses until one succeeds or the screen shows the wanted amount. The second way out matters
    // when a press reports failure but a later read shows it was made: another press would then be
    // a new addition.
    for (let isTold = false; !isTold && onView() < wanted; ) {
      if (random.chance(0.6)) goWrong();
      const checks = random.chance(0.2) ? [() => basket.auth.refreshProfile()] : [];
      const [outcome] = await run(() => basket.add({ productId }), ...checks);
      isTold = !(outcome instanceof Error);
      // A refusal claims that nothing was changed, so the server must still be below the wanted
      // amount.
      if (!isTold && isRefusal(outcome)) expect(inBasket()).toBeLessThan(wanted);
      // Otherwise unused faults stay and pile up for the next press.
      if (random.chance(0.5)) faults.splice(0);
    }
    // Checked after each addition: a smaller number means one was lost, a larger one that it was
    // doubled.
    expect(inBasket()).toBe(wanted);
  }
});
