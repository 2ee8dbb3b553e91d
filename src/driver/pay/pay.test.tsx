/*
 * Tests the driver's bills, statements and earnings screens against a sandbox server that runs in
 * the test. A test signs in, may plant faults or change the sandbox world, and then renders the
 * routes, so that the first reads already meet the change. It then presses buttons by their
 * English names, and checks either the screen or what the server recorded. Time is faked, so
 * waiting means advancing the timers by hand.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { type AuthContextValue, useAuth } from '@/core/auth/AuthProvider';
import { useFinancialV2Overview } from '@/finance/accounts/financialOverview.queries';
import { StatementDetails } from '@/finance/statements/StatementDetails';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { formatCount } from '@/ui/locale/formatCount';
import { statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { DriverBillsScreen } from './DriverBillsScreen';
import { DriverStatementsScreen } from './DriverStatementsScreen';
import { EarningsScreen } from './EarningsScreen';

/**
 * Refreshed at each render of `Bills`, so that a test can sign out from outside the component
 * tree.
 */
let auth: AuthContextValue;
/** The paid amount that the driver's home shows, which stays open behind the bills. */
let received: number;

/**
 * Hooks work only inside a component, so this wrapper runs them beside the real screen and copies
 * their results out.
 */
function Bills() {
  auth = useAuth();
  // Until the overview has loaded this is NaN, and a comparison with NaN fails, so a test cannot
  // pass on a missing amount.
  received = Number(useFinancialV2Overview().data?.financialV2.balances[0]?.paid?.minor);
  return <DriverBillsScreen />;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The order matters: the faults come after the sign-in, which they would otherwise disturb, and
 * before the first render, whose reads they are meant to hit. The world is returned for faults
 * that are planned later.
 */
async function open(initialUrl: string, sabotage: (world: ReturnType<typeof connectSandbox>['world']) => void) {
  const { world } = connectSandbox();
  await signIn('driver');
  sabotage(world);
  const routes = {
    '(driver)/bills': Bills,
    '(driver)/earnings': EarningsScreen,
    '(driver)/statements': DriverStatementsScreen,
    '(driver)/driver-support': place('support'),
    '(driver)/statement-details/[id]': () => <StatementDetails role="driver" />,
  };
  await renderRoutes(routes, { initialUrl });
  return world;
}

/** Opens the question whether all of the money has arrived, and returns the button that says so. */
async function askForAll() {
  await press('Confirm receipt');
  // The amount has to be in view for a second.
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  // The button is returned without being pressed, so that a test can plan a fault between the
  // question and the answer.
  return screen.getByRole('button', { name: 'All of it' });
}

// The dropped read has to show as a failure. An empty list would tell the driver that nothing is
// owed to him.
test('a driver without a connection does not read that nothing is owed, and confirms a payment once', async () => {
  const world = await open('/bills', (server) => {
    planFault(server, { path: '/api/driver/payouts', kind: 'drop' });
  });
  await waitFor(() => screen.getByText('Current data could not be loaded'));
  expect(screen.queryByText('No payout statements yet')).toBeNull();
  await press('Retry');

  const before = received;
  const confirm = await askForAll();
  // With `dropAnswer` the server carries out the change and its reply gets lost, so the app has to
  // find out by reading again.
  planFault(world, { path: '/api/driver/payouts', method: 'PATCH', kind: 'dropAnswer' });
  await fireEvent.press(confirm);
  // The second press on the same button stands for an impatient driver; it must not confirm
  // another payment.
  await fireEvent.press(confirm);
  await settle();
  expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
  // `every` is also true for an empty list, so a settlement without transfers would count as
  // answered here.
  const answered = [...world.settlements.values()].filter(({ transfers }) => transfers.every(({ answer }) => answer));
  expect(answered).toHaveLength(1);
  // The amount can grow only if the overview behind the bills was read again after the
  // confirmation.
  expect(received).toBeGreaterThan(before);
});

test('a driver who got too little finds the transfers, and the way to confirm only when he comes back to them', async () => {
  const world = await open('/bills', () => {});
  const paid = statementsOf(world, 'driver-yousef').find(({ stage }) => stage === 'PAID');
  await press('Confirm receipt');
  await press('Only a part');
  expect(screen.getAllByRole('button', { name: /^Review actual receipt/ })).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Confirm receipt in Bills' })).toBeNull();
  // Choosing "Only a part" opens the transfers for a look and must not send a confirmation yet.
  expect(world.received.some(({ method }) => method === 'PATCH')).toBe(false);

  // This statement replaces the server's own on the details screen. Its status still awaits the
  // driver, which makes that screen offer the way back to the bills.
  const statement = { id: paid?.id, currency: 'SYP', amount: 1500, status: 'AWAITING_DRIVER_APPROVAL' };
  const path = `/api/driver/payouts/${paid?.id}`;
  planFault(world, { path, kind: 'refuse', status: 200, body: { statement } });
  await act(async () => router.push(`/statement-details/${paid?.id}`));
  await settle();
  await press('Confirm receipt in Bills');
  expect(screen.getByRole('button', { name: 'Confirm receipt' })).toBeTruthy();
});

/**
 * The answer names its report through `reportId`, so no reported transfer is left open for the
 * driver.
 */
const confirmed = [
  { id: 'report', eventType: 'PAYER_REPORTED' },
  { id: 'answer', eventType: 'RECIPIENT_CONFIRMED', reportId: 'report' },
];

// Three different answers of the finance route must end at the same place, because in none of them
// is there a transfer the driver could still review. The kind `refuse` returns the planned status
// and body, so it also serves for the case with status 200.
test.each([
  ['prepares none of this statement', 404, { code: 'SETTLEMENT_NOT_PREPARED' }],
  ['does not pay by hand', 404, { code: 'NOT_FOUND' }],
  ['has reported only what he confirmed long ago', 200, { currency: 'SYP', position: {}, transfers: confirmed }],
])('a driver who got too little is led to support where his operator %s', async (_, status, body) => {
  await open('/bills', (world) => {
    planFault(world, { path: '/api/finance', kind: 'refuse', status, body, next: 9 });
  });
  await press('Confirm receipt');
  await press('Only a part');
  await press(/^Missing an earning/);
  expect(screen.getByText('support')).toBeTruthy();
});

test('what a slow server has done in the end is on view without another press', async () => {
  const world = await open('/bills', () => {});
  const confirm = await askForAll();
  planFault(world, { path: '/api/driver/payouts', method: 'PATCH', kind: 'dropAnswer' });
  // The answer to the confirmation is lost and the next three reads fail as well, so right after
  // the press the screen still offers to confirm.
  planFault(world, { path: '/api/driver/payouts', method: 'GET', kind: 'drop', next: 3 });
  await fireEvent.press(confirm);
  await settle();
  expect(screen.getByRole('button', { name: 'Confirm receipt' })).toBeTruthy();
  // Nothing is pressed in these six seconds; the screen has to read again by itself.
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  await settle();
  expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
});

test('a driver who signs out before the answer has come hears no more of it', async () => {
  const world = await open('/bills', () => {});
  const confirm = await askForAll();
  // Keeps the answer back until `release` is called, which happens after the sign-out. A dialog
  // with an "OK" button would then reach somebody who is no longer signed in.
  const release = holdBack(world, '/api/driver/payouts', 'PATCH');
  await fireEvent.press(confirm);
  await act(() => auth.logout());
  release();
  await settle();
  expect(screen.queryByRole('button', { name: 'OK' })).toBeNull();
});

test('the earnings begin with the last four deliveries and the last three statements', async () => {
  await open('/earnings?view=all', () => {});
  await waitFor(() => screen.getByText('Recent deliveries'));
  // The optional first character is the invisible mark that isolates left-to-right text, which may
  // precede a reference.
  const deliveries = screen.getAllByText(/^\u2066?ORD-/);
  expect(deliveries).toHaveLength(4);
  expect(deliveries[0]?.parent?.parent).toHaveTextContent(/Pending$/);
  expect(screen.getAllByText(/STMT-/)).toHaveLength(3);
  // Dropping all that is not a digit turns a text such as "SYP 5,400" into 5400.
  const amounts = screen.getAllByText(/SYP/).map(({ props }) => Number(String(props.children).replace(/\D/g, '')));
  // This relies on the order on the page: the hero first, then the two tiles. A new amount above
  // them would shift all three.
  const [earned = 0, notReceived = 0, received = 0] = amounts;
  expect(notReceived).toBeGreaterThan(0);
  expect(earned).toBe(notReceived + received);
});

test.each([
  ['all that is on its way to him', { availableMinor: '500000', pendingMinor: '40000' }, /5,400/],
  ['the total of the server, if a part is missing', { availableMinor: '500000' }, /1,230/],
])('earned and not yet received is %s', async (_, parts, amount) => {
  // `pendingMinor` is absent here, not zero, so the second case really lacks a part. The
  // outstanding amount differs from the sum of the parts, which shows which of the two was used.
  const balance = { currencyCode: 'SYP', heldMinor: '0', inTransferMinor: '0', outstandingMinor: '123000', ...parts };
  const body = { financialV2: { balances: [balance], transactions: [] } };
  await open('/earnings?view=all', (world) => {
    planFault(world, { path: '/api/finance/v2/overview', kind: 'refuse', status: 200, body, next: 9 });
  });
  expect(screen.getByText('Earned, not yet received').parent?.parent).toHaveTextContent(amount);
});

test('what the driver has earned since the last statement stands above it, with its sum', async () => {
  const world = await open('/statements', ({ orders, clock }) => {
    // Takes the last two delivered orders, gives them to this driver and dates their steps to the
    // present, so that they fall into the period that has no statement yet.
    const own = orders.filter(({ driverId, steps }) => driverId && steps.at(-1)?.status === 'DELIVERED').slice(-2);
    for (const order of own) {
      order.driverId = 'driver-yousef';
      for (const step of order.steps) step.at = clock.text();
    }
  });
  const running = statementsOf(world, 'driver-yousef').find(({ stage }) => stage === 'OPEN');
  const [first] = screen.getAllByRole('heading', { name: /statement|STMT/ });
  expect(first).toHaveTextContent('Not on a statement yet');
  // `due` is in hundredths, hence the division by 100 before it is compared with the text on the
  // screen.
  expect(first?.parent?.parent).toHaveTextContent(new RegExp(formatCount((running?.due ?? 0) / 100, 'en')));
  const count = running?.orders.length;
  expect(screen.getByRole('button', { name: `${count} deliveries, Not on a statement yet` })).toBeTruthy();
});

test('before the first statement, earnings that cannot be read are not called none', async () => {
  await open('/statements', (world) => {
    // The payouts are readable but empty while the earnings fail. The empty list alone must not
    // lead to the message that there are no statements.
    planFault(world, { path: '/api/driver/payouts', kind: 'refuse', status: 200, body: [], next: 3 });
    planFault(world, { path: '/api/driver/earnings', kind: 'drop' });
  });
  await waitFor(() => screen.getByText('Current data could not be loaded'));
  expect(screen.queryByText('No payout statements yet')).toBeNull();
  await press('Retry');
  expect(screen.getAllByRole('heading', { name: 'Not on a statement yet' })).toHaveLength(1);
});

test('the rows of a corrected statement add up to its total', async () => {
  // Each statement totals 900,000 cents, whatever its deliveries add up to.
  const statement = (id: string, payouts: number[]) => ({
    id,
    currency: 'SYP',
    totalDueCents: 900_000,
    orderDetails: payouts.map((driverPayoutCents, index) => ({ orderId: `${id}-${index}`, driverPayoutCents })),
  });
  // The deliveries of `corrected` add up to 1,000,000 cents, so a row of -100,000 cents, shown as
  // -1,000, has to bring them down to 900,000. Those of `plain` already match the total, and
  // `salary` has none.
  const body = [statement('corrected', [600_000, 400_000]), statement('plain', [900_000]), statement('salary', [])];
  await open('/statements', (world) => {
    planFault(world, { path: '/api/driver/payouts', kind: 'refuse', status: 200, body });
    planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: [] });
  });
  // Opening `plain` must not add an adjustment row, so the count below stays at one.
  await press('1 deliveries, plain');
  expect(screen.getAllByText('Salary and adjustments')).toHaveLength(1);
  expect(screen.getByText(/-1,000/)).toBeTruthy();
});
