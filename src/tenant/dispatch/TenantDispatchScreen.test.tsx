/*
 * Runs the dispatch screen, and the orders screen that leads to it, against a sandbox server. A
 * test usually shapes the orders with haveOrders, opens a route as a signed-in tenant and presses
 * buttons by their English names. It then changes the world without telling the screen, or plans a
 * fault for a request, and checks what the operator reads. The order of steps matters: a change
 * made before open is part of the first read, while one made after it leaves the screen with an
 * outdated list.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { displayFinancialReference } from '@/finance/financialReference';
import { plain } from '@/testing/plain';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { giveBack } from '../../../sandbox/driver/rides';
import { type Order, statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantOrdersScreen } from '../orders/TenantOrdersScreen';
import { TenantDispatchScreen } from './TenantDispatchScreen';

/**
 * Assigned before each test. The helpers below read it when they are called, so they work only
 * inside a test.
 */
let world: World;

/** Replaces all orders by one for each of these statuses. Nothing moves them on by itself. */
function haveOrders(...statuses: Order['steps'][number]['status'][]): Order[] {
  // The first order of the sandbox is the pattern for the new ones, which therefore share its
  // store, customer and total.
  const [known] = world.orders;
  if (!known) throw new Error('There is no order.');
  // Each clone has its own nested objects, so a test can change one order without touching the
  // others. The ids follow the position: haveOrders('READY', 'PREPARING') makes order-0 and
  // order-1, and links in the tests rely on that.
  world.orders = statuses.map((status, index) => ({
    ...structuredClone(known),
    id: `order-${index}`,
    groupId: null,
    driverId: null,
    driverAcceptedAt: null,
    mission: undefined,
    steps: [{ status, at: world.clock.text(), by: 'SYSTEM' }],
  }));
  // These are the objects that the world holds, not copies. Writing to one changes what the server
  // answers next.
  return world.orders;
}

async function open(initialUrl: string) {
  await signIn('tenant');
  // Both routes are needed, as one test starts at the orders and goes to dispatch from there.
  const screens = { '(tenant)/dispatch': TenantDispatchScreen, '(tenant)/orders': TenantOrdersScreen };
  await renderRoutes(screens, { initialUrl });
  await settle();
}

const press = async (name: string) => {
  // Takes the first button if several share the name. With none, getAllByRole throws, so a wrong
  // name fails the test here.
  const [button] = screen.getAllByRole('button', { name });
  if (button) await fireEvent.press(button);
  await settle();
};
const load = () => press('Load eligible drivers');
/**
 * A function and not a value, so that each check finds the button as it is at that moment.
 */
const assign = () => screen.getByRole('button', { name: 'Assign selected driver' });
const referenceOf = ({ id }: Order) => displayFinancialReference(id, 'ORD');
/**
 * The query variant gives an empty list when no driver is chosen, where the get variant would
 * throw.
 */
const chosen = () => screen.queryAllByRole('radio', { checked: true }).map(({ props }) => props.accessibilityLabel);

beforeEach(() => {
  ({ world } = connectSandbox());
});
// Also runs after a failed test, so that fake timers do not leak into the next one.
afterEach(() => jest.useRealTimers());

test.each([
  ['PREPARING', /^Driver assignment is available only/],
  ['ASSIGNED', 'This order has been given to a driver who has not accepted it yet.'],
  ['PICKED_UP', 'This order already has its driver.'],
  ['CANCELLED', 'This order was cancelled or refused, so nobody delivers it.'],
] as const)(
  'an order in the status %s gets no driver, and neither does another one in its place',
  async (status, why) => {
    // The READY order-0 is there as a temptation: the link names order-1, and the screen must not
    // offer order-0 instead.
    haveOrders('READY', status);
    await open('/dispatch?orderId=order-1');
    expect(screen.getByText(why)).toBeTruthy();
    expect(screen.queryByRole('button', { name: 'Assign selected driver' })).toBeNull();
  },
);

