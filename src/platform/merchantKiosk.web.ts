/*
 * Answers in a browser for the native kiosk module, with two entries in `storage`: one keeps the
 * identity of the device, the other exists while it counts as locked. `getDeviceInfo` reports
 * both.
 */
import { appVersion } from './appVersion';
import type { MerchantKiosk } from './merchantKiosk';
import { randomUuid } from './randomId';
import { restartApp } from './restartApp';
import { storage } from './storage';

const DEVICE = 'merchant-kiosk-device';
const LOCK = 'merchant-kiosk-lock';

/** A page cannot lock a browser, so this only remembers whether the device would be locked. */
export const merchantKiosk: MerchantKiosk | null = {
  async getDeviceInfo() {
    // The presence of the entry counts, not its value.
    const isLocked = (await storage.read(LOCK)) !== null;
    return {
      deviceUuid: await deviceUuid(),
      deviceName: 'Browser',
      manufacturer: 'Browser',
      model: navigator.platform,
      androidVersion: '',
      appVersion: appVersion ?? '',
      deviceOwnerEnabled: true,
      kioskEnabled: isLocked,
      lockTaskEnabled: isLocked,
      batteryLevel: null,
      chargingStatus: null,
      storageAvailableBytes: null,
      networkStatus: navigator.onLine ? 'ONLINE' : 'OFFLINE',
    };
  },
  // The value arrives untyped, so only a literal true locks. With anything else a lock stays as it
  // is until `exitKiosk` removes it.
  async applyKioskPolicy({ kioskEnabled }) {
    if (kioskEnabled === true) await storage.write(LOCK, 'on');
  },
  exitKiosk: () => storage.remove(LOCK),
  restartApplication: restartApp,
};

/**
 * The identity is created at the first call and stored before it is returned, so that later calls
 * give the same one.
 */
async function deviceUuid(): Promise<string> {
  const known = await storage.read(DEVICE);
  if (known) return known;
  const created = randomUuid();
  await storage.write(DEVICE, created);
  return created;
}
