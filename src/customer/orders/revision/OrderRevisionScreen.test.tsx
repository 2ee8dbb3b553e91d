/*
 * Drives `OrderRevisionScreen` against a sandbox server and the device's storage. The setup turns
 * the customer's latest order back into a pending one with two pieces of each line; a test then
 * opens the screen, edits, and saves. Results are read in three places: the live `order` in the
 * sandbox, the number of PATCH requests, and the request kept on the device. Faults are planned
 * before the press that should meet them, and unmounting followed by `open` stands for a customer
 * who returns later.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { saveCustomerOrderRevisionProduct } from '@/checkout/revision/storedRevision';
import { queryClient } from '@/core/queryCache';
import { storage } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Order } from '../../../../sandbox/orders/orders';
import { move } from '../../../../sandbox/orders/steps';
import { openCollection } from '../../../../sandbox/payments/payments';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { OrderRevisionScreen } from './OrderRevisionScreen';

let world: World;
/**
 * A live object of `world`: writing to it changes the order on the server, while the screen keeps
 * what it has read.
 */
let order: Order;

const path = () => `/api/customer/orders/${order.id}`;
/**
 * Counts requests that were dropped too, so it tells whether the app tried, not whether the order
 * changed.
 */
const sent = () => world.received.filter(({ method }) => method === 'PATCH').length;
const quantities = () => order.lines.map(({ quantity }) => quantity);
/**
 * The request that waits for its outcome; null once it is settled or was turned down for good. The
 * draft of the customer's edits has a key of its own.
 */
const stored = () => storage.read(`nolto:customer-order-revision:v1:${order.id}`);

async function open() {
  const routes = {
    '(customer)/order-revision/[orderId]/index': OrderRevisionScreen,
    '(customer)/store/[storeId]/index': place('the store'),
    '(customer)/orders': place('the orders'),
  };
  await renderRoutes(routes, { initialUrl: `/order-revision/${order.id}` });
  // The screen reads first, so tests may look for buttons only after this text is there.
  await screen.findByText('Order items');
}

/** A dialog takes a press only after a moment. */
const wait = () => act(() => jest.advanceTimersByTimeAsync(1000));

/** The first button of that name, where each line has one. */
function button(name: string | RegExp) {
  const [first] = screen.getAllByRole('button', { name });
  // `getAllByRole` already throws when nothing matches; this check mainly tells the compiler that
  // `first` is defined. Since the first button belongs to the first line, one "Increase quantity"
  // turns 2, 2, 2 into 3, 2, 2.
  if (!first) throw new Error(`There is no button ${name}.`);
  return first;
}

async function press(name: string | RegExp) {
  await fireEvent.press(button(name));
  // Lets the requests finish before the timers advance, so that a dialog opened by an answer is
  // ready for the next press.
  await settle();
  await wait();
}

async function type(field: string, text: string) {
  await fireEvent.changeText(screen.getByLabelText(field), text);
}

beforeEach(async () => {
  ({ world } = connectSandbox());
  const latest = world.orders.findLast(({ customerId }) => customerId === 'customer-layla');
  if (!latest) throw new Error('The market has no such order.');
  order = latest;
  // Replaces the whole history with one step, as an order that the store has accepted can no
  // longer be changed.
  order.steps = [{ status: 'PENDING_STORE_CONFIRMATION', at: world.clock.text(), by: 'CUSTOMER' }];
  // Two pieces leave room in both directions: a line can be raised, or lowered to one without
  // disappearing.
  for (const line of order.lines) line.quantity = 2;
  // The device's storage can outlive a test. A request or draft left under the same order id would
  // be restored by the next `open`.
  await storage.remove(`nolto:customer-order-revision:v1:${order.id}`);
  await storage.remove(`nolto:customer-order-revision-draft:v1:${order.id}`);
  await signIn('customer');
});

// Otherwise the next test could start with the order or catalogue that this one has cached.
afterEach(() => queryClient.clear());

test('a change whose answer is lost waits on the device, and the same request settles it', async () => {
  await open();
  await press('Increase quantity');
  planFault(world, { path: path(), method: 'PATCH', kind: 'dropAnswer' });
  await press('Save changes');
  await press('OK');
  // The server has made the change, although the app does not know it. Until that is settled the
  // quantity stays locked, so that the kept request and the screen cannot drift apart.
  expect(quantities()).toEqual([3, 2, 2]);
  expect(button('Increase quantity')).toBeDisabled();

  // The 3 that appears after the new start has to survive the unmounting, along with the offer to
  // retry.
  await screen.unmount();
  await open();
  expect(screen.getByText('3')).toBeTruthy();
  const changedAt = order.updatedAt;
  await press('Retry the same request');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect(screen.getByText(/^Total: /)).toBeTruthy();
  // An unchanged version shows that the server recognised the repeated request and did not apply
  // it a second time.
  expect(order.updatedAt).toBe(changedAt);
  expect(await stored()).toBeNull();
});