test.each([
  ['its driver', 'ASSIGNED', true],
  ['no driver after he has declined', 'READY', true],
  ['a driver without a name, where the drivers may not be seen', 'ASSIGNED', false],
] as const)('an order that holds only ids names its store and %s', async (_, status, maySeeDrivers) => {
  // The cast tells TypeScript that one status gives exactly one order.
  const [{ id, storeId, updatedAt }] = haveOrders(status) as [Order];
  const store = world.stores.find((one) => one.id === storeId);
  const [driver] = world.drivers as [World['drivers'][number]];
  // Each list may count its ids on its own.
  driver.id = storeId;
  // The row has ids but no names, so the screen has to find the names of store and driver in other
  // lists.
  const body = [{ id, status, merchantId: storeId, driverId: driver.id, updatedAt }];
  // The fault has status 200, so it serves to replace the body of the answer and not to make the
  // read fail.
  planFault(world, { path: '/api/tenant/orders', kind: 'refuse', status: 200, body });
  if (!maySeeDrivers) planFault(world, { path: '/api/tenant/drivers', kind: 'refuse', status: 403, next: 9 });
  await open('/dispatch');
  // The name is expected once for an assigned order whose drivers may be read, and otherwise not
  // at all. A READY order still carries a driver id here, yet must read as having no driver.
  expect(screen.queryAllByText(driver.name)).toHaveLength(status === 'ASSIGNED' && maySeeDrivers ? 1 : 0);
  expect(screen.queryAllByText('No driver assigned')).toHaveLength(status === 'READY' ? 1 : 0);
  expect(screen.getAllByText(new RegExp(store?.name.en ?? '')).length).toBeGreaterThan(0);
});

test('whoever gives out one order of a basket learns of the other that waits', async () => {
  // Four orders, of which the third stays outside the basket and the fourth will be in it but
  // already has a driver.
  const orders = haveOrders('READY', 'READY', 'READY', 'ASSIGNED') as [Order, Order, Order, Order];
  await open('/dispatch?orderId=order-0');
  expect(screen.queryByText(/from the same basket/)).toBeNull();
  const [one, other, , sent] = orders;
  // The basket is formed only after the first look, which proves that the notice does not appear
  // without one.
  for (const order of [one, other, sent]) order.groupId = 'basket';
  await press('Refresh');
  const notice = plain(screen.getByText(/from the same basket/).props.children);
  expect(notice).toContain(`basket:\n${referenceOf(other)} · `);
  // "Both" and not "all" shows that just one other order was counted: neither the assigned one nor
  // the READY one outside the basket.
  expect(notice).toMatch(/Left on offer, one driver can take both\.$/);
});

test('a driver can be sent while the orders are read again, and after that has failed', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  // Keeps the answer back until letGo is called, so the button can be checked while the read is
  // still under way.
  const letGo = holdBack(world, '/api/tenant/orders', 'GET');
  // Pressed directly, because the press helper would also settle, and here the read has to stay
  // open.
  await fireEvent.press(screen.getByRole('button', { name: 'Refresh' }));
  expect(assign()).toBeEnabled();
  letGo();
  await settle();
  planFault(world, { path: '/api/tenant/orders', kind: 'drop' });
  await press('Refresh');
  expect(assign()).toBeEnabled();
  await press('Assign selected driver');
  expect(statusOf(order)).toBe('ASSIGNED');
});

test('a list that cannot be read is not asked for without a pause when its order has changed', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  // Only the version moves on, so the details become newer than the row in the list.
  order.updatedAt = world.clock.version(order.updatedAt);
  planFault(world, { path: `/api/tenant/orders/${order.id}`, kind: 'slow', delayMs: 0, next: 99 });
  planFault(world, { path: '/api/tenant/orders', kind: 'refuse', next: 99 });
  // Empties the log, so that only requests from here on are counted.
  world.received = [];
  await act(() => queryClient.invalidateQueries());
  await settle();
  // Leaves room for a few attempts. A loop in which the newer details keep asking for the failing
  // list would go beyond it.
  expect(world.received.filter(({ path }) => path === '/api/tenant/orders').length).toBeLessThan(4);
});

test('whoever may no longer see orders reads that, and nothing of the connection', async () => {
  haveOrders('READY');
  await open('/dispatch');
  await load();
  planFault(world, { path: '/api/tenant/orders', kind: 'refuse', status: 403 });
  await press('Refresh');
  expect(screen.getByText('You have no permission to see this.')).toBeTruthy();
  expect(screen.queryByText(/connection/)).toBeNull();
});

