import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { driverPortalLabel } from '../driver.copy';
import {
  type DriverLocationReadiness,
  readDriverLocationReadiness,
  requestDriverLocationServices,
  requestPreciseDriverLocationPermission,
} from '../location/readiness';

/** What keeps a driver from being found, by the name of the text that says so. */
export type LocationObstacle = 'gpsServicesDisabled' | 'gpsDenied' | 'gpsPreciseRequired';

export function locationObstacle(readiness: DriverLocationReadiness): LocationObstacle | undefined {
  if (!readiness.servicesEnabled) return 'gpsServicesDisabled';
  if (!readiness.permissionGranted) return 'gpsDenied';
  return readiness.precise ? undefined : 'gpsPreciseRequired';
}

/** Asks the driver for what is missing, one after the other. Gives back what is in the way all the same. */
export async function clearLocationObstacles(): Promise<LocationObstacle | undefined> {
  let readiness = await readDriverLocationReadiness();
  if (!readiness.servicesEnabled) readiness = await requestDriverLocationServices();
  if (readiness.servicesEnabled && !readiness.precise) readiness = await requestPreciseDriverLocationPermission();
  return locationObstacle(readiness);
}

/** With the way to the settings that would help, where the app can lead there. */
export function tellOfObstacle(obstacle: LocationObstacle, language: Language, consequence?: string): void {
  const { settings } = deviceLocation;
  const open = obstacle === 'gpsServicesDisabled' ? settings?.ofDevice : settings?.ofApp;
  premiumAlert(
    driverPortalLabel(language, 'locationCheckTitle'),
    [driverPortalLabel(language, obstacle), consequence].filter(Boolean).join('\n\n'),
    open && [
      { text: driverPortalLabel(language, 'cancel'), style: 'cancel' },
      { text: driverPortalLabel(language, 'openSettings'), onPress: open },
    ],
    { variant: 'warning', icon: 'location-outline' },
  );
}
