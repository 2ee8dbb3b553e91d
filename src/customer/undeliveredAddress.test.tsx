/*
 * Checks what the customer's screens say when an address cannot be delivered to, and where their
 * notices lead. Each test first changes the sandbox world or plans answers of its server, then
 * calls open, which signs in and renders the real screens at a path. Only the address form is
 * replaced by a text with its route parameter, so that a test can read which part of the form a
 * notice asked for. The order matters, because the screens read the world as soon as they are
 * rendered.
 */
import { act, screen } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Text } from 'react-native';
import { StoreCollectionScreen } from '@/catalogue/collections/StoreCollectionScreen';
import { StoreDetailsScreen } from '@/catalogue/storefront/StoreDetailsScreen';
import { CartScreen } from '@/checkout/basket/CartScreen';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { addLine } from '../../sandbox/checkout/carts';
import { configure, usualConfiguration } from '../../sandbox/checkout/lines';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import { AllCategoriesScreen } from './categories/AllCategoriesScreen';
import { ExploreScreen } from './explore/ExploreScreen';
import { CustomerHomeScreen } from './home/CustomerHomeScreen';
import { CustomerOffersScreen } from './offers/CustomerOffersScreen';

const CHOOSE_AREA = 'Choose the delivery area in the address, so that the delivery has a price.';

let world: World;

/**
 * Hands out the live objects of the world, not copies, so what a test assigns to home is what the
 * sandbox serves. A missing address or geography stops the test here, and not later with a
 * puzzling text on a screen.
 */
function address() {
  const home = world.addresses.find(({ id }) => id === 'layla-home');
  if (!home?.geography) throw new Error('Layla has moved.');
  return { home, geography: home.geography };
}

/**
 * Repeats the open parameter of the route: a link with open=area shows as "address, area".
 */
function AddressForm() {
  const { open } = useLocalSearchParams();
  return <Text>{`address, ${open}`}</Text>;
}

/**
 * Signs in with English, as the texts that the tests look for are English. Changes to the world
 * belong before this call.
 */
async function open(initialUrl: string) {
  await signIn('customer', { locale: 'en' });
  const screens = {
    '(customer)/index': CustomerHomeScreen,
    '(customer)/explore': ExploreScreen,
    '(customer)/categories': AllCategoriesScreen,
    '(customer)/offers': CustomerOffersScreen,
    '(customer)/stores/[collection]': StoreCollectionScreen,
    '(customer)/store/[storeId]/index': StoreDetailsScreen,
    '(customer)/cart': CartScreen,
    '(customer)/delivery-address': AddressForm,
  };
  await renderRoutes(screens, { initialUrl });
  // A button ignores a second press within a second, even one of the next test.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await settle();
}

// Fills the variable that address() reads, so address() can be called inside a test but not in a
// test.each table, which is built before this hook runs.
beforeEach(() => {
  ({ world } = connectSandbox());
});

test.each(['/', '/explore', '/categories', '/offers', '/stores/available', '/store/store-yasmin', '/cart'])(
  '%s says once that an address has neither area nor position, and leads to its form',
  async (path) => {
    const { home, geography } = address();
    const { governorateId, placeId } = geography;
    // Object.assign replaces geography as a whole, so the area goes while governorate and place
    // stay. The position goes too, which leaves the address with neither.
    Object.assign(home, { latitude: null, longitude: null, geography: { governorateId, placeId } });
    const store = world.stores.find(({ id }) => id === 'store-yasmin');
    const dish = store?.products.find(({ isActive }) => isActive);
    // The cart gets a line so that /cart has something to deliver; the other paths do not depend
    // on it.
    const cart = { id: 'cart-customer-layla', updatedAt: null, lines: [] };
    if (dish) addLine(cart, 'store-yasmin', configure(dish, dish.priceMinor, 1, usualConfiguration(dish)), world.clock);
    world.carts.set('customer-layla', cart);

    await open(path);
    // getAllByText already fails when there is no match, so the length of 1 guards against a
    // second notice with the same words.
    expect(screen.getAllByText(CHOOSE_AREA)).toHaveLength(1);
    await press(/^(Edit delivery address|Your address has no)/);
    expect(screen.getByText('address, area')).toBeTruthy();
  },
);

