/*
 * Runs the read hooks of the operator's workspace against the sandbox server and compares their
 * results with excerpts of the expected answers. Before each test the sandbox is connected and an
 * operator is signed in. The first table covers ordinary reads, the second covers lists that the
 * server leaves out, and the last test covers cases in which no request may start.
 */
import { waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import {
  useTenantCurrentInvoice,
  useTenantInvoiceDetails,
  useTenantInvoices,
  useTenantSubscriptionSummary,
} from './billing/billing.queries';
import {
  useTenantCustomerDetails,
  useTenantCustomers,
  useTenantDriverDetails,
  useTenantDrivers,
  useTenantMerchantDetails,
  useTenantMerchants,
} from './partners/partners.queries';
import { useTenantReports } from './reports/activityReport.queries';

let world: World;
/**
 * `useAuth` returns whatever is held here at the time of the call, so a test signs the operator
 * out by setting `user` to null.
 */
let mockAuth: { user: MobileSession | null };
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

beforeEach(async () => {
  ({ world } = connectSandbox());
  mockAuth = { user: await signIn('tenant') };
});
// The tests share one query cache. An answer left in it could serve a later test, which would then
// not meet the fault it has planned.
afterEach(() => queryClient.clear());

/**
 * The part of a query result that the tests look at. With `data` unknown, hooks with quite
 * different answers fit into one table.
 */
type Read = { data: unknown; isError: boolean; fetchStatus: string };
/**
 * `one` accepts further fields, and `some` accepts further entries in any order. Where neither is
 * used the comparison is strict: the answer for the drivers may have no other field with a value
 * beside `drivers`.
 */
const one = expect.objectContaining;
const some = expect.arrayContaining;

// Hooks that need an argument are wrapped in a function, so that they are still called during the
// render. The row for the printed invoice chains two reads: its id is empty until the list has
// arrived, and a read without an id waits. In the last row the monthly price is a bigint in minor
// units, 75_000_000n, a hundred times the 750_000 of the next invoice.
test.each<[string, () => Read, object]>([
  [
    'the stores, and where the operator delivers',
    useTenantMerchants,
    one({
      merchants: some([one({ id: 'store-yasmin', isOpen: true, storeCategoryId: 'restaurants' })]),
      coverage: { cities: [one({ name: 'دمشق' })], zones: some([one({ id: 'zone-mezzeh' })]) },
    }),
  ],
  [
    'a store',
    () => useTenantMerchantDetails('store-yasmin'),
    one({
      merchant: one({ name: 'مطعم ياسمين الشام' }),
      editor: one({
        codEnabled: true,
        status: 'ACTIVE',
        merchantRevenueShareOverride: null,
        version: expect.any(String),
      }),
      assignment: one({ city: 'دمشق' }),
      delivery: { current: one({ type: 'FIXED' }) },
      contact: one({ fullName: 'سامر الخطيب' }),
    }),
  ],
  ['the drivers', useTenantDrivers, { drivers: some([one({ id: 'driver-majd', isOnline: false, isActive: true })]) }],
  [
    'a driver',
    () => useTenantDriverDetails('driver-khaled'),
    one({ name: 'خالد المصري', plateNumber: '200301', zones: { cities: ['دمشق'], zipCodes: [] }, documentDetails: [] }),
  ],
  [
    'the customers',
    useTenantCustomers,
    { customers: some([one({ id: 'customer-layla', spend: one({ currency: 'SYP' }) })]) },
  ],
  ['a customer', () => useTenantCustomerDetails('customer-layla'), one({ name: 'ليلى حداد', activeOrders: 1 })],
  [
    'how the region did',
    () => useTenantReports('3m'),
    one({
      kpis: one({ totalOrders: expect.any(Number) }),
      charts: one({
        timeSeries: some([one({ revenue: expect.any(Number) })]),
        invoiceStatusBreakdown: some([one({ status: 'ISSUED', count: 1, amount: 750_000 })]),
        merchantBreakdown: some([one({ id: 'store-yasmin' })]),
      }),
    }),
  ],
  // The amounts of an invoice stay as the server writes them, as they are compared with each other.
  ['the invoices', useTenantInvoices, some([one({ status: 'ISSUED', totalAmount: '750000.00' })])],
  [
    'an invoice as it is printed',
    () => useTenantInvoiceDetails(useTenantInvoices().data?.[0]?.id ?? ''),
    one({ detailModel: one({ totalAmount: '750000.00', merchantRows: some([one({ id: 'store-yasmin' })]) }) }),
  ],
  ['the invoice of this month', useTenantCurrentInvoice, one({ status: 'ISSUED', dueDate: expect.any(String) })],
  [
    'the plan',
    useTenantSubscriptionSummary,
    one({
      subscription: one({ plan: one({ monthlyPriceMinor: 75_000_000n }) }),
      nextInvoicePreview: { nextInvoice: one({ invoiceWillBeCreated: true, amount: 750_000 }) },
    }),
  ],
])('an operator can read %s', async (_, read, answer) => {
  const { result } = await renderReads(read);
  // An error ends the wait as well as data does. A failed read then shows up in the comparison
  // below instead of as a timeout.
  await waitFor(() => expect(result.current.data ?? result.current.isError).toBeTruthy());
  expect(result.current.data).toEqual(answer);
});

// The first row leaves the list out of the answer and the second sends null for it. Both have to
// arrive as an empty list, so that a screen needs no case of its own for them.
test.each([
  ['stores', useTenantMerchants, '/api/tenant/merchants', {}, { merchants: [] }],
  ['drivers', useTenantDrivers, '/api/tenant/drivers', { drivers: null }, { drivers: [] }],
])('a server may leave out the list of %s while there are none', async (_, read, path, body, answer) => {
  // Status 200 makes the planned answer a success, so the hook has to read this body and not
  // report an error.
  planFault(world, { path, kind: 'refuse', status: 200, body });
  const { result } = await renderReads<Read>(read);
  await waitFor(() => expect(result.current.data ?? result.current.isError).toBeTruthy());
  expect(result.current.data).toMatchObject(answer);
});

test('a record without an id is not asked for, nor anything by somebody who has signed out', async () => {
  const nameless = await renderReads(() => [useTenantMerchantDetails(''), useTenantInvoiceDetails('')]);
  // `data` is undefined for a read under way as well as for one that never began, so only
  // `fetchStatus` can show that nothing was asked for.
  expect(nameless.result.current.map(({ fetchStatus }) => fetchStatus)).toEqual(['idle', 'idle']);
  // Set before the next render, whose hook then finds no user.
  mockAuth = { user: null };
  const { result } = await renderReads(useTenantInvoices);
  expect(result.current.fetchStatus).toBe('idle');
});
