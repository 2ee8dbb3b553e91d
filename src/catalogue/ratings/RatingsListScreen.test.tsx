/*
 * Checks the public page of a driver's reviews against the sandbox server, then the helpers for
 * sorting, averages and dates on their own. The page tests prepare the server's answers or reviews
 * first and open the page afterwards, because the first read starts with the page. A planned fault
 * either drops a request or answers it with a given body.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { act, screen, within } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { plain } from '@/testing/plain';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { formatDate } from '@/ui/locale/formatDate';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import type { RatingReview } from '../reviews';
import { DriverPublicReviewsScreen } from './DriverPublicReviewsScreen';
import { averageText, visibleReviews } from './ratings';

/**
 * Assigned before each test, and needed by then: planned faults and changed reviews go through it.
 */
let world: World;

/**
 * The sign-in comes first, since the reviews are not requested without a session. Waiting for the
 * page to settle lets the tests look at the result at once.
 */
async function open(driverId: string) {
  await signIn('customer');
  const screens = { '(customer)/driver/[driverId]/reviews': DriverPublicReviewsScreen };
  await renderRoutes(screens, { initialUrl: `/driver/${driverId}/reviews` });
  await settle();
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

const FAILURE = 'Unable to load the ratings';

// The read fails at three moments: on the first page, on the next page and on a refetch of what is
// already shown. After the last one, the number of reviews must still be on the screen.
test('a page that cannot be read leaves what was read, and can be asked for again', async () => {
  const path = '/api/customer/drivers/driver-yousef/reviews';
  planFault(world, { path, kind: 'drop' });
  await open('driver-yousef');
  expect(screen.getByText(FAILURE)).toBeTruthy();
  expect(screen.queryByText('No ratings yet')).toBeNull();
  await press('Retry');
  expect(screen.getByText('يوسف درويش')).toBeTruthy();
  expect(screen.getByText(/^\d+ reviews$/)).toBeTruthy();

  planFault(world, { path, kind: 'drop' });
  await press('Load more');
  // The failure is shown at the button: the top of the list is out of view.
  expect(screen.getByText(FAILURE)).toBeTruthy();
  // Pressing "Load more" again is the way to repeat a failed next page, so the page's own "Retry"
  // must not appear as well.
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
  await press('Load more');
  expect(screen.queryByText(FAILURE)).toBeNull();
  expect(screen.queryByText('Load more')).toBeNull();

  // The key `['reviews']` is a prefix of the driver's key, so this refetch reaches the list on the
  // screen.
  planFault(world, { path, kind: 'drop' });
  await act(() => queryClient.refetchQueries({ queryKey: ['reviews'] }));
  expect(await screen.findByRole('button', { name: 'Retry' })).toBeTruthy();
  expect(screen.getByText(/^\d+ reviews$/)).toBeTruthy();
});

// The first review has no usable rating, the second has no date and the third is complete. Both of
// the last two must be shown.
test('a damaged review hides no other one, and one that came without its date is read like the others', async () => {
  const damaged = { id: 'r0', rating: null };
  const reviews = [damaged, { id: 'r1', rating: 5, reviewerName: 'Rana' }, review('r2', 4, '2026-01-01T00:00:00Z')];
  const body = { summary: { average: 4.5, count: 2 }, reviews, pagination: { page: 1, hasMore: false } };
  planFault(world, { path: '/api/customer/drivers', kind: 'refuse', status: 200, body });
  await open('driver-yousef');
  expect(screen.getByText('Rana')).toBeTruthy();
  expect(screen.getByText('1 Jan 2026')).toBeTruthy();
  // The summary's 4.5 rounds to "5 / 5", as does Rana's rating, so this name finds only the stars
  // of the third review.
  const four = within(screen.getByRole('img', { name: '4 / 5' }));
  // An icon is drawn as a character of the icon font. Counting the filled one gives 4, as the
  // fifth star uses the outline.
  expect(four.getAllByText(String.fromCodePoint(Number(Ionicons.glyphMap.star)))).toHaveLength(4);
});

// The id and the order reference arrive as numbers. The card calls `replaceAll` on the reference,
// so it must be a text by then.
test('reviews are read without their summary, and whether ids are numbers or texts', async () => {
  const reviews = [{ ...review('r1', 5, '2026-01-01T00:00:00Z'), id: 1, orderReference: 4711, reviewerName: 'Rana' }];
  const body = { summary: null, reviews, pagination: { page: 1, hasMore: false } };
  planFault(world, { path: '/api/customer/drivers', kind: 'refuse', status: 200, body });
  await open('driver-yousef');
  expect(screen.getByText('Rana')).toBeTruthy();
  expect(screen.getByText(/4711/)).toBeTruthy();
  expect(screen.getByText('—')).toBeTruthy();
});

// The answer lacks both the average and the list of reviews. With nothing loaded, the general
// empty text is expected even while a filter is set.
test('a driver without reviews has none of any number of stars', async () => {
  const body = { summary: { count: 0 }, pagination: { page: 1, hasMore: false } };
  planFault(world, { path: '/api/customer/drivers', kind: 'refuse', status: 200, body });
  await open('driver-yousef');
  expect(screen.getByText('—')).toBeTruthy();
  await press('3 / 5');
  expect(screen.getByText('Customer ratings will appear here after completed deliveries.')).toBeTruthy();
});

// Every review gets 5 stars, so the filter for 3 finds nothing although reviews are loaded.
test('without a rating of this many stars, the page does not say that there are no ratings', async () => {
  for (const given of world.reviews) given.rating = 5;
  await open('driver-yousef');
  await press('3 / 5');
  expect(screen.getByText('None of the ratings shown has this number of stars')).toBeTruthy();
  expect(screen.queryByText('No ratings yet')).toBeNull();
});

/**
 * The tests above can use this too, because their bodies run only after the whole module has been
 * evaluated.
 */
const review = (id: string, rating: number, createdAt: string): RatingReview => ({
  id,
  rating,
  createdAt,
  reviewerName: '',
});

test('reviews are listed once each, by their time and their stars', () => {
  // With its offset, `recent` is 21:00 UTC on 28 February, one hour after `middle`.
  const [old, recent, middle] = [
    review('old', 5, '2026-01-01T00:00:00Z'),
    review('recent', 4, '2026-03-01T00:00:00+03:00'),
    review('middle', 5, '2026-02-28T20:00:00Z'),
  ];
  // The copy of `recent` is another object with the same id and must be listed once. The undated
  // review counts as time 0 and so comes last among the newest.
  const reviews = [review('undated', 3, ''), old, recent, middle, { ...recent }];
  const ids = (...filter: [number | undefined, 'newest' | 'oldest']) =>
    visibleReviews(reviews, ...filter).map(({ id }) => id);
  expect(ids(undefined, 'newest')).toEqual(['recent', 'middle', 'old', 'undated']);
  expect(ids(5, 'oldest')).toEqual(['old', 'middle']);
});

// 4.25 is a tie, which `toFixed` rounds up. An average of 0 is a real value and must not turn into
// the dash.
test.each([
  [4.25, '4.3'],
  [4.49, '4.5'],
  [5, '5.0'],
  [0, '0.0'],
  [null, '—'],
])('an average of %s reads %s', (average, text) => expect(averageText(average)).toBe(text));

// The empty text matters to `ReviewCard`, which then leaves out the date together with its
// separating dot.
test('a date is written in the language, and one that is none is left out', () => {
  expect(plain(formatDate('2026-05-02T10:00:00Z', 'date', 'en'))).toBe('2 May 2026');
  expect(formatDate('soon', 'date', 'en')).toBe('');
});
