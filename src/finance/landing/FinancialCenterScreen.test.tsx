/*
 * Renders the finance screens on a sandbox server and checks the words and amounts that a
 * merchant, a driver or a tenant reads. `open` connects the sandbox, signs the role in, lets the
 * test plan faults and then mounts the routes, so a screen starts from a server state the test has
 * chosen. `texts` flattens the page into a list in which an amount follows its label, and many
 * assertions read the entry after a label. The later tests also press buttons and move the fake
 * clock by hand, because confirming a receipt takes several steps.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { plain } from '@/testing/plain';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { confirmAll, statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { FinancialTransactionMobileScreen } from '../FinancialTransactionMobileScreen';
import { StatementDetails } from '../statements/StatementDetails';
import { FinancialCenterScreen } from './FinancialCenterScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Role = 'merchant' | 'driver' | 'tenant';

/**
 * `sabotage` runs after sign-in and before the first render: sign-in is not hit by the planned
 * faults, while the first requests of the screen are. The returned world is the one the screen
 * talks to, so a test can change it or read its request log later.
 */
async function open(role: Role, path: string, sabotage: (world: World) => void = () => {}) {
  const { world } = connectSandbox();
  await signIn(role);
  sabotage(world);
  const routes = {
    [`(${role})/financial-accounts`]: () => <FinancialCenterScreen role={role} />,
    [`(${role})/financial-transactions/[id]`]: () => <FinancialTransactionMobileScreen role={role} />,
    [`(${role})/statement-details/[id]`]: () => <StatementDetails role={role} />,
  };
  await renderRoutes(routes, { initialUrl: path });
  await settle();
  return world;
}

/**
 * JSX such as `{a} · {b}` leaves an array as children, so the pieces are joined into one string
 * for each text element. Reading `shown[shown.indexOf(label) + 1]` depends on the order of this
 * list; for an absent label the index is -1 and the entry read is the first text of the page.
 */
const texts = () => screen.getAllByText(/./).map(({ props }) => plain([props.children].flat().join('')));

const overview = '/api/finance/v2/overview';
/**
 * The first balance sets the currency of the page, so the order of the arguments matters. Without
 * arguments the account is readable but has no balance.
 */
const account = (...balances: object[]) => ({ financialV2: { balances, transactions: [] } });

// The account knows only its available dollars, so its states do not add up to earnings and the
// label falls back to 30 days. The store's own 30-day total is in another currency, and
// `inCurrency` then yields nothing, shown as a dash.
test('what a store has sold in pounds is not shown as dollars', async () => {
  const body = account({ currencyCode: 'USD', availableMinor: '500' });
  await open('merchant', '/financial-accounts', (world) =>
    planFault(world, { path: overview, kind: 'refuse', status: 200, body }),
  );
  const shown = texts();
  expect(shown).toContain('$5.00');
  expect(shown[shown.indexOf('EARNINGS · 30 days') + 1]).toBe('-');
});

test('a store’s earnings since the beginning are what the tiles below add up to, and not its sales', async () => {
  // In minor units 10000 + 20000 + 30000 + 40000 and the held 50000 make 150000, shown as 1,500
  // SYP. The gross revenue of 990000 would read 9,900 SYP, so a mix-up of the two cannot pass.
  const parts = { availableMinor: '10000', inTransferMinor: '20000', paidMinor: '30000', pendingMinor: '40000' };
  const body = account({ currencyCode: 'SYP', grossRevenueMinor: '990000', heldMinor: '50000', ...parts });
  await open('merchant', '/financial-accounts', (world) =>
    planFault(world, { path: overview, kind: 'refuse', status: 200, body }),
  );
  const shown = texts();
  expect(shown[shown.indexOf('EARNINGS · since the beginning') + 1]).toBe('1,500 SYP');
  expect(shown[shown.indexOf('Held') + 1]).toBe('500 SYP');
});

