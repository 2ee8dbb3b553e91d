/*
 * Runs the account screen against the sandbox server and checks what a user sees and what is
 * requested or shared. Each test calls `open` first, which signs in, renders the routes and
 * returns the sandbox's `world`. Tests then change that world, hold back an answer or plan a fault
 * to reach moments that are hard to meet otherwise. Sharing is mocked, so a finished file is read
 * from the calls of `shared`.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { shareFile } from '@/platform/sharing';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { sumOf } from '../../../sandbox/finance/statements';
import { deliveredAt, shares } from '../../../sandbox/orders/orders';
import { localTime } from '../../../sandbox/server/clock';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { FinancialAccountSummary } from './FinancialAccountSummary';

jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn() }));
const shared = jest.mocked(shareFile);

// Clearing the calls lets each test take `mock.calls[0]` as its own first file. The fake clock is
// needed by the test that moves time on by hours and days.
beforeEach(() => {
  jest.useFakeTimers();
  shared.mockClear();
});
afterEach(() => jest.useRealTimers());

/**
 * Waits for the first rows, so a test may read the list at once. The orders route renders nothing
 * and serves only as another screen to go to.
 */
async function open(role: 'merchant' | 'driver' = 'merchant', language: 'ar' | 'en' = 'en') {
  const { world } = connectSandbox();
  await signIn(role);
  const routes = { [`(${role})/account`]: FinancialAccountSummary, [`(${role})/orders`]: () => null };
  await renderRoutes(routes, { initialUrl: '/account', language });
  await waitFor(() => screen.getAllByRole('button', { name: /ORD-/ }));
  return world;
}

/**
 * The labels identify the rows, so two pages can be compared as lists of text.
 */
const rows = () => screen.getAllByRole('button', { name: /ORD-/ }).map((row) => row.props.accessibilityLabel as string);

