/*
 * Runs the accounts page against the sandbox server, from signing in to the records that the
 * server holds afterwards. Each test changes the sandbox's world directly, to play a colleague or
 * a bad line, and then acts through the buttons and fields as a user would. The order matters:
 * faults are planned just before the press that is to meet them, since earlier requests would use
 * them up.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceStack } from '@/ui/workspace/WorkspaceStack';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { ManualReceivingAccounts } from './ManualReceivingAccounts';

// The confirm button needs a second to pass, which fake timers supply without a real wait.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Presses the button once what it agrees to has been in view for a second. */
async function confirm() {
  // Inside act, so that the renders caused by the timers are done before the press.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Confirm action');
}

const type = (label: string | RegExp, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

const ACCOUNTS = '/api/finance/v2/manual-accounts';
/**
 * Without a method filter, so that an operator also gets the comparison of balances.
 */
const Accounts = () => <ManualReceivingAccounts review />;

test('an account whose answer was lost is saved once, and its form says at the field what is wrong', async () => {
  const { world } = connectSandbox();
  await signIn('merchant');
  await renderRoutes(
    { '(merchant)/_layout': WorkspaceStack, '(merchant)/payout-methods': Accounts, '(merchant)/orders': () => null },
    { initialUrl: '/payout-methods' },
  );
  // The list has to be there before the count is taken and the form is opened.
  await waitFor(() => screen.getByText('محفظة الياسمين'));
  const before = world.receivingAccounts.length;

  await press('Add receiving account');
  await type('Account display label', 'Second wallet');
  // A new order takes the store away from the form for a moment.
  await act(async () => router.push('/orders'));
  // Makes sure that the form was really out of view; otherwise the return would prove nothing.
  expect(screen.queryByLabelText('Account display label')).toBeNull();
  await act(async () => router.back());
  await type('Account holder legal name', 'Samer');
  await type('Official receiving identifier / address', 'device link 1');
  await press('Save for independent approval');
  // getByText throws if the text is missing, so this line is a check of its own. The count below
  // shows that the refused form created no account.
  screen.getByText(/^Use only an official receiving identifier, never/);
  expect(world.receivingAccounts).toHaveLength(before);

  await type('Official receiving identifier / address', '0944 555');
  planFault(world, { path: ACCOUNTS, method: 'POST', kind: 'dropAnswer' });
  await press('Save for independent approval');
  // This name was typed before the visit to the orders, so its appearance in the list also proves
  // that the form kept it.
  await waitFor(() => screen.getByText('Second wallet'));
  expect(screen.queryByText('New receiving account')).toBeNull();
  // One press was enough although its answer got lost, and it left one account, not two.
  expect(world.receivingAccounts).toHaveLength(before + 1);
});

test('an operator approves the account of a store although a colleague has changed it, with a reason that is kept', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/payout-methods': Accounts }, { initialUrl: '/payout-methods' });
  await waitFor(() => screen.getByText('Qasioun current account'));
  await press('Review ownership Qasioun current account');
  // Nine characters, but seven without the spaces at both ends, so the button stays disabled.
  await type('Reason · 8+ characters', ' seven77 ');
  expect(screen.getByRole('button', { name: 'Confirm action' })).toBeDisabled();
  await type('Reason · 8+ characters', 'Seen the contract');
  const account = world.receivingAccounts.find(({ displayName }) => displayName === 'Qasioun current account');
  // Gives the record a newer version after the page has read it, as a colleague's change would.
  if (account) account.updatedAt = world.clock.version(account.updatedAt);
  await confirm();
  screen.getByText(/^This has changed meanwhile/);
  // The reason is not typed again. The check of the history below shows that it outlived the
  // refusal.
  await confirm();
  expect(account).toMatchObject({ isVerified: true });
  expect(account?.history.at(-1)?.reason).toBe('Seen the contract');
  await press('Load comparison');
  await waitFor(() => screen.getByText(/^Platform owes tenant: /));
});

test('an account whose new address got no answer is replaced once, without the code of the old one', async () => {
  const { world } = connectSandbox();
  const old = world.receivingAccounts.find(({ owner }) => owner.id === 'store-yasmin');
  // Has to come before the page is rendered, so that the form starts with a QR code that it can
  // keep or clear.
  Object.assign(old?.details ?? {}, { receivingQrUrl: 'https://wallet.example/old.png' });
  await signIn('merchant');
  await renderRoutes({ '(merchant)/payout-methods': Accounts }, { initialUrl: '/payout-methods' });
  await waitFor(() => screen.getByText('محفظة الياسمين'));
  const before = world.receivingAccounts.length;
  await press('Edit محفظة الياسمين');
  // The same number, as people copy it from a message.
  await type('Official receiving identifier / address', '\u20662b90 aa17 c4fd 5e38\u2069');
  // The invisible direction marks and the spaces do not make it another number, so the code stays.
  screen.getByDisplayValue('https://wallet.example/old.png');
  // A different number in Arabic digits. The form clears the code, and the number is sent as 0944
  // 555.
  await type('Official receiving identifier / address', '٠٩٤٤ ٥٥٥');
  await type('Reason for change · 8+ characters', 'A new phone');
  planFault(world, { path: ACCOUNTS, method: 'PATCH', kind: 'dropAnswer' });
  const account = `${ACCOUNTS}/account-store-yasmin-wallet`;
  planFault(world, { path: account, method: 'GET', kind: 'slow', delayMs: 0 });
  // The first read of the account passes with no delay and the second is dropped. With the answer
  // to the command lost too, the form cannot tell whether it was saved and says so.
  planFault(world, { path: account, method: 'GET', kind: 'drop' });
  await press('Save for independent approval');
  await waitFor(() => screen.getByText(/^Not confirmed/));
  await press('Save for independent approval');
  await waitFor(() => expect(screen.queryByText('Edit receiving account')).toBeNull());
  // One more record after two presses: the second press repeated the first command instead of
  // making another replacement.
  expect(world.receivingAccounts).toHaveLength(before + 1);
  expect(world.receivingAccounts[0]?.details).toMatchObject({ receivingAddress: '0944 555', receivingQrUrl: null });
});

