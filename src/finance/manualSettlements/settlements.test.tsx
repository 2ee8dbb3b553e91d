/*
 * Drives the manual settlement screens as a user would, against a sandbox server whose state the
 * tests can read and change. Helpers connect the sandbox, sign in, render a route and bring a
 * statement to the point where a report can be typed. Lost answers, delays and prepared bodies are
 * queued on `world` before the press that sends the request, since a request already sent is past
 * them. Afterwards a test compares what the server holds in `world.settlements` with what the
 * screen says, because the recurring risk is a transfer that is recorded twice or not at all.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { resetSessionQueries } from '@/core/queryCache';
import { forgetUnansweredCommands } from '@/core/runCommand';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { answer, confirmAll, settlementOf, statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack, person } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { ManualSettlementHub, useOpenStatement } from './ManualSettlementHub';
import { planTime } from './planTime';

// Jest moves these mocks above the imports, so the screens get them when they load. Whoever
// attaches a proof picks the same PDF slip without a system dialog.
jest.mock('@/platform/documents', () => ({
  pickDocument: async () => ({ uri: 'file:///cache/slip', name: 'slip.pdf', type: 'application/pdf' }),
}));
jest.mock('@/platform/files', () => ({ files: { remove: jest.fn() } }));
// The picked uri points to nothing on the test machine, so the form gets a small file made in
// memory. Name and type are kept from the picked document; the content is the same for each
// upload.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: { name: string; type: string }) =>
    form.append(field, new File(['%PDF-1.4'], name, { type })),
}));

// Fake timers have to be in place before a screen is rendered, so that its delays and repeated
// reads run on the clock that tests advance by 6, 10, 20 or 31 seconds without waiting.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Throws when no button or more than one has this name. A string has to match the whole label, so
 * names that occur twice go through `openFirst` or a pattern.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name });

/**
 * Waits until the button is enabled, since a press on a disabled one does nothing and the test
 * would go on as if it had been sent. Under fake timers `waitFor` moves the clock itself, so a
 * button that is disabled for a while can become pressable here. One that stays disabled makes the
 * test fail. `settle` then lets the requests and renders that follow the press finish.
 */
async function press(name: string | RegExp) {
  await waitFor(() => expect(button(name)).toBeEnabled());
  await fireEvent.press(button(name));
  await settle();
}

/**
 * For names that several buttons match, such as one per statement of the same store.
 * `getAllByRole` throws when there is none, so the check of `first` does not hide a missing
 * button.
 */
async function openFirst(name: RegExp) {
  const [first] = screen.getAllByRole('button', { name });
  if (first) await fireEvent.press(first);
  await settle();
}

/**
 * Replaces the whole text of the field, as opposed to adding to it.
 */
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/**
 * The base for planned faults, for a colleague's direct requests and for counting reads. A fault
 * planned for this path also meets the reads of single statements below it.
 */
const path = '/api/finance/v2/manual-settlements';

/** Opens a statement that the operator has to pay to a store. */
async function openStatement() {
  // The sandbox has to be connected before signing in, because signing in already talks to the
  // server. The statement is prepared at the end, as the form for reporting a transfer appears
  // only after that. The sandbox is returned so that tests can plan faults and act as other
  // people.
  const sandbox = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settle': () => <ManualSettlementHub /> }, { initialUrl: '/settle' });
  await openFirst(/Open financial details store-yasmin/);
  await press('Prepare statement');
  return sandbox;
}

/** Reads the opened statement again. The list behind it has such a button, too. */
async function refresh() {
  // The opened statement comes after the list in the rendered tree, so its button is the last one.
  // After a statement has been closed, the last one is the list's own.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Refresh' }).at(-1) as never);
  await settle();
}

/**
 * The default amount is typed in Arabic digits with the Arabic decimal sign: 100.5 pounds, which
 * has to reach the server as 10050 minor units. Cash needs no receiving account, so these three
 * steps complete the form.
 */
async function fillReport(amount = '١٠٠٫٥', reference = 'R-1') {
  await press('Cash');
  await type('Transfer amount (SYP)', amount);
  await type('External transfer / cash handover reference', reference);
}

/** Sends the report that has been filled in. Its answer and the reads after it are lost. */
async function sendWithoutAnswer(world: World) {
  // With `dropAnswer` the server still records the transfer and only the reply is lost, so the app
  // cannot tell whether it went through.
  planFault(world, { path: `${path}/transfers`, kind: 'dropAnswer' });
  // The read before the report still arrives.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
  // Faults for the same path are used up in the order in which they were planned. The harmless one
  // above takes the first read, and the next nine reads fail, so the history cannot reveal to the
  // app that the transfer has arrived.
  planFault(world, { path, method: 'GET', kind: 'drop', next: 9 });
  await press('Report transfer · awaiting receipt');
  await waitFor(() => screen.getByText(/^Not confirmed/));
}

/**
 * The amount of 100 pounds is stored as 10000 minor units. The reason has 17 characters, above the
 * minimum of 8 that the label names.
 */
