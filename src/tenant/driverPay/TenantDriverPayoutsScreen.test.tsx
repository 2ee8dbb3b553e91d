/*
 * Drives the operator's payout screen as a user would, against an in-memory sandbox server, and
 * checks above all that no driver is paid twice or unseen. A test opens the screen as one tenant
 * user, lets a colleague call the same server behind its back or plans faults for coming requests,
 * then presses buttons. Results are read both from the screen and from the sandbox's world, as an
 * unconfirmed payment may well have been made. Time is faked, so waiting periods pass only when a
 * test advances them. Faults planned for the same path are used up in order, so they have to be
 * planned right before the requests they are meant for.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { money } from '@/core/money';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { formatMoney } from '@/ui/money/formatMoney';
import { answer, statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack, person } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantDriverPayoutsScreen } from './TenantDriverPayoutsScreen';

// The buttons that wait a second and the reading again after five seconds would otherwise make the
// tests slow and dependent on the machine.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const PAYOUTS = '/api/tenant/driver-payouts';
const BY_HAND = '/api/finance/v2/manual-driver-settlements';

/**
 * The sandbox has to be connected before the sign-in, which already calls the server. The finances
 * are a mere placeholder, needed as a second route to leave for and come back from.
 */
async function openScreen() {
  const sandbox = connectSandbox();
  await signIn('tenant');
  await renderRoutes(
    { '(tenant)/driver-payouts': TenantDriverPayoutsScreen, '(tenant)/finance': place('the finances') },
    { initialUrl: '/driver-payouts' },
  );
  await settle();
  // The colleague talks to the server directly, so the screen does not learn of these changes
  // until it reads again.
  return { world: sandbox.world, colleague: await person(sandbox, 'tenant', 'TENANT_ADMIN') };
}

/** A button that spends money can be pressed once its terms have been in view for a second. */
async function press(name: string | RegExp) {
  // 1100 ms is just over the second that such a button waits. A press before that would meet a
  // disabled button and do nothing.
  await act(() => jest.advanceTimersByTimeAsync(1100));
  // Sheets are rendered after the list, so the last match belongs to the open sheet if there is
  // one. Among the cards it is the last card, whereas `openFirst` takes the first.
  await fireEvent.press(screen.getAllByRole('button', { name }).at(-1) as never);
  await settle();
}

/**
 * Expects the sheet of a new statement to be open. The name may also stand on cards behind it,
 * hence the last match again.
 */
async function chooseDriver(name = /يوسف درويش/) {
  await press(/^Choose driver/);
  await fireEvent.press(screen.getAllByText(name).at(-1) as never);
}

/** Lets a colleague issue the salary of the driver with whom the tests begin a statement. */
async function issueSalary(colleague: Awaited<ReturnType<typeof person>>, periodStart: string, periodEnd: string) {
  // Issues at once, without a draft. The salary of 500,000 minor units with no commission is a
  // statement that the overlap tests can hold against the form's own salary.
  const { status } = await colleague(`POST ${PAYOUTS}`, {
    driverId: 'driver-yousef',
    periodStart,
    periodEnd,
    notes: '',
    status: 'ISSUED',
    adjustments: [],
    overrides: {
      employmentType: 'EMPLOYED',
      salaryAmount: 500_000,
      salaryPeriod: 'MONTHLY',
      commissionEnabled: false,
      commissionType: 'PERCENT',
      commissionValue: 0,
    },
  });
  expect(status).toBe(201);
}

/** Lets a colleague report what the driver has got in cash. */
async function payInCash(
  colleague: Awaited<ReturnType<typeof person>>,
  statementId: string,
  { amountMinor = '100000', paymentReference = 'In cash' } = {},
) {
  // A transfer is refused for a statement that was not prepared, so this call has to come first.
  // Its own status is not checked, as the 201 below depends on it.
  await colleague(`POST ${BY_HAND}/prepare`, { statementId });
  // The idempotency key is the same for each call of this helper, so a test should report with it
  // just once. A second report would need a key of its own.
  const { status } = await colleague(`POST ${BY_HAND}/transfers`, {
    allocations: [{ statementId, amountMinor }],
    currency: 'SYP',
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    paymentReference,
    idempotencyKey: 'report:of-a-colleague',
  });
  expect(status).toBe(201);
}

