/*
 * Runs the order screen against a sandbox server and checks what an operator sees and can do on
 * it. Every test gets a new world from connectSandbox, picks an order out of it and, where needed,
 * alters records or plans a fault before the request that should meet it. The function open then
 * signs in, renders the route and waits until it is quiet. The query cache is shared by the tests,
 * so it is cleared after each one; otherwise an order read earlier could stand in for a new
 * answer.
 */
import { act, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { allPayments } from '../../../sandbox/payments/gateway';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantOrderDetailScreen } from './TenantOrderDetailScreen';

let world: World;

/**
 * Signs in before rendering, so that the first requests are already made as the tenant. Dispatch
 * is only a placeholder that shows its name, enough to see that the button leads there. Without a
 * tab the address ends in an empty value, which the screen treats as its first tab.
 */
async function open(id: string, tab = '') {
  await signIn('tenant');
  const routes = { '(tenant)/orders/[id]': TenantOrderDetailScreen, '(tenant)/dispatch': place('dispatch') };
  await renderRoutes(routes, { initialUrl: `/orders/${id}?tab=${tab}` });
  await settle();
}

/**
 * Compares the status that statusOf works out, and fails with a clear message if the sample data
 * has no such order for this tenant.
 */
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
  // The summary stands on all tabs, so it is the missing event that proves the change of tab.
  expect(screen.queryByText('Order created')).toBeNull();
  expect(screen.getByText(order.customerName)).toBeTruthy();
  await press('Dispatch');
  expect(screen.getByText('dispatch')).toBeTruthy();
});

test('a delivered order shows the proof of it, who pays its driver and how its total comes about, and goes to no other', async () => {
  const { id } = orderThatIs('DELIVERED');
  const deliverySettlement = { mode: 'MERCHANT_MANAGED' };
  // In hundredths: 10,000 and 2,000 make 12,000, but the total is 11,500, so -500 remains for
  // discount and tax.
  const amounts = { subtotalCents: 10_000_00, deliveryFeeCents: 2_000_00, totalCents: 11_500_00 };
  const body = { id, status: 'delivered', signatureUrl: 'https://devid.example/s.png', deliverySettlement, ...amounts };
  // With status 200 the planned fault is no refusal but a way to answer with exactly this body.
  planFault(world, { path: `/api/tenant/orders/${id}`, kind: 'refuse', status: 200, body });
  await open(id, 'about');
  expect(screen.getByText('Delivery compensation settlement')).toBeTruthy();
  expect(screen.getByText('Proof of delivery')).toBeTruthy();
  expect(screen.getByText('Discount and tax')).toBeTruthy();
  // Once in the summary above and once among the amounts of this tab.
  expect(screen.getAllByText(/-500/)).toHaveLength(2);
  expect(screen.getByRole('button', { name: 'Dispatch' })).toBeDisabled();
});

test.each([
  ['its own record', false],
  ['the lists of stores and drivers', true],
])('store, customer and driver of an order can be called from its page, with the numbers of %s', async (_, isBare) => {
  const call = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const { id, storeId, customerPhone, driverId } = orderThatIs('ON_THE_WAY');
  const customer = { name: 'Layla', phone: customerPhone };
  // Carries the ids of store and driver but no phone for either, so their numbers can only come
  // from the lists. The customer's number is part of the order itself.
  const body = { id, status: 'ON_THE_WAY', merchantId: storeId, driverId, customer };
  if (isBare) planFault(world, { path: `/api/tenant/orders/${id}`, kind: 'refuse', status: 200, body });
  await open(id);
  // Pressed one after another, because the calls are compared in this order below.
  for (const who of [/^Call: Store, /, /^Call: Customer, /, /^Call: Assigned driver, /]) await press(who);
  const phoneOf = (list: { id: string; phone: string }[], wanted: string | null) =>
    list.find((one) => one.id === wanted)?.phone;
  const numbers = [phoneOf(world.stores, storeId), customerPhone, phoneOf(world.drivers, driverId)];
  // Everything but digits and the plus sign is dropped, so "+1 (23) 45" is dialed as "tel:+12345".
  expect(call.mock.calls).toEqual(numbers.map((number) => [`tel:${number?.replace(/[^+\d]/g, '')}`]));
});

test('whoever is called about a paid order reads what its driver still has to collect', async () => {
  const order = orderThatIs('ON_THE_WAY');
  order.paymentMethod = 'SHAM_CASH';
  // Orders are compared by identity, so this must be the world's own object and not a copy.
  const [payment] = allPayments(world).filter(({ orders }) => orders.some((part) => part.order === order));
  if (!payment) throw new Error('The order has no payment.');
  world.payments.collections.push({
    ...payment,
    orders: payment.orders.map((part) => ({ ...part, cashMinor: 8_000_00 })),
  });
  await open(order.id);
  expect(screen.getByText(/^To pay in cash at the door: .*8,000/)).toBeTruthy();

  // The sample payments are for the delivery, too.
  world.payments.collections.pop();
  await queryClient.invalidateQueries();
  await settle();
  expect(screen.getByText('Paid')).toBeTruthy();

  // Who may not see the payments does not read that all is paid.
  planFault(world, { path: '/api/finance/v2/sham-cash', kind: 'refuse', status: 403, next: 9 });
  // Without this the payments read earlier would still be in the cache, and the refusal might not
  // show.
  queryClient.clear();
  await open(order.id);
  expect(screen.getByText('Paid by wallet; delivery may still be due in cash')).toBeTruthy();
});

test('what is on view stays when the order cannot be read again', async () => {
  // No order has this id, so nothing was ever read: the failure shows and there is nothing to
  // dispatch.
  await open('somewhere-else');
  expect(screen.getByText('Could not refresh the data. Check your connection and try again.')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Dispatch' })).toBeDisabled();

  const order = orderThatIs('READY');
  await open(order.id);
  // Planned only after the screen has its order, so that the failure hits a repeated read and the
  // old data can stay on view.
  planFault(world, { path: `/api/tenant/orders/${order.id}`, kind: 'drop' });
  await queryClient.invalidateQueries();
  await settle();
  expect(screen.getByText('Could not refresh the data. Check your connection and try again.')).toBeTruthy();
  expect(screen.getByText(order.customerName)).toBeTruthy();
  // The fault struck once, so the repeated request succeeds and the message goes.
  await press('Retry');
  expect(screen.queryByText('Could not refresh the data. Check your connection and try again.')).toBeNull();

  planFault(world, { path: `/api/tenant/orders/${order.id}`, kind: 'drop' });
  await queryClient.invalidateQueries();
  await settle();
  expect(screen.getByText('Could not refresh the data. Check your connection and try again.')).toBeTruthy();
  // This time nobody presses Retry: within six seconds of fake time the screen has to recover by
  // itself.
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  await settle();
  expect(screen.queryByText('Could not refresh the data. Check your connection and try again.')).toBeNull();
});
