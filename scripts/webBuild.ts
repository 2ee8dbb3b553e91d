import type { StdioOptions } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { projectRoot, runExpo } from './expo.ts';

export const webRoot = join(projectRoot, 'dist/web');
export const galleryRoot = join(projectRoot, 'dist/gallery/web');

const sources = [
  'src',
  'assets',
  'app.json',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
];

/** Builds the app for a browser that talks to the sandbox. */
export function buildForBrowser(): Promise<void> {
  return build(webRoot, sources, {});
}

/** Builds the pages that show the shared parts of the interface. */
export function buildGallery(): Promise<void> {
  return build(galleryRoot, [...sources, 'gallery'], { GALLERY: '1' });
}

/** Does nothing when nothing has changed since the last build. */
async function build(root: string, from: string[], settings: Record<string, string>): Promise<void> {
  // Written last, so that an interrupted build, or one with other settings, does not pass for this one.
  const stamp = join(root, 'built-for-sandbox.txt');
  const startedAt = Date.now();
  if (existsSync(stamp) && Number(readFileSync(stamp, 'utf8')) > lastChange(from)) return;

  console.log('Building for the browser. Only the first build takes long.');
  const environment = {
    ...settings,
    EXPO_PUBLIC_APP_ENV: 'development',
    EXPO_PUBLIC_API_BASE_URL: '',
    EXPO_OFFLINE: '1',
    CI: '1',
  };
  // Its list of files is of no use here; what goes wrong comes as an error.
  const onlyErrors: StdioOptions = ['ignore', 'ignore', 'inherit'];
  const code = await runExpo(['export', '--platform', 'web', '--output-dir', root], environment, onlyErrors);
  if (code !== 0) throw new Error('The app could not be built for the browser.');
  writeFileSync(stamp, String(startedAt));
}

/** A folder counts too: it changes when one of its files goes. */
function lastChange(from: string[]): number {
  const paths = from
    .map((source) => join(projectRoot, source))
    .filter((path) => existsSync(path))
    .flatMap((path) => (statSync(path).isDirectory() ? [path, ...filesBelow(path)] : [path]));
  return Math.max(...paths.map((path) => statSync(path).mtimeMs));
}

function filesBelow(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => join(folder, name));
}

if (import.meta.main) await buildForBrowser();
