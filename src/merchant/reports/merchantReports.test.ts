/*
 * Checks that the report parsers accept what the sandbox server sends and reject the whole answer
 * when one value is wrong. The table tests take a real answer, change one thing in it and parse
 * it. The last two tests run the query hooks against the sandbox, once after a switch of operator
 * and once after a lost connection. The sandbox is new for each test and the shared query cache is
 * emptied afterwards.
 */
import { onlineManager } from '@tanstack/react-query';
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, type Json, person } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { parseMerchantDriverActivity, parseMerchantPerformance } from './merchantReports';
import { useMerchantDriverActivityReports, useMerchantPerformanceReport } from './merchantReports.queries';

/**
 * Jest moves the mock below to the top of the file and allows it to use this variable because its
 * name starts with "mock". It is read when useAuth is called, so a test must set it before
 * rendering.
 */
let mockAuth: Partial<AuthContextValue>;
let sandbox: Sandbox;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

beforeEach(() => {
  sandbox = connectSandbox();
});

// The query client is shared by the whole module, so without this a test could be given the report
// that an earlier one cached.
afterEach(() => queryClient.clear());

const store = { storeId: 'store-yasmin', tenantId: 'tenant-damascus' };

async function answerTo(report: string): Promise<Json> {
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  return (await merchant(`GET /api/merchant/reports/${report}?range=3m`)).body;
}

// Each change alters the answer in place, and what it returns is ignored. The last two rows belong
// together: a missing phone is accepted, but null is not.
test.each<[string, boolean, (report: Json) => unknown]>([
  ['as the server sends it', true, () => undefined],
  ['about another period', false, ({ live }) => Object.assign(live, { range: '7d' })],
  ['of another store', false, ({ live }) => Object.assign(live, { storeId: 'store-hara' })],
  ['of another operator', false, ({ live }) => Object.assign(live, { tenantId: 'tenant-homs' })],
  ['with an earlier one of another operator', false, ({ reports }) => Object.assign(reports[0], { tenantId: 'x' })],
  ['with an amount below zero', false, ({ live }) => Object.assign(live.drivers[0], { netToStoreMinor: '-5' })],
  ['with half an order', false, ({ live }) => Object.assign(live.totals, { ordersCount: 1.5 })],
  ['in the time of Damascus', false, (report) => Object.assign(report, { readAt: '2026-08-02T10:00:00+03:00' })],
  ['without the phone of a driver', true, ({ live }) => delete live.drivers[0].driverSnapshot.phone],
  ['with null for it', false, ({ live }) => Object.assign(live.drivers[0].driverSnapshot, { phone: null })],
])('a report of the drivers %s counts: %s', async (_, counts, change) => {
  const report = await answerTo('driver-activity');
  change(report);
  // Parsing is wrapped in a function so that the error is thrown inside the expectation.
  const parse = () => parseMerchantDriverActivity(report, store, '3m');
  if (counts) expect(parse().live.totals).toMatchObject({ ordersCount: report.live.totals.ordersCount });
  else expect(parse).toThrow();
});

// The last row empties the series of a currency, which must have at least one entry.
test.each<[string, boolean, (report: Json) => unknown]>([
  ['as the server sends it', true, () => undefined],
  ['of another store', false, (report) => Object.assign(report, { merchantId: 'store-hara' })],
  ['about another period', false, (report) => Object.assign(report, { range: '1y' })],
  ['with a status that it does not know', false, ({ orders }) => Object.assign(orders[0], { status: 'MISSED' })],
  ['without its course', false, ({ currencies }) => Object.assign(currencies[0], { series: [] })],
])('a report of the store %s counts: %s', async (_, counts, change) => {
  const report = await answerTo('performance');
  change(report);
  const parse = () => parseMerchantPerformance(report, store, '3m');
  if (counts) expect(parse().totals).toEqual(report.totals);
  else expect(parse).toThrow();
});

test('after a switch to another operator the reports are that one’s, although the session still names the first', async () => {
  const user = await signIn('merchant');
  mockAuth = { user };
  // Switches the operator on the server only. The signed-in user in the app keeps the old tenant
  // id.
  for (const session of sandbox.world.sessions) session.tenantId = 'tenant-homs';

  const { result } = await renderReads(() => ({
    drivers: useMerchantDriverActivityReports('90d').data?.live,
    orders: useMerchantPerformanceReport('90d').data?.totals.totalOrders,
  }));
  await waitFor(() => expect(result.current).toMatchObject({ drivers: { tenantId: 'tenant-homs' }, orders: 0 }));
  // Shows that the session was not updated meanwhile, so the right operator can't have come from
  // it.
  expect(user.tenantId).toBe('tenant-damascus');
});

test('a report that failed without a network is read again as soon as there is one', async () => {
  mockAuth = { user: await signIn('merchant') };
  planFault(sandbox.world, { path: '/api/merchant/reports/performance', kind: 'drop' });
  const { result } = await renderReads(() => useMerchantPerformanceReport('7d'));
  await waitFor(() => expect(result.current.isError).toBe(true));
  // Going offline first is needed, because the manager tells its listeners only about a change and
  // setting it online twice would trigger no new read.
  await act(() => {
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });
  await waitFor(() => expect(result.current.data?.range).toBe('7d'));
});
