/*
 * Runs the payment screen with its routes and queries against a sandbox server, whose state the
 * tests change through `world`. `beforeEach` builds a new world with a filled basket, and `open`
 * then signs in, renders the routes and waits for the reads. What a test changes before `open` is
 * part of the first answers. What it changes later happens while the customer is choosing.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, useLocalSearchParams } from 'expo-router';
import { Text } from 'react-native';
import { queryClient, resetSessionQueries } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { addLine } from '../../../sandbox/checkout/carts';
import { configure, usualConfiguration } from '../../../sandbox/checkout/lines';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CartScreen } from '../basket/CartScreen';
import type { ShamCashMode } from '../shamCash';
import { CardEntryScreen } from './CardEntryScreen';
import { PaymentScreen } from './PaymentScreen';

let world: World;

/**
 * Looked up anew on each call, because `world` is replaced before each test and a kept store would
 * belong to an old one.
 */
function store() {
  const found = world.stores.find(({ id }) => id === 'store-yasmin');
  if (!found) throw new Error('The store is gone.');
  return found;
}

const Workspace = () => (
  <WorkspaceTabs
    tabs={[{ route: 'index', title: 'Home', icon: 'home' }]}
    hiddenRoutes={['payment', 'card-entry', 'checkout', 'delivery-address', 'cart']}
    barHeight={70}
    spaceBelow={8}
  />
);

/**
 * Puts the `open` parameter on the screen, so that a test can tell which part of the address form
 * was asked for. Without the parameter it reads `address, as it is`.
 */
function AddressForm() {
  const { open: part = 'as it is' } = useLocalSearchParams();
  return <Text>{`address, ${part}`}</Text>;
}

async function open(path: string, cart = place('the basket')) {
  await signIn('customer', { locale: 'en' });
  const screens = {
    '(customer)/_layout': Workspace,
    '(customer)/index': place('the home'),
    '(customer)/payment': PaymentScreen,
    '(customer)/card-entry': CardEntryScreen,
    '(customer)/checkout': place('the review'),
    '(customer)/delivery-address': AddressForm,
    '(customer)/cart': cart,
  };
  await renderRoutes(screens, { initialUrl: path });
  // A button ignores a second press within a second, even one of the next test.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await answers();
}

/**
 * The reads follow one another: a price is asked for only when the address is known, and the
 * wallet's price only when the wallet is chosen. Several turns let such a chain finish.
 */
async function answers() {
  for (let turn = 0; turn < 4; turn += 1) await settle();
}

const choice = (name: string | RegExp) => screen.getByRole('radio', { name });
const next = (name: string | RegExp) => screen.getByRole('button', { name });

// The basket starts with one active product in its usual configuration. If the store had no active
// product, the basket would stay empty and no error would be thrown here.
beforeEach(() => {
  ({ world } = connectSandbox());
  const cart = { id: 'cart-customer-layla', updatedAt: null, lines: [] };
  world.carts.set('customer-layla', cart);
  const product = store().products.find(({ isActive }) => isActive);
  if (product) {
    addLine(cart, 'store-yasmin', configure(product, product.priceMinor, 1, usualConfiguration(product)), world.clock);
  }
});

// No mode is picked by hand here. A press on the wallet takes the mode that the offer has
// selected, which is how FULL_SHAM_CASH gets into the address of the review.
test('a way to pay is chosen for the review, and is still chosen after going back', async () => {
  await open('/payment');
  expect(choice('Pay on delivery')).toBeChecked();
  for (const name of [/^Credit or debit card/, /^Apple Pay/, /^PayPal/]) expect(choice(name)).toBeDisabled();

  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  expect(choice('Pay with Sham Cash')).toBeChecked();
  await fireEvent.press(next('Review Sham Cash payment'));
  expect(screen).toHavePathnameWithParams('/checkout?paymentMethod=SHAM_CASH&shamCashMode=FULL_SHAM_CASH');
  await act(async () => router.back());
  await answers();
  expect(choice('Pay with Sham Cash')).toBeChecked();
});

test('a wallet that is stopped while the customer chooses says so, and she can pay in cash', async () => {
  await open('/payment');
  // Stopped only after the offer has been read, so the wallet is still listed, and the refusal
  // arrives with the wallet's own price.
  world.gateway.isStopped = true;
  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  expect(screen.getByText(/^Sham Cash takes no payments at the moment/)).toBeTruthy();
  expect(next('Review Sham Cash payment')).toBeDisabled();
  await fireEvent.press(choice('Pay on delivery'));
  await answers();
  expect(screen.queryByText(/^Sham Cash takes no payments at the moment/)).toBeNull();
  expect(next('Review cash-on-delivery order')).toBeEnabled();
});