test('balances in other currencies are listed one by one, and a missing amount is not shown as zero', async () => {
  const balances = [
    { currencyCode: 'SYP', availableMinor: '0' },
    { currencyCode: 'USD', availableMinor: '500' },
  ];
  const body = account(...balances, { currencyCode: 'EUR' });
  await open('merchant', '/financial-accounts', (world) =>
    planFault(world, { path: overview, kind: 'refuse', status: 200, body }),
  );
  const shown = texts();
  expect(shown.slice(shown.indexOf('Available in other currencies') + 1).slice(0, 4)).toEqual([
    'USD',
    '$5.00',
    'EUR',
    '-',
  ]);
});

test('a missing amount in the operator’s equation is not replaced by another sum', async () => {
  // Net 0 plus payables of 500000 would allow receivables of 5,000 SYP to be worked out; the page
  // must show a dash for the figure the server left out.
  const body = account({ currencyCode: 'SYP', totalPayablesMinor: '500000', netFinancialPositionMinor: '0' });
  await open('tenant', '/financial-accounts', (world) =>
    planFault(world, { path: overview, kind: 'refuse', status: 200, body }),
  );
  const shown = texts();
  expect(shown[shown.indexOf('Receivables') + 1]).toBe('-');
});

// The last column says whether the summary's figures may appear. After a dropped read all three
// amounts stay dashes; an account that was read but has no balance lets the summary fill them.
test.each([
  ['an account that could not be read', { kind: 'drop' }, false],
  ['an account without a balance', { kind: 'refuse', status: 200, body: account() }, true],
] as const)('the operator’s summary takes the place of %s: %s', async (_, fault, standsIn) => {
  await open('tenant', '/financial-accounts', (world) => planFault(world, { path: overview, ...fault }));
  const shown = texts();
  const amounts = ['CURRENT NET ENTITLEMENT', 'Tenant revenue', 'Net'].map((label) => shown[shown.indexOf(label) + 1]);
  expect(amounts.map((amount) => amount !== '-')).toEqual([standsIn, standsIn, standsIn]);
});

test('an operator whose account could not be read can try again', async () => {
  await open('tenant', '/financial-accounts', (world) => planFault(world, { path: overview, kind: 'drop' }));
  screen.getByText('Financial account is unavailable right now.');
  screen.getByText('Tenant revenue');
  // The planned drop is expected to be used up by now: the retry reads a balance, and the label
  // changes from `Tenant revenue` to `Receivables`.
  await press('Retry');
  screen.getByText('Receivables');
  expect(screen.queryByText('Financial account is unavailable right now.')).toBeNull();
});

test('a driver does not read that there are no deliveries while they are still being loaded', async () => {
  const none = 'No posted financial records are available yet.';
  let release = () => {};
  await open('driver', '/financial-accounts', (world) => {
    release = holdBack(world, '/api/driver/earnings');
  });
  screen.getByText('Recent deliveries');
  expect(screen.queryByText(none)).toBeNull();
  release();
  await settle();
  expect(screen.getAllByText(/ORD-/)).toHaveLength(3);
});

test('a driver who is paid in dollars sees the next payout also before the account has a balance', async () => {
  // With no balance there is no `balances[0]` to set the currency, so dollars have to come from
  // elsewhere; here the payout and the earning both carry USD. 2500 minor units read as $25.00.
  const payout = { id: 'p', status: 'SCHEDULED', beneficiaryType: 'DRIVER', currencyCode: 'USD', amountMinor: '2500' };
  const body = { financialV2: { balances: [], transactions: [], payouts: [{ ...payout, scheduledAt: '2027-01-01' }] } };
  const earnings = [{ id: 'e', orderId: 'o', amount: 25, currency: 'USD' }];
  await open('driver', '/financial-accounts', (world) => {
    planFault(world, { path: overview, kind: 'refuse', status: 200, body });
    planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: earnings });
    planFault(world, { path: '/api/driver/payouts', kind: 'refuse', status: 200, body: [] });
  });
  const shown = texts();
  expect(shown[shown.indexOf('NEXT PAYOUT') + 1]).toBe('$25.00');
});