test('a list that somebody may no longer see is not asked for every few seconds', async () => {
  // Comes before open, so that timers started by the screen are already under the control of the
  // test.
  jest.useFakeTimers();
  haveOrders('READY');
  await open('/dispatch');
  planFault(world, { path: '/api/tenant/orders', kind: 'refuse', status: 403, next: 99 });
  await press('Refresh');
  world.received = [];
  // Long enough for a list that is read every few seconds to be asked for several times.
  await act(() => jest.advanceTimersByTimeAsync(25_000));
  await settle();
  // Compares the exact path, so reads of a single order's details do not count.
  expect(world.received.filter(({ path }) => path === '/api/tenant/orders')).toEqual([]);
});

test('whoever was too late with a driver is told what has become of the order', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  // The customer cancels after the list was read, so the screen still shows READY and lets the
  // operator press.
  order.steps.push({ status: 'CANCELLED', at: world.clock.text(), by: 'CUSTOMER' });
  order.updatedAt = world.clock.version(order.updatedAt);
  await press('Assign selected driver');
  expect(screen.getAllByText('This order was cancelled or refused, so nobody delivers it.').length).toBeGreaterThan(0);
});

test('whoever sends a driver while that step is switched off is told so', async () => {
  haveOrders('READY');
  // Closes the step on the server only. The button stays enabled, and the refusal has to explain
  // itself.
  world.closedSteps.add('ready-assigned-operator');
  await open('/dispatch');
  await load();
  await press('Assign selected driver');
  expect(screen.getByText(/^No driver was assigned: this step is switched off/)).toBeTruthy();
});

test('an order that became ready after the list was read is found', async () => {
  const [, late] = haveOrders('READY', 'PREPARING') as [Order, Order];
  await open('/orders');
  // Becomes ready after the orders were read, so the app still holds it as PREPARING when the
  // button is pressed.
  late.steps.push({ status: 'READY', at: world.clock.text(), by: 'MERCHANT' });
  await press(`Dispatch ${referenceOf(late)}`);
  await load();
  await press('Assign selected driver');
  // The first order stays READY, which proves that the driver went to the order that was pressed
  // and not to the first one in the list.
  expect(world.orders.map(statusOf)).toEqual(['READY', 'ASSIGNED']);
});

test('an order does not go to the wrong one of two drivers of one name', async () => {
  haveOrders('READY');
  // One name for all drivers, and all online, so that several candidates can be told apart only by
  // what follows the name.
  for (const driver of world.drivers) Object.assign(driver, { name: 'Omar Jaber', isOnline: true });
  await open('/dispatch');
  await load();
  const drivers = screen.getAllByRole('radio');
  expect(drivers.length).toBeGreaterThan(1);
  // As many labels match as there are radios, so not one driver is left with the bare name.
  expect(screen.getAllByRole('radio', { name: /^Omar Jaber · .*\+963/ })).toHaveLength(drivers.length);
});

test('a driver who has left the list is not sent', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  const [first, second] = screen.getAllByRole('radio').map(({ props }) => props.accessibilityLabel);
  // Loading chooses the first driver without a press.
  expect(chosen()).toEqual([first]);

  const leave = (name: string) => {
    // Finds the driver by the label of the radio, which works here because the label is just the
    // name.
    for (const driver of world.drivers) if (driver.name === name) driver.isOnline = false;
  };
  leave(first);
  await load();
  // The first driver was chosen but is no longer listed, so the choice moves to the one who now
  // leads the list.
  expect(chosen()).toEqual([second]);

  for (const { name } of world.drivers) leave(name);
  await load();
  expect(screen.getByText('No eligible active driver is available for this order.')).toBeTruthy();
  // With nobody left there is no choice to fall back on, and the order must remain as it was.
  expect(assign()).toBeDisabled();
  expect(statusOf(order)).toBe('READY');
});

test('whoever comes too late reads which driver has the order', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  // Picks somebody other than the driver chosen on screen, so that the name found at the end can
  // come only from the server.
  const other = world.drivers.find(({ name }) => !chosen().includes(name));
  order.driverId = other?.id ?? '';
  // A colleague assigns the order in the world, while this screen still offers it as READY.
  move(world, order, 'ASSIGNED', 'OPERATOR');
  await press('Assign selected driver');
  expect(screen.getByText(new RegExp(`· ${other?.name}$`))).toBeTruthy();
});

