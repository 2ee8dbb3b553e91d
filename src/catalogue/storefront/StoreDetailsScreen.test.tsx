/*
 * Runs the store screens on real routes against the sandbox server and checks both what the
 * customer reads and what the server holds. `open` signs a customer in and renders a path. A test
 * then changes `world` directly or plans a fault for a request path, and the screen learns of it
 * at its next request, caused by a press or by moving the timers on. The order matters: a fault
 * planned before `open` meets the first load, one planned afterwards meets a later read.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { storage } from '@/platform/storage';
import { plain } from '@/testing/plain';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerStoreFallback } from './CustomerStoreFallback';
import { StoreDetailsScreen } from './StoreDetailsScreen';
import { StoreReviewsScreen } from './StoreReviewsScreen';

/**
 * The server's data, set again before each test. Helpers therefore look things up when called and
 * do not keep them.
 */
let world: World;

async function open(path: string) {
  await signIn('customer', { locale: 'en' });
  // Routes where a test only has to arrive are a `place`, recognised by its text. The others are
  // the real screens.
  const screens = {
    '(customer)/index': place('the home'),
    '(customer)/store/index': CustomerStoreFallback,
    '(customer)/store/[storeId]/index': StoreDetailsScreen,
    '(customer)/store/[storeId]/reviews': StoreReviewsScreen,
    '(customer)/cart': place('the cart'),
    '(customer)/order-revision/[orderId]': place('the edited order'),
  };
  await renderRoutes(screens, { initialUrl: path });
  await settle();
}

const button = (name: string | RegExp) => screen.getByRole('button', { name });

async function closeDialog() {
  await press('OK');
  // Waits until the dialog has gone, and then until what stands below it has been read: nothing can be pressed before.
  for (const moment of [500, 1000]) await act(() => jest.advanceTimersByTimeAsync(moment));
}

/** Presses twice before the screen can be redrawn. */
async function pressTwice(name: string) {
  // Both calls use the handler of one render. A button that is disabled by the next render
  // therefore cannot stop the second call, and the screen has to guard against it in another way.
  const { onClick } = button(name).props;
  await act(async () => {
    onClick({ stopPropagation: () => undefined });
    onClick({ stopPropagation: () => undefined });
  });
  await settle();
}

/**
 * Long enough for the screen to read the store again without a press.
 */
async function halfAMinute() {
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
}

const yasmin = () => world.stores.find(({ id }) => id === 'store-yasmin') ?? fail('The store is gone.');
/**
 * A customer without a cart counts as having no lines.
 */
const linesInCart = () => world.carts.get('customer-layla')?.lines ?? [];

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('a menu is leafed through by page and by category, and the store is known by its reviews', async () => {
  await open('/store/store-souq');
  expect(screen.getByText('Ghouta rice, 250 g')).toBeTruthy();
  await press('Next page');
  expect(button('Page 2')).toBeSelected();
  expect(screen.queryByText('Ghouta rice, 250 g')).toBeNull();

  // Chosen while page 2 is on view. Page numbers count within a category, so the choice has to
  // start again at page 1.
  await press('Sugar', 'tab');
  expect(button('Page 1')).toBeSelected();
  expect(screen.getAllByText(/sugar/).length).toBeGreaterThan(5);

  await press(/^Customer reviews/);
  expect(screen.getByText('Published feedback from NOLTO Devid customers.')).toBeTruthy();
});

test('from a page that the menu no longer has, the way leads back to the first', async () => {
  // Answers the request for page 2 with a menu that has shrunk to 5 products, which at 9 a page
  // fill only one.
  const gone = { items: [], categories: [], page: 2, pageSize: 9, totalItems: 5, totalPages: 1 };
  await open('/store/store-souq');
  // Planned after the first page has been read, so it is the turn to page 2 that meets it.
  planFault(world, { path: '/api/customer/merchants/store-souq/products', kind: 'refuse', status: 200, body: gone });
  await press('Next page');
  expect(await screen.findByRole('button', { name: 'Page 1' })).toBeSelected();
  expect(screen.getByText('Ghouta rice, 250 g')).toBeTruthy();
});

