/*
 * Drives the superadmin's wallet console against the sandbox server, from signing in to what the
 * server has stored in the end. Tests change `world` directly, act through a colleague's requests,
 * or plan faults that lose, delay or refuse the next calls to one path. They then compare the text
 * on the screen with the state of `world.gateway`, whose audit list shows how many commands were
 * really carried out. Faults are used up in the order in which they were planned, so that order
 * decides which read is hit.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Account } from '../../../sandbox/accounts/accounts';
import { referenceOf } from '../../../sandbox/payments/collectionRecord';
import { allPayments } from '../../../sandbox/payments/gateway';
import { payoutsFor } from '../../../sandbox/payments/gatewayRecord';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack, person } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import type { World } from '../../../sandbox/server/world';
import { GatewayConsoleScreen } from './GatewayConsoleScreen';

const PATH = '/api/superadmin/finance/v2/sham-cash';

let sandbox: Sandbox;
let world: World;
// One test leaves the app in the background, so the state is set again here. The spy records the
// listeners that the screen registers, which lets that test call them by hand.
beforeEach(() => {
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener');
  sandbox = connectSandbox();
  ({ world } = sandbox);
});

/**
 * The account's rights and the wallet's state have to be changed before this call if the first
 * read is to show them.
 */
async function openSection(name: string) {
  await signIn('superadmin', { locale: 'en' });
  await renderRoutes(
    { index: GatewayConsoleScreen, 'superadmin/notifications': place('messages') },
    { initialUrl: '/' },
  );
  await settle();
  await press(/^Explore your financial workspace/);
  await press(name);
}

/**
 * With `index` -1 the last button of that name is pressed. That is the one inside a sheet whose
 * submit button is called the same as the button that opened it. Afterwards pending work settles
 * and the fake clock moves on by 1.1 seconds, so tests see the result and not a state in between.
 */
const press = async (name: string | RegExp, index = 0) => {
  await fireEvent.press(screen.getAllByRole('button', { name }).at(index) as never);
  for (let turn = 0; turn < 3; turn += 1) await settle();
  await act(() => jest.advanceTimersByTimeAsync(1100));
};

test('a new secret stays after a failed read of the wallet, and disappears when the app is left', async () => {
  await openSection('Security');
  await press('Rotate service credential');
  // The credential has been issued by then, but the reads of the wallet that follow are lost. The
  // secret must not vanish with them, because the server does not send it a second time.
  planFault(world, { path: PATH, method: 'GET', kind: 'drop', next: 3 });
  await press('Rotate service credential', -1);
  await press('Reveal one-time secret');
  // At least 24 characters have to follow `nsc_`, so a short excerpt of the secret would not be
  // enough.
  expect(screen.getByText(/nsc_.{24,}/)).toBeTruthy();

  // Takes every listener that was registered so far, whatever its event, since the test cannot
  // tell which of them hides the secret.
  const leaveApp = jest.mocked(AppState.addEventListener).mock.calls.map(([, listener]) => listener);
  AppState.currentState = 'background';
  await act(async () => leaveApp.forEach((listener) => void listener('background')));
  expect(screen.queryByText(/nsc_.{24,}/)).toBeNull();
  AppState.currentState = 'active';
});

test('a superadmin without rights finds all buttons disabled', async () => {
  // Has to happen before the section opens, so that the first record already comes without rights.
  Object.assign(world.accounts.find(({ id }) => id === 'superadmin') ?? {}, { isObserver: true });
  await openSection('Security');
  for (const name of ['Emergency stop', 'Save security policy', 'Issue service credential', 'Place financial hold'])
    expect(screen.getByRole('button', { name })).toBeDisabled();
});

/** Loses the answer to the next command, and the reads after it. */
function loseAnswer() {
  // With `dropAnswer` the command is carried out and only its answer is lost. With `drop` the call
  // itself fails, so the app cannot learn from the record what became of the command until the
  // faults are cleared.
  planFault(world, { path: PATH, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: PATH, method: 'GET', kind: 'drop', next: 9 });
}