/** Opens the screen and presses the first button with this name. */
async function openFirst(button: RegExp) {
  const { world } = await openScreen();
  const [first] = await waitFor(() => screen.getAllByRole('button', { name: button }));
  if (!first) throw new Error('There is no statement.');
  // Pressed without the wait of `press`, since opening a sheet spends nothing. The terms inside
  // the sheet start their second only now.
  await fireEvent.press(first);
  return world;
}

test('notes stay on view when a colleague has deleted the statement meanwhile', async () => {
  const world = await openFirst(/^Edit · /);
  await settle();
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'He asked for cash');
  // The sandbox derives its first statements from orders. Without orders this one is gone, and the
  // server answers the PATCH with "not found" while the form is still open.
  world.orders = [];
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await settle();
  expect(screen.getByText('The requested content could not be found.')).toBeTruthy();
  expect(screen.getByDisplayValue('He asked for cash')).toBeTruthy();
});

// Covers both halves of the notes' path: the form must wait for the read of the single statement,
// and saving must compare with the notes that were on view.
test('notes that the list leaves out are among the facts and in the form, and are not overwritten unread', async () => {
  const { world, colleague } = await openScreen();
  const [{ id, updatedAt }] = (await colleague(`GET ${PAYOUTS}`)).body.payouts;
  await colleague(`PATCH ${PAYOUTS}/${id}`, { expectedUpdatedAt: updatedAt, notes: 'Pay him in cash' });
  const { drivers, payouts } = (await colleague(`GET ${PAYOUTS}`)).body;
  // An undefined field is dropped from JSON, so the list arrives as from a server that sends no
  // notes.
  const body = { drivers, payouts: payouts.map((payout: object) => ({ ...payout, notes: undefined })) };
  // Despite its name, `refuse` with status 200 simply answers the next request with the given
  // body.
  planFault(world, { path: PAYOUTS, kind: 'refuse', status: 200, body });
  await press('Refresh');
  const release = holdBack(world, `${PAYOUTS}/${id}`);
  await fireEvent.press(screen.getAllByRole('button', { name: /^Edit · / })[0] as never);
  // With the single statement held back, the notes are unknown. If Save could be pressed here, an
  // empty field would overwrite "Pay him in cash".
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
  release();
  await settle();
  await press('Close');
  await fireEvent.press(screen.getAllByRole('button', { name: /^Details · / })[0] as never);
  screen.getByText(/Pay him in cash/);
  await press('Edit');
  await fireEvent.changeText(screen.getByDisplayValue('Pay him in cash'), 'Pay him in cash, on Monday');
  // The first PATCH has moved `updatedAt`, so it is read afresh. With the older value the server
  // could take the colleague's change for an outdated one.
  const current = (await colleague(`GET ${PAYOUTS}/${id}`)).body.updatedAt;
  await colleague(`PATCH ${PAYOUTS}/${id}`, { expectedUpdatedAt: current, notes: 'Paid' });
  // The notes on view were "Pay him in cash", but the server now holds "Paid". The command
  // therefore stops and shows the change instead of writing.
  await press('Save');
  screen.getByText(/^This has changed meanwhile/);
  expect(world.statementNotes.get(id)?.notes).toBe('Paid');
  // The second press starts from "Paid", which has been on view by now, so overwriting it is a
  // decision and goes through.
  await press('Save');
  expect(world.statementNotes.get(id)?.notes).toBe('Pay him in cash, on Monday');
});

test('a payment without an answer is soon seen among the facts, and cannot be noted again', async () => {
  const world = await openFirst(/^Mark paid · /);
  await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // The server carries out the payment and only its answer is lost, which the screen cannot tell
  // from a request that never arrived.
  planFault(world, { path: PAYOUTS, method: 'PATCH', kind: 'dropAnswer' });
  // The read before the payment still arrives.
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'slow', delayMs: 0 });
  // These two are the reads that would look for the payment after the lost answer. With both gone,
  // the outcome stays open and "Not confirmed" appears.
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'drop', next: 2 });
  const markPaid = () => screen.getByRole('button', { name: 'Mark paid' });
  await fireEvent.press(markPaid());
  await settle();
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  // After five seconds the list has been read again. It now holds the reference TR-55 and a
  // statement that can no longer be paid, which is what counts as done.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await settle();
  expect(screen.queryByText(/^Not confirmed/)).toBeNull();
  expect(screen.getByText(/TR-55/)).toBeTruthy();
  expect(markPaid()).toBeDisabled();
});