test('what is on view stays when it cannot be read again, and a store that closes says so', async () => {
  await open('/store/store-yasmin');
  // Fails the refresh, not the first load, so there is a store on view that can be kept, with
  // products that can still be added.
  planFault(world, { path: '/api/customer/stores', kind: 'drop' });
  await halfAMinute();
  expect(await screen.findByText(/^This could not be refreshed/)).toBeTruthy();
  expect(button('Add to cart: Shish taouk')).toBeEnabled();

  // This refresh succeeds: it has to clear the notice of the failed one as well as show the new
  // state.
  yasmin().isOpen = false;
  await halfAMinute();
  expect(await screen.findByText('Closed')).toBeTruthy();
  expect(screen.queryByText(/^This could not be refreshed/)).toBeNull();
  expect(screen.getByText('No products are available right now.')).toBeTruthy();

  // A store that is no longer listed loses its whole product section, whereas a closed one keeps
  // it and says that it is empty.
  yasmin().isListed = false;
  await halfAMinute();
  expect(await screen.findByText('Ordering is currently unavailable for this store.')).toBeTruthy();
  expect(screen.queryByText('Products')).toBeNull();
});

test('products that could not be read are asked for again, and so is the cart', async () => {
  planFault(world, { path: '/api/customer/merchants/store-yasmin/products', kind: 'refuse' });
  planFault(world, { path: '/api/customer/cart', kind: 'drop' });
  await open('/store/store-yasmin');
  await screen.findByText('Unable to load products. Tap to retry.');
  await press('Unable to load products. Tap to retry.');
  // The menu is back after the retry, but nothing can be added while the state of the cart is
  // unknown.
  expect(screen.getByText('View cart - Cart unavailable')).toBeTruthy();
  expect(button('Add to cart: Shish taouk')).toBeDisabled();

  await press('Refresh');
  expect(screen.queryByText('View cart - Cart unavailable')).toBeNull();
  expect(button('Add to cart: Shish taouk')).toBeEnabled();
});

test('a product goes into the cart once, however often and with whatever luck it is added', async () => {
  await open('/store/store-yasmin');
  await press('Shish taouk');
  // The request breaks off, so the screen cannot tell whether the server took the product and may
  // only call it unconfirmed.
  planFault(world, { path: '/api/customer/cart/items', kind: 'drop' });
  await press('Add product');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');

  // With the attempt that broke off, this makes three requests to add the dish, and the cart must
  // still hold a quantity of 1.
  await pressTwice('Add product');
  expect(await screen.findByText('Added to cart')).toBeTruthy();
  await press('OK');
  expect(screen.queryByText('Cart unavailable')).toBeNull();
  expect(linesInCart()).toMatchObject([{ productId: 'yasmin-02', quantity: 1 }]);
  await press('View cart (1)');
  expect(screen.getByText('the cart')).toBeTruthy();
});

/**
 * The line that tells what the cart holds of a dish, such as "1 × Aleppo kebab · 73,500 SYP".
 */
const inCart = () => plain(screen.getByText(/^\d+ × /).props.children);

test('whoever meant to change a dish and has added another one reads how many there are now', async () => {
  await open('/store/store-yasmin');
  await press('Shish taouk');
  await press('Add product');
  await closeDialog();
  await press('Shish taouk');
  await fireEvent.press(screen.getByRole('checkbox', { name: /^Hummus/ }));
  await press('Add product');
  // Different extras make separate lines in the cart. The text below counts across both, so it
  // says 2 although each line holds one.
  expect(linesInCart()).toHaveLength(2);
  expect(inCart()).toMatch(/^2 × Shish taouk · /);
});

test('after an offer has ended while the customer chooses, the present price is shown', async () => {
  await open('/store/store-yasmin');
  await press('Aleppo kebab');
  expect(screen.getAllByText(/58,800/).length).toBeGreaterThan(0);
  // Ends the offers at the server's present time while the screen still shows the reduced 58,800.
  // The answer to adding has to bring the full 73,500, and the old price must be gone once the
  // dialog is closed.
  for (const offer of world.offers) offer.endsAt = world.clock.text();
  await press('Add product');
  expect(inCart()).toBe('1 × Aleppo kebab · 73,500 SYP');
  await press('OK');
  expect(screen.queryByText(/58,800/)).toBeNull();
});

const shishTaouk = () => yasmin().products.find(({ id }) => id === 'yasmin-02') ?? fail();

// The first value of each row only completes the test's name. The second changes the server's menu
// after the dish has been opened.
test.each([
  ['sells out', () => Object.assign(shishTaouk(), { isActive: false })],
  ['leaves the menu', () => yasmin().products.splice(yasmin().products.indexOf(shishTaouk()), 1)],
])('a dish that %s while the customer reads about it says so, and cannot be added', async (_, change) => {
  await open('/store/store-yasmin');
  await press('Shish taouk');
  change();
  await press('Add product');
  // Found twice while the dialog is open. After it closes, `getByText` accepts exactly one, so the
  // product itself must go on saying it.
  expect(screen.getAllByText('This product is currently unavailable')).toHaveLength(2);
  await closeDialog();
  expect(screen.getByText('This product is currently unavailable')).toBeTruthy();
  expect(button('Add product')).toBeDisabled();
});

