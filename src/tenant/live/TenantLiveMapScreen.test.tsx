import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantLiveMapScreen } from './TenantLiveMapScreen';

let world: World;

async function open() {
  await signIn('tenant');
  const screens = { '(tenant)/live-map': TenantLiveMapScreen, '(tenant)/drivers/[id]': place('the driver') };
  await renderRoutes(screens, { initialUrl: '/live-map' });
  await settle();
}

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

afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

test('the drivers are there on a phone whose clock is minutes wrong', async () => {
  world.clock.moveBy(-7 * 60_000);
  await open();
  expect(screen.getByText('خالد المصري')).toBeTruthy();
  expect(screen.getAllByText(/^Live coordinates: /).length).toBeGreaterThan(0);
});

test('one lost answer takes nothing away; old positions go, and the screen says why until it is back', async () => {
  await open();
  planFault(world, { path: '/api/tenant/live-grid', kind: 'drop', next: 100 });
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
  const others = Array.from({ length: 120 }, (_, index) => ({ ...driver, id: `new-${index}`, name: `New ${index}` }));
  for (const one of world.drivers) one.isOnline = false;
  world.drivers.push(...others);
  await open();
  expect(screen.queryAllByText(/^New /)).toHaveLength(50 - world.drivers.length + others.length);

  await press('Online');
  const shown = [screen.getAllByText(/^New /).length];
  for (const _ of [1, 2]) {
    await press('Show more drivers');
    shown.push(screen.getAllByText(/^New /).length);
  }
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
