/*
 * Runs the live map screen against a sandbox server, with fake timers and a mocked map. Each test
 * changes the sandbox world or plans a fault, opens the screen through its route and then reads
 * what is on view. Polling makes time part of most cases, so letPass advances the clock in steps.
 * The map draws nothing here; its moves are seen through the moveTo spy.
 */
import { act, screen } from '@testing-library/react-native';
import { useImperativeHandle } from 'react';
import { AppState } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { build } from '@/platform/build';
import type { MapViewProps } from '@/platform/MapView';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantLiveMapScreen } from './TenantLiveMapScreen';

// The arrow function delays the look at mockMap until a map is rendered. The mock is hoisted above
// the constants, so naming mockMap directly would read it before it is set.
jest.mock('@/platform/MapView', () => ({ MapView: (props: MapViewProps) => mockMap(props) }));
const moveTo = jest.fn();
/**
 * Puts the spy behind the ref, as the screen moves the map through that handle and not through
 * props.
 */
const mockMap = jest.fn(({ ref }: MapViewProps) => {
  useImperativeHandle(ref, () => ({ moveTo }));
  return null;
});

let world: World;

async function open() {
  await signIn('tenant');
  const screens = { '(tenant)/live-map': TenantLiveMapScreen, '(tenant)/drivers/[id]': place('the driver') };
  await renderRoutes(screens, { initialUrl: '/live-map' });
  await settle();
}

/**
 * Advances one second at a time and settles after each, so that reads and retries begun in one
 * second can finish before the next.
 */
async function letPass(seconds: number) {
  for (let second = 0; second < seconds; second += 1) {
    await act(() => jest.advanceTimersByTimeAsync(1000));
    await settle();
  }
}

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  ({ world } = connectSandbox());
});

// Empties the shared cache, or the next test could start with the drivers of this one.
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

test('the drivers are there on a phone whose clock is minutes wrong', async () => {
  // Seven minutes exceed both the ten seconds that an answer may be shown and the thirty seconds
  // of tolerated clock difference, so the drivers appear only if ages are measured by the server's
  // time.
  world.clock.moveBy(-7 * 60_000);
  await open();
  expect(screen.getByText('خالد المصري')).toBeTruthy();
  expect(screen.getAllByText(/^Live coordinates: /).length).toBeGreaterThan(0);
});

test('the drivers are there where the server counts them in text', async () => {
  const metrics = { activeDrivers: '8', onlineDrivers: '5' };
  const drivers = [{ id: 7, name: 'خالد المصري' }];
  // The sanitizer accepts only numbers as counts and only text as an id, so both must have been
  // converted before the answer reaches it.
  const body = { tenantId: 'tenant-damascus', refreshedAt: world.clock.text(), drivers, metrics };
  planFault(world, { path: '/api/tenant/live-grid', kind: 'refuse', status: 200, body });
  await open();
  expect(screen.getByText('خالد المصري')).toBeTruthy();
});

test('one lost answer takes nothing away; old positions go, and the screen says why until it is back', async () => {
  await open();
  planFault(world, { path: '/api/tenant/live-grid', kind: 'drop', next: 100 });
  // After eight seconds the last good answer is still within its ten, although polls have failed
  // since. Four more seconds make twelve, and the drivers go.
  await letPass(8);
  expect(screen.getByText('خالد المصري')).toBeTruthy();
  await letPass(4);
  expect(screen.queryByText('خالد المصري')).toBeNull();
  expect(screen.getByText('Unable to load this page.')).toBeTruthy();

  world.faults.length = 0;
  await press('Refresh');
  expect(screen.getByText('خالد المصري')).toBeTruthy();
  expect(screen.queryByText('Unable to load this page.')).toBeNull();
});

test('a filter narrows the list, which grows by fifty at a time', async () => {
  const [driver] = world.drivers.filter(({ isOnline }) => isOnline);
  if (!driver) throw new Error('Nobody is online.');
  // Copied before the loop below sets the originals offline, so the copies stay online.
  const others = Array.from({ length: 120 }, (_, index) => ({ ...driver, id: `new-${index}`, name: `New ${index}` }));
  for (const one of world.drivers) one.isOnline = false;
  world.drivers.push(...others);
  await open();
  // The originals come first and take up some of the fifty rows. With 8 of them, world.drivers
  // holds 128, and 50 - 128 + 120 leaves 42 copies on view.
  expect(screen.queryAllByText(/^New /)).toHaveLength(50 - world.drivers.length + others.length);

  await press('Online');
  const shown = [screen.getAllByText(/^New /).length];
  for (const _ of [1, 2]) {
    await press('Show more drivers');
    shown.push(screen.getAllByText(/^New /).length);
  }
  // The third step allows 150 rows but only 120 drivers match, so the button goes as well.
  expect(shown).toEqual([50, 100, 120]);
  expect(screen.queryByRole('button', { name: 'Show more drivers' })).toBeNull();

  await press('Inactive');
  expect(screen.getByText('No drivers match this filter')).toBeTruthy();
});

test('a card opens its driver', async () => {
  await open();
  await press('خالد المصري Busy');
  expect(screen.getByText('the driver')).toBeTruthy();
});

test('the map moves for whoever comes or leaves, but not once it was moved by hand, until it was closed', async () => {
  jest.replaceProperty(build, 'liveTrackingMapConfigured', true);
  const [one, other] = world.drivers;
  if (!one || !other) throw new Error('There are too few drivers.');
  // Without orders, the only thing that can move the map is a driver coming or leaving.
  world.orders.length = 0;
  for (const driver of world.drivers) driver.isOnline = driver === one;
  one.position = { lat: 33, lng: 36 };
  other.position = { lat: 34, lng: 36 };
  await open();

  // Forgets earlier moves, makes the change and waits five seconds, one polling interval, for the
  // screen to learn of it. The result lists the latitude of each move.
  const movesAfter = async (change: () => unknown) => {
    moveTo.mockClear();
    await change();
    await letPass(5);
    return moveTo.mock.calls.map(([{ latitude }]) => latitude);
  };
  const setOnline = (isOnline: boolean) => () => Object.assign(other, { isOnline });
  // Halfway between 33 and 34. The next two changes leave the same drivers with the same orders,
  // so nothing moves.
  expect(await movesAfter(setOnline(true))).toEqual([33.5]);
  expect(await movesAfter(() => Object.assign(one, { position: { lat: 33.2, lng: 36 } }))).toEqual([]);
  expect(await movesAfter(() => press('Active'))).toEqual([]);

  mockMap.mock.lastCall?.[0].onMovedByHand?.();
  expect(await movesAfter(setOnline(false))).toEqual([]);
  // Nobody with a position is offline.
  await press('Offline');
  await press('All');
  // The empty filter took the map away and with it the memory of the hand movement. The centre is
  // now between 33.2 and 34.
  expect(await movesAfter(setOnline(true))).toEqual([33.6]);
});
