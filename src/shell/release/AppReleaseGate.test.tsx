/*
 * Mounts the gate around a plain text and checks when that text, a required update or an optional
 * one is on the screen. The installed version is fixed at 5, so the tests choose their case by
 * what they publish: a minimum of 7 requires the update, a latest of 7 alone only offers it.
 * Storage outlives an unmount, so unmounting and calling start again plays a restart of the app.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { AppState, I18nManager, Linking, Text } from 'react-native';
import { DRIVER_AVAILABILITY_TASK_NAME, DRIVER_LOCATION_TASK_NAME } from '@/driver/location/taskNames';
import { merchantKiosk } from '@/platform/merchantKiosk';
import { storage } from '@/platform/storage';
import { answers } from '@/testing/answers';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { sendCommand } from '../../../sandbox/devices/tablets';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { publishRelease } from '../../../sandbox/server/releasePolicy';
import type { World } from '../../../sandbox/server/world';
import { activateMerchantDevice } from '../devices/merchantDevice';
import { AppReleaseGate } from './AppReleaseGate';

jest.mock('@/platform/appVersion', () => ({ installedVersionCode: 5 }));
// Jest lifts this call above the imports, so the factory loads the helper itself. The tests read
// the running tasks from that same helper.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/merchantKiosk', () => ({
  merchantKiosk: {
    getDeviceInfo: async () => ({ deviceUuid: 'device-1', deviceName: 'Counter', appVersion: '1.0.0' }),
    applyKioskPolicy: jest.fn(),
    exitKiosk: jest.fn(),
    openWifi: jest.fn(),
  },
}));

const POLICY = '/api/mobile/release-policy';

let world: World;

// What one test stores must not decide the next, so the kept policy and the dismissal are both
// removed: the template gives the keys ending in release_policy_v1 and release_dismiss_v1. English
// is set because the tests look texts up by their English wording.
beforeEach(async () => {
  ({ world } = connectSandbox());
  I18nManager.isRTL = false;
  await storage.write('@nolto_sy_language', 'en');
  await Promise.all(['policy', 'dismiss'].map((name) => storage.remove(`@nolto_sy_android_release_${name}_v1`)));
});

function Layout() {
  return (
    <I18nProvider>
      <PremiumDialogProvider>
        <AppReleaseGate>
          <Text>the app</Text>
        </AppReleaseGate>
      </PremiumDialogProvider>
    </I18nProvider>
  );
}

/**
 * Runs inside act, so that state changes caused by arriving answers are rendered before the next
 * expectation.
 */
const settle = () => act(answers);

async function start() {
  await renderRouter({ _layout: Layout, index: () => null }, { initialUrl: '/' });
  await settle();
}

/**
 * The prompt is undefined when neither form is on the screen. The names match the test IDs that
 * ReleasePrompt sets.
 */
const seen = () => ({
  app: screen.queryByText('the app') !== null,
  prompt: ['required', 'optional'].find((form) => screen.queryByTestId(`release:${form}`)),
});

/**
 * Plays the return to the app by calling the AppState listener that was registered last. Without a
 * registered listener, the defaults make this do nothing but settle.
 */
async function comeBack() {
  const [[, report] = []] = jest.mocked(AppState.addEventListener).mock.calls.slice(-1);
  await act(() => report?.('active'));
  await settle();
}

test('a version that may no longer run only shows the update, also for a day without the server', async () => {
  publishRelease(world, { latest: 7, minimum: 7 });
  await start();
  expect(seen()).toEqual({ app: false, prompt: 'required' });
  expect(screen.queryByText('Later')).toBeNull();
  await screen.unmount();

  // The request fails now, so the block can only come from the policy kept by the first start.
  planFault(world, { path: POLICY, kind: 'drop' });
  await start();
  expect(seen()).toEqual({ app: false, prompt: 'required' });
  await screen.unmount();

  // After 25 hours the kept policy is more than a day old and no longer blocks the app.
  await act(() => jest.advanceTimersByTimeAsync(25 * 60 * 60 * 1000));
  planFault(world, { path: POLICY, kind: 'drop' });
  await start();
  expect(seen()).toEqual({ app: true, prompt: undefined });
});

