import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/queryCache';
import { StorageError, storage } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { SupportWorkspace } from '@/tickets/SupportWorkspace';
import { referenceOf } from '../../../sandbox/payments/collectionRecord';
import { type Collection, openCollection } from '../../../sandbox/payments/payments';
import { endUnpaid, restartOrder } from '../../../sandbox/payments/wallet';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CentralPaymentDetailsScreen } from './CentralPaymentDetailsScreen';
import { ownedShamCashRetryKey } from './centralRetry';

const CENTRAL = '/api/customer/checkout/central';
const CONTINUE = 'Continue to payment';
const REVIEW = 'Review payment again';
const REPORT = 'I sent the transfer';
const NO_INSTRUCTIONS = /^Payment details are currently unavailable/;

let world: World;
let payment: Collection;
/** Storage key of a renewal whose outcome is not known yet. */
let storageKey: string;

/** Two stores in one payment, each with its own order. */
beforeEach(async () => {
  ({ world } = connectSandbox());
  const request = { customerId: 'customer-layla', mode: 'FULL_SHAM_CASH' } as const;
  const orders = world.orders.filter(({ groupId }) => groupId === 'group-layla').slice(0, 2);
  for (const order of orders) {
    order.paymentMethod = 'SHAM_CASH';
    restartOrder(order, 'CREATED', world);
  }
  payment = openCollection(world, { ...request, bought: [], idempotencyKey: 'first', requestBinding: 'b' }, orders);
  const session = await signIn('customer', { locale: 'en' });
  storageKey = ownedShamCashRetryKey(session, payment.id) ?? '';
});

async function open() {
  const screens = {
    index: place('the home'),
    '(customer)/central-payment/[collectionId]': CentralPaymentDetailsScreen,
    '(customer)/customer-support': SupportWorkspace,
  };
  await renderRoutes(screens, { initialUrl: `/central-payment/${payment.id}` });
  await answers();
}

const button = (name: string | RegExp) => screen.getByRole('button', { name });

async function press(name: string | RegExp) {
  await fireEvent.press(button(name));
  await answers();
}

/** Waits until no button is busy, which means that the commands have ended. */
async function answers() {
  const isWaiting = () => screen.queryAllByRole('button', { busy: true }).length > 0;
  for (let turn = 0; turn < 2 || isWaiting(); turn += 1) await settle();
  // A button that spends money can be pressed once its terms have been in view for a second.
  await act(() => jest.advanceTimersByTimeAsync(1100));
}

/** Closes the payment, and comes back to it ten minutes later. */
async function comeBackLater() {
  await act(async () => router.replace('/'));
  await act(() => jest.advanceTimersByTimeAsync(600_000));
  await act(async () => router.push(`/central-payment/${payment.id}`));
  await answers();
}

const renewals = () => world.payments.collections.filter(({ renews }) => renews === payment.id);

test('the account to pay to goes when the time is over, also without another answer', async () => {
  payment.expiresAt = new Date(world.clock.now() + 3000).toISOString();
  await open();
  expect(button(REPORT)).toBeEnabled();
  const letGo = holdBack(world, `${CENTRAL}/${payment.id}`);
  await act(() => jest.advanceTimersByTimeAsync(4000));
  expect(screen.queryByRole('button', { name: REPORT })).toBeNull();
  expect(button(NO_INSTRUCTIONS)).toBeTruthy();
  letGo();
});

test('the account to pay to is hidden while the payment cannot be read again', async () => {
  await open();
  planFault(world, { path: `${CENTRAL}/${payment.id}`, kind: 'drop' });
  await press('Refresh payment status');
  expect(screen.getByText('This payment is unavailable. Check your account and connection.')).toBeTruthy();
  expect(screen.queryByRole('button', { name: REPORT })).toBeNull();
  await press('Retry');
  expect(button(REPORT)).toBeEnabled();
});

test('a report that is refused says so in a dialog, which stays when the account goes with the next lost read', async () => {
  await open();
  planFault(world, { path: `${CENTRAL}/${payment.id}`, method: 'POST', kind: 'refuse', status: 422 });
  planFault(world, { path: `${CENTRAL}/${payment.id}`, kind: 'drop', next: 99 });
  await press(REPORT);
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.queryByRole('button', { name: REPORT })).toBeNull();
  expect(screen.getByText(/^We couldn’t confirm this update/)).toBeTruthy();
});

