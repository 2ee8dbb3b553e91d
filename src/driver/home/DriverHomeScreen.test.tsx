/*
 * Renders the driver's home screen against a sandbox server, whose `world` the tests both change
 * and read. `beforeEach` connects that world and sets up a phone that is switched on, permitted
 * and in Damascus. A test then adjusts the phone or plans a fault, calls `open`, presses buttons
 * by their English names, and checks the text on screen or `isOnline` in the world. Changes to the
 * driver belong after `open`, or in its argument, because `open` overwrites them. Time moves when
 * a test advances the timers.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { queryClient } from '@/core/queryCache';
import { foreground } from '@/platform/foreground';
import { deviceLocation } from '@/platform/location';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { SAME_TAP_MS } from '@/ui/widgets/PressShield';
import { take } from '../../../sandbox/driver/rides';
import { statusOf } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { startDriverOnlineBackground, stopDriverOnlineBackground } from '../location/availability';
import { DriverHomeScreen } from './DriverHomeScreen';

// Starts empty and is filled before each test. Filling the same object, rather than replacing it,
// lets modules that have already imported it see the change.
jest.mock('@/platform/location', () => ({ deviceLocation: {} }));
// Jest lifts this call above the imports, so the factory has to load `backgroundPhone` itself
// instead of using the imported name.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
// Nothing is started in the background here. The tests check how these two functions are called.
jest.mock('../location/availability', () => ({
  startDriverOnlineBackground: jest.fn(),
  stopDriverOnlineBackground: jest.fn(async () => undefined),
}));
// The screen calls this when it mounts.
jest.mock('../location/notificationPermission', () => ({ ensureDriverLocationNotificationChannel: async () => {} }));

const allowed = { granted: true, canAskAgain: true, precise: true };
/**
 * `canAskAgain` stays true, so this is a refusal after which the app may still ask.
 */
const refused = { granted: false, canAskAgain: true, precise: false };
const damascus = { lat: 33.5138, lng: 36.2765 };
/**
 * The position that the tests use for a driver outside the service area.
 */
const homs = { lat: 34.73, lng: 36.71 };
let world: World;
let openSettings: jest.Mock;
/**
 * A function rather than a constant, because `world` is set again before each test and a stored
 * driver would belong to the old one.
 */
const driver = () => world.drivers.find(({ id }) => id === 'driver-yousef') as World['drivers'][number];

beforeEach(() => {
  ({ world } = connectSandbox());
  AppState.currentState = 'active';
  // One mock stands for the settings of the device and of the app, so a test counts visits to
  // either.
  openSettings = jest.fn(async () => undefined);
  jest.mocked(startDriverOnlineBackground).mockResolvedValue(true);
  backgroundPhone.reset();
  findAt(damascus);
  Object.assign(deviceLocation, {
    isSwitchedOn: async () => true,
    permission: async () => allowed,
    requestPermission: async () => allowed,
    requestSwitchOn: async () => undefined,
    settings: { ofDevice: openSettings, ofApp: openSettings },
  });
});

/**
 * The timestamp is taken when the position is asked for, so a reading stays fresh however far a
 * test has moved the clock.
 */
function findAt(position: typeof damascus) {
  deviceLocation.position = async () => ({
    ...position,
    accuracy: 8,
    heading: null,
    speed: null,
    timestamp: Date.now(),
  });
}

async function open({ isOnline = false } = {}) {
  // The world is prepared before signing in and rendering, so that the first reads already find
  // this state.
  Object.assign(driver(), { isOnline, position: damascus });
  // Without orders of their own the driver starts with no mission, which would otherwise move the
  // orders to the top and affect going offline.
  world.orders = world.orders.filter(({ driverId }) => driverId !== driver().id);
  await signIn('driver');
  await renderRoutes(
    { '(driver)/index': DriverHomeScreen, '(driver)/missions/[id]': place('details') },
    { initialUrl: '/(driver)' },
  );
  await settle();
}

const press = async (name: string) => {
  // The last button of that name is taken because a dialog may repeat the name of the button that
  // opened it. Two calls of `press('Go offline')` thus press the card's button and then the
  // dialog's.
  await fireEvent.press(screen.getAllByRole('button', { name }).at(-1) as ReturnType<typeof screen.getByRole>);
  await settle();
  // Lets enough time pass for the next press to count as a new one and not as part of the same
  // tap.
  await act(() => jest.advanceTimersByTimeAsync(SAME_TAP_MS));
};
/**
 * Matches the end of the path, so '/presence/online' finds '/api/driver/presence/online'.
 */
