/*
 * Runs the customer's order calls against the sandbox server: listing, details, tracking,
 * revising, changing the delivery, cancelling and confirming receipt. Tests take an order in the
 * status they need and hand it to the signed-in customer. Planned faults with status 200 replace
 * an answer's body, to show what the calls make of a reply that succeeds but lacks data.
 */
import { signIn } from '@/testing/signIn';
import type { Order } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import {
  cancelCustomerOrder,
  confirmCustomerOrderReceipt,
  getCustomerOrderDetails,
  getCustomerOrderLiveLocation,
  getCustomerOrderTracking,
  listCustomerOrders,
  reviseCustomerOrder,
  updateCustomerOrderDelivery,
} from './customerOrders.api';

const { world } = connectSandbox();

/** Assigns one of the sandbox's orders in this status to the customer of these tests. */
function orderOfMine(status: Order['steps'][number]['status']): Order {
  // The last step holds the order's present status. Orders that already belong to this customer
  // are passed over, so a test gets one that was not hers before.
  const order = world.orders.find(
    ({ steps, customerId }) => steps.at(-1)?.status === status && customerId !== 'customer-layla',
  );
  // Fails with the status in the message, which is clearer than an error later on when the sandbox
  // has no such order left.
  if (!order) throw new Error(`There is no order ${status}.`);
  // Changes the order inside the world itself, so the server treats it as hers from the next
  // request on.
  order.customerId = 'customer-layla';
  return order;
}

// Empties the array in place, so that a fault planned in one test does not answer requests of the
// next.
afterEach(() => world.faults.splice(0));

test('a customer sees their orders, one order, and where it is', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  const orders = await listCustomerOrders(customer);
  const onTheWay = orders.find(({ status }) => status === 'ON_THE_WAY');
  if (!onTheWay) throw new Error('No order is on its way.');
  expect(new Set(orders.map(({ customerId }) => customerId))).toEqual(new Set(['customer-layla']));

  // The clock anchor is set aside because it records when an answer was read, which differs
  // between the list and the details. The other fields must agree.
  const { acceptanceClock, ...order } = await getCustomerOrderDetails(customer, onTheWay.id);
  expect(onTheWay).toMatchObject(order);
  expect(await getCustomerOrderTracking(customer, onTheWay.id)).toMatchObject({
    orderId: onTheWay.id,
    status: 'ON_THE_WAY',
    timeline: onTheWay.timeline,
    locationAvailable: true,
    trackingMode: 'LIVE_ORDER_LOCATION',
    driver: { id: 'driver-khaled' },
    route: { phase: 'TO_DROPOFF' },
  });
  expect(await getCustomerOrderLiveLocation(customer, onTheWay.id)).toMatchObject({ orderId: onTheWay.id });
});

// The phase is still null at this point, yet the drop-off point must already have coordinates.
test('the map shows the door before the order has a driver', async () => {
  const customer = await signIn('customer');
  const { route } = await getCustomerOrderTracking(customer, orderOfMine('PREPARING').id);
  expect(route).toMatchObject({ phase: null, dropoff: { lat: expect.any(Number), lng: expect.any(Number) } });
});

test('a finished order has its lines, although the list of orders leaves them out', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  const order = await getCustomerOrderDetails(customer, orderOfMine('COMPLETED').id);
  const { id, status, updatedAt, merchantName, merchantLogoUrl, paymentStatus, deliveryPhotoUrl } = order;
  // Holds no items on purpose. Served as the list, it must read as an order with an empty items
  // array, while the details still return the same lines as before.
  const short = { id, status, updatedAt, merchantName, merchantLogoUrl, paymentStatus, deliveryPhotoUrl };
  planFault(world, { path: '/api/customer/orders', kind: 'refuse', status: 200, body: [short] });
  expect(await listCustomerOrders(customer)).toMatchObject([{ id, items: [] }]);
  expect((await getCustomerOrderDetails(customer, id)).items).toEqual(order.items);
});

