/*
 * Builds the app and an empty one, starts both repeatedly in a slowed Chromium, and prints mostly
 * ratios between the two. The starts are collected in shared arrays while both servers run, and
 * their medians become figures once everything is closed. The Android builds come last because
 * they clear the folder from which the empty app was served. A figure above its limit sets the
 * exit code to 1, unless the machine was busy at the beginning.
 */
import type { StdioOptions } from 'node:child_process';
import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { availableParallelism, loadavg } from 'node:os';
import { dirname, join } from 'node:path';
import { portals } from '../journeys/phone.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { measureMapping } from './benchMapping.ts';
import { measureScrolling } from './benchScrolling.ts';
import { measureStart, type Start, signedInPhone } from './benchStart.ts';
import { buildForBrowser, webRoot } from './builds.ts';
import { startChromium } from './chromium.ts';
import { projectRoot, runExpo } from './expo.ts';

/**
 * Odd, so that the median is a measured value: the fifth of nine.
 */
const ROUNDS = 9;
/**
 * A multiple of the empty app's start, after the launch cover's time is taken off.
 */
const MOST_FOR_A_HOME = 1.5;
const SLOWDOWN = 4;
/**
 * A share of the frames, so 0.05 stands for 5 %.
 */
const MOST_DROPPED = 0.05;
/** Milliseconds for which the launch cover is always shown. */
const COVER_TIME = 1800;

/**
 * An app that does nothing, built with the same packages. The measurements are compared with it, so that they mean the
 * same on every machine.
 */
const emptyApp = {
  root: join(projectRoot, '.cache/empty-app'),
  files: {
    'package.json': '{ "name": "empty-app", "version": "1.0.0", "main": "expo-router/entry" }',
    'app.json': '{ "expo": { "name": "Empty", "slug": "empty-app", "plugins": ["expo-router"] } }',
    'metro.config.js': `const config = require('expo/metro-config').getDefaultConfig(__dirname);
config.watchFolders = [${JSON.stringify(join(projectRoot, 'node_modules'))}];
module.exports = config;`,
    'src/app/index.tsx': `import { Text } from 'react-native';
export default () => <Text accessibilityLabel="Empty">Empty</Text>;`,
    'src/app/list.tsx': `import { FlatList, Text, View } from 'react-native';
const lines = Array.from({ length: 200 }, (_, index) => 'Line ' + (index + 1));
const Line = ({ item }) => <View role="button" style={{ height: 120 }}><Text>{item}</Text></View>;
export default () => <FlatList style={{ height: 766 }} data={lines} renderItem={Line} keyExtractor={(line) => line} />;`,
  },
};

function writeEmptyApp(): void {
  for (const [name, text] of Object.entries(emptyApp.files)) {
    const file = join(emptyApp.root, name);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, text);
  }
}

async function build(platform: 'web' | 'android', root: string): Promise<string> {
  const output = join(projectRoot, 'dist/bench');
  // Files left from the previous build would otherwise be counted in `bytecodeSize`.
  rmSync(output, { recursive: true, force: true });
  const environment = { EXPO_OFFLINE: '1', CI: '1' };
  // Hides the progress output but lets error output through to the terminal.
  const onlyErrors: StdioOptions = ['ignore', 'ignore', 'inherit'];
  // With source maps, as in a release. Without them, the bytecode would also contain the line numbers of the source.
  const options = ['--source-maps', '--platform', platform, '--output-dir', output];
  const code = await runExpo(['export', ...options, root], environment, onlyErrors);
  if (code !== 0) throw new Error('A build failed.');
  return output;
}

