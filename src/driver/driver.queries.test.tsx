/*
 * Plays a driver's shift against the sandbox server, with the real query and command hooks
 * rendered together so that a command's effect shows in the reads beside it. The tests share one
 * world and run in order: the second expects the driver to be online because the first left him
 * so. The query cache is emptied after each test, so what carries over lives in the server, not in
 * the app.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { resetSessionQueryCache } from '@/core/queryCache';
import { deviceLocation } from '@/platform/location';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { StillBusyError } from '@/ui/commands/commandFailure';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import { DRIVER_AVAILABILITY_TASK_NAME } from './location/taskNames';
import { driverWorkspace } from './missions/missionModel';
import {
  useDriverAcceptAvailableOrder,
  useDriverDeclineAvailableOrder,
  useDriverMission,
  useDriverMissions,
  useDriverMissionTransition,
} from './missions.queries';
import { useDriverPresence, useGoDriverOffline, useGoDriverOnline } from './presence.queries';

/**
 * Jest lets a lifted mock factory use an outer variable only if its name begins with "mock".
 * useAuth reads it at each call, so assigning another user here changes who is signed in.
 */
let mockAuth: Partial<AuthContextValue>;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/location', () => ({
  deviceLocation: {
    isSwitchedOn: async () => true,
    permission: async () => ({ granted: true, canAskAgain: true, precise: true }),
    position: jest.fn(async () => ({ lat: 33.51, lng: 36.29, accuracy: 8, timestamp: Date.now() })),
  },
}));

const { world } = connectSandbox();
const damascus = { lat: 33.5138, lng: 36.2765, accuracy: 12 };

beforeAll(async () => {
  mockAuth = { user: await signIn('driver') };
});
afterEach(resetSessionQueryCache);

/**
 * Counts commands only, since the feed of missions is read with GET.
 */
const commandsSent = () => world.received.filter(({ method, path }) => method === 'POST' && path.includes('missions'));

test('a driver goes online, takes one of the offers once, and picks it up without waiting for a position', async () => {
  const { result } = await renderReads(() => ({
    presence: useDriverPresence(),
    feed: useDriverMissions(),
    online: useGoDriverOnline(),
    accept: useDriverAcceptAvailableOrder(),
    decline: useDriverDeclineAvailableOrder(),
    transition: useDriverMissionTransition(),
  }));
  const workspace = () => driverWorkspace(result.current.feed.data);
  await waitFor(() => expect(result.current.presence.data).toMatchObject({ isOnline: false }));

  await act(() => result.current.online.mutateAsync(damascus));
  expect(result.current.presence.data).toMatchObject({ availabilityState: 'AVAILABLE' });
  // Two offers are needed, one to decline and one to accept.
  await waitFor(() => expect(workspace().available.length).toBeGreaterThan(1));
  const [declined, wanted] = workspace().available;
  if (!declined || !wanted) throw new Error('Too little is offered.');

  await act(() => result.current.decline.mutateAsync(declined));
  expect(workspace().available).not.toContainEqual(expect.objectContaining({ id: declined.id }));

  const before = commandsSent().length;
  // The answer to the accept is lost. The first call must still end with the order's id while only
  // one POST is counted, so the success cannot come from sending the command again.
  planFault(world, { path: '/api/driver/missions', method: 'POST', kind: 'dropAnswer' });
  // Both calls start before either has ended, and the second is expected to fail as still busy.
  // Promise.all would reject on that failure and lose the result of the first.
  const [first, second] = await act(() =>
    Promise.allSettled([result.current.accept.mutateAsync(wanted), result.current.accept.mutateAsync(wanted)]),
  );
  expect(first).toMatchObject({ value: wanted.id });
  expect(second).toMatchObject({ reason: expect.any(StillBusyError) });
  expect(commandsSent()).toHaveLength(before + 1);
  await waitFor(() => expect(workspace().active).toMatchObject([{ id: wanted.id }]));

  // The phone finds no position, as in a garage.
  jest.mocked(deviceLocation.position).mockReturnValue(new Promise(() => undefined));
  // While these reads are held back, the new status cannot come from them. The order and its stop
  // must both show PICKED_UP from the command alone.
  const release = holdBack(world, '/api/driver/orders', 'GET');
  await act(() => result.current.transition.mutateAsync({ missionId: wanted.id, status: 'PICKED_UP' }));
  expect(workspace().active).toMatchObject([{ status: 'PICKED_UP', navigation: { stops: [{ status: 'PICKED_UP' }] } }]);
  release();
});

test('a driver who goes offline is no longer located, and a heartbeat under way does not undo that', async () => {
  const { running } = backgroundPhone.phone;
  // Marks the location task as running, so that the empty set at the end shows it was stopped.
  running.add(DRIVER_AVAILABILITY_TASK_NAME);
  const { result } = await renderReads(() => ({ presence: useDriverPresence(), offline: useGoDriverOffline() }));
  await waitFor(() => expect(result.current.presence.data).toMatchObject({ isOnline: true }));
  const release = holdBack(world, '/api/driver/presence/heartbeat');
  let heartbeat: Promise<unknown> | undefined;
  // The braces keep the promise from being returned. If act received it, it would wait for a
  // heartbeat that is held back until later.
  await act(async () => {
    heartbeat = result.current.presence.refetch();
  });
  await act(() => result.current.offline.mutateAsync());
  // The late heartbeat is let through only once the driver is offline, and its answer must not put
  // him back online.
  release();
  await act(() => heartbeat);
  expect(result.current.presence.data).toMatchObject({ isOnline: false });
  expect(running.size).toBe(0);
});

test('nothing is read for anybody but a driver', async () => {
  const driver = mockAuth;
  mockAuth = { user: await signIn('customer') };
  // Counted after the sign-in, so that requests made by signing in do not matter.
  const sent = world.received.length;
  await renderReads(() => [useDriverPresence(), useDriverMissions(), useDriverMission('o1')]);
  expect(world.received).toHaveLength(sent);
  mockAuth = driver;
});