test('a statement that is gone after a lost answer can be deleted once more without an error', async () => {
  const world = await openFirst(/^Delete · /);
  // Deleting sends its request without reading the list first, unlike a payment. So no slow read
  // is planned here, and both dropped reads fall after the DELETE.
  planFault(world, { path: PAYOUTS, method: 'DELETE', kind: 'dropAnswer' });
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'drop', next: 2 });
  await press('Delete');
  screen.getByText(/^Not confirmed/);
  // The list is read again.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await press('Delete');
  // The sheet has closed: the exact name matches its own button, while those on cards read "Delete
  // · " and a statement.
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
});

test.each([
  ['drop', 'Mark paid'],
  ['refuse', 'Delete'],
] as const)(
  'after a failed read (%s), “%s” waits until it is known what the driver has not received',
  async (kind, name) => {
    const { world } = await openScreen();
    // Planned after the screen has opened, so it meets the read that the sheet makes and not the
    // one for the whole list.
    planFault(world, { path: BY_HAND, kind, status: 500 });
    const toPay = screen.getAllByRole('button', { name: /^Mark paid · / }).at(-1);
    // Cards name their buttons "action · statement". Replacing the action finds the Delete button
    // of the very statement that can be paid; for "Mark paid" the label stays as it is.
    await press(toPay?.props.accessibilityLabel.replace('Mark paid', name));
    const button = () => screen.getByRole('button', { name });
    // With the second surely over, a disabled button can only be due to the unknown payments.
    await act(() => jest.advanceTimersByTimeAsync(1100));
    expect(button()).toBeDisabled();
    // Holds the retry in flight, to show that neither the button nor the message changes until an
    // answer is there.
    const letGo = holdBack(world, BY_HAND);
    await fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
    expect(button()).toBeDisabled();
    expect(screen.getByText('Could not read what was paid of this by hand.')).toBeTruthy();
    letGo();
    await waitFor(() => expect(button()).toBeEnabled());
  },
);

// Both cases leave the payments unknown, once by failure and once by delay. `holdBack` fits as it
// is, since it takes the world and the path in the same order.
test.each([
  ['cannot be read', (world: World, path: string) => planFault(world, { path, kind: 'drop', next: 99 })],
  ['are still being read', holdBack],
])('a draft, of which nothing can have been paid, is deleted while payments by hand %s', async (_, hide) => {
  const { world } = await openScreen();
  await press('New statement');
  await chooseDriver();
  await press('Generate preview');
  await press('Save draft');
  expect(world.madeStatements).toHaveLength(1);
  hide(world, `${BY_HAND}/${world.madeStatements[0]?.id}`);
  // Statements made during a test have "-PAY-" in their number, which tells the draft from those
  // the sandbox starts with.
  await press(/^Delete · .*-PAY-/);
  // A Retry button would mean that the sheet waits for payments, which a draft does not need.
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
  // The list cannot be read again.
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'drop', next: 9 });
  // The card must vanish although no read succeeds: the command itself takes the statement out of
  // the list it holds.
  await press('Delete');
  expect(world.madeStatements).toHaveLength(0);
  expect(screen.queryByRole('button', { name: /^Delete · .*-PAY-/ })).toBeNull();
  // Guards against an emptied list, which would also pass the check above.
  expect(screen.getAllByRole('button', { name: /^Delete · / }).length).toBeGreaterThan(1);
});

test('whoever taps on after a failed read does not pay before he could read that the last transfer has not arrived', async () => {
  const { world, colleague } = await openScreen();
  const { payouts } = (await colleague(`GET ${PAYOUTS}`)).body;
  // The first issued statement has to be the one with the first "Mark paid" card, as that is the
  // button pressed further down.
  const { id: statementId } = payouts.find(({ status }: { status: string }) => status === 'ISSUED');
  await payInCash(colleague, statementId);
  const [transfer] = world.settlements.get(statementId)?.transfers ?? [];
  if (!transfer) throw new Error('Nothing was paid.');
  // Answers in the driver's place, directly in the sandbox, while the screen knows nothing of it.
  answer(transfer, 'RECIPIENT_REJECTED', world.clock.text(), 'Nothing has come');

  planFault(world, { path: BY_HAND, kind: 'refuse', status: 500 });
  await fireEvent.press(screen.getAllByRole('button', { name: /^Mark paid · / })[0] as never);
  await settle();
  await press('Retry');
  screen.getByText(/Nothing has come/);
  const markPaid = () => screen.getByRole('button', { name: 'Mark paid' });
  // The time spent on the failed read does not count. The driver's message came into view only
  // with the retry, so the wait begins then.
  expect(markPaid()).toBeDisabled();
  await act(() => jest.advanceTimersByTimeAsync(3000));
  expect(markPaid()).toBeEnabled();
});

