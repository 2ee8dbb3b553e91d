import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { type AuthContextValue, useAuth } from '@/core/auth/AuthProvider';
import { useFinancialV2Overview } from '@/finance/accounts/financialOverview.queries';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { formatCount } from '@/ui/locale/formatCount';
import { answer, settlementOf, statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { DriverBillsScreen } from './DriverBillsScreen';
import { DriverStatementsScreen } from './DriverStatementsScreen';
import { EarningsScreen } from './EarningsScreen';

let auth: AuthContextValue;
/** The paid amount that the driver's home shows, which stays open behind the bills. */
let received: number;

function Bills() {
  auth = useAuth();
  received = Number(useFinancialV2Overview().data?.financialV2.balances[0]?.paid?.minor);
  return <DriverBillsScreen />;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(initialUrl: string, sabotage: (world: ReturnType<typeof connectSandbox>['world']) => void) {
  const { world } = connectSandbox();
  await signIn('driver');
  sabotage(world);
  const routes = {
    '(driver)/bills': Bills,
    '(driver)/earnings': EarningsScreen,
    '(driver)/statements': DriverStatementsScreen,
    '(driver)/statement-details/[id]': place('statement'),
  };
  await renderRoutes(routes, { initialUrl });
  return world;
}

/** Without payments by wallet, the operator sends all of a statement's money at once. */
function payInOneTransfer({ orders }: World) {
  for (const order of orders) order.paymentMethod = 'COD';
}

/** Waits until the sums have been in view for long enough to be confirmed. */
const readSums = () => act(() => jest.advanceTimersByTimeAsync(1_000));

test('a driver without a connection does not read that nothing is owed, and confirms a payment once', async () => {
  const world = await open('/bills', (server) => {
    payInOneTransfer(server);
    planFault(server, { path: '/api/driver/payouts', kind: 'drop' });
  });
  await waitFor(() => screen.getByText('Current data could not be loaded'));
  expect(screen.queryByText('No payout statements yet')).toBeNull();
  await press('Retry');
  await readSums();

  const before = received;
  const waiting = screen.getAllByRole('button', { name: 'Confirm receipt' });
  const [confirm] = waiting;
  if (!confirm) throw new Error('No statement has been paid.');
  planFault(world, { path: '/api/driver/payouts', method: 'PATCH', kind: 'dropAnswer' });
  await fireEvent.press(confirm);
  await fireEvent.press(confirm);
  await settle();
  expect(screen.queryAllByRole('button', { name: 'Confirm receipt' })).toHaveLength(waiting.length - 1);
  const answered = [...world.settlements.values()].filter(({ transfers }) => transfers.every(({ answer }) => answer));
  expect(answered).toHaveLength(1);
  expect(received).toBeGreaterThan(before);
});

test('money that may have come only in part is not confirmed without a question', async () => {
  const world = await open('/bills', () => {});
  const isConfirmed = () => world.received.some(({ method }) => method === 'PATCH');
  async function leaveForStatement() {
    await readSums();
    await press('Confirm receipt');
    expect(screen.getByText(/^It may have been sent in several transfers/)).toBeTruthy();
    await readSums();
    await press('Only a part');
    expect(screen.getByText('statement')).toBeTruthy();
    await act(async () => router.back());
  }
  await leaveForStatement();

  // One transfer was confirmed there. The bill still shows the whole amount.
  const paid = statementsOf(world, 'driver-yousef').find(({ stage }) => stage === 'PAID');
  const [arrived] = paid ? settlementOf(world, paid).transfers : [];
  if (arrived) answer(arrived, 'RECIPIENT_CONFIRMED', world.clock.text(), '');
  await leaveForStatement();

  // One transfer came short, and the whole amount is reported once more.
  if (paid && arrived) {
    const { answer: _, ...again } = { ...arrived, amountMinor: paid.due };
    const short = { ...again, id: 'short' };
    answer(short, 'DISPUTED', world.clock.text(), 'Too little has come');
    settlementOf(world, paid).transfers = [short, again];
  }
  await leaveForStatement();
  expect(isConfirmed()).toBe(false);

  // Nobody knows how many transfers there are.
  planFault(world, { path: '/api/finance/v2/manual-driver-settlements', kind: 'drop' });
  await readSums();
  await press('Confirm receipt');
  await readSums();
  await press('All of it');
  expect(isConfirmed()).toBe(true);
});

test('what a slow server has done in the end is on view without another press', async () => {
  const world = await open('/bills', payInOneTransfer);
  await readSums();
  planFault(world, { path: '/api/driver/payouts', method: 'PATCH', kind: 'dropAnswer' });
  planFault(world, { path: '/api/driver/payouts', method: 'GET', kind: 'drop', next: 3 });
  await press('Confirm receipt');
  expect(screen.getByRole('button', { name: 'Confirm receipt' })).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  await settle();
  expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
});

test('a driver who signs out before the answer has come hears no more of it', async () => {
  const world = await open('/bills', payInOneTransfer);
  await readSums();
  const release = holdBack(world, '/api/driver/payouts', 'PATCH');
  await fireEvent.press(screen.getByRole('button', { name: 'Confirm receipt' }));
  await act(() => auth.logout());
  release();
  await settle();
  expect(screen.queryByRole('button', { name: 'OK' })).toBeNull();
});

test('the earnings begin with the last four deliveries and the last three statements', async () => {
  await open('/earnings?view=all', () => {});
  await waitFor(() => screen.getByText('Recent deliveries'));
  expect(screen.getAllByText(/^\u2066?ORD-/)).toHaveLength(4);
  expect(screen.getAllByText(/STMT-/)).toHaveLength(3);
  const amounts = screen.getAllByText(/SYP/).map(({ props }) => Number(String(props.children).replace(/\D/g, '')));
  const [earned = 0, notReceived = 0, received = 0] = amounts;
  expect(notReceived).toBeGreaterThan(0);
  expect(earned).toBe(notReceived + received);
});

test('what the driver has earned since the last statement stands above it, with its sum', async () => {
  const world = await open('/statements', ({ orders, clock }) => {
    const own = orders.filter(({ driverId, steps }) => driverId && steps.at(-1)?.status === 'DELIVERED').slice(-2);
    for (const order of own) {
      order.driverId = 'driver-yousef';
      for (const step of order.steps) step.at = clock.text();
    }
  });
  const running = statementsOf(world, 'driver-yousef').find(({ stage }) => stage === 'OPEN');
  const [first] = screen.getAllByRole('heading', { name: /statement|STMT/ });
  expect(first).toHaveTextContent('Not on a statement yet');
  expect(first?.parent?.parent).toHaveTextContent(new RegExp(formatCount((running?.due ?? 0) / 100, 'en')));
  const count = running?.orders.length;
  expect(screen.getByRole('button', { name: `${count} deliveries, Not on a statement yet` })).toBeTruthy();
});

test('before the first statement, earnings that cannot be read are not called none', async () => {
  await open('/statements', (world) => {
    planFault(world, { path: '/api/driver/payouts', kind: 'refuse', status: 200, body: [], next: 3 });
    planFault(world, { path: '/api/driver/earnings', kind: 'drop' });
  });
  await waitFor(() => screen.getByText('Current data could not be loaded'));
  expect(screen.queryByText('No payout statements yet')).toBeNull();
  await press('Retry');
  expect(screen.getAllByRole('heading', { name: 'Not on a statement yet' })).toHaveLength(1);
});

test('the rows of a corrected statement add up to its total', async () => {
  const statement = (id: string, payouts: number[]) => ({
    id,
    currency: 'SYP',
    totalDueCents: 900_000,
    orderDetails: payouts.map((driverPayoutCents, index) => ({ orderId: `${id}-${index}`, driverPayoutCents })),
  });
  const body = [statement('corrected', [600_000, 400_000]), statement('plain', [900_000]), statement('salary', [])];
  await open('/statements', (world) => {
    planFault(world, { path: '/api/driver/payouts', kind: 'refuse', status: 200, body });
    planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: [] });
  });
  await press('1 deliveries, plain');
  expect(screen.getAllByText('Salary and adjustments')).toHaveLength(1);
  expect(screen.getByText(/-1,000/)).toBeTruthy();
});