/** Opens the confirmation of a payout's approval. Resolves to the id of the payout. */
async function askToApprove() {
  await openSection('Payouts');
  const superadmin = world.accounts.find(({ id }) => id === 'superadmin') as Account;
  // The list on the screen has the same order as this one, so the position of the waiting payout
  // also picks its button.
  const payouts = payoutsFor(superadmin, world);
  const waiting = payouts.findIndex(({ status }) => status === 'AWAITING_APPROVAL');
  await press('View payout', waiting);
  await press('Approve payout');
  // Who gets the money.
  expect(screen.getByText(new RegExp(payouts[waiting]?.beneficiaryId ?? '-'))).toBeTruthy();
  return payouts[waiting]?.id;
}

test('a payout whose approval got no answer is approved once, however often it is confirmed', async () => {
  await askToApprove();
  // The read before the approval still arrives.
  planFault(world, { path: PATH, method: 'GET', kind: 'slow', delayMs: 0 });
  // Planned after the slow read, so that one is served first and the drops hit the reads that come
  // after the approval.
  loseAnswer();
  await press('Confirm');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  world.faults.length = 0;
  await press('Confirm');
  expect(screen.getByText(/^Request recorded/)).toBeTruthy();
  // The first confirmation did reach the server. A second entry here would mean that the payout
  // was approved twice.
  expect(world.gateway.audit).toHaveLength(1);
});

test('a payout that has failed after an approval without an answer is sent once more', async () => {
  const payoutId = await askToApprove();
  planFault(world, { path: PATH, method: 'GET', kind: 'slow', delayMs: 0 });
  loseAnswer();
  await press('Confirm');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  // The provider could not send it, so it can be approved again.
  world.faults.length = 0;
  world.settlements.clear();
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  // Starts from a genuine answer and changes one status in it, so the altered record still passes
  // the app's schema.
  const { body } = await colleague(`GET ${PATH}`);
  for (const payout of body.payouts) if (payout.id === payoutId) payout.status = 'FAILED';
  // Despite its name, a `refuse` with status 200 delivers the given body. The next 99 reads
  // therefore show the payout as failed.
  planFault(world, { path: PATH, method: 'GET', kind: 'refuse', status: 200, next: 99, body });
  // Makes the open screen read again without a press. Until then the sheet knows only the older
  // status and could not offer a new approval.
  await act(() => readAgainAfterMessage(false));
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await press('Confirm');
  // Two entries are right here: the approval whose answer was lost, and the one after the failure.
  expect(world.gateway.audit).toHaveLength(2);
});

// Without a body the app shows its own general text. A message from the server takes precedence
// over it.
test.each([
  [undefined, /^The operation is blocked/],
  [{ message: 'Somebody else has to approve this, too.' }, 'Somebody else has to approve this, too.'],
])(
  'a connection that the provider refuses does not read as requested, though the record lists it: %j',
  async (body, reason) => {
    await openSection('Connection');
    await press('Request wallet connection');
    const at = world.clock.text();
    // The record gains a new connection although the request is refused. Its status `BLOCKED`
    // keeps it from counting as proof that the command was carried out.
    world.gateway.connections.unshift({ id: 'refused', status: 'BLOCKED', createdAt: at, expiresAt: at });
    planFault(world, { path: PATH, method: 'POST', kind: 'refuse', status: 409, body });
    await press('Confirm');
    expect(screen.getByText(reason)).toBeTruthy();
  },
);

test('a payout that has left the records cannot be approved unseen', async () => {
  await askToApprove();
  // Payouts are derived from the orders, so this removes them on the server while the open sheet
  // still shows the old one. The read on confirming finds nothing to approve, and nothing is sent.
  world.orders = [];
  await press('Confirm');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();
  expect(world.gateway.audit).toHaveLength(0);
});

