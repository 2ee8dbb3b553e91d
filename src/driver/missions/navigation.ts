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
 * Opens the way to a place in the maps app, or as a web page on a phone that has none. Resolves to false when neither
 * opens. The app is simply tried, because Android does not tell whether it is installed.
 */
export async function openGoogleNavigation(coordinate: MapPoint): Promise<boolean> {
  const links = googleNavigationLinks(coordinate);
  const opened = openAppLink(links.app).catch(() => Linking.openURL(links.web));
  return opened.then(
    () => true,
    () => false,
  );
}
