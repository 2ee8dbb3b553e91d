import * as Location from 'expo-location';
import { Linking } from 'react-native';
import { foreground } from './foreground';
import { fixOf, type Position, type PositionFix } from './positionFix';

/** `precise`: the person may have allowed only a rough position. */
export type LocationPermission = { granted: boolean; canAskAgain: boolean; precise: boolean };

/** What the device knows of the address at a position. */
export type PostalPlace = Record<
  'street' | 'streetNumber' | 'name' | 'postalCode' | 'city' | 'subregion' | 'region' | 'isoCountryCode' | 'district',
  string | null
>;

/** Where the device is, while the app is in use. */
export type DeviceLocation = {
  permission: () => Promise<LocationPermission>;
  requestPermission: () => Promise<LocationPermission>;
  isSwitchedOn: () => Promise<boolean>;
  /** Asks the person to switch it on. */
  requestSwitchOn: () => Promise<void>;
  /** One that the device has had for longer is read anew. */
  position: (oldestMs?: number) => Promise<PositionFix>;
  postalPlaces: (position: Position) => Promise<PostalPlace[]>;
  /** Where the person switches it on and allows it; none where the app cannot lead there. */
  settings?: { ofDevice: () => Promise<void>; ofApp: () => Promise<void> };
};

export const deviceLocation: DeviceLocation = {
  permission: async () => permissionOf(await Location.getForegroundPermissionsAsync()),
  requestPermission: async () =>
    permissionOf(await foreground.duringSystemScreen(() => Location.requestForegroundPermissionsAsync())),
  isSwitchedOn: Location.hasServicesEnabledAsync,
  requestSwitchOn: () => foreground.duringSystemScreen(() => Location.enableNetworkProviderAsync()),
  // Without the network's help the phone would ask for it each time, and find no position until the person agrees.
  position: async (oldestMs = 2000) => {
    const options = { accuracy: Location.Accuracy.High, timeInterval: oldestMs, mayShowUserSettingsDialog: false };
    return fixOf(await Location.getCurrentPositionAsync(options));
  },
  postalPlaces: ({ lat, lng }) => Location.reverseGeocodeAsync({ latitude: lat, longitude: lng }),
  settings: {
    ofDevice: () => Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(() => Linking.openSettings()),
    ofApp: () => Linking.openSettings(),
  },
};

function permissionOf({ granted, canAskAgain, android }: Location.LocationPermissionResponse): LocationPermission {
  return { granted, canAskAgain, precise: granted && android?.accuracy !== 'coarse' };
}
