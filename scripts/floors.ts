/*
 * Reads the source files as text and fails when their imports or names break the rules of the
 * project. Three passes add to one list of faults: the direction of imports between areas, names
 * that differ only in capitals, and what the start of the app loads. The list is printed at the
 * end, so one run shows the faults of all three.
 */
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, sep } from 'node:path';
import { projectRoot } from './expo.ts';

const workspaces = ['customer', 'merchant', 'tenant', 'driver', 'support'];
const subjects = [
  'accounts',
  'notifications',
  'catalogue',
  'checkout',
  'finance',
  'payments',
  'network',
  'direct-requests',
  'tickets',
];

/** The areas of `src` by floor, the highest first. An area may only import from lower floors. */
const floors = [['routes'], ['shell'], workspaces, subjects, ['ui'], ['business'], ['core'], ['platform']];

/** Areas on the same floor must not import each other, except subjects. */
const besideEachOther = (from: string, to: string) => subjects.includes(from) && subjects.includes(to);

/**
 * A higher floor has a smaller number: routes is 0, ui is 4, platform is 7. An unlisted area gives
 * -1.
 */
const floorOf = (area: string) => floors.findIndex((areas) => areas.includes(area));

function fault(from: string, to: string): string | undefined {
  if (from === to) return undefined;
  if (floorOf(from) < 0) return `src/${from} stands on no floor. scripts/floors.ts lists them.`;
  if (to === 'assets') return undefined;
  if (floorOf(to) < 0) return 'The app stands alone: the sandbox and the test helpers are for tests.';
  // From checkout (3) to ui (4) is allowed, and so is checkout to catalogue, both subjects. From
  // customer to driver, both on 2, is not.
  if (floorOf(to) > floorOf(from) || besideEachOther(from, to)) return undefined;
  return `Imports run downwards: ${from} does not use ${to}.`;
}

const IMPORT = /(?:\bfrom|\bimport|\bimport\(|\brequire\()\s*'([^']+)'/g;

function importedAreas(file: string): { imported: string; area: string }[] {
  return [...readFileSync(join(projectRoot, file), 'utf8').matchAll(IMPORT)].flatMap(([, imported = '']) => {
    const isOwn = imported.startsWith('@/') || imported.startsWith('.');
    if (!isOwn) return [];
    const path = imported.startsWith('@/') ? imported.replace('@', 'src') : join(dirname(file), imported);
    const [top = '', area = ''] = normalize(path).split(sep);
    // Outside src the top folder counts as the area: '../../sandbox/x' in src/ui/a.ts gives
    // "sandbox", which has no floor.
    return [{ imported, area: top === 'src' ? area : top }];
  });
}

const files = globSync('src/**/*.{ts,tsx}', { cwd: projectRoot });
const faults = files
  .filter((file) => !/\.test\.tsx?$/.test(file) && !file.startsWith(join('src', 'testing')))
  .flatMap((file) =>
    importedAreas(file).flatMap(({ imported, area }) => {
      const message = fault(file.split(sep)[1] ?? '', area);
      return message ? [`${file}: '${imported}'\n  ${message}`] : [];
    }),
  );

/**
 * Keys are in small letters and without extension, so Card.tsx and card.ts collide, while Card.ts
 * and Card.tsx do not.
 */
const names = new Map<string, string>();
for (const file of files) {
  const name = file.replace(/\.tsx?$/, '');
  const namesake = names.get(name.toLowerCase()) ?? name;
  if (namesake !== name) {
    faults.push(
      `${file}: '${namesake}'\n  Macs and Windows do not tell capitals apart, and would import the wrong file.`,
    );
  }
  names.set(name.toLowerCase(), name);
}

/**
 * The files that are loaded when the app starts, found through their imports. Areas and schemas must not be among them:
 * they are loaded when they are needed, so that the app starts quickly.
 */
const start = join('src', 'shell', 'start', 'AppProviders.tsx');
/**
 * Matches only statements at the beginning of a line, also those over several lines. `import type`
 * is left out because it loads nothing, and import() because it loads later.
 */
const IMPORT_AT_ONCE = /^(?:import|export)\s(?!type\s)(?:[^;']*\sfrom\s)?'([^']+)'/gm;
const readAtStart = new Set([start]);

// A Set also visits entries added during the loop, and each only once, so the walk reaches
// indirect imports and ends even when files import each other.
for (const file of readAtStart) {
  for (const [, imported = ''] of readFileSync(join(projectRoot, file), 'utf8').matchAll(IMPORT_AT_ONCE)) {
    const path = imported.startsWith('@/') ? imported.replace('@', 'src') : join(dirname(file), imported);
    const area = path.split(sep)[1] ?? '';
    if (imported === 'zod' || ['business', ...subjects, ...workspaces].includes(area)) {
      faults.push(
        `${file}: '${imported}'\n  The start of the app reads no area and no schema of records. Load it with import() when it is needed.`,
      );
    } else if (/^[.@]\/|^\.\./.test(imported)) {
      // An import with neither a .ts nor a .tsx file, such as a picture, is not followed.
      const found = [`${path}.ts`, `${path}.tsx`].find((name) => existsSync(join(projectRoot, name)));
      if (found) readAtStart.add(found);
    }
  }
}

for (const line of faults) console.error(line);
process.exitCode = faults.length > 0 ? 1 : 0;
