/*
 * Checks when data is read again, and when it is left alone, in a small app with two tabs. Each
 * test draws the app at the orders tab, changes tabs, moves the fake clock and counts the calls of
 * one mocked read. The query client and the mocks are shared, so the order within a test matters:
 * an answer set with the mock holds until the next one replaces it.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { router, usePathname } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { ApiError } from '@/core/apiError';
import { queryClient } from '@/core/queryCache';
import { useClock } from '@/core/useClock';
import { useStickyNotice } from '../page/stickyNotice';
import { WorkspaceTabs } from '../workspace/WorkspaceTabs';
import { useRead, useReadInPages } from './useRead';

const tabs = [
  { route: 'index', title: 'Home', icon: 'home' },
  { route: 'orders', title: 'Orders', icon: 'receipt' },
] as const;

/**
 * Also lets promises settle on the way, so `pass(0)` is enough for an answer that needs no time.
 */
const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
const go = (path: '/' | '/orders') => act(async () => router.push(path));

const read = jest.fn<Promise<string>, []>();

// Cached answers and counted calls would otherwise reach into the next test. `drawn` is not reset
// here, so the tests that use it clear it themselves.
afterEach(() => {
  queryClient.clear();
  read.mockReset();
});

const takes = (seconds: number) =>
  read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve('orders'), seconds * 1000)));

function Orders() {
  useRead({ queryKey: ['orders'], queryFn: read });
  return null;
}

/**
 * Shares its query key with `Orders` and differs only in the interval.
 */
function PolledOrders() {
  useRead({ queryKey: ['orders'], queryFn: read, refetchInterval: 5_000 });
  return null;
}

const drawn = jest.fn();

function LongList() {
  const list = useReadInPages({
    queryKey: ['orders'],
    queryFn: read,
    initialPageParam: 0,
    // There is never a second page, so one poll is one call of `read`.
    getNextPageParam: () => undefined,
    refetchInterval: 5_000,
  });
  useStickyNotice({ read: list, failure: false, heading: undefined });
  drawn(list.data?.pages, list.isError);
  return null;
}

/**
 * `Badge` stands beside the tabs and not in a screen, so it stays in view on both routes.
 */
async function open(orders: () => null, Badge: () => null = () => null) {
  await renderRouter(
    {
      _layout: () => (
        <QueryClientProvider client={queryClient}>
          <WorkspaceTabs tabs={tabs} hiddenRoutes={[]} barHeight={70} spaceBelow={8} />
          <Badge />
        </QueryClientProvider>
      ),
      index: () => null,
      orders,
    },
    { initialUrl: '/orders' },
  );
  await pass(0);
}

test('what a screen shows is read again with each visit, and when the read has failed', async () => {
  takes(0);
  await open(Orders);
  await pass(60);
  expect(read).toHaveBeenCalledTimes(1);

  await go('/');
  await pass(60);
  read.mockRejectedValue(new Error());
  await go('/orders');
  await pass(1);
  // The second read has just failed. A third one follows within 32 seconds, without another visit.
  expect(read).toHaveBeenCalledTimes(2);
  await pass(31);
  expect(read).toHaveBeenCalledTimes(3);
});

test.each([
  ['shows a record', Orders],
  ['polls it', PolledOrders],
])('a read that took long rests, also for whoever comes back to a screen that %s', async (_, orders) => {
  takes(2);
  await open(orders);
  // The read took 2 seconds, and 7 more have passed. The second read is due between 7.9 and 8.1
  // seconds after the answer, which fits a rest four times as long as the read.
  await pass(2 + 7);
  await go('/');
  await go('/orders');
  await pass(0.9);
  expect(read).toHaveBeenCalledTimes(1);
  await pass(0.2);
  expect(read).toHaveBeenCalledTimes(2);
  await pass(9);
  expect(read).toHaveBeenCalledTimes(2);
});

test('what was refused is asked for again with each visit only, and the reason stays until there is an answer', async () => {
  const refusal = new ApiError('', 'FORBIDDEN', 403);
  const reason = () => queryClient.getQueryState(['orders'])?.error;
  read.mockRejectedValue(refusal);
  await open(Orders);
  await pass(60);
  // Unlike the failure in the first test, a refusal is not followed by another try while the
  // screen stays open.
  expect(read).toHaveBeenCalledTimes(1);

  await go('/');
  takes(2);
  await go('/orders');
  await pass(1);
  expect(read).toHaveBeenCalledTimes(2);
  // The new read is still under way here, so the old reason must still be there to show.
  expect(reason()).toBe(refusal);
  await pass(2);
  expect(reason()).toBeNull();
});

test('what stands above all screens and was refused is asked for again after the next visit', async () => {
  read.mockRejectedValueOnce(new ApiError('', 'FORBIDDEN', 403));
  read.mockResolvedValue('operator');
  await open(
    () => null,
    () => {
      // Draws the badge again at each change of route, and its read with it. No screen comes or
      // goes around it that could do so.
      usePathname();
      return Orders();
    },
  );
  await pass(60);
  expect(read).toHaveBeenCalledTimes(1);
  await go('/');
  await pass(60);
  expect(read).toHaveBeenCalledTimes(2);
});