async function planForTomorrow() {
  await type('Planned amount (SYP)', '100');
  await press('Tomorrow');
  await type('Plan / cancellation reason (at least 8 characters)', 'After the weekend');
  await press('Save plan');
}

// The danger is in the steps between the two tries: saving another command and editing the
// reference must not make the app forget that a report is still unanswered. The second press has
// to lead to the first report, not to a new one.
test('a transfer whose answer is lost is reported once, also when a plan is saved and the reference changed before the next try', async () => {
  const { world } = await openStatement();
  await fillReport();
  await sendWithoutAnswer(world);
  // Emptying the list ends the faults that are still queued, here the rest of the nine failing
  // reads. From here on the sandbox answers normally.
  world.faults.length = 0;
  await press('Settlement schedule & history');
  await planForTomorrow();
  await waitFor(() => screen.getByText('Plan recorded. No funds moved or reserved.'));
  await type('External transfer / cash handover reference', 'R-1 again');
  await press('Report transfer · awaiting receipt');
  await waitFor(() => screen.getByText(/^This had been done already/));

  const [settlement] = world.settlements.values();
  // One entry with the old reference shows that "R-1 again" was not sent as a transfer of its own.
  expect(settlement?.transfers.map(({ amountMinor, reference }) => [amountMinor, reference])).toEqual([[10050, 'R-1']]);
  // The form has been cleared: otherwise another press would report the transfer a second time.
  await press('Report transfer · awaiting receipt');
  screen.getByText('Enter the amount that you have transferred.');
  expect(settlement?.transfers).toHaveLength(1);
});

// Cash is not chosen here, so an account is required. The messages come one at a time: first for
// the amount, then for the account, and nothing is sent until both are there.
test('whoever reports a transfer reads what is missing, and that it was sent, also when the line dies right after it', async () => {
  const { world } = await openStatement();
  const send = () => press('Report transfer · awaiting receipt');
  await type('External transfer / cash handover reference', 'R-1');
  await send();
  screen.getByText('Enter the amount that you have transferred.');
  await type('Transfer amount (SYP)', '100');
  await send();
  screen.getByText('Choose the account to which you have transferred it.');
  await press(/محفظة الياسمين/);
  // The reads before the report still arrive.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
  // Unlike in `sendWithoutAnswer`, the report itself is answered. Just the reads after it fail, so
  // the success has to be told from that answer alone.
  planFault(world, { path, method: 'GET', kind: 'drop', next: 9 });
  await send();
  // Ten seconds give the failing reads time to be repeated. The message has to outlast them.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  screen.getByText('Reported; awaiting actual recipient receipt.');
  const [settlement] = world.settlements.values();
  expect(settlement?.transfers).toHaveLength(1);
  world.faults.length = 0;
  const [transfer] = settlement?.transfers ?? [];
  // The recipient answers directly in the sandbox, so the app learns of it by the refresh. The
  // message about waiting for receipt must then go, as it would no longer be true.
  if (transfer) answer(transfer, 'RECIPIENT_CONFIRMED', world.clock.text(), '');
  await refresh();
  expect(screen.queryByText('Reported; awaiting actual recipient receipt.')).toBeNull();
});

// The colleague's report has the same amount, method and reference, but it does not come from this
// phone. The app therefore must not take it for its own, nor silently add a second one.
test('a transfer that a colleague has reported meanwhile is reported again only once that has been seen', async () => {
  const sandbox = await openStatement();
  await fillReport();
  const [statementId = ''] = sandbox.world.settlements.keys();
  const colleague = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const { status } = await colleague(`POST ${path}/transfers`, {
    allocations: [{ statementId, amountMinor: '10050' }],
    currency: 'SYP',
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    paymentReference: 'R-1',
    idempotencyKey: 'report:of-a-colleague',
  });
  expect(status).toBe(201);
  const reports = () => sandbox.world.settlements.get(statementId)?.transfers;
  // The screen still shows the state before the colleague's report. The press finds the new entry,
  // shows it and sends nothing, so the count stays at 1.
  await press('Report transfer · awaiting receipt');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  expect(screen.getByText(/^\W?R-1\W?$/)).toBeTruthy();
  expect(reports()).toHaveLength(1);
  expect(button('Report transfer · awaiting receipt')).toBeDisabled();
  // The button was disabled a moment ago, and `press` waits until it can be used again. This
  // second, deliberate press does send, and the count goes from 1 to 2.
  await press('Report transfer · awaiting receipt');
  expect(reports()).toHaveLength(2);
});

