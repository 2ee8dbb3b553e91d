import type { DeviceLocation, Position } from './location';

const JUST_NOW_MS = 10_000;

function readPosition(): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude }),
      reject,
      { enableHighAccuracy: true, maximumAge: JUST_NOW_MS },
    );
  });
}

const isRefusal = (error: GeolocationPositionError) => error.code === error.PERMISSION_DENIED;

/** A browser has no address for a position, and no settings to which a page could lead. */
export const deviceLocation: DeviceLocation = {
  async permission() {
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    return { granted: state === 'granted', canAskAgain: state !== 'denied' };
  },
  // It asks by itself when the position is read.
  requestPermission: () =>
    readPosition().then(
      () => ({ granted: true, canAskAgain: true }),
      (error) => ({ granted: !isRefusal(error), canAskAgain: !isRefusal(error) }),
    ),
  isSwitchedOn: async () => 'geolocation' in navigator,
  requestSwitchOn: async () => undefined,
  position: readPosition,
  postalPlaces: async () => [],
};