/**
 * Ticks the hummus while it is still offered and then takes it off the server's menu, so the
 * screen holds a choice that the server will refuse.
 */
async function chooseHummusThatRunsOut() {
  await open('/store/store-yasmin');
  await press('Shish taouk');
  await fireEvent.press(screen.getByRole('checkbox', { name: /^Hummus/ }));
  const dish = shishTaouk();
  const [sides] = dish.extras.addOns ?? [];
  const withoutHummus = { ...sides, choices: sides?.choices.filter(({ name }) => name.en !== 'Hummus') };
  dish.extras = { ...dish.extras, addOns: [withoutHummus as NonNullable<typeof sides>] };
}

test('an extra that runs out while the customer chooses is named, and the dish can be ordered without it', async () => {
  await chooseHummusThatRunsOut();
  await press('Add product');
  expect(plain(screen.getByText(/^No longer available/).props.children)).toMatch(/^No longer available: Hummus\./);
  await closeDialog();
  await press('Add product');
  expect(screen.getByText('Added to cart')).toBeTruthy();
  // `toMatchObject` compares arrays by length too, so the single `OPTION` also proves that no
  // extra was ordered.
  expect(linesInCart()).toMatchObject([{ productId: 'yasmin-02', selections: [{ kind: 'OPTION' }] }]);
});

test('a customer whose choices are refused reads what the server says where the menu does not come', async () => {
  await chooseHummusThatRunsOut();
  // Counts requests as they reach the server, so one whose answer is held back is included.
  const menusRead = () => world.received.filter(({ path }) => path.endsWith('/products')).length;
  const before = menusRead();
  // Keeps back the answers about the store, the menu among them, until `letGo` is called. Adding
  // to the cart is answered as usual.
  const letGo = holdBack(world, '/api/customer/merchants');
  await press('Add product');
  // The screen waits for the new menu to name the missing extra, but not without end: after three
  // seconds the server's own message has to be there.
  await act(() => jest.advanceTimersByTimeAsync(3000));
  expect(screen.getByText('Something you chose has run out.')).toBeTruthy();
  await closeDialog();
  // Pressed while the first request for the menu is still open. This press has to wait for the
  // same answer, which then names the extra.
  await press('Add product');
  letGo();
  await settle();
  expect(screen.getByText(/^No longer available/)).toBeTruthy();
  // If every press asked for the menu anew, an impatient customer on a slow line would never see one.
  expect(menusRead()).toBe(before + 1);
});

test('from the dishes of an offer, one press leads to all that the store sells', async () => {
  // An offer on single products covers only part of the menu, so the count of dishes can grow when
  // the offer is left. Comparing the two counts keeps the test free of fixed numbers.
  const offer = world.offers.find(({ storeId, appliesTo }) => storeId === 'store-hatab' && appliesTo === 'PRODUCT');
  await open(`/store/store-hatab?promotionId=${offer?.id}`);
  expect(screen.getByText(offer?.title.en ?? '')).toBeTruthy();
  const countOfDishes = () => screen.getAllByRole('button', { name: /^Add to cart: / }).length;
  const inOffer = countOfDishes();
  await press('All products');
  expect(screen.queryByText(offer?.title.en ?? '')).toBeNull();
  expect(countOfDishes()).toBeGreaterThan(inOffer);
});

/**
 * An empty menu still counts as one page.
 */
const noProducts = { items: [], categories: [], page: 1, pageSize: 9, totalItems: 0, totalPages: 1 };

// The server can say that an offer is over in three ways: by status, by a refusal inside a
// successful answer, or by an empty list. Each has to lead to the same result.
test.each([
  ['is not found', 404, { error: 'There is no such offer.' }],
  ['is refused', 200, { success: false, error: 'This offer has ended.' }],
  ['has no products', 200, noProducts],
])('the link of an offer that %s any more leads to the whole menu', async (_, status, body) => {
  planFault(world, { path: '/api/customer/merchants/store-yasmin/products', kind: 'refuse', status, body });
  await open('/store/store-yasmin?promotionId=over');
  expect(screen.getByRole('button', { name: 'Add to cart: Shish taouk' })).toBeTruthy();
});

