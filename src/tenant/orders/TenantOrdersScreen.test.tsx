/*
 * Runs the order list and its form for new orders against the sandbox server, from signing in to
 * what is read on the screen. A test usually changes the world or plans a fault, opens the list,
 * works through labels and buttons as a user would, and then checks the texts and often the number
 * of orders in the world. That number shows whether an order was created once, twice or not at
 * all. A fault has to be planned before the request it should hit, so the place of planFault and
 * loseNewOrder within a test matters.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { findFormDrafts, forgetFormDrafts } from '@/core/formDraft';
import { queryClient } from '@/core/queryCache';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { loseNewOrder } from '@/testing/loseNewOrder';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { statusOf } from '../../../sandbox/orders/orders';
import { allPayments } from '../../../sandbox/payments/gateway';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantOrdersScreen } from './TenantOrdersScreen';

/**
 * Set again before each test, because the tests change its orders, prices, stores and payments in
 * place.
 */
let world: World;

async function open(initialUrl = '/orders') {
  // Signing in comes before rendering, so the screen's first reads already have a tenant session.
  // The route for a single order is just a placeholder text, by which the tests recognise that
  // they have arrived there.
  await signIn('tenant');
  await renderRoutes(
    { '(tenant)/orders': TenantOrdersScreen, '(tenant)/orders/[id]': place('the order itself') },
    { initialUrl },
  );
  await settle();
}

/** Saves again after a failure, which has to be on view for a second. */
const saveAgain = async () => {
  // Moves the fake clock 1,100 ms on, a little past that second; a tap before then does not count.
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await press('Save');
};
async function chooseHara() {
  await press('Store: Select a store');
  // The name is taken from the world rather than written out, so the test does not depend on how
  // the store is called.
  const name = world.stores.find(({ id }) => id === 'store-hara')?.name.en ?? '';
  await fireEvent.press(screen.getByRole('radio', { name }));
  await settle();
}
/**
 * Sends the whole text as one change, not key by key. A later call for the same label replaces the
 * text.
 */
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/**
 * Fills in an order with one custom line but no phone number and no unit price. Some tests save it
 * just like this, so neither of the two may become a condition for creating an order.
 */
async function writeOrder() {
  await press('Create order');
  await chooseHara();
  await type('Recipient name', 'أبو أحمد');
  await type('Delivery address', 'شارع الجلاء');
  await press('Custom line');
  await type('Item name', 'علبة هدية');
}

beforeEach(() => {
  ({ world } = connectSandbox());
});

test('the dashboard can ask for one status, and a search leads back to the first page', async () => {
  const pickedUp = world.orders.filter((order) => statusOf(order) === 'PICKED_UP').length;
  await open('/orders?status=PICKED_UP');
  // The status from the link filters by itself: the number must match that one status, and the
  // Ready chip must not look selected.
  expect(screen.getByText(`${pickedUp} orders shown`)).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Ready', selected: true })).toBeNull();

  await press('All');
  await press('Next');
  // With 25 orders to a page, the second page runs from 26 to 50, so the world must hold at least
  // 50 orders. The search that follows finds nothing, and the caption falls to 0 to 0 rather than
  // 1 to 0.
  expect(screen.getByText(/^Showing 26 to 50 of /)).toBeTruthy();
  await type('Search by order, customer, store, or address', 'nobody of this name');
  expect(screen.getByText('Showing 0 to 0 of 0 orders')).toBeTruthy();
  expect(screen.getByText('No tenant orders matched the current view.')).toBeTruthy();
});

test('a day that cannot be read is called so, and one day alone will do', async () => {
  await open();
  await press('Custom range');
  const fault = 'Use valid YYYY-MM-DD dates in ascending order.';
  // The To field stays empty here, so this also checks that a range open at one end is accepted.
  await type('From', '2020-01-31');
  expect(screen.queryByText(fault)).toBeNull();
  await type('From', '31/1/2020');
  expect(screen.getByText(fault)).toBeTruthy();
});

test('each way into an order stands on its card once', async () => {
  // With a single order left, more than one match for a name can only mean a button repeated
  // within its card.
  world.orders = world.orders.slice(0, 1);
  await open();
  for (const name of [/^Timeline ORD-/, /^About ORD-/, /^Dispatch ORD-/, /^View ORD-/]) {
    expect(screen.getAllByRole('button', { name })).toHaveLength(1);
  }
  await fireEvent.press(screen.getByRole('button', { name: /^View ORD-/ }));
  expect(screen.getByText('the order itself')).toBeTruthy();
});