test('an order that does not say whose it is can be changed', async () => {
  // Leaves out the customer's id. The answer is planned nine times, so that later reads of the
  // order get it too.
  const body = { id: order.id, storeId: order.storeId, status: 'PENDING_STORE_CONFIRMATION', items: order.lines };
  planFault(world, { path: path(), method: 'GET', kind: 'refuse', status: 200, next: 9, body });
  await open();
  await press('Increase quantity');
  expect(screen.getByText('3')).toBeTruthy();
});

test('a look at another screen takes nothing of a change away', async () => {
  await open();
  await press('Increase quantity');
  for (const other of ['/store/store-yasmin', `/order-revision/${order.id}`] as const) {
    // `replace` puts the other screen in the place of this one, so the edit has to come back from
    // somewhere other than a screen left open beneath.
    await act(async () => router.replace(other));
    await settle();
    await wait();
  }
  expect(screen.getByText('3')).toBeTruthy();
});

test('a second, slower tap on "Remove" does not remove the next line too', async () => {
  await open();
  await wait();
  const lines = () => screen.getAllByRole('button', { name: /^Remove: / }).length;
  const before = lines();
  // Uses the bare event because `press` would add a full second of waiting. The two taps are to be
  // 700 ms apart, and the second one would otherwise hit the line that has moved up.
  await fireEvent.press(button(/^Remove: /));
  await act(() => jest.advanceTimersByTimeAsync(700));
  await fireEvent.press(button(/^Remove: /));
  expect(lines()).toBe(before - 1);
});

test('a request that the device cannot keep is not sent', async () => {
  await open();
  await press('Increase quantity');
  // Set up only after the quantity was changed, so the one failing write belongs to the saving.
  // The request must be kept before it is sent; if it were sent first, a lost answer could not be
  // settled after a restart.
  jest.spyOn(storage, 'write').mockRejectedValueOnce(new Error('The device is full.'));
  await press('Save changes');
  expect(screen.getByText(/^Could not restore or save changes on this device/)).toBeTruthy();
  expect(sent()).toBe(0);
});

// With `drop` the change does not reach the order, which keeps 2 pieces; with `dropAnswer` it is
// made and the order has 3. The app sees a failure both times and must find out the difference by
// reading.
test.each([
  ['drop', '2', /^Your change was not made/],
  ['dropAnswer', '3', /^Your change was saved/],
] as const)('once the store has accepted, a change met by %s is read, not sent again', async (kind, quantity, said) => {
  await open();
  await press('Increase quantity');
  // The two blanks matter below: the server's copy has one, and the comparison of request and
  // order must still find them equal.
  await type('Street', 'Baghdad  Street');
  planFault(world, { path: path(), method: 'PATCH', kind });
  await press('Save changes');
  await press('OK');
  // Servers may tidy the blanks of what they store.
  order.address.street = order.address.street.replace('  ', ' ');
  // From here on a repeated PATCH would be refused, even for a change that was made before. The
  // retry therefore has to read the order.
  move(world, order, 'ACCEPTED', 'MERCHANT');
  await press('Retry the same request');
  // Once in the dialog and once on the screen behind it. After the restart only the one on the
  // screen is left.
  expect(screen.getAllByText(said)).toHaveLength(2);
  await press('OK');

  await screen.unmount();
  await open();
  expect(screen.getByText(said)).toBeTruthy();
  // The first text that is just a 2 or a 3 is the quantity of the first line.
  expect(screen.getAllByText(/^[23]$/)[0]).toHaveTextContent(quantity);
  expect(sent()).toBe(1);
});

test('a change that comes after the store has accepted leaves the order as it is', async () => {
  await open();
  await press('Increase quantity');
  // The screen still shows a pending order, so the request is sent and the refusal comes from the
  // server.
  move(world, order, 'ACCEPTED', 'MERCHANT');
  await press('Save changes');
  expect(screen.getAllByText('This order can no longer be modified after merchant acceptance.')).toHaveLength(2);
  expect(button('Save changes')).toBeDisabled();
  expect(quantities()).toEqual([2, 2, 2]);
});

