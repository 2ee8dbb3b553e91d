import { act, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Order } from '../../../../sandbox/orders/orders';
import { move } from '../../../../sandbox/orders/steps';
import { openCollection } from '../../../../sandbox/payments/payments';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { OrdersScreen } from './OrdersScreen';

let world: World;
const phone = Dimensions.get('window');

/** Leaves the customer with one order for each of these statuses. */
function haveOrders(...statuses: Order['steps'][number]['status'][]): void {
  const own = world.orders.filter(({ customerId }) => customerId === 'customer-layla');
  world.orders = statuses.flatMap((status, index) => {
    const order = own[index];
    return order ? [{ ...order, steps: [{ status, at: new Date().toISOString(), by: 'SYSTEM' }] }] : [];
  });
}

async function open() {
  await signIn('customer');
  await renderRoutes(
    { '(customer)/orders': OrdersScreen, '(customer)/order-tracking/[orderId]': place('tracking') },
    { initialUrl: '/orders' },
  );
  await settle();
}

const buttons = (name: string) => screen.queryAllByRole('button', { name });

beforeEach(() => {
  ({ world } = connectSandbox());
});

afterEach(() => act(async () => Dimensions.set({ window: phone, screen: phone })));

test('what is under way can be followed, and what is over can be ordered again', async () => {
  haveOrders('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'CANCELLED', 'DELIVERED', 'REJECTED');
  await open();
  for (const text of ['1 Active', '3 Past', 'Cancelled', 'Delivered']) expect(screen.getByText(text)).toBeTruthy();
  expect(buttons('View details')).toHaveLength(3);
  expect(buttons('Reorder')).toHaveLength(3);

  // A tablet shows two orders in a row.
  await act(async () => Dimensions.set({ window: { ...phone, width: 1280 }, screen: phone }));
  expect(buttons('Reorder')).toHaveLength(3);

  await press('Track order');
  expect(screen.getByText('tracking')).toBeTruthy();
});

test('the card of an order says that it waits for the customer, after another store of her basket has refused', async () => {
  const steps: Order['steps'] = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
  world.orders = world.orders
    .filter(({ groupId }) => groupId === 'group-layla')
    .map((one) => ({ ...one, steps: [...steps] }));
  const [refused] = world.orders;
  if (!refused) throw new Error('Layla has ordered from one store only.');
  await open();
  const question = () => screen.queryAllByText('Store coverage needs your decision');
  expect(question()).toHaveLength(0);

  move(world, refused, 'REJECTED', 'MERCHANT');
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(question()).toHaveLength(1);
});

test('a read that fails is never told as "no orders", and takes nothing away', async () => {
  haveOrders('READY');
  planFault(world, { path: '/api/customer/orders', kind: 'drop' });
  await open();
  expect(screen.getByText('Unable to load orders')).toBeTruthy();
  expect(screen.queryByText('No active orders.')).toBeNull();
  expect(screen.getByText('– Active')).toBeTruthy();

  await press('Retry');
  expect(screen.getByText('No past orders.')).toBeTruthy();
  expect(buttons('Track order')).toHaveLength(1);

  planFault(world, { path: '/api/customer/orders', kind: 'drop' });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await settle();
  expect(screen.getByText('Unable to load orders')).toBeTruthy();
  expect(buttons('Track order')).toHaveLength(1);
});

test('what is left to pay at the door is read again beside orders that the wallet has nothing to do with', async () => {
  haveOrders('READY', 'READY');
  const [order] = world.orders;
  if (!order) throw new Error('Layla has no orders.');
  Object.assign(order, { paymentMethod: 'SHAM_CASH', deliveryFeeMinor: 7_000_00, deliveryDiscountMinor: 0 });
  const asked = { customerId: order.customerId, bought: [], idempotencyKey: 'key', requestBinding: 'binding' };
  const payment = openCollection(world, { ...asked, mode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' }, [order]);
  await open();
  expect(screen.getByText(/7,000/)).toBeTruthy();

  Object.assign(payment.orders[0] ?? {}, { cashMinor: 5_000_00 });
  await act(() => queryClient.invalidateQueries({ queryKey: qk.finance.wallet() }));
  await settle();
  expect(screen.getByText(/5,000/)).toBeTruthy();

  const [, next] = world.orders;
  if (!next) throw new Error('Layla has one order.');
  Object.assign(next, { paymentMethod: 'SHAM_CASH', deliveryFeeMinor: 9_000_00, deliveryDiscountMinor: 0 });
  openCollection(world, { ...asked, mode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' }, [next]);
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  await settle();
  expect(screen.getByText(/9,000/)).toBeTruthy();
});