async function bytecodeSize(root: string): Promise<number> {
  const output = await build('android', root);
  // The names are relative to `output`, also those in subfolders, so they are joined to it again
  // below.
  const files = readdirSync(output, { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.hbc'));
  return files.reduce((sum, name) => sum + statSync(join(output, name)).size, 0);
}

function median(starts: Start[], value: keyof Start): number {
  // `map` makes a new array, so sorting leaves the rounds in their order. Without the comparison,
  // numbers would be sorted as text. An empty list gives 0.
  return starts.map((measured) => measured[value]).sort((a, b) => a - b)[Math.floor(starts.length / 2)] ?? 0;
}

/**
 * The average of the last minute, read before the builds so that their own load does not count.
 * With 8 processors, a load above 4 means busy.
 */
const [load = 0] = loadavg();
/** Whether other programs use the processor, which would distort the measurements. */
const isMachineBusy = load > availableParallelism() / 2;

writeEmptyApp();
await buildForBrowser();
const app = await startSandbox({ port: 4400, webRoot });
/**
 * This server uses `dist/bench`, so nothing else may be built until it is closed.
 */
const empty = await startSandbox({ port: 4400, webRoot: await build('web', emptyApp.root) });
const browser = await startChromium();
const starts: Start[] = [];
const emptyStarts: Start[] = [];
/**
 * `kept` holds the session for the next start and is replaced after each one.
 */
const homes: { role: string; starts: Start[]; kept: Awaited<ReturnType<typeof signedInPhone>> }[] = [];
for (const role of portals) homes.push({ role, starts: [], kept: await signedInPhone(browser, app, role) });
// The two apps are measured in turns, so that other programs slow both down alike.
for (let round = 0; round < ROUNDS; round += 1) {
  const measure = (url: string, until: keyof Start) => measureStart(browser, SLOWDOWN, { url, until });
  // Without `kept`, each round starts as a new phone and ends at role selection.
  starts.push((await measure(app.url, 'firstPage')).start);
  // The empty app has no heading, so waiting for `firstPage` would never end.
  emptyStarts.push((await measure(empty.url, 'firstScreen')).start);
  for (const home of homes) {
    const { start, kept } = await measureStart(browser, SLOWDOWN, {
      url: app.url,
      until: 'firstPage',
      kept: home.kept,
    });
    home.starts.push(start);
    // The start has renewed the session, so the next round needs this state instead of the old
    // one.
    home.kept = kept;
  }
}
/**
 * Needs the empty app's server for its plain list, so it runs before the servers close.
 */
const scrolling = await measureScrolling(browser, SLOWDOWN, empty.url);
await browser.close();
await Promise.all([app.close(), empty.close()]);

const emptyStart = median(emptyStarts, 'firstScreen');
/**
 * Medians of 3300 ms here and 1000 ms for the empty app give (3300 - 1800) / 1000 = 1.5.
 */
const afterCover = (of: Start[]) => (median(of, 'firstPage') - COVER_TIME) / emptyStart;

/**
 * A figure without `most` is printed but has no limit.
 */
type Figure = { name: string; value: number; most?: number };
/**
 * The two bytecode builds run one after the other, because they share an output folder.
 */
const figures: Figure[] = [
  { name: 'time to the first drawn screen', value: median(starts, 'firstScreen') / emptyStart, most: 1.5 },
  { name: 'time to role selection, less the fixed time of the launch cover', value: afterCover(starts), most: 1.5 },
  ...homes.map(({ role, starts }) => ({
    name: `time to the home of a signed-in ${role}, less the same`,
    value: afterCover(starts),
    most: MOST_FOR_A_HOME,
  })),
  {
    name: 'JavaScript loaded before the first screen',
    value: median(starts, 'script') / median(emptyStarts, 'script'),
  },
  {
    name: 'Android bytecode',
    value: (await bytecodeSize(projectRoot)) / (await bytecodeSize(emptyApp.root)),
    most: 4.4,
  },
  { name: "work of the app's thread while 200 stores are scrolled", value: scrolling.workInStores, most: 2.5 },
  { name: 'the same while a menu of 1,000 products is leafed through', value: scrolling.workInMenu, most: 12 },
];

console.log(`\nThis app beside an empty one, on a processor slowed ${SLOWDOWN} times:\n`);
for (const { name, value, most } of figures) {
  // Compares the unrounded value: 1.504 is printed as 1.50 and still exceeds a limit of 1.5.
  const isTooMuch = !isMachineBusy && most !== undefined && value > most;
  console.log(`${value.toFixed(2).padStart(6)}  ${name}${isTooMuch ? ` (TOO MUCH: at most ${most})` : ''}`);
  // Unlike `process.exit`, this lets the remaining figures be printed.
  if (isTooMuch) process.exitCode = 1;
}
console.log(`\n${(scrolling.dropped * 100).toFixed(1)} % of the frames were dropped while scrolling 200 stores.`);
// Kept apart from the figures because it is a share of frames, not a comparison with the empty
// app.
if (!isMachineBusy && scrolling.dropped > MOST_DROPPED) {
  console.log(`That is more than ${MOST_DROPPED * 100} %.`);
  process.exitCode = 1;
}
/**
 * Both results are multiples of the time for parsing the same history, and neither has a limit.
 */
const mapping = measureMapping();
console.log(`A history of 5,000 orders becomes records in ${mapping.first.toFixed(2)} times what parsing it takes,`);
console.log(`and with a new order in it, as each poll may bring it, in ${mapping.next.toFixed(2)} times.`);
if (isMachineBusy) console.log('\nNot measurable now: other programs keep this machine busy, so no limit was applied.');