test('a customer on another screen is told that the payment was over before the transfer was reported', async () => {
  await open();
  const letGo = holdBack(world, `${CENTRAL}/${payment.id}`, 'POST');
  await fireEvent.press(button(REPORT));
  await act(async () => router.push('/'));
  endUnpaid(payment, world, 'EXPIRED');
  letGo();
  await answers();
  expect(screen).toHavePathname('/');
  expect(screen.getByText(/^We couldn’t confirm this update/)).toBeTruthy();
});

test('a customer whose transfer was a pound short sends that pound, and reports it too', async () => {
  world.payments.wallet.answer = 'SHORT';
  await open();
  await press(REPORT);
  world.clock.moveBy(10_000);
  await press('Refresh payment status');
  expect(screen.getByText('Partially paid')).toBeTruthy();
  // At the top of the page, among all amounts, and beside the account until it is reported.
  expect(screen.getAllByText(/^\W?1\sSYP/)).toHaveLength(3);
  // Some servers then wait for a new report. The warning for a transfer that was not found would keep her from paying.
  payment.reportedAt = null;
  await press('Refresh payment status');
  expect(screen.queryByText(/^You reported a transfer/)).toBeNull();
  await press(REPORT);
  expect(screen.getAllByText(/^\W?1\sSYP/)).toHaveLength(2);
  planFault(world, { path: `${CENTRAL}/${payment.id}`, kind: 'drop' });
  await press('Refresh payment status');
  expect(screen.queryByRole('button', { name: REPORT })).toBeNull();
  await press('Refresh payment status');
  expect(button(REPORT)).toBeDisabled();
  world.clock.moveBy(10_000);
  await press('Refresh payment status');
  expect(screen.getAllByText('Payment confirmed')).toBeTruthy();
  expect(payment.status).toBe('VERIFIED_PAID');
});

test('money that arrived for a cancelled payment is named, and leads to help instead of another payment', async () => {
  world.payments.wallet.answer = 'SHORT';
  await open();
  await press(REPORT);
  world.clock.moveBy(10_000);
  await press('Refresh payment status');
  endUnpaid(payment, world, 'CANCELLED');
  await press('Refresh payment status');
  expect(screen.getByText(/^Money has arrived for this payment and has not been refunded/)).toBeTruthy();
  // The missing pound is no longer owed.
  expect(screen.queryByText(/^\W?1\sSYP/)).toBeNull();
  expect(screen.queryByRole('button', { name: REVIEW })).toBeNull();
  expect(button('Payment help / dispute')).toBeEnabled();
});

test('a customer who cancels the payment reads which stores that concerns', async () => {
  const [bakery, kitchen] = payment.orders.map(({ order }) => order);
  const nameOf = (order = bakery) => world.stores.find(({ id }) => id === order?.storeId)?.name.en;
  await open();
  await press('Request cancellation / refund review');
  expect(screen.getByText(/^This cancels/)).toHaveTextContent(
    new RegExp(`from: \\W*${nameOf(bakery)}\\W+${nameOf(kitchen)}\\W*$`),
  );
  kitchen?.steps.push({ status: 'ACCEPTED', at: world.clock.text(), by: 'MERCHANT' });
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.getByText(/^This cancels/)).toHaveTextContent(new RegExp(`from: \\W*${nameOf(bakery)}\\W*$`));
});

test('whoever wants money back for a dinner that has come is led to support, with the reference of the payment', async () => {
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  for (const { order } of payment.orders) {
    order.steps.push({ status: 'DELIVERED', at: world.clock.text(), by: 'DRIVER' });
  }
  await open();
  await press('Request cancellation / refund review');
  await fireEvent.changeText(screen.getByLabelText(/^Reason/), 'The pizza was cold');
  await press('Submit cancellation request');
  expect(screen.getByText(/^This can no longer be cancelled here/)).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Submit cancellation request' })).toBeNull();
  await fireEvent.press(screen.getAllByRole('button', { name: 'Payment help / dispute' }).at(-1) ?? fail());
  await answers();
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue(`Help with payment ${referenceOf(payment)}`);
});

