/*
 * Opens the explore screen on its real path against a sandbox server and checks what a customer
 * can see and press. Each test first shapes the server's answers, by editing world or planning
 * faults, and then calls open, which signs in, renders and lets the first reads finish. That order
 * matters, because a fault planned after open affects only later reads. The neighbouring routes
 * are placeholders whose text shows where a press has led.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { exploreOfferValue } from '@/catalogue/browse/exploreFilters';
import { mapCustomerPromotion } from '@/catalogue/marketplace';
import { queryClient } from '@/core/queryCache';
import { plain } from '@/testing/plain';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { ExploreScreen } from './ExploreScreen';

let world: World;

async function open(path = '/explore', language: 'ar' | 'en' = 'en') {
  await signIn('customer');
  const screens = {
    '(customer)/explore': ExploreScreen,
    '(customer)/store/[storeId]': place('the store'),
    '(customer)/delivery-address': place('the address'),
  };
  await renderRoutes(screens, { initialUrl: path, language });
  // Lets the first answers arrive, so that most tests can look for texts at once instead of
  // waiting for them.
  await settle();
}

const loseConnection = (path: string) => planFault(world, { path, kind: 'drop' });

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('a search from the home narrows stores and offers, also by the name of a category', async () => {
  // The parameter decodes to " RAYHAN " with a space on either side, so the match has to ignore
  // both case and outer spaces.
  await open('/explore?q=%20RAYHAN%20');
  // Anchored at both ends, so that "11 results" would not pass as "1 results".
  expect(screen.getByText(/^1 results$/)).toBeTruthy();
  expect(screen.getByText('Roses for someone dear')).toBeTruthy();
  expect(screen.queryByText('Damascus lunch')).toBeNull();

  await fireEvent.changeText(screen.getByLabelText('Search for a store or category'), 'flowers & gifts');
  expect(screen.getByText(/^2 results$/)).toBeTruthy();
  await press('Clear search');
  expect(screen.getByText('Damascus lunch')).toBeTruthy();
});

test.each([
  ['a kind with several names', /^Flowers & Gifts, 2/, 2, 'Roses for someone dear'],
  ['a kind that only this marketplace has', /^Toys, 1/, 1, undefined],
])('the chip of %s lists what it counts', async (_, chip, count, offer) => {
  await open();
  await press(chip);
  expect(screen.getByText(`${count} results`)).toBeTruthy();
  // A row without an offer expects the text of the empty rail instead, which shows that the offers
  // are filtered along with the stores.
  expect(screen.getByText(offer ?? 'There are no active offers in this category right now.')).toBeTruthy();
  expect(screen.queryByText('Damascus lunch')).toBeNull();
});

test('the stores of a category that they name by its id are found by its chip and by its name', async () => {
  // A fault with status 200 serves as a prepared successful answer, which replaces the sandbox's
  // own data for that path.
  const answer = (path: string, body: object) =>
    planFault(world, { path: `/api/customer/${path}`, kind: 'refuse', status: 200, body, next: 9 });
  answer('categories', [{ id: 'category-7', key: 'lutes', label: 'Lutes', count: 1 }]);
  // Wood refers to its category by the id category-7, while the chip selects by the key lutes. The
  // screen has to translate one into the other to find the store.
  answer('stores', [
    { id: 'wood', name: 'Wood', storeCategoryId: 'category-7', storeCategoryLabel: 'Lutes' },
    { id: 'sweets', name: 'Sweets', storeCategoryId: 'category-8', storeCategoryLabel: 'Sweets' },
  ]);
  await open();
  await press('Lutes, 1');
  expect(screen.getByText('1 results')).toBeTruthy();
  await press('All');
  await fireEvent.changeText(screen.getByLabelText('Search for a store or category'), 'lutes');
  expect(screen.getByText('1 results')).toBeTruthy();
});

test('only offers of now are available, from whichever copy and also out of reach', async () => {
  // Counted from the sandbox's clock, because the screen judges offers by the server's time and
  // not by the device's.
  const at = (seconds: number) => new Date(world.clock.now() + seconds * 1000).toISOString();
  const offer = (title: string, fields = {}) => ({ id: title, title, merchantId: 'store-yasmin', ...fields });
  const off = { isActive: false };
  // "Back on" is switched off here but active among the promotions below, so one active copy is
  // enough to show it. "Over" ended a second ago.
  const featuredDeals = [offer('Switched off', off), offer('Over', { endsAt: at(-1) }), offer('Back on', off)];
  const promotions = [
    offer('Back on'),
    offer('Not begun', { startsAt: at(60) }),
    offer('Ends soon', { endsAt: at(20) }),
  ];
  const deals = [{ merchantId: 'store-yasmin', isInRange: false, promotions }];
  planFault(world, { path: '/api/customer/deals', kind: 'refuse', status: 200, body: { featuredDeals, deals } });
  await open();
  const titles = new Set([...featuredDeals, ...promotions].map(({ title }) => title));
  // queryByText throws when a text occurs twice, so this also proves that an offer with two copies
  // is drawn once.
  const shown = () => [...titles].filter((title) => screen.queryByText(title));
  expect(shown()).toEqual(['Back on', 'Ends soon']);
  // One tick of the screen's 30-second clock. The offer with 20 seconds left is now over, and the
  // one that begins after 60 seconds is still to come.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(shown()).toEqual(['Back on']);
});

test('who has no address reads why every store is unavailable, and is led to one', async () => {
  // Emptied in place, since the server holds this same array.
  world.addresses.length = 0;
  await open();
  expect(screen.getAllByText('Unavailable right now').length).toBeGreaterThan(5);
  await press(/^Add your delivery address/);
  expect(screen.getByText('the address')).toBeTruthy();
});

test('without a connection the customer can try again, and what is on view stays when a later read fails', async () => {
  loseConnection('/api/customer/stores');
  await open('/explore?q=rayhan');
  expect(await screen.findByText('Unable to load stores')).toBeTruthy();
  // A failed read must not look like a search without matches.
  expect(screen.queryByText('No matching stores right now')).toBeNull();
  await press('Try again');
  expect(screen.getByText('1 results')).toBeTruthy();

  loseConnection('/api/customer');
  await queryClient.refetchQueries({ queryKey: ['customer', 'stores'] });
  await settle();
  // The failed refetch leaves the earlier stores in the cache, so the results and the failure
  // notice are on view together.
  expect(screen.getByText('1 results')).toBeTruthy();
  expect(screen.getByText('Unable to load stores')).toBeTruthy();
});

// A percentage above zero wins over an amount, and a zero counts as absent: 0 percent with 500,000
// cents falls through to 5,000 SYP. A bare value is read as a percentage for SECOND_ITEM_PERCENT
// but not for FREE_DELIVERY. With nothing left the result is undefined.
test.each([
  [{ percentOff: 12.5, value: 3 }, '12.5%'],
  [{ value: 50, type: 'SECOND_ITEM_PERCENT' }, '50%'],
  [{ amountOffCents: 500_000 }, '5,000 SYP'],
  [{ amountOffCents: 500_000, currency: 'ل.س' }, '5,000.00 ل.س'],
  [{ percentOff: 0, amountOffCents: 500_000 }, '5,000 SYP'],
  [{ value: 50, type: 'FREE_DELIVERY' }, undefined],
  [{ percentOff: 0, value: 0, amountOffCents: 0, type: 'SECOND_ITEM_PERCENT' }, undefined],
])('the offer %j is worth %s', (offer, value) => {
  const text = exploreOfferValue(mapCustomerPromotion({ id: 'o', title: 'Lunch', ...offer }), 'en');
  expect(text && plain(text)).toBe(value);
});