test.each([
  ['a store out of reach', '/store/store-khaymah', 'The store does not deliver to your address.'],
  ['an empty category', '/stores/sports?availableOnly=1', 'No matching stores in this collection right now.'],
  ['a closed store', '/explore?q=Tannour', 'Closed for now'],
])('an address without a position is not blamed for %s while others deliver there', async (_, path, words) => {
  const { street, city } = address().home;
  const typed = { street, cityName: city, countryCode: 'SY' };
  // The address has text and counts as valid, but it has no coordinates and names no area.
  const body = { success: true, hasValidAddress: true, address: typed, coordinates: null, deliveryAddress: street };
  // Planned with status 200, the refusal hands the screens this body as a successful answer, so
  // they see a read address and not a failure.
  planFault(world, { path: '/api/customer/location', kind: 'refuse', status: 200, body, next: 9 });
  await open(path);
  expect(screen.getAllByText(words).length).toBeGreaterThan(0);
  expect(screen.queryByText(CHOOSE_AREA)).toBeNull();
});

test.each(['/', '/explore'])(
  '%s speaks of an address without area, also if the server lists no store for it',
  async (path) => {
    const { home, geography } = address();
    const { governorateId, placeId } = geography;
    Object.assign(home, { latitude: null, longitude: null, geography: { governorateId, placeId } });
    // With an empty store list the screens have no store to judge by, so the notice has to come
    // from the address itself.
    planFault(world, { path: '/api/customer/stores', kind: 'refuse', status: 200, body: [], next: 9 });
    await open(path);
    expect(screen.getAllByText(CHOOSE_AREA)).toHaveLength(1);
  },
);

test('the home leads to the area of an address that the server finds incomplete, not only to its form', async () => {
  const { street, city } = address().home;
  const saved = { street, cityName: city, countryCode: 'SY' };
  // Here the address has a position and yet is marked as not valid. The link must still open the
  // form at the area.
  const body = { success: true, hasValidAddress: false, address: saved, coordinates: { lat: 33.5, lng: 36.3 } };
  planFault(world, { path: '/api/customer/location', kind: 'refuse', status: 200, body, next: 9 });
  planFault(world, { path: '/api/customer/stores', kind: 'refuse', status: 200, body: [], next: 9 });
  await open('/');
  await press('Later');
  await press(/^Your address has no delivery area/);
  expect(screen.getByText('address, area')).toBeTruthy();
});

test('where a city has no areas, nobody is sent to choose one, but to give a position', async () => {
  const { home, geography } = address();
  const { governorateId, placeId } = geography;
  Object.assign(home, { latitude: null, longitude: null, geography: { governorateId, placeId } });
  // With every area inactive there is none to choose, so the notice about the area would lead
  // nowhere and the position is asked for instead.
  closeArea();
  await open('/');
  expect(screen.queryByText(CHOOSE_AREA)).toBeNull();
  await press(/Use my current location/);
  expect(screen.getByText('address, position')).toBeTruthy();
});

/**
 * The test above can use this constant because its body runs after the whole module. The table
 * below reads closeArea and loseAreas at once, so both must stay above it.
 */
const closeArea = () => {
  for (const area of world.areas) area.isActive = false;
};
/**
 * A dropped answer leaves the screen without knowledge of the areas, which is not the same as
 * knowing that they are closed.
 */
const loseAreas = () => planFault(world, { path: '/api/customer/geography/areas', kind: 'drop', next: 9 });

test.each([
  ['closed by its operator', closeArea, 'No delivery price for Mezzeh'],
  ['open, but without a store', () => undefined, 'No stores are available right now'],
  ['not known to be closed', loseAreas, 'No stores are available right now'],
])('where nothing can be ordered, the home speaks of the area if it is %s', async (_, change, words) => {
  // The position is out of reach of the stores in all three cases, so only the state of the areas
  // can make the words differ.
  const farFromEveryStore = { latitude: 30, longitude: 30 };
  Object.assign(address().home, farFromEveryStore);
  change();
  await open('/');
  expect(screen.getAllByText(words)).toHaveLength(1);
});

test('an area that opens again is not blamed for a store that never delivers there', async () => {
  Object.assign(address().home, { latitude: 30, longitude: 30 });
  closeArea();
  await open('/store/store-yasmin');
  expect(screen.getByText('No delivery price for Mezzeh')).toBeTruthy();
  for (const area of world.areas) area.isActive = true;
  // Reopening changes the world alone and tells the screen nothing. The minute of test time gives
  // the open screen the chance to read the areas again.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await settle();
  expect(screen.queryByText('No delivery price for Mezzeh')).toBeNull();
  expect(screen.getByText('The store does not deliver to your address.')).toBeTruthy();
});
