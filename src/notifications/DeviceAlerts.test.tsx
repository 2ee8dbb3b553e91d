/*
 * Checks which alert card the user sees for a given push registration state, and what its button
 * does. The registration state, the permission request and the settings call are mocked, so a test
 * sets `mockState`, renders the card and presses the button by its label. By default the
 * permission request fails, which sends the settings button on to the settings.
 */
import { screen } from '@testing-library/react-native';
import { openMobilePushSettings } from '@/platform/push';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { DeviceAlerts } from './DeviceAlerts';
import { requestMobilePushPermissionAndSync } from './push/registration';
import type { PushRegistrationState } from './push/registrationState';

/**
 * Jest lifts `jest.mock` above the imports and lets a factory use outer variables only if their
 * names start with `mock`. The factory below reads it on each call, so a test can set it later.
 */
let mockState: PushRegistrationState;

jest.mock('@/core/auth/AuthProvider', () => ({
  ...jest.requireActual('@/core/auth/AuthProvider'),
  useAuth: () => ({ user: { id: 'user-1' } }),
}));
jest.mock('@/platform/push', () => ({ openMobilePushSettings: jest.fn() }));
// The failing default also shows that the card copes with a rejected request.
jest.mock('./push/registration', () => ({ requestMobilePushPermissionAndSync: jest.fn().mockRejectedValue('off') }));
jest.mock('./push/registrationState', () => ({
  getMobilePushRegistrationState: () => mockState,
  subscribeToMobilePushRegistration: () => () => undefined,
}));

const settings = 'Open notification settings';

// Each row has the state, the text expected, the button's label and the mock it should reach.
test.each<[PushRegistrationState, RegExp, string, unknown]>([
  [{ status: 'permission-denied', canAskAgain: false }, /permission is off/, settings, openMobilePushSettings],
  [{ status: 'silenced' }, /do not hear new orders/, settings, openMobilePushSettings],
  [{ status: 'permission-denied', canAskAgain: true }, /is off/, 'Retry', requestMobilePushPermissionAndSync],
  [
    { status: 'retrying', code: 'NETWORK', stage: 'backend-registration' },
    /^Reconnecting .* could not be linked to your account/,
    'Retry',
    requestMobilePushPermissionAndSync,
  ],
])('a phone that stays silent says why, and what helps: %j', async (state, reason, button, way) => {
  // Must be set before rendering, as the mocked subscription never reports a change.
  mockState = state;
  await renderRoutes({ index: DeviceAlerts }, { initialUrl: '/' });
  expect(screen.getByText(reason)).toBeOnTheScreen();
  await press(button);
  expect(way).toHaveBeenCalled();
  // After a retry the label has to be back to 'Retry', which shows that the busy state ends even
  // on failure.
  expect(screen.getByRole('button', { name: button })).toBeEnabled();
});

test('a phone whose alerts work says nothing', async () => {
  mockState = { status: 'registered' };
  await renderRoutes({ index: DeviceAlerts }, { initialUrl: '/' });
  expect(screen.queryByText('Device alerts')).toBeNull();
});

test('a phone that still asks for the permission is asked before the settings open', async () => {
  mockState = { status: 'permission-denied', canAskAgain: false };
  const permission = { granted: true, canAskAgain: true };
  // Holds for one call only. The default rejection applies again afterwards.
  jest
    .mocked(requestMobilePushPermissionAndSync)
    .mockResolvedValueOnce({ permission, registered: Promise.resolve(true) });
  // The table's rows have already opened the settings through this mock, and their calls would
  // spoil the check below.
  jest.mocked(openMobilePushSettings).mockClear();
  await renderRoutes({ index: DeviceAlerts }, { initialUrl: '/' });
  await press(settings);
  expect(openMobilePushSettings).not.toHaveBeenCalled();
});
