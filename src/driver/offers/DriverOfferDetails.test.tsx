import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Text } from 'react-native';
import { api } from '@/business/adapter';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { OFFER_TIME } from '../../../sandbox/driver/missions';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { useDriverMissions } from '../missions.queries';
import { DriverOfferDetails } from './DriverOfferDetails';

const GONE = /^This task is no longer available/;
const { world } = connectSandbox();

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Tabs, where a screen stays mounted when another opens over it. */
const Tabs = () => (
  <WorkspaceTabs
    tabs={[{ route: 'index', title: 'Home', icon: 'home' }]}
    hiddenRoutes={['offers/[id]', 'missions/[id]']}
    barHeight={70}
    spaceBelow={8}
  />
);

const screens = {
  '(driver)/_layout': Tabs,
  '(driver)/index': () => <Text>{useDriverMissions().data?.availableOffers.length} offers</Text>,
  '(driver)/offers/[id]': DriverOfferDetails,
  '(driver)/missions/[id]': place('the mission'),
};

/** The link of a notification about the first offer. */
async function linkOfOffer() {
  const driver = await signIn('driver');
  await api().drivers.goOnline(driver, { lat: 33.5138, lng: 36.2765 });
  const [offered] = (await api().drivers.missions(driver)).availableOffers;
  return `/offers/${offered?.offer?.missionId}`;
}

async function openOffer() {
  await renderRoutes(screens, { initialUrl: await linkOfOffer() });
  await settle();
}

test('an offer is on view as long as it holds, also while the server is down', async () => {
  await openOffer();
  expect(screen.getByText('Accept Order')).toBeTruthy();
  planFault(world, { path: '/api/driver/orders', method: 'GET', kind: 'drop', next: 100 });
  // The list is read again every quarter of a minute, and twice more before that counts as failed.
  for (const ms of [16_000, 1_000, 5_000]) {
    await act(() => jest.advanceTimersByTimeAsync(ms));
    await settle();
  }
  expect(screen.getByText('Unable to load this task. Please retry.')).toBeTruthy();
  expect(screen.getByText('Accept Order')).toBeTruthy();

  await act(() => jest.advanceTimersByTimeAsync(OFFER_TIME));
  expect(screen.getByText(GONE)).toBeTruthy();
  world.faults.splice(0);
});

test('an offer that is newer than the list is read before anybody calls it gone', async () => {
  const link = await linkOfOffer();
  planFault(world, { path: '/api/driver/orders', kind: 'refuse', status: 200, body: {} });
  await renderRoutes(screens, { initialUrl: '/' });
  await settle();
  expect(screen.getByText('0 offers')).toBeTruthy();
  planFault(world, { path: '/api/driver/orders', kind: 'drop', next: 100 });
  const before = world.received.length;
  await act(async () => router.push(link));
  await settle();
  expect(world.received.slice(before)).toHaveLength(1);
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  await settle();
  expect(screen.queryByText(GONE)).toBeNull();
  world.faults.splice(0);
  await press('Retry');
  expect(screen.getByText('Accept Order')).toBeTruthy();
});

test('an offer that is made while the list is being read is waited for, too', async () => {
  const link = await linkOfOffer();
  const before = { path: '/api/driver/orders', kind: 'refuse', status: 200, body: {} } as const;
  planFault(world, before);
  await renderRoutes(screens, { initialUrl: '/' });
  const { promise: until, resolve: answer } = Promise.withResolvers<void>();
  planFault(world, { ...before, until });
  await act(() => jest.advanceTimersByTimeAsync(16_000));
  await act(async () => readAgainAfterMessage(false));
  await act(async () => router.push(link));
  const letGo = holdBack(world, '/api/driver/orders');
  answer();
  await settle();
  expect(screen.queryByText(GONE)).toBeNull();
  letGo();
  await settle();
  expect(screen.getByText('Accept Order')).toBeTruthy();
});

test('a driver takes the offer that a notification was about, and finds it there on the way back', async () => {
  await openOffer();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await fireEvent.press(screen.getByText('Accept Order'));
  await settle();
  expect(screen.getByText('the mission')).toBeTruthy();
  // The server gives the accepted mission another id.
  for (const { mission } of world.orders) if (mission) mission.id = `accepted-${mission.id}`;
  await act(async () => router.back());
  await act(() => jest.advanceTimersByTimeAsync(16_000));
  await settle();
  expect(screen.queryByText(GONE)).toBeNull();
  expect(screen.getByText('Continue Mission')).toBeTruthy();
});
