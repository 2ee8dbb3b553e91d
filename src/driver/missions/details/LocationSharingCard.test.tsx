/*
 * Renders the sharing card on a route of its own and checks the status line, the buttons and the
 * outcome of presses. Each case goes through `open`, which merges its changes into the `off` state
 * and stores the result in a module variable that the route's component reads. The variable must
 * therefore be set before the routes are rendered.
 */
import { act, screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import { LocationSharingCard } from './LocationSharingCard';
import type { Sharing } from './SharingControls';

/**
 * The base state: an eligible order, sharing off, and background permission not yet granted.
 * `open` copies it shallowly, so a case that leaves `start` alone still calls this very mock, and
 * `off.start` can be asserted on.
 */
const off: Sharing = {
  eligible: true,
  enabled: false,
  state: 'idle',
  error: null,
  lastPublishedAt: null,
  servicesEnabled: true,
  foregroundPermissionGranted: true,
  backgroundPermissionGranted: false,
  permissionCanAskAgain: true,
  notificationPermissionGranted: true,
  notificationPermissionCanAskAgain: true,
  start: jest.fn(async () => undefined),
  stop: jest.fn(async () => undefined),
  retry: jest.fn(),
};

let sharing = off;
/**
 * `isOffered` is false so that the card draws the start button itself.
 */
const Card = () => <LocationSharingCard sharing={sharing} isOffered={false} />;

async function open(changes: Partial<Sharing> = {}) {
  sharing = { ...off, ...changes };
  connectSandbox();
  await renderRoutes({ '(driver)/card': Card }, { initialUrl: '/card' });
}

/**
 * Labels in the order of rendering. The table compares them with `toEqual`, so an additional,
 * absent or moved button fails the case.
 */
const names = () => screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel);

// Each row gives a name, the changes to `off`, the expected line and the expected buttons. The
// last two rows leave `enabled` false, which is why they expect the start button although `state`
// is no longer idle.
test.each<[string, Partial<Sharing>, string, string[]]>([
  ['off', {}, 'Location sharing is off', ['Start location sharing']],
  ['on', { enabled: true, state: 'active' }, 'Location is sharing in foreground and background', ['Stop sharing']],
  [
    'without a network',
    { enabled: true, state: 'retrying' },
    'Connection lost temporarily. Retrying safely',
    ['Stop sharing', 'Retry'],
  ],
  [
    'on a phone that finds no position',
    { servicesEnabled: false, state: 'active' },
    'Location services are disabled on this device',
    ['Start location sharing', 'Open settings'],
  ],
  [
    'refused',
    { state: 'background-denied' },
    'Background location permission is required',
    ['Start location sharing', 'Open settings'],
  ],
])('sharing that is %s says so, with the way on', async (_, changes, line, buttons) => {
  await open(changes);
  expect(screen.getByText(line)).toBeTruthy();
  expect(names()).toEqual(buttons);
});

// The first press only opens the explanation, so `start` must still be uncalled there. The fake
// clock then moves on by 1000 ms inside `act`, which lets React apply updates from timers before
// "Continue" is pressed.
test('sharing starts when the driver has read what it means', async () => {
  await open();
  await press('Start location sharing');
  expect(screen.getByText(/^NOLTO Devid collects precise location/)).toBeTruthy();
  expect(off.start).not.toHaveBeenCalled();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Continue');
  expect(off.start).toHaveBeenCalledTimes(1);
});

test('there is nothing to share for an order that the driver has not accepted', async () => {
  await open({ eligible: false });
  expect(screen.getByRole('button', { name: 'Start location sharing' })).toBeDisabled();
});

// `stop` rejects with an internal text, "storage", while the driver must read the general message.
test('a driver who could not stop being seen is told', async () => {
  await open({ enabled: true, state: 'active', stop: () => Promise.reject(new Error('storage')) });
  await press('Stop sharing');
  expect(screen.getByText('Unable to complete the action. Please try again.')).toBeTruthy();
});