const sent = (path: string) => world.received.filter((request) => request.path.endsWith(path));

/**
 * The card's button opens a dialog, and the attempt begins with its 'Continue'.
 */
async function goOnline() {
  await press('Go online');
  await press('Continue');
}

test('on the way, the mission comes first, and otherwise whether the driver is online', async () => {
  await open({ isOnline: true });
  // Reads the headings in the order of the screen, so comparing two indexes tells which one stands
  // higher.
  const headings = () => screen.getAllByRole('heading').map(({ children }) => children.join(''));
  expect(headings().indexOf('You’re online')).toBeLessThan(headings().indexOf('Available Orders'));
  const order = world.orders.find((one) => statusOf(one) === 'READY');
  if (order) take(world, [order], driver());
  // The order was given to the driver directly in the world, so the screen has to be made to read
  // again.
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(headings().indexOf('Active Mission')).toBeLessThan(headings().indexOf('You’re online'));
  // `indexOf` gives -1 for a missing heading, which would pass the comparison above as well, so
  // its presence is checked separately.
  expect(headings()).toContain('Active Mission');
});

test('whoever is offline, and is refused a heartbeat for that, can go online', async () => {
  // This refusal arrives with status 200, so only the body says that something was refused.
  const body = { success: false, message: 'You are offline.' };
  planFault(world, { path: '/api/driver/presence/heartbeat', kind: 'refuse', status: 200, body });
  await open();
  await goOnline();
  expect(driver().isOnline).toBe(true);
});

// The first attempt fails in two ways: the request is lost, or the server refuses it with a known
// code. In both cases the read that follows answers in words instead of data.
test.each([
  { kind: 'drop' } as const,
  { kind: 'refuse', status: 409, body: { code: 'OUTSIDE_DRIVER_COVERAGE' } } as const,
])('whoever reads in words that he is offline can go online after a press that met %j', async (first) => {
  const body = { success: false, message: 'You are offline.' };
  await open();
  planFault(world, { path: '/api/driver/presence/online', ...first });
  // Limited to GET, so that the second request to go online can still reach the world.
  planFault(world, { path: '/api/driver/presence', method: 'GET', kind: 'refuse', status: 200, body, next: 9 });
  await goOnline();
  await press('OK');
  await goOnline();
  expect(driver().isOnline).toBe(true);
});

test('the first time online: location is switched on and allowed on the way, and the same attempt goes on', async () => {
  // Both begin in the state that blocks going online and change when the app asks, as they would
  // if the driver agreed in the system's dialogs.
  let isOn = false;
  let permission = refused;
  Object.assign(deviceLocation, {
    isSwitchedOn: async () => isOn,
    requestSwitchOn: async () => {
      isOn = true;
    },
    permission: async () => permission,
    requestPermission: async () => {
      permission = allowed;
      return permission;
    },
  });
  await open();
  // Called once, so being online afterwards shows that the attempt carried on after both requests.
  await goOnline();
  expect(screen.getByText('Connected - Available')).toBeTruthy();
  expect(driver()).toMatchObject({ isOnline: true, position: damascus });
  expect(startDriverOnlineBackground).toHaveBeenCalledWith(expect.objectContaining({ locale: 'en' }), true);
});

// A row replaces one part of the phone and leaves the rest as `beforeEach` set it, so a single
// obstacle is tested at a time. The last pattern has the `s` flag because its message may run over
// several lines.
test.each([
  [
    'location is switched off',
    { isSwitchedOn: async () => false },
    'Turn on device location services before going online.',
  ],
  ['the permission is refused', { permission: async () => refused }, 'Location permission was denied.'],
  [
    'only a rough position is allowed',
    { permission: async () => ({ ...allowed, precise: false }) },
    'Precise location is required to receive delivery offers.',
  ],
  ['the phone finds no position', { position: () => Promise.reject(new Error()) }, /^Unable to read .*Step outside/s],
])('nobody goes online while %s, and the settings are one press away', async (_, state, message) => {
  Object.assign(deviceLocation, state);
  await open();
  await goOnline();
  expect(screen.getByText(message)).toBeTruthy();
  // The phone is checked before the server is asked, so no request may have left.
  expect(sent('/presence/online')).toHaveLength(0);
  await press('Open settings');
  expect(openSettings).toHaveBeenCalledTimes(1);
  expect(screen.getByRole('button', { name: 'Go online' })).toBeEnabled();
});

