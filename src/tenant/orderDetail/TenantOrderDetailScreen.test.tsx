import { screen } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantOrderDetailScreen } from './TenantOrderDetailScreen';

let world: World;

async function open(id: string, tab = '') {
  await signIn('tenant');
  const routes = { '(tenant)/orders/[id]': TenantOrderDetailScreen, '(tenant)/dispatch': place('dispatch') };
  await renderRoutes(routes, { initialUrl: `/orders/${id}?tab=${tab}` });
  await settle();
}

function orderThatIs(status: string): Order {
  const order = world.orders.find((one) => one.tenantId === 'tenant-damascus' && statusOf(one) === status);
  if (!order) throw new Error(`No order is ${status}.`);
  return order;
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

afterEach(() => queryClient.clear());

test('an order opens on the tab that was asked for, and leads to its dispatch', async () => {
  const order = orderThatIs('READY');
  await open(order.id, 'timeline');
  expect(screen.getByText('Ready')).toBeTruthy();
  expect(screen.getByText('Order created')).toBeTruthy();

  await press('View');
  expect(screen.queryByText('Order created')).toBeNull();
  expect(screen.getByText(order.customerName)).toBeTruthy();
  await press('Dispatch');
  expect(screen.getByText('dispatch')).toBeTruthy();
});

test('a delivered order shows the proof of it and who pays its driver, and goes to no other driver', async () => {
  const { id } = orderThatIs('DELIVERED');
  const deliverySettlement = { mode: 'MERCHANT_MANAGED' };
  const body = { id, status: 'delivered', signatureUrl: 'https://devid.example/s.png', deliverySettlement };
  planFault(world, { path: `/api/tenant/orders/${id}`, kind: 'refuse', status: 200, body });
  await open(id, 'about');
  expect(screen.getByText('Delivery compensation settlement')).toBeTruthy();
  expect(screen.getByText('Proof of delivery')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Dispatch' })).toBeDisabled();
});

test('what is on view stays when the order cannot be read again', async () => {
  await open('somewhere-else');
  expect(screen.getByText('Could not refresh the data. Check your connection and try again.')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Dispatch' })).toBeDisabled();

  const order = orderThatIs('READY');
  await open(order.id);
  planFault(world, { path: `/api/tenant/orders/${order.id}`, kind: 'drop' });
  await queryClient.invalidateQueries();
  await settle();
  expect(screen.getByText('Could not refresh the data. Check your connection and try again.')).toBeTruthy();
  expect(screen.getByText(order.customerName)).toBeTruthy();
  await press('Retry');
  expect(screen.queryByText('Could not refresh the data. Check your connection and try again.')).toBeNull();
});
