/*
 * Subscribes observers to the app's shared `queryClient` and counts how often a read is made after
 * a new token, a message or an invalidation. Query functions that a test can hold back keep a read
 * under way while the change comes in. Fake time then lets the answers and any repeated reads run
 * through. The tests share one cache, so it is emptied after each of them.
 */
import { QueryObserver } from '@tanstack/react-query';
import { queryClient, readAgainAfterMessage, resetSessionQueries, resetSessionQueryCache } from './queryCache';
import { qk } from './queryKeys';

/**
 * Five milliseconds of fake time are enough for waiting promise callbacks and for timers without a
 * delay, such as the retry below.
 */
const settled = () => jest.advanceTimersByTimeAsync(5);

/** A read whose latest answer comes with `arrive`. Without it, the test would not end. */
function slowRead() {
  let answer = (_: string) => {};
  const read = jest.fn(
    () =>
      new Promise<string>((resolve) => {
        answer = resolve;
      }),
  );
  return { read, arrive: () => answer('answer') };
}

// By the test's own clock, as a busy machine may take longer for a retry than for a real wait.
beforeEach(() => jest.useFakeTimers());
afterEach(resetSessionQueryCache);

test('a renewed token has every read done again, and what is on view stays until the answer comes', async () => {
  const answers = ['first', 'second'];
  let release = () => {};
  const shown: unknown[] = [];
  const observer = new QueryObserver(queryClient, {
    queryKey: ['orders'],
    queryFn: async () => {
      // The first read finds two answers and returns at once. The second finds one left and waits
      // for `release`.
      if (answers.length === 1) {
        await new Promise<void>((resolve) => {
          release = resolve;
        });
      }
      return answers.shift();
    },
  });
  const end = observer.subscribe(({ data }) => shown.push(data));
  await settled();

  resetSessionQueries();
  await settled();
  expect(observer.getCurrentResult()).toMatchObject({ data: 'first', isFetching: true });
  release();
  await settled();
  expect(observer.getCurrentResult()).toMatchObject({ data: 'second', isFetching: false });
  expect(shown.slice(shown.indexOf('first'))).not.toContain(undefined);

  resetSessionQueryCache();
  expect(queryClient.getQueryCache().getAll()).toEqual([]);
  end();
});

test('a read that waits for the new token is neither dropped nor made twice', async () => {
  const { read, arrive } = slowRead();
  const observer = new QueryObserver(queryClient, { queryKey: ['stores'], queryFn: read });
  const end = observer.subscribe(() => undefined);
  // The read began with the subscription, so it is not idle and the reset passes it by.
  resetSessionQueries();
  arrive();
  await settled();
  expect(observer.getCurrentResult()).toMatchObject({ status: 'success', data: 'answer' });
  expect(read).toHaveBeenCalledTimes(1);
  end();
});

test('a message that comes while a list is being read has it read once more, however many there are', async () => {
  const waiting: (() => void)[] = [];
  const read = jest.fn(() => new Promise<string>((resolve) => waiting.push(() => resolve('orders'))));
  const end = new QueryObserver(queryClient, { queryKey: ['orders'], queryFn: read }).subscribe(() => undefined);
  readAgainAfterMessage(false);
  readAgainAfterMessage(false);
  expect(read).toHaveBeenCalledTimes(1);
  for (const _ of [1, 2]) {
    // The first answer is outdated by the messages and leads to the second read. That one began
    // after them, so the count stays at 2.
    waiting.shift()?.();
    await settled();
    expect(read).toHaveBeenCalledTimes(2);
  }
  end();
});

test('an answer from before a change is not new, also after its screen was left', async () => {
  const { read, arrive } = slowRead();
  const orders = new QueryObserver(queryClient, { queryKey: ['orders'], queryFn: read });
  // Subscribing starts the read. Unsubscribing at once leaves the record without an observer while
  // the read goes on.
  orders.subscribe(() => undefined)();
  void queryClient.invalidateQueries({ queryKey: ['orders'] });
  arrive();
  await settled();
  // The settled read has marked the record as changed, but without an observer this starts no new
  // read.
  expect(read).toHaveBeenCalledTimes(1);
  orders.subscribe(() => undefined)();
  expect(read).toHaveBeenCalledTimes(2);
  arrive();
});

test('a read has not failed yet while it is tried a second time', async () => {
  const { read, arrive } = slowRead();
  read.mockRejectedValueOnce(new Error('lost'));
  const options = { queryKey: ['orders'], queryFn: read, retry: 1, retryDelay: 0 };
  const orders = new QueryObserver(queryClient, options);
  const end = orders.subscribe(() => undefined);
  await settled();
  expect(read).toHaveBeenCalledTimes(2);
  // The second attempt finds the first failure noted, but `errorUpdateCount` is still 0, as the
  // library raises it once no retry is left.
  expect(orders.getCurrentResult()).toMatchObject({ status: 'pending', error: null });
  arrive();
  end();
});

test('a message leaves alone what a customer is about to order, unless her basket is paid', async () => {
  const read = jest.fn(async () => 'answer');
  const keys = [qk.customer.cart(), qk.customer.quote()];
  const ends = keys.map((queryKey) =>
    new QueryObserver(queryClient, { queryKey, queryFn: read }).subscribe(() => undefined),
  );
  await settled();
  readAgainAfterMessage(false);
  // These are the first reads of the two keys. The quote is being observed, so the message skips
  // both.
  expect(read).toHaveBeenCalledTimes(2);
  readAgainAfterMessage(true);
  expect(read).toHaveBeenCalledTimes(4);
  for (const end of ends) end();
});
