import { File, Paths } from 'expo-file-system';

/** Files that the app makes for a moment. Whoever makes one removes it in every outcome. */
export type TemporaryFiles = {
  /** In bytes: 0 for a folder and for what is not there. */
  size: (uri: string) => Promise<number>;
  /** Copies a file of another app, which may be readable only once, and says where the copy is. */
  copyToCache: (uri: string, name: string) => Promise<string>;
  /** A file that is gone already is no failure. */
  remove: (uri: string) => Promise<void>;
};

export const files: TemporaryFiles = {
  async size(uri) {
    const file = new File(uri);
    return file.exists ? file.size : 0;
  },

  async copyToCache(uri, name) {
    const copy = new File(Paths.cache, name);
    try {
      await new File(uri).copy(copy);
    } catch (error) {
      await files.remove(copy.uri);
      throw error;
    }
    return copy.uri;
  },

  async remove(uri) {
    const file = new File(uri);
    if (file.exists) file.delete();
  },
};