test('the card of an order paid by wallet says what is left to pay', async () => {
  const order = world.orders.find((one) => one.tenantId === 'tenant-damascus' && statusOf(one) === 'ON_THE_WAY');
  if (!order) throw new Error('No order is on its way.');
  order.paymentMethod = 'SHAM_CASH';
  const [payment] = allPayments(world).filter(({ orders }) => orders.some((part) => part.order === order));
  if (!payment) throw new Error('The order has no payment.');
  // 8_000_00 is 800,000 minor units, shown as 8,000. The parts are copied, so the cash is set on
  // the added payment alone and not on the one it was made from.
  const orders = payment.orders.map((part) => ({ ...part, cashMinor: 8_000_00 }));
  world.payments.collections.push({ ...payment, orders });
  world.orders = [order];
  await open();
  expect(screen.getByText(/^To pay in cash at the door: .*8,000/)).toBeTruthy();

  // A payment that comes while the list is on view is read with its order.
  world.payments.collections.pop();
  // Refresh has to renew the wallet payments along with the orders. If it read just the orders,
  // the card could go on showing the 8,000 of the payment removed above.
  await press('Refresh');
  expect(screen.getByText('Paid')).toBeTruthy();
});

test('a read that fails is not told as an empty list', async () => {
  planFault(world, { path: '/api/tenant/orders', kind: 'drop' });
  await open();
  expect(screen.getByText(/^Unable to connect/)).toBeTruthy();
  expect(screen.queryByText('No tenant orders matched the current view.')).toBeNull();
  // Neither the empty text nor a number may appear: without data, the screen passes on no number
  // at all instead of 0.
  expect(screen.queryByText(/orders shown/)).toBeNull();
});