test('a payment that a driver has not received is named before the next one, and is reported once more if it was found', async () => {
  const { world, colleague } = await openScreen();
  await press(/^Mark paid · /);
  await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');
  // Its answer is lost, so the next payment looks for it first. The read before it still arrives.
  planFault(world, { path: PAYOUTS, method: 'PATCH', kind: 'dropAnswer' });
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'slow', delayMs: 0 });
  planFault(world, { path: PAYOUTS, method: 'GET', kind: 'drop', next: 2 });
  await press('Mark paid');
  screen.getByText(/^Not confirmed/);
  await press('Cancel');
  const paid = () => [...world.settlements.values()].flatMap(({ transfers }) => transfers);
  const [transfer] = paid().filter(({ reference }) => reference === 'TR-55');
  if (!transfer) throw new Error('Nothing was paid.');
  // A minute passes, so that the driver's answer is later than the transfer it concerns.
  world.clock.moveBy(60_000);
  answer(transfer, 'RECIPIENT_REJECTED', world.clock.text(), 'Nothing has come');
  await press('Refresh');
  // With the statement, its operator would delete what is known of the transfer.
  const toPay = screen.getAllByRole('button', { name: /^Mark paid · / }).at(-1);
  await press(toPay?.props.accessibilityLabel.replace('Mark paid', 'Delete'));
  screen.getByText(/Nothing has come/);
  await press('Cancel');
  await press(/^Mark paid · /);
  screen.getByText(/Nothing has come/);
  screen.getByRole('button', { name: 'Copy reference: TR-55' });
  screen.getByText(/^Look for it before you send more/);
  // The form still holds TR-55, but that transfer is known to have been rejected. Pressing must
  // report a new one rather than take the old one for the lost payment.
  await press('Mark paid');
  // Skips the first transfer and asks for exactly one more: none would mean that the old one was
  // mistaken for the new, and a third that it was paid twice.
  const [, again, ...others] = paid().filter(({ reference }) => reference === 'TR-55');
  if (!again || others.length > 0) throw new Error('It was not reported once more.');

  // Only a part of it was there. The rest is sent as another transfer, and the driver looks for that one's reference.
  answer(again, 'DISPUTED', world.clock.text(), 'Too little has come');
  // Payments are kept by statement, so the statement is found by the transfer it contains.
  const [statementId = ''] = [...world.settlements].find(([, { transfers }]) => transfers.includes(again)) ?? [];
  await payInCash(colleague, statementId, { paymentReference: 'TR-55' });
  await press('Refresh');
  await press(/^Mark paid · /);
  // TR-55 now also belongs to the colleague's transfer. Offering it again would give the driver a
  // reference that does not tell the payments apart.
  expect(screen.getByLabelText('Bank transfer reference')).toHaveDisplayValue('');
});

// The code in the body decides, not the status alone: 503 and 403 let the payment pass when
// payments by hand are disabled, but stop it otherwise. A damaged position under status 200 counts
// as unknown, too.
test.each([
  ['marked as paid', 503, { code: 'MANUAL_SETTLEMENTS_DISABLED' }],
  ['marked as paid', 403, { code: 'MANUAL_SETTLEMENTS_DISABLED' }],
  ['marked as paid', 200, { statement: null }],
  ['marked as paid', 404, {}],
  ['marked as paid', 409, { code: 'SETTLEMENT_NOT_PREPARED' }],
  // A part may have been paid by hand, which these answers do not tell.
  ['left as it is', 503, { code: 'UNAVAILABLE' }],
  ['left as it is', 429, {}],
  ['left as it is', 403, {}],
  ['left as it is', 200, { currency: 'SYP', position: 'damaged' }],
])('a statement is %s where payments by hand are answered with %i and %j', async (outcome, status, body) => {
  const { world } = await openScreen();
  // 99 stands for "as long as the test runs", so that no later read succeeds by chance.
  planFault(world, { path: BY_HAND, kind: 'refuse', next: 99, status, body });
  await press(/^Mark paid · /);
  await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');
  await press('Mark paid');
  // Trying again would not help who lacks the right.
  const mayAsk = screen.queryByText(/^You may not see payments by hand/) !== null;
  // The pair is the notice about the missing right and the Retry button. Where it was paid neither
  // is there; a 403 gives [true, false], and a 429 gives [false, true].
  expect([mayAsk, screen.queryByRole('button', { name: 'Retry' }) !== null]).toEqual(
    outcome === 'marked as paid' ? [false, false] : [status === 403, status !== 403],
  );
  const references = [...world.settlements.values()].flatMap(({ transfers }) =>
    transfers.map(({ reference }) => reference),
  );
  expect(references.includes('TR-55')).toBe(outcome === 'marked as paid');
});

