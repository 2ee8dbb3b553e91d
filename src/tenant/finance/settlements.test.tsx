/*
 * Checks the settlements from the reading of days and amounts up to the whole screen, which runs
 * against a sandbox server. The screen tests change the sandbox's data or hold back its answers,
 * and then look only at what a user would see or what was requested.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { pounds } from '@/testing/amounts';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { readDays } from '../kit/days';
import { ordersOf, settlementOverviewSchema } from './settlements';
import { TenantSettlementsScreen } from './TenantSettlementsScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// In order: Arabic digits and outer spaces are accepted, and one day may be both first and last;
// reversed days, an unfinished day and empty fields make no period.
test.each([
  ['٢٠٢٦-١٢-٠١', ' 2026-12-01 ', { from: '2026-12-01', to: '2026-12-01' }],
  ['2026-12-02', '2026-12-01', undefined],
  ['2026-12-01', '2026-12', undefined],
  ['', '', undefined],
])('the days "%s" and "%s" make the period %j', (from, to, period) => {
  expect(readDays({ from, to })).toEqual(period);
});

test('amounts are in the currency of the answer, and an odd store takes no other away', () => {
  // netToStore is used because it is not 0. The text "0.00" does count as 0, so the share comes
  // from tenantDeliveryRevenue and is 3.
  const amounts = { netToStore: 5, merchantNetAmount: 0, totalDeliveryFeeStore: '0.00', tenantDeliveryRevenue: '3.00' };
  const overview = settlementOverviewSchema.parse({
    summary: { totalToPayStores: '12.5' },
    stores: [{ storeId: 's1', currencyCode: null, ordersCount: 7, ...amounts }, null],
    storeOrders: { s1: [{ orderId: 'o1', itemsTotal: 7 }, 'odd'], s2: 'odd' },
  });
  // The summary has no total for sales, and that must stay undefined instead of turning into 0.
  expect(overview).toMatchObject({ merchantNet: pounds(12.5), grossSales: undefined });
  expect(overview.stores).toMatchObject([
    { deliveredOrders: 7, merchantNet: pounds(5), tenantRevenueShare: pounds(3) },
  ]);
  expect(ordersOf(overview, 's1')).toMatchObject([{ orderRef: 'o1', grossSales: pounds(7), merchantNet: undefined }]);
  // Every object inherits a "constructor", so a plain lookup by that id would find a function.
  // Only the overview's own keys count as stores.
  expect([ordersOf(overview, 's2'), ordersOf(overview, 'constructor')]).toEqual([[], []]);
});

test('only the period that was chosen last is shown, and its document names the same one', async () => {
  const { world, app } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settlements': TenantSettlementsScreen }, { initialUrl: '/settlements' });
  await waitFor(() => screen.getByText(/^Period: /));
  // The answer for 24H is held back while 3M is requested and answered. The release then lets the
  // older answer arrive last, when it must not replace the newer one.
  const release = holdBack(world, '/api/tenant/settlements');
  await fireEvent.press(screen.getByRole('button', { name: '24H' }));
  world.faults = [];
  await press('3M');
  release();
  await settle();
  // The pattern wants a time of day at both ends. Without a match the dates are empty, their
  // difference is NaN, and the next check fails.
  const [, from = '', to = ''] = /^Period: (.+:..) - (.+:..)$/.exec(screen.getByText(/^Period: /).props.children) ?? [];
  // Three months are at least 89 days, so 80 leaves some room, while the late answer for 24H would
  // span a single day.
  expect(Date.parse(to) - Date.parse(from)).toBeGreaterThan(80 * 86_400_000);

  // Typed days apply by themselves, and a day that is half deleted leaves the last ones in place.
  await press('Custom');
  await fireEvent.changeText(screen.getByLabelText('From'), '2026-12-01');
  await fireEvent.changeText(screen.getByLabelText('To'), '2026-12-05');
  await waitFor(() => screen.getByText('Period: 1 Dec 2026 - 5 Dec 2026'));
  await fireEvent.changeText(screen.getByLabelText('To'), '2026-12-0');
  screen.getByText('Period: 1 Dec 2026 - 5 Dec 2026');

  const asked: string[] = [];
  const { fetch } = app;
  // Notes each address and still passes the request on, so the sandbox goes on answering.
  app.fetch = (request, ...rest) => {
    asked.push(request.url);
    return fetch(request, ...rest);
  };
  planFault(world, { path: '/api/tenant/settlements/pdf', kind: 'refuse', status: 500 });
  const [first] = screen.getAllByRole('button', { name: /^Export PDF/ });
  // getAllByRole already fails when there is no match; this line is for the compiler, which sees
  // first as possibly undefined.
  if (!first) throw new Error('There is no store.');
  await fireEvent.press(first);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(asked.find((url) => url.includes('/pdf'))).toContain('from=2026-12-01&to=2026-12-05');
  expect(screen.getByRole('button', { name: 'OK' })).toBeTruthy();
});

test('two stores or drivers of one name are told apart where they are paid', async () => {
  const { world } = connectSandbox();
  // slice copies the array but not its members, so these are the same stores and drivers that are
  // renamed below. The renaming comes before the screen is rendered, so the screen reads the new
  // names.
  const twins = [world.stores.slice(0, 2), world.drivers.slice(0, 2)];
  for (const store of world.stores.slice(0, 2)) store.name = { ar: 'مخبز', en: 'Bakery' };
  for (const driver of world.drivers.slice(0, 2)) driver.name = 'Ali';
  await signIn('tenant');
  await renderRoutes({ '(tenant)/settlements': TenantSettlementsScreen }, { initialUrl: '/settlements' });
  for (const [index, tab] of ['Manual store payments', 'Manual driver payments'].entries()) {
    await press(tab, 'tab');
    // The backslash lets a leading + in the phone number match as text. getAllByText throws when
    // it finds nothing, so it is the check itself.
    for (const { phone } of twins[index] ?? []) screen.getAllByText(new RegExp(`\\${phone}`));
  }
});
