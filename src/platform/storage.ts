import AsyncStorage from '@react-native-async-storage/async-storage';

/** What a place for small texts on the device offers; every operation rejects when the device refuses it. */
export type TextStorage = {
  read: (key: string) => Promise<string | null>;
  write: (key: string, value: string) => Promise<void>;
  remove: (key: string) => Promise<void>;
};

/** Preferences and work records. Nothing secret: other tools on the device can read it. */
export const storage: TextStorage = {
  read: (key) => AsyncStorage.getItem(key),
  write: (key, value) => AsyncStorage.setItem(key, value),
  remove: (key) => AsyncStorage.removeItem(key),
};
