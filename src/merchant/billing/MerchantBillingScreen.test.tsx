/*
 * Runs the billing screen against a sandbox server with a clock that starts shortly before
 * midnight, because the periods depend on the day. The function open shows the screen, pass moves
 * the time on across a day or a month, and planned faults or held answers decide what the screen
 * gets from the settlements path. The tests hold it to two things: figures and documents match the
 * period they name, and a statement stays usable until its receipt is confirmed.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { displayFinancialReference } from '@/finance/financialReference';
import { shareFile } from '@/platform/sharing';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { statementsOf } from '../../../sandbox/finance/statements';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack, person } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import type { World } from '../../../sandbox/server/world';
import { MerchantBillingScreen } from './MerchantBillingScreen';

// Sharing is replaced so that the content of the documents can be read from its calls.
jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn() }));

const PATH = '/api/merchant/settlements';
const december = '1 Dec 2026 - 31 Dec 2026';
const january = '1 Jan 2027 - 1 Jan 2027';
const MINUTE = 60_000;

let sandbox: Sandbox;
let world: World;

beforeEach(() => {
  // Five minutes before midnight at +03:00, so ten minutes on it is 31 December. Set before the
  // sandbox is connected, so that both start from the same time.
  jest.useFakeTimers({ now: Date.parse('2026-12-30T23:55:00+03:00') });
  sandbox = connectSandbox();
  world = sandbox.world;
});
afterEach(() => jest.useRealTimers());

/**
 * A function, as the first paid statement is another one, or none, once a receipt is confirmed.
 */
const paid = () => statementsOf(world, 'store-yasmin').find(({ stage }) => stage === 'PAID');

/** Ends a minute later than asked, within which a failed read is repeated. */
const pass = async (minutes: number) => {
  // Setting the time fires no timers; the minute after it does. From 23:55, pass(10) ends at
  // 00:06.
  jest.setSystemTime(Date.now() + minutes * MINUTE);
  await act(() => jest.advanceTimersByTimeAsync(MINUTE));
  await settle();
};

