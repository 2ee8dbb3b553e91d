/*
 * Builds the gallery of the interface and serves it through the sandbox, starting on port 4190.
 */
import { startSandbox } from '../sandbox/server/server.ts';
import { buildGallery, galleryRoot } from './builds.ts';

await buildGallery();
const { url } = await startSandbox({ port: 4190, webRoot: galleryRoot });
console.log(`
  Every shared part of the interface, in both languages and schemes:  ${url}

  Ctrl-C ends it.
`);
