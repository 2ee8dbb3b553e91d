import { act, waitFor } from '@testing-library/react-native';
import { useCheckoutAttempt } from '@/checkout/attempt/useCheckoutAttempt';
import { orderRevisionDraftItems, orderRevisionItemsPayload } from '@/checkout/revision/revisionDraft';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import type { MobileRole } from '@/core/session/record';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import {
  useCancelCustomerOrder,
  useCustomerOrderTracking,
  useOrderDetails,
  useOrders,
  useReviseCustomerOrder,
} from './orders.queries';

let mockAuth: Partial<AuthContextValue>;
let world: World;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

async function signInAs(role: MobileRole) {
  mockAuth = { user: await signIn(role) };
}

function orderOf(concerns: (order: Order) => boolean): Order {
  const order = world.orders.find(concerns);
  if (!order) throw new Error('The market has no such order.');
  return order;
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

afterEach(() => {
  jest.useRealTimers();
  queryClient.clear();
});

test('the customer sees within five seconds what happens to an order, everywhere', async () => {
  await signInAs('customer');
  jest.useFakeTimers();
  const order = orderOf((one) => one.customerId === 'customer-layla' && statusOf(one) === 'ON_THE_WAY');
  const { result } = await renderReads(() => [
    useOrders().data?.find(({ id }) => id === order.id)?.status,
    useOrderDetails(order.id).data?.status,
    useCustomerOrderTracking(order.id).data?.status,
  ]);
  await waitFor(() => expect(result.current).toEqual(Array(3).fill('ON_THE_WAY')));
  move(world, order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await waitFor(() =>
    expect(result.current).toEqual(Array(3).fill('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION')),
  );
});

test('the checkout, which stays open behind the list of orders, does not keep it from being read', async () => {
  await signInAs('customer');
  const { result } = await renderReads(() => [useOrders(), useCheckoutAttempt().read] as const);
  await waitFor(() => expect(result.current[0].isSuccess).toBe(true));
  await act(() => queryClient.invalidateQueries());
  expect(result.current[0].isError).toBe(false);
});

test('a cancelled order is cancelled on every screen when the command ends', async () => {
  await signInAs('customer');
  const order = orderOf(({ customerId }) => customerId === 'customer-layla');
  order.steps = [{ status: 'CREATED', at: new Date().toISOString(), by: 'CUSTOMER' }];
  const { result } = await renderReads(() => ({
    shown: [useOrders().data?.find(({ id }) => id === order.id)?.status, useOrderDetails(order.id).data?.status],
    cancel: useCancelCustomerOrder().mutateAsync,
  }));
  await waitFor(() => expect(result.current.shown).toEqual(['CREATED', 'CREATED']));
  await act(() => result.current.cancel(order.id));
  expect(result.current.shown).toEqual(['CANCELLED', 'CANCELLED']);
});

test('an order that is changed keeps the lines that the customer left alone', async () => {
  await signInAs('customer');
  const configured = orderOf(({ lines }) => lines.some(({ selections }) => selections.length > 0));
  Object.assign(configured, {
    customerId: 'customer-layla',
    steps: [{ status: 'CREATED', at: new Date().toISOString(), by: 'CUSTOMER' }],
  });
  const { result } = await renderReads(() => ({
    order: useOrderDetails(configured.id).data,
    revise: useReviseCustomerOrder().mutateAsync,
  }));
  await waitFor(() => expect(result.current.order).toBeDefined());
  const before = result.current.order;
  if (!before) throw new Error('The order was not read.');

  const [first, ...others] = orderRevisionDraftItems(before);
  const changed = first ? [{ ...first, quantity: first.quantity + 1 }, ...others] : [];
  const input = { expectedUpdatedAt: before.updatedAt, items: orderRevisionItemsPayload(changed) };
  const revision = { orderId: before.id, input, idempotencyKey: 'mobile-order-revision:1' };
  await act(() => result.current.revise(revision));
  expect(orderRevisionDraftItems(result.current.order ?? before)).toEqual(changed);
});

test('only the customer can cancel the order', async () => {
  await signInAs('merchant');
  const sent = world.received.length;
  const { result } = await renderReads(() => useCancelCustomerOrder().mutateAsync);
  await act(() => expect(result.current('order')).rejects.toThrow('Unauthorized'));
  expect(world.received).toHaveLength(sent);
});
