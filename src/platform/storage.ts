import AsyncStorage from '@react-native-async-storage/async-storage';

/** The device could not read or write, most often because its storage is full. */
export class StorageError extends Error {
  override name = 'StorageError';
}

export function refused(cause: unknown): never {
  throw new StorageError('The device refuses its storage.', { cause });
}

/** Storage for small texts on the device. Every operation rejects with a `StorageError` when the device refuses it. */
export type TextStorage = {
  read: (key: string) => Promise<string | null>;
  write: (key: string, value: string) => Promise<void>;
  remove: (key: string) => Promise<void>;
};

/** Storage for preferences and unfinished work. It is not encrypted, so it must hold no secrets. */
export const storage: TextStorage = {
  read: (key) => AsyncStorage.getItem(key).catch(refused),
  write: (key, value) => AsyncStorage.setItem(key, value).catch(refused),
  remove: (key) => AsyncStorage.removeItem(key).catch(refused),
};
