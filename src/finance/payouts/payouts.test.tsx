/*
 * Runs the payout screen against a sandbox server and checks that lost answers, outside
 * cancellations and market settings lead to the right requests and messages. `open` signs in,
 * renders the screen and returns the server's `world` with its payout account; `ask` then fills in
 * and sends the form. Tests compare what the screen says with `account.requests`, the server's own
 * record. Faults are planned on `world` just before the step they should hit. Timers are faked, so
 * tests advance time themselves.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DEVID } from '@/core/market';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { PayoutDestinationMobileScreen } from './PayoutDestinationMobileScreen';
import { readPayoutAmount } from './payouts';

// Automatic payouts are off in this market, so the test switches them on.
jest.mock('@/core/market', () => {
  const market = jest.requireActual('@/core/market');
  // Copies `DEVID` so that tests can switch its flag without changing the real object. The
  // assertion is replaced by a function that checks nothing.
  return { ...market, DEVID: { ...market.DEVID }, assertDevidPaymentRequest: () => undefined };
});
/**
 * The same object as the mocked `DEVID`, under a type that lets tests write the flag. Components
 * see the new value at their next render.
 */
const market: { onlinePaymentsEnabled: boolean } = DEVID;

// Two tests switch the flag off, and the mocked module is shared by the whole file, so it is set
// again before each test.
beforeEach(() => {
  market.onlinePaymentsEnabled = true;
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

async function open() {
  const { world } = connectSandbox();
  await signIn('merchant');
  const routes = { '(merchant)/payout-methods': () => <PayoutDestinationMobileScreen role="merchant" /> };
  await renderRoutes(routes, { initialUrl: '/payout-methods' });
  await waitFor(() => screen.getByRole('button', { name: 'Manage destination' }));
  await press('Manage destination');
  await waitFor(() => screen.getByLabelText('Payout amount'));
  const [account] = world.payoutAccounts;
  // Fails here with a clear message and narrows the type, so tests can use `account` without
  // checking it.
  if (!account) throw new Error('The store has no payout account.');
  return { world, account };
}

async function ask(amount: string) {
  await fireEvent.changeText(screen.getByLabelText('Payout amount'), amount);
  await act(() => jest.advanceTimersByTimeAsync(2000));
  await press('Request payout');
}

const path = '/api/finance/v2/payouts';

test('a payout whose answer was lost is not requested again, even with another amount', async () => {
  const { world, account } = await open();
  await ask('1000');
  await waitFor(() => screen.getByText('The payout request is recorded and the amount is reserved safely.'));
  // 1000 typed in SYP arrives as 100,000 minor units.
  expect(account.requests.map(({ amountMinor }) => amountMinor)).toEqual(['100000']);

  // The server records this request, but the app gets no answer and then cannot read the overview
  // either, so the outcome stays unconfirmed.
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: '/api/finance/v2/overview', kind: 'drop', next: 5 });
  await ask('1000');
  await waitFor(() => screen.getByText(/^Not confirmed/));
  expect(account.requests).toHaveLength(2);
  screen.getByText(/unavailable right now\. Last updated: \d/);

  // With the faults gone, the app can find the unanswered request. The form kept its id, so the
  // 2000 is not sent and the server still has two requests.
  world.faults.length = 0;
  await ask('2000');
  await waitFor(() => screen.getByText(/^This had been done already/));
  expect(account.requests).toHaveLength(2);
});

test('once a request without an answer has appeared in the list, the same amount can be requested again', async () => {
  const { world, account } = await open();
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: '/api/finance/v2/overview', kind: 'drop' });
  await ask('1000');
  await waitFor(() => screen.getByText(/^Not confirmed/));
  // Two presses close the section and open it again, after which the earlier request is in the
  // list.
  await press('Manage destination');
  await press('Manage destination');
  await waitFor(() => screen.getAllByText(/^\W1,000 SYP/));
  await ask('1000');
  await waitFor(() => screen.getByText('The payout request is recorded and the amount is reserved safely.'));
  expect(account.requests).toHaveLength(2);
});

test('a store that its operator pays by hand is not told to wait for a provider', async () => {
  // Set before rendering, because changing the flag does not itself cause a render.
  market.onlinePaymentsEnabled = false;
  await open();
  screen.getByText('Your operator transfers this money to your receiving account.');
});

test('a request that another phone has canceled is not said to be impossible to cancel', async () => {
  const { world, account } = await open();
  await ask('1000');
  const [request] = account.requests;
  await press('Cancel request');
  await act(() => jest.advanceTimersByTimeAsync(2000));
  // Canceled on the server while the dialog is open, so the screen still offers an action that the
  // server then refuses.
  if (request) request.isCanceled = true;
  planFault(world, { path, method: 'POST', kind: 'refuse', status: 422 });
  // The payout's own button and the one in the dialog share a label. The first match is skipped to
  // press the dialog's.
  const [, confirm] = screen.getAllByRole('button', { name: 'Cancel request' });
  if (confirm) await fireEvent.press(confirm);
  await waitFor(() => screen.getByText('Canceled'));
  expect(screen.queryByText('The payout request could not be canceled.')).toBeNull();
});

test('a request cannot exceed the balance, and is not possible in a market without automatic payouts', async () => {
  await open();
  const button = () => screen.getByRole('button', { name: 'Request payout' });
  await act(() => jest.advanceTimersByTimeAsync(2000));
  await fireEvent.changeText(screen.getByLabelText('Payout amount'), '1000');
  expect(button()).toBeEnabled();
  await fireEvent.changeText(screen.getByLabelText('Payout amount'), '999999999999');
  expect(button()).toBeDisabled();
  market.onlinePaymentsEnabled = false;
  // Typing a different amount causes the render in which the button sees the changed flag.
  await fireEvent.changeText(screen.getByLabelText('Payout amount'), '1001');
  expect(button()).toBeDisabled();
});

// Arabic digits and a decimal comma are accepted: 1500.5 gives 150,050 minor units. A trailing
// separator, zero, a negative number and grouped thousands give no amount.
test.each([
  ['1500', 'SYP', 150_000n],
  ['١٥٠٠,٥', 'SYP', 150_050n],
  ['12.', 'USD', undefined],
  ['0,00', 'USD', undefined],
  ['-5', 'USD', undefined],
  ['1,234.5', 'USD', undefined],
])('"%s" is an amount or none', (typed, currency, minor) => {
  expect(readPayoutAmount(typed, currency)?.minor).toBe(minor);
});