test('what the customer has changed outlives another change of the order, and is saved on top of it', async () => {
  await open();
  await press('Increase quantity');
  await type('Delivery instructions', 'Ring twice');
  // Gives the order a new version without changing its contents. The first save names the old
  // version and is refused; the screen then reads the order again, keeps the edits, and the second
  // save goes through.
  order.updatedAt = world.clock.version(order.updatedAt);
  await press('Save changes');
  expect(screen.getByText('The order has been refreshed. Review your changes before saving again.')).toBeTruthy();
  await press('OK');
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect([quantities(), order.notes]).toEqual([[3, 2, 2], 'Ring twice']);
});

// Each case holds what is typed, then the expected address and note. Untouched parts follow the
// other phone. Once the street is typed, this phone's whole address counts, with its note: "Port
// Road" goes with number 7 and "Blue door", not with the 12 and "Third floor" of the other
// address.
test.each([
  ['another piece goes to the new address', {}, 'Baghdad Street 12', 'Third floor'],
  ['so do new instructions', { 'Delivery instructions': 'Ring twice' }, 'Baghdad Street 12', 'Ring twice'],
  ['a third address keeps its instructions', { Street: 'Port Road' }, 'Port Road 7', 'Blue door'],
])('after a second phone has moved the order, %s', async (_, typed, place, notes) => {
  // Has to happen before `open`, so that the screen starts from number 7 and "Blue door".
  Object.assign(order, { address: { ...order.address, houseNumber: '7' }, notes: 'Blue door' });
  await open();
  await press('Increase quantity');
  for (const [field, text] of Object.entries(typed)) await type(field, text);
  const address = { ...order.address, street: 'Baghdad Street', houseNumber: '12' };
  // The second phone's change. Its new version makes the first save fail, and only the second one
  // is built on the new address.
  Object.assign(order, { address, notes: 'Third floor', updatedAt: world.clock.version(order.updatedAt) });
  await press('Save changes');
  await press('OK');
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect(quantities()).toEqual([3, 2, 2]);
  expect([`${order.address.street} ${order.address.houseNumber}`, order.notes]).toEqual([place, notes]);
});

test('a change that was lost on its way does not bring the old address back when the customer returns', async () => {
  await open();
  await press('Increase quantity');
  planFault(world, { path: path(), method: 'PATCH', kind: 'drop' });
  await press('Save changes');
  await press('OK');
  await screen.unmount();
  const address = { ...order.address, street: 'Baghdad Street' };
  // The kept request still carries the old street. The new version gets it refused, and the next
  // save must take only the quantity from it.
  Object.assign(order, { address, updatedAt: world.clock.version(order.updatedAt) });
  await open();
  await press('Retry the same request');
  await press('OK');
  await press('Save changes');
  expect([quantities(), order.address.street]).toEqual([[3, 2, 2], 'Baghdad Street']);
});

test('whoever sends the order of one of several stores elsewhere is told of the others, and led to them', async () => {
  order.groupId = 'basket';
  await open();
  await type('Street', 'Baghdad Street');
  expect(screen.getByText(/with its own total and address/)).toBeTruthy();
  await press('View all orders');
  expect(screen.getByText('the orders')).toBeTruthy();
});

test('a note for the driver changes nothing but the note, whatever has become of prices and dishes since', async () => {
  const store = world.stores.find(({ id }) => id === order.storeId);
  // Makes every dish of the store dearer and unavailable. Sending the lines along, or pricing them
  // anew, would show up as a refusal or a changed order.
  for (const product of store?.products ?? []) Object.assign(product, { priceMinor: 9_900_00, isActive: false });
  // A deep copy, because `order` itself is changed by the saving and would otherwise be compared
  // with itself.
  const { lines, address } = structuredClone(order);
  await open();
  await type('Delivery instructions', 'Ring twice');
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect(screen.queryByText(/^New total/)).toBeNull();
  expect(order).toMatchObject({ notes: 'Ring twice', lines, address });
});

test('a change names its new total, and a new street does not lead the driver to the old one', async () => {
  await open();
  await press('Increase quantity');
  await type('Street', 'Baghdad Street');
  await press('Save changes');
  expect(screen.getByText(/^New total: /)).toBeTruthy();
  // The coordinates belong to the old street, so they have to be cleared together with it.
  expect(order.address).toMatchObject({ street: 'Baghdad Street', geography: null, latitude: null, longitude: null });
});

const RAN_OUT = /^Something you chose has run out/;

test('an extra that has run out is missed aloud, and does not keep the order from being changed', async () => {
  // This extra is in no group of the catalogue, so it is already missing when the screen opens,
  // and one notice is enough.
  const gone = { kind: 'ADD_ON', groupId: 'gone', id: 'gone', priceDeltaMinor: 0 } as const;
  const name = { ar: 'حمص', en: 'Hummus' };
  order.lines[0]?.selections.push({ ...gone, name, groupName: name });
  await open();
  await press('Increase quantity');
  expect(screen.getAllByText(RAN_OUT)).toHaveLength(1);
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect(quantities()).toEqual([3, 2, 2]);
});

