/*
 * Tests the dashboard as a user meets it, with the real screen and the real orders list running
 * against a sandbox server. A test changes the sandbox's world, opens the dashboard or presses
 * "Refresh", and then looks for texts and button names. Changes made before opening are seen by
 * the first load; later ones need a refresh. Several tests insist on the difference between
 * nothing, not allowed and not known.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { settlementOf, statementsFrom } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantOrdersScreen } from '../orders/TenantOrdersScreen';
import { TenantDashboardScreen } from './TenantDashboardScreen';

/**
 * The part of a transfer that is the same for each driver; the test on payouts adds the amount,
 * the time and the answer.
 */
const payment = { id: 'all', method: 'CASH_HANDOVER', receivingAccountId: null, reference: 'C-1' } as const;
/**
 * The driver's confirmation, attached to the transfer as its answer.
 */
const received = { eventType: 'RECIPIENT_CONFIRMED', createdAt: '2026-12-26T00:00:00.000Z', reason: '' } as const;

/**
 * Replaced before each test, so a test must read it inside its own body.
 */
let world: World;

async function open() {
  await signIn('tenant');
  const routes = {
    '(tenant)/index': TenantDashboardScreen,
    '(tenant)/orders': TenantOrdersScreen,
    '(tenant)/dispatch': place('dispatch'),
  };
  await renderRoutes(routes, { initialUrl: '/' });
  await settle();
}

beforeEach(() => {
  AppState.currentState = 'active';
  ({ world } = connectSandbox());
});

// The query cache is shared by the module, so without this the answers of one test would be there
// at the start of the next.
afterEach(() => queryClient.clear());

test('an order that comes while the dashboard is open is counted, and what waits for a driver leads there', async () => {
  await open();
  // A function, so that it reads the screen anew after the refresh. "Orders waiting for dispatch:
  // 3" is split at ": " and gives 3.
  const waiting = () => Number(screen.getByText(/^Orders waiting for dispatch: \d+$/).props.children.split(': ')[1]);
  const before = waiting();
  // A deep copy, so that the new steps do not touch the existing order. Cloning undefined gives
  // undefined, so the check that follows still works.
  const order = structuredClone(world.orders[0]);
  if (!order) throw new Error('There is no order.');
  order.steps = [{ status: 'READY', at: world.clock.text(), by: 'MERCHANT' }];
  // Ready and without a driver, so this order must raise the count by exactly one.
  world.orders.push({ ...order, id: 'order-new', tenantId: 'tenant-damascus', driverId: null });
  await press('Refresh');
  expect(waiting()).toBe(before + 1);

  await press(/^Orders waiting for dispatch: /);
  expect(screen.getByText('dispatch')).toBeTruthy();
});

test('a status leads to as many orders as were counted', async () => {
  const { orders, clock } = world;
  const [order] = orders;
  if (!order) throw new Error('There is no order.');
  // The dashboard starts with a range of seven days. Orders of 1 and 6 days ago fall into it and
  // that of 8 days ago does not, hence 2 rejected at first and 3 once the list shows all time.
  world.orders = [1, 6, 8].map((days) => {
    const at = new Date(clock.now() - days * 86_400_000).toISOString();
    return { ...order, id: `order-${days}`, steps: [{ status: 'REJECTED', at, by: 'MERCHANT' }] };
  });
  await open();
  await press('Rejected: 2');
  // The list must receive the status and also the period from the dashboard; with the status alone
  // it would show 3.
  expect(screen.getByText('2 orders shown')).toBeTruthy();
  expect(screen.getByText(/^Since /)).toBeTruthy();
  await press('Show all time');
  expect(screen.getByText('3 orders shown')).toBeTruthy();
});

test('a driver who has confirmed his payment is owed nothing any more', async () => {
  await open();
  // Two, because the dashboard shows no more than two payouts.
  expect(screen.getAllByText(/^Statement total: /)).toHaveLength(2);
  // Pays each driver statement exactly what is due and confirms it. The amount stays on the card,
  // but its label has to change from "Statement total" to "Paid".
  for (const statement of statementsFrom(world, 'tenant-damascus', 'drivers')) {
    settlementOf(world, statement).transfers = [
      { ...payment, amountMinor: statement.due, createdAt: world.clock.text(), answer: received },
    ];
  }
  await press('Refresh');
  expect(screen.queryByText(/^Statement total: /)).toBeNull();
  expect(screen.getAllByText(/^Paid: /)).toHaveLength(2);
});

