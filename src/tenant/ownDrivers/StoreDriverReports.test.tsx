/*
 * Runs the two screens about the stores' own drivers against the sandbox server, from the route to
 * the opened sheet. Tests that need a special answer plan it in `world`, and the others use the
 * sandbox's own data. `open` and `press` wait until the screen has settled, so expectations may
 * follow at once.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { StoreDriverReports } from './StoreDriverReports';
import { TenantStoreDrivers } from './TenantStoreDrivers';

const path = '/api/own-driver-reports';
let world: World;

// The world is taken anew for each test, as planned faults are entered in it. The sandbox is
// connected first, so that it is there for the sign-in.
beforeEach(async () => {
  world = connectSandbox().world;
  await signIn('tenant');
});

/**
 * Both screens are registered, whichever one the test starts with.
 */
async function open(initialUrl: string) {
  const screens = {
    '(tenant)/store-drivers': TenantStoreDrivers,
    '(tenant)/store-driver-reports': StoreDriverReports,
  };
  await renderRoutes(screens, { initialUrl });
  await settle();
}

/**
 * Presses the first control with this label, as several rows may share it. If there is none,
 * `getAllByLabelText` throws, so the condition only satisfies the type.
 */
async function press(name: string | RegExp) {
  const [control] = screen.getAllByLabelText(name);
  if (control) await fireEvent.press(control);
  await settle();
}

test('an operator reads who is entitled to the fee, under the agreement of each assignment', async () => {
  await open('/store-driver-reports');
  expect(screen.getByText('Driver earnings')).toBeTruthy();
  // The tab switches to the other agreement, under which the fee belongs to the merchant. The
  // sheet of such an assignment states the fee, but no compensation for the driver.
  await fireEvent.press(screen.getByRole('tab', { name: 'Merchant settlement' }));
  await settle();
  expect(screen.queryByText('Driver earnings')).toBeNull();
  expect(screen.getByText('Merchant delivery fee entitlement')).toBeTruthy();
  await press(/Completed & earned$/);
  expect(screen.getByText('Delivery fee')).toBeTruthy();
  expect(screen.queryByText('Earned driver compensation')).toBeNull();
});

test('a delivery under a newer agreement is in the report, and further pages need no totals', async () => {
  const about = { merchantName: 'Barada Grill', driverId: 'd', currencyCode: 'SYP', driverEarningMinor: '100' };
  const total = { ...about, merchantId: 's', completedDeliveries: 1 };
  // SHARED is a mode that the app does not name. It has to be treated like DIRECT_TO_DRIVER, the
  // only mode for which the sheet shows a compensation, instead of making the whole report
  // unreadable.
  const row = { ...about, id: 'a1', orderId: 'o1', mode: 'SHARED', deliveryFeeMinor: '200', earned: true };
  const summary = ['DIRECT_TO_DRIVER', 'SHARED'].map((mode) => ({ ...total, mode }));
  // A planned refusal with status 200 serves as a prepared answer. Each is used for one request,
  // so the order of the two calls matters: first the opening page, then the next one, which has no
  // `summary`.
  const answer = (body: object) => planFault(world, { path, kind: 'refuse', status: 200, body });
  answer({ summary, rows: [row], nextCursor: '1' });
  answer({ rows: [{ ...row, id: 'a2', merchantName: 'Shaalan Oven' }] });
  await open('/store-driver-reports');
  expect(screen.getAllByText('Driver earnings')).toHaveLength(2);
  await press('Load more');
  await press(/^Shaalan Oven/);
  expect(screen.getByText('Earned driver compensation')).toBeTruthy();
});

test('what was read stays on view when the next page cannot be read', async () => {
  await open('/store-driver-reports');
  // Planned only after the first page has been read, so that the fault hits the next one. It
  // applies once, which is why the retry succeeds.
  planFault(world, { path, kind: 'drop' });
  await press('Load more');
  expect(screen.getByText('Unable to load data')).toBeTruthy();
  expect(screen.getByText('Assignment history')).toBeTruthy();
  await press('Retry');
  expect(screen.queryByText('Unable to load data')).toBeNull();
});

// The list of stores gives only the number of drivers, and their names appear once a store is
// chosen. The driver opened here falls under the merchant's agreement, so the sheet has no line
// for direct earnings.
test('the drivers of one store are named where it is about that store alone', async () => {
  await open('/store-drivers');
  expect(screen.getByText('2 linked drivers')).toBeTruthy();
  expect(screen.queryByText('يوسف درويش')).toBeNull();
  await press('View store drivers: Yasmin al-Sham');
  expect(screen.queryByText('Qasioun Bakery')).toBeNull();
  await press(/^خالد المصري/);
  expect(screen.getByText('Managed by merchant')).toBeTruthy();
  expect(screen.queryByText('Earned from direct settlements')).toBeNull();
});