test('a driver who has declined is not assigned again without a press', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  await press('Assign selected driver');
  expect(screen.getByText('Driver assigned successfully.')).toBeTruthy();
  await press('OK');

  // The order returns to READY, as it does when the driver declines.
  order.steps.push({ status: 'READY', at: world.clock.text(), by: 'DRIVER' });
  await press('Refresh');
  // The drivers loaded for the first assignment must be gone, so that the operator has to load and
  // choose again.
  expect(screen.getByText('Select a driver')).toBeTruthy();
  expect(assign()).toBeDisabled();
});

test('an order whose driver does not answer can be given to another one without a press on "Refresh"', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  await press('Assign selected driver');
  await press('OK');
  expect(screen.getByText(/has not accepted it yet/)).toBeTruthy();
  giveBack(world, order, 'SYSTEM');
  // Lets 20 seconds pass without a press: the screen has to notice by itself that the order came
  // back.
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  await settle();
  expect(screen.getByText('Select a driver')).toBeTruthy();
});

test('an operator reads why the server finds no drivers for an order', async () => {
  const [{ id }] = haveOrders('READY') as [Order];
  const body = { error: 'Bad Request', message: 'This store has no position yet.' };
  // The message in the body is what the operator should read, in place of a general error.
  planFault(world, { path: `/api/tenant/orders/${id}/eligible-drivers`, kind: 'refuse', status: 422, body });
  await open('/dispatch');
  await load();
  expect(screen.getByText('This store has no position yet.')).toBeTruthy();
});

test('a new order that comes in above does not take the place of the one on view', async () => {
  const [order] = haveOrders('READY') as [Order];
  await open('/dispatch');
  await load();
  // Moves the clock, so that the new order is later than the one on view.
  world.clock.moveBy(1000);
  const steps: Order['steps'] = [{ status: 'READY', at: world.clock.text(), by: 'SYSTEM' }];
  world.orders.push({ ...structuredClone(order), id: 'order-new', steps });
  await press('Refresh');
  await press('Assign selected driver');
  // Checks the first order: the press must act on the one that was selected before the list
  // changed.
  expect(statusOf(order)).toBe('ASSIGNED');
});

test('on a wide screen, a search goes on after the order beside the list has gone', async () => {
  const phone = Dimensions.get('window');
  const turnTo = (width: number) => act(async () => Dimensions.set({ window: { ...phone, width }, screen: phone }));
  haveOrders('READY');
  await open('/dispatch');
  await turnTo(1024);
  const field = screen.getByLabelText(/^Search by order/);
  // No order matches this text, so the list becomes empty and the panel beside it goes.
  await fireEvent.changeText(field, 'x');
  expect(screen.queryByRole('button', { name: 'Load eligible drivers' })).toBeNull();
  // toBe compares identity, so a field that was removed and built again would fail, even with the
  // same label.
  expect(screen.getByLabelText(/^Search by order/)).toBe(field);
  // Dimensions are shared by the tests of this file, so the width of the phone is put back.
  await turnTo(phone.width);
});

test('the number on the card finds the order, and a failed read is no empty desk', async () => {
  const [one, other] = haveOrders('READY', 'ON_THE_WAY') as [Order, Order];
  // Spoils the first read only, so the press on Refresh below succeeds.
  planFault(world, { path: '/api/tenant/orders', kind: 'drop' });
  await open('/dispatch');
  expect(screen.queryByText('No ready or assigned orders are currently available.')).toBeNull();
  await press('Refresh');
  const reference = referenceOf(other);
  // The second is how messages write it, and the third how drivers read it.
  for (const typed of [reference.toLowerCase(), reference.replace('ORD-', '#'), reference.replace('ORD', 'DLV')]) {
    await fireEvent.changeText(screen.getByLabelText(/^Search by order/), typed);
    // A match has to keep the searched order and remove the other one, as a search that filtered
    // nothing would also show the first.
    expect(screen.getByRole('button', { name: new RegExp(reference) })).toBeTruthy();
    expect(screen.queryByRole('button', { name: new RegExp(referenceOf(one)) })).toBeNull();
  }
});