// The second row also drops what the app remembers of unanswered commands, as a restart would. The
// transfer then has to be recognised without that memory.
test.each([
  ['in a new form', () => {}],
  ['after the app was closed', forgetUnansweredCommands],
])(
  'a transfer that is reported anew %s, without its slip and its place, because an answer was lost, is there once',
  async (_, leave) => {
    const { world } = await openStatement();
    await fillReport();
    await type('Handover location (optional)', 'At the office');
    await press('Attach private proof (optional)');
    await waitFor(() => screen.getByText('Private attachment saved; unverified.'));
    await sendWithoutAnswer(world);
    await press('Close');
    leave();
    await openFirst(/Open financial details store-yasmin/);
    world.faults.length = 0;
    // The same amount, method and reference as before, but neither place nor slip. These
    // differences must not make it count as another transfer.
    await fillReport();
    await press('Report transfer · awaiting receipt');
    await waitFor(() => screen.getByText('Reported; awaiting actual recipient receipt.'));

    const [settlement] = world.settlements.values();
    expect(settlement?.transfers).toHaveLength(1);
  },
);

// Two transfers of 100.50 pounds are meant here, so recognising a repeated report must not go so
// far as to swallow the second. The rows differ in when the app learns that the first has arrived:
// on reopening, on reopening with the next one already typed, or not before the next press.
test.each([
  ['the history shows it', { isShown: true, isTypedBefore: false }],
  ['the next one was typed before that, and pressed without a connection', { isShown: true, isTypedBefore: true }],
  ['the history shows it only after the press', { isShown: false, isTypedBefore: false }],
])('the answer to a transfer is lost, and %s: the next one is reported, too', async (_, { isShown, isTypedBefore }) => {
  const { world } = await openStatement();
  await fillReport();
  await press('Attach private proof (optional)');
  await sendWithoutAnswer(world);
  const reportNext = async () => {
    // Of the same amount: only the reference tells it from the first.
    await fillReport('100.5', 'R-2');
    await press('Report transfer · awaiting receipt');
  };
  // The faults are still active, so this press cannot get through. It leaves R-2 in the form as
  // something not yet sent.
  if (isTypedBefore) await reportNext();
  await press('Close');
  // Lifting the faults before reopening lets the history load with R-1 in it. Otherwise the
  // reopened statement is read while the reads still fail, and they are lifted just after.
  if (isShown) world.faults.length = 0;
  await openFirst(/Open financial details store-yasmin/);
  world.faults.length = 0;
  const reference = screen.getByLabelText('External transfer / cash handover reference');
  // What was typed last is kept: R-2. Otherwise the field is empty once the history has shown R-1,
  // and still holds R-1 while its fate is unknown.
  expect(reference).toHaveDisplayValue(isTypedBefore ? 'R-2' : isShown ? '' : 'R-1');
  if (!isTypedBefore) await reportNext();
  if (!isShown) {
    // The user may have meant to correct the first one.
    screen.getByText(/^This has changed meanwhile/);
    screen.getByText(/^\W?R-1\W?$/);
  }
  // In the second row the earlier press failed for lack of a connection; in the third it was
  // stopped to show R-1. Both need one more press. In the first row `reportNext` has already sent
  // R-2.
  if (isTypedBefore || !isShown) await press('Report transfer · awaiting receipt');

  const [settlement] = world.settlements.values();
  // The slip was attached to the first transfer and has to stay with it. A proof on R-2 would
  // vouch for the wrong payment.
  expect(settlement?.transfers).toMatchObject([
    { reference: 'R-1', proofReference: expect.any(String) },
    { reference: 'R-2', proofReference: undefined },
  ]);
});

// The report is tried twice: the first request is lost on its way, and the second arrives but its
// answer is lost. The form may be emptied only when the history proves that the transfer is there.
test('a transfer that is sent again after coming back leaves the form once the history shows it, and the next one can be reported', async () => {
  const { world } = await openStatement();
  await fillReport();
  planFault(world, { path: `${path}/transfers`, kind: 'drop' });
  await press('Report transfer · awaiting receipt');
  await press('Close');
  await openFirst(/Open financial details store-yasmin/);
  // The read that looks for the first report still arrives.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
  // Two harmless reads are now queued ahead of the nine failing ones: the one planned above, and
  // the one that this helper plans for the read before the report.
  await sendWithoutAnswer(world);
  world.faults.length = 0;
  // Gives the screen time to read the history again now that the faults are gone. Without it the
  // form would still hold R-1 when the next transfer is typed.
  await act(() => jest.advanceTimersByTimeAsync(6000));
  await settle();
  await fillReport('50', 'R-2');
  await press('Report transfer · awaiting receipt');
  const [settlement] = world.settlements.values();
  expect(settlement?.transfers.map(({ reference }) => reference)).toEqual(['R-1', 'R-2']);
});