test('an order that came by phone is created once, although the answer and the look after it are lost', async () => {
  await open();
  const before = world.orders.length;
  await writeOrder();
  await type('Unit price', '25,000');
  await press('Save');
  // A price with a comma is refused with the line named, and the total stays a dash. The same
  // amount in Arabic digits is accepted: ٢٥٠٠٠ is 25,000, which ends up as 2,500,000 minor units.
  expect(screen.getByText(/^Order .*#1.* Unit price: /)).toBeTruthy();
  expect(screen.getAllByText('Grand total: -').length).toBeGreaterThan(0);
  await type('Unit price', '٢٥٠٠٠');

  // Set up only after the refused price, just before the save that is meant to lose its answer.
  // The next save must find the order that was already created, which is why the world grows by
  // one.
  loseNewOrder(world);
  await saveAgain();
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  expect(screen.getByLabelText('Recipient name')).toHaveDisplayValue('أبو أحمد');
  await saveAgain();
  expect(screen.getByText('Order created and ready for dispatch.')).toBeTruthy();
  expect(screen.getByText('the order itself')).toBeTruthy();
  expect(world.orders).toHaveLength(before + 1);
  expect(world.orders.at(-1)?.lines).toMatchObject([{ unitMinor: 2_500_000 }]);
});

test('an order of which nobody knows is still the same one after a look at another screen', async () => {
  await open();
  const before = world.orders.length;
  await writeOrder();
  loseNewOrder(world);
  await press('Save');

  // Going to another route and back takes the list off the screen, so the text of the form must
  // have been kept outside it.
  await act(() => router.replace('/orders/another'));
  await act(() => router.replace('/orders'));
  await settle();
  await press('Create order');
  expect(screen.getByLabelText('Recipient name')).toHaveDisplayValue('أبو أحمد');
  await press('Save');
  expect(screen.getByText('Order created and ready for dispatch.')).toBeTruthy();
  expect(world.orders).toHaveLength(before + 1);
});

test('an order that was begun is still there after Android has ended the app, and one that was sent is not', async () => {
  // Plays the end of the app by dropping the drafts held for the signed-in owner. What the form
  // shows afterwards must come from what was stored.
  const restart = async () => {
    await findFormDrafts();
    await act(() => forgetFormDrafts(mobileSessionOwner(signedInSession())));
  };
  await open();
  await writeOrder();
  await restart();
  expect(screen.getByLabelText('Recipient name')).toHaveDisplayValue('أبو أحمد');
  loseNewOrder(world);
  await press('Save');
  await restart();
  // Once sent, the order leaves no draft behind, even though its answer was lost.
  expect(screen.getByLabelText('Recipient name')).toHaveDisplayValue('');
});

test('an order that was created before its last change can be looked at before it is sent again', async () => {
  await open();
  const before = world.orders.length;
  await writeOrder();
  loseNewOrder(world);
  await press('Save');
  // The note changes the order after the server has already created it, so the second save is
  // answered with a hint at the existing order instead of a second one.
  await type('Notes', 'الطابق الثاني');
  await saveAgain();
  expect(screen.getByText(/^This had been done already/)).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('View order');
  expect(screen.getByText('the order itself')).toBeTruthy();
  expect(world.orders).toHaveLength(before + 1);
});

test('products that could not be read are not told as an empty store', async () => {
  await open();
  // Planned after the list is open, since the products are read only for the form. It fails a
  // single time, so Retry succeeds.
  planFault(world, { path: '/api/tenant/orders/catalog', kind: 'drop' });
  await press('Create order');
  await chooseHara();
  expect(screen.queryByText('No active products are available for this store yet.')).toBeNull();
  await press('Retry');
  await press('Store product: Select');
  expect(screen.getAllByRole('radio', { name: / · .*SYP/ }).length).toBeGreaterThan(0);
});

test('an order without products of the store is created although these cannot be read', async () => {
  await open();
  const before = world.orders.length;
  // With 99 refusals the products stay unreadable for the whole test, through any repeated reads.
  planFault(world, { path: '/api/tenant/orders/catalog', kind: 'refuse', next: 99 });
  await writeOrder();
  await type('Unit price', '25000');
  await press('Save');
  expect(screen.getByText('Order created and ready for dispatch.')).toBeTruthy();
  expect(world.orders).toHaveLength(before + 1);
});

test('an order is created at the price that the customer was told, or after a look at the new one', async () => {
  await open();
  const before = world.orders.length;
  const [product] = world.stores.find(({ id }) => id === 'store-hara')?.products ?? [];
  if (!product) throw new Error('The store sells something.');
  await press('Create order');
  await chooseHara();
  await press('Store product: Select');
  await fireEvent.press(screen.getByRole('radio', { name: new RegExp(`^${product.name.en} · `) }));
  // The price doubles after the product was picked, and the new read brings it into the open form.
  // Saving then has to ask for agreement to the new total first.
  product.priceMinor *= 2;
  await act(() => queryClient.invalidateQueries());
  await settle();
  await type('Recipient name', 'أبو أحمد');
  await type('Delivery address', 'شارع الجلاء');
  await press('Save');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  // The second of two taps comes too early to agree to the new total.
  await press('Save');
  expect(world.orders).toHaveLength(before);
  await saveAgain();
  expect(world.orders).toHaveLength(before + 1);
});

// Without a known delivery rate the total cannot be told and stays a dash; with a rate of type
// none it is the goods alone, 5,000. The order is created in both cases.
test.each([
  [undefined, '-'],
  [{ type: 'none' }, '5,000'],
])('goods for 5,000 from a store with the delivery rate %j cost the caller %s', async (deliveryRate, total) => {
  const merchants = world.stores.map(({ id, name }) => ({ id, name: name.en, deliveryRate }));
  const body = { merchants, coverage: { cities: [], zones: [] } };
  // Status 200 with a body turns the planned refusal into an ordinary answer, so the form works
  // with these merchants and not the sandbox's own.
  planFault(world, { path: '/api/tenant/merchants', kind: 'refuse', status: 200, next: 99, body });
  await open();
  const before = world.orders.length;
  await writeOrder();
  await type('Unit price', '5000');
  expect(screen.getByText(/^Grand total: /).props.children).toContain(total);
  await press('Save');
  expect(world.orders).toHaveLength(before + 1);
});

test('whoever leaves something out while the caller waits reads what, and else why the server refuses', async () => {
  await open();
  await press('Create order');
  await press('Custom line');
  await type('Item name', 'علبة هدية');
  await press('Save');
  expect(screen.getByText('Still missing: Store, Recipient name, Recipient phone, Delivery address')).toBeTruthy();

  // Choosing a store makes the custom line above incomplete again, so the line is entered a second
  // time below.
  await chooseHara();
  await type('Recipient name', 'أبو أحمد');
  expect(screen.getByText(/^Still missing: Recipient phone, Delivery address, Order .* · Store product$/)).toBeTruthy();
  await type('Delivery address', 'شارع الجلاء');
  await press('Custom line');
  await type('Item name', 'علبة هدية');
  expect(screen.getByText('Still missing: Recipient phone')).toBeTruthy();
  const store = world.stores.find(({ id }) => id === 'store-hara');
  // The phone number is still missing at this point, yet the order reaches the server, whose
  // refusal is then the text on view.
  if (store) store.isListed = false;
  await saveAgain();
  expect(screen.getByText('The store is not active, so no order can be entered for it.')).toBeTruthy();
});
