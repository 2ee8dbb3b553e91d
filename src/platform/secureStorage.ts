import * as SecureStore from 'expo-secure-store';
import { refused, type TextStorage } from './storage';

// Readable while the phone is locked, as a driver's background task needs the session, but never restored to another
// phone from a backup.
const options: SecureStore.SecureStoreOptions = {
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

/** Storage for tokens and credentials, encrypted by the device's keystore. */
export const secureStorage: TextStorage = {
  read: (key) => SecureStore.getItemAsync(key, options).catch(refused),
  write: (key, value) => SecureStore.setItemAsync(key, value, options).catch(refused),
  remove: (key) => SecureStore.deleteItemAsync(key, options).catch(refused),
};
