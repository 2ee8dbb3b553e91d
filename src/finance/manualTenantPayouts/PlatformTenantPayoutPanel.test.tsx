/*
 * Runs the panel and its form against a sandbox server whose state the tests read and change
 * directly. Planned faults lose a request, lose only its answer, or replace a body, and held-back
 * reads show what the form waits for. Most of the tests guard one rule: however often the user
 * sends a request, one payout comes of it, and it goes to the account that was on view. Time is
 * faked, so the waits before a button accepts a press have to be stepped through.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { payoutTo } from '../../../sandbox/finance/manualTenantPayouts';
import { MINUTE } from '../../../sandbox/server/clock';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack, person } from '../../../sandbox/server/inTests';
import { useFinancialV2Overview } from '../accounts/financialOverview.queries';
import { PlatformTenantPayoutPanel } from './PlatformTenantPayoutPanel';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Reading and requesting share this address, so a fault meant for one of them has to name the
 * method.
 */
const path = '/api/finance/v2/tenant-manual-payouts';

/** Presses the button once what it agrees to has been in view for a second. */
async function record() {
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Record action');
}

const type = (label: string | RegExp, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

// Closing the form discards its id, so the second request comes from a form with a new one. The
// count must still rise by one only.
test('a payout whose answer was lost is not requested twice when the user opens a new form and sends it again', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': PlatformTenantPayoutPanel }, { initialUrl: '/cod-network' });
  await waitFor(() => screen.getByText(/^Posted amount available: .*SYP/));
  const before = world.manualTenantPayouts.length;
  async function ask() {
    await press('Request a payout');
    await press(/Sham Cash · .*8c41f7d20b6e93a5/);
    await type('Requested amount', '250');
    await record();
  }

  // The server carries out the request, but the app does not hear of it. The next two reads fail
  // as well, so the app cannot find the payout in the list before the user tries again.
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
  await ask();
  screen.getByText(/^Not confirmed/);
  await press('Close');
  await ask();
  await waitFor(() => screen.getAllByText('awaiting platform transfer'));
  expect(world.manualTenantPayouts).toHaveLength(before + 1);
});

test('a payout can be asked for, also if the server does not know who holds an account', async () => {
  const { world } = connectSandbox();
  // Changed before signing in, so that the first read already lacks the name.
  for (const { details } of world.receivingAccounts) Object.assign(details, { accountHolderName: null });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': PlatformTenantPayoutPanel }, { initialUrl: '/cod-network' });
  await press('Request a payout');
  expect(screen.getByText(/Sham Cash · .*8c41f7d20b6e93a5/)).toBeTruthy();
});

// 25000.00 hundredths are 250 SYP. 25000.50 would leave half a hundredth, so the panel reports the
// payouts as unavailable and shows no rounded sum.
test.each([
  ['25000.00', /^\D*250\D*SYP/],
  ['25000.50', /^Payouts are unavailable/],
])('a payout of %s hundredths reads %s', async (amountMinor, text) => {
  const sandbox = connectSandbox();
  const { body } = await (await person(sandbox, 'tenant', 'TENANT_ADMIN'))(`GET ${path}`);
  // Only the amount differs from a real answer, so nothing else in the body can be the cause of a
  // failure.
  const items = [{ ...body.items[0], amountMinor }];
  planFault(sandbox.world, { path, kind: 'refuse', status: 200, body: { ...body, items } });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': PlatformTenantPayoutPanel }, { initialUrl: '/cod-network' });
  await waitFor(() => screen.getByText(text));
});

test('a payout is requested once though the answer was lost, and is confirmed with the amount that arrived', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': PlatformTenantPayoutPanel }, { initialUrl: '/cod-network' });
  await waitFor(() => screen.getByText(/^Posted amount available: .*SYP/));

  await press('Request a payout');
  // Arabic digits with the Arabic decimal sign, which read as 250.5.
  await type('Requested amount', '٢٥٠٫٥');
  // No account is chosen yet, so the form answers with its own text.
  await record();
  screen.getByText('Check the amount, receiving account and receipt basis.');
  await press(/Sham Cash · .*8c41f7d20b6e93a5/);
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  await record();
  await waitFor(() => screen.getByText(/^Recorded\./));
  // The newest payout comes first: 250.5 SYP is 25050 hundredths, ahead of the one that was there
  // from the start.
  expect(world.manualTenantPayouts.map(({ amountMinor }) => amountMinor)).toEqual([25050, 25_000_000]);

  // By then the sandbox has moved the payout on, so that its receipt can be confirmed after a
  // refresh.
  world.clock.moveBy(3 * MINUTE);
  await press('Refresh status');
  await press(/^Confirm receipt/);
  // Deliberately 0.50 less than the payout, to see both the question before sending and the
  // refusal after it.
  await type('Amount actually received', '250');
  await type(/^Receipt basis/, 'Seen in the wallet');
  await fireEvent.press(screen.getByRole('switch'));
  await record();
  screen.getByText(/^Expected.*250\.50.*What you typed.*250/s);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Confirm receipt');
  await waitFor(() => screen.getByText(/If another amount has arrived, .*“Dispute”/));
  // The refused amount must leave the payout as it was, so that the right one can still be
  // confirmed below.
  expect(world.manualTenantPayouts[0]?.status).toBe('IN_TRANSFER');
  await type('Amount actually received', '250.5');
  await record();
  await waitFor(() => expect(world.manualTenantPayouts[0]?.status).toBe('PAID'));
});