test.each(['with one read for all drivers', 'also where newer ones fill the first page of those paid by hand'])(
  'the list says what is left of a statement that was paid in part, %s',
  async (where) => {
    // Does the steps of `openScreen` by itself, because the payment and the fault must be in place
    // before the first read.
    const sandbox = connectSandbox();
    const [week] = statementsOf(sandbox.world, 'driver-yousef').filter(({ stage }) => stage === 'ISSUED');
    if (!week) throw new Error('There is no statement to pay.');
    const statementId = week.id;
    const colleague = await person(sandbox, 'tenant', 'TENANT_ADMIN');
    // Pays all but 12,300 minor units, which the card shows as 123. The non-digit in the pattern
    // below keeps an amount such as 1,234 from matching.
    await payInCash(colleague, statementId, { amountMinor: String(week.due - 12300) });
    const newerOnes = { statements: [], nextCursor: '20' };
    // In the first case the read of the single statement fails, so the list must suffice. In the
    // second, the first page is empty but has a next cursor, so the card must read its statement
    // itself.
    planFault(
      sandbox.world,
      where.startsWith('also')
        ? { path: BY_HAND, kind: 'refuse', status: 200, body: newerOnes }
        : { path: `${BY_HAND}/${statementId}`, kind: 'drop', next: 99 },
    );
    await signIn('tenant');
    await renderRoutes({ '(tenant)/driver-payouts': TenantDriverPayoutsScreen }, { initialUrl: '/driver-payouts' });
    await settle();
    expect(screen.getByText(/^Left to pay: .*123\D/)).toBeTruthy();
  },
);

// The second column is what the server calls unreported, the third what was sent. In "a part",
// 600,000 and 100,000 add up to an entitlement of 700,000.
test.each([
  ['nothing', 700000, 0],
  ['a part', 600000, 100000],
  ['all of it', 0, 700000],
  ['more than is due after a correction', 0, 700000000],
])(
  'what is left to pay is right where payments by hand hold only orders, and %s was sent',
  async (_, unreported, sent) => {
    const { world, colleague } = await openScreen();
    const { payouts } = (await colleague(`GET ${PAYOUTS}`)).body;
    const { id, totalDueCents } = payouts.find(({ status }: { status: string }) => status === 'ISSUED');
    const byHand = { currency: 'SYP', position: { entitlementMinor: unreported + sent, unreportedMinor: unreported } };
    // One body answers two reads: the list uses `statements`, the single statement `position`. The
    // planned path covers both.
    const body = { ...byHand, transfers: [], statements: [{ ...byHand, id, status: 'PENDING' }] };
    planFault(world, { path: BY_HAND, kind: 'refuse', next: 99, status: 200, body });
    await act(() => readAgainAfterMessage(false));
    await settle();
    // Expected is the statement's own total less what was sent, not the server's unreported
    // amount, which covers orders alone. With 100,000 sent it is the total minus 100,000, and it
    // stops at zero when more was sent.
    const left = formatMoney(money(BigInt(Math.max(0, totalDueCents - sent)), 'SYP'), 'en');
    // When nothing was sent, the total says it all and no such text may appear on a card.
    expect(screen.queryAllByText(/^Left to pay/).map(({ props }) => props.children)).toEqual(
      sent > 0 ? [`Left to pay: ${left}`] : [],
    );
    await fireEvent.press(screen.getAllByRole('button', { name: /^Mark paid · / })[0] as never);
    await settle();
    await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');
    await press('Mark paid');
    // Even where the server counts nothing as unreported, the operator's payment must still be
    // recorded.
    expect(world.settlements.get(id)?.transfers.map(({ reference }) => reference)).toContain('TR-55');
  },
);