test('recent deliveries are the latest, in whatever order the server lists them', async () => {
  // The days are shuffled, so taking the first three as listed would give 01, 24 and 09 instead of
  // 25, 24 and 12.
  const earnings = ['01', '24', '09', '25', '12'].map((day) => ({
    id: day,
    orderId: `ORD-12${day}`,
    amount: 1000,
    currency: 'SYP',
    createdAt: `2026-12-${day}T10:00:00Z`,
  }));
  await open('driver', '/financial-accounts', (world) =>
    planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: earnings }),
  );
  expect(texts().filter((text) => text.startsWith('ORD-'))).toEqual(['ORD-1225', 'ORD-1224', 'ORD-1212']);
});

test('one refresh renews every figure of the page', async () => {
  const world = await open('merchant', '/financial-accounts');
  await press(/^View all/, 'link');
  // The merchant's tile uses `In transfer` both as label and as hint, so the entry after it may be
  // another label; the check for `SYP` keeps only amounts.
  const inTransfer = () => {
    const shown = texts();
    return shown.filter((text, index) => shown[index - 1] === 'In transfer' && text.endsWith('SYP'));
  };
  const before = inTransfer();
  for (const statement of statementsOf(world, 'store-yasmin')) confirmAll(world, statement);
  await press('Refresh the account');
  expect(before).toHaveLength(2);
  // Were the figures zero from the start, the last comparison would prove nothing about the
  // refresh.
  expect(before).not.toContain('0 SYP');
  expect(inTransfer()).toEqual(['0 SYP', '0 SYP']);
});

const notFound = 'This transaction was not found in your authorized scope.';

test('a transaction that could not be loaded is not reported as not found', async () => {
  await open('merchant', '/financial-transactions/transaction-ORD-26010370', (world) =>
    planFault(world, { path: overview, kind: 'drop' }),
  );
  expect(screen.queryByText(notFound)).toBeNull();
  await press('Retry');
  screen.getByText('Settlement composition');
  expect(screen.queryByText(notFound)).toBeNull();
});

test('a link opens a transaction that is older than the latest hundred', async () => {
  // This world only supplies an id. `open` connects a sandbox of its own, so the test relies on
  // both holding the same orders.
  const { world } = connectSandbox();
  const [first] = world.orders.filter(({ steps }) => steps.some(({ status }) => status === 'DELIVERED'));
  await open('tenant', `/financial-transactions/transaction-${first?.id}`);
  screen.getByText('Settlement composition');
});

test('a transaction that has failed is not called posted', async () => {
  const failed = {
    id: 'payout',
    transactionType: 'PAYOUT_PAID',
    currencyCode: 'SYP',
    amountMinor: '-500',
    status: 'FAILED',
  };
  const body = { financialV2: { balances: [], transactions: [failed] } };
  await open('driver', '/financial-transactions/payout', (world) =>
    planFault(world, { path: overview, kind: 'refuse', status: 200, body }),
  );
  expect(screen.getAllByText('Failed')).toHaveLength(2);
  expect(screen.queryByText('Posted')).toBeNull();
});

test('a transaction of another account is not found', async () => {
  await open('merchant', '/financial-transactions/another');
  screen.getByText(notFound);
});

test.each<[Role, string]>([
  ['merchant', ''],
  ['tenant', '?kind=merchant'],
])('a %s sees what the store is paid with a statement', async (role, kind) => {
  await open(role, `/statement-details/store-yasmin-2026-12-12${kind}`);
  await waitFor(() => screen.getByText('Merchant net entitlement'));
  const shown = texts();
  const net = shown[shown.indexOf('Merchant net entitlement') + 1];
  expect(shown[shown.indexOf('Amount') + 1]).toBe(net);
  // Two dashes or two zeros would also be equal, so the amount must have at least five digits or
  // commas, as in `1,500 SYP`.
  expect(net).toMatch(/^[\d,]{5,} SYP$/);
});

