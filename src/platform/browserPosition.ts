import { fixOf, type PositionFix } from './positionFix';

export function readBrowserPosition(maximumAge: number): Promise<PositionFix> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      // A device that stands still is given the time at which it came there, and yet it is there now.
      ({ coords }) => resolve(fixOf({ coords, timestamp: Date.now() })),
      reject,
      { enableHighAccuracy: true, maximumAge },
    );
  });
}