test('an account is never offered for deactivation again while the list still shows it as active', async () => {
  const { world } = connectSandbox();
  await signIn('merchant');
  await renderRoutes({ '(merchant)/payout-methods': Accounts }, { initialUrl: '/payout-methods' });
  // The details were read before the latest change, which the list shows.
  await press(/^Details.* محفظة الياسمين$/);
  await press('Close');
  const account = world.receivingAccounts.find(({ owner }) => owner.id === 'store-yasmin');
  Object.assign(account ?? {}, { updatedAt: world.clock.version(account?.updatedAt ?? null) });
  // Brings the new version into the list, while the details from the first sheet are still the
  // older ones. A single confirmation works below because the review starts from the list.
  await press('Refresh');
  await press('Deactivate محفظة الياسمين');
  await type('Reason · 8+ characters', 'No longer used');
  // The read before the command still works.
  planFault(world, { path: ACCOUNTS, method: 'GET', kind: 'slow', delayMs: 0 });
  // Holds the reads that follow and returns the function that releases them. The fault planned
  // above lets the first one through.
  const list = holdBack(world, ACCOUNTS, 'GET');
  await confirm();
  expect(account).toMatchObject({ isActive: false });
  // The server is done, but the list is still on its way. An enabled button would let the user
  // deactivate the account twice.
  expect(screen.getByRole('button', { name: 'Confirm action' })).toBeDisabled();

  list();
  await waitFor(() => expect(screen.queryByText('Confirm action')).toBeNull());
  expect(screen.queryByRole('button', { name: 'Deactivate محفظة الياسمين' })).toBeNull();
});

test('whoever acts on an account that a colleague has changed is refused once, also while the list is still being read', async () => {
  const { world } = connectSandbox();
  await signIn('merchant');
  await renderRoutes({ '(merchant)/payout-methods': Accounts }, { initialUrl: '/payout-methods' });
  await press('Deactivate محفظة الياسمين');
  await type('Reason · 8+ characters', 'No longer used');
  const account = world.receivingAccounts.find(({ owner }) => owner.id === 'store-yasmin');
  Object.assign(account ?? {}, { updatedAt: world.clock.version(account?.updatedAt ?? null) });
  // The list is not released in this test, so the second attempt has to get the new version from
  // the account itself.
  holdBack(world, ACCOUNTS, 'GET');
  // Put in front of the other faults, so that it applies first; next is the number of reads that
  // it lets through.
  const letPass = (next: number) =>
    world.faults.unshift({ path: ACCOUNTS, method: 'GET', kind: 'slow', delayMs: 0, next });

  // The account itself is read before the command, and after its refusal.
  letPass(2);
  await confirm();
  await act(() => jest.advanceTimersByTimeAsync(2000));
  screen.getByText(/^This has changed meanwhile/);
  // One read is enough now, as the second command is not refused.
  letPass(1);
  await confirm();
  expect(account).toMatchObject({ isActive: false });
});

test('whoever asks for more accounts on a bad line reads below the last one that they are missing, and gets them at the next try', async () => {
  const { world } = connectSandbox();
  const [account] = world.receivingAccounts.filter(({ owner }) => owner.id === 'store-yasmin');
  if (account) {
    // More accounts than the first page shows. They keep the owner of the original, so that the
    // merchant gets them, and differ in id and name.
    const copies = Array.from({ length: 30 }, (_, index) => ({
      ...account,
      id: `copy-${index}`,
      displayName: `Till ${index}`,
    }));
    world.receivingAccounts.push(...copies);
  }
  await signIn('merchant');
  await renderRoutes({ '(merchant)/payout-methods': Accounts }, { initialUrl: '/payout-methods' });
  await waitFor(() => screen.getByText('Till 5'));
  planFault(world, { path: ACCOUNTS, method: 'GET', kind: 'drop' });
  await press('Load more accounts');
  // One pattern for names and failure, so that the matches come in the order of the screen and the
  // last one tells what stands lowest.
  const inOrder = await waitFor(() => screen.getAllByText(/^Till \d+$|^Unable to load receiving accounts/));
  expect(inOrder.at(-1)).toHaveTextContent(/^Unable to load receiving accounts/);
  expect(inOrder.filter((text) => text === inOrder.at(-1))).toHaveLength(1);
  await press('Retry');
  await waitFor(() => screen.getByText('Till 29'));
  expect(screen.queryByText(/^Unable to load receiving accounts/)).toBeNull();
});