test.each([
  ['no parts', null, 'Amount breakdown'],
  ['one part that is missing', { merchantNetAmountCents: 500_000, tenantShareAmountCents: null }, 'Tenant markup'],
])('a store reads a statement with %s', async (_, totals, missing) => {
  // `amount` is in whole pounds and the totals are in hundredths: 5000 and 500_000 are the same
  // 5,000 SYP, which stays readable although parts of the breakdown are missing.
  const statement = { id: 17, currency: 'SYP', amount: 5000, status: 'OPEN', totals };
  await open('merchant', '/statement-details/17', (world) =>
    planFault(world, { path: '/api/merchant/settlements/17', kind: 'refuse', status: 200, body: { statement } }),
  );
  expect(texts()).toContain('5,000 SYP');
  expect(screen.queryByText(missing)).toBeNull();
});

/** Opens the statement that a store has to confirm. */
async function openPaid(sabotage?: (world: World) => void) {
  // Looks the id up in a separate sandbox, as `open` connects its own. An omitted `sabotage` is
  // passed on as undefined, which brings in the default of `open`.
  const paid = statementsOf(connectSandbox().world, 'store-yasmin').find(({ stage }) => stage === 'PAID');
  await open('merchant', `/statement-details/${paid?.id}`, sabotage);
}

/**
 * `meanwhile` runs between the press on the button and the answer, so a test can let data arrive
 * while the question is open. Each clock step is wrapped in `act` so that React applies the
 * updates it triggers before the next press.
 */
async function confirmReceipt(answer: 'Only a part' | 'All of it', meanwhile = () => {}) {
  await press('Confirm receipt');
  meanwhile();
  await act(() => jest.advanceTimersByTimeAsync(1100));
  await press(answer);
  await act(() => jest.advanceTimersByTimeAsync(1100));
}

const oneByOne = /^Answer each transfer by itself: look for “Review actual receipt”/;

test('a store that was paid in two transfers confirms them together only once both have come, and reads so above', async () => {
  let showTransfers = () => {};
  // The transfers are held until the question is already open, so the answer has to use what came
  // in after the first press.
  await openPaid((world) => {
    showTransfers = holdBack(world, '/api/finance/v2/manual-settlements');
  });
  const status = () => texts()[texts().indexOf('Status') + 1];
  await confirmReceipt('Only a part', showTransfers);
  screen.getByText(oneByOne);
  await press('OK');
  await act(() => jest.advanceTimersByTimeAsync(1100));
  expect(screen.getAllByRole('button', { name: /^Review actual receipt/ })).toHaveLength(2);
  expect(status()).toBe('Awaiting store receipt confirmation');
  await confirmReceipt('All of it');
  await waitFor(() => expect(status()).toBe('Store confirmed receipt'));
  expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
});

/**
 * A list in which the recipient has already confirmed the only transfer, so none is left to
 * answer.
 */
const answeredOnly = [{ id: 'first', eventType: 'RECIPIENT_CONFIRMED' }];

test.each([
  [
    'have been answered',
    { kind: 'refuse', status: 200, body: { currency: 'SYP', position: {}, transfers: answeredOnly } },
  ],
  ['were never reported', { kind: 'refuse', status: 404, body: { code: 'SETTLEMENT_NOT_PREPARED' } }],
  ['cannot be read', { kind: 'drop' }],
] as const)('a store that got too little is not sent to look for transfers that %s', async (_, fault) => {
  await openPaid((world) => planFault(world, { path: '/api/finance/v2/manual-settlements', next: 9, ...fault }));
  await confirmReceipt('Only a part');
  expect(screen.queryByText(oneByOne)).toBeNull();
  expect(screen.queryByRole('button', { name: /^Review actual receipt/ })).toBeNull();
  expect(screen.getByRole('button', { name: 'Confirm receipt' })).toBeEnabled();
});

test.each<[Role, string]>([
  ['tenant', '/statement-details/store-yasmin-2026-12-12'],
  ['driver', '/statement-details/a.b'],
])('a %s reads that the link %s is invalid, and no request is sent', async (role, path) => {
  const world = await open(role, path);
  screen.getByText('This statement link is invalid.');
  // Only paths for settlements and payouts count here, since the log may also hold other requests.
  expect(world.received.filter((request) => /settlements|payouts/.test(request.path))).toEqual([]);
});
