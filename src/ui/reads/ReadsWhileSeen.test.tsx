import { QueryClientProvider, useQuery } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { queryClient } from '@/core/queryCache';
import { WorkspaceTabs } from '../workspace/WorkspaceTabs';

const tabs = [
  { route: 'index', title: 'Home', icon: 'home' },
  { route: 'orders', title: 'Orders', icon: 'receipt' },
] as const;

const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
const go = (path: '/' | '/orders') => act(async () => router.push(path));

afterEach(() => queryClient.clear());

const read = jest.fn<Promise<string>, []>();

function Orders() {
  useQuery({ queryKey: ['orders'], queryFn: read, refetchInterval: 5_000 });
  return null;
}

async function openOrders() {
  await renderRouter(
    {
      _layout: () => (
        <QueryClientProvider client={queryClient}>
          <WorkspaceTabs tabs={tabs} hiddenRoutes={[]} barHeight={70} spaceBelow={8} />
        </QueryClientProvider>
      ),
      index: () => null,
      orders: Orders,
    },
    { initialUrl: '/orders' },
  );
  await pass(0);
}

test('a screen polls while somebody sees it, and is up to date again soon after', async () => {
  read.mockResolvedValue('orders');
  await openOrders();
  await pass(11);
  expect(read).toHaveBeenCalledTimes(3);

  await go('/');
  await pass(60);
  expect(read).toHaveBeenCalledTimes(3);

  await go('/orders');
  await pass(1.1);
  expect(read).toHaveBeenCalledTimes(4);
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(5);
});

test('a slow server is asked less often, and one that fails is not', async () => {
  read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve('orders'), 3_000)));
  await openOrders();
  await pass(3 + 11);
  expect(read).toHaveBeenCalledTimes(1);
  read.mockRejectedValue(new Error());
  await pass(2);
  expect(read).toHaveBeenCalledTimes(2);
  await pass(5.1);
  expect(read).toHaveBeenCalledTimes(3);
});

test('a phone that slept in the middle of a read polls on as soon as it is awake', async () => {
  read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve('orders'), 100)));
  await openOrders();
  jest.setSystemTime(Date.now() + 10 * 60_000);
  await pass(0.1 + 5.1);
  expect(read).toHaveBeenCalledTimes(2);
});
