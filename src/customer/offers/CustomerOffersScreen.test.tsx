import { act, screen } from '@testing-library/react-native';
import { resetSessionQueries } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Offer } from '../../../sandbox/catalogue/offers';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerOffersScreen } from './CustomerOffersScreen';
import { OFFERS_PAGE_SIZE, paginateOffers } from './offersPage';

let world: World;
let nearby: Offer;

const inAnHour = () => new Date(Date.now() + 3_600_000).toISOString();
const numbered = (count: number, traits: Partial<Offer> = {}): Offer[] =>
  Array.from({ length: count }, (_, index) => {
    const title = `Offer ${index + 1}`;
    return { ...nearby, id: `o${index}`, title: { ar: title, en: title }, endsAt: inAnHour(), ...traits };
  });

async function open() {
  await signIn('customer');
  await renderRoutes(
    { '(customer)/offers': CustomerOffersScreen, '(customer)/explore': place('every store') },
    { initialUrl: '/offers' },
  );
  await settle();
}

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const loseConnection = () => planFault(world, { path: '/api/customer/deals', kind: 'drop' });

beforeEach(() => {
  ({ world } = connectSandbox());
  const [first] = world.offers;
  if (!first) throw new Error('There are no offers.');
  nearby = { ...first, isFeatured: false };
});

test('an offer leaves when it ends, and the next one comes when it begins, without a new answer', async () => {
  const inHalfAMinute = new Date(Date.now() + 25_000).toISOString();
  const [ending, beginning] = numbered(2);
  if (!ending || !beginning) return;
  world.offers = [
    { ...ending, endsAt: inHalfAMinute },
    { ...beginning, startsAt: inHalfAMinute },
  ];
  await open();
  expect(screen.getByText('Offer 1')).toBeTruthy();
  expect(screen.queryByText('Offer 2')).toBeNull();

  loseConnection();
  await pass(30_000);
  expect(screen.queryByText('Offer 1')).toBeNull();
  expect(screen.getByText('Offer 2')).toBeTruthy();
});

test('the page stays while the app is away, and when the server cannot be reached afterwards', async () => {
  world.offers = numbered(OFFERS_PAGE_SIZE + 1);
  await open();
  await press('Next');
  expect(screen.getByText('Page 2 of 2')).toBeTruthy();

  loseConnection();
  await act(async () => resetSessionQueries());
  expect(await screen.findByText('Unable to load offers')).toBeTruthy();
  expect(screen.getByText('Page 2 of 2')).toBeTruthy();
  expect(screen.getByText('Offer 11')).toBeTruthy();
  await press('Try again');
  expect(screen.getByText('Page 2 of 2')).toBeTruthy();
  expect(screen.queryByText('Unable to load offers')).toBeNull();
});

test('offers of two kinds can be told apart', async () => {
  world.offers = [
    ...numbered(OFFERS_PAGE_SIZE + 1),
    { ...nearby, id: 'ride', title: { ar: 'توصيل', en: 'A free ride' }, benefit: { type: 'FREE_DELIVERY' } },
  ];
  await open();
  await press('Next');
  await press('Free delivery');
  expect(screen.getByText('A free ride')).toBeTruthy();
  expect(screen.queryByText(/^Offer /)).toBeNull();

  await press('Deals & discounts');
  expect(screen.getByText('Page 1 of 2')).toBeTruthy();
  expect(screen.queryByText('A free ride')).toBeNull();
});

test('without a connection the customer can try again', async () => {
  world.offers = [];
  loseConnection();
  await open();
  expect(await screen.findByText('Check your connection and try again.')).toBeTruthy();
  expect(screen.queryByText('No offers available right now')).toBeNull();

  await press('Try again');
  expect(screen.getByText('No offers available right now')).toBeTruthy();
  await press('Explore stores');
  expect(screen.getByText('every store')).toBeTruthy();
});

test.each([
  [0, 0, 1, 1, 0],
  [25, 3, 3, 3, 5],
  [25, 9, 3, 3, 5],
  [25, 2.9, 2, 3, 10],
  [25, Number.NaN, 1, 3, 10],
  [25, -1, 1, 3, 10],
])('of %d offers, page %d is page %d of %d with %d', (count, asked, page, pageCount, shown) => {
  const offers = Array.from({ length: count }, () => ({}) as never);
  const result = paginateOffers(offers, asked);
  expect([result.page, result.pageCount, result.items.length]).toEqual([page, pageCount, shown]);
});