test('what is polled is asked for on, although it was refused at first', async () => {
  read.mockRejectedValueOnce(new ApiError('', 'FORBIDDEN', 403));
  read.mockResolvedValue('orders');
  await open(PolledOrders);
  // A refused first read slows the polling down: the second read comes after about 30 seconds, and
  // the third 5 seconds later, at the normal pace.
  await pass(29);
  expect(read).toHaveBeenCalledTimes(1);
  await pass(1 + 5.1);
  expect(read).toHaveBeenCalledTimes(3);
});

test('a single refusal does not end the polling of what could be read before', async () => {
  read.mockResolvedValue('orders');
  await open(PolledOrders);
  // Refuses one poll only. The next one, 5 seconds later, gets an answer again.
  read.mockRejectedValueOnce(new ApiError('', 'FORBIDDEN', 403));
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(2);
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(3);
});

test('a screen polls while somebody sees it, and is up to date again at the next visit', async () => {
  read.mockResolvedValue('orders');
  await open(PolledOrders);
  await pass(11);
  // The reads come at 0, 5 and 10 seconds.
  expect(read).toHaveBeenCalledTimes(3);

  await go('/');
  await pass(60);
  expect(read).toHaveBeenCalledTimes(3);

  await go('/orders');
  // Coming back brings one read within about a second, not one for each poll that was left out.
  await pass(1.1);
  expect(read).toHaveBeenCalledTimes(4);
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(5);
});

test('a long list is drawn again for news only, and not for each poll', async () => {
  read.mockResolvedValue('orders');
  await open(LongList);
  await pass(1);
  // Forgets the draws of the first load, so that only those caused by polls count.
  drawn.mockClear();
  await pass(11);
  expect(read).toHaveBeenCalledTimes(3);
  expect(drawn).not.toHaveBeenCalled();
  read.mockResolvedValue('more orders');
  await pass(5);
  expect(drawn).toHaveBeenLastCalledWith(['more orders'], false);
});

test('a slow server is asked less often, and one that fails is not', async () => {
  takes(3);
  await open(PolledOrders);
  // After 3 seconds of reading, 11 seconds of rest are not enough, but 13 are. The failed read
  // that follows brings no such rest, and the next poll comes after the usual 5 seconds.
  await pass(3 + 11);
  expect(read).toHaveBeenCalledTimes(1);
  read.mockRejectedValue(new Error());
  await pass(2);
  expect(read).toHaveBeenCalledTimes(2);
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(3);
});

test('positions that are hidden after ten seconds are read without a rest', async () => {
  takes(2.5);
  await open(() => {
    useRead({ queryKey: ['positions'], queryFn: read, staleTime: 0, refetchInterval: 5_000 });
    return null;
  });
  await pass(4.9);
  expect(read).toHaveBeenCalledTimes(1);
  // Reads start at 0, 5 and 10 seconds, so the interval runs from start to start. Five seconds of
  // waiting after each answer would give only two reads by now.
  await pass(0.2 + 5);
  expect(read).toHaveBeenCalledTimes(3);
});

test.each([
  ['slept for minutes', 10 * 60_000],
  ['was frozen for seconds', 8_000],
])('a phone that %s in the middle of a read polls on as soon as it is awake', async (_, ms) => {
  takes(0.1);
  await open(PolledOrders);
  // Bound before the spy takes its place, so that the mock can ask the real clock without calling
  // itself.
  const now = performance.now.bind(performance);
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => now() + ms);
  // By the clock, the read of 0.1 seconds now seems to have taken over 8 seconds, or ten minutes.
  // A rest in proportion would put off the next poll far beyond the 5 seconds expected here.
  await pass(0.1 + 5.1);
  clock.mockRestore();
  expect(read).toHaveBeenCalledTimes(2);
});

test('a badge is polled on at the next screen, although the clock of the phone was set back during a read', async () => {
  takes(1);
  await open(() => null, PolledOrders);
  // Sets the clock back an hour while the first read is under way, so its answer comes at an
  // earlier time than its start.
  jest.setSystemTime(Date.now() - 60 * 60_000);
  await pass(1);
  await go('/');
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(2);
});

test('a countdown rests while its screen is hidden, and shows the right time at the first glance', async () => {
  const left = () => Math.floor(performance.now() / 1000);
  await open(() => {
    const now = useClock(left, 1_000);
    // `void` keeps the result of the mock from being taken for a cleanup function.
    useEffect(() => void drawn(now));
    return null;
  });
  drawn.mockClear();
  await pass(1);
  // One second brings exactly one draw, with the current value.
  expect(drawn.mock.calls).toEqual([[left()]]);

  await go('/');
  drawn.mockClear();
  await pass(30);
  expect(drawn).not.toHaveBeenCalled();
  await go('/orders');
  // Looks at the first draw after the return, since a stale number would be seen even if the next
  // draw put it right.
  expect(drawn.mock.calls[0]).toEqual([left()]);
});
