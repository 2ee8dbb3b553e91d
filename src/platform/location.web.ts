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

/** A browser has no address for a position, and no settings to which a page could lead. */
export const deviceLocation: DeviceLocation = {
  async permission() {
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    return permissionOf(state === 'granted', state !== 'denied');
  },
  // It asks by itself when the position is read.
  requestPermission: () =>
    readPosition().then(
      () => permissionOf(true, true),
      (error) => permissionOf(!isRefusal(error), !isRefusal(error)),
    ),
  isSwitchedOn: async () => 'geolocation' in navigator,
  requestSwitchOn: async () => undefined,
  position: readPosition,
  postalPlaces: async () => [],
};