test('a driver who has to update gets no offers meanwhile, and customers go on seeing where their order is', async () => {
  const { running } = backgroundPhone.phone;
  for (const task of [DRIVER_AVAILABILITY_TASK_NAME, DRIVER_LOCATION_TASK_NAME]) running.add(task);
  publishRelease(world, { latest: 7 });
  await start();
  expect(running.size).toBe(2);
  await screen.unmount();

  // Only the minimum changes here: the offers task ends, while the location task goes on.
  publishRelease(world, { latest: 7, minimum: 7 });
  await start();
  expect([...running]).toEqual([DRIVER_LOCATION_TASK_NAME]);
});

test('an optional update is offered above the app, and again for the next version', async () => {
  publishRelease(world, { latest: 7 });
  await start();
  expect(seen()).toEqual({ app: true, prompt: 'optional' });
  await fireEvent.press(screen.getByText('Later'));
  expect(seen().prompt).toBeUndefined();
  await screen.unmount();

  await start();
  expect(seen().prompt).toBeUndefined();
  await screen.unmount();

  // The dismissal counted for version 7 only, so version 8 is offered again.
  publishRelease(world, { latest: 8 });
  await start();
  expect(seen().prompt).toBe('optional');
});

test('without an answer of the server, the app starts after four and a half seconds', async () => {
  holdBack(world, POLICY);
  await start();
  // 4400 ms lies just below the limit of 4500 ms, and the further 200 ms lead to 4600, just past
  // it.
  await act(() => jest.advanceTimersByTimeAsync(4400));
  expect(seen().app).toBe(false);
  await act(() => jest.advanceTimersByTimeAsync(200));
  await settle();
  expect(seen().app).toBe(true);
});

test('the app checks again at once when the user returns from the Play Store', async () => {
  publishRelease(world, { latest: 7, minimum: 7 });
  const open = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No store'));
  await start();
  await fireEvent.press(screen.getByText('Update Now'));
  await settle();
  expect(screen.getByRole('alert')).toHaveTextContent(/Could not open Google Play/);

  // This answer carries no policy and would lift the block. Coming back after the store failed to
  // open still leaves the app hidden; only the return after a successful opening shows it.
  planFault(world, { path: POLICY, kind: 'refuse', status: 200, body: { policy: null } });
  await comeBack();
  expect(seen().app).toBe(false);

  open.mockResolvedValue();
  await fireEvent.press(screen.getByText('Update Now'));
  await settle();
  await comeBack();
  expect(seen().app).toBe(true);
});

test('a tablet that has to be updated finds another network, and leaves the kiosk mode when its operator wants it', async () => {
  const terms = { merchantId: 'store-yasmin', tenantId: 'tenant-damascus' };
  const kind = { ownershipType: 'COMPANY_OWNED', operatingMode: 'KIOSK', expiresAt: world.clock.now() + 1000 } as const;
  world.tablets.codes.set('NDV-1', { ...terms, ...kind });
  await activateMerchantDevice('NDV-1');
  publishRelease(world, { latest: 7, minimum: 7 });
  await start();
  await fireEvent.press(screen.getByText('Choose a Wi-Fi network'));
  await settle();
  expect(merchantKiosk?.openWifi).toHaveBeenCalledTimes(1);

  const [tablet] = world.tablets.devices;
  // Sent after the first request of pollKioskExits, so they are found by the next one, 60,000 ms
  // later. The logout must stay pending, since this screen carries out only the exit.
  for (const wanted of ['FORCE_LOGOUT', 'EXIT_KIOSK'] as const) if (tablet) sendCommand(tablet, wanted);
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await settle();
  expect(merchantKiosk?.exitKiosk).toHaveBeenCalledTimes(1);
  expect(tablet?.commands.map(({ status }) => status)).toEqual(['PENDING', 'EXECUTED']);
});