test('a second press on the wallet keeps the way in which it pays', async () => {
  const inFull = 'Payment and delivery mode: Products and delivery electronically';
  await open('/payment');
  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  await fireEvent.press(next(inFull));
  await fireEvent.press(next('Products electronically · delivery in cash'));
  await answers();
  // The wallet is already chosen, so this press keeps the mode in use and does not return to the
  // one that the offer has selected.
  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  await fireEvent.press(next('Review Sham Cash payment'));
  const inParts = '/checkout?paymentMethod=SHAM_CASH&shamCashMode=SHAM_CASH_PRODUCTS_CASH_DELIVERY';
  expect(screen).toHavePathnameWithParams(inParts);

  await act(async () => router.back());
  await answers();
  // Coming from cash is different: the press on the wallet then takes the selected mode again, so
  // the split payment gives way to the full one.
  for (const way of ['Pay on delivery', 'Pay with Sham Cash']) {
    await fireEvent.press(choice(way));
    await answers();
  }
  expect(next(inFull)).toBeTruthy();
});

test('the wallet stays chosen when the basket changes, in a way that its operator allows', async () => {
  await open('/payment', CartScreen);
  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  // From here on the operator allows the split payment only, while the stored choice is still the
  // full one. The new offer no longer lists that mode, so the screen falls back on the selected
  // one.
  const cashAtDoor: ShamCashMode[] = ['SHAM_CASH_PRODUCTS_CASH_DELIVERY'];
  world.gateway.policies.set(store().tenantId, { allowedModes: cashAtDoor, selectedModes: cashAtDoor, updatedAt: '' });
  await act(async () => router.navigate('/cart'));
  await answers();
  await fireEvent.press(next(/^Increase/));
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await answers();
  await act(async () => router.navigate('/payment'));
  await answers();
  await fireEvent.press(next('Review Sham Cash payment'));
  expect(screen).toHavePathnameWithParams(
    '/checkout?paymentMethod=SHAM_CASH&shamCashMode=SHAM_CASH_PRODUCTS_CASH_DELIVERY',
  );
});

// 11 * 60_000 milliseconds are 11 minutes, enough for the cash price to run out. An age of 0
// leaves the clock where it is, and the quotes are removed from the cache instead.
test.each([
  ['has run out', 11 * 60_000],
  ['was never read', 0],
])('whoever has paid by wallet can pay either way while the price in cash %s', async (_, age) => {
  await open('/payment', CartScreen);
  await fireEvent.press(choice('Pay with Sham Cash'));
  await answers();
  world.clock.moveBy(age);
  await act(async () => router.navigate('/cart'));
  await answers();
  if (age === 0) queryClient.removeQueries({ queryKey: qk.customer.quote() });
  // The price without a method is asked for first.
  planFault(world, { path: '/api/customer/checkout/quote', kind: 'drop' });
  // With the cash price lost, the wallet's price alone tells which ways to pay are open.
  await act(async () => router.back());
  await answers();
  expect(choice('Pay with Sham Cash')).toBeChecked();
  expect(next('Review Sham Cash payment')).toBeEnabled();

  await fireEvent.press(choice('Pay on delivery'));
  await answers();
  expect(choice('Pay on delivery')).toBeChecked();
  expect(choice('Pay with Sham Cash')).toBeEnabled();
  // Cash can be chosen on the strength of the wallet's price, but the review needs the price
  // without a method, which the refresh brings.
  expect(next('Review cash-on-delivery order')).toBeDisabled();
  await fireEvent.press(next('Refresh order total'));
  await answers();
  await fireEvent.press(next('Review cash-on-delivery order'));
  expect(screen).toHavePathnameWithParams('/checkout?paymentMethod=COD');
});

// A failed read of the address ends in the same state as a failed price, because no price is asked
// for without an address. The refresh repeats whichever of the two reads is missing.
test.each(['/api/customer/checkout/quote', '/api/customer/location'])(
  'without a price there is no way on, and the person can ask for it again: %s',
  async (path) => {
    planFault(world, { path, kind: 'drop', next: 99 });
    await open('/payment');
    expect(screen.getByText('Order total unavailable')).toBeTruthy();
    // An address that could not be read must not be reported as one that the customer has yet to
    // give.
    expect(screen.queryByText('A verified delivery address is required.')).toBeNull();
    expect(next('Review cash-on-delivery order')).toBeDisabled();
    world.faults.length = 0;
    await fireEvent.press(next('Refresh order total'));
    await answers();
    expect(screen.queryByText('Order total unavailable')).toBeNull();
    expect(next('Review cash-on-delivery order')).toBeEnabled();
  },
);

test('a dish that runs out while the customer chooses is named, and stops her here', async () => {
  await open('/payment');
  const body = { error: 'The kebab has just run out.' };
  planFault(world, { path: '/api/customer/checkout/quote', kind: 'refuse', status: 422, body });
  resetSessionQueries();
  await answers();
  expect(screen.getByText('The kebab has just run out.')).toBeTruthy();
  expect(next('Review cash-on-delivery order')).toBeDisabled();
});

