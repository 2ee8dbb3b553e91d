import type { StdioOptions } from 'node:child_process';
import { existsSync, mkdirSync, openSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { projectRoot, runExpo, workers } from './expo.ts';

export const webRoot = join(projectRoot, 'dist/web');
export const galleryRoot = join(projectRoot, 'dist/gallery/web');
export const phoneRoot = join(projectRoot, 'dist/phone');

const sources = [
  'src',
  'assets',
  'app.json',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
];

/** The ground of maps, as the sandbox draws it. */
export const GROUND = '/media/ground/{z}/{x}/{y}';

const forBrowser = {
  EXPO_PUBLIC_APP_ENV: 'development',
  EXPO_PUBLIC_API_BASE_URL: '',
  EXPO_PUBLIC_MAP_PICTURES_URL: GROUND,
};

/** Builds the app for a browser that talks to the sandbox. */
export function buildForBrowser(): Promise<void> {
  return build(webRoot, sources, forBrowser, ['--platform', 'web']);
}

/** Builds the pages that show the shared parts of the interface. */
export function buildGallery(): Promise<void> {
  return build(galleryRoot, [...sources, 'gallery'], { ...forBrowser, GALLERY: '1' }, ['--platform', 'web']);
}

/** Builds the JavaScript of a release for Android, before it is compiled to bytecode. */
export function buildForPhone(): Promise<void> {
  return build(phoneRoot, sources, {}, ['--platform', 'android', '--no-bytecode', '--no-minify', '--source-maps']);
}

/** Builds the app into `root`, unless nothing has changed since the last build. */
async function build(root: string, from: string[], settings: Record<string, string>, options: string[]): Promise<void> {
  // Written after the build, so that an interrupted build does not count as complete.
  const stamp = join(root, 'built.txt');
  const startedAt = Date.now();
  if (existsSync(stamp) && Number(readFileSync(stamp, 'utf8')) > lastChange(from)) return;

  console.log('Building the app. Only the first build takes long.');
  // The settings of a release stand in the environment or in an `.env` file. Tests have their own.
  const ofRelease = Object.keys(process.env).filter((name) => name.startsWith('EXPO_PUBLIC_'));
  const environment = {
    ...Object.fromEntries(ofRelease.map((name) => [name, undefined])),
    ...settings,
    EXPO_NO_DOTENV: '1',
    EXPO_OFFLINE: '1',
    CI: '1',
  };
  // Expo's output is only shown when the build fails.
  const log = `${root}.log`;
  mkdirSync(dirname(log), { recursive: true });
  const stdio: StdioOptions = ['ignore', 'ignore', openSync(log, 'w')];
  const command = ['export', ...options, '--max-workers', String(workers), '--output-dir', root];
  const code = await runExpo(command, environment, stdio);
  if (code !== 0) throw new Error(`The app could not be built.\n${readFileSync(log, 'utf8')}`);
  writeFileSync(stamp, String(startedAt));
}

/**
 * The time of the last change below these paths. Folders count too, because their time changes when a file is deleted.
 */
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
