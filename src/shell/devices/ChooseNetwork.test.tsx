/*
 * Renders the two blocking device screens with a stored enrollment and checks who is offered the
 * Wi-Fi button. The native kiosk module is mocked, so a press only records a call or fails on
 * demand.
 */
import { screen } from '@testing-library/react-native';
import { merchantKiosk } from '@/platform/merchantKiosk';
import { secureStorage } from '@/platform/secureStorage';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { DeviceLockedScreen } from './DeviceLockedScreen';
import { DeviceUpdateRequiredScreen } from './DeviceUpdateRequiredScreen';

// The mock has to provide openWifi, because ChooseNetwork renders nothing without it.
jest.mock('@/platform/merchantKiosk', () => ({ merchantKiosk: { openWifi: jest.fn() } }));

const screens = { 'device-locked': DeviceLockedScreen, 'device-update-required': DeviceUpdateRequiredScreen };
const CHOOSE = 'Choose a Wi-Fi network';

async function open(screenName: string, ownershipType: string) {
  connectSandbox();
  // Written before rendering, so that the ownership is already stored when the screen mounts.
  await secureStorage.write('nolto.sy.merchant_device_enrollment.v1', JSON.stringify({ ownershipType }));
  await renderRoutes(screens, { initialUrl: `/${screenName}` });
}

test.each(Object.keys(screens))('a store’s tablet finds another network although it shows %s', async (screenName) => {
  await open(screenName, 'COMPANY_OWNED');
  await press(CHOOSE);
  expect(merchantKiosk?.openWifi).toHaveBeenCalledTimes(1);
  // Only the next call rejects, so the second press takes the path that shows the alert.
  jest.mocked(merchantKiosk?.openWifi)?.mockRejectedValueOnce(new Error('No such settings'));
  await press(CHOOSE);
  expect(screen.getByText('This device could not open its Wi-Fi settings.')).toBeTruthy();
});

test('a user’s own phone has its settings', async () => {
  await open('device-locked', 'BYOD');
  // Finding the title first shows that the screen has rendered, so the missing button means
  // something.
  expect(screen.getByText('Device access locked')).toBeTruthy();
  expect(screen.queryByRole('button', { name: CHOOSE })).toBeNull();
});