test('the next page keeps the period, and the current one stays on view until it has loaded', async () => {
  const world = await open();
  const first = rows();
  expect(screen.getByText('24 Dec').parent).toHaveTextContent(/Dec.*[1-9]/);
  // The answer is kept back until `release` is called. The check right after the press therefore
  // sees the state between the request and the new page.
  const release = holdBack(world, '/api/finance/v2/overview');
  await fireEvent.press(screen.getByRole('button', { name: 'Next' }));
  expect(rows()).toEqual(first);
  release();
  await settle();
  screen.getByText('Page 2 / 5');
  expect(rows().some((row) => first.includes(row))).toBe(false);

  await press(/^Filters/);
  await press('90 days');
  // Another period starts at page 1 again, though page 2 was on view.
  screen.getByText(/^Page 1 \//);
  const [row = ''] = rows();
  await press(row);
  screen.getByText('Posted allocations');
});

test('a transaction is found by its number, typed in Arabic digits, and where it is not, the period is named', async () => {
  await open();
  const [wanted = ''] = rows();
  const number = /ORD-[\d-]+/.exec(wanted)?.[0] ?? '';
  const search = screen.getByLabelText('Search transactions');
  // Each digit is replaced by the character at its own position in the Arabic row, so 3 becomes ٣.
  // The search must still find the row whose number is written with Latin digits.
  await fireEvent.changeText(
    search,
    number.replace(/\d/g, (digit) => '٠١٢٣٤٥٦٧٨٩'.charAt(Number(digit))),
  );
  await press('Search');
  expect(rows()).toEqual([wanted]);
  await fireEvent.changeText(search, 'ORD-OF-LAST-YEAR');
  await press('Search');
  screen.getByText('Period searched: 30 days');
});

test('a day that is written in another way is named, as it keeps the period from being applied', async () => {
  await open();
  await press(/^Filters/);
  await press('Custom period');
  const day = screen.getByLabelText('Start date');
  await fireEvent.changeText(day, '5/1/2027');
  // The fault is shown only once the field is left, so typing alone would not bring up the
  // message.
  await fireEvent(day, 'blur', {});
  screen.getByText('Write the date like this: 2026-05-31');
});

test('all pages of a period begin at one time, which moves on with the day', async () => {
  await open();
  const asked = jest.spyOn(globalThis, 'fetch');
  // Requests without `from` add nothing to the list, because an empty array vanishes in `flatMap`.
  const beginnings = () => asked.mock.calls.flatMap(([url]) => new URL(String(url)).searchParams.get('from') ?? []);
  const pass = async (hours: number) => {
    // Setting the time moves the clock but fires no timers. The minute that follows lets timers
    // run, and they then see the new time.
    jest.setSystemTime(Date.now() + hours * 60 * 60_000);
    await act(() => jest.advanceTimersByTimeAsync(60_000));
    await settle();
  };
  await press('Next');
  await pass(1);
  await press('Next');
  const [first = '', ...others] = beginnings();
  // An hour later the next page still asks for the same beginning. If it moved, entries could slip
  // between pages.
  expect(others).toEqual([first]);

  await pass(7 * 24);
  screen.getByText(/^Page 3 \//);
  await press('CSV: Recent transactions');
  // Only the date is compared, as the first ten characters of the ISO text. A week after
  // 2026-01-05 must give 2026-01-12.
  const weekLater = new Date(Date.parse(first) + 7 * 24 * 60 * 60_000).toISOString().slice(0, 10);
  const days = new Set(beginnings().map((from) => from.slice(0, 10)));
  // The set keeps the order of first sight, so this proves that no third day was asked for in
  // between.
  expect([...days]).toEqual([first.slice(0, 10), weekLater]);
});

test.each([
  ['PDF', 'pdf'],
  ['Excel', 'xlsx'],
  ['CSV', 'csv'],
])('the account as %s contains every transaction of the period', async (format, ending) => {
  const world = await open('driver');
  await press(/^Filters/);
  await press('1 year');
  // More orders are delivered after the list was read.
  const isOwn = (order: (typeof world.orders)[number]) => order.driverId === 'driver-yousef' && deliveredAt(order);
  const latest = world.orders.filter(isOwn).slice(-12);
  // The copies get new ids and are missing from the list on screen. They can be in the file only
  // if it is made from a fresh read.
  world.orders.push(...latest.map((order) => ({ ...order, id: `${order.id}-AGAIN` })));
  // The first attempt loses its connection. The second one must succeed and also take the message
  // away.
  planFault(world, { path: `/api/finance/v2/export.${ending}`, kind: 'drop' });
  await press(`${format}: Recent transactions`);
  screen.getByText(/^Unable to open the financial document. Unable to connect/);
  await press(`${format}: Recent transactions`);
  expect(screen.queryByText(/^Unable to open/)).toBeNull();

  const [file] = shared.mock.calls[0] ?? [];
  const own = world.orders.filter(isOwn);
  // Guards the checks below, which would pass without proving anything if there were few or no
  // orders.
  expect(own.length).toBeGreaterThan(100);
  const text = Buffer.from(file?.content ?? '').toString();
  // Collects the ids that are missing, so a failure names them instead of saying just that
  // something is absent.
  expect(own.map(({ id }) => id).filter((id) => !text.includes(id))).toEqual([]);
  expect(own.map((order) => localTime(deliveredAt(order))).filter((time) => !text.includes(time))).toEqual([]);
  if (ending !== 'xlsx') return;
  // Number cells hold whole currency units, while `sumOf` is compared in hundredths: 12.5 becomes
  // 1250. The multiplication can leave tiny fractions, hence the comparison by closeness.
  const amounts = [...text.matchAll(/<v>([\d.]+)<\/v>/g)].map(([, amount]) => Number(amount) * 100);
  expect(amounts.reduce((sum, amount) => sum + amount, 0)).toBeCloseTo(sumOf(own, (order) => shares(order).driver));
});

test('a document that arrives while another screen is open is shared when the user comes back', async () => {
  const world = await open();
  const release = holdBack(world, '/api/finance/v2/export.csv');
  await fireEvent.press(screen.getByRole('button', { name: 'CSV: Recent transactions' }));
  // The user must leave before the answer is released, otherwise the file would arrive while the
  // account is still open.
  await act(() => router.push('/orders'));
  release();
  await settle();
  expect(shared).not.toHaveBeenCalled();
  await act(() => router.back());
  await settle();
  expect(shared).toHaveBeenCalledTimes(1);
});

test('an Arabic CSV file starts with a byte order mark', async () => {
  await open('merchant', 'ar');
  await press('CSV: أحدث الحركات');
  const [file] = shared.mock.calls[0] ?? [];
  expect(file?.name).toBe('nolto-financial-account-ar.csv');
  // The mark tells spreadsheet programs that the text is UTF-8. Without it Arabic letters may be
  // shown as garbage.
  expect(Buffer.from(file?.content ?? '').toString()).toMatch(/^\ufeffالتاريخ/);
});