// Each change sends the updatedAt that the previous one returned, so the order of these steps
// matters.
test('an order that the store has not taken yet is changed once, and never over a newer version', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  const { id } = orderOfMine('PENDING_STORE_CONFIRMATION');
  const { updatedAt, items } = await getCustomerOrderDetails(customer, id);
  // Raises each quantity by one so that the revision is visible, and splits the selected options
  // by kind, since a revision takes options and add-ons as separate lists.
  const lines = items.map(({ productId, quantity, variantId, selectedOptions }) => {
    const chosen = (wanted: string) => selectedOptions.filter(({ kind }) => kind === wanted);
    const choices = { options: chosen('OPTION'), addOns: chosen('ADD_ON') };
    return { productId, quantity: quantity + 1, variantId, ...choices };
  });
  const input = { expectedUpdatedAt: updatedAt, items: lines, addressNotes: 'Ring twice' };

  const revised = await reviseCustomerOrder(customer, id, input, 'key-1');
  expect(revised).toMatchObject({ id, notes: 'Ring twice', items: lines.map(({ quantity }) => ({ quantity })) });
  // The same key with the same input gives back the first result: updatedAt does not move,
  // although the expected version is outdated by now.
  expect(await reviseCustomerOrder(customer, id, input, 'key-1')).toMatchObject({ updatedAt: revised.updatedAt });
  // Under a new key the same input counts as a new change, and its outdated version is refused
  // with 409.
  await expect(reviseCustomerOrder(customer, id, input, 'key-2')).rejects.toMatchObject({ status: 409 });

  // Without items only the note changes, and the lines of the previous revision stay.
  const note = { expectedUpdatedAt: revised.updatedAt, addressNotes: 'Ring once' };
  const noted = await reviseCustomerOrder(customer, id, note, 'key-3');
  expect(noted).toMatchObject({ notes: 'Ring once', items: revised.items });
  expect(await reviseCustomerOrder(customer, id, note, 'key-3')).toMatchObject({ updatedAt: noted.updatedAt });

  // Carries no note, and the earlier one is gone from the order afterwards.
  const delivery = { street: 'Street 1', houseNumber: '7', cityName: 'Damascus', zipCode: '', countryCode: 'SY' };
  expect(
    await updateCustomerOrderDelivery(customer, id, { ...delivery, expectedUpdatedAt: noted.updatedAt }),
  ).toMatchObject({ deliveryAddress: 'Street 1', deliveryHouseNumber: '7', notes: undefined });

  expect(await cancelCustomerOrder(customer, id)).toMatchObject({ id, status: 'CANCELLED' });
});

test('without the version that the person saw nothing is sent', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  // Counted after signing in, so that the login requests do not blur the comparison at the end.
  const sent = world.received.length;
  const refusal = 'expectedUpdatedAt is required before revising the order.';
  // A version made of a space is refused just like the empty one below, and in both cases before a
  // request goes out.
  await expect(reviseCustomerOrder(customer, 'o1', { expectedUpdatedAt: ' ', items: [] }, 'key')).rejects.toThrow(
    refusal,
  );
  const delivery = { street: '', houseNumber: '', cityName: '', zipCode: '', countryCode: '', expectedUpdatedAt: '' };
  await expect(updateCustomerOrderDelivery(customer, 'o1', delivery)).rejects.toThrow(refusal);
  expect(world.received).toHaveLength(sent);
});

test('an answer that holds no order never passes for one', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  const { id } = orderOfMine('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
  // Confirms for real first, so the server already has the order as delivered when the faults are
  // planned.
  await confirmCustomerOrderReceipt(customer, id);

  planFault(world, { path: '/api/orders', kind: 'refuse', status: 200, body: { success: true } });
  // The planned reply holds no order, so the id and status cannot come from it and must have been
  // read elsewhere.
  expect(await confirmCustomerOrderReceipt(customer, id)).toMatchObject({ id, status: 'DELIVERED' });

  planFault(world, { path: '/api/customer/orders', kind: 'refuse', status: 200, body: { success: true } });
  // Here the read itself is answered without an order, and the call rejects instead of returning
  // an empty one.
  await expect(getCustomerOrderDetails(customer, id)).rejects.toMatchObject({ code: 'UNKNOWN' });
});
