import { Linking } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import { openAppLink } from '@/platform/appLink';

type Coordinate = MissionStop['coordinate'];

export function validMissionCoordinate(coordinate: Coordinate | null | undefined): coordinate is Coordinate {
  const isWithin = (value: unknown, limit: number) => Number.isFinite(value) && Math.abs(Number(value)) <= limit;
  return isWithin(coordinate?.latitude, 90) && isWithin(coordinate?.longitude, 180);
}

export function googleNavigationLinks(coordinate: Coordinate | null | undefined): { app: string; web: string } | null {
  if (!validMissionCoordinate(coordinate)) return null;
  const pair = `${coordinate.latitude},${coordinate.longitude}`;
  const directions = new URLSearchParams({ api: '1', destination: pair, travelmode: 'driving' });
  return {
    app: `google.navigation:q=${pair}&mode=d`,
    web: `https://www.google.com/maps/dir/?${directions}`,
  };
}

/**
 * Leads the driver there: by the maps app, or by its page on a phone that has none. False when neither opens. The app is
 * simply tried, as Android does not say of other apps whether they are there.
 */
export async function openGoogleNavigation(coordinate: Coordinate | null | undefined): Promise<boolean> {
  const links = googleNavigationLinks(coordinate);
  if (!links) return false;
  const opened = openAppLink(links.app).catch(() => Linking.openURL(links.web));
  return opened.then(
    () => true,
    () => false,
  );
}
