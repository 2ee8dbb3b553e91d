import type { TemporaryFiles } from './files';

const read = async (uri: string) => (await fetch(uri)).blob();

/** In a browser, files are kept in memory under an address that is revoked to remove them. */
export const files: TemporaryFiles = {
  size: async (uri) => (await read(uri)).size,
  beginning: async (uri, length) => new Uint8Array(await (await read(uri)).slice(0, length).arrayBuffer()),
  copyToCache: async (uri) => URL.createObjectURL(await read(uri)),
  // A browser does not end the page behind the camera.
  newestInCache: async () => undefined,
  remove: async (uri) => URL.revokeObjectURL(uri),
};