test('a statement of which a colleague has paid a part meanwhile is marked as paid only with what is left on view', async () => {
  const { world, colleague } = await openScreen();
  const { payouts } = (await colleague(`GET ${PAYOUTS}`)).body;
  const { id: statementId } = payouts.find(({ status }: { status: string }) => status === 'ISSUED');
  await fireEvent.press(screen.getAllByRole('button', { name: /^Mark paid · / })[0] as never);
  await settle();
  await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');

  // The sheet is open and shows the whole amount. The colleague's 100,000 change what is due
  // without the form noticing.
  await payInCash(colleague, statementId);
  const amounts = () => world.settlements.get(statementId)?.transfers.map(({ reference }) => reference);
  // Before sending, the command reads the statement and its transfers anew. What is left is now
  // 100,000 less than the amount on view, so it stops and shows the new sum.
  await press('Mark paid');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  expect(screen.getByText('Left to pay')).toBeTruthy();
  expect(screen.getByText(/^Left to pay: .*[1-9]/)).toBeTruthy();
  expect(amounts()).not.toContain('TR-55');
  await press('Mark paid');
  // The second press carries the reduced amount, which matches what the server holds.
  expect(amounts()).toContain('TR-55');
});

// The overlap must be noticed in either case: when the list is still old, and when it has been
// updated but the preview on view has not.
test.each([
  ['a moment ago', () => {}],
  ['and that is in the list already', () => readAgainAfterMessage(false)],
])('a month that a colleague has issued %s is not issued again before it is seen', async (_, hear) => {
  const { world, colleague } = await openScreen();
  // With deliveries, the amount would differ, too.
  world.orders = [];
  await press('New statement');
  await chooseDriver();
  await fireEvent.press(screen.getByText('Employed'));
  await fireEvent.changeText(screen.getByLabelText('Salary'), '500000');
  await press('Generate preview');
  // With a clock at 2026-03-15, for instance, the colleague's salary runs from 2026-03-01 to
  // 2026-03-15.
  const day = new Date(world.clock.now()).toISOString().slice(0, 10);
  await issueSalary(colleague, `${day.slice(0, 7)}-01`, day);
  await act(hear);
  await settle();
  // Issuing calculates the preview once more. The colleague's statement overlaps and was not among
  // those on view, so nothing is created.
  await press('Issue');
  expect(screen.getByText(/^This has changed meanwhile/)).toBeTruthy();
  // Once in the list, and once among the statements that may hold the same salary.
  expect(screen.getAllByText(/STMT-YOUSEF-PAY-/)).toHaveLength(2);
  expect(world.madeStatements).toHaveLength(1);
  // The colleague's statement is now part of the preview on view, so a second press is a knowing
  // one and creates another.
  await press('Issue');
  expect(world.madeStatements).toHaveLength(2);
});