/** The panel on a page with the sums of the account. */
function Account() {
  // Keeps a read of the sums active beside the payouts, which the test that holds them back relies
  // on.
  useFinancialV2Overview();
  return <PlatformTenantPayoutPanel />;
}

/** Fills in a request for a payout to the bank account, of which a colleague then changes the IBAN. */
async function askForBank() {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': Account }, { initialUrl: '/cod-network' });
  await waitFor(() => screen.getByText(/^Posted amount available: .*SYP/));
  await press('Request a payout');
  const bank = /Bank transfer · .*0100442871003/;
  await press(bank);
  expect(screen.getByRole('button', { name: bank })).toBeSelected();
  // In the panel and in the form.
  expect(screen.getAllByText(/^Posted amount available: .*SYP/)).toHaveLength(2);
  await type('Requested amount', '250');
  return {
    world,
    // 250 SYP in hundredths, which picks out the payouts requested here from all others in the
    // sandbox.
    payouts: () => world.manualTenantPayouts.filter(({ amountMinor }) => amountMinor === 25_000),
    // A second call writes the same IBAN but a newer `updatedAt`, so the form can notice it by the
    // version alone.
    changeAccount() {
      const account = world.receivingAccounts.find(({ details }) => details.receivingAddress === '0100442871003');
      Object.assign(account?.details ?? {}, { iban: 'SY2100' });
      Object.assign(account ?? {}, { updatedAt: world.clock.version(account?.updatedAt ?? null) });
    },
  };
}

test('a payout goes to an account that a colleague has changed only once the change is on view, and only one does', async () => {
  const { world, payouts, changeAccount } = await askForBank();
  changeAccount();
  // Nothing in the test has read the page again since the change, so the form still holds the old
  // version when this is pressed.
  await record();
  screen.getByText(/^This has changed meanwhile/);
  screen.getByText(/SY2100/);
  // The second of two taps comes too early to agree to the new account.
  await press('Record action');
  expect(payouts()).toHaveLength(0);
  // The next change is not the one of which the user was told.
  changeAccount();
  // Now the app reads the newer version before the press, so the form finds the difference itself.
  // The account on view was agreed to one version earlier.
  await act(() => readAgainAfterMessage(false));
  await settle();
  await record();
  expect(payouts()).toHaveLength(0);

  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
  await record();
  screen.getByText(/^Not confirmed/);
  await record();
  await waitFor(() => screen.getByText(/^Recorded\./));
  // Matching a list also checks its length, so this proves that the two presses made one payout,
  // and that it has the new IBAN.
  expect(payouts()).toMatchObject([{ receivingAccount: { iban: 'SY2100' } }]);
});

test('a payout whose request was lost can still be asked for after a colleague has changed the account', async () => {
  const { world, payouts, changeAccount } = await askForBank();
  // Unlike a lost answer, a lost request never reaches the server, so there is no payout to find
  // and the user has to be able to send it again.
  planFault(world, { path, method: 'POST', kind: 'drop' });
  const [account] = world.receivingAccounts;
  // A payout of 100 SYP by someone else becomes the newest one. It must not be taken for the lost
  // request.
  if (account) world.manualTenantPayouts.unshift(payoutTo(account, 10_000, world.clock.text(), 'a colleague'));
  await record();
  screen.getByText(/^Not confirmed/);
  changeAccount();
  await act(() => readAgainAfterMessage(false));
  await settle();
  await record();
  screen.getByText(/^This has changed meanwhile/);
  // The press after the change only shows the new account. The next one agrees to it and sends.
  expect(payouts()).toHaveLength(0);
  await record();
  await waitFor(() => screen.getByText(/^Recorded\./));
  expect(payouts()).toHaveLength(1);
});

test('a request for a payout ends when the payouts have been read again, however long the sums take', async () => {
  const { world } = await askForBank();
  // This read is never released, so the form can close below only if it does not wait for the
  // sums.
  holdBack(world, '/api/finance/v2/overview');
  const showPayouts = holdBack(world, path, 'GET');
  await record();
  expect(screen.getByRole('button', { name: 'Record action' })).toBeDisabled();
  showPayouts();
  await settle();
  expect(screen.queryByRole('button', { name: 'Record action' })).toBeNull();
  expect(screen.getByRole('button', { name: /^Cancel .*250 SYP/ })).toBeTruthy();
});

test('all payouts can be reached where the server answers with shorter pages', async () => {
  const sandbox = connectSandbox();
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const { body } = await operator(`GET ${path}?page=1&pageSize=20`);
  // 15 payouts in pages of 10 make two pages. Counted with the 20 that were asked for, they would
  // make one, and the last five could not be reached.
  planFault(sandbox.world, { path, kind: 'refuse', status: 200, body: { ...body, pageSize: 10, total: 15 } });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/cod-network': PlatformTenantPayoutPanel }, { initialUrl: '/cod-network' });
  screen.getByText('1 / 2 · 15');
  expect(screen.getByRole('button', { name: 'Next' })).toBeEnabled();
});
