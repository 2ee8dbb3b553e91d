import { QueryObserver } from '@tanstack/react-query';
import { queryClient, readAgainAfterMessage, resetSessionQueries, resetSessionQueryCache } from './queryCache';
import { qk } from './queryKeys';

const settled = () => new Promise((resolve) => setTimeout(resolve, 5));

afterEach(resetSessionQueryCache);

test('a renewed token has every read done again, and what is on view stays until the answer comes', async () => {
  const answers = ['first', 'second'];
  let release = () => {};
  const shown: unknown[] = [];
  const observer = new QueryObserver(queryClient, {
    queryKey: ['orders'],
    queryFn: async () => {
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
  let arrive = (_: string) => {};
  const read = jest.fn(
    () =>
      new Promise<string>((resolve) => {
        arrive = resolve;
      }),
  );
  const observer = new QueryObserver(queryClient, { queryKey: ['stores'], queryFn: read });
  const end = observer.subscribe(() => undefined);
  resetSessionQueries();
  arrive('answer');
  await settled();
  expect(observer.getCurrentResult()).toMatchObject({ status: 'success', data: 'answer' });
  expect(read).toHaveBeenCalledTimes(1);
  end();
});

const ends: (() => void)[] = [];
afterEach(() => {
  for (const end of ends.splice(0)) end();
});

/** Puts a read on view, and returns how often it was made and how to answer it. */
function watch(queryKey: readonly unknown[]) {
  const waiting: (() => void)[] = [];
  const read = jest.fn(() => new Promise<string>((resolve) => waiting.push(() => resolve('answer'))));
  ends.push(new QueryObserver(queryClient, { queryKey, queryFn: read }).subscribe(() => undefined));
  const answer = async () => {
    waiting.shift()?.();
    await settled();
  };
  return { read, answer };
}

test('a message that comes while a list is being read has it read once more, however many there are', async () => {
  const { read, answer } = watch(['orders']);
  readAgainAfterMessage(false);
  readAgainAfterMessage(false);
  expect(read).toHaveBeenCalledTimes(1);
  await answer();
  expect(read).toHaveBeenCalledTimes(2);
  await answer();
  expect(read).toHaveBeenCalledTimes(2);
});

test('a message does not stop a customer who is about to order, unless her basket is paid', async () => {
  const cart = watch(qk.customer.cart());
  const quote = watch(qk.customer.quote());
  await cart.answer();
  await quote.answer();
  readAgainAfterMessage(false);
  expect([cart.read, quote.read].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  readAgainAfterMessage(true);
  expect([cart.read, quote.read].map(({ mock }) => mock.calls.length)).toEqual([2, 2]);
});
