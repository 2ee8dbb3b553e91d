import AsyncStorage from '@react-native-async-storage/async-storage';

/** The device has refused to read or write, most often because it is full. */
export class StorageError extends Error {
  override name = 'StorageError';
}

export function refused(cause: unknown): never {
  throw new StorageError('The device refuses its storage.', { cause });
}

/** What a place for small texts on the device offers; every operation rejects with a `StorageError` when it is refused. */
export type TextStorage = {
  read: (key: string) => Promise<string | null>;
  write: (key: string, value: string) => Promise<void>;
  remove: (key: string) => Promise<void>;
};

/** Preferences and work records. Nothing secret: other tools on the device can read it. */
export const storage: TextStorage = {
  read: (key) => AsyncStorage.getItem(key).catch(refused),
  write: (key, value) => AsyncStorage.setItem(key, value).catch(refused),
  remove: (key) => AsyncStorage.removeItem(key).catch(refused),
};
