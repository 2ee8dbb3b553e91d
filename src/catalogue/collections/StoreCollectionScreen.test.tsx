/*
 * Checks the collection screen through real routes against a sandbox server, and the rules behind
 * it directly. The first tests open a path, wait for the screen to settle and then search, press
 * or inspect the requests sent. The last table leaves the screen out and gives mapped stores to
 * `storesOfCollection` and `collectionTitle`.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { mapCustomerStore } from '../marketplace';
import { collectionTitle, storesOfCollection } from './collections';
import { StoreCollectionScreen } from './StoreCollectionScreen';

let world: World;

/**
 * Signs in first, since the screen starts reading on its first render. The store route is only a
 * placeholder with a text, enough to show that a press led there.
 */
async function open(path: string) {
  await signIn('customer');
  const screens = {
    '(customer)/stores/[collection]': StoreCollectionScreen,
    '(customer)/store/[storeId]': place('the store'),
  };
  await renderRoutes(screens, { initialUrl: path });
  await settle();
}

// Connects anew before each test, so `world` has to be read inside a test and not when the file
// loads.
beforeEach(() => {
  ({ world } = connectSandbox());
});

test('the stores of a category are searched, and one of them opened', async () => {
  await open('/stores/flowers?label=Bouquets&availableOnly=1');
  expect(screen.getByRole('heading', { name: 'Bouquets' })).toBeTruthy();
  const search = screen.getByLabelText('Search inside this collection');
  await fireEvent.changeText(search, 'nothing like it');
  expect(screen.getByText('No matching stores in this collection right now.')).toBeTruthy();
  // Finds the store by its category, although the case differs and spaces surround the text.
  await fireEvent.changeText(search, ' flowers & GIFTS ');
  await press(/Rayhan/);
  expect(screen.getByText('the store')).toBeTruthy();
});

// The screen's `availableOnly` reaches the server as `available`. "popular" sends no filter at
// all, so its selection is left to `storesOfCollection`.
test.each([
  ['/stores/featured', '?featured=1&available=1&categoryKind=STORE'],
  ['/stores/pharmacy', '?explore=1&categoryId=pharmacy&categoryKind=STORE'],
  ['/stores/c1?availableOnly=1&categoryKind=PRODUCT', '?available=1&categoryId=c1&categoryKind=PRODUCT'],
  ['/stores/popular', ''],
])('%s asks the server once for what it lists', async (path, query) => {
  // Set before the screen opens, or its first request would be missed. The spy still passes calls
  // on to the `fetch` in place.
  const send = jest.spyOn(globalThis, 'fetch');
  await open(path);
  const asked = send.mock.calls.map(([address]) => String(address)).filter((address) => address.includes('/stores'));
  // The array holds one element, so a second request for the list would fail the test too.
  expect(asked).toEqual([expect.stringMatching(/\/api\/customer\/stores(\?|$)/)]);
  expect(new URL(asked[0] ?? '').search).toBe(query);
});

test('without a connection the collection is not called empty, and can be read again', async () => {
  // Planned before opening, because the screen reads as soon as it is shown.
  planFault(world, { path: '/api/customer/stores', kind: 'drop' });
  await open('/stores/all');
  expect(screen.queryByText('No matching stores in this collection right now.')).toBeNull();
  await press('Retry');
  expect(screen.getByRole('button', { name: /^Abu Salim/ })).toBeTruthy();
});

/**
 * One store for each availability: "away" is open but takes no orders. The names run against the
 * expected order, so sorting by name would be noticed.
 */
const stores = [
  { id: 'closed', name: 'B', isOpen: false, isFeatured: true },
  { id: 'away', name: 'A', canOrder: false },
  { id: 'open', name: 'C', isFeatured: true },
].map(mapCustomerStore);

// "featured" leaves its stores as given, with the closed one first, while lists of all three put
// the open store first and the unreachable one last. A word that names no collection is tried as a
// category, so "pharmacies" is titled "Pharmacy", and "c1" ends at plain "Stores".
test.each([
  ['featured', ['closed', 'open'], 'Featured stores'],
  ['available', ['open', 'closed', 'away'], 'Stores available to you'],
  ['popular', ['open'], 'Open now'],
  ['discover', ['closed', 'away'], 'To explore'],
  ['top-rated', ['open', 'closed', 'away'], 'All stores'],
  ['pharmacies', ['open', 'closed', 'away'], 'Pharmacy'],
  ['c1', ['open', 'closed', 'away'], 'Stores'],
])('the collection %s lists %j under "%s"', (collection, ids, title) => {
  expect(storesOfCollection(collection, stores).map(({ id }) => id)).toEqual(ids);
  expect(collectionTitle(collection, 'en')).toBe(title);
});
