import type { TemporaryFiles } from './files';

const read = async (uri: string) => (await fetch(uri)).blob();

/** In a browser, files are kept in memory under an address that is revoked to remove them. */
export const files: TemporaryFiles = {
  size: async (uri) => (await read(uri)).size,
  copyToCache: async (uri) => URL.createObjectURL(await read(uri)),
  remove: async (uri) => URL.revokeObjectURL(uri),
};
