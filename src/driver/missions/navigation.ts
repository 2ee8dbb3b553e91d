import { Linking } from 'react-native';
import { openAppLink } from '@/platform/appLink';
import type { MapPoint } from '@/platform/MapView';

export function googleNavigationLinks(coordinate: MapPoint): { app: string; web: string } {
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
export async function openGoogleNavigation(coordinate: MapPoint): Promise<boolean> {
  const links = googleNavigationLinks(coordinate);
  const opened = openAppLink(links.app).catch(() => Linking.openURL(links.web));
  return opened.then(
    () => true,
    () => false,
  );
}