test('an operator without prices reads that nobody can order, until they are set', async () => {
  const settings = world.pricingSettings.get('tenant-damascus');
  if (settings) settings.enabled = false;
  await open();
  expect(screen.getByRole('button', { name: 'Nobody can order from your stores' })).toBeTruthy();
  // Switched on again while the screen is open, so the alert has to disappear through a refresh
  // alone.
  if (settings) settings.enabled = true;
  await press('Refresh');
  expect(screen.queryByText('Nobody can order from your stores')).toBeNull();
});

test('money that could not be read is not shown as none, and whoever may not see it is not told of it', async () => {
  // A lost answer must produce a message, whereas the refusal with 403 further down must hide the
  // section silently. In both cases the balance itself is absent and never shown as zero.
  planFault(world, { path: '/api/tenant/income', kind: 'drop' });
  await open();
  expect(screen.queryByText('Tenant net balance')).toBeNull();
  expect(screen.getByText('Unable to load the dashboard. Please try again.')).toBeTruthy();

  planFault(world, { path: '/api/tenant/income', kind: 'refuse', status: 403 });
  await open();
  expect(screen.queryByText('Tenant net balance')).toBeNull();
  expect(screen.queryByText('Unable to load the dashboard. Please try again.')).toBeNull();
  expect(screen.getByText('Status breakdown')).toBeTruthy();
});

test('whoever may not see the orders is told so, and sees what else there is', async () => {
  const member = world.accounts.find(({ id }) => id === 'tenant');
  // Changed before signing in. Only tickets remain permitted, so the orders are refused, which has
  // its own sentence and must not appear as a failed load.
  if (member) member.permissions = ['manage:tickets'];
  await open();
  expect(screen.getByText('You have no permission to see this.')).toBeTruthy();
  expect(screen.queryByText('Unable to load the dashboard. Please try again.')).toBeNull();
  expect(screen.getByRole('button', { name: /^Open support tickets: \d/ })).toBeTruthy();
});

test('an answer that did not come is no sign that nobody waits', async () => {
  // Two of the reads fail and the others answer. The failed ones must show "?" and not drop out,
  // and the merchant requests must keep their number.
  planFault(world, { path: '/api/tenant/support/stats', kind: 'drop' });
  planFault(world, { path: '/api/tenant/driver-applications', kind: 'drop' });
  await open();
  expect(screen.getByRole('button', { name: 'Open support tickets: ?' })).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Pending driver requests: ?' })).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Pending merchant requests: 1' })).toBeTruthy();

  // A planned fault spoils one request only, so this second attempt gets real numbers without any
  // clearing up.
  await press('Refresh');
  expect(screen.queryByRole('button', { name: 'Open support tickets: ?' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Driver requests: 1' })).toBeTruthy();
});

test('a refresh that gets no answer says so once, and leaves the figures', async () => {
  await open();
  const sentence = 'Unable to load the dashboard. Please try again.';
  planFault(world, { path: '/api/tenant/orders', kind: 'drop' });
  await press('Refresh');
  // Exactly one, because the figures from the first load are still there and only the notice at
  // the top may speak.
  expect(screen.getAllByText(sentence)).toHaveLength(1);
  expect(screen.getByText('Status breakdown')).toBeTruthy();
  // The toolbar and the notice both offer a "Refresh" button; the last one in the tree is that of
  // the notice. The fallback after "??" only satisfies the type of at(), since getAllByRole throws
  // if it finds nothing.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Refresh' }).at(-1) ?? screen.getByText(sentence));
  await settle();
  expect(screen.queryByText(sentence)).toBeNull();
});

test('what waits now is counted whichever period is looked at, and a forgotten order does not wait for ever', async () => {
  const { orders, clock } = world;
  const [order] = orders;
  if (!order) throw new Error('There is no order.');
  // Both orders are ready and have no driver. The one of 3 days ago counts as waiting now, the one
  // of 30 days ago is too old for that.
  world.orders = [3, 30].map((days) => {
    const at = new Date(clock.now() - days * 86_400_000).toISOString();
    return { ...order, id: `order-${days}`, driverId: null, steps: [{ status: 'READY', at, by: 'MERCHANT' }] };
  });
  await open();
  const tickets = () => screen.getByRole('button', { name: /^Open support tickets: / }).props.accessibilityLabel;
  const before = tickets();
  // The chosen period changes the "Ready" row from 0 to 2, while the waiting orders stay at 1 and
  // the tickets at their first label.
  for (const [period, ready] of [
    ['24h', 0],
    ['3 months', 2],
  ] as const) {
    await press(period);
    // A status without orders has no row at all, so for 0 the test expects no button, not one that
    // reads "Ready: 0".
    expect(screen.queryAllByRole('button', { name: `Ready: ${ready}` })).toHaveLength(ready ? 1 : 0);
    expect(screen.getByText('Orders waiting for dispatch: 1')).toBeTruthy();
    expect(tickets()).toBe(before);
  }
});
