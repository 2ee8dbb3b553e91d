import * as SecureStore from 'expo-secure-store';
import { refused, type TextStorage } from './storage';

// Readable while the phone is locked, as a driver's background task needs the session, but never restored to another
// phone from a backup.
const options: SecureStore.SecureStoreOptions = {
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

/**
 * Some phones lose the key with which they encrypt. All that it has encrypted is then unreadable, and nothing can be
 * written with it, so the app goes on with this one.
 */
const withSecondKey: SecureStore.SecureStoreOptions = { ...options, keychainService: 'second' };

/** Storage for tokens and credentials, encrypted by the device's keystore. */
export const secureStorage: TextStorage = {
  // An unreadable text is refused and not taken as missing: the keystore may only be busy, and that signs nobody out.
  read: (key) => read(key).catch(refused),
  write: (key, value) => write(key, value).catch(refused),
  remove: (key) => remove(key).catch(refused),
};

async function read(key: string): Promise<string | null> {
  return (await SecureStore.getItemAsync(key, options)) ?? SecureStore.getItemAsync(key, withSecondKey);
}

async function write(key: string, value: string): Promise<void> {
  let other = withSecondKey;
  try {
    await SecureStore.setItemAsync(key, value, options);
  } catch {
    await SecureStore.setItemAsync(key, value, withSecondKey);
    other = options;
  }
  // An older text would be read in place of the new one, now or once the keystore has changed its mind.
  await SecureStore.deleteItemAsync(key, other);
}

async function remove(key: string): Promise<void> {
  await SecureStore.deleteItemAsync(key, options);
  await SecureStore.deleteItemAsync(key, withSecondKey);
}