test.each([
  ['is left out with the next press', false],
  ['stays if the store offers it again', true],
])('an extra that runs out while the order is being changed is missed aloud once, and %s', async (_, isBack) => {
  // Takes the dish of the second line, while the button raises the first one. The missing extra is
  // thus on a line that the customer does not touch.
  const product = world.stores
    .find(({ id }) => id === order.storeId)
    ?.products.find(({ id }) => id === order.lines[1]?.productId);
  if (!product || !order.lines[1]) throw new Error('The store has dropped the dish.');
  const name = { ar: 'ثومية', en: 'Garlic dip' };
  // With `min: 0` the group may be left empty, so the line remains valid without its dip.
  const dips = { id: 'dips', name, min: 0, max: 1, choices: [{ id: 'garlic', name, priceMinor: 0 }] };
  const readCatalogue = async () => {
    // Reads only the catalogue again; the order and the customer's edits stay as they are.
    await act(() => queryClient.invalidateQueries({ queryKey: ['products'] }));
    await settle();
  };
  Object.assign(order.lines[1], {
    variantId: null,
    selections: [{ kind: 'ADD_ON', groupId: 'dips', id: 'garlic', name, groupName: name, priceDeltaMinor: 0 }],
  });
  product.extras = { addOns: [dips] };
  await open();
  await press('Increase quantity');
  product.extras = {};
  await readCatalogue();
  // The app already knows that the dip is gone. The first press only names it, and nothing is
  // sent; the next press counts as consent.
  await press('Save changes');
  expect(screen.getByText(/^No longer available: .*Garlic dip/)).toBeTruthy();
  expect(sent()).toBe(0);
  await press('OK');

  if (isBack) product.extras = { addOns: [dips] };
  await readCatalogue();
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  // What counts is the catalogue at the second press: the dip is kept if it has returned, and
  // otherwise the line is saved with no extras.
  expect(order.lines[1]?.selections.map(({ id }) => id)).toEqual(isBack ? ['garlic'] : []);
});

test('what runs out while the order is being changed is named after the refusal, and can be replaced', async () => {
  const store = world.stores.find(({ id }) => id === order.storeId);
  const [line] = order.lines;
  const product = store?.products.find(({ id }) => id === line?.productId);
  if (!line || !product) throw new Error('The store has dropped the dish.');
  const size = (id: string) => ({ id, name: { ar: id, en: id }, factor: 1 });
  Object.assign(line, { variantId: 'large', selections: [] });
  product.extras = { variants: [size('small'), size('large')] };
  await open();
  await press('Increase quantity');
  // The catalogue is not read again here, so the screen still believes in "large" and only the
  // server can refuse it. Afterwards the line has to show the notice until another size is chosen.
  product.extras = { variants: [size('small')] };
  await press('Save changes');
  expect(screen.getByText('Something you chose has run out.')).toBeTruthy();
  await press('OK');
  expect(screen.getByText(RAN_OUT)).toBeTruthy();
  await fireEvent.press(screen.getByRole('radio', { name: /^small/ }));
  expect(screen.queryByText(RAN_OUT)).toBeNull();
  await press('Save changes');
  expect(order.lines[0]).toMatchObject({ variantId: 'small', quantity: 3 });
});

test('a refused change is explained by the server, and can be put right', async () => {
  await open();
  await press('Increase quantity');
  const store = world.stores.find(({ id }) => id === order.storeId);
  const product = store?.products.find(({ id }) => id === order.lines[0]?.productId);
  // Changed behind the screen's back, so that the refusal comes from the server. It is final: no
  // request stays on the device, and the customer can edit again.
  Object.assign(product ?? {}, { isActive: false });
  await press('Save changes');
  expect(screen.getByText('The product is sold out.')).toBeTruthy();
  await press('OK');
  expect(await stored()).toBeNull();
  expect(screen.getAllByText('This product is currently unavailable')).toHaveLength(1);
  // Removes the first line, the one that is sold out, which leaves two lines of 2.
  await press(/^Remove: /);
  await press('Save changes');
  expect(quantities()).toEqual([2, 2]);
});