/**
 * A refusal with status 409. `as const` keeps `kind` a literal type, and rows that need another
 * status spread the result and replace it.
 */
const fault = (body: object) => ({ kind: 'refuse', status: 409, body }) as const;

// A known code gets the app's own words, even with status 403. An unknown one such as
// LICENCE_EXPIRED shows the server's sentence, whether `error` is that sentence or an object
// holding it in `message`. A 403 with an empty body falls back to the words for missing access,
// and a lost answer is reported as not confirmed, since the server may have acted on it.
test.each([
  [fault({ code: 'OUTSIDE_DRIVER_COVERAGE' }), /so you stay offline\. Try again once you are there\.$/],
  [fault({ error: 'ACTIVE_MISSIONS' }), 'You cannot switch to available while you have active deliveries.'],
  [fault({ code: 'LICENCE_EXPIRED', error: 'Your licence has expired.' }), 'Your licence has expired.'],
  [fault({ error: { code: 409, message: 'Your licence has expired.' } }), 'Your licence has expired.'],
  [{ ...fault({ code: 'OUTSIDE_DRIVER_COVERAGE' }), status: 403 }, /so you stay offline/],
  [{ ...fault({}), status: 403 }, 'You do not have access to this action.'],
  [{ kind: 'drop' } as const, /^Not confirmed/],
])('going online that meets %j is told as what it is', async (planned, message) => {
  await open();
  planFault(world, { path: '/api/driver/presence/online', ...planned });
  await goOnline();
  expect(screen.getByText(message)).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Ready to deliver?')).toBeTruthy();
});

test('a driver whom the server leaves offline outside the service area can try again', async () => {
  await open();
  // The request itself succeeds here. It is the body that says the driver is still offline.
  const body = { isOnline: false, availabilityState: 'OUTSIDE_COVERAGE' };
  planFault(world, { path: '/api/driver/presence', kind: 'refuse', status: 200, body, next: 9 });
  await goOnline();
  expect(screen.getByText('Outside service area')).toBeTruthy();
  await press('OK');
  expect(screen.getByRole('button', { name: 'Go online' })).toBeEnabled();
});

