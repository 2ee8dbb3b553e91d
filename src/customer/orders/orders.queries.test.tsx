import { act, waitFor } from '@testing-library/react-native';
import { useCheckoutAttempt } from '@/checkout/attempt/useCheckoutAttempt';
import { orderRevisionDraftItems, orderRevisionItemsPayload } from '@/checkout/revision/revisionDraft';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import type { MobileRole } from '@/core/session/record';
import { useCentralRetry } from '@/payments/central/centralRetry.queries';
import { useCancelCollection } from '@/payments/ownedCollection.queries';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { openCollection } from '../../../sandbox/payments/payments';
import { endUnpaid, restartOrder } from '../../../sandbox/payments/wallet';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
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
  const { result, unmount } = await renderReads(() => ({
    shown: [useOrders().data?.find(({ id }) => id === order.id)?.status, useOrderDetails(order.id).data?.status],
    cancel: useCancelCustomerOrder().mutateAsync,
  }));
  await waitFor(() => expect(result.current.shown).toEqual(['CREATED', 'CREATED']));
  const letGo = holdBack(world, '/api/customer/orders', 'GET');
  await act(() => result.current.cancel(order.id));
  expect(result.current.shown).toEqual(['CANCELLED', 'CANCELLED']);
  await unmount();
  letGo();
});

test.each([
  ['renews', 'EXPIRED CANCELED', 'CREATED UNPAID'],
  ['cancels', 'CREATED UNPAID', 'CANCELLED CANCELED'],
])('whoever %s a payment sees its orders change at once, and only those', async (deed, before, after) => {
  await signInAs('customer');
  const isHers = ({ customerId }: Order) => customerId === 'customer-layla';
  const other = orderOf((one) => isHers(one) && statusOf(one) === 'ON_THE_WAY');
  const paid = world.orders.filter((one) => isHers(one) && one !== other).slice(0, 2);
  for (const order of paid) {
    order.paymentMethod = 'SHAM_CASH';
    restartOrder(order, 'CREATED', world);
  }
  const terms = { customerId: 'customer-layla', bought: [], idempotencyKey: 'first', requestBinding: 'binding' };
  const payment = openCollection(world, { ...terms, mode: 'FULL_SHAM_CASH' }, paid);
  if (deed === 'renews') endUnpaid(payment, world, 'EXPIRED');

  const { result, unmount } = await renderReads(() => ({
    orders: [useOrders().data, useOrderDetails(paid[0]?.id ?? '').data].flat(),
    tracking: useCustomerOrderTracking(paid[0]?.id ?? '').data,
    cancel: useCancelCollection(payment.id).mutateAsync,
    renew: useCentralRetry(payment.id).retry,
  }));
  const shown = () => {
    const { orders, tracking } = result.current;
    return [...orders, tracking].map((order) => `${order?.status} ${order?.paymentStatus}`);
  };
  await waitFor(() => expect(shown().filter((state) => state === before)).toHaveLength(4));
  const earlier = shown();

  const letGo = holdBack(world, '/api/customer/orders');
  const retryQuoteToken = `${payment.id}|2100-01-01T00:00:00.000Z`;
  const request = { collectionId: payment.id, retryQuoteToken, idempotencyKey: 'central-retry:this-evening' };
  await act(async () => {
    if (deed === 'renews') await result.current.renew({ action: 'RETRY', ...request });
    else await result.current.cancel('Ordered by mistake');
  });
  expect(shown()).toEqual(earlier.map((state) => (state === before ? after : state)));
  await unmount();
  letGo();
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