// Upload and report are both under way at once, and either may finish first. In both orders the
// form has to end up empty, with one transfer on the server.
test.each([
  ['while', true],
  ['after', false],
])('a slip that arrives %s its transfer is reported leaves nothing to report again', async (_, isEarlier) => {
  const { world } = await openStatement();
  await fillReport();
  const [statementId = ''] = world.settlements.keys();
  // The upload stays unanswered until the returned function is called. Closing and reopening the
  // statement meanwhile checks that a slip arriving late does not bring the old form back.
  const finishUpload = holdBack(world, `${path}/${statementId}/proof`);
  await press('Attach private proof (optional)');
  await press('Close');
  await openFirst(/Open financial details store-yasmin/);
  const answerReport = holdBack(world, `${path}/transfers`);
  await press('Report transfer · awaiting receipt');
  // The order of release is the whole difference between the two rows. `settle` after each one
  // lets the app deal with the first answer before the second arrives.
  for (const answer of isEarlier ? [finishUpload, answerReport] : [answerReport, finishUpload]) {
    answer();
    await settle();
  }
  expect(world.settlements.get(statementId)?.transfers).toHaveLength(1);
  expect(screen.getByLabelText('External transfer / cash handover reference')).toHaveDisplayValue('');
  // It must not go with the next transfer.
  expect(screen.queryByText('Private attachment saved; unverified.')).toBeNull();
});

// The debt is settled in the sandbox behind the app's back, so the form is still on screen when
// the report is sent. The refusal also makes the form disappear, and the message must not
// disappear with it.
test('a report that is refused because all has been paid meanwhile does not vanish without a word', async () => {
  const { world } = await openStatement();
  await fillReport();
  const [statementId = ''] = world.settlements.keys();
  const statement = statementsOf(world, 'store-yasmin').find(({ id }) => id === statementId);
  if (!statement) throw new Error('There is no statement.');
  const paid = { method: 'CASH_HANDOVER', receivingAccountId: null, reference: 'All', createdAt: '' } as const;
  settlementOf(world, statement).transfers.push({ ...paid, id: 'all', amountMinor: statement.due });
  confirmAll(world, statement);
  await press('Report transfer · awaiting receipt');
  await waitFor(() => expect(screen.queryByText('Report an external transfer')).toBeNull());
  screen.getByText(/^Action rejected/);
});

// A 409 with this code is about the reference. It has to be explained by the settlement's own
// text, not by the shared message that something has changed meanwhile.
test('an operator whose report the server refuses with a conflict reads what to check', async () => {
  const { world } = await openStatement();
  await fillReport();
  planFault(world, { path: `${path}/transfers`, kind: 'refuse', status: 409, body: { code: 'REFERENCE_CONFLICT' } });
  await press('Report transfer · awaiting receipt');
  screen.getByText(/^Action rejected.* reference/);
});

// After a dispute the server may or may not go on counting the transfer as reported. In both cases
// the payer is told to look for the money first, and can still report it again.
test.each([
  ['no longer counts', false],
  ['still counts', true],
])(
  'a payer who has reported everything is not led to send it again, and reports a disputed transfer once more when it was found, where the server %s it as reported',
  async (_, isCounted) => {
    const sandbox = await openStatement();
    const { world } = sandbox;
    const [statementId = ''] = world.settlements.keys();
    const due = statementsOf(world, 'store-yasmin').find(({ id }) => id === statementId)?.due ?? 0;
    // `due` is in minor units and the form takes pounds, so a debt of 70000 is typed as 700. With
    // the whole debt reported, nothing is left to transfer and the form disappears.
    await fillReport(String(due / 100));
    await press('Report transfer · awaiting receipt');
    screen.getByText('Send nothing more before the recipient has answered');
    expect(screen.queryByText('Report an external transfer')).toBeNull();

    const [transfer] = world.settlements.get(statementId)?.transfers ?? [];
    if (transfer) answer(transfer, 'DISPUTED', world.clock.text(), 'A note was missing');
    if (isCounted) {
      const colleague = await person(sandbox, 'tenant', 'TENANT_ADMIN');
      const { body } = await colleague(`GET ${path}/${statementId}`);
      // Takes the true answer for this statement and changes one value, so that the disputed
      // transfer still counts and nothing appears to be open.
      body.position.unreportedMinor = '0';
      // For the refresh, and for the read before the next report.
      planFault(world, { path: `${path}/${statementId}`, kind: 'refuse', status: 200, body, next: 2 });
    }
    await refresh();
    expect(screen.queryByText('Send nothing more before the recipient has answered') !== null).toBe(isCounted);
    screen.getByText(/^Look for it before you send more/);
    // With the transfer, and in the history.
    expect(screen.getAllByText(/A note was missing/)).toHaveLength(2);
    screen.getByRole('button', { name: 'Copy reference: R-1' });
    expect(screen.queryByText(/^Reported; awaiting/)).toBeNull();

    // The money was there after all.
    await fillReport(String(due / 100));
    await press('Report transfer · awaiting receipt');
    // The same reference twice is right here: the first entry is disputed, and the second is a new
    // report of the same money.
    expect(world.settlements.get(statementId)?.transfers.map(({ reference }) => reference)).toEqual(['R-1', 'R-1']);
    expect(screen.queryByText(/^Look for it before you send more/)).toBeNull();
  },
);

