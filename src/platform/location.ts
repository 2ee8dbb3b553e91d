import * as Location from 'expo-location';
import { Linking } from 'react-native';

export type Position = { lat: number; lng: number };

type Permission = { granted: boolean; canAskAgain: boolean };

/** What the device knows of the address at a position. */
export type PostalPlace = Record<
  'street' | 'streetNumber' | 'name' | 'postalCode' | 'city' | 'subregion' | 'region' | 'isoCountryCode' | 'district',
  string | null
>;

/** Where the device is, while the app is in use. */
export type DeviceLocation = {
  permission: () => Promise<Permission>;
  requestPermission: () => Promise<Permission>;
  isSwitchedOn: () => Promise<boolean>;
  /** Asks the person to switch it on. */
  requestSwitchOn: () => Promise<void>;
  position: () => Promise<Position>;
  postalPlaces: (position: Position) => Promise<PostalPlace[]>;
  /** Where the person switches it on and allows it; none where the app cannot lead there. */
  settings?: { ofDevice: () => Promise<void>; ofApp: () => Promise<void> };
};

export const deviceLocation: DeviceLocation = {
  permission: Location.getForegroundPermissionsAsync,
  requestPermission: Location.requestForegroundPermissionsAsync,
  isSwitchedOn: Location.hasServicesEnabledAsync,
  requestSwitchOn: Location.enableNetworkProviderAsync,
  async position() {
    const { coords } = await Location.getCurrentPositionAsync({ accuracy: Location.Accuracy.High });
    return { lat: coords.latitude, lng: coords.longitude };
  },
  postalPlaces: ({ lat, lng }) => Location.reverseGeocodeAsync({ latitude: lat, longitude: lng }),
  settings: {
    ofDevice: () => Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(() => Linking.openSettings()),
    ofApp: () => Linking.openSettings(),
  },
};