test('a driver outside the service area is online without offers, and one who is not reachable all the time is advised', async () => {
  // The phone reports Homs while `open` puts the driver in Damascus in the world, so the result
  // depends on the position found when going online.
  findAt(homs);
  // Taken away for this test; `beforeEach` resets the background phone.
  backgroundPhone.phone.permissions.allowed.delete('ACCESS_BACKGROUND_LOCATION');
  await open();
  await goOnline();
  expect(screen.getByText('Background delivery offers')).toBeTruthy();
  await press('Open settings');
  expect(openSettings).toHaveBeenCalledTimes(1);
  // The advice about background offers comes first, and the result of going online follows once it
  // is dealt with.
  expect(screen.getByText('Availability status')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Connected - Outside service area')).toBeTruthy();
  expect(screen.getByText('Connected. Enter your service area to receive missions')).toBeTruthy();
});

test('the end of the shift does not wait for the position that a heartbeat is looking for', async () => {
  await open({ isOnline: true });
  // Holds the heartbeat's request until `letGo` is called, so it is still open when the shift
  // ends.
  const letGo = holdBack(world, '/api/driver/presence/heartbeat');
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await press('Go offline');
  expect(screen.getByText('You will stop receiving new offers.')).toBeTruthy();
  await press('Go offline');
  expect(driver().isOnline).toBe(false);
  expect(stopDriverOnlineBackground).toHaveBeenCalledTimes(1);
  // The late heartbeat finishes after the driver went offline and must not bring the online state
  // back.
  letGo();
  await settle();
  expect(screen.getByText('Ready to deliver?')).toBeTruthy();
});

test('without a connection the driver stays online, and is told', async () => {
  await open({ isOnline: true });
  planFault(world, { path: '/api/driver/presence', kind: 'drop', next: 99 });
  await press('Go offline');
  await press('Go offline');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');
  expect(screen.getByText('You’re online')).toBeTruthy();
  // The world still has the driver online, so the card would be wrong to show the shift as over.
  expect(driver().isOnline).toBe(true);
});

// The server's sentence in `error` is preferred when there is one. If `error` holds just the code,
// the app uses its own words, and the Arabic `message` is not shown to a driver who reads English.
test.each([
  [409, { code: 'ACTIVE_DELIVERIES', error: 'Finish your delivery first.' }, 'Finish your delivery first.'],
  [409, { code: 'ACTIVE_DELIVERIES' }, 'You can go offline once your current deliveries are complete.'],
  [
    409,
    { error: 'ACTIVE_DELIVERIES', message: 'أكمل توصيلك أولًا.' },
    'You can go offline once your current deliveries are complete.',
  ],
  [403, { code: 'FORBIDDEN' }, 'You do not have access to this action.'],
])('a shift that the server does not end yet because of %i %j says why', async (status, body, reason) => {
  await open({ isOnline: true });
  planFault(world, { path: '/api/driver/presence/offline', kind: 'refuse', status, body });
  await press('Go offline');
  await press('Go offline');
  expect(screen.getByText(reason)).toBeTruthy();
});

test('a shift that the server ends only after the app has given up waiting is soon seen to be over', async () => {
  await open({ isOnline: true });
  const letGo = holdBack(world, '/api/driver/presence/offline');
  await press('Go offline');
  await press('Go offline');
  // After this wait the app stops waiting and opens a dialog, although the request is still held.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  await settle();
  await press('OK');
  expect(screen.getByText('You’re online')).toBeTruthy();
  letGo();
  // No press follows: within five seconds the screen has to find out by itself that the shift
  // ended.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await settle();
  expect(screen.getByText('Ready to deliver?')).toBeTruthy();
});

test('out of the server’s reach nobody passes for online, and the shift can be ended all the same', async () => {
  await open({ isOnline: true });
  // Heartbeats alone are lost, so the request to go offline can still get through.
  planFault(world, { path: '/api/driver/presence/heartbeat', kind: 'drop', next: 99 });
  const pass = async (ms: number) => {
    await act(() => jest.advanceTimersByTimeAsync(ms));
    await settle();
  };
  await pass(60_000);
  // A single lost heartbeat does not count as a lost connection yet.
  expect(screen.getByText('You’re online')).toBeTruthy();
  // With these two steps 70 seconds have passed since opening, and the lost connection now has to
  // show.
  await pass(5000);
  await pass(5000);
  expect(screen.queryByText('You’re online')).toBeNull();
  expect(screen.getAllByText('Offline: current data unavailable')).toHaveLength(2);
  await press('Go offline');
  await press('Go offline');
  expect(driver().isOnline).toBe(false);
  expect(screen.getByText('Connect')).toBeTruthy();
});

test('a driver who switches location off is taken offline on returning to the app, and is told once', async () => {
  // The spy still calls the real function, and it is placed before `open` to record the listeners
  // that the screen registers.
  const listen = jest.spyOn(foreground, 'onReturn');
  await open({ isOnline: true });
  deviceLocation.isSwitchedOn = async () => false;
  await act(async () => {
    // Calls the recorded listeners, as a return to the app would.
    for (const [comesBack] of listen.mock.calls) comesBack();
  });
  await settle();
  expect(driver().isOnline).toBe(false);
  expect(screen.getByText(/^Turn on device location services before going online. You are offline/)).toBeTruthy();
  await press('Cancel');

  // Puts the driver online again behind the app's back. A minute later they are taken offline a
  // second time, now without a dialog.
  driver().isOnline = true;
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await settle();
  expect(driver().isOnline).toBe(false);
  expect(screen.queryByText('Location unavailable')).toBeNull();
});

test('money in two currencies is shown as two sums', async () => {
  // Amounts are in hundredths: '9440000' reads 94,400 and '1250' reads 12.50.
  const balances = [
    { currencyCode: 'SYP', pendingMinor: '9440000', paidMinor: '0' },
    { currencyCode: 'USD', pendingMinor: '1250', paidMinor: '500' },
  ];
  const body = { financialV2: { balances, transactions: [] } };
  // A planned refusal with status 200 serves as a ready-made answer.
  planFault(world, { path: '/api/finance/v2/overview', kind: 'refuse', status: 200, body });
  await open();
  // `.?` allows for one character before the sum, such as an invisible mark for the writing
  // direction.
  for (const sum of [/^.?94,400/, /^.?\$12\.50/]) expect(screen.getByText(sum)).toBeTruthy();
});
