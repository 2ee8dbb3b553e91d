import { readBrowserPosition } from './browserPosition';
import type { DeviceLocation, LocationPermission } from './location';

const JUST_NOW_MS = 10_000;

const readPosition = (oldestMs = JUST_NOW_MS) => readBrowserPosition(oldestMs);

const permissionOf = (granted: boolean, canAskAgain: boolean): LocationPermission => ({
  granted,
  canAskAgain,
  precise: granted,
});

const isRefusal = (error: GeolocationPositionError) => error.code === error.PERMISSION_DENIED;

/** Browsers have neither addresses for positions nor settings that a page could open. */
export const deviceLocation: DeviceLocation = {
  async permission() {
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    return permissionOf(state === 'granted', state !== 'denied');
  },
  // The browser asks for permission when the position is read.
  requestPermission: () =>
    readPosition().then(
      () => permissionOf(true, true),
      (error) => permissionOf(!isRefusal(error), !isRefusal(error)),
    ),
  isSwitchedOn: async () => 'geolocation' in navigator,
  requestSwitchOn: async () => undefined,
  position: readPosition,
  postalPlaces: async () => [],
  stopsInBatterySaver: false,
};
