import * as Location from 'expo-location';
import { Linking, Platform } from 'react-native';
import { foreground } from './foreground';
import { fixOf, type Position, type PositionFix } from './positionFix';

/** `precise` is false when the user has allowed only an approximate position. */
export type LocationPermission = { granted: boolean; canAskAgain: boolean; precise: boolean };

/** The address that the device knows for a position. */
export type PostalPlace = Record<
  'street' | 'streetNumber' | 'name' | 'postalCode' | 'city' | 'subregion' | 'region' | 'isoCountryCode' | 'district',
  string | null
>;

/** Positions while the app is in use. */
export type DeviceLocation = {
  permission: () => Promise<LocationPermission>;
  requestPermission: () => Promise<LocationPermission>;
  isSwitchedOn: () => Promise<boolean>;
  /** Asks the user to switch location on. */
  requestSwitchOn: () => Promise<void>;
  /** The current position. A known one counts if it is not older than `oldestMs`. */
  position: (oldestMs?: number) => Promise<PositionFix>;
  postalPlaces: (position: Position) => Promise<PostalPlace[]>;
  /** Whether battery saver hides the position while the screen is dark, as up to Android 11. */
  stopsInBatterySaver: boolean;
  /** Open the settings of the device's location or of the app's permission. Missing where the app cannot open them. */
  settings?: { ofDevice: () => Promise<void>; ofApp: () => Promise<void> };
};

export const deviceLocation: DeviceLocation = {
  permission: async () => permissionOf(await Location.getForegroundPermissionsAsync()),
  requestPermission: async () =>
    permissionOf(await foreground.duringSystemScreen(() => Location.requestForegroundPermissionsAsync())),
  isSwitchedOn: Location.hasServicesEnabledAsync,
  requestSwitchOn: () => foreground.duringSystemScreen(() => Location.enableNetworkProviderAsync()),
  // Otherwise Android asks for Google's location service each time, and gives no position until the user agrees.
  position: async (oldestMs = 2000) => {
    const options = { accuracy: Location.Accuracy.High, timeInterval: oldestMs, mayShowUserSettingsDialog: false };
    return fixOf(await Location.getCurrentPositionAsync(options));
  },
  postalPlaces: ({ lat, lng }) => Location.reverseGeocodeAsync({ latitude: lat, longitude: lng }),
  stopsInBatterySaver: Platform.OS === 'android' && Platform.Version < 31,
  settings: {
    ofDevice: () => Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(() => Linking.openSettings()),
    ofApp: () => Linking.openSettings(),
  },
};

function permissionOf({ granted, canAskAgain, android }: Location.LocationPermissionResponse): LocationPermission {
  return { granted, canAskAgain, precise: granted && android?.accuracy !== 'coarse' };
}