test.each([
  // The first page is then read once more.
  ['a later page', 'Next page', 'button', { status: 200, body: noProducts, next: 2 }],
  ['a category', 'Sugar', 'tab', { status: 404 }],
])('an offer that ends while %s of it is on view gives way to the menu', async (_, name, role, answer) => {
  await open('/store/store-souq?promotionId=over');
  await press(name, role);
  // Planned once the page or category is on view, so the refresh is what meets the end of the
  // offer. With `next: 2` the empty answer serves both the later page and the first one, before
  // the menu without the offer is read.
  planFault(world, { path: '/api/customer/merchants/store-souq/products', kind: 'refuse', ...answer });
  await press('Refresh');
  expect(screen.getAllByRole('button', { name: /^Add to cart: / }).length).toBeGreaterThan(5);
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
});

test('a store that does not deliver to the customer shows its dishes, and why none can be added', async () => {
  const home = world.addresses.find(({ id }) => id === 'layla-home');
  // Moves the customer's home out of the store's delivery area. If the address were not found,
  // nothing would change and the expectations below would fail.
  Object.assign(home ?? {}, { latitude: 36.2, longitude: 37.13 });
  await open('/store/store-yasmin');
  await press('Shish taouk');
  expect(screen.getAllByText('The store does not deliver to your address.')).toHaveLength(2);
  expect(button('Add product')).toBeDisabled();
});

describe('for an order that is being changed', () => {
  // The link names the order and the version of it that the customer was editing. Both are passed
  // on with the product.
  const revision = '/store/store-yasmin?revisionOrderId=o1&revisionExpectedUpdatedAt=v1';
  const handedOver = () => storage.read('nolto:customer-order-revision-product:v1:o1');

  // The storage is not part of `world`, so a product handed over by one test would otherwise be
  // found by the next.
  beforeEach(() => storage.remove('nolto:customer-order-revision-product:v1:o1'));

  test('a product is handed over once, and the cart stays as it is', async () => {
    await open(revision);
    await press('Shish taouk');
    await pressTwice('Add product');
    expect(screen.getByText('the edited order')).toBeTruthy();
    expect(JSON.parse((await handedOver()) ?? '')).toMatchObject({
      orderId: 'o1',
      storeId: 'store-yasmin',
      expectedUpdatedAt: 'v1',
      item: { productId: 'yasmin-02', quantity: 1 },
    });
    // The product goes to the edited order through the storage, so the server's cart must not
    // receive it as well.
    expect(linesInCart()).toEqual([]);
  });

  test('a customer who has left meanwhile is not brought back', async () => {
    await open(revision);
    await press('Shish taouk');
    // Gets the promise's `resolve`, which lets the test decide when the write to the storage ends.
    let write = () => {};
    const slowly = new Promise<void>((resolve) => {
      write = resolve;
    });
    jest.spyOn(storage, 'write').mockReturnValueOnce(slowly);
    await press('Add product');
    expect(button('Return to edited order')).toBeDisabled();
    // The customer leaves while the write is pending, and only then does it end. Its completion
    // must not open the edited order over the home screen.
    await act(async () => router.push('/'));
    await act(async () => write());
    expect(screen.getByText('the home')).toBeTruthy();
  });

  test('without the version of the order nothing is handed over, and the customer can leave', async () => {
    // Leaves out `revisionExpectedUpdatedAt`, without which the product cannot be tied to a
    // version of the order.
    await open('/store/store-yasmin?revisionOrderId=o1');
    await press('Shish taouk');
    await press('Add product');
    expect(screen.getByText('Cart unavailable')).toBeTruthy();
    expect(await handedOver()).toBeNull();
    await press('OK');
    await press('Close');
    await press('Return to edited order');
    expect(screen.getByText('the edited order')).toBeTruthy();
  });
});

test('a link to no store in particular lists them all', async () => {
  // Closes the store so that the label of its row, looked up below, shows that the status is part
  // of it.
  yasmin().isOpen = false;
  planFault(world, { path: '/api/customer/stores', kind: 'drop' });
  await open('/store');
  expect(await screen.findByText('Unable to load stores')).toBeTruthy();
  await press('Retry');
  await press('Yasmin al-Sham, Closed');
  expect(screen.getByText('No products are available right now.')).toBeTruthy();
});

test('a link that names the store as a parameter leads there', async () => {
  await open('/store?storeId=store-qasioun');
  // A name given as a string must match in full. A row of the list would be called "Qasioun
  // Bakery, " and its status, so this button proves that the redirect took place.
  expect(button('Qasioun Bakery')).toBeTruthy();
});