// The sandbox statement is one that the operator pays, so sender and recipient are swapped in the
// answers to turn the debt around.
test('an operator to whom a store owes money is not told to transfer it, and confirms what has come', async () => {
  const sandbox = await openStatement();
  const { world } = sandbox;
  await fillReport();
  await press('Report transfer · awaiting receipt');
  const colleague = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const [statementId = ''] = world.settlements.keys();
  const { body } = await colleague(`GET ${path}/${statementId}`);
  const owed = { ...body, sender: { type: 'MERCHANT' }, recipient: { type: 'TENANT' } };
  planFault(world, { path: `${path}/${statementId}`, kind: 'refuse', status: 200, body: owed, next: 9 });
  // The list entry names neither recipient nor position. Who owes whom can therefore be learnt
  // only from the single statement.
  const listed = { id: statementId, status: 'PENDING', currency: 'SYP', merchantId: 'store-yasmin' };
  planFault(world, { path, method: 'GET', kind: 'refuse', status: 200, body: { statements: [listed] }, next: 9 });
  await press('Close');
  await refresh();
  await openFirst(/Open financial details store-yasmin/);
  expect(screen.queryByText('Still to transfer')).toBeNull();
  expect(screen.queryByText('Report an external transfer')).toBeNull();
  await press('Review actual receipt R-1');
  screen.getByText('Recipient review');
});

// The disputed transfer no longer covers the debt, so the whole sum is open again. With 700 pounds
// due, the parts are 100 and 600; once both are reported nothing is open, and the form must be
// gone although three transfers are listed.
test('a payer who has sent a disputed transfer again in two parts is not led to send more', async () => {
  const { world } = await openStatement();
  const [statementId = ''] = world.settlements.keys();
  const due = statementsOf(world, 'store-yasmin').find(({ id }) => id === statementId)?.due ?? 0;
  await fillReport(String(due / 100));
  await press('Report transfer · awaiting receipt');
  const [transfer] = world.settlements.get(statementId)?.transfers ?? [];
  if (transfer) answer(transfer, 'DISPUTED', world.clock.text(), 'Nothing came');
  await refresh();
  for (const [amount, reference] of [
    [100, 'R-2'],
    [due / 100 - 100, 'R-3'],
  ] as const) {
    await fillReport(String(amount), reference);
    await press('Report transfer · awaiting receipt');
  }
  expect(world.settlements.get(statementId)?.transfers).toHaveLength(3);
  expect(screen.queryByText('Report an external transfer')).toBeNull();
});

// The counterpart to the tests in which a repeated report is recorded once. Here the same details
// are typed again, but the recipient has rejected the first transfer, so the old unanswered report
// must not absorb the new one.
test('a transfer whose answer was lost, and which was then said not to have come, can be reported once more', async () => {
  const { world } = await openStatement();
  await fillReport();
  await sendWithoutAnswer(world);
  await press('Close');
  world.faults.length = 0;
  const [settlement] = world.settlements.values();
  const [transfer] = settlement?.transfers ?? [];
  if (transfer) answer(transfer, 'RECIPIENT_REJECTED', world.clock.text(), 'Nothing has come');
  await openFirst(/Open financial details store-yasmin/);
  await fillReport();
  await press('Report transfer · awaiting receipt');
  expect(settlement?.transfers.map(({ reference }) => reference)).toEqual(['R-1', 'R-1']);
});

test('pounds can only be sent to an account in pounds', async () => {
  const { world } = await openStatement();
  const wallet = world.receivingAccounts.find(({ owner }) => owner.id === 'store-yasmin');
  if (!wallet) throw new Error('The store has no wallet.');
  // A copy of the store's wallet that differs in id, currency and name, so the currency is what
  // keeps it off the list.
  world.receivingAccounts.push({ ...wallet, id: 'dollars', currency: 'USD', displayName: 'Dollars' });
  await refresh();
  screen.getByRole('button', { name: /محفظة الياسمين/ });
  expect(screen.queryByRole('button', { name: /Dollars/ })).toBeNull();
  // Changes the sandbox's own account, which leaves the store without any account in pounds.
  wallet.currency = 'USD';
  await refresh();
  screen.getByText(/^No verified receiving account/);
  // It may be the user who has to approve it.
  screen.getByRole('button', { name: 'Receiving accounts' });
});

// The plan is stored although its answer is lost, and the app has to find that out by itself. The
// disabled button then keeps a second press from saving it again.
test('a plan whose answer is lost is saved once, and can be cancelled', async () => {
  const { world } = await openStatement();
  await press('Settlement schedule & history');
  planFault(world, { path: '/api/finance/v2/manual-settlement-schedules', kind: 'dropAnswer' });
  await planForTomorrow();
  await waitFor(() => screen.getByText('Plan recorded. No funds moved or reserved.'));
  expect(button('Save plan')).toBeDisabled();
  await press('Cancel plan');
  await waitFor(() => screen.getByText('Plan cancelled.'));

  const [settlement] = world.settlements.values();
  // `toMatchObject` also compares the length of an array, so this proves that there is exactly one
  // plan: 100 pounds, as 10000 minor units.
  expect(settlement?.plans).toMatchObject([{ amountMinor: 10000, status: 'CANCELLED' }]);
  expect(screen.queryByRole('button', { name: 'Cancel plan' })).toBeNull();
});