/** Waits before the press until the dialog takes it, and after it until the dialog has gone. */
async function pressInDialog(name: string) {
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press(name);
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

async function open(period?: string) {
  await signIn('merchant');
  await renderRoutes({ '(merchant)/billing': MerchantBillingScreen }, { initialUrl: '/billing' });
  if (period) await press(period);
}

test('"This month" is a day longer each day, and its figures stay until those of the next month are there', async () => {
  await open('This month');
  screen.getByText('1 Dec 2026 - 30 Dec 2026');
  await pass(10);
  screen.getByText(december);

  // Enough failures for the repeated reads within the minute to fail too.
  planFault(world, { path: PATH, kind: 'drop', next: 9 });
  // Leads from 31 December to 1 January. The new period cannot be read, so the December figures
  // stay under their own dates.
  await pass(24 * 60);
  screen.getByText('Unable to load settlements');
  screen.getByText(december);
  screen.getAllByRole('button', { name: /^Open statement/ });
  // A document would not hold what the filters say.
  expect(screen.getByRole('button', { name: 'Settlement PDF' })).toBeDisabled();

  world.faults = [];
  await pass(1);
  screen.getByText(january);
});

test('the documents hold the deliveries on view, and that of a statement its own', async () => {
  const statement = paid();
  await open('This month');
  await press('Cash on delivery');
  await press('Settlement PDF');
  await press('Export CSV');
  await press(`Open statement ${displayFinancialReference(statement?.id ?? '', 'ST')}`);
  await press('Statement PDF');
  // The files come in the order of the presses above: settlements, ledger, then the statement.
  const files = jest.mocked(shareFile).mock.calls.map(([{ content }]) => Buffer.from(content).toString());
  const [settlements, ledger, ofStatement] = files.map((text) => text.match(/ORD-\d+/g));
  expect(settlements).toEqual(ledger);
  // Sorted, since the order may differ. The statement lists its deliveries in full although the
  // screen is filtered to cash on delivery.
  expect(ofStatement?.sort()).toEqual(statement?.orders.map(({ id }) => id).sort());
});

test('a search without a match names the period in which it has looked', async () => {
  await open();
  const search = screen.getByPlaceholderText(/^Search/);
  expect(screen.queryByText(/^These figures are for the whole period/)).toBeNull();
  await fireEvent.changeText(search, 'nobody');
  screen.getByText(/^These figures are for the whole period/);
  expect(screen.getAllByText('Period searched: 30d')).toHaveLength(2);
  await press('This month');
  expect(screen.getAllByText('Period searched: 1 Dec 2026 - 30 Dec 2026')).toHaveLength(2);
  await fireEvent.changeText(search, '19 Dec 2026');
  expect(screen.getAllByRole('button', { name: /^Open statement/ })).toHaveLength(1);
});

test.each([
  ['on the last evening of the month', 'This month', 1, false],
  ['after midnight, while the new month is being read', 'This month', 1, true],
  ['on the last evening of the 30 days that are on view at first', undefined, 18, false],
])(
  'a statement that is opened %s stays open until its receipt is confirmed',
  async (_, period, days, isAfterMidnight) => {
    const statement = paid();
    if (!statement) throw new Error('No statement is paid.');
    await open(period);
    // One day leads from the evening of 30 December to that of the 31st, and the ten minutes below
    // into 1 January. With 18 days it is the evening of 17 January.
    await pass(days * 24 * 60);
    // Its receipt is still not confirmed.
    world.settlements.set(statement.id, statement);
    const openStatement = () => press(`Open statement ${displayFinancialReference(statement.id, 'ST')}`);
    // Holds back the answers for the new period, so that the statement is open, or is opened,
    // while the old figures are still on view.
    const letGo = holdBack(world, PATH);
    if (!isAfterMidnight) await openStatement();
    await pass(10);
    if (isAfterMidnight) await openStatement();
    letGo();
    await settle();
    // One more read with the new period in place, which must not close the statement.
    await act(async () => readAgainAfterMessage(false));
    await settle();

    await press('Confirm receipt');
    await pressInDialog('All of it');
    await pressInDialog('OK');
    expect(paid()?.id).not.toBe(statement.id);
    expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
    await press('Close');
    expect(screen.queryByRole('button', { name: 'Close' })).toBeNull();
  },
);

test.each([
  ['the period on the screen cannot be read again', ['fails', 'arrives', 'fails']],
  ['its own period cannot be read again', ['arrives', 'fails', 'fails']],
  ['its own period does not hold it, as the server goes by the date of issue', ['arrives', 'lacksIt']],
] as const)('a store that has confirmed its money is not asked again where %s', async (_, reads) => {
  const statement = paid();
  if (!statement) throw new Error('No statement is paid.');
  const store = await person(sandbox, 'merchant', 'MERCHANT');
  const { body } = await store(`GET ${PATH}?range=custom&from=${statement.start}&to=${statement.end}`);
  // The entry arrives lets a read through with a delay of 0 but still uses up one planned fault,
  // so that a failure can be aimed at a later read.
  const faults = {
    arrives: { kind: 'slow', delayMs: 0 },
    fails: { kind: 'drop' },
    lacksIt: { kind: 'refuse', status: 200, body: { ...body, settlements: [] } },
  } as const;
  const plan = (read: keyof typeof faults) => planFault(world, { path: PATH, method: 'GET', ...faults[read] });
  await open();
  if (reads[1] === 'lacksIt') plan('lacksIt');
  await press(`Open statement ${displayFinancialReference(statement.id, 'ST')}`);
  await press('Confirm receipt');
  // Planned once the statement is open and before the dialog sends the confirmation, so that they
  // meet the reads that follow it.
  for (const read of reads) plan(read);
  await pressInDialog('All of it');
  await pressInDialog('OK');
  // None is left over, which shows that the expected reads took place.
  expect(world.faults).toEqual([]);
  expect(screen.queryByRole('button', { name: 'Confirm receipt' })).toBeNull();
});
