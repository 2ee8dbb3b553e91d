import type { TemporaryFiles } from './files';

const read = async (uri: string) => (await fetch(uri)).blob();

/** A browser keeps such a file in memory, under an address that ends when it is revoked. */
export const files: TemporaryFiles = {
  size: async (uri) => (await read(uri)).size,
  copyToCache: async (uri) => URL.createObjectURL(await read(uri)),
  remove: async (uri) => URL.revokeObjectURL(uri),
};