/**
 * Statements of drivers have their own path, for the driver as well as for an operator who looks
 * at them with `sourceKind="DRIVER"`.
 */
const receipts = '/api/finance/v2/manual-driver-settlements';

/**
 * A driver fills in the answer to a reported transfer, all but the amount. `other` is the same driver on another phone.
 */
async function reviewAsDriver() {
  const sandbox = connectSandbox();
  // With all orders paid in cash, the wallet pays no part of the statement, and there is only one transfer to confirm.
  for (const order of sandbox.world.orders) order.paymentMethod = 'COD';
  await signIn('driver');
  const hub = () => <ManualSettlementHub recipient sourceKind="DRIVER" />;
  await renderRoutes({ '(driver)/settle': hub }, { initialUrl: '/settle' });
  await waitFor(() => screen.getAllByText(/Pending/));
  // The driver confirms money that has been sent to him, so the statement has to be one that is
  // paid but not yet confirmed.
  const sent = statementsOf(sandbox.world, 'driver-yousef').find(({ stage }) => stage === 'PAID');
  await press(`Open financial details ${sent?.id}`);
  await press(/^Review actual receipt/);
  await type('Receipt basis / rejection or dispute reason (at least 8 characters)', 'Counted at the office');
  await fireEvent.press(screen.getByRole('switch'));

  // `other` and `read` go straight to the server, past the screen under test. `report` is the
  // transfer as it was before the test answers it.
  const other = await person(sandbox, 'driver', 'DRIVER');
  const read = async () => (await other(`GET ${receipts}/${sent?.id}`)).body;
  return { world: sandbox.world, other, read, report: (await read()).transfers[0] };
}

// One pound less blocks the confirmation but not the rejection, since a recipient must be able to
// say that the money did not come. The exact amount is then confirmed with its answer lost, and
// the screen still has to arrive at the confirmed state.
test('the recipient can confirm only exactly the reported amount, which settles the debt', async () => {
  const { world, read, report } = await reviewAsDriver();
  const pounds = report.totalTransferMinor / 100;
  await type('Amount actually received (SYP)', String(pounds - 1));
  expect(button('Confirm actual receipt')).toBeDisabled();
  expect(button('Not received')).toBeEnabled();
  await type('Amount actually received (SYP)', String(pounds));
  planFault(world, { path: `${receipts}/receipts`, kind: 'dropAnswer' });
  await press('Confirm actual receipt');
  await waitFor(() => screen.getByText('Recipient confirmed manually'));
  expect(screen.queryByText('Recipient review')).toBeNull();
  expect((await read()).position).toMatchObject({ outstandingMinor: '0', pendingReportedMinor: '0' });
});

// The screen still offers the review when the other phone has already rejected the transfer. The
// later confirmation must not override that, and the user reads the answer that stands.
test('a recipient who confirms what has been rejected on another phone reads which answer counts', async () => {
  const { other, report } = await reviewAsDriver();
  await type('Amount actually received (SYP)', String(report.totalTransferMinor / 100));
  const { status } = await other(`POST ${receipts}/receipts`, {
    reportId: report.id,
    action: 'REJECT',
    reason: 'Nothing has come',
    actualCurrency: 'SYP',
    actualTotalMinor: report.totalTransferMinor,
    receivingAccountId: report.receivingAccountId ?? null,
    idempotencyKey: 'receipt:of-another-phone',
  });
  expect(status).toBe(200);
  await press('Confirm actual receipt');
  await waitFor(() => screen.getByText('This transfer has been answered already: Receipt rejected'));
  expect(screen.queryByText('Recipient review')).toBeNull();
});

// The first row is valid although typed in Arabic digits. The others each fail for one reason: an
// hour without its leading zero, a day that April does not have, and a moment that has passed.
test.each([
  ['٢٠٢٦-٠٥-٠١', '١٨:٠٠', true],
  ['2026-05-01', '9:30', false],
  ['2026-04-31', '18:00', false],
  ['2026-04-01', '18:00', false],
])('a reminder for %s at %s is possible: %s', (day, time, isPossible) => {
  // Without an offset this is read as local time, just as `planTime` reads what was typed, so the
  // result does not depend on the time zone of the machine.
  const now = new Date('2026-04-20T12:00:00').getTime();
  expect(planTime(day, time, now) !== undefined).toBe(isPossible);
});

test('a statement that the next page repeats is listed once', async () => {
  const { world } = connectSandbox();
  const page = (ids: string[], nextCursor?: string) => ({
    statements: ids.map((id) => ({ id, status: 'PAID', currency: 'SYP' })),
    nextCursor,
  });
  // One fault per page, used up in this order: a and b with a cursor for more, then b and c. The
  // repeated b has to be merged, which leaves three.
  for (const body of [page(['a', 'b'], 'more'), page(['b', 'c'])]) {
    planFault(world, { path, kind: 'refuse', status: 200, body });
  }
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settle': () => <ManualSettlementHub /> }, { initialUrl: '/settle' });
  await press('Load more statements');
  const listed = screen.getAllByRole('button', { name: /^Open financial details/ });
  // The label ends with the id, and these ids have one letter, so the last character is enough to
  // tell them apart.
  expect(listed.map(({ props }) => props.accessibilityLabel.at(-1))).toEqual(['a', 'b', 'c']);
});

