import { requireOptionalNativeModule } from 'expo';

/** What a device reports about itself to the server that manages it. */
export type DeviceInfo = {
  deviceUuid: string;
  deviceName: string;
  manufacturer: string;
  model: string;
  androidVersion: string;
  appVersion: string;
  /** The app is the device owner, so it can lock the device without asking the user. */
  deviceOwnerEnabled: boolean;
  kioskEnabled: boolean;
  lockTaskEnabled: boolean;
  /** In percent. */
  batteryLevel: number | null;
  chargingStatus: string | null;
  networkStatus: string;
  storageAvailableBytes: number | null;
};

export type KioskPolicy = { kioskEnabled?: unknown };

export type MerchantKiosk = {
  getDeviceInfo: () => Promise<DeviceInfo>;
  /** Keeps a device in the app if the policy says so, and if the app owns the device. */
  applyKioskPolicy: (policy: KioskPolicy) => Promise<void>;
  exitKiosk: () => Promise<void>;
  /** Lets the person choose a network, also on a locked device. A browser cannot. */
  openWifi?: () => Promise<void>;
  restartApplication: () => Promise<void>;
};

/** The module in `modules/merchant-kiosk`. An app that was built without it has none. */
export const merchantKiosk = requireOptionalNativeModule<MerchantKiosk>('MerchantKiosk');