test('whoever wants money back for a payment that has run out is led to support, and writes no reason to nobody', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press('Request cancellation / refund review');
  expect(screen.getByText(/^If you have already sent the money, do not pay again/)).toBeTruthy();
  expect(screen.queryByLabelText(/^Reason/)).toBeNull();
  await fireEvent.press(screen.getAllByRole('button', { name: 'Payment help / dispute' }).at(-1) ?? fail());
  await answers();
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue(`Help with payment ${referenceOf(payment)}`);
});

test('an emergency stop takes the account away, and whoever has just sent the money can still say so', async () => {
  await open();
  world.gateway.isStopped = true;
  await press('Refresh payment status');
  expect(screen.queryByRole('button', { name: /^Copy account number/ })).toBeNull();
  expect(button(NO_INSTRUCTIONS)).toBeTruthy();
  expect(screen.getByText(/^If you have already sent the money, do not pay again/)).toBeTruthy();
  await press(REPORT);
  expect(payment.reportedAt).not.toBeNull();
  expect(button(REPORT)).toBeDisabled();
});

test('a cancellation that is reviewed first is confirmed, and the payment stays on view', async () => {
  await open();
  await press('Request cancellation / refund review');
  await fireEvent.changeText(screen.getByLabelText(/^Reason/), 'Ordered by mistake');
  const receiver = { available: false, receivingAccount: null, receivingQrUrl: null };
  const body = { success: true, sandbox: true, livePaymentAvailable: true, payment: receiver, collection: null };
  planFault(world, { path: `${CENTRAL}/${payment.id}`, method: 'POST', kind: 'refuse', status: 200, body });
  await press('Submit cancellation request');
  expect(screen.getByText('Your request was sent and will be reviewed.')).toBeTruthy();
  expect(screen.getAllByText('Awaiting payment')).toBeTruthy();
});

test('a customer who has reported a transfer is warned before paying once more', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  expect(button(REVIEW)).toBeEnabled();
  expect(screen.queryByText(/do not pay again/)).toBeNull();
  payment.reportedAt = world.clock.text();
  await press('Refresh payment status');
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
});

test('a transfer that the wallet cannot find does not invite a second one, also after a restart', async () => {
  world.payments.wallet.answer = 'REFUSES';
  await open();
  await press(REPORT);
  world.clock.moveBy(10_000);
  await press('Refresh payment status');
  expect(button(REPORT)).toBeEnabled();
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
  await screen.unmount();
  queryClient.clear();
  await open();
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
  endUnpaid(payment, world, 'EXPIRED');
  await press('Refresh payment status');
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
});

test('a full phone remembers a reported transfer for as long as the app runs', async () => {
  world.payments.wallet.answer = 'REFUSES';
  await open();
  const full = jest.spyOn(storage, 'write').mockRejectedValue(new StorageError());
  await press(REPORT);
  world.clock.moveBy(10_000);
  await comeBackLater();
  full.mockRestore();
  expect(button(REPORT)).toBeEnabled();
  expect(screen.getByText(/do not pay again/)).toBeTruthy();
});

test('an offer that the server no longer takes makes room for a new one', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await storage.write(
    storageKey,
    JSON.stringify({
      action: 'RETRY',
      collectionId: payment.id,
      retryQuoteToken: `${payment.id}|2020-01-01T00:00:00.000Z`,
      idempotencyKey: 'central-retry:an-earlier-evening',
    }),
  );
  await open();
  expect(screen.getByText('Check your previous payment')).toBeTruthy();
  const stuck = jest.spyOn(storage, 'remove').mockRejectedValue(new StorageError());
  await press('Try the same payment again');
  stuck.mockRestore();
  expect(renewals()).toHaveLength(0);
  await comeBackLater();
  expect(screen.queryByText('Check your previous payment')).toBeNull();
  await press(REVIEW);
  await press(CONTINUE);
  expect(renewals()).toHaveLength(1);
  expect(screen).toHavePathname(`/central-payment/${renewals()[0]?.id}`);
});

test('while nothing can be paid, a customer hears it in place of an offer, and can ask again', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  const amounts = { currency: 'SYP', electronicMinor: '100', cashMinor: '0' };
  const terms = { collectionId: payment.id, expiresAt: payment.expiresAt, retryQuoteToken: 'token', ...amounts };
  const body = { success: true, sandbox: false, livePaymentAvailable: false, ...terms };
  planFault(world, { path: CENTRAL, method: 'POST', kind: 'refuse', status: 200, body });
  await press(REVIEW);
  expect(screen.getByText(/^This payment cannot be renewed now/)).toBeTruthy();
  await press(REVIEW);
  expect(button(CONTINUE)).toBeEnabled();
});

