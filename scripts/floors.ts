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
  'cod',
  'network',
  'direct-requests',
  'tickets',
];

/** The floors of `src`, the highest first. An area uses what lies below it. */
const floors = [['routes'], ['shell'], workspaces, subjects, ['ui'], ['business'], ['core'], ['platform']];

/** What one role sees is no business of another's; subjects are there to be shared, also among themselves. */
const besideEachOther = (from: string, to: string) => subjects.includes(from) && subjects.includes(to);

const floorOf = (area: string) => floors.findIndex((areas) => areas.includes(area));

function fault(from: string, to: string): string | undefined {
  if (from === to) return undefined;
  if (floorOf(from) < 0) return `src/${from} stands on no floor. scripts/floors.ts lists them.`;
  if (to === 'assets') return undefined;
  if (floorOf(to) < 0) return 'The app stands alone: the sandbox and the test helpers are for tests.';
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
    return [{ imported, area: top === 'src' ? area : top }];
  });
}

const faults = globSync('src/**/*.{ts,tsx}', { cwd: projectRoot })
  .filter((file) => !/\.test\.tsx?$/.test(file) && !file.startsWith(join('src', 'testing')))
  .flatMap((file) =>
    importedAreas(file).flatMap(({ imported, area }) => {
      const message = fault(file.split(sep)[1] ?? '', area);
      return message ? [`${file}: '${imported}'\n  ${message}`] : [];
    }),
  );

/** What is read before the app knows who has opened it. Whatever an area does for a session, it loads when it does it. */
const start = join('src', 'shell', 'start', 'AppProviders.tsx');
const IMPORT_AT_ONCE = /^(?:import|export)\s(?!type\s)(?:[^;']*\sfrom\s)?'([^']+)'/gm;
const readAtStart = new Set([start]);

for (const file of readAtStart) {
  for (const [, imported = ''] of readFileSync(join(projectRoot, file), 'utf8').matchAll(IMPORT_AT_ONCE)) {
    const path = imported.startsWith('@/') ? imported.replace('@', 'src') : join(dirname(file), imported);
    const area = path.split(sep)[1] ?? '';
    if (imported === 'zod' || ['business', ...subjects, ...workspaces].includes(area)) {
      faults.push(
        `${file}: '${imported}'\n  The start of the app reads no area and no schema of records. Load it with import() when it is needed.`,
      );
    } else if (/^[.@]\/|^\.\./.test(imported)) {
      const found = [`${path}.ts`, `${path}.tsx`].find((name) => existsSync(join(projectRoot, name)));
      if (found) readAtStart.add(found);
    }
  }
}

for (const line of faults) console.error(line);
process.exitCode = faults.length > 0 ? 1 : 0;