test('an order that was paid by wallet can be made cheaper after a dearer change was turned down', async () => {
  const request = { idempotencyKey: 'paid', requestBinding: 'paid', bought: [] };
  // The payment covers the order at 2, 2, 2. A third piece therefore costs more than was paid, and
  // the change is turned down.
  const payment = openCollection(world, { customerId: order.customerId, mode: 'FULL_SHAM_CASH', ...request }, [order]);
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  order.paymentMethod = 'SHAM_CASH';
  // An offer could make the change cheaper.
  world.offers = [];
  await open();
  await press('Increase quantity');
  await press('Save changes');
  await press('OK');
  expect(screen.getAllByText('Additional payment required')).toHaveLength(2);
  expect(quantities()).toEqual([2, 2, 2]);

  // From the refused 3 down to 1. At 2 nothing more is owed, and at 1 the order costs less than
  // was paid, so an amount other than zero must be coming back.
  await press('Decrease quantity');
  await press('Decrease quantity');
  expect(screen.queryByText('Additional payment required')).toBeNull();
  await press('Save changes');
  expect(screen.getByText('Order updated')).toBeTruthy();
  expect(screen.getByText(/Coming back to you: .*[1-9]/)).toBeTruthy();
  expect(quantities()).toEqual([1, 2, 2]);
});

// A house number that was missing before may stay missing, but one that was there may not be
// removed. The street is required in either case.
test.each([
  ['House number', { houseNumber: '' }, 'Order updated'],
  ['House number', { houseNumber: '7' }, /^Complete the street/],
  ['Street', { houseNumber: '' }, /^Complete street, city/],
])('with no %s, an order with %j answers %s', async (field, address, answer) => {
  Object.assign(order.address, address);
  await open();
  await press('Increase quantity');
  // A single blank has to count as an empty field.
  await type(field, ' ');
  await press('Save changes');
  expect(screen.getByText(answer)).toBeTruthy();
});

test('a product from the store joins what was changed before', async () => {
  await open();
  await press('Increase quantity');
  await press('Add product');
  expect(screen.getByText('the store')).toBeTruthy();
  const item = { productId: 'jazmatieh-04', productName: 'Butter biscuits', quantity: 5, variantId: 'half-kilo' };
  // The store is only a placeholder in these routes, so the test itself leaves the product on the
  // device. It names the order's current version and customer, and the screen picks it up on
  // return as a fourth line with 5 pieces.
  await saveCustomerOrderRevisionProduct({
    orderId: order.id,
    userId: order.customerId,
    storeId: order.storeId,
    expectedUpdatedAt: order.updatedAt,
    item: { ...item, key: 'new', options: [], addOns: [] },
  });
  await act(async () => router.back());
  await settle();
  await wait();
  await press('Save changes');
  expect(quantities()).toEqual([3, 2, 2, 5]);
});

test('without the catalogue, quantities can still be changed', async () => {
  // Planned five times, so that repeated attempts to load the catalogue fail as well. Adding a
  // product needs the catalogue, but a new quantity for an existing line does not.
  planFault(world, { path: `/api/customer/merchants/${order.storeId}/products`, kind: 'drop', next: 5 });
  await open();
  await screen.findByText("The store's current catalog could not be loaded.");
  expect(button('Add product')).toBeDisabled();
  await press('Increase quantity');
  await press('Save changes');
  expect(quantities()).toEqual([3, 2, 2]);
});

test('a change of a paid order that is refused twice is over, and the customer can make another one', async () => {
  await open();
  await press('Increase quantity');
  const body = { code: 'ADDITIONAL_PAYMENT_REQUIRED', error: 'This change has to be paid first.' };
  // The first refusal leaves the request on the device for a retry, and the second one ends it.
  // Both are used up by then, so the last save reaches the sandbox, with 3 lowered to 1.
  planFault(world, { path: path(), method: 'PATCH', kind: 'refuse', status: 409, body, next: 2 });
  await press('Save changes');
  await press('OK');
  await press('Retry the same request');
  expect(screen.getByText(body.error)).toBeTruthy();
  await press('OK');
  expect(await stored()).toBeNull();
  await press('Decrease quantity');
  await press('Decrease quantity');
  await press('Save changes');
  expect(quantities()).toEqual([1, 2, 2]);
});

test('an order that has not changed, but cannot be changed either, names the reason', async () => {
  await open();
  await press('Increase quantity');
  // The order keeps its version and its status, so the screen cannot explain the refusal by a
  // change and has to show the server's own text.
  const body = { code: 'ORDER_NOT_MODIFIABLE', error: 'The order waits for its payment.' };
  planFault(world, { path: path(), method: 'PATCH', kind: 'refuse', status: 409, body });
  await press('Save changes');
  expect(screen.getByText('The order waits for its payment.')).toBeTruthy();
});
