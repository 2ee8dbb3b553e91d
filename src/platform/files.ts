import { Directory, File, FileMode, Paths } from 'expo-file-system';

/** Temporary files. Whoever creates one has to remove it in every outcome. */
export type TemporaryFiles = {
  /** The size in bytes. 0 for a folder or a missing file. */
  size: (uri: string) => Promise<number>;
  /** The first bytes, which tell what a file is whatever its name says. */
  beginning: (uri: string, length: number) => Promise<Uint8Array>;
  /** Copies a file of another app, which may be readable only once, and returns the address of the copy. */
  copyToCache: (uri: string, name: string) => Promise<string>;
  /** The newest file in a folder of the cache that was written since then and is not empty. */
  newestInCache: (folder: string, since: number) => Promise<string | undefined>;
  /** Succeeds also when the file is already gone. */
  remove: (uri: string) => Promise<void>;
};

export const files: TemporaryFiles = {
  async size(uri) {
    const file = new File(uri);
    return file.exists ? file.size : 0;
  },

  async beginning(uri, length) {
    const handle = new File(uri).open(FileMode.ReadOnly);
    try {
      return await handle.readBytes(length);
    } finally {
      handle.close();
    }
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

  async newestInCache(folder, since) {
    const directory = new Directory(Paths.cache, folder);
    if (!directory.exists) return undefined;
    const time = (file: File) => file.lastModified ?? 0;
    const written = directory
      .list()
      .filter((one) => one instanceof File && one.size > 0 && time(one) >= since) as File[];
    return written.sort((one, other) => time(other) - time(one))[0]?.uri;
  },

  async remove(uri) {
    const file = new File(uri);
    if (file.exists) file.delete();
  },
};
