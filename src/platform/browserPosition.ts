import { fixOf, type PositionFix } from './positionFix';

export function readBrowserPosition(maximumAge: number): Promise<PositionFix> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition((reading) => resolve(fixOf(reading)), reject, {
      enableHighAccuracy: true,
      maximumAge,
    });
  });
}
