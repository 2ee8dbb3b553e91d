import { act, fireEvent, screen } from '@testing-library/react-native';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Order } from '../../../../sandbox/orders/orders';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { OrdersScreen } from './OrdersScreen';

let world: World;

/** All that Layla has ordered: one order for each of these statuses. */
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
const press = async (name: string) => {
  await fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('what is under way can be followed, and what is over can be ordered again', async () => {
  haveOrders('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'CANCELLED', 'DELIVERED');
  await open();
  for (const text of ['1 Active', '2 Past', 'Cancelled', 'Delivered']) expect(screen.getByText(text)).toBeTruthy();
  expect(buttons('View details')).toHaveLength(2);
  expect(buttons('Reorder')).toHaveLength(2);

  await press('Track order');
  expect(screen.getByText('tracking')).toBeTruthy();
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
