import * as SecureStore from 'expo-secure-store';
import { refused, type TextStorage } from './storage';

// A driver's background task needs the session while the phone is locked; a backup must not carry it to another phone.
const options: SecureStore.SecureStoreOptions = {
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

/** Tokens and credentials, kept by the device's keystore. */
export const secureStorage: TextStorage = {
  read: (key) => SecureStore.getItemAsync(key, options).catch(refused),
  write: (key, value) => SecureStore.setItemAsync(key, value, options).catch(refused),
  remove: (key) => SecureStore.deleteItemAsync(key, options).catch(refused),
};
