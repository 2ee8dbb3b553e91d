import type { Language } from '@/core/market';
import { deviceLocation } from '@/platform/location';
import { offerSettings } from '@/ui/dialogs/offerSettings';
import { driverPortalLabel } from '../driver.copy';
import {
  type DriverLocationReadiness,
  readDriverLocationReadiness,
  requestDriverLocationServices,
  requestPreciseDriverLocationPermission,
} from '../location/readiness';

/** What prevents the phone from finding the driver, as the key of the text that says so. */
export type LocationObstacle = 'gpsServicesDisabled' | 'gpsDenied' | 'gpsPreciseRequired';

export function locationObstacle(readiness: DriverLocationReadiness): LocationObstacle | undefined {
  if (!readiness.servicesEnabled) return 'gpsServicesDisabled';
  if (!readiness.permissionGranted) return 'gpsDenied';
  return readiness.precise ? undefined : 'gpsPreciseRequired';
}

/** Asks the driver for each missing setting or permission in turn. Resolves to what is still missing. */
export async function clearLocationObstacles(): Promise<LocationObstacle | undefined> {
  let readiness = await readDriverLocationReadiness();
  if (!readiness.servicesEnabled) readiness = await requestDriverLocationServices();
  if (readiness.servicesEnabled && !readiness.precise) readiness = await requestPreciseDriverLocationPermission();
  return locationObstacle(readiness);
}

/** Shows a dialog about the obstacle, with a button to the settings that help, where the app can open them. */
export function showLocationObstacle(obstacle: LocationObstacle, language: Language, consequence?: string): void {
  const message = [driverPortalLabel(language, obstacle), consequence].filter(Boolean).join('\n\n');
  const settings = deviceLocation.settings?.[obstacle === 'gpsServicesDisabled' ? 'ofDevice' : 'ofApp'];
  offerSettings(language, { title: driverPortalLabel(language, 'locationCheckTitle'), message, settings });
}