// Three answers with the same meaning: the path is unknown, or the code says that it is switched
// off, whichever status comes with it. Nine refusals cover reads that are tried again.
test.each([
  [404, {}],
  [503, { code: 'MANUAL_SETTLEMENTS_DISABLED' }],
  [403, { code: 'MANUAL_SETTLEMENTS_DISABLED' }],
])('an operator whose region does not pay by hand reads so: %i %j', async (status, body) => {
  const { world } = connectSandbox();
  planFault(world, { path: receipts, kind: 'refuse', next: 9, status, body });
  await signIn('tenant');
  const hub = () => <ManualSettlementHub sourceKind="DRIVER" />;
  await renderRoutes({ '(tenant)/settle': hub }, { initialUrl: '/settle' });
  await waitFor(() => screen.getByText('Manual settlements are not enabled for this tenant.'));
});

test('the list says what is still to transfer also where the server tells it only for a single statement', async () => {
  const { world } = connectSandbox();
  const [week] = statementsOf(world, 'driver-yousef').filter(({ stage }) => stage === 'ISSUED');
  if (!week) throw new Error('There is no statement to pay.');
  const settlement = settlementOf(world, week);
  settlement.isPrepared = true;
  settlement.transfers.push({
    id: 'part',
    amountMinor: week.due - 123_00,
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    reference: 'H-1',
    createdAt: world.clock.text(),
  });
  const body = { statements: [{ id: week.id, status: 'PENDING', currency: 'SYP' }] };
  // This one fault is used up by the list, whose entry has no position. The single statement is
  // then answered by the sandbox itself, which is where the 123 pounds come from.
  planFault(world, { path: receipts, kind: 'refuse', status: 200, body });
  await signIn('tenant');
  const hub = () => <ManualSettlementHub sourceKind="DRIVER" />;
  await renderRoutes({ '(tenant)/settle': hub }, { initialUrl: '/settle' });
  await waitFor(() => screen.getByText('Still to transfer'));
  expect(screen.getByText(/123\D*SYP/)).toBeTruthy();
});

// With no recipient in the list, the app has to ask the single statement before it may call the
// sum a debt of the operator. With TENANT the list alone is enough.
test.each([[undefined], ['TENANT']])(
  'the list tells an operator to transfer nothing of what is owed to him, if it names as recipient: %s',
  async (type) => {
    const sandbox = connectSandbox();
    const [week] = statementsOf(sandbox.world, 'store-yasmin').filter(({ stage }) => stage === 'ISSUED');
    if (!week) throw new Error('There is no statement to pay.');
    settlementOf(sandbox.world, week).isPrepared = true;
    const colleague = await person(sandbox, 'tenant', 'TENANT_ADMIN');
    const { body: single } = await colleague(`GET ${path}/${week.id}`);
    const owed = { ...single, recipient: { type: 'TENANT' } };
    // The position still says that money is open, so an app that looked at the amount alone would
    // tell the operator to pay it.
    const listed = { id: week.id, status: 'PENDING', currency: 'SYP', position: single.position, recipient: { type } };
    const answer = { kind: 'refuse', status: 200 } as const;
    planFault(sandbox.world, { ...answer, path: `${path}/${week.id}`, body: owed });
    planFault(sandbox.world, { ...answer, path, body: { statements: [listed] } });
    await signIn('tenant');
    await renderRoutes({ '(tenant)/settle': () => <ManualSettlementHub /> }, { initialUrl: '/settle' });
    await settle();
    // Shows that the list has loaded. Otherwise the missing text below would prove nothing.
    expect(button(`Open financial details ${week.id}`)).toBeOnTheScreen();
    expect(screen.queryByText('Still to transfer')).toBeNull();
  },
);

/** The statements of stores and drivers, on one screen. */
function BothLists() {
  // Both lists share one `opening`, so each knows when a statement is open in the other and can
  // hold back its reads.
  const opening = useOpenStatement();
  return (
    <>
      <ManualSettlementHub opening={opening} />
      <ManualSettlementHub sourceKind="DRIVER" opening={opening} />
    </>
  );
}