test('a payment that cannot be renewed says why, and how to order all the same', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  world.gateway.isStopped = true;
  await press(CONTINUE);
  screen.getByText(/^Sham Cash takes no payments at the moment.*in cash/);
  expect(renewals()).toHaveLength(0);
  for (const store of world.stores) store.isOpen = false;
  await press(REVIEW);
  screen.getByText('The store is closed now.');
});

test.each([
  [{ error: 'This offer has ended.' }, 'This offer has ended.'],
  [{ code: 'RETRY_QUOTE_EXPIRED' }, 'We could not complete this action. Please try again.'],
])('an offer that the server calls invalid makes room for a new one, too: %j', async (body, reason) => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  planFault(world, { path: CENTRAL, method: 'POST', kind: 'refuse', status: 422, body });
  await press(CONTINUE);
  expect(screen.getByText(reason)).toBeTruthy();
  await press(CONTINUE);
  expect(screen).toHavePathname(`/central-payment/${renewals()[0]?.id}`);
});

test('a renewal without an answer is kept, and the same one is sent again', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  planFault(world, { path: CENTRAL, method: 'POST', kind: 'drop', next: 2 });
  await press(CONTINUE);
  expect(screen.getByText('The payment result is not confirmed. Check its status before paying again.')).toBeTruthy();
  const kept = JSON.parse((await storage.read(storageKey)) ?? '{}');
  await press('Check payment status');
  expect(screen.getByText('This payment is still being checked. Please check again before paying.')).toBeTruthy();
  await press('Try the same payment again');
  expect(renewals()).toMatchObject([{ idempotencyKey: kept.idempotencyKey }]);
  expect(await storage.read(storageKey)).toBeNull();
});

test('a renewal on which the server still works is kept, and given up if that takes more than a minute', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  planFault(world, { path: CENTRAL, method: 'POST', kind: 'drop', next: 2 });
  await press(CONTINUE);
  const tryAgain = async () => {
    planFault(world, { path: CENTRAL, method: 'POST', kind: 'refuse', status: 409, body: { code: 'IN_PROGRESS' } });
    await press('Try the same payment again');
  };
  await tryAgain();
  expect(button('Try the same payment again')).toBeEnabled();
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await tryAgain();
  expect(button(CONTINUE)).toBeEnabled();
});

test('a customer who leaves during a renewal is not pulled back, and finds the new payment later', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  planFault(world, { path: CENTRAL, method: 'POST', kind: 'slow', delayMs: 100 });
  await fireEvent.press(button(CONTINUE));
  await act(async () => router.push('/'));
  while (renewals().length === 0) await settle();
  await answers();
  expect(screen).toHavePathname('/');
  await act(async () => router.back());
  await answers();
  await press('Check payment status');
  expect(screen).toHavePathname(`/central-payment/${renewals()[0]?.id}`);
});

test('while the phone cannot say whether there was a renewal, no new payment begins', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  const { read } = storage;
  const broken = jest.spyOn(storage, 'read').mockImplementation(async (key) => {
    if (key === storageKey) throw new Error('The device is busy.');
    return read(key);
  });
  await open();
  expect(button(REVIEW)).toBeDisabled();
  broken.mockRestore();
  await press('Retry');
  expect(button(REVIEW)).toBeEnabled();
});

test('a renewal that a full phone cannot remember is not sent, and says so', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await open();
  await press(REVIEW);
  const full = jest.spyOn(storage, 'write').mockRejectedValue(new StorageError());
  await press(CONTINUE);
  expect(screen.getByText(/^Nothing was sent: your phone has no room/)).toBeTruthy();
  expect(renewals()).toHaveLength(0);
  full.mockRestore();
  await press(CONTINUE);
  expect(renewals()).toHaveLength(1);
});

test('a damaged record of a renewal does not keep the orders from being paid', async () => {
  endUnpaid(payment, world, 'EXPIRED');
  await storage.write(storageKey, '{"action":"RETRY","collec');
  await open();
  await press(REVIEW);
  await press(CONTINUE);
  expect(renewals()).toHaveLength(1);
  expect(await storage.read(storageKey)).toBeNull();
});