test.each([
  ['was begun', chooseDriver],
  ['has typed days', () => fireEvent.changeText(screen.getByLabelText('Statement end date'), '2026-12-31')],
])('a salary of December that %s, and then issued by a colleague, is not issued again in January', async (_, begin) => {
  // Set before the screen opens, so that the form takes its first days from December.
  jest.setSystemTime(Date.parse('2026-12-29T12:00:00Z'));
  const { world, colleague } = await openScreen();
  world.orders = [];
  await press('New statement');
  await begin();
  await press('Close');
  await issueSalary(colleague, '2026-12-01', '2026-12-31');

  // Passes through the last day of December into January with the screen open. The form must keep
  // December's days, or the overlap with the colleague's salary would go unseen.
  for (const day of ['2026-12-31', '2027-01-02']) {
    jest.setSystemTime(Date.parse(`${day}T06:00:00Z`));
    // Setting the clock runs no timers. A second has to pass for the screen to notice the new day.
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  await press('New statement');
  await chooseDriver();
  await fireEvent.changeText(screen.getByLabelText('Salary'), '500000');
  await press('Generate preview');
  expect(
    screen.getByText(/^This driver has statements .* Check that the salary is not in them already\.$/),
  ).toBeTruthy();
  // The days of the new statement, and those of the colleague's.
  expect(screen.getAllByText('1 Dec 2026 - 31 Dec 2026')).toHaveLength(2);
});

test('without a salary, other statements for the same days are named without a warning', async () => {
  const { world, colleague } = await openScreen();
  const day = new Date(world.clock.now()).toISOString().slice(0, 10);
  // A single day is enough to overlap. As the new statement has no salary, nothing can be paid
  // twice and the neutral wording must do.
  await issueSalary(colleague, day, day);
  await press('New statement');
  await chooseDriver();
  await press('Generate preview');
  expect(screen.getByText('Other statements of this driver for some of these days:')).toBeTruthy();
});

test('a statement over nothing is neither issued nor saved, but one with an adjustment is', async () => {
  const { world } = await openScreen();
  world.orders = [];
  await press('New statement');
  await chooseDriver();
  await press('Generate preview');
  screen.getByText(/^No deliveries and nothing due/);
  expect(screen.getByRole('button', { name: 'Issue' })).toBeDisabled();
  expect(screen.getByRole('button', { name: 'Save draft' })).toBeDisabled();
  await fireEvent.changeText(screen.getByLabelText('Manual adjustment'), '5000');
  await fireEvent.changeText(screen.getByLabelText('Adjustment reason'), 'Fuel');
  // The adjustment was typed after the preview, and Issue works without generating another.
  await press('Issue');
  expect(world.madeStatements).toHaveLength(1);
});

test('a bonus survives a look at another screen and new days, for its driver alone, and goes only knowingly', async () => {
  const { world } = await openScreen();
  // The driver is looked up in the world, so the test depends on no second name.
  const other = world.drivers.find(({ id }) => id !== 'driver-yousef')?.name ?? '';
  const begin = async (name?: RegExp) => {
    await press('New statement');
    await chooseDriver(name);
    await press('Generate preview');
  };
  await begin();
  await fireEvent.changeText(screen.getByLabelText('Manual adjustment'), '50000');
  await fireEvent.changeText(screen.getByLabelText('Adjustment reason'), 'Holiday');
  for (const path of ['/finance', '/driver-payouts'] as const) {
    // Leaves the screen and returns, so what was typed must be kept outside the form that was on
    // view.
    await act(() => router.replace(path));
    await settle();
  }
  const bonus = () => screen.getByLabelText('Manual adjustment');
  await begin(new RegExp(other));
  expect(bonus()).toHaveDisplayValue('');
  // Cancel leaves the preview but not the sheet, which is why a driver can be chosen without "New
  // statement".
  await press('Cancel');
  await chooseDriver();
  await fireEvent.changeText(screen.getByLabelText('Statement end date'), '2026-12-31');
  await press('Generate preview');
  expect(bonus()).toHaveDisplayValue('50000');
  screen.getByDisplayValue('Holiday');
  await press('Close');
  // Closing with something typed asks first. This answer must leave the bonus intact, and only
  // Discard below may drop it.
  await press('Keep editing');
  expect(bonus()).toHaveDisplayValue('50000');
  await press('Close');
  await press('Discard');
  await begin();
  expect(bonus()).toHaveDisplayValue('');
  // Nothing is typed any more, so the sheet closes without the question.
  await press('Close');
  expect(screen.queryByLabelText('Manual adjustment')).toBeNull();
});

test('an operator reads why the server refuses a preview', async () => {
  const { world } = await openScreen();
  const error = 'The last month of this driver is still open.';
  planFault(world, { path: `${PAYOUTS}/generate`, kind: 'refuse', status: 409, body: { code: 'PERIOD_OPEN', error } });
  await press('New statement');
  await chooseDriver();
  await press('Generate preview');
  // `getByText` throws when nothing matches, so it serves as the check itself.
  screen.getByText(error);
});

test('no statement can be made from a preview whose amount cannot be read', async () => {
  const { world } = await openScreen();
  // The answer is well-formed apart from its amount. Treating that as zero would offer a statement
  // over a wrong sum.
  const body = { totalOrders: 3, totalDueCents: 'damaged', lines: [] };
  planFault(world, { path: `${PAYOUTS}/generate`, kind: 'refuse', status: 200, body });
  await press('New statement');
  await chooseDriver();
  await press('Generate preview');
  expect(screen.queryByRole('button', { name: 'Issue' })).toBeNull();
  // The fault was planned for one request, so this preview is a real one and Issue appears, which
  // shows that the form was not left stuck.
  await press('Generate preview');
  screen.getByRole('button', { name: 'Issue' });
});