test('an emergency stop without an answer stops the wallet again after a colleague has connected it', async () => {
  await openSection('Security');
  await press('Emergency stop');
  loseAnswer();
  await press('Confirm');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  // Connecting the wallet lifts the stop on the server. The app cannot see this, since its reads
  // are still being dropped.
  await colleague(`POST ${PATH}`, { action: 'REQUEST_CONNECTION', idempotencyKey: 'gateway:of-a-colleague' });
  expect(world.gateway.isStopped).toBe(false);
  // The earlier stop must not count as done: with no fresh record to prove it, the command has to
  // go out again.
  await press('Confirm');
  expect(world.gateway.isStopped).toBe(true);
  // Payments and payouts each have a line. Both still come from the record before the stop,
  // because no read has arrived since.
  expect(screen.getAllByText('Not stopped')).toHaveLength(2);
  world.faults.length = 0;
  // Nothing is pressed here. Time alone brings the next read, and both lines change with it.
  await act(() => jest.advanceTimersByTimeAsync(61_000));
  await settle();
  expect(screen.getAllByText('Stopped')).toHaveLength(2);
});

test('a confirmation that is left open hears that a colleague has approved the payout', async () => {
  const payoutId = await askToApprove();
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  await colleague(`POST ${PATH}`, { action: 'APPROVE_PAYOUT', payoutId, idempotencyKey: 'gateway:of-a-colleague' });
  // Enough time for the console to read again by itself while the sheet is open.
  await act(() => jest.advanceTimersByTimeAsync(31_000));
  await settle();
  expect(screen.getByText(/^This was already approved or voided/)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();
});

test('a payout that a colleague has approved meanwhile is not approved again', async () => {
  const payoutId = await askToApprove();
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  const approval = { action: 'APPROVE_PAYOUT', payoutId, idempotencyKey: 'gateway:of-a-colleague' };
  expect(await colleague(`POST ${PATH}`, approval)).toMatchObject({ status: 200 });
  // Unlike in the test before, no time has passed, so the sheet still offers the approval. It is
  // the fresh read on confirming that differs from the terms on view and stops the command.
  await press('Confirm');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  // The single entry is the colleague's.
  expect(world.gateway.audit).toHaveLength(1);
});

test('an unmatched transfer shows in its review what it is, and keeps the decision that a colleague has made meanwhile', async () => {
  await openSection('Incoming');
  await press('Review unmatched transfer');
  // Once in the list and once in the review, where the amount is repeated as well.
  expect(screen.getAllByText('TX-STRAY')).toHaveLength(2);
  expect(screen.getAllByText(/82,500/)).toHaveLength(2);
  await fireEvent.changeText(screen.getByLabelText(/^Review reason/), 'Not ours at all');
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  const review = {
    action: 'REVIEW_INCOMING_EXCEPTION',
    incomingId: 'incoming-stray',
    decision: 'ESCALATE_OWNERSHIP',
    reason: 'The payer has called',
    idempotencyKey: 'gateway:of-a-colleague',
  };
  expect(await colleague(`POST ${PATH}`, review)).toMatchObject({ status: 200 });
  // The review was opened before the colleague decided. Sending it now would overwrite that
  // decision, so it is withheld and the button is disabled.
  await press('Record review');
  expect(screen.getByText(/^This transfer was decided or matched meanwhile/)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Record review' })).toBeDisabled();
  expect(world.gateway.strayTransfers).toMatchObject([{ matchReason: 'ESCALATE_OWNERSHIP' }]);
});

test('a transfer is found by the reference that its customer reads out', async () => {
  await openSection('Incoming');
  const [payment] = allPayments(world).filter(({ verifiedAt }) => verifiedAt);
  if (!payment) throw new Error('Nobody has paid.');
  await fireEvent.changeText(screen.getByLabelText('Search transaction or payment reference'), referenceOf(payment));
  // Exactly one row may be left. A transfer is named after the last eight characters of its
  // payment's id: an id that ends in `0a1b2c3d` is listed as `TX-0A1B2C3D`.
  expect(screen.getAllByText(/^TX-/).map((shown) => shown.props.children)).toEqual([
    `TX-${payment.id.slice(-8).toUpperCase()}`,
  ]);
});

test("a superadmin's own decision about a transfer is not called somebody else's while it is being sent", async () => {
  await openSection('Incoming');
  await press('Review unmatched transfer');
  await fireEvent.changeText(screen.getByLabelText(/^Review reason/), 'Not ours at all');
  // The decision arrives, but its answer is lost. The next read shows it, and the last one takes long.
  planFault(world, { path: PATH, method: 'POST', kind: 'dropAnswer' });
  planFault(world, { path: PATH, method: 'GET', kind: 'slow', delayMs: 0, next: 2 });
  // Holds the read after those two until `answer()` is called, which keeps the review in the state
  // of being sent while the test looks at it.
  const answer = holdBack(world, PATH, 'GET');
  await press('Record review');
  // The decision must already have come back with the record. Otherwise the missing error below
  // would prove nothing.
  expect(screen.getAllByText('Request payment reference evidence').length).toBeGreaterThan(2);
  expect(screen.queryByText(/decided or matched meanwhile/)).toBeNull();
  answer();
  await settle();
  expect(screen.getByText(/^Request recorded/)).toBeTruthy();
});

test('the error of a hold disappears when its sheet is closed', async () => {
  await openSection('Security');
  await press('Place financial hold');
  // No record has this reference, so the server refuses the hold.
  await fireEvent.changeText(screen.getByLabelText('Existing record reference'), 'nothing');
  await fireEvent.changeText(screen.getByLabelText('Review reason (up to 160 characters)'), 'Asked twice');
  await press('Place financial hold', -1);
  const refusal = /^The server could not confirm this hold operation/;
  expect(screen.getByText(refusal)).toBeTruthy();
  await press('Close');
  expect(screen.queryByText(refusal)).toBeNull();
});

test('a hold whose answer was lost is placed once, also when the button is pressed again after the hold has appeared in the list', async () => {
  await openSection('Security');
  await press('Place financial hold');
  const [payment] = allPayments(world);
  // Writes the id as an Arabic keyboard would, with 7 becoming ٧. The hold has to find its payment
  // nevertheless.
  const inArabic = payment?.id.replace(/\d/g, (digit) => '٠١٢٣٤٥٦٧٨٩'.charAt(Number(digit))) ?? '';
  await fireEvent.changeText(screen.getByLabelText('Existing record reference'), inArabic);
  await fireEvent.changeText(screen.getByLabelText('Review reason (up to 160 characters)'), 'Asked twice');
  planFault(world, { path: PATH, method: 'POST', kind: 'dropAnswer' });
  // Only one read is lost, so a later one lists the hold while the sheet still says that it is not
  // confirmed.
  planFault(world, { path: PATH, method: 'GET', kind: 'drop' });
  await press('Place financial hold', -1);
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  expect(screen.getByText('Asked twice')).toBeTruthy();
  // The hold in the list now answers for the lost reply, so this press closes the sheet as a
  // success without placing a second one.
  await press('Place financial hold', -1);
  expect(screen.queryByLabelText('Existing record reference')).toBeNull();
  expect(screen.getByText('The financial hold was placed.')).toBeTruthy();
  expect(world.gateway.holds).toHaveLength(1);
});

test('a change of the wallet does not put back what a colleague has changed meanwhile', async () => {
  await openSection('Central wallet');
  await press('Configure wallet');
  await fireEvent.changeText(screen.getByLabelText('Wallet nickname'), 'Main wallet');
  await fireEvent.changeText(screen.getByLabelText('Ownership evidence reference'), 'DOC-1');
  // Changes the wallet on the server after the sheet was filled, both in a field that the user has
  // edited and in one that the user left alone.
  Object.assign(world.gateway.wallet, { nickname: 'NOLTO 2', receivingIdentifier: 'new-account' });
  await press('Save for verification');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  // Names the colleague's value first and the user's own second, so that the next press is an
  // informed one.
  expect(screen.getByText('Wallet nickname: NOLTO 2 → Main wallet')).toBeTruthy();
  expect(world.gateway.audit).toHaveLength(0);
  await press('Save for verification');
  // The edited field wins, while the untouched one keeps the colleague's value and not the older
  // one with which the sheet was opened.
  expect(world.gateway.wallet).toMatchObject({ nickname: 'Main wallet', receivingIdentifier: 'new-account' });
});

test('the wallet keeps its QR code when its number is pasted from a message, and loses it with another number', async () => {
  const receivingQrUrl = 'https://wallet.example/code.png';
  Object.assign(world.gateway.wallet, { receivingIdentifier: '0944 555', receivingQrUrl });
  await openSection('Central wallet');
  await press('Configure wallet');
  const number = screen.getByLabelText('Receiving identifier');
  // The pasted text lacks the space and is wrapped in two invisible direction marks, U+2066 and
  // U+2069. Neither makes it another number.
  await fireEvent.changeText(number, '\u20660944555\u2069');
  expect(screen.getByDisplayValue(receivingQrUrl)).toBeTruthy();
  // The last digit differs, so the QR code would lead payers to another account than the number
  // says.
  await fireEvent.changeText(number, '0944 556');
  expect(screen.queryByDisplayValue(receivingQrUrl)).toBeNull();
});

test.each([
  ['has no QR code', { receivingQrUrl: null }, false, [6]],
  ['was stopped', {}, true, [3, 4, 5]],
])('a wallet that %s names what is missing, and nothing else', async (_, change, isStopped, missing) => {
  Object.assign(world.gateway.wallet, change);
  world.gateway.isStopped = isStopped;
  await openSection('Overview');
  await press(/^Integration readiness · Pending/);
  expect(screen.getByText('Public receiving QR')).toBeTruthy();
  const rows = screen.getAllByText(/^(Ready|Pending)$/).map(({ props }) => props.children);
  // Keeps the positions of the pending rows, counted from 0: Ready, Pending, Pending would give
  // `[1, 2]`. A row that is pending without reason fails the test just as a missing one does.
  expect(rows.flatMap((word, row) => (word === 'Pending' ? row : []))).toEqual(missing);
});

test('the ways to pay that a colleague has allowed meanwhile are replaced only once they have been seen', async () => {
  await openSection('Security');
  await press('Edit allowed modes');
  const [{ id: tenantId } = { id: '' }] = world.tenants;
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  const change = { action: 'SET_TENANT_POLICY', tenantId, allowedModes: ['FULL_SHAM_CASH'] };
  await colleague(`POST ${PATH}`, { ...change, idempotencyKey: 'gateway:of-a-colleague' });
  // Looked up anew at each call, since a change may replace the stored policy.
  const allowed = () => world.gateway.policies.get(tenantId)?.allowedModes;
  // The colleague's choice reaches the screen, but the open form was started from the older one.
  // The first save must therefore only point out the difference, and the second may replace it.
  await act(() => readAgainAfterMessage(false));
  await press('Save allowed modes');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  expect(allowed()).toEqual(['FULL_SHAM_CASH']);
  await press('Save allowed modes');
  expect(allowed()).toHaveLength(2);
});

test('limits that could not be sent stay in the fields, and can be sent once the server is reachable', async () => {
  await openSection('Security');
  const most = () => screen.getByLabelText('Maximum per payout (SYP)');
  await fireEvent.changeText(most(), '٣٠٠٠٠٠٠٠');
  // Names no method, so it hits whichever two calls come next, reads and commands alike.
  planFault(world, { path: PATH, kind: 'drop', next: 2 });
  await press('Save security policy');
  expect(screen.getByText(/^This was not sent/)).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(31_000));
  await settle();
  await press('Save security policy');
  // The amount was typed in Arabic digits and is stored in minor units: 30000000 times 100 is
  // 3000000000. The field then shows the saved value with its two decimals.
  expect(world.gateway.wallet.securityPolicy).toMatchObject({
    currencyLimits: { SYP: { maxPayoutMinor: '3000000000' } },
  });
  expect(most().props.value).toBe('30000000.00');
});

test("limits rest until what was saved is on view, and so the own change is never called a colleague's", async () => {
  await openSection('Security');
  const most = () => screen.getByLabelText('Maximum per payout (SYP)');
  await fireEvent.changeText(most(), '30000000');
  // The read before the command still arrives.
  planFault(world, { path: PATH, method: 'GET', kind: 'slow', delayMs: 0 });
  // Keeps back the read after the command, so the server has the new limits while the screen still
  // shows the record with the old ones.
  const answer = holdBack(world, PATH, 'GET');
  await press('Save security policy');
  expect(world.gateway.audit).toHaveLength(1);
  // If it could be edited now, the arrival of the user's own limits would look like a change by
  // somebody else.
  expect(most()).toBeDisabled();
  answer();
  await settle();
  expect(most()).toBeEnabled();
  await fireEvent.changeText(most(), '20000000');
  expect(screen.queryByText(/^A colleague has saved/)).toBeNull();
  await press('Save security policy');
  expect(world.gateway.audit).toHaveLength(2);
});

test("limits and modes that the user has saved are never called a colleague's, also if every read after them is lost", async () => {
  await openSection('Security');
  const save = async (button: string) => {
    // The read before the command still arrives.
    planFault(world, { path: PATH, method: 'GET', kind: 'slow', delayMs: 0 });
    // Both reads after the command are lost, so the only proof of success is the answer to the
    // command itself.
    planFault(world, { path: PATH, method: 'GET', kind: 'drop', next: 2 });
    await press(button);
    expect(screen.getByText(/^Request recorded/)).toBeTruthy();
  };
  // The second value is saved on top of a first one that no read after its command has confirmed.
  // The form has to remember what it sent, or it would take its own change for a colleague's.
  for (const most of ['30000000', '20000000']) {
    await fireEvent.changeText(screen.getByLabelText('Maximum per payout (SYP)'), most);
    await save('Save security policy');
  }
  await press('Edit allowed modes');
  for (const modes of ['Products and delivery electronically', 'Both modes']) {
    await press(/^Allowed collection modes/);
    await press(modes);
    await save('Save allowed modes');
  }
  // Two saves of limits and two of modes, none of them held back or repeated.
  expect(world.gateway.audit).toHaveLength(4);
});

test('whoever opens a section reads what a colleague has done, although the screen has been open before', async () => {
  await openSection('Refunds');
  const colleague = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  const hold = { action: 'PLACE_HOLD', entityType: 'ORDER', entityId: world.orders[0]?.id, reason: 'Asked twice' };
  expect(await colleague(`POST ${PATH}`, hold)).toMatchObject({ status: 200 });
  // Changing the section is the only thing that happens after the colleague's hold, so opening it
  // must cause the read that shows the hold.
  await press(/^Explore your financial workspace/);
  await press('Security');
  expect(screen.getByText('Asked twice')).toBeTruthy();
  await press('Review hold release');
  // In the list and where the hold is released.
  expect(screen.getAllByText('Asked twice')).toHaveLength(2);
});

test('a failed read of the wallet stops nobody, least of all who has to stop the wallet', async () => {
  await openSection('Security');
  // Covers the refresh and the reads around the stop, so the command has to go out without a fresh
  // record.
  planFault(world, { path: PATH, method: 'GET', kind: 'refuse', next: 5 });
  await press('Refresh financial records');
  expect(screen.getByRole('button', { name: 'Place financial hold' })).toBeEnabled();
  await press('Emergency stop');
  await press('Confirm');
  expect(world.gateway.isStopped).toBe(true);
});
