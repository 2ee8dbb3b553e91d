import { fixOf, type PositionFix } from './positionFix';

export function readBrowserPosition(maximumAge: number): Promise<PositionFix> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      // The position of a device that stands still has an old timestamp, although the device is still there.
      ({ coords }) => resolve(fixOf({ coords, timestamp: Date.now() })),
      reject,
      { enableHighAccuracy: true, maximumAge },
    );
  });
}