test('a closed store is named as the reason, and the way leads to the basket', async () => {
  store().isOpen = false;
  await open('/payment');
  expect(screen.getByText(/: The store is closed now\.$/)).toBeTruthy();
  expect(choice('Pay on delivery')).toBeDisabled();
  await fireEvent.press(next('Edit basket'));
  expect(screen.getByText('the basket')).toBeTruthy();
});

// The refusal comes as a 200 answer with a complete price, 100 for the goods plus 100 for
// delivery, so no read has failed. The way back to the basket has to appear all the same.
test('a basket that the server refuses with a code only leads back to the basket, too', async () => {
  const pricing = { subtotalMinor: 100, discountMinor: 0, deliveryFeeMinor: 100, taxMinor: 0, totalMinor: 200 };
  const body = { checkoutAvailable: false, reason: 'SOLD_OUT', pricing: { ...pricing, pricingComplete: true } };
  planFault(world, { path: '/api/customer/checkout/quote', kind: 'refuse', status: 200, body, next: 9 });
  await open('/payment');
  await fireEvent.press(next('Edit basket'));
  expect(screen.getByText('the basket')).toBeTruthy();
});

// Trying one store at a time helps only if one of them delivers. In the first case the Yasmin
// store still does. In the second the address is moved to 30, 30, out of its reach, and only
// another address helps.
test.each([
  ['one of them refuses', {}, 'Try one store at a time, or choose another address.', 'as it is'],
  ['both refuse', { latitude: 30, longitude: 30 }, 'Choose another address or another area.', 'form'],
])('when two stores do not deliver and %s, the advice can help', async (_, changes, advice, part) => {
  const [other] = world.stores.filter(({ id }) => id !== 'store-yasmin');
  const product = other?.products.find(({ isActive }) => isActive);
  const cart = world.carts.get('customer-layla');
  if (!cart || !other || !product) throw new Error('There is no second store.');
  addLine(cart, other.id, configure(product, product.priceMinor, 1, usualConfiguration(product)), world.clock);
  Object.assign(other, { terms: { cityIds: [], zoneIds: [] } });
  Object.assign(world.addresses.find(({ id }) => id === 'layla-home') ?? {}, changes);
  await open('/payment');
  expect(screen.getByText(advice)).toBeTruthy();
  expect(next('Edit basket')).toBeTruthy();
  await fireEvent.press(next('Edit delivery address'));
  expect(screen.getByText(`address, ${part}`)).toBeTruthy();
});

const remote = { governorateId: 'g', placeId: 'p', areaId: 'a', names: { area: { ar: 'البادية', en: 'The steppe' } } };

test.each([
  ['lies beyond the reach of the store', { geography: remote }, 'Choose another address or another area.', 'form'],
  ['names no area', { geography: null }, /^Choose the delivery area/, 'area'],
])('an address that %s is explained, and the way leads there', async (_, changes, words, part) => {
  const address = world.addresses.find(({ id }) => id === 'layla-home');
  if (!address) throw new Error('Layla has moved.');
  // The coordinates are removed in both cases, so that only the area is left to place the address
  // by.
  Object.assign(address, { latitude: null, longitude: null, ...changes });
  await open('/payment');
  expect(screen.getByText(words)).toBeTruthy();
  expect(screen.queryByText(/contact support\./)).toBeNull();
  await fireEvent.press(next('Edit delivery address'));
  expect(screen.getByText(`address, ${part}`)).toBeTruthy();
});

// The location answer says `hasValidAddress: false` here, so no price is asked for. What the
// address in that answer contains decides the label of the link and the part of the form that it
// opens.
test.each([
  ['without a delivery area leads to its area', { street: 'Hamra' }, 'Edit delivery address', 'area'],
  // Nothing was asked about deliveries to this area.
  ['in a known area leads to the form', { street: 'Hamra', geography: remote }, 'Edit delivery address', 'as it is'],
  ['without a street leads to the form', { street: '' }, 'Add delivery address', 'as it is'],
])('an address that the server finds incomplete %s', async (_, address, way, part) => {
  const body = { success: true, hasValidAddress: false, address, coordinates: null };
  planFault(world, { path: '/api/customer/location', kind: 'refuse', status: 200, body, next: 9 });
  await open('/payment');
  await fireEvent.press(next(way));
  expect(screen.getByText(`address, ${part}`)).toBeTruthy();
});

// The notice takes the place of the whole content, including the ways to pay and the button below
// them.
test('an empty basket is not paid for', async () => {
  world.carts.clear();
  await open('/payment');
  expect(screen.getByText('Your basket is empty')).toBeTruthy();
});

// The method is read from the link, which is why the wording of an immediate payment appears.
test('a link to the card form finds no payment to begin', async () => {
  await open('/card-entry?methodId=BANCONTACT');
  expect(screen.getByText('Immediate Bancontact payment')).toBeTruthy();
  expect(screen.getByText('No secure payment session is available for this order.')).toBeTruthy();
  expect(next('Continue to secure payment')).toBeDisabled();
});