// Counts the reads of the statement called "another" in each list. They are 1 and 1 at first and
// stay so while a statement is open, become 2 and 2 on closing because the session was renewed
// meanwhile, and do not rise after a short visit without changes.
test('a statement is not read while another one is open, and afterwards only if it may have changed', async () => {
  const { world } = connectSandbox();
  const [week] = statementsOf(world, 'store-yasmin').filter(({ stage }) => stage === 'ISSUED');
  if (!week) throw new Error('There is no statement to pay.');
  settlementOf(world, week).isPrepared = true;
  const statements = [week.id, 'another'].map((id) => ({ id, status: 'PENDING', currency: 'SYP' }));
  // Both the lists, which do not tell what is still to transfer, and each single statement.
  const body = { statements, currency: 'SYP', position: { unreportedMinor: '700000' }, transfers: [] };
  const paths = [path, '/api/finance/v2/manual-driver-settlements'];
  // Limited to GET, so the report further down is still handled by the sandbox and really
  // recorded.
  for (const one of paths) planFault(world, { path: one, method: 'GET', kind: 'refuse', next: 99, status: 200, body });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settle': BothLists }, { initialUrl: '/settle' });
  await openFirst(new RegExp(week.id));
  await fillReport();
  const reads = (one: string) => world.received.filter((each) => each.path === one).length;
  const readsOfOthers = () => paths.map((one) => reads(`${one}/another`));
  const own = reads(`${path}/${week.id}`);
  await press('Report transfer · awaiting receipt');
  expect(world.settlements.get(week.id)?.transfers).toHaveLength(1);
  // Whoever comes back from the wallet after a while gets a new token, after which all that is on view is read again.
  await act(resetSessionQueries);
  await settle();
  // At least two more reads of the open statement: it is read again after the report and once more
  // after the session was renewed.
  expect(reads(`${path}/${week.id}`)).toBeGreaterThan(own + 1);
  expect(readsOfOthers()).toEqual([1, 1]);
  await press('Close');
  expect(readsOfOthers()).toEqual([2, 2]);
  await openFirst(new RegExp(week.id));
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  await press('Close');
  expect(readsOfOthers()).toEqual([2, 2]);
  // The first such button belongs to the list of stores, so just that count goes up, to 3, while
  // that of the drivers stays at 2.
  await openFirst(/^Refresh$/);
  expect(readsOfOthers()).toEqual([3, 2]);
});

// Each statement has 700000 minor units open, shown as 7,000, so the two of them give two matches.
// While one is open the server's answer changes to nothing owed, and closing it must not bring the
// old sums back.
test.each([
  ['the list tells what is still to transfer', true],
  ['only each statement tells what is still to transfer', false],
])('whoever closes a statement reads what a colleague has paid meanwhile, where %s', async (_, isListed) => {
  const { world } = connectSandbox();
  const statementIs = (unreportedMinor: string) => {
    const position = { unreportedMinor };
    const one = {
      id: 'one',
      status: 'PENDING',
      currency: 'SYP',
      ...(isListed && { recipient: { type: 'MERCHANT' }, position }),
    };
    const body = { statements: [one, { ...one, id: 'other' }], currency: 'SYP', position, transfers: [] };
    // The earlier fault would go on answering many more reads with the old amount, so it is
    // removed before the new one is planned.
    world.faults.length = 0;
    planFault(world, { path, method: 'GET', kind: 'refuse', next: 99, status: 200, body });
  };
  statementIs('700000');
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settle': BothLists }, { initialUrl: '/settle' });
  const owed = () => screen.queryAllByText(/7,000/).length;
  expect(owed()).toBe(2);
  await openFirst(/Open financial details one/);
  statementIs('0');
  // Longer than the 20 seconds of the test before, after which closing caused no new read. Here
  // what was read has become too old to be kept.
  await act(() => jest.advanceTimersByTimeAsync(31_000));
  await press('Close');
  expect(owed()).toBe(0);
});

// Three ways for a server to say that there is nothing yet: no content, a bare null, and a null
// inside an object. None may be taken for an error or a broken statement. The fault applies once,
// so preparing and the reads after it reach the sandbox.
test.each([
  [204, undefined],
  [200, null],
  [200, { statement: null }],
])('a statement can be prepared where the server says by %i %j that it is not', async (status, body) => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settle': () => <ManualSettlementHub /> }, { initialUrl: '/settle' });
  const [week] = statementsOf(world, 'store-yasmin').filter(({ stage }) => stage === 'ISSUED');
  planFault(world, { path: `${path}/${week?.id}`, kind: 'refuse', status, body });
  await openFirst(/Open financial details store-yasmin/);
  await press('Prepare statement');
  await waitFor(() => screen.getByText('Report an external transfer'));
});

test('a member who may only look at the money reads that the right is missing, and settles nothing', async () => {
  const { world } = connectSandbox();
  const member = world.accounts.find(({ id }) => id === 'tenant2');
  // The rights are cut in the sandbox's own account before signing in, so the session starts with
  // them.
  Object.assign(member ?? {}, { permissions: ['view:billing'] });
  await signIn('tenant', { account: 'tenant2' });
  await renderRoutes({ '(tenant)/settle': () => <ManualSettlementHub /> }, { initialUrl: '/settle' });
  await openFirst(/Open financial details store-yasmin/);
  await press('Prepare statement');
  await waitFor(() => screen.getByText('You do not have access to this action.'));
  // The message alone would not prove that the server refused, so the stored settlements are
  // checked as well.
  expect([...world.settlements.values()].some(({ isPrepared }) => isPrepared)).toBe(false);
});
